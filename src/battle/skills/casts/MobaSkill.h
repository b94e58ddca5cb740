#pragma once

#include <memory>

#include "base/ILogic.h"
#include "battle/Fwd.h"
#include "battle/skills/casts/CastTypes.h"
#include "battle/skills/casts/MobaSkillData.h"
#include "battle/skills/casts/SkillCooldown.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "tables/battle/SkillTypes.h"

/// Whether a learned skill can be used: locked, unlocked, or a later step of a chain.
class MobaSkillRunStatus {
  public:
    SkillRunStatus m_SkillRunStatus{};
    int m_ActiveTime = 0;  // battle time in ms
    int m_CastCnt = 0;     // completed fore-swings
    int m_CastPRD_N = 1;   // failed random triggers in a row, plus one

    void AddCastPRD_N() { ++m_CastPRD_N; }
    void ClearCastPRD_N() { m_CastPRD_N = 1; }
    void State(StateVisitor& visit) const;
};

/// Links a skill with another one that temporarily replaces it.
class SkillAvatar {
  public:
    MobaSkill* avatarMobaSkill = nullptr;  // replaces this skill
    MobaSkill* parentMobaSkill = nullptr;  // is replaced by this skill
};

/// One skill of a switching pair: casting one enables the other.
class SkillSwitchData {
  public:
    SwitchFlagType m_FlagType{};
    MobaSkill* switchSkill = nullptr;  // only set for the pair's main skill
};

/// A skill that a unit has learned. Every cast, whether by a player, the AI, an event or a buff,
/// goes through CastSkill(), which starts the cooldown, takes the costs and starts the cast.
///
/// The checks of this class change nothing, so the UI can use them, too. Those in SkillUtils may
/// draw random numbers: their number and order are part of the battle's rules.
class alignas(64) MobaSkill : public ILogic {
  public:
    MobaSkill();
    ~MobaSkill() override;

    void OnCreate() override {}
    void OnDestory() override {}
    /// `index` is the skill's index in the unit's list of all skills.
    void Init(BattleActor* owner, const ResSkillDescExport* row, int index);
    void Clear();
    /// `now`: battle time in ms.
    void OnFixedUpdate(int now);

    // Casting
    void CastSkill(const SkillTriggerParam& param, SkillInputCastType castType);
    /// Casts the skill if it waits for this event. Inline, as most skills do not.
    void OnEventTrigCastSkill(SkillTrigCastType type, const SkillEventTriggerParam& param) {
        if (type == m_SkillData.GetTrigCastType()) CastSkillOnEvent(type, param);
    }
    void StopSkill();
    void OnSendInputSkillEvent(const BattleActorEventArgs_SkillEvent& evt);
    /// Called by the running cast at the end of its fore-swing and of its attack time.
    void OnFinishQianyao();
    void OnFinishAtttackTime(bool bBreakSkill);

    // Checks
    /// Checks that the unit lives and can pay, and that the skill is unlocked and ready.
    SkillCastStatus GeSkillCastCondtion();
    /// Also checks the target and its distance.
    SkillCastStatus GetCurSkillCastStatus(const SkillTriggerParam& param);
    bool IsConsumeConditions(SkillCostType& invalidCostType);
    bool IsSkillDistanceConditions(const SkillTriggerParam& param);
    bool IsInCDing() const { return m_SkillCDData.isInCD; }

    // Cooldown and charges
    void OnUpdateSkillCDTime();
    void OnStartCD(SkillCDStartType startType);
    /// Shortens the running cooldown by a share of its length, in 1/10000.
    void ResetCD(int iValue);
    int GetSkillCD() const;
    int RuneEffectSkillCD(int cd) const;
    int GetElementCdReduce() const;
    int GetEnergyCd() const;
    void OnSkillCDChange(bool bInCd);
    /// Starts the effects that are shown while the skill is ready.
    void PlayCDSkillFlow();
    void StopCDSkillFlow();

    // Run status
    void UnLockSkillStatus();
    void OnActiveSkillStatus();
    void ChangeSkillRunStatus(SkillRunStatus status) { m_SkillRunStatus.m_SkillRunStatus = status; }
    SkillRunStatus GetSkillRunStatus() const { return m_SkillRunStatus.m_SkillRunStatus; }

