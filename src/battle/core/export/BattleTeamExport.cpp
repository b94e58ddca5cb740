/*
 * Gives screens a view of one team, its groups and its team buffs, and turns their requests into
 * calls on the battle objects. Units reach the view through AddMember, which files each in a list
 * of all units, a list for its type and, where it applies, a list for its group; RemoveActor
 * undoes this. Most getters ask the team directly and fall back to a zero, null or empty result
 * once OnUnInit has dropped it. Gameplay setters such as AddGold first pass through
 * GetChangeableTeam, which blocks them where direct changes are not allowed. Some getters refill a
 * member list and return a reference to it, so the result lasts only until the next refill.
 */
#include "battle/core/export/BattleTeamExport.h"

#include <algorithm>

#include "battle/actors/BattleActor.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/TeamCreateDataParam.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/MapConfig.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/Enumerations.h"
#include "tables/battle/BattleTypes.h"

namespace {

// Returned by reference for an index outside the arrays. It lives as long as the program, so the
// reference cannot dangle.
const TList<BattleActorExport*> kNoActors;

}  // namespace

void BattleTeamExport::OnUnInit() {
    // GetMember and GetAcotrList read these lists without looking at m_Team, so they must be
    // emptied here or they would go on handing out units of a team that is gone. The two hero
    // lists need no clearing, as their getters empty them before use.
    m_BattleActorList.Clear();
    for (auto& list : m_BattleActorTypeList) list.Clear();
    for (auto& list : m_BattleActorTeamGroupList) list.Clear();
    m_Team = nullptr;
}

BattleExport* BattleTeamExport::GetBattleExport() const {
    return m_Team ? m_Team->GetBattle()->GetBattleExport().get() : nullptr;
}

// The unit's type and group must already be set, since they choose the lists. A unit with no group
// that the team cannot control, or whose Pvc group ID is 0 or more, appears in no group list.
void BattleTeamExport::AddMember(const BattleActor* actor) {
    m_BattleActorList.Add(actor->GetBattleActorExport());
    TypeList(actor).Add(actor->GetBattleActorExport());
    if (const BattleTeamGroup* group = actor->GetBattleTeamGroup()) {
        OnJoinActorToTeamGroup(group->GetBattleTeamGroupType(), actor);
    } else if (actor->GetCanTeamCtr() && actor->GetPvcGroupID() < 0) {
        // A unit that has changed sides has no group: show it in the one that the player commands.
        const BattleTeamGroupType controlledGroup = m_Team->GetTeamGroupType();
        // TEAMGROUP_MAX means that all groups are commanded at once and is not a list index, so
        // such a unit is shown in TEAMGROUP1.
        const bool all = controlledGroup == BattleTeamGroupType::TEAMGROUP_MAX;
        OnJoinActorToTeamGroup(all ? BattleTeamGroupType::TEAMGROUP1 : controlledGroup, actor);
    }
}

// Finds the type list by the unit's present type, so that must still be the one it had in
// AddMember; otherwise a stale pointer stays in the old list.
void BattleTeamExport::RemoveActor(const BattleActor* actor) {
    m_BattleActorList.Remove(actor->GetBattleActorExport());
    TypeList(actor).Remove(actor->GetBattleActorExport());
    // Stopping at the first hit is enough, because OnJoinActorToTeamGroup keeps a unit in at most
    // one group list.
    for (auto& list : m_BattleActorTeamGroupList)
        if (list.Remove(actor->GetBattleActorExport())) break;
}

// The index is not checked, unlike in GetMember: the type must be at least 0 and below
// kActorTypes.
TList<BattleActorExport*>& BattleTeamExport::TypeList(const BattleActor* actor) {
    return m_BattleActorTypeList[static_cast<int>(actor->GetActorType())];
}

void BattleTeamExport::OnJoinActorToTeamGroup(BattleTeamGroupType type, const BattleActor* actor) {
    // Removing the unit from every group first keeps it in one list at most, and makes joining the
    // same group twice harmless: it just moves within the list. The type must be a real group, as
    // it is used as an index unchecked.
    for (auto& list : m_BattleActorTeamGroupList) list.Remove(actor->GetBattleActorExport());
    m_BattleActorTeamGroupList[static_cast<int>(type)].Add(actor->GetBattleActorExport());
}

