/*
 * Drives the skill list, details page, wall upgrade, unlock window and tutorial with simulated
 * presses, then checks both the player data and what the screens show. Expected prices, damage and
 * cooldowns are computed from the table rows, so the tests follow a change of balance. A test
 * enters the lobby before it opens a window, and the skill tab also needs its system unlocked. Two
 * tests restart client and server halfway to tell saved progress from progress held in memory.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>

#include "Amounts.h"
#include "app/StagePlayer.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/controls/PointerEvent.h"
#include "engine/drawing/Camera.h"
#include "engine_core/Parse.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Skills.h"
#include "tables/growth/SkillUpgrades.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

namespace {

using Ids::Items;
using Ids::Skills;
using MobaResDBMeta::ResAttrType;

class SkillScreensTest : public StagePlayer {
  protected:
    using Upgrade = ResSkillUpgradeDescExport;
    // Level rows are numbered skill id times 100 plus level, so kSpark + level - 1 is the row of a
    // level and kSpark + 1 is level 2.
    static constexpr int kSpark = Skills::Spark * 100 + 1;  // its first level

    static int LevelOf(int skill) {
        return PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()
            ->GetSkillGroupUpgradeByGroupId(skill)
            ->curSkillLevel;
    }
    /// True when `child` is shown at `parent`: a lesson's finger on a button, a red dot on a tab.
    static bool IsShownOn(const char* parent, const char* child) {
        // The part before the first slash names an active object, the rest is a path below it:
        // "SkillIPage/m_BtnSkill" looks for m_BtnSkill under SkillIPage. The path needs a slash,
        // since without one the object would be searched for below itself.
        const std::string_view path = parent;
        const size_t end = path.find('/');
        const engine::Object* root = engine::Object::FindActive(path.substr(0, end));
        const engine::Object* node = root ? root->Find(path.substr(end + 1)) : nullptr;
        const engine::Object* shown = node ? node->Find(child) : nullptr;
        // A missing root, node or child counts as not shown, which lets callers poll while a
        // window is still being built.
        return shown && shown->IsActive();
    }
    // The finger exists under two object names, and either one counts as a lesson on this button.
    static bool IsTaught(const char* button) {
        return IsShownOn(button, "UIyindaoxiaoshou") || IsShownOn(button, "UIyindaoxiaoshou_up");
    }
    static bool HasRedPoint() {
        return IsShownOn("SkillIPage/m_TransSkillRedParent", "UIRedPoint");
    }
    /// The damage of Spark at its second level.
    static double NextLevelDamage() {
        // Both factors are stored in ten-thousandths, so 12000 means 1.2 times. The coefficient
        // comes from the level 2 row, while the phase row is found by skill id alone.
        constexpr int kHit = Skills::Spark * 1000 + 10;
        return Keeper().GetAttr(ResAttrType::EN_ATTR_ATK) *
               (RowOf<ResSkillDescExport>(kSpark + 1)->iDamageCoefficient() / 10000.0) *
               (RowOf<ResSkillPhaseDescExport>(kHit)->GetSkillEffect(0)->iDamageAdd() / 10000.0);
    }
    /// True while this number rises from an enemy.
    static bool IsHitFor(double damage) {
        // Without this layer there are no numbers yet, which is an ordinary "not so far" for a
        // caller that polls.
        const engine::Object* layer = engine::Object::FindActive("normal");
        if (!layer) return false;
        return std::ranges::any_of(
            layer->GetAllInChildren<engine::Text>(), [damage](const auto* number) {
                // The text is a whole number but the damage may have a fraction, so 123.6 accepts
                // both 123 and 124. Text that is no number counts as 0.
                return std::abs(engine::ParseInt(number->GetText()).value_or(0) - damage) < 1;
            });
    }
    /// The values on the page of the open skill: damage and cooldown in seconds.
    static std::vector<std::string> ShownStats() {
        std::vector<std::string> figures;
        // The page must be open already, as the result is used without a check.
        const engine::Object* page = UIManager::Instance()->GetInterface("UISkillUpgradeDetails");
        // Each value sits in an object of the same name, so the order of the texts tells them
        // apart. ExpectedStats has to list its values in that order.
        for (const auto* text : page->GetAllInChildren<engine::Text>())
            if (text->Owner()->Name() == "m_TxtAttrValue1") figures.push_back(text->GetText());
        return figures;
    }
    /// What they should be for this level of Spark.
    static std::vector<std::string> ExpectedStats(int level) {
        const auto& row = *RowOf<ResSkillDisplayDescExport>(kSpark + level - 1);
        // Held as an int so that the damage is divided as whole numbers: attack 55 with a
        // parameter of 12500 gives 687500 / 10000 = 68.
        const int attack =
            PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>()->GetAttr(ResAttrType::EN_ATTR_ATK);
        // The cooldown is divided as a double and keeps one decimal, so 85000 becomes "8.5".
        return {std::to_string(attack * row.GetSkillAttrs(0)->iParam() / 10000),
                engine::Format("{0:F1}", row.GetSkillAttrs(1)->iParam() / 10000.0)};
    }
    // Relies on Spark being the first cell of the list. A failed ASSERT leaves only this helper,
    // and the calling test carries on.
    void OpenSpark() {
        Press("SkillIPage/m_BtnSkill");
        ASSERT_TRUE(WaitUntilShown("UISkillUpgradeMain"));
        PressCell("m_TransSkillUpItemParent", 0, "m_BtnSkill");
        ASSERT_TRUE(WaitUntilShown("UISkillUpgradeDetails"));
    }
};

TEST_F(SkillScreensTest, UpgradesSkillOncePerPaymentAndSavesIt) {
    constexpr char kLevel[] =
        "Scroll View/Viewport/m_TransSkillUpItemParent/UISkillUpgradeItem/m_TxtSkillLv";
    // The row of the current level holds the price of leaving it, so the level 1 row pays for
    // level 2.
    const int gold = PriceOf<Upgrade>(Items::Gold, kSpark);
    EnterLobby();
    Unlock(SYSTEMTYPE_SKILL);
    SetCount(Items::Gold, 1000);
    // Glass for exactly one upgrade, while gold is plentiful: a second upgrade can then fail only
    // for want of glass.
    SetCount(Items::Glass, PriceOf<Upgrade>(Items::Glass, kSpark));
    UITap::ignoreDuration = 0.5f;
    OpenSpark();
    // Pressed as soon as the page is up, like the second half of a double tap, and so within the
    // ignored half second. The wait after it gives a wrong upgrade time to show.
    Press("UISkillUpgradeDetails/m_BtnUpgrade");
    Wait(0.5f);
    EXPECT_EQ(LevelOf(Skills::Spark), 1) << "a double tap on the list entry upgraded it";
    // Switches the delay off, so that from here the payment alone limits the upgrades.
    UITap::ignoreDuration = 0;
    EXPECT_EQ(ShownStats(), ExpectedStats(1));
    Press("UISkillUpgradeDetails/m_BtnUpgrade");
    Press("UISkillUpgradeDetails/m_BtnUpgrade");  // too early, and then there is no glass left
    EXPECT_TRUE(WaitUntil([] { return LevelOf(Skills::Spark) == 2; }));
    EXPECT_EQ(TextAt("UISkillUpgradeMain", kLevel), "2级");
    EXPECT_EQ(ShownStats(), ExpectedStats(2));
    // With no glass left this press must bring up a message and cost nothing, which the exact
    // counts below confirm.
    Press("UISkillUpgradeDetails/m_BtnUpgrade");
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    EXPECT_EQ(ItemCount(Items::Gold), 1000 - gold);
    EXPECT_EQ(ItemCount(Items::Glass), 0);

    RestartClientAndServer();
    EnterLobby();
    // The restarted client has to get level 2 from saved data.
    EXPECT_EQ(LevelOf(Skills::Spark), 2);
    OpenSpark();
    Press("UISkillUpgradeDetails/m_BtnClose");
    Wait(0.3f);
    StartLatestStage();
    // Shows that the saved level counts in battle too, not just on the lobby pages. The long limit
    // leaves Spark time to reach an enemy.
    EXPECT_TRUE(WaitUntil([] { return IsHitFor(NextLevelDamage()); }, 60));
}

TEST_F(SkillScreensTest, DoubleTapUpgradesSkillOnlyOnce) {
    proto::PlayerData player;
    player.level = 1;
    player.wall_level = 2;  // unlocks a skill of the wall
    EnterLobby(player);
    Unlock(SYSTEMTYPE_SKILL);
    // More than one price of each, so that a lack of money does not hide a second upgrade.
    for (const int money : {Items::Gold, Items::Glass}) SetCount(money, 1000);
    UITap::ignoreDuration = 0.5f;
    // Expects the skill at level 1. The first wait outlasts the 0.5 of ignored taps since the
    // window opened, so the first press counts. Level 2 must arrive within 0.2, which puts the
    // second press inside the ignored time, and the last wait would reveal a late upgrade.
    const auto tapTwice = [this](int skill, const char* button) {
        Wait(0.6f);
        Press(button);
        EXPECT_TRUE(WaitUntil([=] { return LevelOf(skill) == 2; }, 0.2f)) << button;
        Press(button);
        Wait(0.3f);
        EXPECT_EQ(LevelOf(skill), 2) << button;
    };
    OpenSpark();
    tapTwice(Skills::Spark, "UISkillUpgradeDetails/m_BtnUpgrade");
    UIManager::Instance()->DisableWindow("UISkillUpgradeDetails");
    // The wall's skill is upgraded in a window of its own, so the delay has to work there as well.
    UIManager::Instance()->ShowWindow("UICastleWallLevelUp", Skills::WallBreath);
    tapTwice(Skills::WallBreath, "UICastleWallLevelUp/chuanngkou/m_Btn");
}

TEST_F(SkillScreensTest, TappedLinkInDescriptionOpensExplanation) {
    EnterLobby();
    Unlock(SYSTEMTYPE_SKILL);
    Press("SkillIPage/m_BtnSkill");
    ASSERT_TRUE(WaitUntilShown("UISkillUpgradeMain"));
    PressCell("m_TransSkillUpItemParent", 1, "m_BtnSkill");  // Ember Fan, whose text has a link
    ASSERT_TRUE(WaitUntilShown("UISkillUpgradeDetails"));
    Wait(0.3f);
    const auto* list = engine::Object::FindActive("m_InfinityUpgradeNodeParent");
    const auto* text = list->Child(1)->Find("m_TxtMeshProUISkillUpgradeDetails");
    const engine::Canvas* canvas = text->GetInParents<engine::Canvas>();
    // The centre of the text goes from its own space to the world and then, through the camera of
    // its canvas, to the screen point that a tap needs.
    const engine::Vec3 middle = text->PointToWorld(text->Box()->GetRect().Centre());
    const engine::Vec2 at = canvas->EventCamera()->WorldToScreen(middle);
    // Where the link lies in the line is not known, so up to 34 taps sweep from 250 left of the
    // centre to 245 right of it and stop once the explanation opens. The step of 15 must stay
    // narrower than the link.
    for (float x = -250; x < 250 && !IsShown("UISkillUpgradeTips"); x += 15)
        engine::Pointer::Tap(engine::Vec2{at.x + x, at.y});
    EXPECT_TRUE(WaitUntilShown("UISkillUpgradeTips", 0.3f));
}

TEST_F(SkillScreensTest, UnlockWindowShowsSkillNameAndNeverAStaleIcon) {
    EnterLobby();
    const auto showUnlock = [](int skill) {
        UIManager::Instance()->ShowWindow("UIUnlock",
                                          UIUnlockParam{UnlockType::SKILL, skill, {}, {}});
    };
    showUnlock(Skills::FrostLob);
    ASSERT_TRUE(WaitUntilShown("UIUnlock"));
    const auto* name = engine::Object::FindActive("m_TxtUnLockName");
    EXPECT_TRUE(name && !name->Get<engine::Text>()->GetText().empty());
    Wait(0.1f);
    const auto* icon = engine::Object::FindActive("m_ImgUnlockIcon")->Get<engine::Image>();
    const auto frostLob = icon->GetSprite();
    const auto* next = RowOf<ResSkillDisplayDescExport>(Skills::Undertow * 100 + 1);
    // Emptying the name in the loaded row makes a skill without an icon, the case in which the
    // previous sprite could linger.
    const_cast<ResSkillDisplayDescExport*>(next)->m_szIcon_Name.clear();
    showUnlock(Skills::Undertow);
    // Read from the same Image with no wait in between, so the old sprite must be gone as soon as
    // the window is shown again.
    EXPECT_TRUE(icon->GetSprite() != frostLob) << "the old icon is still shown";
    EXPECT_TRUE(icon->GetSprite()) << "an image without a sprite is a white rectangle";
}

TEST_F(SkillScreensTest, TutorialLeadsToFirstSkillUpgradeOnlyOnce) {
    constexpr char kTab[] = "SkillIPage/m_BtnSkill/m_TransSkillGuideParent",
                   kSkill[] = "m_TransSkillUpItemParent/UISkillUpgradeItem/m_BtnSkill",
                   kUpgrade[] = "UISkillUpgradeDetails/m_BtnUpgrade";
    EnterLobby();
    Unlock(SYSTEMTYPE_SKILL);
    SetCount(Items::Gold, 1000);
    // Pays for one upgrade only, which is why the red dot has to vanish after it.
    SetCount(Items::Glass, PriceOf<Upgrade>(Items::Glass, kSpark));
    Press("BattlePage/m_BtnBattle");
    EXPECT_TRUE(WaitUntil([&] { return IsTaught(kTab); }));
    EXPECT_TRUE(HasRedPoint());
    Press("SkillIPage/m_BtnSkill");
    EXPECT_TRUE(WaitUntil([&] { return IsTaught(kSkill); }));
    // The hand covers the next skill.
    const engine::Vec3 hand = UIManager::Instance()->GetCamera()->WorldToScreen(
        engine::Object::FindActive("hand")->Position());
    // Taps where the hand is drawn instead of pressing the button by name, and the lesson must
    // still move on to the upgrade button.
    EXPECT_TRUE(engine::Pointer::Tap(engine::Vec2{hand.x, hand.y}));
    EXPECT_TRUE(WaitUntil([&] { return IsTaught(kUpgrade); }));
    // The finger may point at one button at a time, so the earlier steps must have let go of it.
    EXPECT_FALSE(IsTaught(kTab) || IsTaught(kSkill));
    Press(kUpgrade);
    EXPECT_TRUE(WaitUntil([] { return LevelOf(Skills::Spark) == 2 && !HasRedPoint(); }));
    Press("UISkillUpgradeDetails/m_BtnClose");

    RestartClientAndServer();
    EnterLobby();
    // Watches for a while instead of looking once, as a lesson or dot that wrongly returns could
    // appear with a delay.
    EXPECT_FALSE(WaitUntil([&] { return IsTaught(kTab) || HasRedPoint(); }, 0.3f));
    OpenSpark();
    EXPECT_FALSE(WaitUntil([&] { return IsTaught(kSkill) || IsTaught(kUpgrade); }, 0.3f));
    SetCount(Items::Glass, 1000);  // enough for another skill, as there is gold left
    EXPECT_TRUE(WaitUntil(HasRedPoint));
}

}  // namespace
