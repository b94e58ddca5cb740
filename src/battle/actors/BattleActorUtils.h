#pragma once

#include <array>

#include "battle/Names.h"

/// Rules about units that skills, orders, minds and screens share. All of them only ask.
class BattleActorUtils {
  public:
    // --- who is a target at all ---
    static bool IsTargetValid(const BattleActor* owner, BattleActor* target);
    /// For the eyes of that legion. Neutral ones see everything.
    static bool IsTargetValid(LegionType viewer, BattleActor* target);

    // --- who may be struck ---
    /// By one of the owner's skills that cast themselves.
    static bool IsCanAtkTargetByType(const BattleActor* owner, const BattleActor* target);
    static bool IsCanAtkTargetByType(const BattleActor* owner, const MobaSkill* skill,
                                     const BattleActor* target);
    /// On the ground, in the air, buildings: `skill` may be none.
    static bool IsCanAtkTargetByType(SkillAtkActorType type, const BattleActor* target,
                                     const MobaSkill* skill);
    /// Whether immunity, smoke or a body that nothing controls keep the skill off.
    static bool IsCanAtkBySkillType(const BattleActor* owner, const MobaSkill* skill,
                                    const BattleActor* target);
    static bool IsCanAtkBySkillType(const BattleActor* owner, const BattleActor* target);

    static bool IsGroundAtkByType(SkillAtkActorType type);
    static bool IsAirAtkByType(SkillAtkActorType type);

    // --- the nearest that lives; of several the first ---
    static BattleActor* GetNearestBuildByBarrackType(const BattleTeam* team, BarracksType type,
                                                     const LogicVector3& center);
    /// Not `target` itself, nor anybody who cannot be selected.
    static BattleActor* GetMinNearlyActor(const TList<BattleActor*>& list,
                                          const BattleActor* target);

    /// Before there is a unit that could be asked.
    static bool IsBattleActorTypeBuilding(BattleActorType type);

    // --- what minds tell apart ---
    static bool IsAITargetType(ResActrorAITargetType type, const BattleActor* target);
    /// Sets what the unit belongs to, and clears nothing.
    static void GetBelongAITargetType(const BattleActor* target, std::array<bool, 10>& types);

    // --- orders for TList::Sort ---
    /// The nearest to `from` first.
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
    /// Who is slowed, stunned or silenced comes last.
    static int CompareFunc_NoRdfuceProfitBuff(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_Level(const BattleActor* left, const BattleActor* right);
    static int CompareFunc_Hp(const BattleActor* left, const BattleActor* right);

  private:
    static int CompareDistance(const LogicVector3& from, const BattleActor* left,
                               const BattleActor* right);
};
