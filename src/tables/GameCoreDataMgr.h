#pragma once

#include "codec/TableRegistry.h"

/// The tables that a battle uses. They are loaded for each battle and released with it, so do not
/// keep pointers to their rows. Only the battle, its display and developer commands use this class;
/// all other code uses GameDataMgr, even during a battle.
class GameCoreDataMgr : public codec::TableRegistry {
  public:
    /// Null outside a battle.
    static GameCoreDataMgr* Instance() { return m_sInstance; }
    static GameCoreDataMgr* GetInstance() { return m_sInstance; }

    GameCoreDataMgr() = default;
    GameCoreDataMgr(const GameCoreDataMgr&) = delete;
    GameCoreDataMgr& operator=(const GameCoreDataMgr&) = delete;
    virtual ~GameCoreDataMgr() { OnEnd(); }

    virtual void OnInit() { LoadGameTables(); }
    virtual void OnDestory();
    /// Makes this the instance for the running battle, until OnEnd().
    void OnStart() { m_sInstance = this; }
    void OnEnd();

  protected:
    void LoadGameTables();

  private:
    static inline GameCoreDataMgr* m_sInstance = nullptr;
};

/// The row with these keys from the running battle's tables; null when there is none. Requires a
/// running battle: other code uses RowOf().
template <class Row, class... Keys>
const Row* BattleRowOf(Keys... keys) {
    return GameCoreDataMgr::Instance()->GetGameData<Row>(keys...);
}
