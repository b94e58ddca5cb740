/*
 * Gives animation tests an engine without a window, an object to animate, clips built from short
 * texts and a component that records clip events. Time moves only through Frames, and TearDown
 * clears the scene and restores the time scale for the next test.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/animation/Clip.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {

/// An object to animate, and frames of a tenth of a second.
class AnimationScene : public testing::Test {
  protected:
    static void SetUpTestSuite() { Start({.headless = true}); }
    void TearDown() override {
        Loop::Reset();
        Clock::SetTimeScale(1);
    }

    // Keys are pairs of time and value: "0:0 1:10" rises from 0 to 10 in one second, and the clip
    // becomes one second long.
    static std::shared_ptr<Clip> MakeClip(std::string_view name, ClipField field,
                                          std::string_view keys, Wrap wrap = Wrap::Once) {
        auto clip = std::make_shared<Clip>();
        clip->name = name;
        clip->wrap = wrap;
        Curve curve;
        EXPECT_TRUE(Curve::Parse(keys, curve));
        clip->length = curve.Duration();
        // The empty path makes the track act on the animated object itself.
        clip->tracks.push_back({"", field, curve});
        return clip;
    }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) Loop::Step(0.1f);
    }
    float X() const { return m_Object->LocalPosition().x; }
    float Y() const { return m_Object->LocalPosition().y; }

    Object* m_Object = Object::Create("animated");
};

/// Receives the events of clips.
class Listener : public Component {
  public:
    // Clip events carry only the name of a method, so Heard has to be registered under that name.
    static void Describe(Fields& f) { f.Method("Heard", &Listener::Heard); }
    void Heard() {
        ++count;
        texts += Clip::EventText();
        // Comes last, since an answer may destroy the object and this listener with it.
        if (answer) answer();
    }
    int count = 0;
    std::string texts;
    std::function<void()> answer;
};

}  // namespace engine
