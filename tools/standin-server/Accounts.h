#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "net_messages/PlayerData.h"
#include "standin-server/ServerData.h"

struct sqlite3;

namespace standin {

/// The file cannot be written. The message says what to do about it.
struct WriteError : std::runtime_error {
    WriteError(const std::string& file, const std::string& reason);
};

/// The players and their accounts, in one SQLite file: the data that clients get at login, and the
/// server's own data. Throws std::runtime_error when the file cannot be used.
class Accounts {
  public:
    /// Creates the file when there is none.
    explicit Accounts(const std::string& file);

    /// None when the account has no player.
    std::optional<proto::PlayerData> Find(const std::string& account) const;
    std::optional<proto::PlayerData> Find(int32_t id) const;
    /// Calls `visit` with each player, in the order of their ids.
    void VisitAll(const std::function<void(const proto::PlayerData&)>& visit) const;
    ServerData FindServerData(int32_t player) const;
    /// The stage wins of all players, by id. Much faster than reading all their server data.
    std::map<int32_t, ServerData::StageWins> AllStageWins() const;
    bool IsNameTaken(const std::string& name) const;
    /// Sets the player's id.
    void Add(const std::string& account, proto::PlayerData& player);
    /// Saves the player if anything has changed. Returns the number of such saves so far.
    int32_t Save(const proto::PlayerData& player, const ServerData& serverData);

    /// Makes everything added and saved during its lifetime take effect together, and only when
    /// Commit() has returned.
    class Transaction {
      public:
        explicit Transaction(Accounts& accounts);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        void Commit();

      private:
        Accounts& m_Accounts;
    };

  private:
    void CheckTransaction() const;

    const std::shared_ptr<sqlite3> m_Database;
    bool m_IsInTransaction = false;
};

}  // namespace standin
