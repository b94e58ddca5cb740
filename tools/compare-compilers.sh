# Devices that fight the same battle run clients of different compilers. This fights two stages with a
# build of each, with and without optimisation, and compares every frame.

battle_with() {
    local stage=$1 folder=$2
    "$folder/battlerun" --stage "$stage" --shop buy --gear $((2 * stage - 2)) \
        --digests "$folder/stage$stage.txt" >/dev/null
}

compare_compilers() {
    local compiler level folder first= stage frame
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
            for stage in 1 10; do
                battle_with $stage "$folder"
                [ -n "$first" ] || continue
                frame=$(diff "$first/stage$stage.txt" "$folder/stage$stage.txt" | sed -n '2s/^< //p' || true)
                [ -z "$frame" ] || fail "Stage $stage parts from $first in frame ${frame%% *}: see docs/desync.md."
            done
            first=${first:-$folder}
        done
    done
    say "All frames are the same"
}
