#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "display/Fwd.h"
#include "display/actor/ActorDisplayTypes.h"
#include "display/assets/NameRes.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rotation.h"

/// Displays one unit. It sits on the root of the unit's template, is bound to the unit's facade
/// while the unit is on the battlefield, and then returns to its pool.
///
/// It reads the battle but never changes it.
class ActorDisplay : public NameRes {
  public:
    ActorDisplay();
    ~ActorDisplay() override;

    // --- lifecycle ---
    void Created() override;
    void Destroyed() override;
    void AttachToActor(BattleActorExport* actor);
    void DetachFromActor();
    void OnEnterBattle();
    void OnExitBattle() {}
    void OnUpdate(float elaspedTime);  // seconds
    /// Takes over the position of the previous display when a unit changes its template.
    void CopyFromActorDisplay(const ActorDisplay& other);

    // --- position ---
    void SetTransform(engine::Vec3 pos, engine::Vec3 face);
    engine::Vec3 GetPosition() const;
    void SetPosition(engine::Vec3 pos, BattleActorPosChangeReason reason);
    /// Only stores whether the unit faces left or right: figures lie flat and never turn.
    void SetRatation(engine::Rotation rotation);
    bool SetAnchorRatation(std::string_view anchorName, engine::Rotation q);
    bool GetAnchorRatation(std::string_view anchorName, engine::Rotation& q) const;
    /// Returns the unit's own object when its figure has no such anchor.
    engine::Object* GetAnchor(std::string_view anchor) const;

    // --- size and transparency ---
    void SetModdleScale(BattleActorExport* actor);
    void SetScale(float scale);
    void SetScaleMultiply(float scale);
    void SetScaleAnimation(float scale);
    float GetScale() const { return m_Scale; }
    float GetAlpha() const { return m_CurAlpha; }
    void SetAlpha(float alpha) { m_CurAlpha = alpha; }

    // --- visibility ---
    // These calls activate the unit's object if `bShow` is true, and store which of its parts
    // ActorDisplayVisibleCtrl shows. The game does not run that class yet, so only the last one
    // hides anything. The last two are for skills: when one ends, dead units do not show up again.
    void SetVisiable(bool bShow);
    void ShowAllStatusVisiable(bool bShow);
    void ShowMeshRenderVisiable(bool bShow);
    /// Hides the unit during a skill: its figure, the effects on it and its head bar.
    void ShowSkillStatusVisiable(bool bShow);
    /// Deactivates the unit's object.
    void ShowObject(bool visiable);
    void SetLodVisableCull(bool bCull);
    bool IsLodVisableCull() const { return m_bLodVisableCull; }
    bool GetVisiable() const { return true; }  // even while the unit is hidden
    void ShowInMiniMap(bool bShow) { m_InMinMapVisable = bShow; }
    bool GetInMinMapVisable() const { return m_InMinMapVisable; }
    void OnShowInFog(bool bShow) { m_bShowInFog = bShow; }
    bool IsShowInFog() const { return m_bShowInFog; }
    void SetFogActorDisplayObjectID(int id) { FogActorDisplayObjectID = id; }
    int GetFogActorDisplayObjectID() const { return FogActorDisplayObjectID; }

    // --- colours ---
    void CreateIdentifyColor();
    engine::Colour GetIdentityColor(BattleTeamType teamType) const;
    void SetIdentityColor(engine::Colour color);
    void SetIdentityAvgColor(engine::Colour color);
    void RefreshIdentityColor();
    void UpdateIdentityColor(BattleTeamType battleTeamType);
    void RefreshCloneIdentityColor();
    engine::Colour GetClonedColor() const;
    void ChangeMaterialColor(engine::Colour color);
    void ResetMaterialBaseColor();

    // --- changes of team and viewer ---
    void OnTeamChangeView();
    void OnChangeBattleTeam();
    void OnChangeAudienceViewForPlayer(BattleTeamType teamType);

    // --- head bar ---
    void UpdateDynDisplayData();
    void UpdateHPDisplay();
    void UpdateSkillEnergy();
    void UpdateSoulCnt();
    void UpdateBaseLevelChange();

    void SetColliderEnable();
    void InitShadow();
    void InitLOD();
    void OnLODChanged(LODType level);
    void ControlTeamEffect(LegionType legionType);
    void HideOrShowConnectLight(bool bShowParent);
    void ControlBornEffect(LegionType legionType, int cShowBornEffectCnt);
    float GetAtkInstructionRadius() const;

    // --- events ---
    void OnDie(BattleActorExport* killer, bool bSuicide, bool isNeedDieAudio);
    void OnActorRevival();
    void OnLevelUp();
    void OnAddExp(float val, float curExp, int nextExp);
    void OnCarryDeadBodyChange(int cnt, int iMaxCnt);
    void OnChatPickDropItem(int dropItemObjectID, int pickNeedTime, bool bInChat);
    void OnEquipDataChange(EquipBarType barType, EquipOpType opType, BattleActorExport* actor);
    void OnEquipCDChange(EquipBarType barType, bool bInCd);
    void OnTransferDoorCastChat(BattleActorExport* target, int chaTime, bool bInChat);
    void OnOpBeAttacked(bool bAttacking);
    void OnActorTpSuccess(const LogicVector3& selfPos, const LogicVector3& targetPos, bool bTp,
                          BattleActorExport* tpCaster);
    void OnBaseBuildStart(BattleTeamType teamType);
    void OnBaseBuildCancle(BattleTeamType teamType);
    void OnBaseBuildFinished(BattleTeamType teamType);
    void OnDogfaceBeKill(const ActorDisplayHitInfo& hit, int continueKillDogfaceCnt);

