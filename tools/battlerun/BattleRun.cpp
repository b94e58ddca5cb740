/*
 * Drives one battle frame by frame, either fought by the computer-controlled player or replayed
 * from a recording. Both constructors end in Begin, which sets up the core and adds the battle.
 * During a frame the battle reports dropped gold and level-ups through the display events, which
 * only note them; Step acts on these notes once the frame is done. Outcome and Skills read the
 * state without changing it. The current battle and the receiver of events are static, so only one
 * run can exist at a time.
 */
#include "battlerun/BattleRun.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/PRDMgr.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/BattleCreation.h"
#include "battlerun/Shopper.h"
#include "tables/Enumerations.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"

namespace {

constexpr int kGold = BattleTeam::kGold;
constexpr int kFrame = BattleClock::m_PFrameDelayTime * 1000;  // microseconds

/// Caches the latest map: consecutive battles mostly use the same one, and none changes it.
std::shared_ptr<const MobaPvpConfig> LoadMap(int sceneID, const std::string& path) {
    // A failed load leaves the map null and is tried again on the next call. Replacing the cached
    // map does not free one that a run still shares.
    static std::string cachedPath;
    static std::shared_ptr<const MobaPvpConfig> map;
    if (!map || cachedPath != path)
        map = PVPMobaConfigSerializer::GetMobaPvpConfigByID(sceneID, path);
    cachedPath = path;
    return map;
}

}  // namespace

// The shopper's random numbers start from the seed of the record, so a random shopping spree can
// be repeated.
BattleRun::BattleRun(const BattleCreateParams& record, Shopping shopping)
    : m_Core(std::make_unique<LocalBattleCore>()),
      m_Shopping(shopping),
      m_Random(static_cast<unsigned>(record.iRandSeed)) {
    Begin(record);
}

BattleRun::BattleRun(const std::string& recording)
    : m_Recorded(std::make_unique<BattleCreateParams>()) {
    auto replayer = std::make_unique<PVPBattleReplayer>();
    // On failure m_Core stays null and there is no battle. Step and Digest need the core, so
    // IsReady has to be asked first.
    if (!replayer->OnInit(recording, *m_Recorded)) return;
    m_Core = std::make_unique<ReplaysBattleCore>(std::move(replayer));
    Begin(*m_Recorded);
}

void BattleRun::Begin(const BattleCreateParams& record) {
    const int sceneID = record.stSceneParams.iSceneID;
    if (const auto* scene = RowOf<ResMobaSceneDescExport>(sceneID))
        m_Map = LoadMap(sceneID, scene->GetSpawnPath());
    // Register this object before the battle is created, so that no early event is missed.
    BattleDisplayUtils::Register(nullptr, this);
    BattleCore::SetControlBattleTeam(1, BattleTeamType::BLUE, LegionType::LEGION_JUSTICE, false,
                                     false);
    m_Core->OnInit();
    // Returning early leaves the core without a battle, which is what IsReady detects. m_Core
    // itself still exists then and is shut down by the destructor.
    if (!m_Map) return;
    auto battle = m_Recorded
                      ? BattleCreateUtils::CreatePVPBattle(m_Map.get(), record, true, false, {})
                      : BattleCreateUtils::CreatePVCBattle(m_Map.get(), record);
    // A damaged recording may lack a team.
    if (!battle || !battle->GetTeam(BattleTeamType::BLUE) || !battle->GetTeam(BattleTeamType::RED))
        return;
    m_Core->AddBattle(std::move(battle));
    m_Core->OnStart();
}

BattleRun::~BattleRun() {
    // The core shuts down while this object is still registered, as it may still send events.
    if (m_Core) m_Core->OnUnInit();
    BattleDisplayUtils::Register(nullptr, nullptr);
}

// The order matters: enemies are counted in the state that the frame left, and the gold it dropped
// is in the purse before the shop opens. A replay skips both actions, because its orders come from
// the recording.
bool BattleRun::Step() {
    m_Core->OnFixedUpdate({.fixedStep = kFrame});
    CountEnemyFrames();
    if (!m_Recorded) {
        PickUp();
        // The exchange clears the flag, so several level-ups within one frame lead to a single
        // visit.
        if (std::exchange(m_IsShopOpen, false)) VisitShop();
    }
    return !m_Core->IsFinished();
}

