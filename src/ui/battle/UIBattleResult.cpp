/*
 * Presents the end of a battle: the title, the skills, the rewards and, after a defeat, advice on
 * what went wrong and how to improve. OnOpen takes the battle record, on which IsWon and nearly
 * everything after it depend, while OnShow draws the rewards and runs again when messages about
 * them arrive. The helpers at the top work out the advice from the battle and the player's data
 * managers. The choice to play another floor travels through the static fields of UIBattleContext,
 * since this window closes before the next battle starts.
 */
#include "ui/battle/UIBattleResult.h"

#include <algorithm>
#include <array>
#include <limits>
#include <memory>
#include <optional>

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/animation/Animation.h"
#include "engine/canvas/Image.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "player/AbyssDataMgr.h"
#include "player/AccountDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkinDataMgr.h"
#include "player/SystemMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/Skills.h"
#include "tables/lobby/Systems.h"
#include "texts/Abyss.h"
#include "texts/Battle.h"
#include "texts/General.h"
#include "ui/battle/Hero.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Stages.h"

using enum MobaResDBMeta::ResSystemType;
using MobaResDBMeta::BattleLevelType;
using MobaResDBMeta::ResSystemType;

namespace {

/// Returns where the first keeper of this side stands; the others stand beside it.
LogicVector3 FindWallCentre(const BattleExport& battle, const BattleActorExport& keeper) {
    // Teams are tried in list order and the first hero on the same side wins, so every keeper of a
    // side measures from the same point. The keeper's own position is only the fallback.
    for (const BattleTeamExport* team : battle.GetTeamList())
        if (const BattleActorExport* first = team->GetControlHero())
            if (first->GetLegionType() == keeper.GetLegionType()) return first->GetPosition();
    return keeper.GetPosition();
}

/// The third of the wall with most enemies before it, from 0 on the left; empty while it stands.
std::optional<int> FindWallBreach(const BattleExport& battle, const BattleActorExport& keeper) {
    // In 1/10000 m.
    constexpr int kSearchRadius = 100000, kStrikingDistance = 25000, kHalfSectionWidth = 12000;
    const BattleTeamExport* team = battle.GetControlBattleTeam();
    // No breach is reported without a team or while its wall is alive, so callers may read a value
    // as proof that the wall fell.
    if (!team || team->GetLegionAliveBase()) return std::nullopt;
    const LogicVector3 wall = FindWallCentre(battle, keeper);
    TList<BattleActorExport*> enemies;
    // The search fills the list within 10 m of the centre; the loop then narrows it to those close
    // to the wall.
    battle.GetFindRangeActors(enemies, wall, kSearchRadius, true,
                              static_cast<int>(team->GetBattleTeamType()),
                              static_cast<int>(TeamLegionType::LEGION_ENEMY));
    std::array<int, 3> crowds{};
    for (const BattleActorExport* enemy : enemies) {
        const LogicVector3 position = enemy->GetPosition();
        // Only the distance in front counts, on the positive z side. Enemies more than 2.5 m ahead
        // are skipped, while those at the wall or past it are kept.
        if (position.z - wall.z > kStrikingDistance) continue;
        const int offset = position.x - wall.x;
        // The middle third spans 1.2 m to each side, borders included: an offset of -15000 counts
        // for section 0, 12000 still for 1, and 12001 for 2.
        ++crowds[offset < -kHalfSectionWidth ? 0 : offset > kHalfSectionWidth ? 2 : 1];
    }
    // On a tie the first maximum is taken, so crowds of 2, 2 and 1 report the left section.
    const auto largest = std::ranges::max_element(crowds);
    // With nobody near, the maximum would point at section 0, so this keeps an empty field from
    // being reported as a breach on the left.
    if (*largest == 0) return std::nullopt;
    return static_cast<int>(largest - crowds.begin());
}

/// True when the player left the last shop with enough gold to refresh it and buy something else.
bool HasSavedGold(const BattleActorExport& hero) {
    constexpr int kGold = 10'000;
    // A free refresh that is left costs nothing; otherwise its price is set aside first.
    const int refresh = hero.GetSkillChooseRefreshNum() > 0 ? 0 : hero.GetRefreshCost();
    // The stored gold is scaled by 10,000. A value of 250,000 is 25 gold, and with a refresh cost
    // of 5 there are 20 left to compare with the prices.
    const int gold = hero.GetBaseRateGold() / kGold - refresh;
    // One affordable offer is enough. The current offers serve as the measure of what a purchase
    // costs.
    for (const SkillSlotParam& offer : hero.GetLevelUpSkillSlotParams())
        if (hero.GetGoldsCost(offer.shopDescExport->iPrice()) <= gold) return true;
    return false;
}

// Dereferences the manager without a check, so it must already be registered with PlayerDataMgr.
template <class Manager>
const Manager& Get() {
    return *PlayerDataMgr::GetDataMgr<Manager>();
}

bool HasRedPoint(ResSystemType system) {
    return SystemMgr::Inst().IsRedPointSystem(system);
}

// Pairs a text key with its test. The test is a plain function pointer, to which lambdas without
// captures convert, so the table can be constexpr; a lambda that captures something would not fit.
struct Growth {
    int text;
    bool (*isPossible)();
};

/// Ways to get stronger today, the most useful first. What costs pearls comes last: many players
/// save them, and would never read any other advice.
constexpr Growth kGrowth[] = {
    {Texts::SkillsCanGrow, [] { return HasRedPoint(SYSTEMTYPE_SKILL); }},
    {Texts::GearCanGrow,
     [] {
         // The unlock check comes first, so a locked system ends the test before the gear is
         // looked at. The same text key returns near the end of the table with a different test,
         // which is reached only when nothing above it applies.
         const auto& equip = Get<EquipDataMgr>();
         return SystemMgr::Inst().IsUnLockSystem(SYSTEMTYPE_EQUIP, false) &&
                (equip.IsHaveEquipCanUpgrade() || equip.IsHaveGemCanCompose() ||
                 equip.IsHaveLvHighGemCanMasic() || Get<SkinDataMgr>().IsHaveCanUpLvHeroSkin() ||
                 HasRedPoint(SYSTEMTYPE_COLLECTION));
     }},
    {Texts::WallCanGrow,
     [] {
         return SystemMgr::Inst().IsUnLockSystem(SYSTEMTYPE_CASTER_WALL, false) &&
                Get<SkinDataMgr>().IsCanUpLvWall();
     }},
    {Texts::BoxesWait,
     [] {
         // Needed only as an argument to the call; its value is not read afterwards.
         int levelWithBox = 0;
         return Get<LevelDataMgr>().IsCanJumpLevelReward(std::numeric_limits<int>::max(),
                                                         levelWithBox);
     }},
    {Texts::SweepsPay,
     [] {
         // The code is likewise passed along and then ignored, as only the yes or no matters for
         // the hint.
         LevelMopUpCode code{};
         return SystemMgr::Inst().IsVisiableSystem(SYSTEMTYPE_MOPUP) &&
                Get<LevelDataMgr>().IsCanLevelMopUp(false, code);
     }},
    {Texts::RewardsWait,
     [] {
         return HasRedPoint(SYSTEMTYPE_SHOP) || HasRedPoint(SYSTEMTYPE_ACTIVITY) ||
                HasRedPoint(SYSTEMTYPE_OPSERVERACTIVITY) || HasRedPoint(SYSTEMTYPE_DAYTASK) ||
                HasRedPoint(SYSTEMTYPE_TUJIAN);
     }},
    {Texts::GearCanGrow, [] { return HasRedPoint(SYSTEMTYPE_EQUIP); }},
    {Texts::WallCanGrow, [] { return HasRedPoint(SYSTEMTYPE_CASTER_WALL); }},
};

/// The text key for the most useful way to get stronger; 0 for none.
int FindGrowthHint(const BattleActorExport& hero) {
    // Unspent gold goes before the whole table, as it concerns the battle just lost.
    if (HasSavedGold(hero)) return Texts::GoldWasLeft;
    // The first test that succeeds ends the search, so the order of the table is the order of
    // priority.
    for (const auto& [text, isPossible] : kGrowth)
        if (isPossible()) return text;
    return 0;
}

/// The floor that "again" starts after a battle in the abyss, at most the last one.
int NextFloor(bool isWon) {
    // The bool adds 1 after a win: floor 7 leads to 8 when won and to 7 again when lost. If 7 is
    // the last floor, a win also gives 7.
    return std::min(UIBattleContext::levelID + isWon,
                    PlayerDataMgr::GetDataMgr<AbyssDataMgr>()->GetMaxAbyssFloorID());
}

/// Returns the skill that did most damage; null when the hero had only one.
const ResSkillDisplayDescExport* FindTopDamageSkill(const BattleActorExport& hero) {
    TList<int> skills;
    hero.GetLearnSkillAuto(skills, true);
    // ID 0 stands for no skill yet. The comparison is strict, so of two skills with equal damage
    // the earlier one stays.
    int best = 0;
    for (const int skill : skills)
        if (hero.GetSkillDpsRecord(skill) > hero.GetSkillDpsRecord(best)) best = skill;
    if (skills.Count() < 2 || best == 0) return nullptr;
    return RowOf<ResSkillDisplayDescExport>(best);
}

}  // namespace