    void OnShowSkillProgress(int timeout, bool bShow);
    void OnPreCastSkill(MobaSkillExport* skill);
    void OnSkillBerforeAttkRoll(MobaSkillExport* skill);
    void OnSkillBeBreak(MobaSkillExport* skill);
    void OnSkillDone(MobaSkillExport* skill);
    void OnSkillChat(MobaSkillExport* skill, int iDura, bool bInChat);

    void OnAttack(BattleActorExport* target, bool bNomal);
    void BeAttacked(BattleActorExport* attacker, int iDamageValue, int iDamageShieldValue,
                    bool bCrit, SkillDmgType dmgType, int skillID, int skillPhaseID);
    void OnAttackedMiss();
    void OnBeAttackedMiss();
    void OnDamageAbsorb(const ActorDisplay* attacker);
    void OnImmBuff(const ActorDisplay* attacker, BuffEffectType type,
                   const ResBuffDescExport* attachBuff);
    void OnPopupImmBuffTips(const ActorDisplay* attacker, BuffEffectType type);
    void OnHPMPAffect(BattleActorExport* giver, ResAttrType type, int iValue);
    void OnBlood(SkillDmgType dmgType, int iValue);
    /// `textID`: key of the language table.
    void OnPopupEffectTips(int textID);

    void OnAddBuff(BuffExport* buff);
    void OnStackBuff(BuffExport* buff);
    void OnReplaceBuff(BuffExport* buff);
    void OnRemoveBuff(BuffExport* buff);
    void OnTrigerBuffEffect(BuffExport* buff, bool bFlag);
    void OnAttachBuffCtrEffect(BuffExport* buff, BuffEffectType buffType, bool bFlag);
    void OnAttrChange(ResAttrType type, ResDataSet dataSet);
    void OnSkillEnergyChange(int curVal, int maxValt);

    // --- its parts ---
    BattleActorExport* GetOwner() const { return m_OwnerActor; }
    BattleActorExport* GetBattleActorExport() const { return m_OwnerActor; }
    engine::Object* GetTransform() const { return Owner(); }
    bool IsPlayerControl() const { return m_IsControlPlayer; }
    ActorDisplayStatus* GetActorDisplayStatus() const { return m_ActorDisplayStatus.get(); }
    ActorDisplayBehaviorMgr* GetDisplayBehaviorMgr() const { return m_DisplayBehaviorMgr.get(); }
    ActorDisplayRotate* GetActorDisplayRotate() const { return m_ActorDisplayRotate.get(); }
    ActorDisplayEffect* GetActorDisplayEffect() const { return m_ActorDisplayEffect.get(); }
    ActorDisplayAuxEffect* GetActorDisplayAuxEffect() const {
        return m_ActorDisplayAuxEffect.get();
    }
    /// Null while the display is in its pool, and for units without a bar.
    ActorHeadDisplay* GetActorHeadDisplay() const { return m_ActorHeadDisplay; }
    DisplayCompentData& GetDisplayCompentData() { return m_DisplayCompentData; }
    DisplayCompentInfo& GetDisplayCompentInfo(ActorDisplayCompentType type) {
        return m_DisplayCompentInfo[static_cast<size_t>(type)];
    }
    ActorDisplayUnit* GetCurActorDisplayUnit() const { return m_CurActorDisplayUnit; }
    /// Null without a figure.
    ActorAnimation* GetActorAnimation() const;
    UISkillProgress GetUISkillProgress() const { return m_SkillProgressInfo; }

    std::string m_strPrefabPath;  // path of its template
    bool bRight = false;          // the unit faces right

  private:
    bool IsAlive() const;
    /// Marks the player's own keeper in networked play, as allies may wear the same skin. Viewers
    /// have no keeper.
    void OutlineOwnKeeper();

    std::unique_ptr<ActorDisplayStatus> m_ActorDisplayStatus;
    std::unique_ptr<ActorDisplayBehaviorMgr> m_DisplayBehaviorMgr;
    std::unique_ptr<ActorDisplayRotate> m_ActorDisplayRotate;
    std::unique_ptr<ActorDisplayScale> m_ActorDisplayScale;
    std::unique_ptr<ActorDisplayEffect> m_ActorDisplayEffect;
    std::unique_ptr<ActorEquipDisplay> m_ActorEquipDisplay;
    std::unique_ptr<ActorDisplayAuxEffect> m_ActorDisplayAuxEffect;
    std::unique_ptr<ActorPopupTextEmitterCtrl> m_ActorPopupTextEmitterCtrl;
    engine::Ref<ActorHeadDisplay> m_ActorHeadDisplay;
    engine::Ref<ActorDisplayUnit> m_CurActorDisplayUnit;
    engine::Ref<ActorDisplayHelper> m_ActorDisplayHelper;

    BattleActorExport* m_OwnerActor = nullptr;  // null while in the pool
    bool m_IsControlPlayer = false;             // belongs to the player's own team
    BattleActorType m_ActorType;
    int m_LastUpdateBattleFrame = 0;
    bool m_InMinMapVisable = true;
    bool m_bLodVisableCull = false;
    DisplayCompentData m_DisplayCompentData;
    std::array<DisplayCompentInfo, static_cast<size_t>(ActorDisplayCompentType::MAX)>
        m_DisplayCompentInfo;
    float m_Scale = 1;
    float m_CurAlpha = 1;
    double m_LastPopupEffectTipsTims = 0;  // game time, seconds
    int m_LastPopupEffectTipsID = 0;
    int FogActorDisplayObjectID = -1;
    UISkillProgress m_SkillProgressInfo;
    bool m_bShowInFog = false;
};
