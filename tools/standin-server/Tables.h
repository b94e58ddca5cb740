#pragma once

#include "codec/TableRegistry.h"
#include "tables/TableLists.h"

namespace standin {

/// The game tables that say what players have, pay and get. The server has its own, because in
/// tests a client runs beside it.
class Tables : public codec::TableRegistry {
  public:
    Tables();
};

}  // namespace standin
