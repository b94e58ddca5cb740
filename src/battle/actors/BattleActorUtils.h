#pragma once

#include <array>

#include "battle/Fwd.h"

/// Queries about units for skills, orders, AI and screens.
class BattleActorUtils {
  public:
    // --- valid targets ---
    static bool IsTargetValid(const BattleActor* owner, BattleActor* target);
    /// As seen by `viewer`. The neutral legion can also target buildings that it has not seen yet.
    static bool IsTargetValid(LegionType viewer, BattleActor* target);

    // --- which attacks can hit a target ---
    /// By any automatic skill of the owner.
    static bool IsCanAtkTargetByType(const BattleActor* owner, const BattleActor* target);
    static bool IsCanAtkTargetByType(const BattleActor* owner, const MobaSkill* skill,
                                     const BattleActor* target);
    /// Ground, air and building restrictions. `skill` may be null.
    static bool IsCanAtkTargetByType(SkillAtkActorType type, const BattleActor* target,
                                     const MobaSkill* skill);
    /// False for targets protected by magic immunity, smoke or immunity to control.
    static bool IsCanAtkBySkillType(const BattleActor* owner, const MobaSkill* skill,
                                    const BattleActor* target);
    static bool IsCanAtkBySkillType(const BattleActor* owner, const BattleActor* target);

    static bool IsGroundAtkByType(SkillAtkActorType type);
    static bool IsAirAtkByType(SkillAtkActorType type);

    // --- the nearest living unit; the first of several at the same distance ---
    static BattleActor* GetNearestBuildByBarrackType(const BattleTeam* team, BarracksType type,
                                                     const LogicVector3& center);
    /// Skips `target` itself and units that cannot be selected.
    static BattleActor* GetMinNearlyActor(const TList<BattleActor*>& list,
                                          const BattleActor* target);

    /// For units that do not exist yet.
    static bool IsBattleActorTypeBuilding(BattleActorType type);

    // --- target categories of the AI ---
    static bool IsAITargetType(ResActrorAITargetType type, const BattleActor* target);
    /// Sets the categories of the target, but clears no others.
    static void GetBelongAITargetType(const BattleActor* target, std::array<bool, 10>& types);

    // --- comparators for TList::Sort ---
    /// Nearest to `from` first.
    static auto CompareFunc_Distance(const LogicVector3& from) {
        return [from](const BattleActor* left, const BattleActor* right) {
            return CompareDistance(from, left, right);
        };
    }
    static int CompareFunc_ActorTypeHero(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_ActorTypeDogface(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_ActorTypeBuild(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_WaponTypeNear(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_WaponTypeLong(const BattleActor* left, const BattleActor* right);
    /// Slowed, stunned and silenced units last.
    static int CompareFunc_NoRdfuceProfitBuff(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_Level(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_Hp(const BattleActor* left, const BattleActor* right);

  private:
    static int CompareDistance(const LogicVector3& from, const BattleActor* left,
                               const BattleActor* right);
};
