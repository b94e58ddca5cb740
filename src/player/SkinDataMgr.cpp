/*
 * Rebuilds the skins and the wall from the tables at each login, then lays the levels, stars and
 * chosen sets sent by the server over them. Request methods only send; the fields change when the
 * reply arrives, and the handler then updates the attributes and posts a message to the windows.
 * The sets hold bare skin ids, which are looked up in the two lists when a skin is needed, so the
 * lists have to be filled before the ids are checked. The upgrade checks combine the limits found
 * in the tables with what the bag can pay.
 */
#include "player/SkinDataMgr.h"

#include <algorithm>
#include <limits>

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "foundation/LogUtils.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Heroes.h"
#include "net_messages/Login.h"
#include "net_messages/Stage.h"
#include "player/BagDataMgr.h"
#include "player/EquipAttrCaculator.h"
#include "player/FightValue.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "player/SkillUpgradeDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Prices.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Equipment.h"

using MobaResDBMeta::ResAttrType;
using MobaResDBMeta::SkinType;
using enum SkinType;
using SkinRow = ResSystemHeroSkinDescExport;
using LevelRow = SkinDataMgr::LevelRow;
using StarRow = ResSystemHeroSkinUpStarLvDescExport;

namespace {

/// Skins without level or star rows count as fully upgraded.
constexpr int kNoRows = std::numeric_limits<int>::min();

// Scans the whole level table. When no row has this type, the result is the smallest int, so a
// current level of 0 already counts as full and no upgrade is offered.
int HighestLevel(SkinType type) {
    int highest = kNoRows;
    for (const LevelRow* row : GameDataMgr::Instance()->GetGameDataList<LevelRow>())
        if (type == row->iSkinType()) highest = std::max(highest, row->iLv());
    return highest;
}

// The limit is per skin, whereas the level limit is per type. LoadTables calls this once for each
// row with a valid id, and each call walks the full star table.
int HighestStar(int skinID) {
    int highest = kNoRows;
    for (const StarRow* row : GameDataMgr::Instance()->GetGameDataList<StarRow>())
        if (row->iSkinID() == skinID) highest = std::max(highest, row->iStarLv());
    return highest;
}

// The row of a level holds the price of leaving it: going from level 3 to 4 is paid by row 3. Star
// rows work the other way round, see CanGetStar.
const LevelRow* LevelRowOf(SkinType type, int level) {
    return RowOf<LevelRow>(static_cast<int>(type), level);
}
const StarRow* StarRowOf(int skinID, int star) {
    return RowOf<StarRow>(skinID, star);
}

// A missing row means that there is no such step, so the answer is false rather than a free
// upgrade.
template <class PriceRow>
bool CanPay(const PriceRow* row) {
    return row && PlayerDataMgr::GetDataMgr<BagDataMgr>()->CanPay(PricesOf(*row));
}

// Returns a shared pointer to the entry itself, not a copy of the skin, so Apply can change the
// entry through it. Id 0 finds nothing, because LoadTables skips ids below 1.
template <class Skin>
std::shared_ptr<Skin> Find(const std::vector<std::shared_ptr<Skin>>& skins, int skinID) {
    const auto skin = std::ranges::find(skins, skinID, [](const auto& it) { return it->skinID; });
    return skin == skins.end() ? nullptr : *skin;
}

// Takes the first default in table order, and 0, the id for "no skin", when the list has none.
template <class Skin>
int FindDefault(const std::vector<std::shared_ptr<Skin>>& skins) {
    const auto skin = std::ranges::find_if(skins, [](const auto& it) { return it->bDefaultSkin; });
    return skin == skins.end() ? 0 : (*skin)->skinID;
}

template <class Skin>
bool CanGetStar(const Skin& skin) {
    // Being unlocked is not required, because the first star is what unlocks a skin: a locked one
    // at star 0 is checked against the price in the row of star 1. The row of the star to be
    // reached holds the price, not that of the current star.
    return !skin.bDefaultSkin && skin.curStarLv < skin.maxStarLv &&
           CanPay(StarRowOf(skin.skinID, skin.curStarLv + 1));
}

/// The list entry for an index received from the server. Null, with a line in the log, when the
/// index is out of range.
template <class List>
auto EntryOf(List& list, int index) -> decltype(&list[0]) {
    // The cast turns a negative index into a huge one, so this single comparison rejects both -1
    // and an index past the end.
    if (static_cast<size_t>(index) < list.size()) return &list[static_cast<size_t>(index)];
    LogUtils::LogError("SkinDataMgr: there is no set or slot {0}", index);
    return nullptr;
}

/// Refusals of wall requests are only logged, not shown to the player.
template <class Request, class Reply>
bool CheckWallReply(const Reply& reply) {
    // Comes before the test of `ok`, so that a refusal also ends the waiting and the player can
    // send the request again.
    Requests::MarkAnswered<Request>();
    if (!reply.ok) LogUtils::LogError(reply.reason);
    return reply.ok;
}

}  // namespace

