#!/usr/bin/env bash
# bank.sh BANK SOUND...: lists the events of a bank, with how long they last. The event of
# .../Sounds/System/coins02.ogg is "event:/System/coins02"; music (BGM) loops.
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
