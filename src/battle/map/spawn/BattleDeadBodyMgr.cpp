/*
 * Keeps one list of the bodies that skills can find and use up: those of dead units, the stock
 * that a unit carries, and bodies placed on the ground. The three add methods fill it;
 * OnFixedUpdate then activates unit bodies and drops entries whose time is over or whose carrier
 * is dead. The queries scan the list with shared filters for side, kind and circle, and
 * OnRevivalActor and OnOpDeadBody take the id of an entry to use it. Display calls go through the
 * export object, which exists only between OnInit and OnUnInit.
 */
#include "battle/map/spawn/BattleDeadBodyMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleDeadBodyExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"

namespace {

constexpr auto kUnitBody = BattleDeadBodyType::BATTLEDEADBODYTYOE_ACTOR;
constexpr auto kCarriedBody = BattleDeadBodyType::BATTLEDEADBODYTYOE_CARRY;
constexpr auto kPlacedBody = BattleDeadBodyType::BATTLEDEADBODYTYOE_UDSPAWN;

// A unit can move after its entry was made, as carriers do, so a body with a unit is measured from
// where that unit is now. Placed bodies have no unit and use the stored position.
LogicVector3 PositionOf(const DeadBodyInfo& body) {
    return body.srcActor ? body.srcActor->GetPosition() : body.position;
}

/// Finds usable bodies within a circle.
class SearchCircle {
  public:
    SearchCircle(const LogicVector3& center, int radius) : m_Center(center), m_Radius(radius) {}
    // Stays squared, to be compared with Limit() without taking a root.
    int64_t Distance(const DeadBodyInfo& body) const {
        return BattleUtils::GetPositionDistanceSq(m_Center, PositionOf(body), false);
    }
    // Widens before it multiplies: a radius of 50000 gives 2500000000, which does not fit into a
    // 32-bit int.
    int64_t Limit() const { return int64_t{m_Radius} * m_Radius; }
    // The edge counts as inside. Inactive bodies fail here, so a query that uses the circle does
    // not see a dead unit until its body has appeared.
    bool Contains(const DeadBodyInfo& body) const {
        return body.bActive && Distance(body) <= Limit();
    }

  private:
    LogicVector3 m_Center;
    int m_Radius;
};

// Only the own-team and own-legion types filter; with any other type a body of either side passes.
bool IsOfSide(const DeadBodyInfo& body, LegionType legion, BattleTeamType team,
              SkillDeadbodyTargetType type) {
    if (type == SkillDeadbodyTargetType::SKILLDEADBODYTARGETTYPE_MYTEAM)
        return body.teamType == team;
    if (type == SkillDeadbodyTargetType::SKILLDEADBODYTARGETTYPE_MYLEGION)
        return body.legionType == legion;
    return true;
}

bool IsOfTargetType(const DeadBodyInfo& body, LegionType legion, BattleTeamType team,
                    SkillDeadbodyTargetType type) {
    // Relies on the numeric order of the enum: types above this one accept every kind of body from
    // every side.
    if (type > SkillDeadbodyTargetType::SKILLDEADBODYTARGETTYPE_ALLACTORADNCARRDY) return true;
    if (body.deadBodyType == kUnitBody) return IsOfSide(body, legion, team, type);
    // The types below it want unit bodies, so carried and placed ones end here.
    if (type != SkillDeadbodyTargetType::SKILLDEADBODYTARGETTYPE_ALLACTORADNCARRDY) return false;
    // Placed bodies belong to no side and suit everyone. Carried ones serve the carrier's own
    // legion, and as their entry stays in the list at count 0, at least one body must be left.
    return body.deadBodyType == kPlacedBody ||
           (body.legionType == legion && body.carryDeadBodyParam.deadBodyCnt >= 1);
}

// Takes the first match in list order, not the nearest one. The pointer leads into the list
// itself, so use it before the list changes.
template <class Matches>
const DeadBodyInfo* FindBody(const TList<DeadBodyInfo>& bodies, Matches&& matches) {
    for (const DeadBodyInfo& body : bodies)
        if (matches(body)) return &body;
    return nullptr;
}

}  // namespace