void SkinDataMgr::OnCreate() {
    // These registrations are made once and OnClean leaves them in place, so a change of account
    // needs no new ones.
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&SkinDataMgr::OnS2cSkinLevelUpRsp>(this);
    server.AddListener<&SkinDataMgr::OnS2cSkinStarUpRsp>(this);
    server.AddListener<&SkinDataMgr::OnS2cSkinEquipRsp>(this);
    server.AddListener<&SkinDataMgr::OnS2cWallLevelUpRsp>(this);
    server.AddListener<&SkinDataMgr::OnS2cWallSkillEquipRsp>(this);
}

/// Clears what belongs to the previous account.
void SkinDataMgr::OnClean() {
    // LoadTables only appends, so without emptying both lists a second login would list the skins
    // twice.
    m_HeroSkinDatas.clear();
    m_WallSkinDatas.clear();
    m_WallLv = m_MaxWallLv = 0;
    // Zero means "no skin" in a set and "empty slot" among the wall skills. OnInit relies on these
    // zeros where the server sends fewer entries than there are places.
    m_FightHeroSkinDatas = {};
    m_FightWallSkinInfos = {};
    m_FightWallSkillSkinInfos = {};
}

// The order matters: the tables create the entries that Apply fills, the default skins are chosen
// from those entries, and the wall level has to be known before the skills are unlocked.
void SkinDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    OnClean();
    LoadTables();
    // An id that the tables do not contain is ignored by Apply.
    for (const proto::SkinData& skin : rsp.Data->skin_data) Apply(skin);
    // Copies no more than the target can hold. With two ids for three sets, the third set keeps
    // its 0; a fourth id would be dropped.
    const auto copySkins = [](const std::vector<int32_t>& from, auto& to) {
        std::copy_n(from.begin(), std::min(from.size(), to.size()), to.begin());
    };
    copySkins(rsp.Data->page_skin, m_FightHeroSkinDatas);
    copySkins(rsp.Data->page_wall_skin, m_FightWallSkinInfos);
    // Without a skin, the lobby would show neither the keeper nor the wall. A server may send none
    // until the player chooses one, or one that an update has removed.
    for (int& skin : m_FightHeroSkinDatas)
        if (!GetSkinData(skin)) skin = FindDefault(m_HeroSkinDatas);
    for (int& skin : m_FightWallSkinInfos)
        if (!GetWallSkinData(skin)) skin = FindDefault(m_WallSkinDatas);
    // Skill slots get no default skin, since an empty slot is a valid choice. A page with a bad
    // index is logged and skipped, and the others are still read.
    for (const proto::WallSkinList& page : rsp.Data->page_wall_skin_skill)
        if (auto* slots = EntryOf(m_FightWallSkillSkinInfos, page.page_index))
            copySkins(page.skin_list, *slots);
    m_WallLv = rsp.Data->wall_level;
    // Runs after the wall level is set, because skills can depend on it. False keeps the login
    // free of unlock announcements.
    PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->UpdateUnLockSkills(false);

    // The old level is given as 0 because nothing has been counted for these coats yet. Locked
    // coats are left out; OnS2cSkinStarUpRsp adds them when they get their first star.
    for (const Skin& skin : GetCurUnLockSkinDatas())
        EquipAttrCaculator::UpdateHeroSkinAttr(SKIN_HERO, 0, skin->curLv);
    EquipAttrCaculator::UpdateHeroSkinAttr(SKIN_WALL, 0, m_WallLv);
}

