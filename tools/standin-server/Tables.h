#pragma once

#include <set>

#include "codec/TableRegistry.h"

namespace standin {

/// The game tables that the server needs, loaded on first use. Separate from the client's, as tests
/// run both in one process.
class Tables {
  public:
    template <class T, class... Keys>
    const T* GetGameData(Keys... keys) const {
        return m_Registry.Load<T>().template GetGameData<T>(keys...);
    }
    template <class T>
    codec::Rows<T> GetGameDataList() const {
        return m_Registry.Load<T>().template GetGameDataList<T>();
    }

  private:
    class Registry : public codec::TableRegistry {
      public:
        template <class T>
        const Registry& Load() {
            if (m_LoadedTables.insert(&T::Info).second) LoadSingleDB<T>();
            return *this;
        }

      private:
        std::set<const codec::RecordInfo*> m_LoadedTables;
    };

    mutable Registry m_Registry;
};

}  // namespace standin
