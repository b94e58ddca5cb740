#include "standin-server/Accounts.h"

#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <stdexcept>
#include <string_view>

#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "net_messages/Codec.h"

namespace standin {
namespace {

class Statement {
  public:
    Statement(sqlite3* database, const char* sql) : m_Database(database) {
        Check(sqlite3_prepare_v2(database, sql, -1, &m_Statement, nullptr));
    }
    ~Statement() { sqlite3_finalize(m_Statement); }
    Statement(const Statement&) = delete;

    // Binds a value to the next question mark. Texts must outlive the statement.
    Statement& Bind(const std::string& text) {
        Check(sqlite3_bind_text(m_Statement, ++m_Bound, text.data(), static_cast<int>(text.size()),
                                SQLITE_STATIC));
        return *this;
    }
    Statement& BindBytes(const std::string& bytes) {
        Check(sqlite3_bind_blob(m_Statement, ++m_Bound, bytes.data(),
                                static_cast<int>(bytes.size()), SQLITE_STATIC));
        return *this;
    }
    Statement& Bind(int32_t number) {
        Check(sqlite3_bind_int(m_Statement, ++m_Bound, number));
        return *this;
    }

    /// Binds all columns of another statement's row.
    Statement& BindRow(const Statement& other) {
        for (int i = 0; i < sqlite3_column_count(other.m_Statement); ++i)
            Check(sqlite3_bind_value(m_Statement, ++m_Bound,
                                     sqlite3_column_value(other.m_Statement, i)));
        return *this;
    }

    /// False when there is no further row.
    bool Step() {
        const int result = sqlite3_step(m_Statement);
        if (result != SQLITE_DONE) Check(result == SQLITE_ROW ? SQLITE_OK : result);
        return result == SQLITE_ROW;
    }
    int32_t Number(int column) const { return sqlite3_column_int(m_Statement, column); }
    std::string_view Bytes(int column) const {
        const void* bytes = sqlite3_column_blob(m_Statement, column);
        return {static_cast<const char*>(bytes),
                static_cast<size_t>(sqlite3_column_bytes(m_Statement, column))};
    }

  private:
    void Check(int result) const {
        if (result == SQLITE_OK) return;
        throw std::runtime_error(std::string(sqlite3_db_filename(m_Database, "main")) + ": " +
                                 sqlite3_errmsg(m_Database));
    }