    // Level
    /// Upgrades the skill to its next row.
    void OnSkillLevelUp();
    void OnSkillLevelUp(int iSkillID);

    // Costs
    void DoConsume(SkillCDStartType startType);
    void EnableConsume(bool enable) { m_bHasGMConsume = enable; }
    bool IsSkillCostType(SkillCostType type) const;

    void OnUpdatePassiveBuff();

    // Replacement skills and switching pairs
    void OnAddAvatarSkill(MobaSkill* avatarSkill);
    void OnRemoveAvatarSkill();
    MobaSkill* GetAvatarSkill() const { return m_SkillAvatar.avatarMobaSkill; }
    bool HasContainAvatarSkill() const { return m_SkillAvatar.avatarMobaSkill; }
    bool IsAttachAvatarSkill() const { return m_SkillAvatar.parentMobaSkill; }
    /// Returns the id of the skill that this one replaces; 0 for none.
    int GetParentSkillID() const {
        return IsAttachAvatarSkill() ? m_SkillAvatar.parentMobaSkill->GetSkillID() : 0;
    }
    SkillAvatar& GetSkillAvatar() { return m_SkillAvatar; }
    SkillSwitchData& GetSkillSwitchData() { return m_SkillSwitchData; }
    bool IsSwitchSkillCanUse() const {
        return m_SkillSwitchData.m_FlagType == SwitchFlagType::CLOSE;
    }

    // Attributes of this skill only
    int GetMobaSkillAttrByType(ResSkillAttrType type) const;
    void AttrOpeAdd(ResSkillAttrType type, int value, ATTRADDTYPE addType);
    void AttrOpeMove(ResSkillAttrType type, int value, ATTRADDTYPE addType);
    void AttrOpeSet(ResSkillAttrType type, int value, ATTRADDTYPE addType);
    MobaSkillAttr* GetMobaSkillAttr() const { return m_SkillAttr.get(); }

