/*
 * Gives control tests a running headless engine with a canvas. A test calls Show with its nodes,
 * which become children of the canvas, and then reaches them through Find. The engine's state is
 * static and shared by the tests of a program, so the constructor sets a known screen and time and
 * the destructor resets what a test may have left behind.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/Engine.h"
#include "engine/assets/TemplateReader.h"
#include "engine/controls/Controls.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {

/// A canvas of 750 x 1334 units on a screen of the same size, with the test's own content.
class TestScreen : public testing::Test {
  protected:
    TestScreen() {
        Start({.headless = true});
        Screen::Reset();
        Clock::SetRealTime(0);
    }
    ~TestScreen() override {
        Loop::Reset();
        Input::Reset();
        Pointer::Reset();
        Clock::Reset();
    }

    /// `nodes` are in the format of templates.
    void Show(const std::string& nodes) {
        std::string error;
        const auto roots = TemplateReader::Read("test.prefab",
                                                R"(
            <node name="UI">
              <node name="UICamera"><Camera orthographic="true" size="1"/></node>
              <node name="Canvas"><Canvas camera="@UICamera"/><InputRaycaster/><CanvasScaler/>)" +
                                                    nodes + "</node></node>",
                                                error);
        // On a reading error this leaves Show early, with m_Canvas still null.
        ASSERT_EQ(error, "");
        m_Canvas = Copy(roots.front())->Find("Canvas");
        Loop::Step(1 / 30.0f);
    }

    template <class T>
    T* Find(const std::string& path) const {
        // The path starts below the canvas and has to name an existing object, as the result is
        // used unchecked.
        return m_Canvas->Find(path)->Get<T>();
    }

    Object* m_Canvas = nullptr;
};

}  // namespace engine