// Creates one entry per coat and wall skin, in the state of a player who owns only the defaults.
// The default wall skin starts at star 1, not 0 like the default coat, so that the lookup of its
// star row for a skill slot can succeed before the server sends anything.
void SkinDataMgr::LoadTables() {
    const int maxLv = HighestLevel(SKIN_HERO);
    // Raised to 0 because GetWallMaxLv hands this number out; without wall rows it would otherwise
    // be the smallest int.
    m_MaxWallLv = std::max(0, HighestLevel(SKIN_WALL));
    for (const SkinRow* row : GameDataMgr::Instance()->GetGameDataList<SkinRow>()) {
        if (row->iResID() < 1) continue;  // id 0 stands for "no skin"
        const bool isDefault = row->chIsDefault() > 0;
        const int maxStarLv = HighestStar(row->iResID());
        // Rows that are neither coats nor wall skins create no entry.
        if (SKIN_HERO == row->iSkinType())
            m_HeroSkinDatas.push_back(
                std::make_shared<SkinData>(SkinData{.resID = UIMainContext::heroResId,
                                                    .skinID = row->iResID(),
                                                    .maxLv = maxLv,
                                                    .maxStarLv = maxStarLv,
                                                    .bUnLock = isDefault,
                                                    .bDefaultSkin = isDefault}));
        else if (SKIN_WALL == row->iSkinType())
            m_WallSkinDatas.push_back(
                std::make_shared<WallSkinData>(WallSkinData{.resID = UIMainContext::baseResId,
                                                            .skinID = row->iResID(),
                                                            .curStarLv = isDefault,
                                                            .maxStarLv = maxStarLv,
                                                            .bUnLock = isDefault,
                                                            .bDefaultSkin = isDefault}));
    }
}

// Looks among the coats first, then among the wall skins. A wall skin takes only the star, since
// levels belong to the wall as a whole. Default skins stay unlocked even when the server reports
// star 0 for them.
void SkinDataMgr::Apply(const proto::SkinData& skin) {
    if (const Skin coat = GetSkinData(skin.skin_id)) {
        coat->curLv = skin.level;
        coat->curStarLv = skin.star;
        coat->bUnLock = coat->bDefaultSkin || skin.star > 0;
    } else if (const WallSkin wallSkin = GetWallSkinData(skin.skin_id)) {
        wallSkin->curStarLv = skin.star;
        wallSkin->bUnLock = wallSkin->bDefaultSkin || skin.star > 0;
    }
}

// --- coats ---

SkinDataMgr::Skin SkinDataMgr::GetSkinData(int skinId) const {
    return Find(m_HeroSkinDatas, skinId);
}

// Asks the table rather than the lists, so it needs no login data. An unknown id counts as a coat.
SkinType SkinDataMgr::GetSkinType(int skinID) {
    const SkinRow* row = RowOf<SkinRow>(skinID);
    return row ? SkinType{row->iSkinType()} : SKIN_HERO;
}

const std::vector<SkinDataMgr::Skin>& SkinDataMgr::GetSkinDatas(int resId) const {
    // The method returns a reference, so the empty answer for another hero needs an object that
    // outlives the call.
    static const std::vector<Skin> none;
    return resId == UIMainContext::heroResId ? m_HeroSkinDatas : none;
}

void SkinDataMgr::GetHeroSkinDatas(int resId, bool bContainDefeault,
                                   std::vector<Skin>& list) const {
    std::ranges::copy_if(GetSkinDatas(resId), std::back_inserter(list),
                         [&](const Skin& skin) { return bContainDefeault || !skin->bDefaultSkin; });
}

// Goes from the set to its skin id and from there to the coat. Null for a set out of range, and
// also when the stored id is 0 or not in the list.
SkinDataMgr::Skin SkinDataMgr::GetUsingHeroSkinData(EquipCaseType caseType) const {
    const int* skin = EntryOf(m_FightHeroSkinDatas, static_cast<int>(caseType));
    return skin ? GetSkinData(*skin) : nullptr;
}

std::vector<SkinDataMgr::Skin> SkinDataMgr::GetCurUnLockSkinDatas() const {
    // The vector is new but its entries are shared, so later replies from the server show through
    // it.
    std::vector<Skin> owned;
    std::ranges::copy_if(m_HeroSkinDatas, std::back_inserter(owned),
                         [](const Skin& skin) { return skin->bUnLock; });
    return owned;
}

