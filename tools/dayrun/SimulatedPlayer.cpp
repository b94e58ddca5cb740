/*
 * Plays the game day by day against the server's own handlers, in the same process. PlayDay sets
 * the clock and calls Play, which claims, buys and upgrades through Prepare and then fights until
 * the server refuses a start. Actions are sent as client messages, and a refusal is the normal end
 * of many loops. Battles are really fought, from a record built out of the player's data, and
 * their results are reported to the server. The handlers work on m_Player, which the decisions
 * here read again after each request.
 */
#include "dayrun/SimulatedPlayer.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "battle/protocol/BattleCreation.h"
#include "battlerun/StageRecord.h"
#include "engine_core/Clock.h"
#include "net_link/ClientSocket.h"
#include "net_messages/Cards.h"
#include "net_messages/Equipment.h"
#include "net_messages/Heroes.h"
#include "net_messages/Login.h"
#include "net_messages/Shop.h"
#include "net_messages/Social.h"
#include "net_messages/Stage.h"
#include "net_messages/Tasks.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/Gems.h"
#include "standin-server/Payment.h"
#include "standin-server/Server.h"
#include "standin-server/handlers/Stages.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Items.h"
#include "tables/growth/Relics.h"
#include "tables/growth/Shop.h"
#include "tables/growth/SkillUpgrades.h"
#include "tables/lobby/Abyss.h"

using namespace proto;
using namespace proto::client;
using namespace proto::server;
using enum MobaResDBMeta::ResSystemType;
using Items = Ids::Items;

namespace {

constexpr int kMain = standin::kMain, kAbyss = standin::kAbyss;
constexpr int kStormCoat = 9002, kCoral = 9012;

template <class Row>
auto RowsOf() {
    return GameDataMgr::Instance()->GetGameDataList<Row>();
}

void SetClock(int day, int hour) {
    constexpr int kMonday = 19'681;  // 20 November 2023, in days since 1970
    // Day 1 is the Monday itself, so day 8 is a Monday again, in step with the seven-day sign-in
    // in ClaimRewards.
    engine::Clock::SetUnixTime(standin::StartOfDay(kMonday + day - 1) + hour * standin::kHour);
}

}  // namespace

template <class Reply, class Request>
std::optional<Reply> SimulatedPlayer::SendRequest(const Request& request) {
    const auto& handlers = standin::RequestHandlers();
    // Each request type sent from this class must have a handler in this list, as the result is
    // used directly.
    const auto handler = std::ranges::find_if(
        handlers, [](const auto& candidate) { return candidate.Request().id == Request::Info.id; });
    std::string bytes;
    Encode(request, bytes);
    // A reply left over from an earlier request could otherwise be taken for this one's.
    m_Player.unsent.clear();
    handler->Respond(m_Player, bytes, "");
    for (const CSPbMsgHead& message : m_Player.unsent) {
        // The handler may leave several messages. The first of the wanted type that can be decoded
        // counts, and the others are skipped. Each attempt starts with a fresh reply, so a failed
        // decoding leaves nothing behind.
        Reply reply;
        if (message.MsgID != Reply::Info.id || !Decode(message.Data, reply)) continue;
        // Only some replies have the field ok, so this is decided at compile time. For the others,
        // the arrival of the reply counts as consent.
        if constexpr (requires { reply.ok; })
            if (!reply.ok) return std::nullopt;
        return reply;
    }
    return std::nullopt;
}

SimulatedPlayer::SimulatedPlayer(standin::Server& server, Habit habit, int seed)
    : m_Player(server, nullptr), m_Habit(habit), m_Seed(seed) {
    SetClock(1, 0);  // otherwise the first day would count as the second
    C2sCreatePlayerReq request;
    // The seed is part of the ID, so players with different seeds have different accounts.
    request.OpenID = request.Name = "Keeper" + std::to_string(seed);
    SendRequest<S2cLoginRsp>(request);
}

int SimulatedPlayer::ItemCount(int item) const {
    const auto* row = RowOf<ResSystemItemDescExport>(item);
    // An item that stands for a currency is counted in the wallet, any other in the bag. The
    // lookup can add a missing entry, even in this const method, which is why m_Player is mutable.
    const int money = row->iItemRelationID();
    return money ? standin::FindOrAdd(m_Player.data.wallet, &MoneyData::money_type, money).num
                 : standin::FindOrAdd(m_Player.data.items, &ItemData::tid, item).num;
}