void UIBattleResult::Bind(UIBinder& ui) {
    ui(m_GoWinTitle, "Bg/m_GoWinTitle");
    ui(m_GoFailTitle, "Bg/m_GoFailTitle");
    ui(m_GoLost, "Bg/m_GoLost");
    ui(m_TxtReached, "Bg/m_GoLost/m_TxtReached");
    ui(m_TxtBroken, "Bg/m_GoLost/m_TxtBroken");
    ui(m_TxtBest, "Bg/m_GoLost/m_TxtBest");
    ui(m_TxtStronger, "Bg/m_GoLost/m_TxtStronger");
    ui(m_TransResoultSkillContent, "Bg/SkillScrollView/Viewport/m_TransResoultSkillContent");
    ui(m_TransResoultRewardContent, "Bg/RewardScrollView/Viewport/m_TransResoultRewardContent");
    ui(m_GoNormalLevel, "Bg/m_GoNormalLevel");
    ui(m_BtnBackHall, "Bg/m_GoNormalLevel/m_BtnBackHall", &UIBattleResult::OnClickBtnBackHall);
    ui(m_BtnDouble, "Bg/m_GoNormalLevel/m_BtnDouble", &UIBattleResult::OnClickBtnDouble);
    ui(m_TxtDoubleLeftCnt, "Bg/m_GoNormalLevel/m_BtnDouble/m_TxtDoubleLeftCnt");
    ui(m_GoAbyssLevel, "Bg/m_GoAbyssLevel");
    // Both layouts share one handler for going back, since only one of the two button groups is
    // visible at a time.
    ui(m_BtnAbyssBackHall, "Bg/m_GoAbyssLevel/m_BtnAbyssBackHall",
       &UIBattleResult::OnClickBtnBackHall);
    ui(m_BtnAbyssAgain, "Bg/m_GoAbyssLevel/m_BtnAbyssAgain", &UIBattleResult::OnClickBtnAbyssAgain);
    ui(m_TxtAbyssAgain, "Bg/m_GoAbyssLevel/m_BtnAbyssAgain/m_TxtAbyssAgain");
}