bool SkinDataMgr::IsHaveEquipSkin(EquipCaseType equipCaseType, int skinId) const {
    const int* skin = EntryOf(m_FightHeroSkinDatas, static_cast<int>(equipCaseType));
    return skin && *skin == skinId;
}

int SkinDataMgr::GetDefeaultSkinID(int resId) const {
    return FindDefault(GetSkinDatas(resId));
}

// An unknown coat is not full, but one without level rows is, because its limit is the smallest
// int.
bool SkinDataMgr::IsFullLvSkinData(int skinId) const {
    const Skin skin = GetSkinData(skinId);
    return skin && skin->curLv >= skin->maxLv;
}

bool SkinDataMgr::IsFullStarSkinData(int skinId) const {
    const Skin skin = GetSkinData(skinId);
    return skin && skin->curStarLv >= skin->maxStarLv;
}

// Unlike a star, a level needs a coat that is already unlocked. The price is in the row of the
// current level, so a coat at level 3 of 10 is checked against row 3.
bool SkinDataMgr::IsCanUpLvHeroSkin(const SkinData& data) const {
    return !data.bDefaultSkin && data.bUnLock && data.curLv < data.maxLv &&
           CanPay(LevelRowOf(data.skinType, data.curLv));
}

bool SkinDataMgr::IsHaveCanUpLvHeroSkin() const {
    return std::ranges::any_of(m_HeroSkinDatas,
                               [this](const Skin& skin) { return IsCanUpLvHeroSkin(*skin); });
}

// Also true for a locked coat whose first star can be paid.
bool SkinDataMgr::IsCanUpStarLvHeroSkin(const SkinData& data) const {
    return CanGetStar(data);
}

bool SkinDataMgr::IsHaveCanUpStarLvHeroSkin() const {
    return std::ranges::any_of(m_HeroSkinDatas, [](const Skin& skin) { return CanGetStar(*skin); });
}

// --- upgrading and wearing skins, of the keeper and of the wall ---

void SkinDataMgr::OnC2sSkinLevelUpReq(int skinId) {
    proto::C2sSkinLevelUpReq request;
    request.skin_id = skinId;
    Requests::Send(request);
}

// The attack and the old level are both taken before Apply, which overwrites the level in the same
// shared entry. Afterwards neither the change of attributes nor the difference shown to the player
// could be worked out.
void SkinDataMgr::OnS2cSkinLevelUpRsp(const proto::S2cSkinLevelUpRsp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sSkinLevelUpReq>(rsp)) return;
    // A success without skin data, or for an id that is not a coat, ends here with nothing
    // changed.
    const Skin skin = rsp.skin ? GetSkinData(rsp.skin->skin_id) : nullptr;
    if (!skin) return;
    const FightValue attack(ResAttrType::EN_ATTR_ATK);
    const int old = skin->curLv;
    Apply(*rsp.skin);
    // Passes both levels, for instance 4 and 5, so that the effect of the old one can be replaced
    // and not added to.
    EquipAttrCaculator::UpdateHeroSkinAttr(SKIN_HERO, old, skin->curLv);
    PlayerAttrDataMgr::ReportAttack();
    UIManager::PostMessage(UIMsgIDDef::ON_UPLEVEL_HERO_SKIN, skin->skinID, skin->curLv,
                           skin->curStarLv);
    // A level that leaves the attack as it was shows no change.
    if (attack.HasChanged()) attack.ShowChange();
}

void SkinDataMgr::OnC2sSkinStarReq(int skinId) {
    proto::C2sSkinStarUpReq request;
    request.skin_id = skinId;
    Requests::Send(request);
}

void SkinDataMgr::OnS2cSkinStarUpRsp(const proto::S2cSkinStarUpRsp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sSkinStarUpReq>(rsp) || !rsp.skin) return;
    const proto::SkinData& skin = *rsp.skin;
    // One reply serves coats and wall skins. For a wall skin `coat` is null, which also makes
    // `wasLocked` false, so the coat's attributes are left alone below.
    const Skin coat = GetSkinData(skin.skin_id);
    if (!coat && !GetWallSkinData(skin.skin_id)) return;
    // Has to be read before Apply, which may unlock the coat.
    const bool wasLocked = coat && !coat->bUnLock;
    Apply(skin);
    // The first star unlocks the coat, and from then on its level has an effect.
    if (wasLocked && coat->bUnLock)
        EquipAttrCaculator::UpdateHeroSkinAttr(SKIN_HERO, 0, coat->curLv);
    PlayerAttrDataMgr::ReportAttack();
    UIManager::PostMessage(UIMsgIDDef::ON_UPSTAR_HERO_SKIN, skin.skin_id, skin.level, skin.star);
    AudioMgr::Ins()->PlayAudio(AudioPath::GoldEggAudio, AudioMgr::AudioType::AUDIO_EFFECT);
}

