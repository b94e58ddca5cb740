#pragma once

#include <charconv>
#include <concepts>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "battle/ai/tree/BevNode.h"

/// A field of a condition that tree files can set.
struct BevField {
    std::string_view name;        ///< in tree files
    std::string_view editorName;  ///< in editors
    /// False when the text is not a valid value.
    bool (*Set)(BevNodePrecondition& condition, std::string_view text);
};

/// A class that tree files can use.
template <class Pointer, class Kind>
struct BevClass {
    std::string_view name;  ///< full name in tree files: "MOBA.BevDogfaceCondSkill"
    Pointer (*Make)();
    std::string_view category;  ///< name in editors
    Kind kind;
    std::string_view desc = {};
    std::span<const BevField> fields = {};
};
using BevNodeClass = BevClass<std::unique_ptr<BevNode>, BevNodeAttriType>;
using BevConditionClass = BevClass<BevCondPtr, BevCondAttriType>;

template <class Class>
std::unique_ptr<BevNode> NewNode() {
    return std::make_unique<Class>();
}
template <class Class>
BevCondPtr NewCondition() {
    return std::make_shared<Class>();
}

inline bool ReadBevValue(std::string_view text, std::string& value) {
    value = text;
    return true;
}
template <class Number>
requires std::integral<Number> || std::floating_point<Number>
bool ReadBevValue(std::string_view text, Number& value) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size();
}

/// `{"m_Distance", "距离", SetBevField<&BevSomeCond::m_Distance>}`
template <auto Member>
bool SetBevField(BevNodePrecondition& condition, std::string_view text) {
    const auto read = [&]<class Condition, class Value>(Value Condition::*member) {
        return ReadBevValue(text, static_cast<Condition&>(condition).*member);
    };
    return read(Member);
}

/// Names of the kinds of nodes and conditions in editors.
std::string_view GetName(BevNodeAttriType type);
std::string_view GetName(BevCondAttriType type);

/// Null for an unknown name.
const BevNodeClass* FindBevNodeClass(std::string_view name);
const BevConditionClass* FindBevConditionClass(std::string_view name);

// Each table is next to its classes.
std::span<const BevNodeClass> BevOrderActions();  ///< ordered movement
std::span<const BevNodeClass> BevFightActions();
std::span<const BevNodeClass> BevAutoMoveActions();  ///< automatic movement
std::span<const BevConditionClass> BevDogfaceConditions();
std::span<const BevConditionClass> BevCommonConditions();  ///< of all other units
