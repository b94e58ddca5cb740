/*
 * Runs client and server in one thread, where neither moves unless a test waits. All waiting goes
 * through WaitUntil, which steps the server and then the client in frames of fixed length, so the
 * seconds are game time and pass as fast as the machine allows. The other helpers build on this:
 * they tap buttons or send developer commands and then wait for the effect.
 */
#include "app/PlayingClient.h"

#include "TestTables.h"
#include "tables/RowOf.h"
#include "ui_framework/UIWindowRegistry.h"

PlayingClient::PlayingClient() {
    constexpr double kMorning = 1'700'038'800;  // a Wednesday morning, far from midnight
    engine::Clock::SetUnixTime(kMorning);
    // Has to be set before Begin, which starts the client that connects to this address.
    UIServersListConfig::AddressOverrides = {{"127.0.0.1", server.Port()}};
    const TestTables tables(TestTables::OfLobby, content);
    Begin();
}
PlayingClient::~PlayingClient() {
    // The list is static and would lead later tests to a port that is no longer served.
    UIServersListConfig::AddressOverrides.clear();
}
void PlayingClient::StepServer() {
    server.Step();
}
void PlayingClient::Begin() {
    engine::Loop::Reset();
    // Without this, the account of the previous run would satisfy the wait below too early.
    UIMainContext::AccountID.clear();
    EXPECT_TRUE(StartClient());
    EXPECT_TRUE(WaitUntil([] { return IsAtLogin() && !UIMainContext::AccountID.empty(); }));
}
void PlayingClient::EnterLobby(proto::PlayerData player) {
    if (player.name.empty()) player.name = "Mira";
    // An account that exists is kept as it is, and `player` is then ignored.
    if (!server.accounts.Find(UIMainContext::AccountID))
        server.accounts.Add(UIMainContext::AccountID, player);
    Press("UILoginMain/account/m_BtnLogin");
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIHallLevelMain") && !IsShown("UICommonLoading"); }))
        << Log();
}
void PlayingClient::Command(const std::string& commands) {
    for (const std::string_view command : engine::Split(commands, '\n'))
        PlayerDataMgr::GetDataMgr<AccountDataMgr>()->OnGMReq(std::string(command));
    CloseAnnouncements();
}
void PlayingClient::Unlock(MobaResDBMeta::ResSystemType feature) {
    const auto* condition = RowOf<ResGuideUnLockSystemDescExport>(static_cast<int>(feature));
    // The command gets the number after the last stage to pass: 6 if stage 5 is required. A
    // feature without a row has no condition, so nothing is sent.
    if (condition)
        Command("unlock_game_level " + std::to_string(condition->chUnLockPassLevel() + 1));
}
void PlayingClient::SetCount(int item, int count) {
    // Sends the difference: 7 for a player who has 3 and needs 10, and -7 the other way round.
    Command(engine::Format("add_item {0} {1}", item, count - ItemCount(item)));
}
void PlayingClient::CloseAnnouncements() {
    const char* open = nullptr;
    const auto isAnnounced = [&open] {
        open = IsShown("UICommonAwardTips") ? "UICommonAwardTips/m_BtnClose"
               : IsShown("UIUnlock")        ? "UIUnlock/m_BtnClose"
                                            : nullptr;
        return open != nullptr;
    };
    const auto closeNotice = [] { UIManager::Instance()->DestroyWindow("UICommonTips"); };
    // Closing one window may bring up the next, so this goes on until 0.2 seconds pass without
    // any.
    while (WaitUntil(isAnnounced, 0.2f)) {
        closeNotice();  // it may cover the button for two seconds
        Press(open);
    }
    closeNotice();
}
void PlayingClient::RestartClientAndServer() {
    // The old server must be gone before the new one opens the same file. Building it in the same
    // place keeps `server` a plain member.
    std::destroy_at(&server);
    std::construct_at(&server, m_Folder / "players.db");
    // The new server may have another port.
    UIServersListConfig::AddressOverrides = {{"127.0.0.1", server.Port()}};
    Begin();
}
bool PlayingClient::WaitUntil(const std::function<bool()>& condition, float seconds) {
    constexpr float kFrame = 0.02f;
    // The condition is checked before the first frame, so nothing moves if it is already true. 10
    // seconds are about 500 frames.
    for (float time = 0; time < seconds && !condition(); time += kFrame) {
        // Virtual, so a derived fixture can change what the server does in each frame.
        StepServer();
        engine::Loop::Step(kFrame);
    }
    // Asked again, as the last frame may have made it true.
    return condition();
}
bool PlayingClient::WaitUntilShown(std::string_view window, float seconds) {
    return WaitUntil([=] { return IsShown(window); }, seconds);
}
bool PlayingClient::WaitUntilClosed(std::string_view window, float seconds) {
    return WaitUntil([=] { return !IsShown(window); }, seconds);
}
void PlayingClient::Wait(float seconds) {
    WaitUntil([] { return false; }, seconds);
}
void PlayingClient::AdvanceClock(double seconds) {
    Wait(0.3f);  // messages on their way arrive first
    engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
    // Otherwise the client would take the jump of the clock for a long silence of the server.
    NetMgr::Instance()->GetNetRecvLogicMsgHandler()->ResetLogicPingTime();
    Wait(0.5f);
}
void PlayingClient::ComeBackAfter(double seconds) {
    // No frames run between the two events, so the client can tell the length of the absence only
    // by the clock.
    engine::Application::OnFocus().Raise(false);
    engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
    engine::Application::OnFocus().Raise(true);
}
void PlayingClient::Press(const char* button) {
    EXPECT_TRUE(engine::Pointer::Tap(button)) << button << " is missing, hidden or covered";
}
void PlayingClient::PressCell(const char* list, int index, const char* childPath) {
    const engine::Object* parent = engine::Object::FindActive(list);
    for (int i = 0; parent && i < parent->ChildCount(); ++i) {
        engine::Object* cell = parent->Child(i);
        // Hidden cells do not lower the index. With index 1 and the cells hidden, shown, shown,
        // the first is skipped, the second lowers the index to 0 and the third is tapped.
        if (!cell->IsActive() || index-- > 0) continue;
        EXPECT_TRUE(engine::Pointer::Tap(*childPath ? cell->Find(childPath) : cell)) << list;
        return;
    }
    ADD_FAILURE() << list << " shows too few entries";
}
int PlayingClient::ItemCount(int item) {
    return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(item);
}
engine::Object* PlayingClient::Node(UIWindowName window, const std::string& path) {
    const engine::Object* root = UIManager::Instance()->GetInterface(window);
    engine::Object* node = root ? root->Find(path) : nullptr;
    return node && node->IsActive() ? node : nullptr;
}
std::string PlayingClient::TextAt(UIWindowName window, const std::string& path) {
    const engine::Object* node = Node(window, path);
    // A missing or hidden node gives the same empty text as an empty label.
    return node ? node->Get<engine::Text>()->GetText() : std::string();
}
bool PlayingClient::IsInLobby() {
    // Looks at the scene alone; EnterLobby also waits until the loading window is gone.
    return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY;
}
