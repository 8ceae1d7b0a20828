# Sourced by run and test: makes sure that this machine has what building and running need.
# Installs on Debian and Ubuntu, and says what it installs; elsewhere it prints what to install.

sdk_version=10.0
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

say() { printf '%s\n' "$*" >&2; }

# Whether apt is here, and a way to call it as root. Sudo may still refuse.
has_apt() { command -v apt-get >/dev/null && { [ "$(id -u)" = 0 ] || command -v sudo >/dev/null; }; }

# Where somebody watches, apt tells how much it fetches, and how far it has got.
apt_get() {
    local command=(env DEBIAN_FRONTEND=noninteractive apt-get -y)
    [ "$(id -u)" = 0 ] || command=(sudo "${command[@]}")
    if [ -t 2 ]; then "${command[@]}" "$@" >&2; else "${command[@]}" -qq "$@" >/dev/null; fi
}

# Both search a list that was read whole: `grep -q` leaves at its first match, and a program that is still writing then counts as a failure.
has_library() { [[ $libraries == *"$1"* ]]; }

has_sdk() {
    local sdks
    sdks=$(dotnet --list-sdks 2>/dev/null) && [[ $'\n'$sdks == *$'\n'"${sdk_version%.*}."* ]]
}

# What is missing, as Debian's package names.
missing_packages() {
    command -v ffmpeg >/dev/null || echo ffmpeg
    [ "$(uname -s)" = Linux ] || return 0
    command -v xdg-mime >/dev/null || echo xdg-utils
    command -v curl >/dev/null || has_sdk || echo curl ca-certificates
    local libraries
    libraries=$(PATH=$PATH:/sbin ldconfig -p 2>/dev/null || true)
    has_library libfontconfig.so.1 || echo libfontconfig1
    has_library libGL.so.1 || echo libgl1
    has_library libEGL.so.1 || echo libegl1
    has_library libX11.so.6 || echo libx11-6
    has_library libXext.so.6 || echo libxext6
    has_library libXcursor.so.1 || echo libxcursor1
    has_library libXi.so.6 || echo libxi6
    has_library libXrandr.so.2 || echo libxrandr2
    has_library libxkbcommon.so.0 || echo libxkbcommon0
    has_library libpulse.so.0 || echo libpulse0
    # ICU's own package has another name in each release. This small one brings it in all of them.
    has_library libicuuc.so || echo libharfbuzz-icu0
}

install_packages() {
    local packages
    packages=$(missing_packages | tr '\n' ' ')
    [ -n "$packages" ] || return 0
    if has_apt; then
        say "Installing: $packages"
        # With 100 apt complains of a source, which needn't be the one that has them. What sudo refuses is not asked for again.
        # shellcheck disable=SC2086 # a list of names
        { apt_get update || [ $? = 100 ]; } && apt_get install --no-install-recommends $packages && return 0
    fi
    say "Please install these first (Debian's names): $packages"
    exit 1
}

# The archive has everything in one folder, which needs no root. It is unpacked beside its place: what is there in part would count as an SDK.
fetch_sdk() {
    local archive=$HOME/.dotnet/new.tar.gz unpacked=$HOME/.dotnet/new processor=x64 quiet=
    [ "$(uname -m)" != aarch64 ] || processor=arm64
    [ -t 2 ] || quiet=-sS
    mkdir -p "$unpacked"
    # shellcheck disable=SC2086 # an option or none
    curl -fL $quiet -o "$archive" "https://aka.ms/dotnet/$sdk_version/dotnet-sdk-linux-$processor.tar.gz" &&
        tar -xzf "$archive" -C "$unpacked" && cp -rlf "$unpacked/." "$HOME/.dotnet"
    rm -rf "$archive" "$unpacked"
}

install_sdk() {
    if [ -x "$HOME/.dotnet/dotnet" ]; then
        export DOTNET_ROOT="$HOME/.dotnet" PATH="$HOME/.dotnet:$PATH"
    fi
    has_sdk && return 0
    if has_apt && apt-cache show "dotnet-sdk-$sdk_version" >/dev/null 2>&1; then
        say "Installing the .NET SDK $sdk_version"
        apt_get install "dotnet-sdk-$sdk_version" || true
    elif [ "$(uname -s)" = Linux ]; then
        say "Installing the .NET SDK $sdk_version into ~/.dotnet"
        fetch_sdk || true
        export DOTNET_ROOT="$HOME/.dotnet" PATH="$HOME/.dotnet:$PATH"
    fi
    has_sdk && return 0
    say "Please install the .NET SDK $sdk_version: https://dotnet.microsoft.com/download"
    exit 1
}

install_packages
install_sdk
