/*
 * Declares the link between the units of a battle and what is drawn for them. The battle side
 * calls the overrides of ActorDispayEventDispatcher, and apart from OnFreshLearnSkillPassive()
 * each event names the unit it concerns as its first argument. That unit carries a slot number,
 * which GetInst() turns into a display. AttachActorDisplay() and UnitActorDisplay() open and close
 * this link, OnChangeDisplay() moves it to another slot, and OnUpdate() drives all linked
 * displays. The slots belong to the manager object, while the access to it is static.
 */
#pragma once

#include <array>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "battle/core/ActorDispayEventDispatcher.h"
#include "display/Fwd.h"

// A declaration is enough here, because a std::shared_ptr member does not need the complete type.
class AudioUnit;

/// Manages the displays of all units. Each unit on the battlefield gets a display from a pool and
/// one of 1024 slots, whose number its facade keeps. Battle events reach the displays through here.
class ActorDisplayMgr : public ActorDispayEventDispatcher {
  public:
    // Valid slots run from 0 to 1023. The number is both the size of the slot array and the limit
    // for units displayed at once, as AllocActor() fails when no slot is free.
    static constexpr int m_MaxActorCnt = 1024;

    ActorDisplayMgr();
    // Shuts the manager down if it is still the current instance, so a missing call of OnUnInit()
    // is made up for here.
    ~ActorDisplayMgr() override;

    /// Null before OnInit() and after OnUnInit().
    static ActorDisplayMgr* getInstance() { return m_Inst; }
    /// Returns null for a unit that is not displayed.
    static ActorDisplay* GetActorDisplay(const BattleActorExport* actor);
    /// Templates exist in two levels of detail, marked "_M_" and "_L_".
    static std::string GetLodModeName(bool bControlPlayer, int resId,
                                      const std::string& strModelName, LODType lodType, bool bHero);
    // Replaces the mark wherever it occurs in the name. A name without "_M_" comes back unchanged.
    static std::string GetLodLowName(std::string actorResName);
    // The reverse of GetLodLowName(), turning "_L_" into "_M_".
    static std::string GetLodMiddleName(std::string actorResName);

    // Makes this object the current instance, reads the level of detail, starts listening for its
    // changes and prepares the display pool. The argument is not used.
    void OnInit(BattleExport* battleExport);
    // Undoes OnInit() and empties all slots. Afterwards GetActorDisplay() returns null for every
    // unit, even if the unit still holds a slot number.
    void OnUnInit();
    // Updates the displays in the order of their slots and then sorts them for drawing.
    void OnUpdate(float elaspedTime);

    // Returns null for a free slot and for a number out of range, so the -1 of a unit without a
    // display can be passed in unchecked.
    ActorDisplay* GetInst(int index) const;
    // Takes the first free slot and fills it, but does not tell the unit: the caller must store
    // poolIndex in it and attach the display. On failure the result is null and poolIndex is -1.
    // Keeping these steps apart lets OnChangeDisplay() hold the old and the new display at the
    // same time.
    ActorDisplay* AllocActor(BattleActorExport* actor, const std::string& actorResName,
                             int& poolIndex);
    // Returns null for an empty name, without logging, and when no display can be had, which is
    // logged once for each resource ID. The unit should have no display yet, since its slot number
    // is overwritten without releasing the old slot.
    ActorDisplay* AttachActorDisplay(BattleActorExport* actor, const std::string& strResName);
    // Ends the link made by AttachActorDisplay() and returns the display to the pool. A second
    // call does nothing, because the first one sets the unit's slot number to -1. The unit itself
    // must not be null.
    void UnitActorDisplay(BattleActorExport* actor);
    // Called through the listener that OnInit() registers with LODMgr, and passes the new level on
    // to the displays in use.
    void OnLODChanged(LODType level);
    void OnChangeAudienceViewForPlayer(BattleTeamType teamType);
    // The argument is the new state and not a request to hide: true shows the displays and false
    // hides them.
    void HideAllActorDisplay(bool visible);
    // Does the same as HideAllActorDisplay(), but only for units of the types GOLDMINE and
    // SCENEOBJECT.
    void HideAllActorMineDisplay(bool visible);
    // Goes through all slots on each call, as no running count is kept.
    int GetVisibleActorNum() const;
    /// Returns a shared list, which is valid until the next call.
    const TList<BattleActorExport*>& GetVisibleActor();

