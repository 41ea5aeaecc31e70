# What the commands need of the machine. Installs Debian's packages; on any other system it says what is missing.

need_dotnet() {
    command -v dotnet >/dev/null || { echo "The .NET 10 SDK is missing: install it, then try again." >&2; exit 1; }
}

# Fonts for the texts of all 16 languages, and software OpenGL for machines without a graphics card.
need_packages() {
    local missing=()
    for package in fontconfig fonts-noto-core fonts-noto-cjk libegl1 libgl1 libgl1-mesa-dri "$@"; do
        dpkg -s "$package" >/dev/null 2>&1 || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    if ! command -v apt-get >/dev/null; then
        command -v fc-list >/dev/null && [ -n "$(fc-list 'Noto Sans')" ] && return
        echo "Please install the Noto Sans fonts (with Chinese, Japanese and Korean) and OpenGL, then try again." >&2
        exit 1
    fi
    echo "Installing ${missing[*]}"
    local sudo=""
    [ "$(id -u)" -eq 0 ] || sudo=sudo
    $sudo apt-get -qq update && DEBIAN_FRONTEND=noninteractive $sudo apt-get -qq install -y --no-install-recommends "${missing[@]}" >/dev/null ||
        { echo "These packages could not be installed: ${missing[*]}" >&2; exit 1; }
}