    sqlite3* const m_Database;
    sqlite3_stmt* m_Statement = nullptr;
    int m_Bound = 0;
};

std::shared_ptr<sqlite3> Open(const std::string& file) {
    if (const size_t slash = file.rfind('/'); slash != file.npos)
        engine::Files::MakeFolder(file.substr(0, slash));
    sqlite3* database = nullptr;
    const int result = sqlite3_open(file.c_str(), &database);
    std::shared_ptr<sqlite3> owner(database, &sqlite3_close);
    if (result != SQLITE_OK) throw WriteError(file, sqlite3_errmsg(database));
    constexpr int kBusyTimeout = 2000;  // ms, while another server writes
    sqlite3_busy_timeout(database, kBusyTimeout);
    return owner;
}

bool IsReadable(std::string_view data) {
    proto::PlayerData player;
    return proto::Decode(data, player);
}

/// True on a full disk, too: there may be room again at any time.
bool IsWritable(sqlite3* database) {
    const int result = sqlite3_exec(database, "PRAGMA user_version = 1", nullptr, nullptr, nullptr);
    return result != SQLITE_READONLY && result != SQLITE_CANTOPEN;
}

/// Creates missing tables. False when the file is damaged or has other tables.
bool Prepare(sqlite3* database) {
    const std::string checkAndCreate = engine::Format(
        "BEGIN IMMEDIATE;"  // a write lock requested after reading would fail without waiting
        "PRAGMA integrity_check(1);"
        "CREATE TABLE IF NOT EXISTS {0};"
        "CREATE TABLE IF NOT EXISTS {1};"
        // Clients store the progress of the tutorial by player id. So ids start at a random number,
        // to differ from those of other servers and of deleted files. CopyPlayers() needs it to be
        // below kMaxGap.
        "INSERT INTO sqlite_sequence SELECT 'players', abs(random() % 9000)"
        " WHERE NOT EXISTS (SELECT 1 FROM sqlite_sequence);"
        "SELECT iif(count(*) = 3, 'ok', 'other tables') FROM sqlite_schema WHERE sql IN"
        " ('CREATE TABLE {0}', 'CREATE TABLE {1}', 'CREATE TABLE sqlite_sequence(name,seq)');"
        "COMMIT",
        "players (id INTEGER PRIMARY KEY AUTOINCREMENT,"
        " account TEXT NOT NULL UNIQUE, name TEXT NOT NULL UNIQUE, data BLOB NOT NULL)",
        "notes (player INTEGER PRIMARY KEY, text TEXT NOT NULL)");  // ServerData
    const auto stopIfDamaged = [](void*, int, char** findings, char**) {
        return findings[0] == std::string_view("ok") ? 0 : 1;
    };
    const int result =
        sqlite3_exec(database, checkAndCreate.c_str(), stopIfDamaged, nullptr, nullptr);
    if (result == SQLITE_BUSY)  // being busy is no reason to start with new accounts
        throw std::runtime_error(std::string("Another server is using ") +
                                 sqlite3_db_filename(database, "main"));
    constexpr int kDamaged[] = {SQLITE_ABORT, SQLITE_CORRUPT, SQLITE_NOTADB, SQLITE_ERROR};
    if (std::ranges::count(kDamaged, result)) return false;
    // The file's header says read-only, though the system allows writing: it is damaged.
    if (result == SQLITE_READONLY && access(sqlite3_db_filename(database, "main"), W_OK) == 0)
        return false;
    // By default, transactions end by deleting the journal. This fails in a read-only folder, and a
    // power cut could undo it: the last transaction would be lost, although players know its
    // result.
    if (result == SQLITE_OK) Statement(database, "PRAGMA journal_mode = TRUNCATE").Step();
    if (result != SQLITE_OK || !IsWritable(database))
        throw WriteError(sqlite3_db_filename(database, "main"), sqlite3_errmsg(database));
    Statement players(database, "SELECT data FROM players");
    while (players.Step())
        if (!IsReadable(players.Bytes(0))) return false;
    return true;
}

/// Opens a damaged file with the first page of a new one. That page is the same in every file and
/// tells where the tables are: one wrong byte there could hide a whole table.
std::shared_ptr<sqlite3> OpenWithNewFirstPage(std::string& bytes, sqlite3* newDatabase) {
    constexpr size_t kPageSize = 4096, kChangeCounter = 27;
    const std::unique_ptr<unsigned char, void (*)(void*)> page(
        sqlite3_serialize(newDatabase, "main", nullptr, 0), &sqlite3_free);
    bytes.resize(std::max(bytes.size(), kPageSize));
    std::copy_n(page.get(), kPageSize, bytes.begin());
    ++bytes[kChangeCounter];  // otherwise it would be taken to be as short as the new file
    const auto size = std::ssize(bytes);
    auto database = Open(":memory:");
    sqlite3_deserialize(database.get(), "main", reinterpret_cast<unsigned char*>(bytes.data()),
                        size, size, SQLITE_DESERIALIZE_READONLY);
    // Otherwise nothing can be read from a file that has lost its end.
    sqlite3_exec(database.get(), "PRAGMA writable_schema = ON", nullptr, nullptr, nullptr);
    return database;
}

/// Copies all readable players. Returns their number.
int32_t CopyPlayers(sqlite3* from, sqlite3* to) {
    constexpr int32_t kMaxGap = 10'000;
    int32_t count = 0;
    for (int32_t id = 1, last = 0; id <= last + kMaxGap; ++id) {
        try {
            Statement player(from, "SELECT * FROM players WHERE id = ?");
            if (!player.Bind(id).Step() || !IsReadable(player.Bytes(3))) continue;
            Statement(to, "INSERT INTO players VALUES (?, ?, ?, ?)").BindRow(player).Step();
            last = id;
            ++count;
            Statement serverData(from, "SELECT * FROM notes WHERE player = ?");
            if (serverData.Bind(id).Step())
                Statement(to, "INSERT INTO notes VALUES (?, ?)").BindRow(serverData).Step();
        } catch (const std::runtime_error&) {
            continue;  // the next one may be intact
        }
    }
    return count;
}

/// Reduces a damaged file to what can still be read, after saving all of it under another name.
/// Rewrites it in place, because other servers may have it open.
void Repair(sqlite3* damaged, const std::string& file) {
    std::string backupFile = file + ".damaged";
    for (int i = 2; engine::Files::Exists(backupFile); ++i)
        backupFile = file + ".damaged-" + std::to_string(i);
    auto bytes = engine::Files::Read(file);
    if (!bytes) throw WriteError(file, "it is damaged, and parts of it cannot be read");
    if (!engine::Files::Write(backupFile, *bytes))
        throw WriteError(backupFile, "it cannot be written");

    const auto repaired = Open(":memory:");
    Prepare(repaired.get());
    const int32_t count =
        CopyPlayers(OpenWithNewFirstPage(*bytes, repaired.get()).get(), repaired.get());
    sqlite3_db_config(damaged, SQLITE_DBCONFIG_RESET_DATABASE, 1, nullptr);
    sqlite3_backup* const copy = sqlite3_backup_init(damaged, "main", repaired.get(), "main");
    const bool isDone = copy && sqlite3_backup_step(copy, -1) == SQLITE_DONE;
    if (sqlite3_backup_finish(copy) != SQLITE_OK || !isDone)
        throw WriteError(file, sqlite3_errmsg(damaged));
    engine::Console::Warning("{0} was damaged. A copy was saved as {1}. Recovered players: {2}.",
                             file, backupFile, count);
}

std::shared_ptr<sqlite3> OpenOrRepair(const std::string& file) {
    if (auto database = Open(file); Prepare(database.get())) return database;

    // When two servers find the same damage, one repairs it while the other waits.
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> lockedFile(std::fopen(file.c_str(), "rb"),
                                                                     &std::fclose);
    if (lockedFile) flock(fileno(lockedFile.get()), LOCK_EX);
    if (auto database = Open(file); Prepare(database.get())) return database;
    Repair(Open(file).get(), file);
    auto repaired = Open(file);
    Prepare(repaired.get());
    return repaired;
}

}  // namespace

WriteError::WriteError(const std::string& file, const std::string& reason)
    : std::runtime_error(
          file + ": " + reason +
          ". Free some space, allow writing there, or choose another file with --accounts.") {}

Accounts::Accounts(const std::string& file) : m_Database(OpenOrRepair(file)) {}

std::optional<proto::PlayerData> Accounts::Find(const std::string& account) const {
    Statement find(m_Database.get(), "SELECT id FROM players WHERE account = ?");
    return find.Bind(account).Step() ? Find(find.Number(0)) : std::nullopt;
}

std::optional<proto::PlayerData> Accounts::Find(int32_t id) const {
    Statement find(m_Database.get(), "SELECT data, account FROM players WHERE id = ?");
    if (!find.Bind(id).Step()) return std::nullopt;
    proto::PlayerData player;
    if (!proto::Decode(find.Bytes(0), player))
        throw std::runtime_error("The data of " + std::string(find.Bytes(1)) + " is damaged");
    player.uuid = id;
    return player;
}

void Accounts::VisitAll(const std::function<void(const proto::PlayerData&)>& visit) const {
    Statement list(m_Database.get(), "SELECT id, data FROM players ORDER BY id");
    while (list.Step()) {
        proto::PlayerData player;
        if (!proto::Decode(list.Bytes(1), player)) continue;  // reported when this player logs in
        player.uuid = list.Number(0);
        visit(player);
    }
}

ServerData Accounts::FindServerData(int32_t player) const {
    Statement find(m_Database.get(), "SELECT text FROM notes WHERE player = ?");
    return find.Bind(player).Step() ? ServerData::FromText(std::string(find.Bytes(0)))
                                    : ServerData();
}

std::map<int32_t, ServerData::StageWins> Accounts::AllStageWins() const {
    Statement list(m_Database.get(),
                   "SELECT player, json_extract(value, '$[0]'), json_extract(value, '$[1].time'),"
                   " json_extract(value, '$[1].seconds')"
                   " FROM notes, json_each(iif(json_valid(text), text, '{}'), '$.passes')");
    std::map<int32_t, ServerData::StageWins> all;
    while (list.Step()) all[list.Number(0)][list.Number(1)] = {list.Number(2), list.Number(3)};
    return all;
}

bool Accounts::IsNameTaken(const std::string& name) const {
    return Statement(m_Database.get(), "SELECT 1 FROM players WHERE name = ?").Bind(name).Step();
}

void Accounts::Add(const std::string& account, proto::PlayerData& player) {
    CheckTransaction();
    std::string data;
    proto::Encode(player, data);
    Statement(m_Database.get(), "INSERT INTO players (account, name, data) VALUES (?, ?, ?)")
        .Bind(account)
        .Bind(player.name)
        .BindBytes(data)
        .Step();
    player.uuid = static_cast<int32_t>(sqlite3_last_insert_rowid(m_Database.get()));
}

int32_t Accounts::Save(const proto::PlayerData& player, const ServerData& serverData) {
    CheckTransaction();
    std::string data, text = serverData.ToText();
    proto::Encode(player, data);
    const bool isSaved = Statement(m_Database.get(),
                                   "SELECT 1 FROM players JOIN notes ON player = id"
                                   " WHERE id = ? AND data = ? AND text = ?")
                             .Bind(player.uuid)
                             .BindBytes(data)
                             .Bind(text)
                             .Step();
    if (isSaved) return serverData.saves;  // most requests change nothing

    ServerData counted = serverData;
    ++counted.saves;
    text = counted.ToText();
    Statement(m_Database.get(), "UPDATE players SET name = ?, data = ? WHERE id = ?")
        .Bind(player.name)
        .BindBytes(data)
        .Bind(player.uuid)
        .Step();
    Statement(m_Database.get(), "INSERT OR REPLACE INTO notes VALUES (?, ?)")
        .Bind(player.uuid)
        .Bind(text)
        .Step();
    return counted.saves;
}

/// On a full disk, SQLite may have rolled the transaction back by itself. Further changes would
/// then be saved without the earlier ones.
void Accounts::CheckTransaction() const {
    if (m_IsInTransaction && sqlite3_get_autocommit(m_Database.get()))
        throw std::runtime_error("Earlier changes could not be saved");
}

Accounts::Transaction::Transaction(Accounts& accounts) : m_Accounts(accounts) {
    Statement(accounts.m_Database.get(), "BEGIN IMMEDIATE").Step();  // other servers wait
    accounts.m_IsInTransaction = true;
}

Accounts::Transaction::~Transaction() {
    m_Accounts.m_IsInTransaction = false;
    sqlite3* const database = m_Accounts.m_Database.get();
    if (!sqlite3_get_autocommit(database))
        sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Accounts::Transaction::Commit() {
    m_Accounts.CheckTransaction();
    Statement(m_Accounts.m_Database.get(), "COMMIT").Step();
}

}  // namespace standin
