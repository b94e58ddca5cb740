#pragma once

#include <memory>

#include "battle/Fwd.h"
#include "battle/map/PopulationTypes.h"

/// A dead body, or the bodies that a unit carries.
struct DeadBodyInfo {
    bool bActive = false;  ///< visible, and usable by skills
    BattleDeadBodyType deadBodyType{};
    int iObjectID = 0;
    LegionType legionType{};
    BattleTeamType teamType{};
    LogicVector3 position;
    BattleActor* srcActor = nullptr;  ///< the dead or the carrying unit; null for placed bodies
    struct {
        int actorObjectID = 0;
        int startTime = 0;  ///< battle time in ms
        int stayTime = 0;   ///< ms
    } actorDeadBodyParam;
    struct {
        int deadBodyCnt = 0;
        int deadBodyMaxCnt = 0;
    } carryDeadBodyParam;
    struct {
        int startTime = 0;
        int stayTime = 0;
    } udDeadBodyParam;

    void State(StateVisitor& visit) const;
};

/// The dead bodies that skills use: those of units, carried ones, and ones that skills place.
class BattleDeadBodyMgr {
  public:
    BattleDeadBodyMgr();
    ~BattleDeadBodyMgr();

    void OnInit(Battle* battle);
    void OnUnInit();
    void OnFixedUpdate(int elapsedTime);

    /// Heroes, buildings, flyers and summoned units leave no body.
    void OnBattleActorDead(BattleActor* actor);
    void AddCarryDeadBody(BattleActor* actor, int iAddCnt, int iMaxCnt);
    /// Call it after the carrier has changed sides.
    void ModifyCarryDeadBody(BattleActor* actor);
    /// Places a body for `dura` ms.
    void AddUIDeadBody(const LogicVector3& position, int dura);

    /// Revives the unit with this share of its health (10000 for all).
    void OnRevivalActor(int iObjectID, int hmpPrecent);
    /// Uses up a body, or one of those that a unit carries.
    void OnOpDeadBody(int iObjectID);

    bool IsExitActorDeadBodyInRange(const LogicVector3& pos, int radius, LegionType legionType,
                                    BattleTeamType teamType,
                                    SkillDeadbodyTargetType deadBodyTargetType) const;
    bool IsExitActorDeadBodyInRange(int resID, const LogicVector3& pos, int radius,
                                    LegionType legionType, TeamLegionType teamLegionType) const;
    bool GeActorDeadBodyByDeadBodyTargetType(const LogicVector3& center, int radius,
                                             LegionType legionType, BattleTeamType teamType,
                                             SkillDeadbodyTargetType targetType, int resID,
                                             int& iObjectID) const;
    bool GeActorDeadBodyByDeadBodyTargetType(const LogicVector3& center, int radius,
                                             LegionType legionType, BattleTeamType teamType,
                                             SkillDeadbodyTargetType targetType,
                                             int& iObjectID) const;
    bool GeActorDeadBodyByDeadBodyTargetType(const LogicVector3& center, int radius,
                                             LegionType legionType, BattleTeamType teamType,
                                             SkillDeadbodyTargetType targetType,
                                             LogicVector3& deadBodyPos) const;
    bool GeActorDeadBodyByDeadBodyTargetTypeSortLevel(const LogicVector3& center, int radius,
                                                      LegionType legionType,
                                                      BattleTeamType teamType,
                                                      SkillDeadbodyTargetType targetType,
                                                      int& iObjectID) const;
    LogicVector3 GetGetDeadBodyCenterByObjectID(int iObjectID) const;
    int GetRegionActorDeadBodyCount(const LogicVector3& center, int radius,
                                    LegionType legionType) const;
    int GetCarrayDeadBodyCntByActorObjectID(int iActorObjectID) const;
    bool IsCarryDeadBodyCntFull(int actorObjID) const;

    const TList<DeadBodyInfo>& GetDeadBodyInfoList() const { return m_CurDeadBodyList; }
    BattleDeadBodyExport* GetDeadBodyExport() const { return m_DeadBodyExport.get(); }

    void State(StateVisitor& visit) const;

  private:
    void Remove(int index);
    DeadBodyInfo NewBody(BattleDeadBodyType type, BattleActor* actor) const;
    /// Returns what a unit carries, or null.
    DeadBodyInfo* FindCarriedBody(int actorObjID) const;

    Battle* m_Battle = nullptr;
    std::shared_ptr<BattleDeadBodyExport> m_DeadBodyExport;
    int m_DeadBodyNeedTime = 2000;  ///< ms from a death until the body appears
    TList<DeadBodyInfo> m_CurDeadBodyList;
};