    // Kinds of skills. GetSkillType() depends on the cast mode.
    bool IsNormalSkillType() const { return GetSkillType() == SkillType::SKILLTYPE_NORMAL; }
    bool IsAutoSkill() const { return !IsNormalSkillType() && !IsPassiveSkill(); }
    bool IsPassiveSkill() const { return GetSkillType() == SkillType::SKILLTYPE_PASSIVE; }
    bool IsSwitchSkill() const { return GetSkillType() == SkillType::SKILLTYPE_SWITCH; }
    bool IsMultiStepSkill() const {
        return GetSkillType() == SkillType::SKILLTYPE_AUTO2 ||
               GetSkillType() == SkillType::SKILLTYPE_AUTO3;
    }
    bool IsNormalSkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_NORMALATTACK); }
    bool IsReHpSkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_RESHP); }
    bool IsTpSkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_TP); }
    bool IsAvatarSkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_AVATAR); }
    bool IsNormalAvatarSkill() const;
    bool IsSummonedSkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_SUMMONED); }
    bool IsTransTpSkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_POSTRANSFORM); }
    bool IsSelfRevivalSkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_SELFREVIVAL); }
    bool IsSummonRevivalSkill() const {
        return IsSubType(SkillSubType::SKILLSUBTYPE_SUMMONREVIVAL);
    }
    bool IsEnergySkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_ENERGY); }
    bool IsEmptySkill() const { return IsSubType(SkillSubType::SKILLSUBTYPE_EMPTY); }
    bool IsDynamicSkillRollType() const;
    bool IsNeedQianyao() const { return m_SkillData.GetSkillHasAtkRoll(); }

    // Parts and state
    BattleActor* GetOwner() const { return m_Owner; }
    MobaSkillData& GetSkillData() { return m_SkillData; }
    const MobaSkillData& GetSkillData() const { return m_SkillData; }
    SkillCDData& GetSkillCDData() { return m_SkillCDData; }
    const SkillCDData& GetSkillCDData() const { return m_SkillCDData; }
    EnergySkillData& GetEnergySkillData() { return m_EnergySkillData; }
    const EnergySkillData& GetEnergySkillData() const { return m_EnergySkillData; }
    MobaSkillRunStatus& GetMobaSkillRunStatus() { return m_SkillRunStatus; }
    SkillTriggerParam& GetSkillTriggerParam() { return m_SkillTriggerParam; }
    const SkillDataCopy* GetSkillDataCopy() const { return &m_SkillDataCopy; }
    MobaSkillExport* GetMobaSkillExport() const { return m_MobaSkillExport.get(); }
    int GetSkillLastCastTime() const { return m_SkillLastCastTime; }
    Bev_SkillCastState GetCastState() const { return m_CastState; }
    void SetCastState(Bev_SkillCastState state) { m_CastState = state; }

    // Values of its row
    int GetSkillID() const { return m_SkillData.GetSkillID(); }
    int GetSkillGroupID() const { return m_SkillData.GetSkillGroupID(); }
    int GetSkillLevel() const { return m_SkillData.GetSkillLevel(); }
    int GetSkillIndex() const { return m_SkillIndex; }
    SkillType GetSkillType() const { return m_SkillData.GetSkillType(); }
    SkillBarType GetSkillBarType() const { return m_SkillData.GetSkillBarType(); }
    SkillPointType GetSkillPointType() const { return m_SkillData.GetSkillPointType(); }
    SkillTargetType GetSkillTargetType() const { return m_SkillData.GetSkillTargetType(); }
    SkillPointAreaType GetSkillPointAreaType() const { return m_SkillData.GetSkillPointAreaType(); }
    SkillAttackType GetSkillAttackType() const { return m_SkillData.GetSkillAttackType(); }
    SkillDistanceType GetDistanceType() const { return m_SkillData.GetDistanceType(); }
    RaceSkillType GetRaceSkillType() const { return m_SkillData.GetRaceSkillType(); }
    int GetSkillByPriority() const { return m_SkillData.GetSkillByPriority(); }
    int GetIsShowSkillCD() const { return m_SkillData.GetIsShowSkillCD(); }
    bool IsCanBeTpBreak() const { return m_SkillData.IsCanBeTpBreak(); }
    bool IsIgnoreMagicImm() const { return m_SkillData.IsIgnoreMagicImm(); }
    SkillDescType GetSkillDescType() const { return m_SkillDataCopy.GetSkillDescType(); }
    SkillElementType GetSkillElementType() const { return m_SkillDataCopy.GetSkillElementType(); }
    /// Includes the unit's radius, if `actor` is not null.
    int GetAttackDistance(const BattleActor* actor) const;

    void State(StateVisitor& visit) const;

  private:
    int Now() const;
    void CastSkillOnEvent(SkillTrigCastType type, const SkillEventTriggerParam& param);
    bool IsSubType(SkillSubType type) const;
    SkillRCastMode CastMode(const ResSkillDescExport& row) const;
    int CooldownOfAttack() const;
    bool IsPayable(const ResSkillCostExport& cost) const;
    void Pay(const ResSkillCostExport& cost);
    /// Starts the cooldown of the skill that this one replaces, if any.
    void StartCDOfParent(SkillCDStartType startType);
    void UpdateCooldown(int now);
    void UpdateEnergy(int now);
    void UpdateRunStatus(int now);

    // The data read in every frame fills the first 64 bytes, up to the middle of m_SkillData.
    SkillAvatar m_SkillAvatar;
    SkillCDData m_SkillCDData;
    MobaSkillData m_SkillData;
    BattleActor* m_Owner = nullptr;
    int m_CdSkillFlow = 0;
    Bev_SkillCastState m_CastState{};
    MobaSkillRunStatus m_SkillRunStatus;
    EnergySkillData m_EnergySkillData;
    std::shared_ptr<MobaSkillExport> m_MobaSkillExport;
    SkillDataCopy m_SkillDataCopy;
    std::unique_ptr<MobaSkillAttr> m_SkillAttr;
    SkillSwitchData m_SkillSwitchData;
    SkillTriggerParam m_SkillTriggerParam;
    int m_SkillLastCastTime = 0;  // battle time in ms
    bool m_bHasGMConsume = true;  // false: developers have switched off costs
    int m_SkillIndex = 0;
};
