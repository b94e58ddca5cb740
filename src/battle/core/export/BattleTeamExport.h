#pragma once

#include <array>
#include <string>

#include "battle/Fwd.h"

/// Facade of a team for screens. The team reports units that join, leave or change their group, so
/// the lists are live: dead units stay in them until the team removes them.
class BattleTeamExport {
  public:
    static constexpr int kActorTypes = 28;
    static constexpr int kGroups = 3;

    void OnInit(BattleTeam* team) { m_Team = team; }
    void OnUnInit();

    BattleTeam* GetOwner() const { return m_Team; }
    BattleExport* GetBattleExport() const;

    // --- the player ---
    BattleTeamType GetBattleTeamType() const;
    LegionType GetLegionType() const;
    bool IsPlayer() const;
    int GetPlayerID() const;
    std::string GetPlayerName() const;
    int GetPlayerHeadIcon() const;
    RaceType GetRaceType() const;
    int GetRankScore() const;
    int GetRankType() const;
    /// Returns the lowest score of the legion's teams, at most 1000000.
    int GetLeginMinScore() const;
    int GetTeamPlayerGuideScoreType() const;
    bool IsControlTeam() const;
    bool IsControlPlayerLegion() const;
    int GetSpawnIndex() const;
    int GetCameraType() const;
    LogicVector3 GetInitCameraPos() const;
    LogicVector3 GetCameraReturnPos() const;

    // --- its units ---
    void AddMember(const BattleActor* actor);
    void RemoveActor(const BattleActor* actor);
    void OnJoinActorToTeamGroup(BattleTeamGroupType type, const BattleActor* actor);
    void OnSwitchMemberTeamGroup(BattleTeamGroupType fromType, BattleTeamGroupType toType,
                                 const BattleActor* actor);
    const TList<BattleActorExport*>& GetAcotrList() const { return m_BattleActorList; }
    const TList<BattleActorExport*>& GetMember(BattleActorType type) const;
    const TList<BattleActorExport*>& GetMember(BattleTeamGroupType type) const;
    BattleTeamGroupExport* GetBattleTeamGroupExport(BattleTeamGroupType teamGroupType) const;
    BattleActorExport* GetControlHero() const;  ///< null when there is no hero
    /// Returns the heroes of a group, or all for TEAMGROUP_MAX. Refilled by the next call.
    const TList<BattleActorExport*>& GetControlHero(BattleTeamGroupType teamGroupType);
    const TList<BattleActorExport*>& GetBattleHeroList();
    BattleActorExport* GetBaseActor() const;        ///< the first that is alive
    BattleActorExport* GetLegionAliveBase() const;  ///< may be an ally's
    bool IsAnyBaseAlive() const;
    /// Returns the unit that teleports home: the first living hero of the group, or else a soldier.
    BattleActorExport* GetTPControlHero(BattleTeamGroupType teamGroupType);
    BattleActorExport* GetRecoverPoint() const;
    /// True when the recovery point's skill is ready, and a unit is near enough.
    bool IsCanRecover() const;
    // These do nothing.
    void OnTeamGroupAtk() {}
    void AddActorToMainTeam(const BattleActorExport* /*actor*/) {}

    // --- loadout and settings ---
    const TList<int>& GetCarryAvaliableHeros() const;
    bool IsCarryAvaliableHero(int resId) const;
    // Both leave the list unchanged when the team is gone.
    void GetCardIDList(TList<int>& out_cards) const;
    void GetCardParamsList(TList<CardParams>& outCardParams) const;
    int GetTeamRuneAttr(ResTeamRuneAttrType type) const;
    /// Returns six additions; null for an unknown type.
    const RuneAttrOp* GetDogfaceRuneAttr(int type) const;
    BattleTeamBuffStorageExport* GetBattleTeamBuffStorageExport() const;
    SkillRCastMode GetSkillRCastMode() const;
    bool IsHeroAutoSkill() const;
    bool IsGodMode() const;