void UIBattleResult::Created() {
    RegisterMessage(UIMsgIDDef::ON_SETTLEDOUBLEREWARD_NOTIFY, [this] {
        // The flag must be set before OnShow, which reads it to grey the button.
        bDoubleReward = true;
        OnShow();
    });
    // Late rewards move the buttons, and add the one that uses one of the day's doubles.
    RedrawOn(&UIIWindow::IgnoreAllTaps, UIMsgIDDef::ON_STAGE_AWARD_ARRIVED);
    // The change of the count redraws as well, because OnShow prints how many doubles are left.
    RedrawOn(&UIBattleResult::OnShow, UIMsgIDDef::ON_STAGE_AWARD_ARRIVED,
             UIMsgIDDef::ON_SETTLEDOUBLEREWARDCNTUPDATE_NOTIFY);
}

/// True when the side that was played or watched has won.
bool UIBattleResult::IsWon() const {
    // The record must not be null here; OnOpen returns before its first call when it is missing.
    const BattleSettleParam& record = *m_resultParam.m_BattleSettleParam;
    // A result that names neither side as the winner is not a win for anyone, and a side other
    // than LEGION_EVIL is matched against JUSTICE_WIN.
    return record.battleResult == (record.myLegionType == LegionType::LEGION_EVIL
                                       ? BattleRusult::EVIL_WIN
                                       : BattleRusult::JUSTICE_WIN);
}