void BattleRun::DropGold(int goldCount, const LogicVector3& /*pos*/) {
    m_DroppedGold += goldCount;
}

void BattleRun::OnBattleLevelUp(int /*level*/) {
    m_IsShopOpen = true;
}

BattleTeam* BattleRun::Team() const {
    return GetBattle().GetTeam(BattleTeamType::BLUE);
}

void BattleRun::CountEnemyFrames() {
    constexpr int kMiddle = 11'000;  // between the surf and the wall
    bool isBeachEmpty = true, isEnemyNear = false;
    for (const BattleActor* enemy :
         GetBattle().GetTeam(BattleTeamType::RED)->GetMember(BattleActorType::DOGFACE)) {
        if (!enemy->IsALive()) continue;
        isBeachEmpty = false;
        isEnemyNear |= enemy->GetPosition().z < kMiddle;
    }
    m_FramesWithEnemyNear += isEnemyNear;
    // The current gap is recorded only when an enemy appears. After 40 empty frames, the first
    // frame with an enemy compares 40 with the maximum and resets the counter. A gap that lasts
    // until the end of the battle is therefore not included.
    if (!isBeachEmpty)
        m_MaxFramesWithoutEnemy =
            std::max(m_MaxFramesWithoutEnemy, std::exchange(m_FramesWithoutEnemy, 0));
    m_FramesWithoutEnemy += isBeachEmpty;
}

void BattleRun::PickUp() {
    if (m_DroppedGold > 0)
        Team()->AddGold(m_DroppedGold, ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR);
    m_DroppedGold = 0;
}

void BattleRun::VisitShop() {
    BattleTeam& team = *Team();
    // Wave reward and interest are both added before the Shopper looks at the purse, so they can
    // be spent in this visit.
    auto& shop = *team.GetHero()->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    team.AddGold(GetBattle().GetBattleSpawnMgr()->GetWaveRewardGold(),
                 ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR);
    // Interest comes in the finer unit of GetGold, while AddGold takes whole gold.
    team.AddGold(shop.GetInterestGold() / kGold, ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR);
    Shopper shopper(team, shop);
    if (m_Shopping == Shopping::Random) shopper.BuyAtRandom(m_Random);
    if (m_Shopping == Shopping::Sensible) shopper.BuySensibly();
    // This also ends a visit in which nothing is bought, as with Shopping::Close.
    shop.BuyFinish();
}

BattleRun::Result BattleRun::Outcome() const {
    const Battle& battle = GetBattle();
    const BattleActor* wall = Team()->GetBase();
    MOBA::StateHash hash;
    battle.State(hash);
    return {.result = battle.GetBattleRusult(),
            .frame = battle.GetCurrentFrame(),
            .wallHealth = wall ? wall->GetActorAttrMgr()->GetHP() : 0,
            .wallHealthMax = wall ? wall->GetActorAttrMgr()->GetHPMax() : 0,
            .kills = battle.GetBattleSpawnMgr()->GetTotleWaveDeadCnt(),
            .gold = Team()->GetGold() / kGold,
            .randomDraws = MOBA::PRDMgr::CurRdCnt,
            .maxFramesWithoutEnemy = m_MaxFramesWithoutEnemy,
            .framesWithEnemyNear = m_FramesWithEnemyNear,
            .hash = hash.Value()};
}

std::vector<BattleRun::Skill> BattleRun::Skills() const {
    constexpr int kSecond = 1000;
    const BattleActor& keeper = *Team()->GetHero();
    const auto& shop = *keeper.GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    TList<int> learned;
    shop.GetLearnSkillAuto(learned, true);
    std::vector<Skill> skills;
    for (const int skill : learned) {
        const auto* row = RowOf<ResSkillDisplayDescExport>(skill);
        const int learnTime = shop.GetLearnAutoSkilRecord(skill).skillLearnTime;
        // Times are in milliseconds. A skill learned at 20,000 and read at 65,500 has been in use
        // for 45 whole seconds, so 9000 damage gives 200 per second. The minimum of one second
        // below avoids a division by zero for a skill just learned.
        const int seconds = (GetBattle().GetBattleAccuTime() - learnTime) / kSecond;
        const int64_t damage = keeper.GetActorBlackboard()->GetSkillDpsRecord(skill);
        skills.push_back({row ? row->m_szName_EN : std::to_string(skill),
                          static_cast<int>(damage / std::max(seconds, 1))});
    }
    return skills;
}
