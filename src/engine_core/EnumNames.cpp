#include "engine_core/EnumNames.h"

namespace engine {

const int* EnumNames::Find(std::string_view name) const {
    for (const auto& [known, value] : values)
        if (known == name) return &value;
    return nullptr;
}

std::string_view EnumNames::NameOf(int value) const {
    for (const auto& [name, known] : values)
        if (known == value) return name;
    return {};
}

}  // namespace engine
