#pragma once

#include <charconv>
#include <concepts>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "battle/ai/tree/BevNode.h"

/// A value that a tree's file may give to a condition.
struct BevField {
    std::string_view name;        ///< of the field, as files spell it
    std::string_view editorName;  ///< for people
    /// False when the text is no such value.
    bool (*Set)(BevNodePrecondition& condition, std::string_view text);
};

/// A class that a tree's file may name.
template <class Pointer, class Kind>
struct BevClass {
    std::string_view name;  ///< in full, as files spell it: "MOBA.BevDogfaceCondSkill"
    Pointer (*Make)();
    std::string_view category;  ///< what editors call it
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

/// What editors call the kinds of nodes and of conditions.
std::string_view GetName(BevNodeAttriType type);
std::string_view GetName(BevCondAttriType type);

/// Null for a name that no table holds.
const BevNodeClass* FindBevNodeClass(std::string_view name);
const BevConditionClass* FindBevConditionClass(std::string_view name);

// The tables, each beside its classes.
std::span<const BevNodeClass> BevOrderActions();  ///< told to move
std::span<const BevNodeClass> BevFightActions();
std::span<const BevNodeClass> BevOwnActions();  ///< goes somewhere by itself
std::span<const BevConditionClass> BevDogfaceConditions();
std::span<const BevConditionClass> BevCommonConditions();  ///< of all other units
