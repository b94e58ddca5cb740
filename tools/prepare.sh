# Shared by ./test and ./play: what a fresh Debian 12 machine lacks, and the build.

say() { printf '== %s\n' "$*"; }

install_packages() {
    local missing
    missing=$(comm -23 <(sort packages.txt) \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    say "Installing:" $missing
    local sudo=
    [ "$(id -u)" -eq 0 ] || sudo=sudo
    local log
    log=$(mktemp)
    if ! { $sudo apt-get update && DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y \
        --no-install-recommends $missing; } >"$log" 2>&1; then
        tail -n 20 "$log" >&2
        echo "The packages above could not be installed." >&2
        exit 1
    fi
    rm -f "$log"
}

# build PRESET [TARGET]: quiet when all goes well, the compiler's own words when not.
build() {
    say "Building ($1)"
    local log=build/$1.log
    mkdir -p build
    if ! { cmake --preset "$1" && cmake --build "build/$1" ${2:+--target "$2"}; } >"$log" 2>&1; then
        grep -n -m 20 -A 12 -E 'error|Error|FAILED' "$log" >&2 || tail -n 40 "$log" >&2
        echo "The build failed; all of it is in $log." >&2
        exit 1
    fi
}