void BattleTeamExport::OnSwitchMemberTeamGroup(BattleTeamGroupType /*fromType*/,
                                               BattleTeamGroupType toType,
                                               const BattleActor* actor) {
    // The old group is not needed, since joining removes the unit from whichever list holds it.
    OnJoinActorToTeamGroup(toType, actor);
}

const TList<BattleActorExport*>& BattleTeamExport::GetMember(BattleActorType type) const {
    // The unsigned cast turns a negative value into a huge one, so a single comparison rejects
    // both ends. With 28 types, 27 is the last valid index, and -1 or 28 gives the empty list.
    const auto index = static_cast<uint32_t>(type);
    return index < kActorTypes ? m_BattleActorTypeList[index] : kNoActors;
}

const TList<BattleActorExport*>& BattleTeamExport::GetMember(BattleTeamGroupType type) const {
    const auto index = static_cast<uint32_t>(type);
    return index < kGroups ? m_BattleActorTeamGroupList[index] : kNoActors;
}

BattleActorExport* BattleTeamExport::GetControlHero() const {
    return m_Team ? BattleActorExport::Of(m_Team->GetHero()) : nullptr;
}

int BattleTeamExport::GetGold() const {
    // The team counts gold in units of 1/kGold. Integer division drops the fraction, so a team
    // just short of one whole gold shows 0.
    return m_Team ? m_Team->GetGold() / BattleTeam::kGold : 0;
}

void BattleTeamExport::AddGold(int goldNum) {
    if (BattleTeam* team = GetChangeableTeam())
        team->AddGold(goldNum, ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR);
}

int BattleTeamExport::GetGoldWithBonus(int goldNum) const {
    constexpr int kHundredPercent = 10000;
    // The bonus is in hundredths of a percent. With a bonus of 1500, 200 gold becomes 200 * 11500
    // / 10000 = 230; 3 gold becomes 3.45 and is cut to 3. The product is 64-bit because 200000 *
    // 11500 would already overflow an int.
    return m_Team ? static_cast<int>(int64_t{goldNum} * (kHundredPercent + m_Team->GetGoldAdd()) /
                                     kHundredPercent)
                  : 0;
}

// The shared gate for setters: they get null both when the team is gone and when the battle
// forbids direct changes, so one check covers both. A new setter that alters gameplay should start
// here too.
BattleTeam* BattleTeamExport::GetChangeableTeam() const {
    return m_Team && BattleExport::AllowsDirectChanges(*m_Team->GetBattle()) ? m_Team : nullptr;
}

void BattleTeamExport::AddFood(int food) {
    if (BattleTeam* team = GetChangeableTeam()) team->AddFood(food);
}

void BattleTeamExport::ChangeMaxFood(int maxFood) {
    if (BattleTeam* team = GetChangeableTeam()) team->ChangeMaxFood(maxFood);
}

void BattleTeamExport::SetGodMode(bool bGodMode) {
    if (BattleTeam* team = GetChangeableTeam()) team->EnableGMGod(bGodMode);
}

void BattleTeamExport::SetAFloorDistance(int distance) {
    if (BattleTeam* team = GetChangeableTeam())
        team->GetActorAIConfig()->SetAFloorDistance(distance);
}

void BattleTeamExport::SetGoldMineOwner(int iSpawnGroundID) {
    if (m_Team)
        m_Team->GetBattle()->GetGoldMineMgr()->SetGoldMineOwner(GetBattleTeamType(),
                                                                iSpawnGroundID);
}

void BattleTeamExport::OnMovePosition(BattleTeamGroupType teamGroupType,
                                      const LogicVector3& targetPos, bool bShowEffect) {
    BattleTeam* team = GetChangeableTeam();
    BattleTeamGroup* group = team ? team->GetBattleTeamGroup(teamGroupType) : nullptr;
    if (!group) return;
    TList<int> ids;
    // The order names units by object ID, taken from the group as it is now; units that join later
    // are not part of it. The list is local, so the command system must not keep the pointer to it
    // after the call.
    for (const BattleActor* actor : group->GetActorList()) ids.Add(actor->GetObjectID());
    team->GetBattleTeamCmdSystem()->OnCmdMove(false, targetPos, true, false,
                                              static_cast<int8_t>(teamGroupType), &ids, bShowEffect,
                                              false);
}

