# Shared by ./test and ./play: what a fresh Debian machine lacks, and the build.

say() { printf '== %s\n' "$*"; }

fail() {
    printf '%s\n' "$*" >&2
    exit 1
}

# install_packages LIST...
install_packages() {
    local missing as_root=() log=build/packages.log
    missing=$(comm -23 <(sort "$@") \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    say "Installing" $missing
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || fail "Only root can install them, and there is no sudo here."
        as_root=(sudo)
    fi
    mkdir -p build
    # The lists may be partly out of reach and still name all that is needed: installing decides.
    "${as_root[@]}" apt-get update >"$log" 2>&1 || true
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive \
        apt-get install -y --no-install-recommends $missing >>"$log" 2>&1 </dev/null && return 0
    tail -n 20 "$log" >&2
    fail "They could not be installed; all of it is in $log."
}

# Counts along on a terminal, so that a long build is seen to move.
show_progress() {
    [ -t 1 ] || exec cat >/dev/null
    while IFS= read -r line; do
        [[ $line == \[* ]] && printf '\r%s' "${line%%]*}]"
    done
    printf '\r\033[K'
}

# build PRESET [TARGET...]: quiet when all goes well, the compiler's own words when not.
build() {
    local log=build/$1.log
    say "Building ($1)"
    mkdir -p build
    cmake --preset "$1" >"$log" 2>&1 || {
        grep -m 1 -A 20 'CMake Error' "$log" >&2 || tail -n 20 "$log" >&2
        fail "The build could not be prepared; all of it is in $log."
    }
    cmake --build "build/$1" ${2:+--target "${@:2}"} 2>&1 | tee "$log" | show_progress || {
        # What follows the first failed command, up to the next step.
        awk '/^FAILED:/ { on = 1; getline; next } /^\[|^ninja:/ { if (on) exit } on' "$log" |
            head -n 40 >&2
        fail "The build failed; all of it is in $log."
    }
}
