# Shared by ./test and ./play: installs packages and builds.

# Builds with the installed packages, even in a shell that prefers others, such as conda's.
export PATH=/usr/bin:$PATH
unset CMAKE_PREFIX_PATH CMAKE_TOOLCHAIN_FILE CPATH CPLUS_INCLUDE_PATH GOROOT LD_LIBRARY_PATH \
    LIBRARY_PATH PKG_CONFIG_PATH
[ -z "${CONDA_BUILD_SYSROOT:-}" ] || unset CXX CXXFLAGS LDFLAGS  # conda's compiler cannot find them

# GTEST_FILTER would silently leave out tests. With colours, build() would not find the errors.
unset "${!GTEST_@}" CLICOLOR_FORCE

say() { printf '== %s\n' "$*"; }

fail() {
    printf '%s\n' "$*" >&2
    exit 1
}

# start_log FILE: creates the file, which is in build/, and that folder. Two builds in the same folder
# would damage each other's files, so only one ./play or ./test at a time can write to a log: others
# wait here until the shell that called this ends. build and install_packages are such subshells.
start_log() {
    { mkdir -p build && exec 9>>"$1"; } 2>/dev/null || {
        [ -w . ] || fail "This user cannot write to this folder. Copy the project to one of your own."
        fail "This user cannot write to build/. If it was made with sudo, delete it: sudo rm -r build"
    }
    # 1 means that the file is locked. Other errors are ignored: some network folders have no locks.
    flock --nonblock 9 2>/dev/null || [ $? -ne 1 ] || {
        say "Waiting for another ./play or ./test in this folder"
        flock 9
    }
    # The end of the shell alone does not unlock the file if the build has started the server of a
    # compiler cache, such as sccache, which keeps it open.
    trap 'flock --unlock 9 2>/dev/null || true' EXIT
    trap 'exit 143' TERM  # waits for the build, which would otherwise continue without the lock
}

# install_packages LIST...
install_packages() (
    log=build/packages.log apt_get=(env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get)
    missing=$(comm -23 <(sort "$@") \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    say "Installing" $missing
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null ||
            fail "Installing packages requires root: run this as root, or install sudo first."
        apt_get=(sudo "${apt_get[@]}")
    fi
    start_log "$log"
    until
        # Errors are ignored, as they may concern package lists that are not needed. If a needed one is
        # missing, the next command fails.
        "${apt_get[@]}" update >"$log" 2>&1 || [ $? -ne 130 ] || exit 130  # Ctrl-C
        "${apt_get[@]}" install -y --no-install-recommends $missing >>"$log" 2>&1 </dev/null
    do
        grep -q 'Could not get lock' "$log" || {
            tail -n 20 "$log" >&2
            fail "The packages could not be installed. See $log for the full output."
        }
        [ -n "${is_waiting:-}" ] || say "Waiting for automatic updates, or another installation"
        is_waiting=1
        sleep 5
    done
)

# Shows the number of finished steps on a terminal.
show_progress() {
    [ -t 1 ] || exec cat >/dev/null
    while IFS= read -r line; do
        [[ $line == \[* ]] && printf '\r%s' "${line%%]*}]"
    done
    printf '\r\033[K'
}

# configure LOG OPTION...: runs CMake. It starts afresh if the project was moved, as a build folder
# only works where it was made, and if an upgrade of Debian has removed folders that it remembers.
configure() {
    local log=$1 outdated='where CMakeCache.txt was created|includes non-existent path'
    shift
    cmake "$@" >"$log" 2>&1 ||
        { grep -qE "$outdated" "$log" && cmake "$@" --fresh >"$log" 2>&1; }
}

# Ninja starts two more compilers than there are cores. With the sanitizers, each needs about 0.7
# GB, so when little memory is free, or a container may use little, this lets it start fewer.
limit_jobs() {
    local limits=/sys/fs/cgroup/memory max_jobs
    max_jobs=$(cat /proc/meminfo $limits.max $limits/memory.limit_in_bytes 2>/dev/null |
        awk '/^MemAvailable:/ { free = $2 * 1000 } /^[0-9]+$/ && $1 < free { free = $1 }
             END { print int(free / 700000000) }') || true  # only one of the limits exists
    [ "$max_jobs" -le "$(nproc)" ] || return 0
    [ "$max_jobs" -gt 0 ] || max_jobs=1
    export CMAKE_BUILD_PARALLEL_LEVEL="${CMAKE_BUILD_PARALLEL_LEVEL:-$max_jobs}"
}

# correct_times PRESET: corrects misleading times of files, by which Ninja decides what to build.
correct_times() {
    local log=build/$1.log
    {
        # If the clock was ahead for a while, some files have times in the future. Ninja would fail
        # because of them, or miss later changes. Without its log, it builds everything again.
        [ -z "$(find build -type f -newermt '5 minutes' -print -quit)" ] ||
            find build -name .ninja_log -delete
        find . -path ./.git -prune -o -type f -newermt '5 minutes' -exec touch {} +
        # These files have changed since the last build began, when build.ninja was written, but look
        # older than its end: they were saved during the build, or unpacked or moved here since. If
        # even the log looks like that, the whole project was copied, which changes nothing.
        [ -n "$(find "$log" -newercm "$log")" ] ||
            find . \( -path ./.git -o -path ./build \) -prune -o -type f ! -newer "$log" \
                \( -cnewer "build/$1/build.ninja" -o -cnewer "$log" \) -exec touch {} +
    } 2>/dev/null || true  # some files may belong to another user
}

# build PRESET [TARGET...]: prints the compiler's messages only if the build fails.
build() (
    log=build/$1.log
    start_log "$log"
    limit_jobs
    say "Building ($1)"
    correct_times "$1"
    configure "$log" --preset "$1" || {
        grep -m 1 -A 20 'CMake Error' "$log" >&2 || tail -n 20 "$log" >&2
        fail "The build could not be configured. See $log for the full output."
    }
    cmake --build "build/$1" ${2:+--target "${@:2}"} 2>&1 | tee "$log" | show_progress || {
        # The output of the first failed command, up to the next step.
        awk '/^FAILED:/ { on = 1; getline; next } /^\[|^ninja:/ { if (on) exit }
             on && ++lines <= 40' "$log" >&2
        grep -q 'Killed signal' "$log" &&
            fail "The memory is used up. Close other programs, then run this again to continue."
        fail "The build failed. See $log for the full output."
    }
)
