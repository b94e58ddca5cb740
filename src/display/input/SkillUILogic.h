#pragma once

// Ready for use: as long as all skills of the keeper cast themselves, nobody aims by hand.

#include <vector>

#include "battle/core/BattleEventInput.h"
#include "display/input/SelectEnemyMgr.h"
#include "engine/objects/Component.h"

class SkillUILogic;

/// What a screen may add to a cast.
struct SkillUILogic_SkillExParam {
    int extParam1 = 0;
    LogicVector3 extParamPos;
};

/// Casts at whom the player probably means.
class AutoSelectEnemy {
  public:
    explicit AutoSelectEnemy(SkillUILogic& logic) : mSkillUILogic(logic) {}

    /// Where such a cast goes. False when it finds nobody; then the cast is not sent.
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

/// Casts at one unit for as long as that is near.
class LockEnemy {
  public:
    enum class LockType : int32_t {
        LockType_Null = 0,
        LockType_HeroBuilding = 1,  // heroes come first
        LockType_DogfaceOther = 2   // soldiers do
    };

    explicit LockEnemy(SkillUILogic& logic) : mSkillUILogic(logic) {}

    void SetLockTarget(BattleActorExport* target) { mLockTarget = target; }
    BattleActorExport* GetLockedTarget() const { return mLockTarget; }
    void OnTargetInVaild() { mLockTarget = nullptr; }
    void LockHeroBuilding() { SetLockType(LockType::LockType_HeroBuilding); }
    void LockDogfaceOther() { SetLockType(LockType::LockType_DogfaceOther); }
    /// One of these after the other; none of an empty list.
    BattleActorExport* GetLockTarget(const TList<BattleActorExport*>& actorList);
    void OnFixedUpdate(const BattleActorExport& controlActor);
    void FireSkill(const MobaSkillExport* skill, BattleActorExport* actor, const LogicVector3& pos,
                   bool isManual, const SkillUILogic_SkillExParam* skillParam) const;
    void FireNormalSkill(const BattleActorExport* actor) const;

  private:
    struct SelectActorInfo {
        BattleActorExport* actor;
        int selectCount = 0;  // 1: it has been handed out
    };
    bool Aim(BattleActorEventArgs_CastSkill& evt, const MobaSkillExport& skill,
             BattleActorExport& actor, const LogicVector3& pos, bool isManual) const;
    void SetLockType(LockType type);

    SkillUILogic& mSkillUILogic;
    BattleActorExport* mLockTarget = nullptr;
    std::vector<SelectActorInfo> mSelectActorInfo;
    LockType mLockType = LockType::LockType_Null;
};

/// Whom the attack buttons strike. No kind of unit is preferred: the battle chooses.
class SelectEnemy {
  public:
    void SelectDogfaceAttack() {}
    void SelectBuildingAttack() {}
    static BattleActorExport* GetSelectTarget(const TList<BattleActorExport*>& list) {
        return list.Count() > 0 ? list[0] : nullptr;
    }
};

/// Between the skill buttons and the battle: looks for a target while a skill is aimed, decides
/// whether it may be cast, and sends the order. For the unit that is played here.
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

    // --- units that the aimed skill would strike have a colour of their own ---
    void OnUpdateCircleSelectTargetIdentifyColor(const MobaSkillExport* skill,
                                                 const BattleActorExport* actor,
                                                 const LogicVector3& pos);
    void OnResetCircleSelectTargetIdentifyColor();

    LockEnemy& GetLockEnemyLogic() { return m_LockEnemy; }
    SelectEnemy& GetSelectEnemyLogic() { return m_SelectEnemy; }

    SelectEnemyMgr mSelectEnemyMgr;
    BattleActorExport* m_SkillTarget = nullptr;  // of the skill that is aimed

  private:
    bool IsLocked() const;

    BattleActorExport* m_ControlActor;
    AutoSelectEnemy m_AutoSelectEnemy{*this};
    LockEnemy m_LockEnemy{*this};
    SelectEnemy m_SelectEnemy;
    TList<BattleActorExport*> m_EnterSkillHitReginActorList;
};

/// Knows the locked unit for whatever stands beside it on a screen. It locks nobody by itself.
class UILockTarget : public engine::Component {
  public:
    /// None while no skill is aimed by hand.
    static LockEnemy* GetLockEnemyLogic();
    void Lock(BattleActorExport* /*target*/) {}
};

/// Uses what a unit carries.
class SummonSkillUILogic {
  public:
    explicit SummonSkillUILogic(BattleActorExport* actor) : m_ControlActor(actor) {}
    void UseItem(const BattleEventArgs_UseItem& item) const;

  private:
    BattleActorExport* m_ControlActor;
};