int SimulatedPlayer::SweepableFloors() const {
    // The highest unlocked floor is the one still to be won: with floor 5 unlocked, 4 can be
    // swept. The maximum keeps a player without any floor at 0.
    return std::max(standin::StagesOf(m_Player, kAbyss).unlock_max_level_id - 1, 0);
}

int SimulatedPlayer::TotalGearLevel() const {
    int levels = 0;
    // The last two digits of a piece's ID are its level: an ID that ends in 07 adds 7.
    for (const EquipInfo& piece : m_Player.data.equip) levels += piece.equip_id % 100;
    return levels;
}

int SimulatedPlayer::HighestWonStage() const {
    return standin::HighestWonStage(m_Player.data);
}

bool SimulatedPlayer::IsOpen(MobaResDBMeta::ResSystemType system) const {
    const auto* row = RowOf<ResGuideUnLockSystemDescExport>(static_cast<int>(system));
    // A system without a row has no condition and is open. Otherwise both the stage won and the
    // player's level must suffice.
    return !row || (row->chUnLockPassLevel() <= HighestWonStage() &&
                    row->chUnLockPlayerLevel() <= m_Player.data.level);
}

/// Three failed tries at a new night: after each, the game has hinted at upgrades of coat and wall.
bool SimulatedPlayer::IsStuck() const {
    constexpr int kFailuresUntilStuck = 3;
    // A win sets the night's day, so a player stops being stuck as soon as he wins the night in
    // question.
    return std::ranges::any_of(m_Nights, [](const auto& night) {
        return !night.second.day && night.second.failed >= kFailuresUntilStuck;
    });
}

// --- a day ---

void SimulatedPlayer::PlayDay(int day) {
    // RecordResult and the sign-in in ClaimRewards read this day, so it is set before any play.
    m_Day = day;
    for (const int hour : {8, 20}) {
        if (hour < 12 && m_Habit == Habit::Careless) continue;
        // Must precede Play, which begins by crediting the time that has passed.
        SetClock(day, hour);
        Play();
    }
}

/// After a failed try at a new night, plays an old one for its rewards.
void SimulatedPlayer::Play() {
    standin::ApplyElapsedTime(m_Player);
    // Any recharge on record rules out another card.
    if (m_Habit == Habit::Paying && m_Player.data.total_recharge == 0 &&
        IsOpen(SYSTEMTYPE_MONTHCARD))
        BuyCard();
    // Upgrades come before the first battle, so that the rewards waiting since the last session
    // already count in it.
    Prepare();
    if (m_Habit != Habit::Careless) PlayAbyss();
    for (bool hasFailed = false;;) {
        const int next = standin::StagesOf(m_Player, kMain).unlock_max_level_id;
        // With stage 4 won and 5 unlocked, he tries 5. A win moves him on to 6, but after a loss
        // he replays 4 for the rest of the session. When no stage beyond the last win is unlocked,
        // he replays that one, too.
        const bool isNew = next > HighestWonStage() && !hasFailed;
        const auto isWon = Fight(kMain, isNew ? next : HighestWonStage());
        standin::ApplyElapsedTime(m_Player);  // used oil begins to refill
        // An empty result means that the battle was refused; a lost one holds false and goes on.
        if (!isWon) return;                   // no oil
        hasFailed |= isNew && !*isWon;
        // Spends the rewards of this battle before the next one.
        Prepare();
    }
}

/// Buys the larger monthly card.
void SimulatedPlayer::BuyCard() {
    constexpr int32_t kSuperCard = 1201;
    standin::DeliverPurchase(m_Player, kSuperCard);
}

// Rewards are claimed first because the purchases and upgrades after them spend what they bring.
// Gear and gems come last, and for every habit.
void SimulatedPlayer::Prepare() {
    ClaimRewards();
    if (m_Habit != Habit::Careless) SpinWheel();
    BuyOffers();
    if (m_Habit != Habit::Careless) {
        UpgradeAll();
    } else {
        if (IsOpen(SYSTEMTYPE_SKILL)) UpgradeSkills();
        if (IsStuck()) UpgradeWall();
    }
    if (!IsOpen(SYSTEMTYPE_EQUIP)) return;
    // UpgradeAll leaves out the gear because this one request covers all pieces.
    TryRequest<S2cEquipUpOfAllResp>(C2sEquipUpOfAllReq());
    SetGems();
}

