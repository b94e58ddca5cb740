#pragma once

#include <memory>
#include <vector>

#include "base/TList.h"

namespace MOBA {

/// An empty list for one scope, with storage that earlier borrowers have left. Battle rules call
/// each other recursively, so a shared list would be refilled while a caller still walks it.
///
///     PooledList<BattleActor*> nearby;
///     FindMapActorsByCircle(*nearby, ...);
template <class T>
class PooledList {
  public:
    PooledList() {
        if (s_Free.empty()) s_Free.push_back(std::make_unique<TList<T>>());
        m_List = std::move(s_Free.back());
        s_Free.pop_back();
        m_List->Clear();
    }
    ~PooledList() { s_Free.push_back(std::move(m_List)); }
    PooledList(const PooledList&) = delete;
    PooledList& operator=(const PooledList&) = delete;

    TList<T>& operator*() const { return *m_List; }
    TList<T>* operator->() const { return m_List.get(); }

  private:
    static inline std::vector<std::unique_ptr<TList<T>>> s_Free;

    std::unique_ptr<TList<T>> m_List;
};

}  // namespace MOBA