BattleDeadBodyMgr::BattleDeadBodyMgr() = default;
BattleDeadBodyMgr::~BattleDeadBodyMgr() = default;

void BattleDeadBodyMgr::OnInit(Battle* battle) {
    m_Battle = battle;
    m_DeadBodyExport = std::make_shared<BattleDeadBodyExport>();
    m_DeadBodyExport->OnInit(this);
    const auto* setting = BattleRowOf<ResBattleSettingDescExport>(
        static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_ACTORDEADBODY_TIME));
    // Without the row, the delay keeps the value it had, which is 2000 ms by default.
    if (setting)
        m_DeadBodyNeedTime = setting->GetParam(0);
    else
        LogUtils::LogError("resBattleSettingDesc is null ID: BATTLECONFIGTYPE_ACTORDEADBODY_TIME");
}

// Needs an earlier OnInit, as the export is used without a null check. The list is emptied
// directly, so no hide calls go out for the bodies that are left.
void BattleDeadBodyMgr::OnUnInit() {
    m_DeadBodyExport->OnUnInit();
    m_DeadBodyExport.reset();
    m_CurDeadBodyList.Release();
    m_Battle = nullptr;
}

// Ages come from battle time and the stored start times, so the elapsed time is not needed.
void BattleDeadBodyMgr::OnFixedUpdate(int /*elapsedTime*/) {
    const int now = m_Battle->GetBattleAccuTime();
    for (int i = 0; i < m_CurDeadBodyList.Count();) {
        DeadBodyInfo& body = m_CurDeadBodyList[i];
        bool isOver = false;
        if (body.deadBodyType == kCarriedBody) {
            // A carried stock has no time limit: it lasts until its carrier dies, even when its
            // count is 0.
            isOver = !body.srcActor->IsALive();
        } else if (body.deadBodyType == kPlacedBody) {
            isOver = now - body.udDeadBodyParam.startTime >= body.udDeadBodyParam.stayTime;
        } else {
            const int elapsed = now - body.actorDeadBodyParam.startTime;
            // Testing bActive makes the show call go out once per body instead of in each later
            // frame.
            if (!body.bActive && elapsed >= m_DeadBodyNeedTime) {
                body.bActive = true;
                m_DeadBodyExport->OnShowActorBody(body);
            }
            // The stay time also runs from the death, not from the moment the body appears. With a
            // delay of 2000 and a stay time of 10000, the body can be seen for 8000 ms.
            isOver = elapsed >= body.actorDeadBodyParam.stayTime;
        }
        // After a removal the next entry has moved to index i, so i must stay as it is, or that
        // entry would miss this frame.
        if (isOver)
            Remove(i);
        else
            ++i;
    }
}

/// Does not notify the display about carried bodies.
void BattleDeadBodyMgr::Remove(int index) {
    // A copy, not a reference, because the kind and the id are still needed after RemoveAt has
    // taken the entry out.
    const DeadBodyInfo body = m_CurDeadBodyList[index];
    m_CurDeadBodyList.RemoveAt(index);
    if (body.deadBodyType != kCarriedBody) m_DeadBodyExport->OnHideActorBody(body.iObjectID);
}

/// `actor` is null for a placed body.
DeadBodyInfo BattleDeadBodyMgr::NewBody(BattleDeadBodyType type, BattleActor* actor) const {
    DeadBodyInfo body;
    body.deadBodyType = type;
    body.iObjectID = m_Battle->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_DEADBODY);
    body.srcActor = actor;
    // Placed bodies keep the default legion and team, which IsOfTargetType does not look at for
    // them.
    if (!actor) return body;
    body.legionType = actor->GetLegionType();
    body.teamType = actor->GetTeamType();
    return body;
}

void BattleDeadBodyMgr::OnBattleActorDead(BattleActor* actor) {
    if (actor->IsHero() || actor->IsBuilding() || actor->IsSummoned() || actor->IsFlying()) return;
    // bActive stays false here; OnFixedUpdate turns the body on and shows it once
    // m_DeadBodyNeedTime has passed.
    DeadBodyInfo body = NewBody(kUnitBody, actor);
    body.position = actor->GetPosition();
    body.actorDeadBodyParam = {actor->GetObjectID(), m_Battle->GetBattleAccuTime(),
                               actor->GetDeadStayTime()};
    m_CurDeadBodyList.Add(body);
}

