#pragma once

#include <string>

#include "display/Fwd.h"
#include "display/assets/NameRes.h"
#include "engine_core/Vector.h"

/// A buff that affects a unit, and the type of its effect.
struct ControlEffectBuff {
    BuffExport* buff = nullptr;
    BuffEffectType buffType{};
};

/// The bar over a unit's head. Subclasses override what they show; the other calls do nothing.
///
/// The bar of a base is placed in the world, all others on the screen.
class ActorHeadDisplay : public NameRes {
  public:
    static void Describe(engine::Fields& f);

    virtual void OnInit(BattleActorExport* actor, ActorDisplay* actorDisplay);
    virtual void OnUnInit();
    virtual void OnUpdate(float /*elaspedTime*/) {}
    void LateFrame() override;
    void Destroyed() override;

    bool Is3DHpBar() const;
    void UpdateHpBarPos();
    void ShowAllUI(bool bShow);
    void ShowBloodUI(bool bShow);
    void ShowActorLevel(bool bShowLevel, bool bFullBlood);
    /// Calculates the height of the bar above the unit.
    void CaculateHeadInfoHight(BattleActorExport* actorExport);
    void ShowGodBuffEffect(bool /*bShow*/) {}
    void OnDie() {}
    void showBuffEffect(BuffEffectType /*type*/) {}
    void hideBuffEffect(BuffExport* /*buff*/) {}

    /// Hit points in one block of a bar that has blocks.
    virtual int GetOneBlockHPNum(int /*maxValue*/) const { return 1000; }
    virtual void ShowCarryLoadFlgNum(bool /*bShow*/) {}
    virtual void ShowCarryLoadFlgNum(int /*cnt*/, int /*maxCnt*/) {}
    virtual void SetEnergyCDProgress(bool /*bShow*/) {}
    virtual void SetEnergyCDProgress() {}
    virtual void SetSkillEnergy(bool /*bShow*/) {}
    virtual void SetSkillEnergy(int /*curProgress*/, int /*maxProgress*/) {}
    virtual void SetDeadBodySkillPoint(int /*curProgress*/, int /*maxProgress*/) {}
    virtual void ShowDeadBodySkillUI(bool /*bShow*/) {}
    virtual void OnShowSkillProgress(bool /*bShow*/, float /*percent*/) {}
    virtual void SetHP(int /*cur*/, int /*max*/, int /*shieldProtectNum*/,
                       int /*magicShieldProtectNum*/, int /*grid*/) {}
    virtual void SetMP(int /*cur*/, int /*max*/) {}
    virtual void SetMPVisiable(bool /*visiable*/) {}
    virtual void SetName(const std::string& /*name*/) {}
    virtual void SetLevel(int /*level*/) {}
    virtual void SetLifeTimeVisiable(bool /*visiable*/, float /*hpPercent*/) {}
    virtual void UpdateExp(float /*curExp*/, int /*nextExp*/) {}
    virtual void ShowKillBloodEfect() {}
    virtual void HideKillBloodEfect() {}
    virtual void SetControlBuffProgress(int /*cur*/, int /*max*/) {}
    virtual void SetBuffProgress(bool /*bShow*/, float /*percent*/) {}
    virtual void SetBuffShow(bool /*isShow*/) {}
    virtual void SetSkillCD(bool /*bShow*/, float /*percent*/) {}
    virtual void SetGoldMinerProgress(bool /*bVisable*/, int /*curGoldMinerNum*/,
                                      int /*maxGoldMinerNum*/, int /*createInterval*/,
                                      int /*lastCreateTime*/) {}
    virtual void SetBaseCopperMinerProgress(bool /*bVisable*/, int /*curCopperMinerNum*/,
                                            int /*maxCopperMinerNum*/,
                                            int /*curTempCopperMinerNum*/,
                                            int /*maxTempCopperMinerNum*/, int /*createInterval*/,
                                            int /*lastCreateTime*/,
                                            int /*startCreateCopperMinerTime*/) {}
    virtual void SetGetGoldRemainGold(bool /*bVisable*/) {}
    virtual void OnAddBuff(BuffExport* /*buff*/) {}
    virtual void OnAttachBuffCtrEffect(const ControlEffectBuff& /*tempData*/,
                                       bool /*isAttachBuff*/) {}
    virtual void OnRemoveBuff(BuffExport* /*buff*/) {}
    virtual void UpdateFlimsyBuffer() {}
    virtual void SetBaseLevelTagVisiable(uint32_t /*index*/) {}
    virtual void ShowBuildingWait() {}
    virtual void ShowBuildingTime(bool /*bFlag*/, int /*time*/) {}
    virtual void ShowBuildingWaitProgress(bool /*bShow*/, float /*progress*/) {}
    virtual void UpdateGoldMineGetRatio(int /*val*/) {}
    virtual void OnShowTransferDoorProgress(bool /*bShow*/, int /*iNeedTime*/) {}
    virtual void OnShowSkillChatProgress(bool /*bShow*/, int /*iNeedTime*/) {}
    virtual void SetAssistedVisable(bool /*visiable*/) {}
    virtual void SetRetreatVisable(bool /*visiable*/) {}
    virtual void SetDeadyBodyCntVisble(int /*iCnt*/) {}
    virtual void SetCarryDeadBodyVisable(bool /*visiable*/) {}
    virtual void ShowSliderUI(bool /*bShow*/) {}
    virtual void ShowDescUI(bool /*bShow*/) {}
    virtual void InitSlider() {}
    virtual void UpdateWatchTowerData(const CaptureWatchTowerInfoValue& /*data*/) {}
    virtual void CaptureResult(LegionType /*legionType*/, bool /*bSuccess*/, bool /*bStop*/) {}
    virtual void UpdateWatchTowerData(const CaptureSkillWatchTowerInfoValue& /*data*/,
                                      bool /*bStop*/) {}
    virtual void CaptureResult(BattleTeamType /*battleTeamType*/, bool /*bSuccess*/,
                               bool /*bStop*/) {}
    virtual void ShowCommonDescUI(bool /*bShowBlood*/, bool /*bShowDesc*/) {}
    virtual void UpdateBaseArroundActor(bool /*visiable*/) {}
    virtual void UpdateBaseArroundActorNum() {}
    virtual void UpdateConstructNum() {}
    virtual void ShowCarryLoadFlgNum() {}
    virtual void ShowBaseUpdateProgress(bool /*bVisiable*/) {}
    virtual void UpdateBuffLayer() {}
    virtual void ShowBuffInfo(BuffExport* /*buff*/, bool /*bFlag*/) {}
    virtual void VisiableNameInfo(bool /*bVisiable*/) {}

  protected:
    engine::Ref<engine::Object> m_ActorDisplayTrans;
    engine::Ref<ActorDisplay> m_ActorDisplay;
    BattleActorExport* m_OwnerActor = nullptr;
    engine::Ref<engine::Object> m_HeadNode;
    engine::Ref<engine::Object> m_LevelObj;
    int m_LastMaxHp = 0;
    engine::Vec3 m_BindOffset;

  private:
    void MoveToWorldSpace();
};
