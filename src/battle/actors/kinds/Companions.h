#pragma once

#include "base/TList.h"
#include "battle/actors/kinds/BattleActorKind.h"

/// Walks with a hero and fights whom he is told to fight. Nobody can aim at it.
class BattleActorPet : public BattleActorKind {
  public:
    using BattleActorKind::BattleActorKind;

    void State(StateVisitor& visit) const override;
    void OnCreate() override;
    void Clear() override;
    bool CanBeSelect() override { return false; }
    bool IsPet() const override { return true; }
    /// None once he is gone.
    BattleActor* GetActorPetOwner() override;
    void SetPetOwner(BattleActor* owner) { m_PetOwner = owner; }

  private:
    InstHandle<BattleActor> m_PetOwner;
};

/// A cast that a shadow is still to repeat.
struct ShadowCastSkill {
    SkillBarType m_SkillBarType{};
    LogicVector3 m_SkillTargetPos;
    int m_SkillTargetObjId = 0;

    void State(StateVisitor& visit) const;
};

/// Repeats the casts of whoever has summoned it.
class BattleActorShadow : public BattleActorKind {
  public:
    using BattleActorKind::BattleActorKind;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void SetShadowCallerSkillInfo(const SkillEffectInParam& param) override;
    bool GetShadowCallerSkillInfo(int index, ShadowCastSkill& skill) override;
    void RemoveShadowCallerSkillInfo(int index) override { m_ShadowCastSkill.RemoveAt(index); }

  private:
    TList<ShadowCastSkill> m_ShadowCastSkill;  // the oldest first
};
