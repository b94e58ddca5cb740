#!/usr/bin/env bash
# bank.sh BANK SOUND...: writes the list of a bank's events, with their length in seconds. The event
# of .../Sounds/System/coins02.ogg is "event:/System/coins02"; music (BGM) loops.
set -euo pipefail
bank=$1
shift
for sound; do
    file=Assets/${sound##*/Assets/}
    event=${file#Assets/Res/Sounds/}
    [[ $event == BGM/* ]] && loop=true || loop=false
    printf '%s\n  "event:/%s": {"seconds": %s, "loop": %s, "file": "%s"}' \
        "${comma-}" "${event%.ogg}" "$(soxi -D "$sound")" "$loop" "$file"
    comma=,
done | { echo "{$(cat)"; echo "}"; } >"$bank"