void UIBattleResult::OnOpen() {
    GameSpeedManager::Instance().ForceResume();
    UIManager::Instance()->HideBackCavas();  // with the health bars of surviving monsters
    // Some battles pass only the record.
    if (const auto* param = Param<BattleResultParam>())
        m_resultParam = *param;
    else if (const auto* record = Param<std::shared_ptr<BattleSettleParam>>())
        m_resultParam = {nullptr, *record};
    // Everything below relies on the record, beginning with IsWon on the next statement, so the
    // method stops here when neither form of the parameter supplied one.
    if (!m_resultParam.m_BattleSettleParam)
        return LogUtils::LogError("UIBattleResult.m_resultParam is null");
    UIMainContext::bLastBattleLose = !IsWon();

    const bool isAbyss = UIBattleContext::levelType == BattleLevelType::LEVEL_ABYSS;
    // Exactly one of the two button groups is shown, chosen by the level type.
    EngineUtils::SetActive(m_GoNormalLevel, !isAbyss);
    EngineUtils::SetActive(m_GoAbyssLevel, isAbyss);
    // The label promises the next floor only if NextFloor really moves on. After a defeat, or a
    // win on the last floor, it offers the same floor again.
    m_TxtAbyssAgain->SetText(UIManager::Instance()->GetLanguageByKey(
        NextFloor(IsWon()) > UIBattleContext::levelID ? Texts::NextFloor : Texts::FloorAgain));
    AudioMgr::Ins()->PlayAudio(IsWon() ? AudioPath::VictoryAudio : AudioPath::DefeatedAudio,
                               AudioMgr::AudioType::AUDIO_EFFECT);
    EngineUtils::SetActive(m_GoWinTitle, IsWon());
    const BattleRusult result = m_resultParam.m_BattleSettleParam->battleResult;
    // An undecided battle shows neither title, so "not won" alone is not enough to show the
    // defeat.
    const bool isDecided = result == BattleRusult::JUSTICE_WIN || result == BattleRusult::EVIL_WIN;
    EngineUtils::SetActive(m_GoFailTitle, isDecided && !IsWon());
    // Must follow the lines that set m_GoFailTitle, because its active state tells the method
    // whether there was a defeat.
    ShowAdviceAfterDefeat();
    // A missing hero costs only the skill list; the error is logged and the window carries on.
    if (BattleActorExport* hero = Hero())
        UIBattleResultSkillItem::Fill(*this, m_TransResoultSkillContent, hero, m_autoSkillItemList);
    else
        LogUtils::LogError("UIBattleResult.m_controllerHero is null");
    if (auto* animation = Owner()->Get<engine::Animation>())
        animation->Play(IsWon() ? "Ani_battle_win" : "Ani_battle_lose");
}

