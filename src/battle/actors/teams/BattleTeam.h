#pragma once

#include <array>
#include <memory>

#include "base/UniquePtr.h"
#include "battle/Fwd.h"
#include "battle/actors/teams/BattleLegion.h"

/// One participant of a battle, human or AI: its units, its three groups, its resources, and the
/// services for orders, buffs and AI that its units share.
///
/// The member lists are live: units are added and removed while others act. Iterate by index, and
/// reread the size each time.
class BattleTeam {
  public:
    static constexpr int kActorTypes = 28;
    static constexpr int kGroups = 3;
    static constexpr int kGold = 10000;  ///< one gold: m_Gold counts in 1/10000

    Battle* m_Battle;
    BattleLegion* m_BattleLegion;
    BattleTeamType m_TeamType{};
    TList<BattleActor*> m_BattleActorList;
    std::array<TList<BattleActor*>, kActorTypes> m_BattleActorTypeList;
    std::array<TList<BattleActor*>, kGroups> m_BattleActorTeamGroupList;
    std::array<std::unique_ptr<BattleTeamGroup>, kGroups> m_TeamGroup;
    TList<BattleActor*> m_HeroList;
    std::shared_ptr<TeamCreateDataParam> m_TeamCreateDataParam;
    int m_GoldAdd = 0;         ///< bonus on gold for kills, in 1/10000
    int m_CumulativeGold = 0;  ///< in 1/10000 gold, like m_Gold and m_GoldMax
    int m_Gold = 0;
    int m_GoldMax = 2147483647;
    int m_Copper = 0;   ///< screens call it wood
    int m_WoodMax = 0;  ///< 0: unlimited
    int m_Food = 0;     ///< used by units
    int m_FoodMax = 0;
    UniquePtr<BattleTeamCmdSystem> m_TeamCmdSystem;
    std::shared_ptr<BattleTeamExport> m_BattleTeamExport;
    UniquePtr<ActorAIConfig> m_ActorAIConfig;
    UniquePtr<BattleTeamBlackboard> m_TeamBlackboard;
    bool m_bGMGod = false;                           ///< the team cannot be hurt
    BattleTeamGroupType m_CurBattleTeamGroupType{};  ///< commanded by the player; MAX: all
    BattleTeamGroupType m_PreBattleTeamGroupType{};
    UniquePtr<BattleTeamRuneMgr> m_TeamRuneMgr;
    UniquePtr<BattleTeamBuffStorage> m_BattleTeamBuffStorage;
    RepaireCostExtType m_RepaireCostExtType{};
    TList<int> m_CarryAvaliableHeros;  ///< ids of their table rows
    SkillRCastMode m_HeroSkillRCastMode{};
    int m_MoveSpeedAdd = 0;  ///< bonus in 1/10000

    explicit BattleTeam(BattleLegion* legion);
    ~BattleTeam();

    void OnInit(std::shared_ptr<TeamCreateDataParam> createDataParam);
    void OnUnInit();
    void OnBattleStart();
    void RestartBattle();
    void OnFixedUpdate(int elapsedTime);
    void OnFixedFrameEnd();

    // Members
    void AddMember(BattleActor* actor);
    void RemoveActor(BattleActor* actor);
    /// Keeps only units of this kind; ACTORTYPE_MAX removes all.
    void RemoveAllMember(BattleActorType exIncludeType);
    void AddMemberBySwitchTeam(BattleActor* actor);
    void RemoveMemberBySwitchTeam(BattleActor* actor);
    void OnJoinBattleTeamGroup(BattleTeamGroupType type, int resID, BattleActor* actor);
    /// Moves a whole group, the units in `appointActorIds` (may be null), or up to `actorCnt` units
    /// with the row `resID`.
    void OnSwitchMemberTeamGroup(bool bOpAllTeamGroup, BattleTeamGroupType fromType,
                                 BattleTeamGroupType toType, int resID, int actorCnt,
                                 bool bAppointActors, const TList<int>* appointActorIds);
    void SetTeamGroupType(BattleTeamGroupType teamGroup);

    const TList<BattleActor*>& GetMember(BattleActorType type) const;
    const TList<BattleActor*>& GetMember(BattleTeamGroupType type) const;
    /// Adds the living units to the list. Sub-type 0 matches all.
    void GetMember(TList<BattleActor*>& list, BattleActorType type,
                   BattleActorSubType subType) const;
    const TList<BattleActor*>& GetActorList() const { return m_BattleActorList; }
    const TList<BattleActor*>& GetHeroList() const { return m_HeroList; }
    /// The first living hero, else the first.
    BattleActor* GetHero() const;
    BattleActor* GetHeroByResID(int resId) const;
    bool IsSelectHero(int resId) const;
    BattleActor* GetActorByObjID(int objId) const;
    BattleActor* GetBase() const;
    /// Of this team or another in its legion. May be destroyed, despite the name.
    BattleActor* GetLegionAliveBase() const;
    BattleActor* GetRecoverPoint() const;
    bool IsAnyBaseAlive() const;
    bool IsAnyActorAlive(BattleActorType type) const;
    /// Overwritten by the next call.
    const TList<BattleActor*>& GetControlHeros();
    BattleTeamGroup* GetBattleTeamGroup(BattleTeamGroupType type) const;
    const auto& GetAllTeamGroup() const { return m_TeamGroup; }

