# Shared by the scripts. Installs the required Debian packages; on other systems it reports what is missing.

# Suppress the SDK's banner and its dependency on ICU, which the game does not need.
export DOTNET_NOLOGO=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

newest_sdk() { dotnet --list-sdks 2>/dev/null | grep '^[1-9][0-9]\.' | tail -n 1; }

need_dotnet() {
    local sdk
    # Ubuntu and its derivatives have the SDK in their own packages, Debian does not.
    sdk=$(newest_sdk) || {
        grep -qs ubuntu /etc/os-release && locked apt_install dotnet-sdk-10.0 && sdk=$(newest_sdk)
    } || {
        echo "The .NET 10 SDK is missing. Please install it: https://dotnet.microsoft.com/download/dotnet/10.0" >&2
        exit 1
    }
    # Take the path from "10.0.100 [PATH/sdk]": built programs need DOTNET_ROOT to find a per-user installation.
    sdk=${sdk#*[}
    export DOTNET_ROOT=${sdk%/sdk]}
}

# Installs fonts for all 16 languages, software OpenGL for machines without a GPU, and the packages given as arguments.
need_packages() {
    local missing=()
    for package in fontconfig fonts-noto-core fonts-noto-cjk libegl1 libgl1 libgl1-mesa-dri \
        libwayland-cursor0 libwayland-egl1 "$@"; do
        [ "$(dpkg-query -Wf '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    if ! command -v apt-get >/dev/null; then
        [ -n "$(fc-list 'Noto Sans' 2>/dev/null)" ] ||
            echo "Please install OpenGL and the Noto Sans fonts, with Chinese, Japanese and Korean." >&2
        return
    fi
    locked apt_install "${missing[@]}" ||
        echo "The installation failed. Please install these packages yourself: ${missing[*]}" >&2
}

# Fails where there is no apt. One package that apt does not know keeps it from installing the others.
apt_install() {
    command -v apt-get >/dev/null || return
    echo "Installing $*"
    local sudo=""
    [ "$(id -u)" -eq 0 ] || sudo=sudo
    {
        $sudo apt-get -qq update &&
            $sudo env DEBIAN_FRONTEND=noninteractive apt-get -qq install -y --no-install-recommends "$@"
    } >/dev/null 2>&1
}

# Builds quietly: prints only warnings and errors. The SDK's servers must not inherit the lock, because they stay.
build() {
    dotnet msbuild -restore -nologo -verbosity:quiet "$@" 9<&-
}

# Runs a function that installs or builds. Two at once would disturb each other, so the second one waits, except on macOS
# and some network drives, which lack flock.
locked() (
    exec 9<"$(dirname "${BASH_SOURCE[0]}")"
    status=0
    flock -n 9 2>/dev/null || status=$?
    if [ $status -eq 1 ]; then
        echo "Another script is installing or building. Waiting for it."
        flock 9
    fi
    "$@"
)
