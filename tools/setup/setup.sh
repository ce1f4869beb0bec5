# Shared by ./play, ./test and ./bench: installs what is missing, builds, and says how far it is.
# A command names its number of steps in STEPS before it reads this file.
set -euo pipefail
program=$(readlink -f "$0")
arguments=("$@")
cd "$(dirname "${BASH_SOURCE[0]}")/../.."
export LC_ALL=C.UTF-8 NINJA_STATUS='[%f of %t] '
step=0

say() {
    step=$((step + 1))
    printf '\n\033[1m%s/%s %s\033[0m\n' "$step" "$STEPS" "$1"
}

fail() {
    printf '\n\033[1;31mFailed: %s\033[0m\n' "$1" >&2
    exit 1
}

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

missing_packages() {
    local there
    there=$(dpkg-query -W -f=' ${Package}=${db:Status-Status} ')
    sed 's/#.*//' tools/setup/packages | while read -r package _ command; do
        if [ -z "$package" ] || { [ -n "$command" ] && command -v "$command" >/dev/null; }; then continue; fi
        [[ $there == *" $package=installed "* ]] || echo "$package"
    done
}

# Reads apt's talk and says every now and then how far it is.
show_progress() {
    local line total=0 done=0
    while read -r line; do
        case $line in
        *" newly installed, "*) total=${line%% newly installed*} total=${total##* } ;;
        "Fetched "*) echo "$line" ;;
        "Setting up "*)
            done=$((done + 1))
            [ $((done % 50)) != 0 ] && [ "$done" != "$total" ] || echo "[$done of $total]"
            ;;
        esac
    done
}

# Installs what is missing. Root goes on as the folder's owner, who could not build on what root has built.
prepare() {
    install_packages
    local owner
    owner=$(stat -c %U .)
    if [ "$(id -u)" != 0 ] || [ "$owner" = root ] || [ "$owner" = UNKNOWN ]; then return; fi
    echo "Going on as $owner, to whom this folder belongs."
    find build node_modules -user root -exec chown -h "$owner:" {} + 2>/dev/null || true
    exec runuser -u "$owner" -- env HOME="$(getent passwd "$owner" | cut -d: -f6)" \
        XDG_RUNTIME_DIR="/run/user/$(id -u "$owner")" "$program" "${arguments[@]}"
}

install_packages() {
    say "Looking for the packages the game needs"
    local missing log
    missing=$(missing_packages)
    if [ -z "$missing" ]; then
        echo "All there."
        return
    fi
    [ "$(id -u)" = 0 ] || command -v sudo >/dev/null ||
        fail "packages are missing, and there is no sudo here: run this command once as root."
    echo "Installing" $missing
    log=$(mktemp)
    {
        as_root apt-get update -qq &&
            as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing
    } 2>&1 | tee "$log" | show_progress || true
    [ -z "$(missing_packages)" ] || {
        tail -n 15 "$log" >&2
        fail "Debian's packages could not be installed (the whole story is in $log)."
    }
    rm "$log"
    rm -f build/*/build.ninja # CMake looks for them anew
}

# build PRESET TARGET...
build() {
    local preset=$1
    shift
    say "Building the game ($preset)"
    mkdir -p build
    # Ninja notices by itself when anything else has changed.
    if [ ! "build/$preset/build.ninja" -nt CMakePresets.json ]; then
        cmake --preset "$preset" >"build/$preset.log" 2>&1 || {
            cat "build/$preset.log" >&2
            fail "CMake could not prepare the build."
        }
    fi
    ninja -C "build/$preset" "$@" || fail "the game could not be built; the first error above says why."
}