// --- rewards ---

void SimulatedPlayer::ClaimRewards() {
    C2sViewMailReq letters;
    letters.cnt = 100;
    if (const auto all = SendRequest<S2cViewMailRsp>(letters)) {
        C2sOneKeyFetchMailReq open;
        // Only letters whose contents are still waiting are opened.
        for (const MailData& letter : all->mails)
            if (!letter.is_taken) open.mail_list.push_back(letter.id);
        TryRequest<S2cOneKeyFetchMailRsp>(open);
    }
    // Asks for the boxes of all nights won, each time. A refusal changes nothing here, so no
    // record is kept of those already taken.
    for (int night = 1; night <= HighestWonStage(); ++night) {
        C2sZelvoRequestLevelRewardReq boxes;
        boxes.reward_level_id = night;
        TryRequest<S2cZelvoRequestLevelRewardResp>(boxes);
    }
    if (IsOpen(SYSTEMTYPE_ACTIVITY)) {
        C2sFetchSevenDayPlanAward signIn;
        // Counts from 1 to 7 and starts again: day 7 gives 7, day 8 gives 1.
        signIn.plan_index = (m_Day - 1) % 7 + 1;
        TryRequest<S2cFetchSevenDayPlanAwardRsp>(signIn);
    }
    if (IsOpen(SYSTEMTYPE_CASTER_ABYSS))
        TryRequest<S2cGetAbyssHangupAwardRsp>(C2sGetAbyssHangupAwardReq());
    ClaimTasks();
}

void SimulatedPlayer::ClaimTasks() {
    // Loops over a copy, since claiming a task can change the list of accepted ones.
    if (IsOpen(SYSTEMTYPE_DAYTASK))
        for (const Quest& task : std::vector(m_Player.data.quest.Mutable().accepted)) {
            C2sCommitQuest claim;
            claim.tid = task.tid;
            TryRequest<S2cCommitQuestRsp>(claim);
        }
    // Each activity is paired with the system that must be open before its rewards are claimed.
    const std::pair<int, MobaResDBMeta::ResSystemType> activities[] = {
        {1, SYSTEMTYPE_OPSERVERACTIVITY}, {2, SYSTEMTYPE_ZHUANPAN}, {3, SYSTEMTYPE_ZHUANPAN},
        {4, SYSTEMTYPE_ACTIVITY},         {5, SYSTEMTYPE_ACTIVITY}, {6, SYSTEMTYPE_ACTIVITY}};
    for (const auto& [activity, system] : activities) {
        C2sTakeActivityQuestRewardByAidReq claim;
        claim.aid = activity;
        if (IsOpen(system)) TryRequest<S2cTakeActivityQuestRewardByAidRsp>(claim);
    }
    for (int pass = 0; pass < 3 && IsOpen(SYSTEMTYPE_PASSCARD); ++pass) {
        C2sPassCardOneKeyAwardsReq claim;
        claim.type = pass;
        TryRequest<S2cPassCardOneKeyAwardsRsp>(claim);
    }
}

void SimulatedPlayer::SpinWheel() {
    C2sStartActiveWheelReq spin;
    spin.times = 1;
    // Spins once per request until the server refuses. The loop needs no body because the request
    // is in the condition.
    while (IsOpen(SYSTEMTYPE_ZHUANPAN) && TryRequest<S2cStartActiveWheelRsp>(spin)) {
    }
}

/// Buys each wanted offer of the shop as often as possible.
void SimulatedPlayer::BuyOffers() {
    if (!IsOpen(SYSTEMTYPE_SHOP)) return;
    for (const auto* offer : RowsOf<ResShopDescExport>())
        for (const auto& way : offer->m_BuyWays) {
            C2sBuyShopItemReq purchase;
            purchase.id = offer->iID();
            purchase.count = 1;
            purchase.money_type = way.chMoneyType();
            // Asked again before each purchase, since the last one may have changed the stock or
            // the pearls on which the decision rests.
            while (ShouldBuy(*offer, way.chMoneyType()) &&
                   TryRequest<S2cBuyShopItemRsp>(purchase)) {
            }
        }
}

