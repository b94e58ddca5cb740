/*
 * Checks which numbers and words float above a unit that is hit or healed, when they appear and
 * when they go. The fixture loads the text prefab, waits for the manager to create its display and
 * then places one Crumb. Tests report hits to the shown battle, step the time with Show and read
 * the texts back from the two layers of the display.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "battle/actors/ActorTypes.h"
#include "display/ShownBattle.h"
#include "display/actor/ActorDisplayTypes.h"
#include "display/hud_text/HUDTextMgr.h"
#include "display/hud_text/PopupTextEmitter.h"
#include "engine/canvas/Text.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// The floating numbers of units that are hit.
class FloatingNumbersTest : public testing::Test {
  protected:
    FloatingNumbersTest() {
        asset = engine::Assets::LoadNow("Assets/Res/UI/Prefab/HUDTextDisplay.prefab");
        mgr = engine::Object::Create("battle")->Add<HUDTextMgr>();
        mgr->PrefabLoad();
        // The display is not there at once after PrefabLoad, so up to ten short frames are given
        // to it. It must exist before VisibleTexts is called, which does not test for null.
        for (int i = 0; i < 10 && !mgr->GetHUDTextDisplay(); ++i) shown.Show(0.02f);
        crumb = shown.PutShown({0, 0, 0});
        shown.Show(0.2f);
    }
    // By default a physical hit that is not critical. There is no attacker.
    void Hit(int damage, SkillDmgType type = SkillDmgType::SKILLDMGTYPE_PHY, bool crit = false) {
        shown.units.BeAttacked(BattleActorExport::Of(crumb), nullptr, damage, 0, crit, type, 0, 0);
    }
    // Texts of the normal layer come before those of the critical layer, whatever the order of the
    // hits; tests that compare the whole list depend on this.
    std::vector<std::string> VisibleTexts() const {
        std::vector<std::string> texts;
        for (const char* layer : {"normal", "critical"})
            for (const auto* text :
                 mgr->GetHUDTextDisplay()->Owner()->Child(layer)->GetAllInChildren<engine::Text>())
                texts.push_back(text->GetText());
        return texts;
    }

    ShownBattle shown;
    engine::AssetPtr asset;
    HUDTextMgr* mgr = nullptr;
    BattleActor* crumb = nullptr;
};

TEST_F(FloatingNumbersTest, BurstOfHitsShowsSixNumbersATenthOfASecondApart) {
    for (int damage = 1; damage <= 10; ++damage) Hit(damage);
    std::set<std::string> seen;
    for (size_t i = 0; i < 20; ++i) {
        // Slightly more than the interval of 0.1 s, so that each step brings one new number in
        // spite of rounding.
        shown.Show(0.101f);
        const auto now = VisibleTexts();
        seen.insert(now.begin(), now.end());
        // One number after the first step, six after the sixth, and still six after the twentieth:
        // hits 7 to 10 are dropped, not delayed.
        EXPECT_EQ(seen.size(), std::min<size_t>(i + 1, 6));
    }
    EXPECT_THAT(seen, ElementsAre("1", "2", "3", "4", "5", "6"));
    EXPECT_THAT(VisibleTexts(), IsEmpty()) << "after their time on the screen";
}

TEST_F(FloatingNumbersTest, HitTextDisappearsAfterTheLastHit) {
    PopupTextEmitter words;
    ActorDisplayHitInfo hit;
    hit.behit = BattleActorExport::Of(crumb);
    const auto show = [&](bool isHit) {
        for (int i = 0; i < 18; ++i) {  // ends in the middle of a word, which lasts half a second
            if (isHit) words.AddHitText({}, hit, "Immune", engine::kWhite, 0, 0, 0, 1);
            // Updated in both phases, with and without hits, because the emitter has to notice
            // that the hits have stopped.
            words.Update();
            shown.Show(0.1f);
        }
    };
    show(true);
    EXPECT_FALSE(VisibleTexts().empty());
    show(false);
    EXPECT_THAT(VisibleTexts(), IsEmpty());
}

TEST_F(FloatingNumbersTest, LargeNumbersAreAbbreviatedAndMagicDamageIsHidden) {
    Hit(2500);
    Hit(70, SkillDmgType::SKILLDMGTYPE_MGC);
    Hit(999, SkillDmgType::SKILLDMGTYPE_PHY, true);
    for (int i = 0; i < 3; ++i) shown.Show(0.101f);
    // 2500 is cut down to 2K, not rounded up, and 999 is still written in full. The magic damage
    // of 70 leaves no text at all.
    EXPECT_THAT(VisibleTexts(), ElementsAre("2K", "999"));
}

TEST_F(FloatingNumbersTest, HealNumberIsShownWithoutAPreviousHit) {
    // No hit comes before this, so the heal has to set up by itself what it needs to show its
    // number.
    shown.units.OnHPMPAffect(BattleActorExport::Of(crumb), nullptr, ResAttrType::EN_ATTR_HP, 40);
    shown.Show(0.101f);
    shown.Show(0.05f);
    EXPECT_THAT(VisibleTexts(), ElementsAre("40"));
}

}  // namespace