// A unit has at most one carried entry, since AddCarryDeadBody searches here before it adds one.
// The cast lets the methods that change an entry share this search with the const queries.
DeadBodyInfo* BattleDeadBodyMgr::FindCarriedBody(int actorObjID) const {
    for (const DeadBodyInfo& body : m_CurDeadBodyList)
        if (body.deadBodyType == kCarriedBody && body.srcActor->GetObjectID() == actorObjID)
            return const_cast<DeadBodyInfo*>(&body);
    return nullptr;
}

void BattleDeadBodyMgr::AddCarryDeadBody(BattleActor* actor, int iAddCnt, int iMaxCnt) {
    int count = iAddCnt;
    if (DeadBodyInfo* carried = FindCarriedBody(actor->GetObjectID())) {
        // With 3 bodies carried, 4 added and a maximum of 5, the count becomes 5. The maximum
        // passed in also replaces the stored one.
        count = std::min(carried->carryDeadBodyParam.deadBodyCnt + iAddCnt, iMaxCnt);
        carried->carryDeadBodyParam = {count, iMaxCnt};
    } else {
        DeadBodyInfo body = NewBody(kCarriedBody, actor);
        // Must be set here, as OnFixedUpdate activates unit bodies only.
        body.bActive = true;
        body.carryDeadBodyParam = {count, iMaxCnt};
        m_CurDeadBodyList.Add(body);
    }
    m_DeadBodyExport->OnCarryDeadBodyChange(actor->GetBattleActorExport(), count, iMaxCnt);
}

void BattleDeadBodyMgr::ModifyCarryDeadBody(BattleActor* actor) {
    DeadBodyInfo* carried = FindCarriedBody(actor->GetObjectID());
    if (!carried) return;
    // The entry holds copies of the carrier's legion and team from the time it was added.
    // IsOfTargetType compares the copied legion, so without this update the stock would go on
    // serving the old side.
    carried->srcActor = actor;
    carried->legionType = actor->GetLegionType();
    carried->teamType = actor->GetTeamType();
}

void BattleDeadBodyMgr::AddUIDeadBody(const LogicVector3& position, int dura) {
    DeadBodyInfo body = NewBody(kPlacedBody, nullptr);
    // Placed bodies skip the delay that unit bodies have, so the show call is also made here and
    // not in OnFixedUpdate.
    body.bActive = true;
    body.position = position;
    body.udDeadBodyParam = {m_Battle->GetBattleAccuTime(), dura};
    m_CurDeadBodyList.Add(body);
    m_DeadBodyExport->OnShowActorBody(body);
}

void BattleDeadBodyMgr::OnRevivalActor(int iObjectID, int hmpPrecent) {
    for (int i = 0; i < m_CurDeadBodyList.Count(); ++i) {
        const DeadBodyInfo& body = m_CurDeadBodyList[i];
        if (body.deadBodyType != kUnitBody || body.iObjectID != iObjectID) continue;
        BattleActor* actor = body.srcActor;
        // A unit that already lives is left as it is, and only its body is removed.
        if (!actor->IsALive()) {
            LogicVector3 pos = actor->GetPosition();
            // Takes the height from the map at this spot instead of the one in the unit's own
            // position.
            pos.y = m_Battle->GetMapMgr()->m_Map->GetPosY(pos);
            actor->OnActorBeRevival(pos, actor->GetFaceDir(), hmpPrecent);
        }
        return Remove(i);
    }
}

