# Sourced by run and test: makes sure that this machine has what building and running need.
# Installs on Debian and Ubuntu, and says what it installs; elsewhere it prints what to install.

sdk_version=10.0
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

say() { printf '%s\n' "$*" >&2; }

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

# Both search a list that was read whole: `grep -q` leaves at its first match, and a program that is still writing then counts as a failure.
has_library() { [[ $libraries == *"$1"* ]]; }

has_sdk() {
    local sdks
    sdks=$(dotnet --list-sdks 2>/dev/null) && [[ $'\n'$sdks == *$'\n'"${sdk_version%.*}."* ]]
}

# What is missing, as Debian's package names. ICU's carries a version, which differs from release to release.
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
    has_library libicuuc.so || echo 'libicu[0-9]+'
}

install_packages() {
    local packages
    packages=$(missing_packages | tr '\n' ' ')
    [ -n "$packages" ] || return 0
    if ! command -v apt-get >/dev/null; then
        say "Please install these first (Debian's names): $packages"
        exit 1
    fi
    say "Installing: $packages"
    as_root apt-get update -qq
    case $packages in
        *libicu*)
            local icu
            icu=$(apt-cache search --names-only '^libicu[0-9]+$' | cut -d' ' -f1 | sort -V | tail -n 1)
            packages=${packages//'libicu[0-9]+'/$icu} ;;
    esac
    # shellcheck disable=SC2086 # a list of names
    as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $packages >/dev/null
}

install_sdk() {
    if [ -x "$HOME/.dotnet/dotnet" ]; then
        export DOTNET_ROOT="$HOME/.dotnet" PATH="$HOME/.dotnet:$PATH"
    fi
    has_sdk && return 0
    if command -v apt-get >/dev/null && apt-cache show "dotnet-sdk-$sdk_version" >/dev/null 2>&1; then
        say "Installing the .NET SDK $sdk_version"
        as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq "dotnet-sdk-$sdk_version" >/dev/null
    elif [ "$(uname -s)" = Linux ]; then
        say "Installing the .NET SDK $sdk_version into ~/.dotnet"
        curl -fsSL https://dot.net/v1/dotnet-install.sh | bash -s -- --channel "$sdk_version" --install-dir "$HOME/.dotnet" >/dev/null
        export DOTNET_ROOT="$HOME/.dotnet" PATH="$HOME/.dotnet:$PATH"
    fi
    has_sdk && return 0
    say "Please install the .NET SDK $sdk_version: https://dotnet.microsoft.com/download"
    exit 1
}

install_packages
install_sdk
