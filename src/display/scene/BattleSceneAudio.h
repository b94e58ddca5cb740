#pragma once

#include <cstdint>

enum class SystemAudioEvent : int32_t {
    SYSTEMAUDIOEVENT_NULL = -1,
    SYSTEMAUDIOEVENT_GOLD_NOT_ENOUGH = 0,
    SYSTEMAUDIOEVENT_FOOD_NOT_ENOUGH = 1,
    SYSTEMAUDIOEVENT_MP_NOT_ENOUGH = 2,
    SYSTEMAUDIOEVENT_MINE_EMPTY = 3,
    SYSTEMAUDIOEVENT_BUILDING_BE_ATTACKED = 4,
    SYSTEMAUDIOEVENT_RESEARCHCOMPLETE = 5,
    SYSTEMAUDIOEVENT_BASE_LEVELUP = 6,
    SYSTEMAUDIOEVENT_BUILDINCONSTRUCTION = 7,
    SYSTEMAUDIOEVENT_SELF_ACTOR_ATTACKED = 8,
    SYSTEMAUDIOEVENT_ATTACK = 9,
    SYSTEMAUDIOEVENT_WITHDRAW = 10,
    SYSTEMAUDIOEVENT_MAX = 11
};

/// Limits how often the battle's warnings are heard, so that they do not repeat at once. The game
/// does not play any of them yet. Times are battle time in ms, which stops when the battle is
/// paused.
class BattleSceneAudio {
  public:
    /// Returns true when the warning may be heard.
    bool OnSystemAudioEvent(SystemAudioEvent audioEvent, int now);

  private:
    static constexpr int buildbeAtk_timeInterval = 10000;
    static constexpr int timeInterval = 30000;

    SystemAudioEvent mLastAudioEvent = SystemAudioEvent::SYSTEMAUDIOEVENT_NULL;
    int mLastBuildingAudioEventTime = -buildbeAtk_timeInterval;
    int mLastActorEventTime = -timeInterval;
    int mLastAudioEventTime = 0;
};
