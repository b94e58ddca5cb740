#pragma once

#include <set>

#include "codec/TableRegistry.h"

namespace standin {

/// The game tables that say what players have, pay and get, each loaded when it is first asked for.
/// The server has its own, because in tests a client runs beside it.
class Tables {
  public:
    template <class T, class... Keys>
    const T* GetGameData(Keys... keys) const {
        return m_Loaded.With<T>().template GetGameData<T>(keys...);
    }
    template <class T>
    codec::Rows<T> GetGameDataList() const {
        return m_Loaded.With<T>().template GetGameDataList<T>();
    }

  private:
    class Registry : public codec::TableRegistry {
      public:
        template <class T>
        const Registry& With() {
            if (m_Known.insert(&T::Info).second) LoadSingleDB<T>();
            return *this;
        }

      private:
        std::set<const codec::RecordInfo*> m_Known;
    };

    mutable Registry m_Loaded;
};

}  // namespace standin
