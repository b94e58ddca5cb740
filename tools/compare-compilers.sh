# Devices that fight the same battle run clients of different compilers. This fights two stages with a
# build of each, with and without optimisation, leads units about, and compares every frame.

battle_with() {
    local battle=$1 folder=$2
    local options=(--stage "$battle" --shop buy --gear $((2 * battle - 2)))
    [ "$battle" != 0 ] || options=(--drill 200)
    "$folder/battlerun" "${options[@]}" --digests "$folder/battle$battle.txt" >/dev/null
}

compare_compilers() {
    local compiler level folder first= battle frame
    for compiler in g++ clang++; do
        for level in O0 O3; do
            folder=build/compilers/$compiler-$level
            mkdir -p "$folder"
            say "Building with $compiler -$level"
            {
                cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER="$compiler" \
                    -DCMAKE_BUILD_TYPE=None -DCMAKE_CXX_FLAGS="-$level" &&
                    cmake --build "$folder" --target battlerun
            } >"$folder.log" 2>&1 || fail "That failed; all of it is in $folder.log."
            for battle in 0 1 10; do
                battle_with $battle "$folder"
                [ -n "$first" ] || continue
                frame=$(diff "$first/battle$battle.txt" "$folder/battle$battle.txt" | sed -n '2s/^< //p' || true)
                [ -z "$frame" ] || fail "Battle $battle parts from $first in frame ${frame%% *}: see docs/desync.md."
            done
            first=${first:-$folder}
        done
    done
    say "All frames are the same"
}
