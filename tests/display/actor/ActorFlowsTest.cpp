/*
 * Checks which effect flows a dying actor starts and stops, and which colours the teams get. A
 * dispatcher that writes its calls into a string stands in for the display, so the first test
 * compares text instead of drawn effects. Both tests change state that outlives them, the
 * registered dispatcher and the controlled team, and put it back in their last lines.
 */
#include <gmock/gmock.h>

#include "battle/skills/flow/RuntimeFlow.h"
#include "display/ShownBattle.h"
#include "display/actor/ActorDisplayAuxEffect.h"
#include "display/actor/ActorDisplayHelper.h"
#include "tables/battle/MonsterDisplay.h"

namespace {

using enum TeamColorType;

/// Records which graphs are run.
class FlowLog : public BattleDispayEventDispatcher {
  public:
    int ExecuteBattleDispayFlow(const std::string& flow, const RuntimeFlowParam& param) override {
        log += flow + (param.casterActor ? " " : " without a unit ");
        // Ids count up from 1, so stopping the first flow logs "-1 ".
        return ++m_Last;
    }
    void StopBattleDispayFlow(int id) override { log += "-" + std::to_string(id) + " "; }
    std::string log;

  private:
    int m_Last = 0;
};

TEST(ActorFlowsTest, DeathEffectHidesTheModelAndStopsOnClear) {
    constexpr int kCrumb = ShownBattle::kCrumb, kCaptain = 20006;
    ShownBattle shown;
    std::vector<ResMobaMonsterSkinDescExport> skins(2);
    for (ResMobaMonsterSkinDescExport& skin : skins)
        skin.m_szModePath = "Assets/Res/Model/Crumb.prefab";
    skins[0].m_iResID = kCrumb;
    skins[1].m_iResID = kCaptain;
    // The crumb's row keeps an empty path, so its death must start no flow and leave its model
    // visible.
    skins[1].m_szDeathEffectPath = "captain_breaks";
    shown.rows.Write(skins);
    // The units are shut down before the tables are replaced and initialised again afterwards, so
    // that they do not keep working with the old rows.
    shown.units.OnUnInit();
    shown.Start();  // reads the new tables
    shown.units.OnInit(shown.battle->GetBattleExport().get());
    FlowLog log;
    BattleActor* captain = shown.PutShown({}, kCaptain);
    BattleActor* crumb = shown.PutShown({}, kCrumb);
    BattleDisplayUtils::Register(&shown.units, &log);
    for (const BattleActor* actor : {captain, crumb})
        shown.Of(actor)->GetActorDisplayAuxEffect()->OnDie();
    EXPECT_EQ(log.log, "captain_breaks ");
    EXPECT_FALSE(shown.Of(captain)->Owner()->Child(0)->IsActive());
    EXPECT_TRUE(shown.Of(crumb)->Owner()->Child(0)->IsActive());
    shown.Of(captain)->GetActorDisplayAuxEffect()->OnClear();
    EXPECT_THAT(log.log, testing::EndsWith(" -1 "));
    BattleDisplayUtils::Register(&shown.units, &shown.display);
}

TEST(ActorDisplayHelperTest, TheOwnTeamIsAlwaysBlue) {
    const auto colours = [](LegionType legion, BattleTeamType team) {
        BattleCore::SetControlBattleTeam(1, team, legion, false, false);
        // The colour map is rebuilt after the controlled team is set and before the colours are
        // read.
        ActorDisplayHelper::CreateIdentityColorMap();
        std::vector<TeamColorType> all;
        for (int i = 0; i < 7; ++i)
            all.push_back(ActorDisplayHelper::GetIndentityColor(static_cast<BattleTeamType>(i)));
        return all;
    };
    using testing::ElementsAre;
    // Position i holds the colour of team value i. With RED controlled, BLUE stands at position 1;
    // below, with BLUE controlled, it moves to position 2, and the later pairs swap as well.
    EXPECT_THAT(colours(LegionType::LEGION_JUSTICE, BattleTeamType::RED),
                ElementsAre(WHITE, BLUE, RED, YELLOW, GREEN, PINK, PURPLE));
    EXPECT_THAT(colours(LegionType::LEGION_EVIL, BattleTeamType::BLUE),
                ElementsAre(WHITE, RED, BLUE, GREEN, YELLOW, PURPLE, PINK));
    BattleCore::SetControlBattleTeam(0, {}, {}, false, false);  // restores the initial state
}

}  // namespace