const TList<BattleActorExport*>& BattleTeamExport::GetControlHero(
    BattleTeamGroupType teamGroupType) {
    // Every call refills this one list, so results for two groups cannot be held side by side:
    // asking for the second overwrites the first.
    m_BattleControlHeroList.Clear();
    if (!m_Team) return m_BattleControlHeroList;
    for (const BattleActor* hero : m_Team->GetHeroList()) {
        const BattleTeamGroup* group = hero->GetBattleTeamGroup();
        // A hero without a group matches only TEAMGROUP_MAX. Dead heroes are included, so callers
        // that need a living one must check, as GetTPControlHero does.
        if (teamGroupType == BattleTeamGroupType::TEAMGROUP_MAX ||
            (group && group->GetBattleTeamGroupType() == teamGroupType))
            m_BattleControlHeroList.Add(hero->GetBattleActorExport());
    }
    return m_BattleControlHeroList;
}

const TList<BattleActorExport*>& BattleTeamExport::GetBattleHeroList() {
    m_BattleHeroList.Clear();
    if (m_Team)
        for (const BattleActor* hero : m_Team->GetHeroList())
            m_BattleHeroList.Add(hero->GetBattleActorExport());
    return m_BattleHeroList;
}

BattleActorExport* BattleTeamExport::FirstAlive(BattleActorType type) const {
    // The type lists still hold dead units, hence the check. An unknown type yields an empty list
    // and so null.
    for (BattleActorExport* actor : GetMember(type))
        if (actor->IsALive()) return actor;
    return nullptr;
}

BattleActorExport* BattleTeamExport::GetBaseActor() const {
    return FirstAlive(BattleActorType::BASE);
}

BattleActorExport* BattleTeamExport::GetTPControlHero(BattleTeamGroupType teamGroupType) {
    // This refills the list behind GetControlHero, so a reference that a caller got from it
    // earlier changes its contents here.
    for (BattleActorExport* hero : GetControlHero(teamGroupType))
        if (hero->IsALive()) return hero;
    for (BattleActorExport* soldier : GetMember(BattleActorType::DOGFACE)) {
        // Soldiers come from the type list, which spans all groups, so the group is compared here.
        // One without a group is skipped, even for TEAMGROUP_MAX.
        const BattleTeamGroupExport* group = soldier->GetBattleTeamGroupExport();
        if (soldier->IsALive() && group &&
            (teamGroupType == BattleTeamGroupType::TEAMGROUP_MAX ||
             group->GetBattleTeamGroupType() == teamGroupType))
            return soldier;
    }
    return nullptr;
}

BattleActorExport* BattleTeamExport::GetRecoverPoint() const {
    return m_Team ? BattleActorExport::Of(m_Team->GetRecoverPoint()) : nullptr;
}

bool BattleTeamExport::IsCanRecover() const {
    FullBattleActor* point = m_Team ? AsFullActor(m_Team->GetRecoverPoint()) : nullptr;
    const MobaSkill* skill = point ? point->GetSkillByID(point->GetRecoverPointSkillID()) : nullptr;
    // A skill here implies a point, and a point implies a team, so the code below can use both
    // unchecked.
    if (!skill || skill->IsInCDing()) return false;
    for (const auto type : {BattleActorType::DOGFACE, BattleActorType::HERO})
        for (const BattleActor* actor : m_Team->GetMember(type))
            if (actor->IsALive() &&
                BattleUtils::GetBattleActorDistance(point, actor) <= point->GetRecoverDistance())
                return true;
    return false;
}

const TList<int>& BattleTeamExport::GetCarryAvaliableHeros() const {
    // Static, so that the returned reference stays valid after the call.
    static const TList<int> none;
    return m_Team ? m_Team->GetCarryAvaliableHeros() : none;
}

