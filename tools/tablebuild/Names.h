#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "recordgen/Schema.h"

namespace rows {

/// Words that stand for numbers in rows: the ids of content/tables/Ids.records, and the values of
/// all enumerations.
class Names {
  public:
    explicit Names(const std::vector<schema::Enum>& ids) { Add(ids, m_Ids); }
    void AddEnumerations(const schema::File& file) { Add(file.enums, m_Enumerators); }

    /// None when nothing has this name. Throws ValueError when it stands for several numbers.
    std::optional<int64_t> Find(const std::string& name) const;

  private:
    /// Without a number where groups disagree.
    using Numbers = std::map<std::string, std::optional<int64_t>>;

    static void Add(const std::vector<schema::Enum>& groups, Numbers& numbers);

    Numbers m_Ids, m_Enumerators;
};

}  // namespace rows
