#pragma once

#include "battle/Fwd.h"

/// One call of one effect of a buff.
struct BuffEffectCall {
    BUFFACTION action;
    BattleActor* owner;
    BattleActor* giver;  ///< may be null
    BuffEffectType kind;
    Buff* buff;
    const ResBuffEffectExport& effect;

    int Param(int index) const;
    /// True when the effect is applied, also after a merge; false when it is undone.
    bool IsOn() const;
    /// True when a trigger applies the effect; false when a merge or a change of layers reapplies
    /// the effects of earlier triggers. For one-off effects that are not undone.
    bool IsAdd() const;
    /// Counts this kind of effect up or down in the owner's manager.
    void SetFlag() const;
    void SetFlag(bool flag) const;
};

// The handlers. The table in BuffEffect.cpp assigns them to kinds of effects.
namespace BuffEffects {

using Handler = void (*)(const BuffEffectCall&);

// States of a unit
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
