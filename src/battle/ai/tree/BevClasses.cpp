/*
 * Maps class names used in tree files to entries that can create behaviour nodes and conditions,
 * and maps their kinds to editor labels. Both lookups scan a local table first, then the tables
 * that other functions return as spans, and give back the matching entry, whose Make creates a new
 * object.
 */
#include "battle/ai/tree/BevClasses.h"

#include "battle/ai/tree/BevComposites.h"

namespace {

using enum BevNodeAttriType;

// NewNode passes no constructor arguments, so a class listed here must be default-constructible.
// BevNodeParallel therefore gets k_PFC_OR and ends with its first finished child.
constexpr BevNodeClass kComposites[] = {
    {"MOBA.BevNodePrioritySelector", NewNode<BevNodePrioritySelector>, "选择节点", BASIC},
    {"MOBA.BevNodeNonePrioritySelector", NewNode<BevNodeNonePrioritySelector>, "非优先选择节点",
     BASIC},
    {"MOBA.BevNodeSequence", NewNode<BevNodeSequence>, "顺序节点", BASIC},
    {"MOBA.BevNodeParallel", NewNode<BevNodeParallel>, "并行节点", BASIC},
    {"MOBA.BevNodeParallelSequence", NewNode<BevNodeParallelSequence>, "并行序列节点", BASIC},
};

constexpr BevConditionClass kConstants[] = {
    {"MOBA.BevNodePreconditionTRUE", NewCondition<BevNodePreconditionTRUE>, "永远为真",
     BevCondAttriType::BASIC},
    {"MOBA.BevNodePreconditionFALSE", NewCondition<BevNodePreconditionFALSE>, "永远为假",
     BevCondAttriType::BASIC},
};

// The result points into a table, not into the temporary list of spans, so it outlives this call.
// For a duplicate name the first match wins, in the order the tables are listed.
template <class Class>
const Class* FindByName(std::initializer_list<std::span<const Class>> tables,
                        std::string_view name) {
    for (const auto& table : tables)
        for (const Class& entry : table)
            if (entry.name == name) return &entry;
    return nullptr;
}

}  // namespace

std::string_view GetName(BevNodeAttriType type) {
    // Indexed by enum value, so the labels must keep the order of the enumerators.
    constexpr std::string_view kNames[] = {"基础", "单位", "编队", "决策", ""};
    return kNames[static_cast<size_t>(type)];
}

std::string_view GetName(BevCondAttriType type) {
    constexpr std::string_view kNames[] = {"基础",         "通用英雄",   "通用士兵",
                                           "通用塔",       "通用小怪",   "通用BOSS",
                                           "通用组合条件", "编队AI条件", ""};
    return kNames[static_cast<size_t>(type)];
}

const BevNodeClass* FindBevNodeClass(std::string_view name) {
    return FindByName<BevNodeClass>(
        {kComposites, BevOrderActions(), BevFightActions(), BevAutoMoveActions()}, name);
}

const BevConditionClass* FindBevConditionClass(std::string_view name) {
    return FindByName<BevConditionClass>(
        {kConstants, BevDogfaceConditions(), BevCommonConditions()}, name);
}
