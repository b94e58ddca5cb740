#pragma once

#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine_core/Files.h"
#include "engine_core/PaidOrders.h"
#include "net_link/ServerSocket.h"
#include "net_messages/Login.h"
#include "standin-server/Accounts.h"
#include "standin-server/Faults.h"
#include "standin-server/Player.h"
#include "standin-server/Tables.h"
#include "standin-server/Together.h"

namespace standin {

class Answer;

/// Digits that nobody else has been given, on whatever server.
std::string NewToken();

/// A logic server for whoever plays and tests on this machine. It says what the real one would, as
/// far as answers/ goes, and makes mistakes when it is told to.
///
/// It has no thread and no clock of its own: a test calls Step() between the client's frames, and
/// moves engine::Clock.
class Server {
  public:
    /// `accounts`: a file, made when there is none. Port 0 stands for any that is free. Throws
    /// std::runtime_error when either cannot be had.
    explicit Server(const std::string& accounts, int port = 0);
    ~Server();

    int Port() const { return m_Door.Port(); }
    /// Lets in who has come, and answers what has been asked.
    void Step();
    /// Until somebody wants something, but no longer than that.
    void Wait(int milliseconds) const;

    /// From now on.
    Faults faults;
    bool obeysCommands = true;  // those of developers, which give whatever they name
    // --- for the answers ---
    const engine::PaidOrders paid{engine::Files::PersistentFolder()};
    const Tables tables;
    Accounts accounts;
    Together together;
    /// The player is this one from now on, and nobody else is.
    void LetIn(Player& player, proto::PlayerData data, proto::S2cLoginRsp& reply);
    /// Was he given it at his last login? The one before counts until he has used the newest: the
    /// answer that brought it may have been lost. A server that was started since does not know any
    /// more, and believes him.
    bool TakeToken(int32_t id, const std::string& token);

  private:
    /// What there is to do for a player: to answer what he has asked, or to let time pass.
    struct Task {
        Player* player;
        const Answer* answer = nullptr;
        proto::CSPbMsgHead request = {};
    };
    /// What is to be told about one task, once all that it says is saved.
    struct News {
        Player* player;
        std::vector<proto::CSPbMsgHead> messages;
        Faults faults;
    };

    void LetVisitorsIn();
    std::vector<Task> TasksOf(Player& player) const;
    void DoAll(std::span<const Task> tasks);
    bool DoTogether(std::span<const Task> tasks);
    void Do(const Task& task);
    void Refuse(const Task& task);
    /// He plays elsewhere from now on.
    void Kick(Player& player);
    /// Before anything of him is changed.
    void Remember(Player& player) { m_Before.try_emplace(&player, player.State()); }
    struct Token {
        std::string used, newest;
    };
    /// To be changed: it is remembered too.
    Token& TokenOf(int32_t id);
    void Announce(Player& player, const Faults& faults = {});
    void SendNews();
    static void Send(const News& news);
    bool HasRoom() const;

    ServerSocket m_Door;
    std::vector<std::unique_ptr<Player>> m_Players;
    std::unordered_map<Player*, PlayerState> m_Before;  // all of whom something is changed
    std::vector<News> m_News;
    std::string m_Trouble;  // why not all of the last step could be saved
    std::unordered_map<int32_t, Token> m_Tokens, m_TokensBefore;
};

}  // namespace standin
