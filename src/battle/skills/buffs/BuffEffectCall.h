#pragma once

#include "battle/Names.h"

/// One call of one effect of a buff.
struct BuffEffectCall {
    BUFFACTION action;
    BattleActor* owner;
    BattleActor* giver;  ///< may be none
    BuffEffectType kind;
    Buff* buff;
    const ResBuffEffectExport& effect;

    int Param(int index) const;
    /// Applied for the first time, or again after a merge; otherwise taken back.
    bool IsOn() const;
    /// The first of these alone: for what happens once and is not taken back.
    bool IsAdd() const;
    /// Counts the kind up or down in the owner's manager.
    void SetFlag() const;
    void SetFlag(bool flag) const;
};

// The handlers, each with the kinds it serves in BuffEffect.cpp.
namespace BuffEffects {

using Handler = void (*)(const BuffEffectCall&);

// States that hold a unit
void Control(const BuffEffectCall& call);
void ChangeAvatar(const BuffEffectCall& call);
void PolyMorph(const BuffEffectCall& call);
void Sneer(const BuffEffectCall& call);
void Fear(const BuffEffectCall& call);
void NetTrap(const BuffEffectCall& call);
void Cyclone(const BuffEffectCall& call);
void BeatBack(const BuffEffectCall& call);
void Stealth(const BuffEffectCall& call);
void MindCtr(const BuffEffectCall& call);

// Phases, buffs and skills
void TrigSkillPhase(const BuffEffectCall& call);
void TrigSkillPhaseSearch(const BuffEffectCall& call);
void TrigPhaseDamage(const BuffEffectCall& call);
void AddBuff(const BuffEffectCall& call);
void ResetBuffLayer(const BuffEffectCall& call);
void DelBuff(const BuffEffectCall& call);
void AddAvatarSkill(const BuffEffectCall& call);
void DelAvatarSkill(const BuffEffectCall& call);
void ClearSkillCastCnt(const BuffEffectCall& call);
void AddSkill(const BuffEffectCall& call);
void ResetAllSkillCd(const BuffEffectCall& call);

// The map, the team and the battle
void SummonedLifeTime(const BuffEffectCall& call);
void CheckBeHeadKill(const BuffEffectCall& call);
void ChangeCrowdSize(const BuffEffectCall& call);
void AddGold(const BuffEffectCall& call);
void DropAddGold(const BuffEffectCall& call);
void ReduceTexation(const BuffEffectCall& call);
void RefreshGoodsCount(const BuffEffectCall& call);
void PropDiscount(const BuffEffectCall& call);
void AddMonsterCount(const BuffEffectCall& call);
void AttachGem(const BuffEffectCall& call);
void ShapeChange(const BuffEffectCall& call);
void AttributEffect(const BuffEffectCall& call);

}  // namespace BuffEffects
