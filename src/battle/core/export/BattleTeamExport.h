#pragma once

#include <array>
#include <string>

#include "battle/Names.h"

/// How screens see a team. The team tells it who comes, who goes and who changes his group, so the
/// lists are live: the dead are in them until the team removes them.
class BattleTeamExport {
  public:
    static constexpr int kActorTypes = 28;
    static constexpr int kGroups = 3;

    void OnInit(BattleTeam* team) { m_Team = team; }
    void OnUnInit();

    BattleTeam* GetOwner() const { return m_Team; }
    BattleExport* GetBattleExport() const;

    // --- who plays it ---
    BattleTeamType GetBattleTeamType() const;
    LegionType GetLegionType() const;
    bool IsPlayer() const;
    int GetPlayerID() const;
    std::string GetPlayerName() const;
    int GetPlayerHeadIcon() const;
    RaceType GetRaceType() const;
    int GetRankScore() const;
    int GetRankType() const;
    /// Of all its teams the lowest of the legion; 1000000 at most.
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
    BattleActorExport* GetControlHero() const;  ///< none when there is no hero
    /// The heroes of a group, or all for TEAMGROUP_MAX. Refilled by the next call.
    const TList<BattleActorExport*>& GetControlHero(BattleTeamGroupType teamGroupType);
    const TList<BattleActorExport*>& GetBattleHeroList();
    BattleActorExport* GetBaseActor() const;        ///< the first that lives
    BattleActorExport* GetLegionAliveBase() const;  ///< also that of an ally
    bool IsAnyBaseAlive() const;
    /// Who uses a way home: the first living hero of the group, or else one of its soldiers.
    BattleActorExport* GetTPControlHero(BattleTeamGroupType teamGroupType);
    BattleActorExport* GetRecoverPoint() const;
    /// Whether its skill is ready and somebody stands near enough.
    bool IsCanRecover() const;
    // These never do anything.
    void OnTeamGroupAtk() {}
    void AddActorToMainTeam(const BattleActorExport* /*actor*/) {}

    // --- what it brought along ---
    const TList<int>& GetCarryAvaliableHeros() const;
    bool IsCarryAvaliableHero(int resId) const;
    // Both leave the list as it is when the team is gone.
    void GetCardIDList(TList<int>& out_cards) const;
    void GetCardParamsList(TList<CardParams>& outCardParams) const;
    int GetTeamRuneAttr(ResTeamRuneAttrType type) const;
    /// Six additions; none for a type that there is not.
    const RuneAttrOp* GetDogfaceRuneAttr(int type) const;
    BattleTeamBuffStorageExport* GetBattleTeamBuffStorageExport() const;
    SkillRCastMode GetSkillRCastMode() const;
    bool IsHeroAutoSkill() const;
    bool IsGodMode() const;

    // --- what it has, and what it did ---
    int GetGold() const;  ///< whole gold
    /// What so much comes to when it is added, with all that increases it.
    int GetGoldFor(int goldNum) const;
    int GetWood() const;
    int GetFood() const;
    int GetMaxFood() const;
    int GetBaseTechLevel() const;
    RepaireCostType GetCurRepaireCostType() const;
    void SetGoldMineOwner(int iSpawnGroundID);
    // What its mines and its base bring in; times in ms
    int GetAllGoldMineGoldSecond() const { return 0; }
    int GetAddGoldIntervalTime() const;
    int GetAllCopperSecond() const { return 0; }
    int GetCopperMineSettlementTime() const { return 0; }
    int GetKillHeroCntRecord() const;
    int GetContinueKillGogfaceCnt() const;
    int GetKillDogfaceCntRecord() const;

    // --- what screens may change: nothing in networked play, replays included ---
    void AddGold(int goldNum);
    void AddFood(int food);
    void ChangeMaxFood(int maxFood);
    void SetGodMode(bool bGodMode);
    void SetAFloorDistance(int distance);
    void OnMovePosition(BattleTeamGroupType teamGroupType, const LogicVector3& targetPos,
                        bool bShowEffect);

  private:
    TList<BattleActorExport*>& TypeList(const BattleActor* actor);
    const MapPlayerConfig* PlaceOnMap() const;
    /// The first living member of a kind.
    BattleActorExport* FirstAlive(BattleActorType type) const;
    /// The team, where screens may change it past its orders; otherwise none.
    BattleTeam* Open() const;

    BattleTeam* m_Team = nullptr;
    TList<BattleActorExport*> m_BattleControlHeroList;
    TList<BattleActorExport*> m_BattleHeroList;
    TList<BattleActorExport*> m_BattleActorList;
    std::array<TList<BattleActorExport*>, kActorTypes> m_BattleActorTypeList;
    std::array<TList<BattleActorExport*>, kGroups> m_BattleActorTeamGroupList;
};

/// How screens see one of its groups.
class BattleTeamGroupExport {
  public:
    void OnInit(BattleTeamGroup* teamGroup) { m_Owner = teamGroup; }
    void OnUnInit() { m_Owner = nullptr; }
    BattleTeamGroup* GetOwner() const { return m_Owner; }
    BattleTeamGroupType GetBattleTeamGroupType() const;
    /// Its living members. Refilled by the next call.
    const TList<BattleActorExport*>& GetActorList();
    /// Adds to the list, without clearing it, also its dead heroes.
    void GetActorList(TList<BattleActorExport*>& ret) const;
    int GetActorNum() { return GetActorList().Count(); }
    bool IsTeamGroupEmpty() const;
    LogicVector3 GetAVGPosition() const;
    LogicVector3 GetAVGPositionGround() const;
    LogicVector3 GetAVGPositionAir() const;
    bool IsSetAssemblyPos() const;
    LogicVector3 GetAssemblyPos() const;
    void ClearTeamGroupCmd();
    /// Nothing unless the battle is open.
    void SetCtrlTeamGroup(bool bCtrlTeamGroup, bool bAllOp);
    // A group has no mind of its own.
    void SetTeamGroupAIEnable(bool /*bEnable*/) {}
    BevNode* GetAITeamDecRootNode() const { return nullptr; }
    BevNode* GetAITeamBevRootNode() const { return nullptr; }

  private:
    BattleTeamGroup* m_Owner = nullptr;
    TList<BattleActorExport*> m_BattleActorList;
};

/// How screens see its buffs.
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
    /// ms. False, and nothing filled in, without such a buff.
    bool GetBuffTimeInfo(int buffId, int& remainTime, int& continueTime) const;

  private:
    BattleTeam* m_BattleTeam = nullptr;
    BattleTeamBuffStorage* m_Storage = nullptr;
};