/// Careless players only open boxes, as long as they have keys. Others also take free offers and
/// packs, which are worth their pearls, and buy boxes while they have more pearls than any pack
/// costs. They spend charts, and gold once all gear is at its highest level, on items that they
/// have few of.
bool SimulatedPlayer::ShouldBuy(const ResShopDescExport& offer, int money) const {
    using enum MobaResDBMeta::MoneyType;
    using enum MobaResDBMeta::ShopSheet;
    constexpr int kMaxGearLevel = 120, kMinStock = 10, kMaxPackPrice = 560;
    const int sheet = offer.chSheet();
    // Offers that belong to the wheel wait until it is open, whatever they cost.
    const bool isWheelOffer = SHOPSHEET_ZHUANPANEXCHANGE == sheet ||
                              SHOPSHEET_ZHUANPANGIFT == sheet || SHOPSHEET_ZHUANPANCOIN == sheet;
    if (isWheelOffer && !IsOpen(SYSTEMTYPE_ZHUANPAN)) return false;
    switch (MobaResDBMeta::MoneyType{money}) {
        case MONEYTYPE_RAREKEY:
        case MONEYTYPE_PREFECTKEY:
        case MONEYTYPE_COLLECTIONKEY:
            return true;
        case MONEYTYPE_FREE:
            return m_Habit != Habit::Careless;
        case MONEYTYPE_DIAMOND:
            // The price limit applies to boxes only: at 560 pearls none is bought, at 561 one is.
            // Packs are bought at any balance that the server accepts.
            return m_Habit != Habit::Careless &&
                   (SHOPSHEET_LEVELGIFT == sheet || SHOPSHEET_GIFT_DAY == sheet ||
                    SHOPSHEET_GIFT_WEEK == sheet || SHOPSHEET_GIFT_MONTH == sheet ||
                    (SHOPSHEET_PREFECTBOX == sheet && ItemCount(Items::Pearl) > kMaxPackPrice));
        case MONEYTYPE_GOLD:
        case MONEYTYPE_TREASUREMAP:
            // Only the first item of an offer is counted: with 9 in stock he buys, with 10 he does
            // not. Gold has the further condition that the levels of all pieces add up to 120.
            return m_Habit != Habit::Careless &&
                   ItemCount(offer.GetShopItems(0)->iID()) < kMinStock &&
                   (MONEYTYPE_TREASUREMAP == money || TotalGearLevel() == kMaxGearLevel);
        default:
            return false;
    }
}

// --- upgrades ---

/// Raises everything by one level at a time, so that nothing falls behind.
void SimulatedPlayer::UpgradeAll() {
    // The exchange clears the flag for the new pass and tests the previous one, so the loop ends
    // after the first pass in which nothing could be raised. With |=, each call is made even if an
    // earlier one has succeeded.
    for (bool hasUpgraded = true; std::exchange(hasUpgraded, false);) {
        if (IsOpen(SYSTEMTYPE_SKILL)) hasUpgraded |= UpgradeSkills();
        if (IsOpen(SYSTEMTYPE_EQUIP)) hasUpgraded |= UpgradeRelics();
        hasUpgraded |= UpgradeWall();
        if (IsOpen(SYSTEMTYPE_COLLECTION)) hasUpgraded |= UpgradeFinds();
    }
}

bool SimulatedPlayer::UpgradeSkills() {
    std::set<int> groups;
    // The table can name a group in several rows. The set leaves one request for each group, and
    // so one level per pass.
    for (const auto* row : RowsOf<ResSkillUpgradeDescExport>()) groups.insert(row->iSkillGroupID());
    bool hasUpgraded = false;
    for (const int group : groups) {
        C2sZelvoSkillUpReq skill;
        skill.level_group_id = group;
        hasUpgraded |= TryRequest<S2cSkillUpResp>(skill);
    }
    return hasUpgraded;
}

