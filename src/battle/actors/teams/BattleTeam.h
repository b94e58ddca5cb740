#pragma once

#include <array>
#include <memory>

#include "base/OwnPart.h"
#include "battle/Names.h"
#include "battle/actors/teams/BattleLegion.h"

/// One participant of a battle, a person or not: its units, its three groups, its purse, and the
/// services that orders, buffs and minds of its units share.
///
/// The lists of members are live. Units come and go while others act, so walk them by index and
/// read the size again each time.
class BattleTeam {
  public:
    static constexpr int kActorTypes = 28;
    static constexpr int kGroups = 3;
    static constexpr int kGold = 10000;  ///< one of them in a purse

    Battle* m_Battle;
    BattleLegion* m_BattleLegion;
    BattleTeamType m_TeamType{};
    TList<BattleActor*> m_BattleActorList;
    std::array<TList<BattleActor*>, kActorTypes> m_BattleActorTypeList;
    std::array<TList<BattleActor*>, kGroups> m_BattleActorTeamGroupList;
    std::array<std::unique_ptr<BattleTeamGroup>, kGroups> m_TeamGroup;
    TList<BattleActor*> m_HeroList;
    std::shared_ptr<TeamCreateDataParam> m_TeamCreateDataParam;
    int m_GoldAdd = 0;         ///< on gold for kills, 10000: as much again
    int m_CumulativeGold = 0;  ///< 10000: one gold, as all gold of a team
    int m_Gold = 0;
    int m_GoldMax = 2147483647;
    int m_Copper = 0;   ///< screens call it wood
    int m_WoodMax = 0;  ///< 0: as much as comes
    int m_Food = 0;     ///< taken by units
    int m_FoodMax = 0;
    OwnPart<BattleTeamCmdSystem> m_TeamCmdSystem;
    std::shared_ptr<BattleTeamExport> m_BattleTeamExport;
    OwnPart<ActorAIConfig> m_ActorAIConfig;
    OwnPart<BattleTeamBlackboard> m_TeamBlackboard;
    bool m_bGMGod = false;                           ///< nobody can hurt the team
    BattleTeamGroupType m_CurBattleTeamGroupType{};  ///< which the player commands; MAX: all
    BattleTeamGroupType m_PreBattleTeamGroupType{};
    OwnPart<BattleTeamRuneMgr> m_TeamRuneMgr;
    OwnPart<BattleTeamBuffStorage> m_BattleTeamBuffStorage;
    RepaireCostExtType m_RepaireCostExtType{};
    TList<int> m_CarryAvaliableHeros;  ///< ids of their rows
    SkillRCastMode m_HeroSkillRCastMode{};
    int m_MoveSpeedAdd = 0;  ///< 10000: twice as fast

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
    /// All but those of one kind; ACTORTYPE_MAX spares nobody.
    void RemoveAllMember(BattleActorType exIncludeType);
    void AddMemberBySwitchTeam(BattleActor* actor);
    void RemoveMemberBySwitchTeam(BattleActor* actor);
    void OnJoinBattleTeamGroup(BattleTeamGroupType type, int resID, BattleActor* actor);
    /// `appointActorIds` may be null. Moves all of a group, appointed units, or up to `actorCnt` of
    /// the kind `resID`.
    void OnSwitchMemberTeamGroup(bool bOpAllTeamGroup, BattleTeamGroupType fromType,
                                 BattleTeamGroupType toType, int resID, int actorCnt,
                                 bool bAppointActors, const TList<int>* appointActorIds);
    void SetTeamGroupType(BattleTeamGroupType teamGroup);

    const TList<BattleActor*>& GetMember(BattleActorType type) const;
    const TList<BattleActor*>& GetMember(BattleTeamGroupType type) const;
    /// Adds those who live to the list. Sub-type 0: of any.
    void GetMember(TList<BattleActor*>& list, BattleActorType type,
                   BattleActorSubType subType) const;
    const TList<BattleActor*>& GetActorList() const { return m_BattleActorList; }
    const TList<BattleActor*>& GetHeroList() const { return m_HeroList; }
    /// The first who lives, else the first.
    BattleActor* GetHero() const;
    BattleActor* GetHeroByResID(int resId) const;
    bool IsSelectHero(int resId) const;
    BattleActor* GetActorByObjID(int objId) const;
    BattleActor* GetBase() const;
    /// Of this team or of another in its legion; it need not live.
    BattleActor* GetLegionAliveBase() const;
    BattleActor* GetRecoverPoint() const;
    bool IsAnyBaseAlive() const;
    bool IsAnyActorAlive(BattleActorType type) const;
    /// Refilled by the next question.
    const TList<BattleActor*>& GetControlHeros();
    BattleTeamGroup* GetBattleTeamGroup(BattleTeamGroupType type) const;
    const auto& GetAllTeamGroup() const { return m_TeamGroup; }

    // Purse. Costs are negative.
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

    // What the team was made from; all the rest is in the record itself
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
    /// Which camera the map has for the team's place; -1: none.
    int GetCameraTeamType() const;
    int GetArmyForce() const { return 0; }
    int GetBaseTechLevel() const { return 0; }

    // For screens only: who sits at this device decides nothing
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
    /// Sends those who hold cells around a point away from it.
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