    // Resources. Costs are negative. AddGold() takes whole gold, but GetGold() and
    // GetCumulativeGold() return 1/10000 gold.
    void AddGold(int gold, ResMoneyAddType addType);
    void SetGoldAdd(int add) { m_GoldAdd += add; }
    int GetGoldAdd() const { return m_GoldAdd; }
    int GetGold() const { return m_Gold; }
    float GetCumulativeGold() const { return static_cast<float>(m_CumulativeGold); }
    void AddWood(int wood, ResWoodAddType addType);
    int GetCopper() const { return m_Copper; }
    void AddFood(int food);
    int GetFood() const { return m_Food; }
    void AddMaxFood(int addFood);
    void ChangeMaxFood(int maxFood);
    int GetMaxFood() const { return m_FoodMax; }
    int GetMidRepaireCostFood() const { return 0; }
    int GetHighRepaireCostFood() const { return 0; }
    void SetRepaireCostExtType(RepaireCostExtType type);
    RepaireCostExtType GetRepaireCostExtType() const { return m_RepaireCostExtType; }

    // From the record that the team was created from
    const TeamCreateDataParam* GetCreateDataParam() const { return m_TeamCreateDataParam.get(); }
    int GetRankScore() const;
    int GetPlayerLevel() const;
    bool IsPlayer() const;
    int GetPlayerID() const;
    const std::string& GetPlayerName() const;
    int GetPlayerHeadIcon() const;
    int GetPlayerRank() const;
    int AIRandomIndex() const;
    int GetRankType() const;
    RaceType GetRaceType() const;
    int GetSpawnIndex() const;
    int64_t GetCarryAvailableHeros() const;
    int GetAICardsID() const;
    int GetAIBevID() const;
    int GetAIDecisionID() const;
    int8_t GetPlayerGuideScoreType() const;

    BattleTeamType GetTeamType() const { return m_TeamType; }
    BattleLegion* GetBattleLegion() const { return m_BattleLegion; }
    LegionType GetLegionType() const { return m_BattleLegion->GetLegionType(); }
    Battle* GetBattle() const { return m_Battle; }
    BattleTeamBlackboard* GetTeamBlackboard() const { return m_TeamBlackboard.get(); }
    BattleTeamCmdSystem* GetBattleTeamCmdSystem() const { return m_TeamCmdSystem.get(); }
    BattleTeamExport* GetBattleTeamExport() const { return m_BattleTeamExport.get(); }
    ActorAIConfig* GetActorAIConfig() const { return m_ActorAIConfig.get(); }
    BattleTeamRuneMgr* GetTeamRuneMgr() const { return m_TeamRuneMgr.get(); }
    BattleTeamBuffStorage* GetBattleTeamBuffStorage() const {
        return m_BattleTeamBuffStorage.get();
    }
    BattleTeamGroupType GetTeamGroupType() const { return m_CurBattleTeamGroupType; }
    BattleTeamGroupType GetPreTeamGroupType() const { return m_PreBattleTeamGroupType; }
    SkillRCastMode GetSkillRCastMode() const { return m_HeroSkillRCastMode; }
    int GetMoveSpeedAdd() const { return m_MoveSpeedAdd; }
    const TList<int>& GetCarryAvaliableHeros() const { return m_CarryAvaliableHeros; }
    bool IsCarryAvaliableHero(int resId) const { return m_CarryAvaliableHeros.Contains(resId); }
    /// The map's camera for the team's spawn point; -1: none.
    int GetCameraTeamType() const;
    int GetArmyForce() const { return 0; }
    int GetBaseTechLevel() const { return 0; }

    // For screens only: the battle must not depend on who plays here
    bool IsControlPlayerLegion() const;
    bool IsContorlTeam() const;

    void OnBattleActorSpawn(BattleActor* actor);
    void OnBattleActorDead(BattleActor* /*actor*/, BattleActor* /*killer*/) {}
    void OnActorRevival(BattleActor* /*actor*/) {}
    void SetTeamGroupAIEnable(BattleTeamGroupType type, bool bEnable);
    void EnableAllMemberAI(bool isEnable);
    void ClearCmdRuntime();
    void SetHeroSkillRCastMode(SkillRCastMode mode);
    void AddMoveSpeed(int val) { m_MoveSpeedAdd += val; }
    void EnableGMGod(bool bEnable) { m_bGMGod = bEnable; }
    bool IsEnableGMGod() const { return m_bGMGod; }
    /// Sends units that occupy map cells around a point away from it.
    void OnMoveOut(const LogicVector3& targetPos, int radius);

    void State(StateVisitor& visit) const;

  private:
    void OnInitCarryAvaliableHeros();
    TList<BattleActor*>& TypeList(const BattleActor* actor);
    TList<BattleActor*>* GroupList(const BattleActor* actor);
    void SwitchActor(BattleActor* actor, BattleTeamGroupType toType);
    BattleTeamGroupType SwitchAppointedActors(BattleTeamGroupType fromType,
                                              BattleTeamGroupType toType, const TList<int>& ids);
    void SwitchAllActors(BattleTeamGroupType fromType, BattleTeamGroupType toType);
    void SwitchActorsByResID(BattleTeamGroupType fromType, BattleTeamGroupType toType, int resID,
                             int actorCnt, int& moveCnt);
    void OnSwitched(BattleTeamGroupType fromType, BattleTeamGroupType toType);

    TList<BattleActor*> m_TempActorList;
    TList<BattleActor*> m_BattleHeroList;
};