void BattleDeadBodyMgr::OnOpDeadBody(int iObjectID) {
    for (int i = 0; i < m_CurDeadBodyList.Count(); ++i) {
        DeadBodyInfo& body = m_CurDeadBodyList[i];
        if (body.iObjectID != iObjectID) continue;
        // Unit and placed bodies are used up whole, while a carried entry stays and only loses one
        // from its count, so that AddCarryDeadBody can fill it again.
        if (body.deadBodyType != kCarriedBody) return Remove(i);
        auto& carried = body.carryDeadBodyParam;
        // Stops at 0: a call for an empty stock changes nothing, but the count is still reported
        // to the display.
        carried.deadBodyCnt = std::max(carried.deadBodyCnt - 1, 0);
        return m_DeadBodyExport->OnCarryDeadBodyChange(body.srcActor->GetBattleActorExport(),
                                                       carried.deadBodyCnt, carried.deadBodyMaxCnt);
    }
}

bool BattleDeadBodyMgr::IsExitActorDeadBodyInRange(
    const LogicVector3& pos, int radius, LegionType legionType, BattleTeamType teamType,
    SkillDeadbodyTargetType deadBodyTargetType) const {
    const SearchCircle area(pos, radius);
    // Also turns down a stock whose carrier is itself inside a carrier. The kind is tested before
    // srcActor is read, because placed bodies have none.
    return FindBody(m_CurDeadBodyList, [&](const DeadBodyInfo& body) {
        return IsOfTargetType(body, legionType, teamType, deadBodyTargetType) &&
               area.Contains(body) &&
               !(body.deadBodyType == kCarriedBody && body.srcActor->IsInCarrier());
    });
}

bool BattleDeadBodyMgr::IsExitActorDeadBodyInRange(int resID, const LogicVector3& pos, int radius,
                                                   LegionType legionType,
                                                   TeamLegionType teamLegionType) const {
    const SearchCircle area(pos, radius);
    return FindBody(m_CurDeadBodyList, [&](const DeadBodyInfo& body) {
        // The kind has to be checked first, as a placed body has no srcActor to ask for its id.
        if (body.deadBodyType != kUnitBody || body.srcActor->GetResID() != resID) return false;
        // The side is seen from the caller's legion. Any value other than friend or enemy lets
        // both sides pass.
        const bool isFriend = body.legionType == legionType;
        if (teamLegionType == TeamLegionType::LEGION_FRIEND && !isFriend) return false;
        if (teamLegionType == TeamLegionType::LEGION_ENEMY && isFriend) return false;
        return area.Contains(body);
    });
}

bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetType(const LogicVector3& center, int radius,
                                                            LegionType legionType,
                                                            BattleTeamType teamType,
                                                            SkillDeadbodyTargetType targetType,
                                                            int resID, int& iObjectID) const {
    const SearchCircle area(center, radius);
    // Hands the type straight to IsOfSide, so here it chooses among sides but never among kinds:
    // carried and placed bodies cannot match.
    const DeadBodyInfo* found = FindBody(m_CurDeadBodyList, [&](const DeadBodyInfo& body) {
        return body.deadBodyType == kUnitBody && body.srcActor->GetResID() == resID &&
               IsOfSide(body, legionType, teamType, targetType) && area.Contains(body);
    });
    // -1 tells the caller that nothing was found, in step with the false that is returned.
    iObjectID = found ? found->iObjectID : -1;
    return found;
}

bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetType(const LogicVector3& center, int radius,
                                                            LegionType legionType,
                                                            BattleTeamType teamType,
                                                            SkillDeadbodyTargetType targetType,
                                                            int& iObjectID) const {
    const SearchCircle area(center, radius);
    // Unlike the overload with resID, this one can also find carried and placed bodies if the type
    // allows them.
    const DeadBodyInfo* found = FindBody(m_CurDeadBodyList, [&](const DeadBodyInfo& body) {
        return IsOfTargetType(body, legionType, teamType, targetType) && area.Contains(body);
    });
    iObjectID = found ? found->iObjectID : -1;
    return found;
}

bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetType(const LogicVector3& center, int radius,
                                                            LegionType legionType,
                                                            BattleTeamType teamType,
                                                            SkillDeadbodyTargetType targetType,
                                                            LogicVector3& deadBodyPos) const {
    const SearchCircle area(center, radius);
    const DeadBodyInfo* found = FindBody(m_CurDeadBodyList, [&](const DeadBodyInfo& body) {
        return IsOfTargetType(body, legionType, teamType, targetType) && area.Contains(body);
    });
    // On a miss the output keeps the value the caller gave it, so look at the result before using
    // it.
    if (found) deadBodyPos = found->position;
    return found;
}

