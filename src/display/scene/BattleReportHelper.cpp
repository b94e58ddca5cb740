/*
 * Turns battle events into reports for the player. Each event method decides whether its event is
 * worth a report, fills in who did it and to whom, and hands the data to PostMessage(), which adds
 * an id and sends it on. Some events lead to further checks: a hero kill may also credit a helper,
 * and a soldier's death may reveal that the enemy has none left. Thresholds come from the battle
 * settings, which are usable only between ReadBattleConfigSetting() and Reset(). Without them, the
 * reports that need a threshold are left out or fall back to a plain form.
 */
#include "display/scene/BattleReportHelper.h"

#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/protocol/FrameCommands.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Battle.h"

using enum BattleCongfigType;
using Data = BattleReportMessageData;

namespace {

// Only a gate: the rows stay in the tables and are looked up again on each call of Setting().
bool s_HasSettings = false;

/// Returns null before ReadBattleConfigSetting(), and when the tables lack the setting.
const ResBattleSettingDescExport* Setting(BattleCongfigType type) {
    if (!s_HasSettings) return nullptr;
    return BattleRowOf<ResBattleSettingDescExport>(static_cast<int>(type));
}

Data MakeReport(ReportType type, ReportSubType subType, BattleTeamType by) {
    return {.reportType = type, .subType = subType, .actorType = by};
}

Data MakeReportBy(const BattleActorExport* actor, ReportType type, ReportSubType subType) {
    // The actor must not be null. Its team and skin identify the one who gets the credit, and the
    // remaining fields keep their defaults until the caller fills them.
    Data data = MakeReport(type, subType, actor->GetTeamType());
    data.actorHeroSkinId = actor->GetModelSkinID();
    return data;
}

/// Uses single precision, as the percentages in the settings expect.
bool IsPercentageAtLeast(int part, int total, int percent) {
    // 1 of 3 is about 33.3, which reaches 33 but not 34. A total of 0 does not stop the program,
    // as the division is in floating point: 0 of 0 is not a number and gives false, while a
    // positive part gives infinity and true.
    return static_cast<float>(part) * 100.0f / static_cast<float>(total) >=
           static_cast<float>(percent);
}

}  // namespace

void BattleReportHelper::ReadBattleConfigSetting() {
    s_HasSettings = true;
}

void BattleReportHelper::Reset() {
    s_HasSettings = false;
}

int BattleReportHelper::BaseRushTime() {
    constexpr int kDefaultTime = 300000;
    const auto* row = Setting(BATTLECONFIGTYPE_BASERUSHEVENTPARAM);
    // The default also applies while the settings have not been read, so callers always get a
    // usable time.
    return row ? row->GetParam(0) : kDefaultTime;
}

int BattleReportHelper::GetContinueKillPharse(int killNum) {
    constexpr int kLast = 4, kRepeatInterval = 5;
    const auto* row = Setting(BATTLECONFIGTYPE_CONTINUEKILLDOGFACEEVENTPARAM);
    if (!row) return -1;
    // The count must match a threshold exactly, so a phrase is given at the kill that reaches it
    // and not at those in between.
    for (int i = 0; i <= kLast; ++i)
        if (killNum == row->GetParam(i)) return i;
    // After the last threshold, its phrase repeats every 5 kills. If that threshold were 15, then
    // 20 and 25 would give 4, and 18 would give -1.
    const int beyond = killNum - row->GetParam(kLast);
    // The test for a positive difference is needed because a negative multiple of 5 also has
    // remainder 0: with a last threshold of 15, a count of 5 gives -10.
    return beyond > 0 && beyond % kRepeatInterval == 0 ? kLast : -1;
}

int BattleReportHelper::GetContinueKillBase(int phares) {
    constexpr int kPhrases = 5;
    const auto* row = Setting(BATTLECONFIGTYPE_CONTINUEKILLDOGFACEEVENTPARAM);
    // The reverse of GetContinueKillPharse(): from a phrase to the kills that it starts at. The
    // range check also catches the -1 which that method returns for no phrase.
    return row && phares >= 0 && phares < kPhrases ? row->GetParam(phares) : 0;
}

bool BattleReportHelper::CheckIsFirstBlood() {
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return false;
    // Adds up the kills of all teams, so this is true only after the first kill has been counted
    // and before the second. Asked too early or too late, it returns false.
    int kills = 0;
    for (const BattleTeamExport* team : battle->GetTeamList())
        kills += team->GetKillHeroCntRecord();
    return kills == 1;
}

