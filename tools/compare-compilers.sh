# Devices in the same battle may run clients built by different compilers. This runs two stages and
# a drill with a build of each compiler, with and without optimisation, and compares every frame.
#
# All builds but build/release compile sources one by one, which also finds missing #includes that
# joined sources hide. One of them compiles the client, the local server and their tests without
# precompiled headers, as machines with ccache do, and because only clang refuses some code.

run_battle() {
    local battle=$1 folder=$2
    local options=(--stage "$battle" --shop sensible --day 14)
    [ "$battle" != 0 ] || options=(--drill 200)
    "$folder/battlerun" "${options[@]}" --digests "$folder/battle$battle.txt" >/dev/null
}

build_with() {
    local folder=$1 log=$2 name=${1##*/} targets=(battlerun) options=(-DJOIN_SOURCES=OFF)
    if [ "$name" = clang++-O0 ]; then
        targets+=({engine,battle,client,standin}_tests)
        options+=(-DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON)
    fi
    say "Building with ${name/-/ -}"
    {
        configure "$log" -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER="${name%-*}" \
            -DCMAKE_BUILD_TYPE=None -DCMAKE_CXX_FLAGS="-${name##*-}" "${options[@]}" &&
            cmake --build "$folder" --target "${targets[@]}" >>"$log" 2>&1
    } || fail "The build failed. See $log for the full output."
}

compare_compilers() {
    local release=build/release log=build/compilers.log folder battle frame
    start_log $log
    build release battlerun  # by g++ with optimisation
    limit_jobs
    for folder in $release build/compilers/{clang++-O3,g++-O0,clang++-O0}; do
        [ $folder = $release ] || build_with $folder $log
        for battle in 0 1 10; do
            run_battle $battle $folder
            frame=$(diff $release/battle$battle.txt $folder/battle$battle.txt | sed -n '2s/^< //p' || true)
            [ -z "$frame" ] || fail "Battle $battle of $folder differs from $release in frame ${frame%% *}. See docs/desync.md."
        done
    done
    say "All frames are the same"
}