/// After a defeat, shows the wave reached, where the wall broke, which skill did most damage, and
/// how the player can get stronger, unless they only watched.
void UIBattleResult::ShowAdviceAfterDefeat() {
    // A missing battle also leaves spawns null, so hasAdvice below guarantees the battle, the
    // spawns and the hero for the rest of the method.
    const BattleExport* battle = BattleExport::GetInstance();
    const BattleSpawnExport* spawns = battle ? battle->GetBattleSpawnExport() : nullptr;
    const BattleActorExport* hero = Hero();
    const bool hasAdvice = m_GoFailTitle->IsActive() && spawns && hero;
    EngineUtils::SetActive(m_GoLost, hasAdvice);
    if (!hasAdvice) return;
    const auto showLine = [](engine::Text& line, bool isShown, int key, const auto&... values) {
        EngineUtils::SetActive(line.Owner(), isShown);
        if (isShown) line.SetText(UIManager::Instance()->GetLanguageByKey(key, values...));
    };
    TList<BattleSpawnMonsterExport> monsters;  // without monsters there is still one empty wave
    spawns->GetBattleSpawnMonsterExport(monsters);
    const int waves = monsters.Count() > 0 ? spawns->GetMaxLevel() : 0;
    // The level counts from 0: level 4 of 10 waves reads as wave 5 of 10, and the cap stops it at
    // 10. With no waves the line is hidden.
    showLine(*m_TxtReached, waves > 0, Texts::ReachedWave, std::min(spawns->GetLevel() + 1, waves),
             waves);
    const std::optional<int> third = FindWallBreach(*battle, *hero);
    // A teammate may have given up for both.
    const bool isGivenUp =
        battle->IsNetMode() && battle->GetControlBattleTeam()->GetLegionAliveBase();
    // The three section texts must have consecutive keys, because the section from 0 to 2 is added
    // to BrokeAt. Giving up, recognised by a wall that still stands in a networked battle, takes
    // precedence over them.
    showLine(*m_TxtBroken, third || isGivenUp,
             isGivenUp ? Texts::GivenUp : Texts::BrokeAt + third.value_or(0));
    const auto* best = FindTopDamageSkill(*hero);
    // The name is read only if a skill was found, since the arguments are evaluated even for a
    // hidden line.
    showLine(*m_TxtBest, best, Texts::SkillDidMost, best ? best->GetName() : std::string());
    const bool isWatched = battle->IsAudienceMode() || battle->IsReplaysMode();
    // Spectators and viewers of replays get 0, which hides the line, as the battle says nothing
    // about their own progress.
    const int hint = isWatched ? 0 : FindGrowthHint(*hero);
    showLine(*m_TxtStronger, hint != 0, hint);
}

void UIBattleResult::OnShow() {
    // The rows are filled first because the visibility of the double button below depends on
    // whether this list is empty.
    UICommonRewardItem::Fill(*this, m_TransResoultRewardContent,
                             PlayerDataMgr::GetDataMgr<MatchDataMgr>()->GetLevelAwardDataList(),
                             m_UICommonRewardItemList);
    const auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    const int left = stages.GetLeftLevelDoubleRewardCnt();
    m_TxtDoubleLeftCnt->SetText(UIManager::Instance()->GetLanguageByKey(
        Texts::DoublesLeft, left, stages.GetMaxLevelDoubleRewardCnt()));
    // Without rewards there is nothing to double.
    EngineUtils::SetActive(m_BtnDouble->Owner(), !m_UICommonRewardItemList.empty());
    // The grey look follows the same two conditions that OnClickBtnDouble checks, so keep them in
    // step; there a tap is answered with the matching tip.
    EngineUtils::SetGray(m_BtnDouble->Owner()->Get<engine::Image>(), left < 1 || bDoubleReward);
}

void UIBattleResult::OnClickBtnBackHall() {
    GameSpeedManager::Instance().ForceResume();
    // The window is hidden by its registered name before the scene changes.
    UIManager::Instance()->HideWindow("UIBattleResult");
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

void UIBattleResult::OnClickBtnDouble() {
    auto& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    if (bDoubleReward) return UICommonTips::Show(Texts::IsDoubled);
    if (stages.GetLeftLevelDoubleRewardCnt() < 1) return UICommonTips::Show(Texts::NoDoublesLeft);
    // Only sends the request. bDoubleReward stays false until the notification arrives, and that
    // message then redraws the rewards.
    stages.OnC2sDoubleStageAwardReq();
}

void UIBattleResult::OnClickBtnAbyssAgain() {
    constexpr auto kAbyss = BattleLevelType::LEVEL_ABYSS;
    const auto& account = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    // Abyss battles share a counter with a maximum. Once it is reached, the player gets a tip and
    // stays on this window.
    if (account.GetCurMopUpCnt(kAbyss) >= account.GetMaxMopUpCnt(kAbyss))
        return UICommonTips::Show(Texts::NoAbyssTriesLeft);
    // Both fields are set before leaving, since the way to the next floor leads through the lobby.
    // NextFloor gives the same floor that the button's label was based on.
    UIBattleContext::nAgainBattle = true;
    UIBattleContext::nAgainBattleID = NextFloor(IsWon());
    OnClickBtnBackHall();
}
