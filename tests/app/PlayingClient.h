#pragma once

#include "app/RunningClient.h"
#include "engine/device/Input.h"
#include "engine_core/Parse.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Codec.h"
#include "player/AccountDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"
#include "standin-server/Server.h"
#include "tables/lobby/Systems.h"

/// The running client at its login screen, with the server that `./play` starts.
class PlayingClient : public RunningClient {
  protected:
    using enum MobaResDBMeta::ResSystemType;

    PlayingClient();
    ~PlayingClient() override;

    virtual void StepServer();

    /// Starts or restarts the client.
    void Begin();
    /// Logs in as a player with a role.
    void EnterLobby(proto::PlayerData player = {});
    /// Runs developer commands, one per line.
    void Command(const std::string& commands);
    /// Wins the stages that the player must pass to use this feature.
    void Unlock(MobaResDBMeta::ResSystemType feature);
    /// Gives or takes items until the player has this many.
    void SetCount(int item, int count);
    /// Closes all announcements, notices and reward windows.
    void CloseAnnouncements();
    /// Restarts client and server with the saved data.
    void RestartClientAndServer();
    /// Returns false if `condition` does not become true in time.
    bool WaitUntil(const std::function<bool()>& condition, float seconds = 10);
    /// Returns false if the window is not open in time.
    bool WaitUntilShown(std::string_view window, float seconds = 10);
    /// Returns false if the window is not closed in time.
    bool WaitUntilClosed(std::string_view window, float seconds = 10);
    void Wait(float seconds);
    /// Advances the clocks of client and server, without breaking the connection.
    void AdvanceClock(double seconds);
    /// The player uses another window for so long.
    static void ComeBackAfter(double seconds);
    /// Passes a message of the logic server to the client.
    template <class Message>
    static void Deliver(const Message& message) {
        std::string data;
        proto::Encode(message, data);
        NetMgr::Instance()->GetNetRecvLogicMsgHandler()->OnMessage(Message::Info.id, data);
    }
    static void Press(const char* button);
    /// Taps the n-th visible entry of `list`, on its node `childPath`.
    static void PressCell(const char* list, int index, const char* childPath = "");
    static int ItemCount(int item);
    /// Returns null when the node does not exist or is not visible.
    static engine::Object* Node(UIWindowName window, const std::string& path);
    static std::string TextAt(UIWindowName window, const std::string& path);
    static bool IsInLobby();

    standin::Server server{m_Folder / "players.db"};
};