    // --- resources and kills ---
    int GetGold() const;  ///< whole gold
    /// Returns how much gold is added for `goldNum`, with all bonuses.
    int GetGoldWithBonus(int goldNum) const;
    int GetWood() const;
    int GetFood() const;
    int GetMaxFood() const;
    int GetBaseTechLevel() const;
    RepaireCostType GetCurRepaireCostType() const;
    void SetGoldMineOwner(int iSpawnGroundID);
    // Income of mines and of the base; times in ms
    int GetAllGoldMineGoldSecond() const { return 0; }
    int GetAddGoldIntervalTime() const;
    int GetAllCopperSecond() const { return 0; }
    int GetCopperMineSettlementTime() const { return 0; }
    int GetKillHeroCntRecord() const;
    int GetContinueKillGogfaceCnt() const;
    int GetKillDogfaceCntRecord() const;

    // --- changes by screens; ignored in networked play and replays ---
    void AddGold(int goldNum);
    void AddFood(int food);
    void ChangeMaxFood(int maxFood);
    void SetGodMode(bool bGodMode);
    void SetAFloorDistance(int distance);
    void OnMovePosition(BattleTeamGroupType teamGroupType, const LogicVector3& targetPos,
                        bool bShowEffect);

  private:
    TList<BattleActorExport*>& TypeList(const BattleActor* actor);
    const MapPlayerConfig* GetMapPlayerConfig() const;
    /// Returns the first living member of a kind.
    BattleActorExport* FirstAlive(BattleActorType type) const;
    /// Returns the team if screens may change it directly, without an order; otherwise null.
    BattleTeam* GetChangeableTeam() const;

    BattleTeam* m_Team = nullptr;
    TList<BattleActorExport*> m_BattleControlHeroList;
    TList<BattleActorExport*> m_BattleHeroList;
    TList<BattleActorExport*> m_BattleActorList;
    std::array<TList<BattleActorExport*>, kActorTypes> m_BattleActorTypeList;
    std::array<TList<BattleActorExport*>, kGroups> m_BattleActorTeamGroupList;
};

/// Facade of a team's group for screens.
class BattleTeamGroupExport {
  public:
    void OnInit(BattleTeamGroup* teamGroup) { m_Owner = teamGroup; }
    void OnUnInit() { m_Owner = nullptr; }
    BattleTeamGroup* GetOwner() const { return m_Owner; }
    BattleTeamGroupType GetBattleTeamGroupType() const;
    /// Returns the living members. The list is refilled by the next call.
    const TList<BattleActorExport*>& GetActorList();
    /// Adds the living members and all heroes to `ret`, without clearing it.
    void GetActorList(TList<BattleActorExport*>& ret) const;
    int GetActorNum() { return GetActorList().Count(); }
    bool IsTeamGroupEmpty() const;
    LogicVector3 GetAVGPosition() const;
    LogicVector3 GetAVGPositionGround() const;
    LogicVector3 GetAVGPositionAir() const;
    bool IsSetAssemblyPos() const;
    LogicVector3 GetAssemblyPos() const;
    void ClearTeamGroupCmd();
    /// Does nothing unless screens may change the battle.
    void SetCtrlTeamGroup(bool bCtrlTeamGroup, bool bAllOp);
    // Groups have no AI of their own.
    void SetTeamGroupAIEnable(bool /*bEnable*/) {}
    BevNode* GetAITeamDecRootNode() const { return nullptr; }
    BevNode* GetAITeamBevRootNode() const { return nullptr; }

  private:
    BattleTeamGroup* m_Owner = nullptr;
    TList<BattleActorExport*> m_BattleActorList;
};

/// Facade of a team's buffs for screens.
class BattleTeamBuffStorageExport {
  public:
    void OnInit(BattleTeam* battleTeam, BattleTeamBuffStorage* storage) {
        m_BattleTeam = battleTeam;
        m_Storage = storage;
    }
    void OnUnInit() { OnInit(nullptr, nullptr); }
    BattleTeam* GetBattleTeam() const { return m_BattleTeam; }
    BattleTeamBuffStorage* GetStorage() const { return m_Storage; }
    bool IsContainBuff(int buffId) const;
    void AddTeamBuff(int buffId, int stack, BattleTeamBuffTargetType battleTeamBuffTargetType,
                     int delayTime);
    /// Times in ms. False, with outputs unchanged, when there is no such buff.
    bool GetBuffTimeInfo(int buffId, int& remainTime, int& continueTime) const;

  private:
    BattleTeam* m_BattleTeam = nullptr;
    BattleTeamBuffStorage* m_Storage = nullptr;
};
