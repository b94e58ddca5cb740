#pragma once

#include "battle/Fwd.h"

/// Selects targets for the skills and attacks of the player's unit. It reads the battle but never
/// changes it. Distances are in battle units, over the ground.
class SelectEnemyMgr {
  public:
    static constexpr int NoTargetSearchDis = 200000;

    /// Searches within the skill's range, or farther if a standing caster may walk there first.
    BattleActorExport* FindTargetBySkill(const BattleActorExport* attacker,
                                         const MobaSkillExport* skill);
    /// Prefers heroes to soldiers, and soldiers to towers; with SKILL_SELECT_AUTO, towers count as
    /// heroes. Of equal units, takes the first that the battle finds. Returns null without any.
    BattleActorExport* FindTargetActor(const BattleActorExport* attacker,
                                       const MobaSkillExport* skill, int dis,
                                       TeamLegionType teamLegion);
    BattleActorExport* FindTargetActor(const LogicVector3& attackerPos, BattleTeamType teamType,
                                       int dis, TeamLegionType teamLegion);
    /// Excludes buildings. Returns a shared list, which is valid until the next search.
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
    /// Of all skills, only normal attacks can target towers.
    static bool IsSkillTarget(const MobaSkillExport& skill, const BattleActorExport* attaker,
                              const BattleActorExport* target);
};

// Comparators for sorting units. Distances are over the ground.

/// The unit nearer to a position comes first.
struct ActorDistanceCompare2 {
    LogicVector3 src;
    int operator()(const BattleActorExport* a, const BattleActorExport* b) const;
};

/// The unit nearer to another unit comes first.
struct ActorDistanceComparer {
    const BattleActorExport* src = nullptr;
    int operator()(const BattleActorExport* a, const BattleActorExport* b) const;
};

/// The unit with less health comes first.
struct ActorHPComparer {
    int operator()(const BattleActorExport* a, const BattleActorExport* b) const;
};

/// The unit that the player has selected for the next skill.
class ActorSelect {
  public:
    static void SetSkillSelecedActor(BattleActorExport* actor) { m_SkillSelectedActor = actor; }
    static BattleActorExport* GetSkillSelectedActor() { return m_SkillSelectedActor; }
    static void Uninit() { m_SkillSelectedActor = nullptr; }

  private:
    static inline BattleActorExport* m_SkillSelectedActor = nullptr;
};