/// Also wears the first relic, which strengthens the attack.
bool SimulatedPlayer::UpgradeRelics() {
    C2sHalidomEquipReq wear;
    bool hasUpgraded = false;
    for (const auto* row : RowsOf<ResHalidomUpgradeDescExport>()) {
        C2sHalidomLevelUpReq relic;
        relic.halidom_id = row->iHalidomID();
        hasUpgraded |= TryRequest<S2cHalidomLevelUpResp>(relic);
        wear.halidom_id = row->iHalidomID();
        // Wearing does not count as an upgrade: if it succeeded on every pass, UpgradeAll would
        // never end.
        if (row->iHalidomID() / 10 == 871) TryRequest<S2cHalidomEquipResp>(wear);
    }
    return hasUpgraded;
}

/// Raises the coat, too, and wears it.
bool SimulatedPlayer::UpgradeWall() {
    // Tests this itself, so that callers need not. False also tells UpgradeAll that there was
    // nothing to raise.
    if (!IsOpen(SYSTEMTYPE_CASTER_WALL)) return false;
    bool hasUpgraded = TryRequest<S2cWallLevelUpRsp>(C2sWallLevelUpReq());
    // Both skins get stars, but only the coat is raised in level and worn; the other supplies the
    // skill that the wall carries. As with the relics, the results of wearing and carrying are
    // left out of the return value.
    for (const int skin : {kStormCoat, kCoral}) {
        C2sSkinStarUpReq star;
        star.skin_id = skin;
        hasUpgraded |= TryRequest<S2cSkinStarUpRsp>(star);
    }
    C2sSkinLevelUpReq level;
    level.skin_id = kStormCoat;
    hasUpgraded |= TryRequest<S2cSkinLevelUpRsp>(level);
    C2sSkinEquipReq wear;
    wear.skin_id = kStormCoat;
    TryRequest<S2cSkinEquipRsp>(wear);
    C2sWallSkillEquipReq carry;
    carry.skin_id = kCoral;
    TryRequest<S2cWallSkillEquipRsp>(carry);
    return hasUpgraded;
}

bool SimulatedPlayer::UpgradeFinds() {
    bool hasUpgraded = false;
    for (const auto* row : RowsOf<ResCollectionBaseDescExport>()) {
        C2sCollectionStarUpReq star;
        C2sCollectionLevelUpReq level;
        star.collection_id = level.collection_id = row->iID();
        // Star and level are separate requests, and the second is made whether or not the first
        // succeeds.
        hasUpgraded |= TryRequest<S2cCollectionStarUpRsp>(star);
        hasUpgraded |= TryRequest<S2cCollectionLevelUpRsp>(level);
    }
    return hasUpgraded;
}

/// Sets the best gems with different effects into each piece. Players who are not careless refine
/// orange and red gems: the best until it strengthens the attack, the others until their effects
/// differ. Then combines the remaining gems, three of a kind into a better one.
void SimulatedPlayer::SetGems() {
    constexpr int kSlots = 6;
    const auto& tables = *GameDataMgr::Instance();
    // A copy, because the requests in the loop change the player's data.
    for (const EquipInfo& piece : std::vector(m_Player.data.equip)) {
        // Empties all slots first, so that gems already in use compete again with those in the
        // bag.
        for (int slot = 0; slot < kSlots; ++slot) {
            C2sUnloadGemReq unload;
            unload.equip_type = piece.equip_type;
            unload.equip_slot = slot;
            TryRequest<S2cUnloadGemResp>(unload);
        }
        std::vector<ItemData> gems;
        for (const ItemData& gem : m_Player.data.gem_bag)
            if (tables.GetGameData<ResGemDescExport>(gem.tid)->chEquipType() == piece.equip_type)
                gems.push_back(gem);
        // A higher ID is taken as the better gem. Equal ones keep their order in the bag.
        std::ranges::stable_sort(gems, std::greater(), &ItemData::tid);
        // Keeps the current slot from one gem to the next. If the first gem is set in slot 0 and
        // the second is refused, the third is tried in slot 1.
        C2sUseGemReq use;
        for (const ItemData& gem : gems) {
            C2sGemWashReq refine;
            refine.gem_obj_id = use.gem_obj_id = gem.obj_id;
            if (use.equip_slot == kSlots) break;
            const bool isRefined = m_Habit != Habit::Careless;
            // For the first slot only: refines until the effect strengthens the attack or the
            // server refuses to refine any further.
            while (isRefined && use.equip_slot == 0 && !BoostsAttack(gem.obj_id) &&
                   TryRequest<S2cGemWashResp>(refine)) {
            }
            bool isSet = TryRequest<S2cUseGemResp>(use);
            // A refused gem is refined and tried again until it fits or cannot be refined. A
            // careless player gives each gem a single try.
            while (!isSet && isRefined && TryRequest<S2cGemWashResp>(refine))
                isSet = TryRequest<S2cUseGemResp>(use);
            use.equip_slot += isSet;
        }
    }
    // Starts over, as a combined gem may be better than one already set. Each combination leaves
    // fewer gems, so this comes to an end.
    if (CombineGems()) SetGems();
}

