#pragma once

#include "app/GameSceneCtrl.h"
#include "app/RunningClient.h"
#include "engine/device/Input.h"
#include "standin-server/Server.h"
#include "ui/framework/UIServersListConfig.h"
#include "ui/lobby/UIMainContext.h"

/// The running client at its login screen, and the server that `./play` starts with it.
class PlayingClient : public RunningClient {
  protected:
    PlayingClient() {
        UIServersListConfig::OnlyAddresses = {{"127.0.0.1", server.Port()}};
        Begin();
    }
    ~PlayingClient() override { UIServersListConfig::OnlyAddresses.clear(); }

    /// Starts the client, also again.
    void Begin() {
        engine::Loop::Reset();
        UIMainContext::AccountID.clear();
        EXPECT_TRUE(StartClient());
        EXPECT_TRUE(Until([] { return IsAtLogin() && !UIMainContext::AccountID.empty(); }));
    }
    /// False when it is not so within that time.
    bool Until(const std::function<bool()>& isSo, float seconds = 10) {
        constexpr float kFrame = 0.02f;
        for (float time = 0; time < seconds && !isSo(); time += kFrame) {
            server.Step();
            engine::Loop::Step(kFrame);
        }
        return isSo();
    }
    static void Press(const char* button) { EXPECT_TRUE(engine::Pointer::Tap(button)) << button; }
    static bool IsInLobby() {
        return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY;
    }

    standin::Server server{m_Folder / "players.db"};
};
