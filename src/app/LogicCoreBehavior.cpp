/*
 * Makes the root component reachable through a static reference while it exists, and answers
 * whether the developers' panels are open. Battle and hall have separate modes, set as fields, and
 * both are judged by the same function.
 */
#include "app/LogicCoreBehavior.h"

#include "engine/device/Application.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"

const engine::EnumNames& NamesOf(LogicCoreBehavior::GmMode) {
    static const engine::EnumNames names{
        {{"OFF", 0}, {"ON", 1}, {"PHONE_OFF", 2}, {"RELEASE_OFF", 3}}};
    return names;
}

void LogicCoreBehavior::Describe(engine::Fields& f) {
    f("m_UIRoot", &LogicCoreBehavior::m_UIRoot);
    f("m_CanvasLayer", &LogicCoreBehavior::m_CanvasLayer);
    f("m_Camera", &LogicCoreBehavior::m_Camera);
    f("m_GmMode", &LogicCoreBehavior::m_GmMode);
    f("m_HallGmMode", &LogicCoreBehavior::m_HallGmMode);
}

void LogicCoreBehavior::Created() {
    instance = this;
}

// Cleared so that users of the static reference do not find a component that is gone.
void LogicCoreBehavior::Destroyed() {
    instance = nullptr;
}

void LogicCoreBehavior::OnInit() {}
void LogicCoreBehavior::OnEnterGame() {}
void LogicCoreBehavior::OnChangeSceneStart(SceneType) {}
void LogicCoreBehavior::OnChangeSceneEnd(SceneType, SceneType) {}
void LogicCoreBehavior::DoBackToLogin() {}
void LogicCoreBehavior::ReBackSceneToLogin() {}
void LogicCoreBehavior::ShowErrClientVersion(std::string_view) {}

namespace {

bool IsOpen(LogicCoreBehavior::GmMode mode) {
    using Mode = LogicCoreBehavior::GmMode;
    // Here the platform decides: the panels are open on a desktop and closed on every other
    // platform.
    if (mode == Mode::PHONE_OFF)
        return engine::Application::Platform() == engine::PlatformKind::Desktop;
    return mode != Mode::OFF;
}

}  // namespace

bool LogicCoreBehavior::IsOpenGM() const {
    return IsOpen(m_GmMode);
}

bool LogicCoreBehavior::IsHallOpenGM() const {
    return IsOpen(m_HallGmMode);
}
