/*
 * Turns the refresh rows of the stage into spawn groups and, step by step, into monsters at the
 * top of the screen. FillMonsterDesc builds the groups, OnRefreshMonster finds those that are due,
 * and SpawnOneBattleActor creates each monster at a position from PickSpawnX. All groups share the
 * free columns, the upward offset and the last boss, so what one row spawns changes where the next
 * appears. OnReadyLoadBatle must set the columns before the first spawn. Random draws come from
 * the battle's own generator, so their number and order are part of the result.
 */
#include "battle/map/spawn/BattleSpawnMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/ActorDispayEventDispatcher.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/DisplayTypes.h"
#include "battle/core/PRDMgr.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/protocol/BattleCreation.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Stages.h"

namespace {

constexpr int kSideMargin = 7500;  ///< from the side of the screen to the first column
constexpr int kTopMargin = 5000;   ///< from the top of the screen to where monsters appear
constexpr int kSpawnY = 2000;
constexpr int kSpawnOffsetZ = 10;       ///< upward offset between monsters that spawn together
constexpr int kBossColumnTime = 3000;   ///< ms
constexpr int kBossWidth = 6000;        ///< on either side
constexpr int kColumnsWithoutBoss = 3;  ///< columns on each side in which no boss appears
constexpr int kMaxShift = 5000;         ///< to the side, within its column
constexpr int kShiftStep = 500;

// Elites count as bosses here, so they also get a middle column, the boss voice line and the
// distance that others keep.
bool IsBoss(const ResMobaMonsterDescExport& row) {
    return row.iMonsterLevel() == MonsterLevel::BOSS || row.iMonsterLevel() == MonsterLevel::ELITE;
}

}  // namespace

BattleSpawnMgr::BattleSpawnMgr() = default;
BattleSpawnMgr::~BattleSpawnMgr() = default;

void BattleSpawnMgr::OnInit(Battle* battle) {
    m_Battle = battle;
    m_BattleSpawnExport = std::make_shared<BattleSpawnExport>();
    m_BattleSpawnExport->OnInit(battle, this);
    const auto* setting = BattleRowOf<ResBattleSettingDescExport>(
        static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_MONSTERREFRESH_BUILD_DISTANCE));
    // Squared once, to compare with squared distances. The cast makes the product 64 bits wide: a
    // distance of 50000 gives 2500000000, too large for a 32-bit int.
    if (setting) m_MonsterRefreshBuildSqr = int64_t{setting->GetParam(0)} * setting->GetParam(0);
}

void BattleSpawnMgr::OnUnInit() {
    m_BattleSpawnExport->OnUnInit();
    for (GroupList& groups : m_CurGourpList) groups.Release();
    m_MonsterSpawnWavas.Release();
    m_SpawnPosZ = 0;
    m_LevelArr = {};
    m_GoldArr = {};
    m_Battle = nullptr;
}

void BattleSpawnMgr::OnReadyLoadBatle() {
    const BattleMap& map = *m_Battle->GetMapMgr()->m_Map;
    const int left = map.GetScreenBoundaryPos(ScreenBoundaryPosType::BOUNDARY_LEFT_TOP).x;
    const int right = map.GetScreenBoundaryPos(ScreenBoundaryPosType::BOUNDARY_RIGHT_TOP).x;
    // Eleven columns have ten gaps. With the screen from -30000 to 30000 the step is (60000 -
    // 15000) / 10 = 4500, and the columns run from -22500 to 22500.
    const int step = (right - left - 2 * kSideMargin) / (kColumns - 1);
    for (int i = 0; i < kColumns; ++i)
        m_TempPosArr[static_cast<size_t>(i)] = left + kSideMargin + i * step;
}

void BattleSpawnMgr::OnBattleCreateFinished() {
    FillMonsterDesc();
}

void BattleSpawnMgr::RestartBattle() {
    m_TempPosList.Clear();
    // Must be empty before the refill, which appends and takes each group's index from the count.
    _monsterList.Release();
    FillMonsterDesc();
}

void BattleSpawnMgr::FillMonsterDesc() {
    const BattleCreateParams* params = m_Battle->GetCreateParams();
    if (!params) return;
    std::vector<const MonsterRefreshDescExport*> rows;
    for (const MonsterRefreshDescExport* row :
         GameCoreDataMgr::Instance()->GetGameDataList<MonsterRefreshDescExport>())
        if (row->iGroupID() == params->stSceneParams.iFreshMonsterCfgGroupID) rows.push_back(row);
    // OnRefreshMonster stops at the first row that has not started, so it needs this order. The
    // stable sort keeps rows with equal start times in table order, and so the order of the random
    // draws too.
    std::ranges::stable_sort(rows, {}, &MonsterRefreshDescExport::iStartTime);

    for (const MonsterRefreshDescExport* row : rows) {
        auto group = std::make_unique<SpawnGroupInfo>();
        group->iGroupIndex = group->BatchId = _monsterList.Count();
        group->MonsterId = row->iMonsterId();
        group->teamType = BattleTeamType::RED;
        group->refreshInterval = row->iRefreshInterval();
        group->StartBirthTime = row->iStartTime();
        group->EndBirthTime = row->iEndTime();
        group->BirthCount = row->iRefreshNum();
        group->refreshType = 3;
        group->maxLiveCnt =
            m_Battle->GetRandomMger()->RandomInt(row->iMinNumLimit(), row->iMaxNumLimit());
        group->waveCnt = row->iSpawnWave();
        group->attackAdd = row->iAttackAdd();
        group->hpAdd = row->iHpAdd();
        group->goldWaveReward = row->iWaveGoldReward();
        _monsterList.Add(std::move(group));
    }
    FillWaves();
}

