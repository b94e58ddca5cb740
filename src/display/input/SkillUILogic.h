#pragma once

// Not in use: all skills of the keeper cast themselves, so players never aim by hand.

#include <vector>

#include "battle/core/BattleEventInput.h"
#include "display/input/SelectEnemyMgr.h"
#include "engine/objects/Component.h"

class SkillUILogic;

/// Optional parameters that a window can add to a cast.
struct SkillUILogic_SkillExParam {
    int extParam1 = 0;
    LogicVector3 extParamPos;
};

/// Casts at the target that the player most likely means.
class AutoSelectEnemy {
  public:
    explicit AutoSelectEnemy(SkillUILogic& logic) : mSkillUILogic(logic) {}

    /// Sets the target of the cast. Returns false, so that nothing is cast, when there is none.
    bool TryGetSkillTarget(BattleActorEventArgs_CastSkill& evt, const MobaSkillExport* skill,
                           BattleActorExport* actor, const LogicVector3& pos, bool isManual);
    void FireSkill(const MobaSkillExport* skill, BattleActorExport* actor, const LogicVector3& pos,
                   bool isManual, const SkillUILogic_SkillExParam* skillParam);
    void FireNormalSkill(const BattleActorExport* actor);

  private:
    bool AimAtArea(BattleActorEventArgs_CastSkill& evt, const MobaSkillExport& skill,
                   const BattleActorExport& actor);

    SkillUILogic& mSkillUILogic;
};

/// Casts at one locked unit while it is near.
class LockEnemy {
  public:
    enum class LockType : int32_t {
        LockType_Null = 0,
        LockType_HeroBuilding = 1,  // heroes first
        LockType_DogfaceOther = 2   // soldiers first
    };

    explicit LockEnemy(SkillUILogic& logic) : mSkillUILogic(logic) {}

    void SetLockTarget(BattleActorExport* target) { mLockTarget = target; }
    BattleActorExport* GetLockedTarget() const { return mLockTarget; }
    void OnTargetInVaild() { mLockTarget = nullptr; }
    void LockHeroBuilding() { SetLockType(LockType::LockType_HeroBuilding); }
    void LockDogfaceOther() { SetLockType(LockType::LockType_DogfaceOther); }
    /// Returns the units of the list one after another, or null for an empty list.
    BattleActorExport* GetLockTarget(const TList<BattleActorExport*>& actorList);
    void OnFixedUpdate(const BattleActorExport& controlActor);
    void FireSkill(const MobaSkillExport* skill, BattleActorExport* actor, const LogicVector3& pos,
                   bool isManual, const SkillUILogic_SkillExParam* skillParam) const;
    void FireNormalSkill(const BattleActorExport* actor) const;

  private:
    struct SelectActorInfo {
        BattleActorExport* actor;
        int selectCount = 0;  // 1: already returned
    };
    bool Aim(BattleActorEventArgs_CastSkill& evt, const MobaSkillExport& skill,
             BattleActorExport& actor, const LogicVector3& pos, bool isManual) const;
    void SetLockType(LockType type);

    SkillUILogic& mSkillUILogic;
    BattleActorExport* mLockTarget = nullptr;
    std::vector<SelectActorInfo> mSelectActorInfo;
    LockType mLockType = LockType::LockType_Null;
};

/// Selects the target of the attack buttons. It has no preference: the battle decides.
class SelectEnemy {
  public:
    void SelectDogfaceAttack() {}
    void SelectBuildingAttack() {}
    static BattleActorExport* GetSelectTarget(const TList<BattleActorExport*>& list) {
        return list.Count() > 0 ? list[0] : nullptr;
    }
};

/// Connects the skill buttons with the battle, for the player's unit: finds a target while a skill
/// is aimed, checks whether it can be cast, and sends the order.
class SkillUILogic {
  public:
    explicit SkillUILogic(BattleActorExport* actor) : m_ControlActor(actor) {}

    void TouchSkill(const MobaSkillExport* skill);
    void TouchLeave() { m_SkillTarget = nullptr; }
    /// `isManual`: the player has dragged the aim to `pos`.
    void FireSkill(const MobaSkillExport* skill, BattleActorExport* actor, const LogicVector3& pos,
                   bool isManual, const SkillUILogic_SkillExParam* skillParam = nullptr);
    void FireNormalSkill(const BattleActorExport* actor);
    void TouchNormalSkill() { FireNormalSkill(m_ControlActor); }
    void FireSkillByHeroDeath(BattleTeamType teamType) const;
    BattleActorExport* GetSkillTarget(const MobaSkillExport* skill, BattleActorExport* actor,
                                      const LogicVector3& pos, bool isManual);
    static bool IsSkillNeedSelectTarget(const MobaSkillExport* skill);
    void OnFixedUpdate(const BattleActorExport& controlActor) {
        m_LockEnemy.OnFixedUpdate(controlActor);
    }

    // --- highlighting the units that the aimed skill would hit ---
    void OnUpdateCircleSelectTargetIdentifyColor(const MobaSkillExport* skill,
                                                 const BattleActorExport* actor,
                                                 const LogicVector3& pos);
    void OnResetCircleSelectTargetIdentifyColor();

    LockEnemy& GetLockEnemyLogic() { return m_LockEnemy; }
    SelectEnemy& GetSelectEnemyLogic() { return m_SelectEnemy; }

    SelectEnemyMgr mSelectEnemyMgr;
    BattleActorExport* m_SkillTarget = nullptr;  // target of the aimed skill

  private:
    bool IsLocked() const;

    BattleActorExport* m_ControlActor;
    AutoSelectEnemy m_AutoSelectEnemy{*this};
    LockEnemy m_LockEnemy{*this};
    SelectEnemy m_SelectEnemy;
    TList<BattleActorExport*> m_EnterSkillHitReginActorList;
};

/// Gives other components on a window access to the locked unit. Does not lock units itself.
class UILockTarget : public engine::Component {
  public:
    /// Null while skills are not aimed by hand.
    static LockEnemy* GetLockEnemyLogic();
    void Lock(BattleActorExport* /*target*/) {}
};

/// Uses the items that a unit carries.
class SummonSkillUILogic {
  public:
    explicit SummonSkillUILogic(BattleActorExport* actor) : m_ControlActor(actor) {}
    void UseItem(const BattleEventArgs_UseItem& item) const;

  private:
    BattleActorExport* m_ControlActor;
};