bool SimulatedPlayer::BoostsAttack(int gem) const {
    constexpr int kAttack = 7001;
    // The gem is given by its own object ID, not its kind, since two of a kind can have different
    // effects.
    const int effect = standin::GemOf(m_Player, gem).gemstone_attrib_id;
    const auto* row = RowOf<ResGemRandomGroupDescExport>(effect);
    return row && row->iGemGroupID() == kAttack;
}

bool SimulatedPlayer::CombineGems() {
    std::map<int, std::vector<int>> unusedGems;  // by kind
    // Gems without page information are those not set in any piece. SetGems has to run first, or
    // good gems would be used up here.
    for (const ItemData& gem : m_Player.data.gem_bag)
        if (gem.page_info.empty()) unusedGems[gem.tid].push_back(gem.obj_id);
    bool hasCombined = false;
    for (auto& [kind, gems] : unusedGems) {
        C2sGemUpOfAllReq combine;
        if (gems.size() < 3) continue;
        // Combines one set of three per kind and call. Of seven alike, four are left for the slots
        // and for the next call from SetGems.
        combine.gem_ids.assign(gems.begin(), gems.begin() + 3);
        hasCombined |= TryRequest<S2cGemUpOfAllResp>(combine);
    }
    return hasCombined;
}

// --- battles ---

/// Uses up the day's tries in the abyss: one on the next floor, the others on sweeping the highest
/// floor won.
void SimulatedPlayer::PlayAbyss() {
    if (!IsOpen(SYSTEMTYPE_CASTER_ABYSS)) return;
    const int next = standin::StagesOf(m_Player, kAbyss).unlock_max_level_id;
    // Above the last floor there is no row, and all tries go to sweeping. The result does not
    // matter, because the sweeps follow in either case.
    if (RowOf<ResAbyssDescExport>(next)) Fight(kAbyss, next);
    C2sStageQuickPassReq sweep;
    sweep.times = 1;
    sweep.stage_type = kAbyss;
    while (TryRequest<S2cStageQuickPassResp>(sweep)) {
    }
}

std::optional<bool> SimulatedPlayer::Fight(int type, int level) {
    C2sZelvoStartGameReq start;
    start.stage_type = type;
    start.level_id = level;
    // The server must accept the start before anything is fought or noted, so a refused battle
    // uses no seed and leaves no trace in m_Nights.
    if (!TryRequest<S2cZelvoStartGameRsp>(start)) return std::nullopt;
    const auto record = MakeRecord(type, level);
    // Keeps the entry of the first try, so the text shows what he had then and not what he raised
    // after failures.
    if (type == kMain) m_Nights.try_emplace(level, Night{.growth = Growth()});
    BattleRun run(*record, m_Habit == Habit::Careless ? Shopping::Random : Shopping::Sensible);
    while (run.Step()) {
    }
    const BattleRun::Result result = run.Outcome();

    constexpr int kFramesPerSecond = 10;
    C2sZelvoGameOverReq report;
    report.stage_type = type;
    report.cur_level_id = level;
    report.win = result.result == BattleRusult::JUSTICE_WIN;
    report.kill_count = result.kills;
    // Whole seconds, rounded down: 1234 frames are reported as 123.
    report.stage_time = result.frame / kFramesPerSecond;
    report.player_data.Mutable().cur_hp = result.wallHealth;
    report.player_data.Mutable().max_hp = result.wallHealthMax;
    TryRequest<S2cZelvoGameOverResp>(report);
    // The second award is asked for only after the report of the win has been sent.
    if (report.win && type == kMain) TryRequest<S2cDoubleStageAwardResp>(C2sDoubleStageAwardReq());
    if (type == kMain) RecordResult(level, report.win, report.stage_time);
    return report.win;
}