bool BattleTeamExport::IsCarryAvaliableHero(int resId) const {
    return m_Team && m_Team->IsCarryAvaliableHero(resId);
}

void BattleTeamExport::GetCardIDList(TList<int>& out_cards) const {
    // Checked before clearing, so the caller's list also keeps its contents when the team has no
    // creation data.
    if (!m_Team || !m_Team->GetCreateDataParam()) return;
    out_cards.Clear();
    for (const CardParams& card : m_Team->GetCreateDataParam()->cardParams)
        out_cards.Add(card.iCardId);
}

void BattleTeamExport::GetCardParamsList(TList<CardParams>& outCardParams) const {
    if (!m_Team || !m_Team->GetCreateDataParam()) return;
    outCardParams.Clear();
    for (const CardParams& card : m_Team->GetCreateDataParam()->cardParams) outCardParams.Add(card);
}

const MapPlayerConfig* BattleTeamExport::GetMapPlayerConfig() const {
    const MobaPvpConfig* map = m_Team ? m_Team->GetBattle()->GetMobaPvpConfig() : nullptr;
    const int index = GetSpawnIndex();
    // The spawn index picks the player's entry on the map. With 2 entries, 0 and 1 are valid,
    // while -1 or 2 gives null, and both camera getters then return a default vector. std::ssize
    // is signed, so the comparison with an int stays signed.
    const bool isValid = map && index >= 0 && index < std::ssize(map->astPlayerConfigs);
    return isValid ? &map->astPlayerConfigs[index] : nullptr;
}

LogicVector3 BattleTeamExport::GetInitCameraPos() const {
    const MapPlayerConfig* config = GetMapPlayerConfig();
    if (!config) return {};
    return {config->stInitCameraPos.X, config->stInitCameraPos.Y, config->stInitCameraPos.Z};
}

LogicVector3 BattleTeamExport::GetCameraReturnPos() const {
    const MapPlayerConfig* config = GetMapPlayerConfig();
    if (!config) return {};
    return {config->stCameraReturnPos.X, config->stCameraReturnPos.Y, config->stCameraReturnPos.Z};
}

int BattleTeamExport::GetTeamRuneAttr(ResTeamRuneAttrType type) const {
    return m_Team ? m_Team->GetTeamRuneMgr()->GetTeamRuneAttr(type) : 0;
}

const RuneAttrOp* BattleTeamExport::GetDogfaceRuneAttr(int type) const {
    return m_Team ? m_Team->GetTeamRuneMgr()->GetDogfaceRuneAttr(type) : nullptr;
}

int BattleTeamExport::GetLeginMinScore() const {
    // Also the result when there is no team. Scores of 1200 and 900 give 900, but a score above
    // the starting value never shows.
    int minScore = 1000000;
    if (m_Team)
        for (const BattleTeam* team : m_Team->GetBattleLegion()->GetTeamList())
            minScore = std::min(minScore, team->GetRankScore());
    return minScore;
}

RepaireCostType BattleTeamExport::GetCurRepaireCostType() const {
    using enum RepaireCostType;
    if (!m_Team) return LowRepaireCost;
    const int middle = m_Team->GetMidRepaireCostFood(), high = m_Team->GetHighRepaireCostFood();
    // Low is also the answer when the two thresholds are not in rising order, as there is then no
    // middle band.
    if (middle >= high || m_Team->GetFood() <= middle) return LowRepaireCost;
    const bool isCheaper = m_Team->GetRepaireCostExtType() == RepaireCostExtType::DOWN_ONE;
    // Thresholds count as part of the band below. With 50 and 100, food of 50 is low, 51 to 100 is
    // middle, and 101 is high. DOWN_ONE lowers the result by one step, so 101 becomes middle and
    // 80 becomes low.
    if (m_Team->GetFood() > high) return isCheaper ? MiddleRepaireCost : HighRepaireCost;
    return isCheaper ? LowRepaireCost : MiddleRepaireCost;
}

