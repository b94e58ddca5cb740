#pragma once

#include "app/RunningClient.h"
#include "engine/device/Input.h"
#include "engine_core/Parse.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "player/AccountDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"
#include "standin-server/Server.h"

/// The running client at its login screen, and the server that `./play` starts with it.
class PlayingClient : public RunningClient {
  protected:
    PlayingClient();
    ~PlayingClient() override;

    virtual void LetServerWork();

    /// Starts the client, also again.
    void Begin();
    /// Logs in as somebody who has a role.
    void EnterLobby(proto::PlayerData player = {});
    /// What developers type, one command a line.
    void Command(const std::string& commands);
    /// Taps away what came in and what has opened.
    void CloseAnnouncements();
    /// Client and server end, and begin anew with what was saved.
    void BeginAgain();
    /// False when it is not so within that time.
    bool Until(const std::function<bool()>& isSo, float seconds = 10);
    void Wait(float seconds);
    /// It is so much later, for client and server; the link between them stays.
    void PassTime(double seconds);
    static void Press(const char* button);
    /// A tap into the n-th of the entries that `list` shows, on the node `below` it.
    static void PressCell(const char* list, int index, const char* below = "");
    /// How many of an item he has.
    static int Has(int item);
    /// Null when it is not there, or not shown.
    static engine::Object* Node(UIWindowName window, const std::string& path);
    static std::string TextAt(UIWindowName window, const std::string& path);
    static bool IsInLobby();

    standin::Server server{m_Folder / "players.db"};
};