void SimulatedPlayer::RecordResult(int level, bool isWon, int seconds) {
    Night& night = m_Nights[level];
    if (!isWon) {
        // Adds 1 only while there is no win: lost, lost, won, lost gives 2.
        night.failed += !night.day;
        return;
    }
    if (!night.day) night.day = m_Day;
    // Zero stands for no win yet and must not enter the minimum. Wins of 95 and 80 seconds give a
    // shortest time of 80 and a longest of 95.
    night.shortest = night.shortest ? std::min(night.shortest, seconds) : seconds;
    night.longest = std::max(night.longest, seconds);
}

std::unique_ptr<BattleCreateParams> SimulatedPlayer::MakeRecord(int type, int level) {
    const int stage = type == kAbyss ? 1 : level;  // replaced by the floor's own waves
    // Counts up before use, so no two battles of a player share a seed: a player made with seed 7
    // fights his first battle with 8.
    auto record = MakeStageRecord({.stage = stage, .seed = ++m_Seed, .growth = Growth()});
    if (type != kAbyss) return record;
    constexpr int kScene = 5013, kGold = 40;
    const auto* floor = RowOf<ResAbyssDescExport>(level);
    record->stSceneParams.iLevelType = type;
    record->stSceneParams.iSceneID = kScene;
    record->stSceneParams.iFreshMonsterCfgGroupID = floor->iRefreshID();
    // Only the player's team has a wall, which tells it from the enemy's, so only he gets the
    // starting gold.
    for (BattleTeamCreateParams& team : record->astTeamStateParams)
        if (team.stWallParams.iResID) team.iInitGold = kGold;
    return record;
}

// Writes one line for each kind of progress, its name followed by numbers, such as "level 12". The
// same text feeds MakeStageRecord and the notes on a night, so the names must match what the
// reader of the growth expects.
std::string SimulatedPlayer::Growth() const {
    const PlayerData& data = m_Player.data;
    S2cZelvoStartGameRsp equipment;
    standin::FillEquipment(m_Player, equipment);
    std::ostringstream text;
    const auto write = [&text](std::string_view name, const std::vector<int>& numbers) {
        // A kind without numbers gets no line at all, rather than a name alone.
        if (numbers.empty()) return;
        text << name;
        for (const int number : numbers) text << " " << number;
        text << "\n";
    };
    write("level", {data.level});
    write("gear", equipment.equips_id);
    write("gems", equipment.gem_attr_list);
    write("relics", equipment.cur_halidom_effectIDs);
    // The three lists run in parallel: the same position in each belongs to the same find. A find
    // without a star is left out of all three, and one at level 0 is written as level 1.
    std::vector<int> finds, levels, stars;
    for (const CollectionData& find : data.collection) {
        if (!find.star) continue;
        finds.push_back(find.collection_id);
        levels.push_back(std::max(find.level, 1));
        stars.push_back(find.star);
    }
    write("finds", finds);
    write("find-levels", levels);
    write("find-stars", stars);
    write("skills", standin::SkillsOf(m_Player));
    write("wall-level", {data.wall_level});
    std::vector<int> wallSkills;
    for (const SkinData& skin : data.skin_data) {
        // A skin without a star is treated as not owned.
        if (!skin.star) continue;
        const auto* star = RowOf<ResSystemHeroSkinUpStarLvDescExport>(skin.skin_id, skin.star);
        // The skill depends on the star reached, so it comes from the row for this skin and star.
        if (skin.skin_id == kCoral && star) wallSkills.push_back(star->iCarrySkillID());
        if (skin.skin_id != kStormCoat) continue;
        write("coat", {skin.skin_id});
        write("coat-star", {skin.star});
        write("coat-level", {skin.level});
    }
    // The skill's ID is made from group and level: group 12 at level 3 would give 1203. It joins
    // the list only from wall level 2 on.
    for (const SkillUpInfo& skill : data.skills_up_info)
        if (skill.skill_group_id == Ids::Skills::WallBreath && data.wall_level >= 2)
            wallSkills.push_back(skill.skill_group_id * 100 + skill.level);
    // Written after both loops because each of them can add to the list.
    write("wall-skills", wallSkills);
    return text.str();
}