int BattleTeamExport::GetAddGoldIntervalTime() const {
    const BattleActorExport* mine = FirstAlive(BattleActorType::GOLDMINE);
    // The first living mine speaks for all of them, and 0 means that none is alive. The converted
    // actor is used unchecked, so units of type GOLDMINE must be full actors.
    return mine ? AsFullActor(mine->GetBattleActor())->GetAddGoldIntervalTime() : 0;
}

BattleActorExport* BattleTeamExport::GetLegionAliveBase() const {
    return m_Team ? BattleActorExport::Of(m_Team->GetLegionAliveBase()) : nullptr;
}

BattleTeamGroupExport* BattleTeamExport::GetBattleTeamGroupExport(
    BattleTeamGroupType teamGroupType) const {
    const BattleTeamGroup* group = m_Team ? m_Team->GetBattleTeamGroup(teamGroupType) : nullptr;
    return group ? group->GetBattleTeamGroupExport() : nullptr;
}

BattleTeamBuffStorageExport* BattleTeamExport::GetBattleTeamBuffStorageExport() const {
    const BattleTeamBuffStorage* storage = m_Team ? m_Team->GetBattleTeamBuffStorage() : nullptr;
    return storage ? storage->GetBattleTeamBuffStorageExport() : nullptr;
}

// The third argument is pasted after `m_Team->`, so it can be a chain of calls and can name m_Team
// again, as the dogface kill count does. The cast lets a getter return another type than the
// team's own, and Type{} gives 0, false or an empty string without a team. Objects inside a chain
// are not checked for null.
#define FORWARD(Type, Name, value)                                 \
    Type BattleTeamExport::Name() const {                          \
        return m_Team ? static_cast<Type>(m_Team->value) : Type{}; \
    }
// the player
FORWARD(bool, IsPlayer, IsPlayer())
FORWARD(int, GetPlayerID, GetPlayerID())
FORWARD(std::string, GetPlayerName, GetPlayerName())
FORWARD(int, GetPlayerHeadIcon, GetPlayerHeadIcon())
FORWARD(RaceType, GetRaceType, GetRaceType())
FORWARD(int, GetRankScore, GetRankScore())
FORWARD(int, GetRankType, GetRankType())
FORWARD(int, GetTeamPlayerGuideScoreType, GetPlayerGuideScoreType())
FORWARD(bool, IsControlTeam, IsContorlTeam())
FORWARD(bool, IsControlPlayerLegion, IsControlPlayerLegion())
FORWARD(int, GetSpawnIndex, GetSpawnIndex())
FORWARD(int, GetCameraType, GetCameraTeamType())
// its units
FORWARD(bool, IsAnyBaseAlive, IsAnyBaseAlive())
// loadout and settings
FORWARD(SkillRCastMode, GetSkillRCastMode, GetSkillRCastMode())
FORWARD(bool, IsHeroAutoSkill, GetActorAIConfig()->GetAutoSkill())
FORWARD(bool, IsGodMode, IsEnableGMGod())
// resources and kills
FORWARD(int, GetWood, GetCopper())
FORWARD(int, GetFood, GetFood())
FORWARD(int, GetMaxFood, GetMaxFood())
FORWARD(int, GetBaseTechLevel, GetBaseTechLevel())
FORWARD(int, GetKillHeroCntRecord, GetTeamBlackboard()->GetTotalKillHeroCnt())
FORWARD(int, GetContinueKillGogfaceCnt, GetTeamBlackboard()->GetContinueKillDogfaceCnt())
FORWARD(int, GetKillDogfaceCntRecord,
        GetBattle()->GetBattleStatisticsMgr()->GetKillDogfaceCnt(m_Team->GetTeamType()))
#undef FORWARD

BattleTeamType BattleTeamExport::GetBattleTeamType() const {
    return m_Team ? m_Team->GetTeamType() : BattleTeamType{};
}

LegionType BattleTeamExport::GetLegionType() const {
    return m_Team ? m_Team->GetLegionType() : LegionType{};
}

// --- one group ---

BattleTeamGroupType BattleTeamGroupExport::GetBattleTeamGroupType() const {
    // TEAMGROUP_MAX stands for no group here, whereas GetControlHero takes it to mean all groups;
    // do not pass this result on without checking.
    return m_Owner ? m_Owner->GetBattleTeamGroupType() : BattleTeamGroupType::TEAMGROUP_MAX;
}

