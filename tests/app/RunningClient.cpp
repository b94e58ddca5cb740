/*
 * Starts the engine without a window and with its clock at zero for each test, and resets the
 * global state afterwards so that no test affects the next. The other functions step frames, look
 * for windows or read the log files.
 */
#include "app/RunningClient.h"

#include "engine/device/Screen.h"

RunningClient::RunningClient() {
    engine::Start({.headless = true});
    engine::Clock::SetRealTime(0);
    // Tests tap faster than people do, and such taps would otherwise be ignored.
    UITap::ignoreDuration = engine::DialogComponent::ignoreDuration = 0;
    engine::TextAssets::SetRoots({content, "content", engine::Files::ProgramFolder() + "/content"});
    engine::Assets::ClearCache();
    engine::LoginSdk::Script& player = engine::LoginSdk::GetScript();
    player.agreesToPrivacy = player.pays = true;
}
RunningClient::~RunningClient() {
    // Comes first, so the client is no longer running when its services are reset.
    engine::Loop::Reset();
    engine::TextAssets::SetUpdates("");
    engine::Assets::Reset();
    engine::Settings::Reload();
    engine::Application::Reset();
    engine::Screen::Reset();
    engine::Input::Reset();
    engine::Pointer::Reset();
    engine::Clock::Reset();
    BuildFlags::Reset();
    AppSettings::Reset();
}
bool RunningClient::WaitUntil(const std::function<bool()>& condition) {
    // At most 100 frames, a little over 3 seconds of game time.
    for (int frame = 0; frame < 100 && !condition(); ++frame) engine::Loop::Step(1 / 30.0f);
    return condition();
}
bool RunningClient::IsShown(std::string_view window) {
    return UIManager::Instance()->GetUIWindow(window) != nullptr;
}
bool RunningClient::IsAtLogin() {
    return IsShown("UILoginMain") && !IsShown("UICommonLoading");
}
bool RunningClient::IsDialogOpen() {
    return GameEntry::Dialog()->IsOpen();
}
std::string RunningClient::DialogText() {
    // Call this only while a dialog is open, as the object must exist.
    return engine::Object::FindActive("message")->Get<engine::Text>()->GetText();
}
std::string RunningClient::Log() const {
    std::string text;
    for (const std::string& file : engine::Files::List(m_Folder / "Log"))
        text += engine::Files::Read(m_Folder / "Log/" + file).value_or("");
    return text;
}
int RunningClient::CountInLog(std::string_view words) const {
    const std::string log = Log();
    int count = 0;
    // Moves on by one character, so overlapping matches count: "aa" is found twice in "aaa".
    for (size_t at = 0; (at = log.find(words, at)) != log.npos; ++at) ++count;
    return count;
}