void BattleSpawnMgr::OnFixedUpdate(int /*elapsedTime*/) {
    if (!bStopSpawn) OnRefreshMonster();
}

/// A row's first spawn also waits for the interval, counted from 0.
void BattleSpawnMgr::OnRefreshMonster() {
    const int now = m_Battle->GetBattleAccuTime();
    for (int i = 0; i < _monsterList.Count(); ++i) {
        SpawnGroupInfo& group = *_monsterList[i];
        if (now < group.StartBirthTime) return;  // rows are sorted by start time
        if (now > group.EndBirthTime || now - group.birthTime < group.refreshInterval) continue;
        // Counts from the actual time, so a late frame delays the following spawns as well: with
        // an interval of 1000 and frames of 66 ms they come at 1056 and 2112.
        group.birthTime = now;
        // The extra monsters join the first batch only: with BirthCount 3 and extCnt 2 it has 5,
        // later ones 3.
        const int count = group.BirthCount + (group.extHasBrith ? 0 : group.extCnt);
        // The limit holds for all spawned so far, so deaths make no room: with a limit of 10 and
        // batches of 4 the row gives 4, 4, 2 and then nothing.
        for (int n = 0; n < count; ++n)
            if (group.allCnt < group.maxLiveCnt)
                SpawnOneBattleActor(group, group.iGroupIndex, false, now);
        group.extHasBrith = true;
    }
}

void BattleSpawnMgr::SpawnOneBattleActor(SpawnGroupInfo& groupInfo, int groupIndex, bool bDragon,
                                         int refreshTime) {
    if (groupInfo.curLiveCnt >= groupInfo.maxLiveCnt) {
        LogUtils::LogError("curLiveCnt>maxLiveCnt,gourp:{0}", groupIndex);
        return;
    }
    // The wave only goes up, so a late monster of an earlier wave does not announce that wave
    // again. It starts at -1, so wave 0 is announced too.
    if (groupInfo.waveCnt > m_CurBirthWave) {
        m_CurBirthWave = groupInfo.waveCnt;
        PlayTalkAudio(HeroTalkAudioType::NEW_WAVE, m_CurBirthWave);
    }
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(groupInfo.MonsterId);
    if (!row) {
        LogUtils::LogError("mobaMonsterDescisnull,id:{0}", groupInfo.MonsterId);
        return;
    }
    if (IsBoss(*row)) {
        // A boss chooses from a fresh set of columns, since its index range assumes that the list
        // still has the outer ones.
        m_TempPosList.Clear();
        PlayTalkAudio(HeroTalkAudioType::BOSS_BIRTH, m_CurBirthWave);
    }
    // Monsters with the same refresh time, also from different rows, share the columns and stack
    // upward: the first has offset 0, the third 20. A new time starts both over.
    if (refreshTime == m_LastBirthTime) {
        m_OffsetZ += kSpawnOffsetZ;
    } else {
        m_TempPosList.Clear();
        m_OffsetZ = 0;
    }
    m_LastBirthTime = refreshTime;

    const int x = PickSpawnX(IsBoss(*row));
    m_SpawnPosZ = m_Battle->GetMapMgr()->m_Map->GetScreenBoundary(ScreenBoundaryType::BOUNDARY_TOP);
    const LogicVector3 pos{x, kSpawnY, m_SpawnPosZ + m_OffsetZ - kTopMargin};
    BattleActor* actor = BattleSpawnUtils::CreateBattleActor(m_Battle, MathUtils::AngleD4ToDir(0),
                                                             groupInfo.teamType, groupInfo, pos);
    // No count has changed yet, so a failed creation does not use up the row's limit. Its column
    // and random draws stay spent.
    if (!actor) return;

    if (bDragon) groupInfo.m_LastDragonObjectId = actor->GetObjectID();
    groupInfo.lastSpawnInstID = actor->GetObjectID();
    ++groupInfo.curLiveCnt;
    ++groupInfo.allCnt;
    BattleActorAttrMgr& attributes = *actor->GetActorAttrMgr();
    if (groupInfo.attackAdd != 0)
        attributes.AttrOpeSet(ResAttrType::EN_ATTR_ATK, groupInfo.attackAdd,
                              ATTRADDTYPE::ATTRADD_BASEMUL);
    if (groupInfo.hpAdd != 0) {
        attributes.AttrOpeSet(ResAttrType::EN_ATTR_MAX_HP, groupInfo.hpAdd,
                              ATTRADDTYPE::ATTRADD_BASEMUL);
        // Health comes last, because GetHPMax must already include hpAdd; read earlier, it would
        // give the old maximum.
        attributes.AttrOpeSet(ResAttrType::EN_ATTR_HP, attributes.GetHPMax(),
                              ATTRADDTYPE::ATTRADD_BASE);
    }
    groupInfo.AddBattleActor(actor);
}

