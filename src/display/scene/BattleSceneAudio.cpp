/*
 * Decides whether a battle warning may be heard again, by comparing the battle time with when
 * warnings last passed.
 */
#include "display/scene/BattleSceneAudio.h"

bool BattleSceneAudio::OnSystemAudioEvent(SystemAudioEvent audioEvent, int now) {
    constexpr int kMinRepeatInterval = 2000;
    using enum SystemAudioEvent;
    if (audioEvent <= SYSTEMAUDIOEVENT_NULL || audioEvent >= SYSTEMAUDIOEVENT_MAX) return false;
    // Starts the interval anew only when it lets a warning pass: after one at 5000, a building
    // warning at 14999 is refused and one at 15000 passes.
    const auto passes = [now](int& last, int interval) {
        if (now - last < interval) return false;
        last = now;
        return true;
    };
    if (audioEvent == SYSTEMAUDIOEVENT_SELF_ACTOR_ATTACKED &&
        !passes(mLastActorEventTime, timeInterval))
        return false;
    if (audioEvent == SYSTEMAUDIOEVENT_BUILDING_BE_ATTACKED &&
        !passes(mLastBuildingAudioEventTime, buildbeAtk_timeInterval))
        return false;
    if (audioEvent == mLastAudioEvent && now - mLastAudioEventTime < kMinRepeatInterval)
        return false;
    mLastAudioEventTime = now;
    mLastAudioEvent = audioEvent;
    return true;
}