void BattleReportHelper::PostMessage(Data data) {
    // Packs four values into decimal places. Actor type 2, killed type 3, killed actor type 1 and
    // subtype 4 give 2 + 30 + 100 + 40000 = 40132. The ids stay distinct as long as the first two
    // values are below 10 and the third is below 100.
    data.reportId = static_cast<int>(data.actorType) + static_cast<int>(data.bekillType) * 10 +
                    static_cast<int>(data.bekillActorType) * 100 +
                    static_cast<int>(data.subType) * 10000;
    // The window gets the full data. The event below carries only the actor's team and the id, so
    // the id must be computed before both.
    UIManager::PostMessage(UIMsgIDDef::UI_BATTLE_REPORT, data);
    BattleDisplayUtils::GetBattleDispayEvent().OnLocalBattleReportEvent(
        data.actorType, data.reportId, 0, CSBattleEventType::CSBATTLEEVENTTYPE_REPORT_REPLY);
}

// --- heroes ---

void BattleReportHelper::OnKillHero(BattleActorExport* killer, BattleActorExport* bekill,
                                    bool isTPK) {
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle || !battle->GetControlBattleTeam()) return;
    // Compares legions, not teams, so kills by allies count as ours too.
    const bool isOurs = killer->GetLegionType() == BattleCore::GetControlLegionType();
    const auto* row = Setting(BATTLECONFIGTYPE_KILLHEROEVENTPARAM);
    // A killer with little health left has struck back.
    const bool isStrikeBack =
        row && isOurs && killer->GetHPMax() > 0 &&
        static_cast<float>(killer->GetHP()) * 100.0f / static_cast<float>(killer->GetHPMax()) <=
            static_cast<float>(row->GetParam(0));
    // Striking back replaces the normal kill report. With a limit of 20, a killer on our side with
    // 150 of 1000 health is at 15 percent and qualifies. Without settings, it is always a normal
    // kill.
    Data data =
        MakeReportBy(killer, isStrikeBack ? ReportType::BattleHeroEvent : ReportType::HeroKill,
                     isStrikeBack ? ReportSubType::STRIKE_BACK : ReportSubType::HERO_KILL);
    data.bekillType = bekill->GetTeamType();
    data.bekillHeroSkinId = bekill->GetModelSkinID();
    // The skin in this field belongs to a hero. A soldier or building of another team has none to
    // show, so the skin is cleared, while a killer from the player's own team keeps its skin.
    if (killer->GetTeamType() != BattleCore::GetControlBattleTeamType() && !killer->IsHero())
        data.actorHeroSkinId = 0;
    PostMessage(data);
    // Sent in addition to the kill report, and after it.
    if (isTPK)
        PostMessage(MakeReportBy(killer, ReportType::BattleEvent, ReportSubType::TOTAL_PARTY_KILL));
    if (isOurs) OnSupportCheck(killer, bekill);
}

void BattleReportHelper::OnSupportCheck(BattleActorExport* killer, BattleActorExport* bekill) {
    const auto* row = Setting(BATTLECONFIGTYPE_KILLHEROEVENTPARAM);
    const BattleExport* battle = BattleExport::GetInstance();
    // Only a hero killed by a hero can have a helper to credit.
    if (!row || !battle || !killer || !bekill || !killer->IsHero() || !bekill->IsHero()) return;
    for (const BattleTeamExport* team : battle->GetTeamList()) {
        const BattleTeamType type = team->GetBattleTeamType();
        // Looks at the killer's allies only. The killer's own team already has the kill report.
        if (team->GetLegionType() != killer->GetLegionType() || type == killer->GetTeamType())
            continue;
        // Compares the damage of this ally's hero with all the hurt counted for the victim. 900 of
        // 2000 is 45 percent, enough for a threshold of 40.
        if (!IsPercentageAtLeast(bekill->GetDamageFromHero(type), bekill->GetContinueHurt(),
                                 row->GetParam(1)))
            continue;
        Data data = MakeReport(ReportType::BattleHeroEvent, ReportSubType::UlTIMATE_OUTPUT, type);
        data.bekillType = bekill->GetTeamType();
        data.bekillHeroSkinId = bekill->GetModelSkinID();
        // Without a hero the report is still sent, just without a skin.
        if (const BattleActorExport* hero = team->GetControlHero())
            data.actorHeroSkinId = hero->GetModelSkinID();
        // Stops at the first ally that qualifies, so one kill credits at most one helper, in the
        // order of the team list.
        return PostMessage(data);
    }
}

// --- soldiers and bosses ---