void SkinDataMgr::OnC2sSkinEquipReq(EquipCaseType equipCaseType, int skinId) {
    proto::C2sSkinEquipReq request;
    request.page_index = static_cast<int32_t>(equipCaseType);
    request.skin_id = skinId;
    Requests::Send(request);
}

void SkinDataMgr::OnS2cSkinEquipRsp(const proto::S2cSkinEquipRsp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sSkinEquipReq>(rsp)) return;
    // The reply does not say which kind of skin it is about, so the table decides which of the two
    // arrays is written. Both have one entry per set, hence the same index check fits.
    const bool isCoat = GetSkinType(rsp.skin_id) == SKIN_HERO;
    int* worn = EntryOf(isCoat ? m_FightHeroSkinDatas : m_FightWallSkinInfos, rsp.page_index);
    if (!worn) return;
    *worn = rsp.skin_id;
    UIManager::PostMessage(UIMsgIDDef::ON_EQUIP_HERO_SKIN, EquipCaseType{rsp.page_index},
                           rsp.skin_id);
}

// --- the wall ---

const std::vector<SkinDataMgr::WallSkin>& SkinDataMgr::GetWallSkinDatas(int resId) const {
    static const std::vector<WallSkin> none;
    return resId == UIMainContext::baseResId ? m_WallSkinDatas : none;
}

SkinDataMgr::WallSkin SkinDataMgr::GetWallSkinData(int skinId) const {
    return Find(m_WallSkinDatas, skinId);
}

int SkinDataMgr::GetDefeaultWallSkinID(int resId) const {
    return FindDefault(GetWallSkinDatas(resId));
}

SkinDataMgr::WallSkin SkinDataMgr::GetUsingWallSkinData(EquipCaseType caseType) const {
    const int* skin = EntryOf(m_FightWallSkinInfos, static_cast<int>(caseType));
    return skin ? GetWallSkinData(*skin) : nullptr;
}

// A set or slot out of range gives 0 after a line in the log, which callers see as an empty slot.
int SkinDataMgr::GetWallEquipSkillSkinData(EquipCaseType caseType, int slot) const {
    const auto* slots = EntryOf(m_FightWallSkillSkinInfos, static_cast<int>(caseType));
    const int* skin = slots ? EntryOf(*slots, slot) : nullptr;
    return skin ? *skin : 0;
}

// The slot itself is left out, so the skin already in it can still be chosen. With the slots {5,
// 7, 0} and slot 0, skin 7 is in use elsewhere and skin 5 is not.
bool SkinDataMgr::IsUsingByOtherSlot(EquipCaseType caseType, int slot, int skinId) const {
    const auto* slots = EntryOf(m_FightWallSkillSkinInfos, static_cast<int>(caseType));
    if (!slots || static_cast<size_t>(slot) >= slots->size()) return false;
    for (size_t other = 0; other < slots->size(); ++other)
        if (other != static_cast<size_t>(slot) && (*slots)[other] == skinId) return true;
    return false;
}

void SkinDataMgr::GetWallUnLockStarSkilSkinPool(EquipCaseType caseType, int slot,
                                                std::vector<int>& skinIDList) const {
    // A skin needs a star row at its current star to be offered, because GetWallCarrySkills reads
    // the skill from that row.
    for (const WallSkin& skin : m_WallSkinDatas)
        if (skin->bUnLock && StarRowOf(skin->skinID, skin->curStarLv) &&
            !IsUsingByOtherSlot(caseType, slot, skin->skinID))
            skinIDList.push_back(skin->skinID);
}

