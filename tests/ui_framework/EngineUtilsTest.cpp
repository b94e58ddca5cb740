/*
 * Checks EngineUtils on live objects: names of computer players, label texts, replayed effects and
 * particles in paused time. Most tests work inside a WindowScene and advance time by running the
 * engine loop by hand. The label test leaves the scene out on purpose, as it needs the case
 * without a UI manager.
 */
#include "ui_framework/EngineUtils.h"

#include <gtest/gtest.h>

#include "engine/canvas/Text.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine_core/Clock.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/texts/UILanguageConfig.h"

namespace {

TEST(EngineUtilsTest, ShowsStrengthInComputerPlayerNames) {
    WindowScene scene;
    scene.AddFile("Assets/Res/data/UI/LanguageKey_SimChinese.txt",
                  "[Language]\n11130=Weak:\n11131=Fair:\n11132=Strong:\n");
    scene.ui.GetLanguageConfig()->OnInit();
    scene.Settle();
    // The number at the end picks the strength text, 2 giving key 11130 and 4 giving 11132, but
    // only for ids of 0 or less. With id 5 the name stays whole. Number 9 has no text, yet "ai_"
    // and the number are still cut off.
    const struct {
        const char* name;
        int playerId;
        const char* shown;
    } cases[] = {{"ai_Rose_2", 0, "Weak:Rose"},
                 {"ai_Rose_4", -3, "Strong:Rose"},
                 {"ai_Rose_4", 5, "ai_Rose_4"},
                 {"ai_Rose_9", 0, "Rose"},
                 {"Rose", 0, "Rose"}};
    for (const auto& [name, playerId, shown] : cases)
        EXPECT_EQ(EngineUtils::AiNameFormat(name, playerId), shown) << name;
}

TEST(EngineUtilsTest, SetTextKeepsLabelWhenNoUIManagerExists) {
    auto* label = engine::Object::Create("label")->Add<engine::Text>();
    label->SetText("Add one");
    EngineUtils::SetText(label, 11130);
    EXPECT_EQ(label->GetText(), "Add one");
    // There is no WindowScene here, so the test resets the loop itself.
    engine::Loop::Reset();
}

TEST(EngineUtilsTest, ReplaysEffectThatHasEndedOrIsOnItsWayBack) {
    WindowScene scene;
    scene.AddFile("glow.prefab", R"(<node name="glow"><TweenScale to="3 3 3"/><node name="rays">
        <CurveAnimation><curve field="scale.x" keys="0:1 1:3"/></CurveAnimation></node>
        <node name="pulse"><TweenScale to="3 3 3" style="pingPong"/></node></node>)");
    engine::Object* glow =
        engine::Copy(engine::Assets::LoadNow<engine::Template>("glow.prefab")->Root());
    // The second round starts 1.25 s after the first Replay, when "glow" and "rays" have ended and
    // "pulse" is on its way back. Each must start over from 1, and a quarter of the way to 3 is 1
    // + 2 * 0.25 = 1.5.
    for (const int time : {1, 2}) {
        EngineUtils::Replay(glow);
        engine::Loop::Run(0.25f);
        EXPECT_NEAR(glow->LocalScale().x, 1.5f, 0.2) << time;
        for (const char* part : {"rays", "pulse"})
            EXPECT_NEAR(glow->Child(part)->LocalScale().x, 1.5f, 0.2) << part << " " << time;
        engine::Loop::Run(1);
    }
}

TEST(EngineUtilsTest, ParticlesCanKeepMovingWhilePaused) {
    WindowScene scene;
    engine::Object* parent = engine::Object::Create("effect");
    auto* particles = engine::Object::Create("sparks", parent)->Add<engine::ParticleSystem>();
    // The call gets the parent, while the particles sit on its child, so the setting has to reach
    // down the tree.
    EngineUtils::SetParticleImpactOnScaleTime(parent, false, true);
    engine::Clock::SetTimeScale(0);
    engine::Loop::Run(1);
    // The time scale is shared by the whole process. It goes back to 1 before the check, so that
    // later tests do not run with time standing still.
    engine::Clock::SetTimeScale(1);
    EXPECT_NEAR(particles->ParticleCount(), particles->rate, 1);
}

}  // namespace