// GetActorNum calls this as well, so even asking for the count refills the list that an earlier
// caller may still be reading.
const TList<BattleActorExport*>& BattleTeamGroupExport::GetActorList() {
    m_BattleActorList.Clear();
    if (m_Owner)
        for (const BattleActor* actor : m_Owner->GetActorList())
            if (actor->IsALive()) m_BattleActorList.Add(actor->GetBattleActorExport());
    return m_BattleActorList;
}

void BattleTeamGroupExport::GetActorList(TList<BattleActorExport*>& ret) const {
    if (!m_Owner) return;
    // Dead heroes are kept here but not in the other overload. For a living soldier, a dead
    // soldier and a dead hero, this adds two units, while the other returns one.
    for (const BattleActor* actor : m_Owner->GetActorList())
        if (actor->IsALive() || actor->IsHero()) ret.Add(actor->GetBattleActorExport());
}

#define FORWARD_POSITION(Name)                             \
    LogicVector3 BattleTeamGroupExport::Name() const {     \
        return m_Owner ? m_Owner->Name() : LogicVector3(); \
    }
FORWARD_POSITION(GetAVGPosition)
FORWARD_POSITION(GetAVGPositionGround)
FORWARD_POSITION(GetAVGPositionAir)
FORWARD_POSITION(GetAssemblyPos)
#undef FORWARD_POSITION

bool BattleTeamGroupExport::IsTeamGroupEmpty() const {
    // A missing group counts as empty, so callers need no separate check.
    return !m_Owner || m_Owner->IsTeamGroupEmpty();
}

bool BattleTeamGroupExport::IsSetAssemblyPos() const {
    return m_Owner && m_Owner->IsSetAssemblyPos();
}

void BattleTeamGroupExport::ClearTeamGroupCmd() {
    if (m_Owner) m_Owner->ClearTeamGroupArmInfo();
}

void BattleTeamGroupExport::SetCtrlTeamGroup(bool bCtrlTeamGroup, bool bAllOp) {
    if (m_Owner && BattleExport::AllowsDirectChanges(*m_Owner->GetBattle()))
        m_Owner->SetCtrlTeamGroup(bCtrlTeamGroup, bAllOp);
}

// --- buffs of the whole team ---

bool BattleTeamBuffStorageExport::IsContainBuff(int buffId) const {
    return m_Storage && m_Storage->IsHaveBattleTeamBuffByBuffID(buffId);
}

void BattleTeamBuffStorageExport::AddTeamBuff(int buffId, int stack,
                                              BattleTeamBuffTargetType battleTeamBuffTargetType,
                                              int delayTime) {
    if (m_Storage) m_Storage->AddTeamBuff(buffId, stack, battleTeamBuffTargetType, delayTime);
}

bool BattleTeamBuffStorageExport::GetBuffTimeInfo(int buffId, int& remainTime,
                                                  int& continueTime) const {
    if (!m_Storage) return false;
    // Generic because list entries and the building damage buff are different types that share
    // these two time fields. It returns true so that callers can end with it.
    const auto setTimes = [&](const auto& buff) {
        // A buff started at 1000 that lasts 5000 has 2000 left at battle time 4000. Nothing is
        // clamped: past its end, a buff that is still listed gives a negative value.
        remainTime =
            buff.m_StartTime + buff.m_BuffTime - m_BattleTeam->GetBattle()->GetBattleAccuTime();
        continueTime = buff.m_BuffTime;
        return true;
    };
    // The ordinary list wins when both places hold the ID.
    for (const auto& buff : m_Storage->GetBattleTeamBuffList())
        if (buff->m_BuffId == buffId) return setTimes(*buff);
    // The building damage buff is kept outside the list and carries two buff IDs; either one finds
    // it, but only while it is active.
    const BuildDamageBuff& buff = m_Storage->GetBuildDamageBuff();
    return buff.m_bActive && (buff.m_BuffId1 == buffId || buff.m_BuffId2 == buffId) &&
           setTimes(buff);
}
