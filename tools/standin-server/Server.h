#pragma once

#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine_core/Files.h"
#include "engine_core/PaymentReceipts.h"
#include "net_link/ServerSocket.h"
#include "net_messages/Login.h"
#include "standin-server/Accounts.h"
#include "standin-server/Matchmaker.h"
#include "standin-server/Player.h"
#include "standin-server/SimulatedFaults.h"
#include "standin-server/Tables.h"

namespace standin {

class RequestHandler;

/// Returns random digits that are unique across all servers.
std::string NewToken();

/// A logic server for playing and testing on this machine. Gives the real server's answers, as far
/// as handlers/ covers them, and simulates faults on request.
///
/// Has no thread and no clock of its own: a test calls Step() between the client's frames, and sets
/// engine::Clock.
class Server {
  public:
    /// Creates the file `accounts` when there is none. Port 0 selects any free port. Throws
    /// std::runtime_error when the file or the port cannot be used.
    explicit Server(const std::string& accounts, int port = 0);
    ~Server();

    int Port() const { return m_Listener.Port(); }
    /// Accepts connections and answers requests.
    void Step();
    /// Waits until a client sends something, but at most this long.
    void Wait(int milliseconds) const;

    /// Apply from now on.
    SimulatedFaults faults;
    bool acceptsCommands = true;  // developer commands, which give any item
    // --- for the handlers ---
    const engine::PaymentReceipts paid{engine::Files::PersistentFolder()};
    const Tables tables;
    Accounts accounts;
    Matchmaker matchmaker;
    /// Logs a player in on this connection and out of all others. Fills `reply`.
    void LogIn(Player& player, proto::PlayerData data, proto::S2cLoginRsp& reply);
    /// True for the token of the player's last login. The previous token stays valid until the last
    /// one is used, as the reply with the last one may have been lost. After a restart the server
    /// accepts any token.
    bool AcceptToken(int32_t id, const std::string& token);

  private:
    /// One task for a player: a request, or the passing of time without one.
    struct Task {
        Player* player;
        const RequestHandler* handler = nullptr;
        proto::CSPbMsgHead request = {};
    };
    /// The messages of one task, sent when everything that they say is saved.
    struct MessageBatch {
        Player* player;
        std::vector<proto::CSPbMsgHead> messages;
        SimulatedFaults faults;
    };

    void AcceptConnections();
    std::vector<Task> TasksOf(Player& player) const;
    void DoAll(std::span<const Task> tasks);
    bool DoInOneTransaction(std::span<const Task> tasks);
    void Do(const Task& task);
    void Refuse(const Task& task);
    /// Logs out a player who has logged in elsewhere.
    void Kick(Player& player);
    /// Call this before changing the player.
    void BackUpState(Player& player) { m_StatesBefore.try_emplace(&player, player.State()); }
    struct Token {
        std::string used, newest;
    };
    /// Returns the token to change, and remembers the old one in case the change cannot be saved.
    Token& TokenOf(int32_t id);
    void QueueMessages(Player& player, const SimulatedFaults& faults = {});
    void SendOutbox();
    static void Send(const MessageBatch& batch);
    bool HasRoom() const;

    ServerSocket m_Listener;
    std::vector<std::unique_ptr<Player>> m_Players;
    std::unordered_map<Player*, PlayerState> m_StatesBefore;  // changed players, as they were
    std::vector<MessageBatch> m_Outbox;
    std::string m_SaveError;  // why the last step could not be saved
    std::unordered_map<int32_t, Token> m_Tokens, m_TokensBefore;
};

}  // namespace standin
