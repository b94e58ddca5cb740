#pragma once

#include "battle/Names.h"

/// Whom a skill or an attack goes to, for the unit that is played here. It asks the battle and
/// changes nothing in it. Lengths as the battle counts them, over the ground.
class SelectEnemyMgr {
  public:
    static constexpr int NoTargetSearchDis = 200000;

    /// Within the skill's reach, or farther where its caster stands and may walk there first.
    BattleActorExport* FindTargetBySkill(const BattleActorExport* attacker,
                                         const MobaSkillExport* skill);
    /// Heroes first; then soldiers and towers, in the order that the player's settings name. Of two
    /// alike it is the one that the battle finds first. None when nobody is left.
    BattleActorExport* FindTargetActor(const BattleActorExport* attacker,
                                       const MobaSkillExport* skill, int dis,
                                       TeamLegionType teamLegion);
    BattleActorExport* FindTargetActor(const LogicVector3& attackerPos, BattleTeamType teamType,
                                       int dis, TeamLegionType teamLegion);
    /// All but buildings. The same list each time: valid until the next search.
    TList<BattleActorExport*>& FindTargetActorsBySkillHitRegin(const BattleActorExport* owner,
                                                               const LogicVector3& attackerPos,
                                                               int dis, TeamLegionType teamLegion,
                                                               SkillTargetType skillTargetType);

    static bool IsTargetVaild(const BattleActorExport* attacker, const BattleActorExport* target,
                              int maxDis);
    static bool IsTargetVaild(const BattleActorExport* target, const LogicVector3& position,
                              int maxDis);

  private:
    void Search(const LogicVector3& center, int dis, BattleTeamType teamType,
                TeamLegionType teamLegion);
    BattleActorExport* SortTarget() const;

    TList<BattleActorExport*> mTempActorList;
};

class SelectEnemyUtils {
  public:
    /// Of all skills only normal attacks are for towers.
    static bool IsSkillTarget(const MobaSkillExport& skill, const BattleActorExport* attaker,
                              const BattleActorExport* target);
};

// Which of two units comes first in a list that is sorted. Distances over the ground.

/// The nearer to a place.
struct ActorDistanceCompare2 {
    LogicVector3 src;
    int operator()(const BattleActorExport* a, const BattleActorExport* b) const;
};

/// The nearer to a unit.
struct ActorDistanceComparer {
    const BattleActorExport* src = nullptr;
    int operator()(const BattleActorExport* a, const BattleActorExport* b) const;
};

/// The one with less life.
struct ActorHPComparer {
    int operator()(const BattleActorExport* a, const BattleActorExport* b) const;
};

/// The unit that the player has pointed out for his next skill.
class ActorSelect {
  public:
    static void SetSkillSelecedActor(BattleActorExport* actor) { m_SkillSelectedActor = actor; }
    static BattleActorExport* GetSkillSelectedActor() { return m_SkillSelectedActor; }
    static void Uninit() { m_SkillSelectedActor = nullptr; }

  private:
    static inline BattleActorExport* m_SkillSelectedActor = nullptr;
};