    // --- actor lifecycle, transform and visibility ---
    void OnEnterBattle(BattleActorExport* actor) override;
    // AttachNewDisplay() also calls this, before it gives the unit its next display.
    void OnExitBattle(BattleActorExport* actor) override;
    // With an empty prefab name the unit ends up without a display, and the camera is left alone.
    void AttachNewDisplay(BattleActorExport* actor, const std::string& newDisplayPrefab) override;
    void ActorAnimationCrossFade(BattleActorExport* actor, const std::string& aniName) override;
    void ActorPlayAnimation(BattleActorExport* actor, const std::string& aniName) override;
    void ShowGameObject(BattleActorExport* actor, bool bShow) override;
    void ShowSkillStatusVisiable(BattleActorExport* actor, bool bShow) override;
    void ShowMeshRenderVisiable(BattleActorExport* actor, bool bShow) override;
    void SetPosition(BattleActorExport* actor, const LogicVector3& pos,
                     BattleActorPosChangeReason reason) override;
    void SetRatation(BattleActorExport* actor, const LogicVector3& faceDir,
                     BattleActorFaceChangeReason reason) override;
    void SetScaleMultiply(BattleActorExport* actor, float Scale) override;
    void SetAnchorRatation(BattleActorExport* actor, const std::string& anchor,
                           const LogicVector3& faceDir,
                           BattleActorFaceChangeReason reason) override;
    void OnSkillNodeChangeDir(BattleActorExport* actor, const LogicVector3& dir) override;

    // --- buffs, attributes and AI target ---
    void OnAttachBuff(BattleActorExport* actor, BuffExport* buff) override;
    void OnStackBuff(BattleActorExport* actor, BuffExport* buff) override;
    void OnReplaceBuff(BattleActorExport* actor, BuffExport* buff) override;
    void OnRemoveBuff(BattleActorExport* actor, BuffExport* buff) override;
    void OnAttachBuffCtrEffect(BattleActorExport* actor, BuffExport* buff, BuffEffectType buffType,
                               bool bFlag) override;
    void OnAddSkill(BattleActorExport* actor, int skillID) override;
    void OnDamageAbsorb(BattleActorExport* actor, BattleActorExport* attacker) override;
    void OnImmBuff(BattleActorExport* actor, BattleActorExport* attacker,
                   BuffEffectType buffEffectType, const ResBuffDescExport* attachBuff) override;
    void OnAttrChange(BattleActorExport* actor, ResAttrType type, ResDataSet dataSet) override;
    void OnSkillEnergyChange(BattleActorExport* actor, int curVal, int maxVal) override;

    // --- death and buildings ---
    void OnDie(BattleActorExport* actor, BattleActorExport* killer) override;
    void OnSuicide(BattleActorExport* actor, bool isNeedDieAudio) override;
    void OnBuildWait(BattleActorExport* actor) override;
    void OnBuildStart(BattleActorExport* actor, int iCostTime) override;
    void OnBuildCancel(BattleActorExport* actor) override;
    void OnBuildFinished(BattleActorExport* actor, bool bBuild) override;

    // --- skills and combat ---
    void OnCastSkill(BattleActorExport* actor, MobaSkillExport* mobaSkill) override;
    void OnPreCastSkill(BattleActorExport* actor, MobaSkillExport* mobaSkill) override;
    void OnSkillBerforeAttkRoll(BattleActorExport* actor, MobaSkillExport* mobaSkill) override;
    void OnSkillDone(BattleActorExport* actor, MobaSkillExport* mobaSkill) override;
    void OnSkillBeBreak(BattleActorExport* actor, MobaSkillExport* mobaSkill) override;
    void OnSkillChat(BattleActorExport* actor, MobaSkillExport* mobaSkill, int iDura,
                     bool bInChat) override;
    void OnAttack(BattleActorExport* actor, BattleActorExport* targetActor, bool bNomal) override;
    void BeAttacked(BattleActorExport* actor, BattleActorExport* attacker, int iDamageValue,
                    int iDamageShieldValue, bool bCrit, SkillDmgType dmgType, int skillId,
                    int SkillPhaseID) override;
    void OnAttackedMiss(BattleActorExport* actor, BattleActorExport* target) override;
    void OnBeAttackedMiss(BattleActorExport* actor, BattleActorExport* attacker) override;
    void UpdateHPDisplay(BattleActorExport* actor) override;
    void OnActorRevival(BattleActorExport* actor) override;
    void OnTrigerBuffEffect(BattleActorExport* actor, BuffExport* buff, bool bFlag) override;
    void OnHPMPAffect(BattleActorExport* actor, BattleActorExport* giver, ResAttrType type,
                      int iValue) override;
    void OnBlood(BattleActorExport* actor, SkillDmgType dmgType, int iValue) override;

    // --- economy, progression and gold mines ---
    void OnShowSkillProgress(BattleActorExport* actor, int timeout, bool bShow) override;
    void OnLevelUp(BattleActorExport* actor) override;
    void OnAddExp(BattleActorExport* actor, float addVal, float curExp, int nextExp) override;

    // --- carrying, pickups, equipment, map and teams ---
    void OnCarryDeadBodyChange(BattleActorExport* actor, int cnt, int iMaxCnt) override;
    void OnChatPickDropItem(BattleActorExport* actor, int dropItemObjectID, int pickNeedTime,
                            bool bInChat) override;
    void OnEquipDataChange(BattleActorExport* actor, EquipBarType barType, EquipOpType opType,
                           EquipBarType previousBarType) override;
    void OnEquipCDChange(BattleActorExport* actor, EquipBarType barType, bool bInCd) override;