// With the wall at level 12, rows that unlock a skill at levels 5 and 10 are listed either way,
// and one at level 15 only without the filter.
void SkinDataMgr::GetWallUpLvSkill(bool bFilterLock, std::vector<const LevelRow*>& descList) const {
    for (const LevelRow* row : GameDataMgr::Instance()->GetGameDataList<LevelRow>())
        if (SKIN_WALL == row->iSkinType() && row->iUnLockSkill() &&
            (!bFilterLock || row->iLv() <= m_WallLv))
            descList.push_back(row);
}

// Puts the skills of the slots first, then those unlocked by the wall's level. The first depend on
// the current equipment set, the second are the same for every set.
std::vector<int> SkinDataMgr::GetWallCarrySkills() const {
    std::vector<int> skills;
    const EquipCaseType set = PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetCurEquipCaseType();
    for (const int skinID : m_FightWallSkillSkinInfos[static_cast<size_t>(set)]) {
        const WallSkin skin = skinID > 0 ? GetWallSkinData(skinID) : nullptr;
        // The skill comes from the row of the current star, so a new star can bring a different
        // skill without a change to the slot.
        const StarRow* star = skin ? StarRowOf(skinID, skin->curStarLv) : nullptr;
        if (star && star->iCarrySkillID() > 0) skills.push_back(star->iCarrySkillID());
    }
    std::vector<const LevelRow*> levels;
    GetWallUpLvSkill(true, levels);
    const auto& upgrades = *PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>();
    for (const LevelRow* level : levels) {
        // The level row names a skill group, not a skill. The group has to be unlocked as well,
        // and its current description supplies the skill id, so upgrading the group changes what
        // the wall carries.
        const auto group = upgrades.GetSkillGroupUpgradeByGroupId(level->iUnLockSkill());
        if (group && group->bUnLock) skills.push_back(group->curSkillUpgradeDesc->iSkillID());
    }
    return skills;
}

bool SkinDataMgr::IsCanUpLvWall() const {
    // The row of the current level holds the price, as for coats. Without wall rows the maximum is
    // 0 and the answer is false.
    return m_WallLv < m_MaxWallLv && CanPay(LevelRowOf(SKIN_WALL, m_WallLv));
}

bool SkinDataMgr::IsCanUpStarLvWallSkin(const WallSkinData& data) const {
    return CanGetStar(data);
}

bool SkinDataMgr::IsHaveCanUpStarLvWallSkin() const {
    return std::ranges::any_of(m_WallSkinDatas,
                               [](const WallSkin& skin) { return CanGetStar(*skin); });
}

void SkinDataMgr::OnC2sWallLevelUpReq() {
    Requests::Send(proto::C2sWallLevelUpReq());
}

// Keeps the health from before the change for the comparison at the end, and swaps in the new
// level while saving the old one for the attributes. Skills are unlocked after the swap, because a
// wall skill may depend on the new level.
void SkinDataMgr::OnS2cWallLevelUpRsp(const proto::S2cWallLevelUpRsp& rsp) {
    if (!CheckWallReply<proto::C2sWallLevelUpReq>(rsp)) return;
    const FightValue health(ResAttrType::EN_ATTR_MAX_HP);
    const int old = std::exchange(m_WallLv, rsp.level);
    EquipAttrCaculator::UpdateHeroSkinAttr(SKIN_WALL, old, m_WallLv);
    PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->UpdateUnLockSkills(false);
    PlayerAttrDataMgr::ReportAttack();
    health.ShowChange();
    UIManager::PostMessage(UIMsgIDDef::UI_WALL_LEVELUP);
}

void SkinDataMgr::OnC2sWallChooseSkillReq(int page, int solt, int skinId) {
    proto::C2sWallSkillEquipReq request;
    request.page_index = page;
    request.page_slot = solt;
    request.skin_id = skinId;
    Requests::Send(request);
}

// Both the set and the slot come from the server and are checked before the write. The message
// follows the write, so a window that reads the slot on receiving it finds the new skin.
void SkinDataMgr::OnS2cWallSkillEquipRsp(const proto::S2cWallSkillEquipRsp& rsp) {
    if (!CheckWallReply<proto::C2sWallSkillEquipReq>(rsp)) return;
    auto* slots = EntryOf(m_FightWallSkillSkinInfos, rsp.page_index);
    int* slot = slots ? EntryOf(*slots, rsp.page_slot) : nullptr;
    if (!slot) return;
    *slot = rsp.skin_id;
    UIManager::PostMessage(UIMsgIDDef::UI_WALL_EQUIPSKILL);
}
