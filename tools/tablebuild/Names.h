#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "recordgen/Schema.h"

namespace rows {

/// Names for numbers in rows: the ids of content/tables/Ids.records and all enumerators.
class Names {
  public:
    explicit Names(const std::vector<schema::Enum>& ids) { Add(ids, m_Ids); }
    void AddEnumerations(const schema::File& file) { Add(file.enums, m_Enumerators); }

    /// None when the name is unknown. Throws ValueError when it stands for several numbers.
    std::optional<int64_t> Find(const std::string& name) const;

  private:
    /// Names with different values in different groups have no number.
    using Numbers = std::map<std::string, std::optional<int64_t>>;

    static void Add(const std::vector<schema::Enum>& groups, Numbers& numbers);

    Numbers m_Ids, m_Enumerators;
};

}  // namespace rows
