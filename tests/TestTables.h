#pragma once

#include "codec/TableFiles.h"

/// The game's tables for tests. The numbers that many tests rely on are set here, as those of the
/// game change with its balance: of units and skills for tests of battles (BattleScene has these),
/// and of goals, limits, costs and unlock levels for tests of the lobby and the server.
///
/// A test that relies on another number sets it as well, with Edit(). If it only compares a price
/// or a reward, it can read it instead, with Amounts.h.
class TestTables : public TableFiles {
  public:
    enum Numbers { OfBattles, OfLobby };

    explicit TestTables(Numbers numbers) : TableFiles(GameFiles) { Set(numbers); }
    /// Writes to a folder from which assets are loaded already.
    TestTables(Numbers numbers, const std::string& folder) : TableFiles(folder) { Set(numbers); }

  private:
    void Set(Numbers numbers);
};
