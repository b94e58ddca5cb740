#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "net/link/ServerSocket.h"
#include "net/messages/Login.h"
#include "standin-server/Accounts.h"
#include "standin-server/Faults.h"
#include "standin-server/Player.h"
#include "standin-server/Tables.h"
#include "standin-server/Together.h"

namespace standin {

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
    bool isUnpaid = false;  // nobody pays for what he orders
    // --- for the answers ---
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
    void Answer(Player& player, std::string_view packet);
    void Send(Player& player, const Faults& faults);
    void Save(const Player& player) const;
    bool HasRoom() const;

    ServerSocket m_Door;
    std::vector<std::unique_ptr<Player>> m_Players;
    struct Token {
        std::string used, newest;
    };
    std::unordered_map<int32_t, Token> m_Tokens;
};

}  // namespace standin
