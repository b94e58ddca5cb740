#include <gmock/gmock.h>

#include <algorithm>

#include "battle/actors/ActorTypes.h"
#include "display/ShownBattle.h"
#include "display/actor/ActorDisplayTypes.h"
#include "display/hud_text/HUDTextMgr.h"
#include "display/hud_text/PopupTextEmitter.h"
#include "engine/canvas/Text.h"
#include "engine_core/Random.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Numbers that jump off units which are hit.
class FloatingNumbersTest : public testing::Test {
  protected:
    FloatingNumbersTest() {
        engine::Random::Seed(1);  // each number flies its own way
        kept = engine::Assets::LoadNow("Assets/Res/UI/Prefab/HUDTextDisplay.prefab");
        mgr = engine::Object::Create("battle")->Add<HUDTextMgr>();
        mgr->PrefabLoad();
        for (int i = 0; i < 10 && !mgr->GetHUDTextDisplay(); ++i) shown.Show(0.02f);
        crumb = shown.PutShown({0, 0, 0});
        shown.Show(0.2f);
    }
    void Hit(int damage, SkillDmgType type = SkillDmgType::SKILLDMGTYPE_PHY, bool crit = false) {
        shown.units.BeAttacked(BattleActorExport::Of(crumb), nullptr, damage, 0, crit, type, 0, 0);
    }
    /// What stands on the screen now.
    std::vector<std::string> Seen() const {
        std::vector<std::string> texts;
        for (const char* layer : {"normal", "critical"})
            for (const auto* text :
                 mgr->GetHUDTextDisplay()->Owner()->Child(layer)->AllBelow<engine::Text>())
                texts.push_back(text->GetText());
        return texts;
    }

    ShownBattle shown;
    engine::AssetPtr kept;
    HUDTextMgr* mgr = nullptr;
    BattleActor* crumb = nullptr;
};

TEST_F(FloatingNumbersTest, OfABurstSixAreSeenOneATenthOfASecondApart) {
    for (int damage = 1; damage <= 10; ++damage) Hit(damage);
    std::set<std::string> seen;
    for (size_t i = 0; i < 20; ++i) {
        shown.Show(0.101f);
        const auto now = Seen();
        seen.insert(now.begin(), now.end());
        EXPECT_EQ(seen.size(), std::min<size_t>(i + 1, 6));
    }
    EXPECT_THAT(seen, ElementsAre("1", "2", "3", "4", "5", "6"));
    EXPECT_THAT(Seen(), IsEmpty()) << "they stay";
}

TEST_F(FloatingNumbersTest, TheWordsOfManyHitsEndWithThem) {
    PopupTextEmitter words;
    ActorDisplayHitInfo hit;
    hit.behit = BattleActorExport::Of(crumb);
    const auto show = [&](bool isHit) {
        for (int i = 0; i < 20; ++i) {
            if (isHit) words.AddHitText({}, hit, "Immune", engine::kWhite, 0, 0, 0, 1);
            words.Update();
            shown.Show(0.1f);
        }
    };
    show(true);
    EXPECT_FALSE(Seen().empty());
    show(false);
    EXPECT_THAT(Seen(), IsEmpty());
}

TEST_F(FloatingNumbersTest, LargeOnesAreShortAndMagicOnesAreNotShown) {
    Hit(2500);
    Hit(70, SkillDmgType::SKILLDMGTYPE_MGC);
    Hit(999, SkillDmgType::SKILLDMGTYPE_PHY, true);
    for (int i = 0; i < 3; ++i) shown.Show(0.101f);
    EXPECT_THAT(Seen(), ElementsAre("2K", "999"));
}

TEST_F(FloatingNumbersTest, AHealIsSeenOnANodeThatNeverShowedAHit) {
    shown.units.OnHPMPAffect(BattleActorExport::Of(crumb), nullptr, ResAttrType::EN_ATTR_HP, 40);
    shown.Show(0.101f);
    shown.Show(0.05f);
    EXPECT_THAT(Seen(), ElementsAre("40"));
}

TEST_F(FloatingNumbersTest, TheBarAtTheTopOfTheScreenHidesNone) {
    constexpr float kBar = 140, kHalfANumber = 15;
    HUDTextDisplay& numbers = *mgr->GetHUDTextDisplay();
    const float top = numbers.Owner()->Box()->GetRect().Top();
    HUDTextDisplay::Text hit;
    hit.type = HUDFontType::NormalDamage;
    hit.text = "70";
    hit.pos = numbers.Owner()->PointToWorld({0, top, 0});
    for (int i = 0; i < 20; ++i) numbers.Add(hit);
    shown.Show(0.4f);
    for (const engine::Object* number : numbers.Owner()->Child("normal")->Children())
        EXPECT_LT(number->LocalPosition().y, top - kBar - kHalfANumber);
    EXPECT_EQ(Seen().size(), 20);
}

TEST_F(FloatingNumbersTest, ThoseOfOneMomentLieBesideEachOther) {
    HUDTextDisplay& numbers = *mgr->GetHUDTextDisplay();
    HUDTextDisplay::Text hit;
    hit.text = "104";
    hit.pos = numbers.Owner()->PointToWorld({0, -300, 0});
    constexpr int kAtOnce = 8;
    for (int i = 0; i < kAtOnce; ++i) numbers.Add(hit);
    shown.Show(0.3f);
    std::vector<engine::Rect> rooms;
    for (const engine::Object* number : numbers.Owner()->Child("normal")->Children()) {
        const engine::Vec2 size =
            number->Child("text")->Get<engine::Text>()->PreferredSize() * number->LocalScale().x;
        const engine::Vec3 middle = number->LocalPosition();
        const engine::Rect room{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
        for (const engine::Rect& other : rooms) {
            const engine::Rect both = room.Intersection(other);
            EXPECT_LT(both.width * both.height, size.x * size.y / 10) << rooms.size();
        }
        rooms.push_back(room);
    }
    EXPECT_EQ(rooms.size(), kAtOnce);
}

}  // namespace
