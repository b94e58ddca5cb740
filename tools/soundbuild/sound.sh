#!/usr/bin/env bash
# sound.sh SCORE SOUND: plays a score (.abc) into a sound file (.ogg). See docs/sounds.md.
set -euo pipefail
export LC_ALL=C  # otherwise awk writes a decimal comma in many countries, which sox refuses
export SOX_OPTS=-R  # otherwise every build makes different files, which all players would download
score=$1 sound=$2 instruments=/usr/share/sounds/sf3/FluidR3Mono_GM.sf3
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
cd "$folder"

# Runs fluidsynth or sox, which report success even if their file does not fit on the disk.
run() {
    "$@" 2>&1 | awk '{ print } /write error|error writing/ { failed = 1 } END { exit failed }'
}

abc2midi "$score" -o score.mid >words
if grep -E 'Error|Warning' words | sed "s|^|$score: |"; then exit 1; fi
[ -e "$instruments" ] || { echo "There is no $instruments."; exit 1; }
run fluidsynth -qni -o synth.dynamic-sample-loading=1 -o synth.reverb.room-size=0.6 \
    -o synth.reverb.damp=0.3 -o synth.reverb.level=0.7 -O s24 -F played.wav \
    "$instruments" score.mid

# Mixes to one channel, as phones have one loudspeaker: the two channels of some instruments nearly
# cancel each other out, and two loudspeakers would play others twice as loud.
effects=(remix - reverse silence 1 0 -50d fade 0.03 reverse)
if [[ $score == */BGM/* ]]; then
    # Music loops: what still sounds after the last beat is mixed into the beginning.
    seconds=$(midistats score.mid | awk '/^ppqn/ { beat = $2 } /^tempo / { tempo = $2 }
                                         /^npulses/ { print int($2 / beat) * 60 / tempo }')
    run sox -m -v 1 "|sox played.wav -p trim 0 $seconds" \
        -v 1 "|sox played.wav -p trim $seconds" loop.wav
    mv loop.wav played.wav
    effects=()
fi

# Shortens the sound to the limit in its score, if any: frequent sounds must be short.
limit=$(sed -n 's/^% at most \([0-9.]*\) s$/\1/p' "$score")
[ -z "$limit" ] || effects+=(fade 0 "$limit" "$(awk "BEGIN { print $limit / 2 }")")

run sox played.wav heard.wav gain -n -3 "${effects[@]}"

# Makes the loudest tenth of a second of all sounds equally loud to the ear, which is less sensitive
# to low and more to high frequencies. A score may ask for a difference in dB.
loudest=$(sox heard.wav -n remix - pad 0.3 0.3 highpass 60 treble 4 1700 stats -w 0.1 2>&1 |
    awk '/^RMS Pk dB/ { print $4 }')
difference=$(sed -n 's/^% \([0-9]*\) dB louder$/\1/p; s/^% \([0-9]*\) dB softer$/-\1/p' "$score")
sox heard.wav -C 4 -t ogg - gain "$(awk "BEGIN { print -22 + ${difference:-0} - $loudest }")" |
    cat >"$sound"  # reports a full disk; about .ogg files, sox does not even print an error
