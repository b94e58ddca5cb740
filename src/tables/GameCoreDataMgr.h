#pragma once

#include "codec/TableRegistry.h"

/// The tables that a battle reads. Each battle loads them anew and drops them when it is torn
/// down, so nothing may keep one of its rows. Everyone but the battle's logic asks GameDataMgr,
/// during a battle too.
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
    /// Makes this the registry of the running battle, until OnEnd().
    void OnStart() { m_sInstance = this; }
    void OnEnd();

  protected:
    void LoadGameTables();

  private:
    static inline GameCoreDataMgr* m_sInstance = nullptr;
};