void BattleReportHelper::OnContinueKill(BattleActorExport* beKill, BattleActorExport* killer) {
    // The killer and its team must exist, but beKill may be null, which only skips the check for
    // the last soldier.
    const int phrase =
        GetContinueKillPharse(killer->GetBattleTeamExport()->GetContinueKillGogfaceCnt());
    // The phrase number is cast straight to a subtype, so the subtypes with values 0 to 4 must
    // stay in the order of the kill thresholds.
    if (phrase != -1)
        PostMessage(MakeReportBy(killer, ReportType::ContinueKillCount,
                                 static_cast<ReportSubType>(phrase)));
    // A summoned soldier is not counted among the enemy's forces, so its death cannot be the one
    // that ends them.
    if (beKill && !beKill->IsSummoned()) OnCheckAllDestory(killer);
}

void BattleReportHelper::OnCheckAllDestory(BattleActorExport* actor) {
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return;
    const LegionType enemy = actor->GetLegionType() == LegionType::LEGION_JUSTICE
                                 ? LegionType::LEGION_EVIL
                                 : LegionType::LEGION_JUSTICE;
    for (const BattleTeamExport* team : battle->GetTeamList()) {
        if (team->GetLegionType() != enemy) continue;
        // One living soldier that was not summoned is enough to stop. The soldier just killed must
        // therefore already be marked as dead when this runs.
        for (const BattleActorExport* soldier : team->GetMember(BattleActorType::DOGFACE))
            if (!soldier->IsSummoned() && !soldier->IsDead()) return;
    }
    PostMessage(MakeReportBy(actor, ReportType::BattleEvent, ReportSubType::ALL_DESTORY));
}

void BattleReportHelper::OnKillBoss(BattleActorExport* killer, BattleActorExport* bekill) {
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle || !battle->GetControlBattleTeam()) return;
    Data data = MakeReportBy(killer, ReportType::KillBoss, ReportSubType::KILL_BOSS);
    // Stricter than in OnKillHero(): the skin is cleared for every other team, even when a hero
    // made the kill.
    if (killer->GetTeamType() != BattleCore::GetControlBattleTeamType()) data.actorHeroSkinId = 0;
    data.bekillType = bekill->GetTeamType();
    data.bekillActorSkinId = bekill->GetModelSkinID();
    data.beKillResId = bekill->GetResID();
    PostMessage(data);
}

// --- buildings and places ---

void BattleReportHelper::OnDestoryBase(BattleActorExport* actor, BattleActorExport* baseActor,
                                       bool isRush) {
    Data data = MakeReportBy(actor, ReportType::BattleEvent,
                             isRush ? ReportSubType::BASE_RUSH : ReportSubType::BASE_DESTORY);
    // The type of the base also goes into the report id, in the hundreds, so different kinds of
    // bases get different ids.
    data.bekillActorType = baseActor->GetBattleActorType();
    data.bekillActorSkinId = baseActor->GetModelSkinID();
    PostMessage(data);
}

void BattleReportHelper::OnDestoryGoldMine(BattleActorExport* actor, BattleActorExport* killer) {
    Data data = MakeReportBy(actor, ReportType::BattleEvent, ReportSubType::GOLDMINE_DESTORY);
    data.bekillActorSkinId = killer->GetModelSkinID();
    PostMessage(data);
}

/// Ignores mines that exist from the start.
void BattleReportHelper::OnGoldMineFinished(BattleActorExport* buildExport) {
    constexpr int kStart = 60000;  // ms
    const BattleExport* battle = BattleExport::GetInstance();
    // With no battle, the time is unknown and nothing is reported. A mine finished at exactly
    // 60000 ms is reported.
    if (!battle || battle->GetBattleAccuTime() < kStart) return;
    if (buildExport->GetBattleActorType() != BattleActorType::GOLDMINE) return;
    // A building has no hero skin, so the hero of its team is named as the one who took the mine.
    // A team without a hero gets no report.
    const BattleActorExport* hero = buildExport->GetBattleTeamExport()->GetControlHero();
    if (!hero) return;
    Data data = MakeReportBy(hero, ReportType::BattleEvent, ReportSubType::GOLDMINE_OCCUPY);
    data.bekillActorSkinId = buildExport->GetModelSkinID();
    PostMessage(data);
}

void BattleReportHelper::OnWatchTowerCaptured(BattleTeamType teamType) {
    // Captures are credited to a team as a whole, so only the team type is known here and the
    // skins keep their defaults. The same holds for the two captures below.
    PostMessage(MakeReport(ReportType::BattleEvent, ReportSubType::WATCHTOWER_OCCUPY, teamType));
}

void BattleReportHelper::OnDivinationBallCaptured(BattleTeamType teamType) {
    PostMessage(
        MakeReport(ReportType::BattleEvent, ReportSubType::DIVINATION_BALL_OCCUPY, teamType));
}

void BattleReportHelper::OnDragonCaptured(BattleTeamType teamType) {
    PostMessage(MakeReport(ReportType::BattleEvent, ReportSubType::DRAGON_OCCUPY, teamType));
}
