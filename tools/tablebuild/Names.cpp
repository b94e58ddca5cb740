/*
 * Maps names to numbers and keeps a name with conflicting values as an entry without a number, so
 * that Find can tell ambiguous from unknown.
 */
#include "tablebuild/Names.h"

#include "tablebuild/Formula.h"

namespace rows {

void Names::Add(const std::vector<schema::Enum>& groups, Numbers& numbers) {
    for (const schema::Enum& group : groups)
        for (const schema::Constant& constant : group.values) {
            const auto [entry, isNew] = numbers.emplace(constant.name, constant.value);
            if (!isNew && entry->second != constant.value) entry->second.reset();
        }
}

std::optional<int64_t> Names::Find(const std::string& name) const {
    // Ids take precedence: an ambiguous id throws even if an enumerator has that name.
    for (const Numbers* numbers : {&m_Ids, &m_Enumerators}) {
        const auto found = numbers->find(name);
        if (found == numbers->end()) continue;
        if (!found->second) throw ValueError("'" + name + "' has several values");
        return found->second;
    }
    return std::nullopt;
}

}  // namespace rows