/// Finds the body of the highest level, but only if it is at least as near as the one found before.
/// A farther body still raises the level that later ones need.
bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetTypeSortLevel(
    const LogicVector3& center, int radius, LegionType legionType, BattleTeamType teamType,
    SkillDeadbodyTargetType targetType, int& iObjectID) const {
    const SearchCircle area(center, radius);
    iObjectID = -1;
    int bestLevel = 0;
    // Starts at the squared radius. Contains holds bodies to the same limit, so distance never
    // rules out the first one that passes the filters.
    int64_t bestDistance = area.Limit();
    for (const DeadBodyInfo& body : m_CurDeadBodyList) {
        if (body.deadBodyType != kUnitBody || !IsOfSide(body, legionType, teamType, targetType) ||
            !area.Contains(body) || body.srcActor->GetLevel() < bestLevel)
            continue;
        bestLevel = body.srcActor->GetLevel();
        if (area.Distance(body) > bestDistance) continue;
        bestDistance = area.Distance(body);
        iObjectID = body.iObjectID;
    }
    // As -1 stands for no body, this relies on object ids not being negative.
    return iObjectID >= 0;
}

// Searches by id alone, so a unit body that is not active yet is found as well. An unknown id
// gives a default vector and no other sign of the miss.
LogicVector3 BattleDeadBodyMgr::GetGetDeadBodyCenterByObjectID(int iObjectID) const {
    const DeadBodyInfo* found = FindBody(
        m_CurDeadBodyList, [&](const DeadBodyInfo& body) { return body.iObjectID == iObjectID; });
    return found ? PositionOf(*found) : LogicVector3();
}

int BattleDeadBodyMgr::GetRegionActorDeadBodyCount(const LogicVector3& center, int radius,
                                                   LegionType legionType) const {
    const SearchCircle area(center, radius);
    int count = 0;
    // The condition adds 1 for a match and 0 otherwise. Carried and placed bodies are not counted.
    for (const DeadBodyInfo& body : m_CurDeadBodyList)
        count +=
            body.deadBodyType == kUnitBody && body.legionType == legionType && area.Contains(body);
    return count;
}

// Gives 0 both for a unit without an entry and for one whose stock is used up.
int BattleDeadBodyMgr::GetCarrayDeadBodyCntByActorObjectID(int iActorObjectID) const {
    const DeadBodyInfo* carried = FindCarriedBody(iActorObjectID);
    return carried ? carried->carryDeadBodyParam.deadBodyCnt : 0;
}

// A unit without an entry is not full. The test is "at least", so a count above the maximum is
// full too.
bool BattleDeadBodyMgr::IsCarryDeadBodyCntFull(int actorObjID) const {
    const DeadBodyInfo* carried = FindCarriedBody(actorObjID);
    return carried &&
           carried->carryDeadBodyParam.deadBodyCnt >= carried->carryDeadBodyParam.deadBodyMaxCnt;
}

void DeadBodyInfo::State(StateVisitor& visit) const {
    visit("bActive", bActive);
    visit("deadBodyType", deadBodyType);
    visit("iObjectID", iObjectID);
    visit("legionType", legionType);
    visit("teamType", teamType);
    visit("position", position);
    visit("srcActor", srcActor);
    // An entry fills the times of at most one kind and the others stay 0, so the sum is the one in
    // use. For a carried stock it is 0.
    visit("startTime", actorDeadBodyParam.startTime + udDeadBodyParam.startTime);
    visit("stayTime", actorDeadBodyParam.stayTime + udDeadBodyParam.stayTime);
    visit("deadBodyCnt", carryDeadBodyParam.deadBodyCnt);
    visit("deadBodyMaxCnt", carryDeadBodyParam.deadBodyMaxCnt);
}

void BattleDeadBodyMgr::State(StateVisitor& visit) const {
    // The delay and the display object are left out; OnInit sets them up.
    visit("m_CurDeadBodyList", m_CurDeadBodyList);
}
