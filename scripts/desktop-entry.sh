# Sourced by run: tells the desktop that this checkout's ./run opens "norvione://" links. What fails here costs the links, not the start.

# The path as a desktop entry wants it: in quotes, with four characters escaped for the command line, then the backslashes once more
# for the file, and percent signs doubled.
quote_for_entry() {
    local text=$1 character
    for character in '\' '"' '`' '$'; do text=${text//"$character"/\\"$character"}; done
    text=${text//'\'/'\\'}
    printf -v quoted '"%s"' "${text//%/%%}"
}

write_desktop_entry() {
    local folder=${XDG_DATA_HOME:-$HOME/.local/share}/applications quoted entry
    quote_for_entry "$root/run"
    entry="[Desktop Entry]
Type=Application
Name=Norvi
Comment=Learn a language in short games
Exec=$quoted %u
Icon=$root/content/Resources/AppIcon.png
Terminal=false
Categories=Education;Languages;
MimeType=x-scheme-handler/norvione;"
    [ -f "$folder/norvi.desktop" ] && [ "$(<"$folder/norvi.desktop")" = "$entry" ] && return 0
    if mkdir -p "$folder" "${XDG_CONFIG_HOME:-$HOME/.config}" && printf '%s\n' "$entry" >"$folder/norvi.desktop" &&
        xdg-mime default norvi.desktop x-scheme-handler/norvione; then
        echo "Norvi is now among your applications, and opens \"norvione://\" links: $folder/norvi.desktop"
    else
        # Without the entry the next start tries again.
        rm -f "$folder/norvi.desktop"
        echo "Links will not open Norvi: $folder/norvi.desktop can't be set up."
    fi
}

write_desktop_entry >&2 2>/dev/null || true
