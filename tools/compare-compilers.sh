# Devices in the same battle may run clients built by different compilers. This runs two stages and
# a drill with a build of each compiler, with and without optimisation, and compares every frame.
#
# All builds but build/release compile sources one by one, which also finds missing #includes that
# joined sources hide. One of them compiles the whole client and the local server, without
# precompiled headers, for the same reason, and because only clang refuses some code.

battle_with() {
    local battle=$1 folder=$2
    local options=(--stage "$battle" --shop sensible --day 14)
    [ "$battle" != 0 ] || options=(--drill 200)
    "$folder/battlerun" "${options[@]}" --digests "$folder/battle$battle.txt" >/dev/null
}

build_with() {
    local folder=$1 name=${1##*/} targets=(battlerun) options=(-DJOIN_SOURCES=OFF)
    if [ "$name" = clang++-O0 ]; then
        targets+=(app standin)
        options+=(-DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON)
    fi
    mkdir -p "$folder"
    say "Building with ${name/-/ -}"
    {
        configure "$folder.log" -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER="${name%-*}" \
            -DCMAKE_BUILD_TYPE=None -DCMAKE_CXX_FLAGS="-${name##*-}" "${options[@]}" &&
            cmake --build "$folder" --target "${targets[@]}" >>"$folder.log" 2>&1
    } || fail "The build failed. See $folder.log for the full output."
}

compare_compilers() {
    local release=build/release folder battle frame
    build release battlerun # by g++ with optimisation
    for folder in $release build/compilers/{clang++-O3,g++-O0,clang++-O0}; do
        [ $folder = $release ] || build_with $folder
        for battle in 0 1 10; do
            battle_with $battle $folder
            frame=$(diff $release/battle$battle.txt $folder/battle$battle.txt | sed -n '2s/^< //p' || true)
            [ -z "$frame" ] || fail "Battle $battle of $folder differs from $release in frame ${frame%% *}. See docs/desync.md."
        done
    done
    say "All frames are the same"
}
