# Devices that fight the same battle run clients of different compilers. This fights two stages with a
# build of each, with and without optimisation, leads units about, and compares every frame.
#
# They are built source by source, which also finds an #include that only a neighbour has. One of them
# builds the whole client for that, screens and all, without precompiled headers, which hide as much.

battle_with() {
    local battle=$1 folder=$2
    local options=(--stage "$battle" --shop sensible --day 14)
    [ "$battle" != 0 ] || options=(--drill 200)
    "$folder/battlerun" "${options[@]}" --digests "$folder/battle$battle.txt" >/dev/null
}

build_with() {
    local folder=$1 name=${1##*/} targets=(battlerun) options=(-DJOIN_SOURCES=OFF)
    if [ "$name" = g++-O0 ]; then  # which compiles fastest
        targets+=(app)
        options+=(-DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON)
    fi
    mkdir -p "$folder"
    say "Building with ${name/-/ -}"
    {
        cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER="${name%-*}" \
            -DCMAKE_BUILD_TYPE=None -DCMAKE_CXX_FLAGS="-${name##*-}" "${options[@]}" &&
            cmake --build "$folder" --target "${targets[@]}"
    } >"$folder.log" 2>&1 || fail "That failed; all of it is in $folder.log."
}

compare_compilers() {
    local release=build/release folder battle frame
    build release battlerun # by g++, with optimisation
    for folder in $release build/compilers/{clang++-O3,g++-O0,clang++-O0}; do
        [ $folder = $release ] || build_with $folder
        for battle in 0 1 10; do
            battle_with $battle $folder
            frame=$(diff $release/battle$battle.txt $folder/battle$battle.txt | sed -n '2s/^< //p' || true)
            [ -z "$frame" ] || fail "Battle $battle of $folder parts from $release in frame ${frame%% *}: see docs/desync.md."
        done
    done
    say "All frames are the same"
}
