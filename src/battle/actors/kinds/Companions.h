#pragma once

#include "base/TList.h"
#include "battle/actors/kinds/FullBattleActor.h"

/// Follows a hero and attacks the hero's targets. Cannot be targeted.
class BattleActorPet : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void OnCreate() override;
    void Clear() override;
    bool CanBeSelect() override { return false; }
    bool IsPet() const override { return true; }
    /// Null once the owner is gone.
    BattleActor* GetActorPetOwner() override;
    void SetPetOwner(BattleActor* owner) { m_PetOwner = owner; }

  private:
    InstHandle<BattleActor> m_PetOwner;
};

/// A cast that a shadow has yet to repeat.
struct ShadowCastSkill {
    SkillBarType m_SkillBarType{};
    LogicVector3 m_SkillTargetPos;
    int m_SkillTargetObjId = 0;

    void State(StateVisitor& visit) const;
};

/// Repeats its summoner's casts.
class BattleActorShadow : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void SetShadowCallerSkillInfo(const SkillEffectInParam& param) override;
    bool GetShadowCallerSkillInfo(int index, ShadowCastSkill& skill) override;
    void RemoveShadowCallerSkillInfo(int index) override { m_ShadowCastSkill.RemoveAt(index); }

  private:
    TList<ShadowCastSkill> m_ShadowCastSkill;  // oldest first
};