/// Returns where along the top of the screen the next monster appears: a free column, and an offset
/// within it. Draws both, in this order.
int BattleSpawnMgr::PickSpawnX(bool isBoss) {
    const int now = m_Battle->GetBattleAccuTime();
    const auto distance = [&](int x) { return std::abs(x - m_BossSpawnPosX); };
    if (m_bBossSpawn && m_BossSpawnTime + kBossColumnTime < now) m_bBossSpawn = false;
    // The list may date from before the boss, so columns near it are taken out here; a refill
    // leaves them out itself. With columns 4500 apart and the boss at 0, the columns -4500, 0 and
    // 4500 go.
    if (m_bBossSpawn) m_TempPosList.Retain([&](int x) { return distance(x) > kBossWidth; });
    if (m_TempPosList.Count() == 0)
        for (const int x : m_TempPosArr)
            if (!m_bBossSpawn || distance(x) >= kBossWidth) m_TempPosList.Add(x);
    if (m_TempPosList.Count() == 0)  // on a narrow screen a boss may cover them all
        for (const int x : m_TempPosArr) m_TempPosList.Add(x);

    RandomMgr& random = *m_Battle->GetRandomMger();
    const int last = m_TempPosList.Count() - 1;
    const int randomIndex = isBoss
                                ? random.RandomInt(kColumnsWithoutBoss, last - kColumnsWithoutBoss)
                                : random.RandomInt(0, last);
    // With all 11 columns a boss draws an index from 3 to 7. In a short list the lower bound of 3
    // can lie past the end; the cap then takes the last column.
    const int index = std::min(randomIndex, last);
    const int column = m_TempPosList[index];
    // Monsters of one moment thus get different columns until the list is used up and refilled.
    m_TempPosList.RemoveAt(index);

    // Rounds down to steps of 500: a draw of 3700 gives 3500. An inner column then moves by 3500 -
    // 2500 = 1000 to the right; the outer two move by half of it, 1750, and only inward, so that
    // they keep the side margin.
    const int shift = random.RandomInt(0, kMaxShift) / kShiftStep * kShiftStep;
    const int x = column == m_TempPosArr.front()  ? column + shift / 2
                  : column == m_TempPosArr.back() ? column - shift / 2
                                                  : column + shift - kMaxShift / 2;
    if (isBoss) {
        m_bBossSpawn = true;
        m_BossSpawnTime = now;
        m_BossSpawnPosX = x;
    }
    return x;
}

void BattleSpawnMgr::PlayTalkAudio(HeroTalkAudioType type, int wave) const {
    const BattleTeam* team = m_Battle->GetTeam(BattleCore::GetControlBattleTeamType());
    if (const BattleActor* hero = team ? team->GetHero() : nullptr)
        BattleDisplayUtils::GetActorDispayEvent().OnPlayTalkAudio(hero->GetBattleActorExport(),
                                                                  wave, type);
}

// Leaves out what OnInit sets up: the battle pointer, the export object and the squared distance.
void BattleSpawnMgr::State(StateVisitor& visit) const {
    visit("m_CurGourpList", m_CurGourpList);
    visit("_monsterList", _monsterList);
    visit("_destructibleObjectList", _destructibleObjectList);
    visit("m_MonsterSpawnWavas", m_MonsterSpawnWavas);
    visit("m_TempPosList", m_TempPosList);
    visit("m_TempPosArr", m_TempPosArr);
    visit("m_SpawnPosZ", m_SpawnPosZ);
    visit("m_CurWave", m_CurWave);
    visit("m_LastBirthTime", m_LastBirthTime);
    visit("m_OffsetZ", m_OffsetZ);
    visit("m_ExpAdd", m_ExpAdd);
    visit("m_SpawnCountAdd", m_SpawnCountAdd);
    visit("m_Exp", m_Exp);
    visit("m_Level", m_Level);
    visit("m_LevelArr", m_LevelArr);
    visit("m_GoldArr", m_GoldArr);
    visit("bStopSpawn", bStopSpawn);
    visit("m_WaveRewardGold", m_WaveRewardGold);
    visit("m_bBossSpawn", m_bBossSpawn);
    visit("m_BossSpawnTime", m_BossSpawnTime);
    visit("m_BossSpawnPosX", m_BossSpawnPosX);
    visit("m_CurBirthWave", m_CurBirthWave);
}
