#pragma once

#include "battle/Fwd.h"
#include "battle/map/PopulationTypes.h"

/// A hero that will revive.
struct RevivaInfo {
    BattleActor* target = nullptr;
    int revivalCDTime = 0;     ///< ms
    int revivalStartTime = 0;  ///< battle time in ms; 0 while it waits for others
    BattleTeamType teamType{};
    RevivaState m_RevivaState{};
    BattleActorRevivalType revivalType{};
    int reHmpPrecent = 0;  ///< share of health to revive with, 10000 for all

    void State(StateVisitor& visit) const;
};

/// Revives dead heroes. The heroes of a team revive one after the other, except when a skill of
/// their own revives them.
class BattleRevivalMgr {
  public:
    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit();
    void OnFixedUpdate(int elapsedTime);

    /// `time` (in ms) only counts for skills: after a death, the wait depends on the hero's level.
    void OnAddRevivalEvent(BattleActor* actor, BattleActorRevivalType revivalType, int time,
                           int reHmp);
    void RevivalActorAtOnce(BattleActor* actor);

    int GetRemainRevivalTime(const BattleActor* actor) const;
    int GetRevivalState(const BattleActor* actor) const;
    int GetRevivalNeedTime(const BattleActor* actor) const;
    /// Includes the time of the heroes that wait before this one.
    int GetRevivalActureRemainTime(const BattleActor* actor) const;
    int GetRevivalingActorNum(BattleTeamType teamType) const;

    void State(StateVisitor& visit) const;

  private:
    int RevivalDelay(const BattleActor& actor) const;
    const RevivaInfo* Find(const BattleActor* actor) const;
    void Step(TList<RevivaInfo>& list);
    void Revive(TList<RevivaInfo>& list, int index);

    Battle* m_Battle = nullptr;
    TList<RevivaInfo> m_DeadRevivaList;
    TList<RevivaInfo> m_SkillRevivaList;
};
