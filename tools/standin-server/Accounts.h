#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "net_messages/PlayerData.h"
#include "standin-server/Notes.h"

struct sqlite3;

namespace standin {

/// Nothing can be kept in that file. The text says what to do about it.
struct Unwritable : std::runtime_error {
    Unwritable(const std::string& file, const std::string& reason);
};

/// The players with their accounts, in one SQLite file. What is kept of a player is what the
/// client gets when he logs in. Throws std::runtime_error when the file cannot be used.
class Accounts {
  public:
    /// Makes the file when there is none.
    explicit Accounts(const std::string& file);

    /// None when the account has no player.
    std::optional<proto::PlayerData> Find(const std::string& account) const;
    /// By their ids.
    std::vector<proto::PlayerData> All() const;
    Notes FindNotes(int32_t player) const;
    bool IsTaken(const std::string& name) const;
    /// Gives the player his id.
    void Add(const std::string& account, proto::PlayerData& player);
    /// Returns how often there was something new to save.
    int32_t Save(const proto::PlayerData& player, const Notes& notes);

    /// All that is added and saved as long as this exists counts together, and only once Commit()
    /// has returned.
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