    // --- display status and display behaviours ---
    void OnChangeDisplay(BattleActorExport* actor, int iResID) override;
    void SwitchActorDisplayStatus(BattleActorExport* actor, ActorDisplayStatusType type) override;
    void OnEnterStatus(BattleActorExport* actor, ActorBehaviorType type) override;
    void OnLeaveStatus(BattleActorExport* actor, ActorBehaviorType type) override;
    void OnEndAllRunStatus(BattleActorExport* actor) override;
    void SetBehaviorParam_Moving(BattleActorExport* actor, const LogicVector3& targetPos,
                                 bool bBlock) override;
    void SetBehaviorParam_HoldPosMoving(BattleActorExport* actor, const LogicVector3& targetPos,
                                        const LogicVector3& dir, bool bIntersect, bool bResetTime,
                                        const LogicVector3& AcceSpeed, int FixedMoveTime) override;
    void SetMovingStatusChange(BattleActorExport* actor, ActorDisplayMoveStatus status) override;
    void SetBehaviorParam_Drag(BattleActorExport* actor, const LogicVector3& targetPos,
                               const LogicVector3& dir, int vec, int acc) override;
    void SetBehaviorParam_BeatBack(BattleActorExport* actor, const LogicVector3& dir,
                                   const LogicVector3& vec, const LogicVector3& acc) override;
    void SetBeatBackBlock(BattleActorExport* actor) override;
    void SetBehaviorParam_Fear(BattleActorExport* actor, const LogicVector3& dir) override;
    void SetBehaviorParam_Cyclone(BattleActorExport* actor, BuffExport* buffExport,
                                  int cycloneHight, int vecY, int rotateRadius_Out,
                                  int rotateSpeed_Self, int rotateSpeed_Out) override;
    void SetFearBlock(BattleActorExport* actor) override;
    void SetBehaviorParam_AtkBackFormationParam(BattleActorExport* actor,
                                                const LogicVector3& targetPos) override;

    // --- queries and animation ---
    engine::Vec3 GetAnchorPos(BattleActorExport* actor, const std::string& anchor,
                              const engine::Vec3& posOffset) override;
    LogicVector3 GetAnchorLogicPos(BattleActorExport* actor, const std::string& anchor) override;
    int GetActorAnimationAttackAnimIdx(BattleActorExport* actor) override;
    void SetActorAnimationAttackAnimIdx(BattleActorExport* actor, int attackAnimIdx) override;
    void ReplaceActorAnimationName(BattleActorExport* actor, const std::string& srcName,
                                   const std::string& newName, bool bReplace) override;

    // --- teleport, waves, talk audio and operator feedback ---
    void OnActorTpSuccess(BattleActorExport* actor, const LogicVector3& selfPos,
                          const LogicVector3& targetPos, bool bTp,
                          BattleActorExport* tpCaster) override;
    void OnEquipSkill(BattleActorExport* actor, MobaSkillExport* skillExport) override;
    void OnPlayTalkAudio(BattleActorExport* actor, int wave,
                         HeroTalkAudioType heroTalkAudioType) override;
    void OnOpBeAttacked(BattleActorExport* actor, bool bAttack) override;
    void OnFreshLearnSkillPassive() override;

  private:
    /// Sort key for drawing: units higher up the screen are behind others.
    struct Depth {
        // Not owned. The entries are rebuilt from the slots at the start of each sort, so the
        // pointer should not be used outside SortUnits().
        ActorDisplay* display;
        // From RankOf(): 0 for normal units, 1 for other monster levels and 2 for flying units. It
        // outweighs the position, so a unit of rank 1 is in front of one of rank 0 wherever they
        // stand.
        int rank;
        // Position of the "e_top" anchor, not of the unit's origin. A smaller value is further in
        // front.
        float z;
        // Decides between units of equal rank and position, where the higher slot is in front.
        int slot;
    };

    // Only the ID decides whether a message is new, so a second, different text for the same ID is
    // not logged.
    void LogErrorOnce(std::string_view text, int resID);
    // Sorting orders are handed out afresh from 0 on each call, so an order is valid only until
    // the next update.
    void SortUnits();
    // Does nothing unless there is a camera and the unit is the one the player controls.
    static void FollowWithCamera(const BattleActorExport* actor, const ActorDisplay& display);

    // Set by OnInit() and not by the constructor, and cleared by OnUnInit(). The static
    // GetActorDisplay() depends on it.
    static inline ActorDisplayMgr* m_Inst = nullptr;

    // Indexed by the slot number kept in the unit. An empty entry marks a free slot, so there is
    // no separate list of free slots to keep in step.
    std::array<engine::Ref<ActorDisplay>, m_MaxActorCnt> m_ActorDisplayPool;
    /// The level at the start of the battle: units keep their level of detail until it ends.
    LODType m_LodType;
    // Backs the reference returned by GetVisibleActor(). It is refilled on each call and released
    // in OnUnInit().
    TList<BattleActorExport*> m_tempList;
    std::shared_ptr<AudioUnit> audioPlayer;  // the last talk line
    // Working storage of SortUnits(), kept as a member so that its memory is reused from one
    // update to the next.
    std::vector<Depth> m_Depths;
    std::set<int> m_LoggedResIDs;  // table rows of units without a display, to log each once
};
