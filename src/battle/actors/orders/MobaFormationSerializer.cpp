/*
 * Reads the formation XML into a BattleFormationConfig. Small tables link attribute names to int
 * members, so one row reader serves all the row types. LoadFormation first checks that the main
 * sections exist, then reads them one by one and stops at the first error. Values go straight into
 * the config, so a caller must not use it after a false result.
 */
#include "battle/actors/orders/MobaFormationSerializer.h"

#include <charconv>
#include <cstring>
#include <pugixml.hpp>

#include "battle/actors/orders/BattleFormationConfig.h"
#include "codec/ResourceMgrExport.h"
#include "foundation/LogUtils.h"
#include "foundation/XmlUtils.h"

namespace {

constexpr char kPath[] = "Assets/Res/data/Spawner/Formation/Formation";

// Pairs an attribute with a pointer to the member that receives it. A new int column needs only a
// member and an entry in the table.
template <class Row>
struct Field {
    const char* attribute;
    int Row::*field;
};

constexpr Field<BattleFormationLayer> kLayer[] = {{"width", &BattleFormationLayer::width},
                                                  {"height", &BattleFormationLayer::height},
                                                  {"MinCnt", &BattleFormationLayer::minCnt},
                                                  {"MaxCnt", &BattleFormationLayer::maxCnt}};
constexpr Field<ConditionsActor> kCondActor[] = {
    {"MinCnt", &ConditionsActor::minCnt},
    {"MaxCnt", &ConditionsActor::maxCnt},
    {"MinActorRadius", &ConditionsActor::minActorRadius},
    {"MinCullRing", &ConditionsActor::minCullRing},
    {"MaxCullRing", &ConditionsActor::maxCullRing}};
constexpr Field<ConditionsAttackDis> kCondAtk[] = {
    {"MinCnt", &ConditionsAttackDis::minCnt},
    {"MaxCnt", &ConditionsAttackDis::maxCnt},
    {"MaxActorAtkRadius", &ConditionsAttackDis::maxActorAtkRadius},
    {"MinCullRing", &ConditionsAttackDis::minCullRing},
    {"MaxCullRing", &ConditionsAttackDis::maxCullRing}};

// Flat ints for reading, since a table entry can only point at a direct int member and not at a
// coordinate inside a vector.
struct AirPos {
    int ring = 0, x = 0, z = 0;
};
constexpr Field<AirPos> kAirPos[] = {{"Ring", &AirPos::ring}, {"X", &AirPos::x}, {"Z", &AirPos::z}};

// Accepts a value only if the whole text is a number that fits an int: "12" passes, while "12a", "
// 12" and "+12" fail. A missing attribute yields an empty text and therefore fails as well, so no
// attribute is optional. On failure `value` is unchanged.
bool ReadInt(const pugi::xml_node& node, const char* attribute, int& value) {
    const char* text = node.attribute(attribute).value();
    const char* end = text + std::strlen(text);
    const auto [stop, error] = std::from_chars(text, end, value);
    if (error == std::errc() && stop == end) return true;
    LogUtils::LogError("LoadFormation:{0},{1} of {2} is not a number", kPath, attribute,
                       node.name());
    return false;
}

template <class Row, size_t N>
bool ReadRows(const pugi::xml_node& parent, const Field<Row> (&fields)[N], TList<Row>& rows) {
    // Child elements are taken as rows whatever their name. A row is added only once all its
    // fields are read, so a half-filled one never gets into the list.
    for (const pugi::xml_node& child : parent) {
        Row row;
        for (const Field<Row>& field : fields)
            if (!ReadInt(child, field.attribute, row.*field.field)) return false;
        rows.Add(row);
    }
    return true;
}

bool HasElement(const pugi::xml_node& root, const char* name, const char* message) {
    if (root.child(name)) return true;
    LogUtils::LogError(message, kPath);
    return false;
}

}  // namespace

bool MobaFormationSerializer::LoadFormation(BattleFormationConfig& config) {
    const auto file = ResourceMgrExport::Instance().GetResBytes(kPath);
    if (!file) {
        LogUtils::LogError("LoadFormation:failed!assetnotfoundpath:{0}", kPath);
        return false;
    }
    pugi::xml_document document;
    const bool isXml = XmlUtils::Parse(*file, document);
    // If the document has a single top-level node, there is no sibling and root is empty, which is
    // reported below. Calling next_sibling() on an empty node is allowed in pugixml, so an empty
    // document needs no check of its own.
    const pugi::xml_node root = document.first_child().next_sibling();  // after the XML declaration
    if (!isXml || !root) {
        LogUtils::LogError("LoadNavMeshConfig.LoadFromTextXML格式异常1001:{0}", kPath);
        return false;
    }

    // Checked before anything is read, so if one of these sections is missing, the config is still
    // unchanged.
    constexpr const char* kSections[][2] = {
        {"Layers", "LoadNavMeshConfig.LoadFromTextLayersnodenotfind:{0}"},
        {"ConditionsActor", "LoadNavMeshConfig.LoadFromTextConditionsActornodenotfind:{0}"},
        {"ConditionsAttackDis", "LoadNavMeshConfig.LoadFromTextConditionsAttackDisnodenotfind:{0}"},
        {"AirFormation", "LoadNavMeshConfig.LoadFromTextAirFormationnodenotfind:{0}"},
        {"ConditionsMoveParam",
         "LoadNavMeshConfig.LoadFromTextconditionsMoveParamNodenodenotfind:{0}"}};
    for (const auto& [name, message] : kSections)
        if (!HasElement(root, name, message)) return false;

    const pugi::xml_node layers = root.child("Layers");
    if (!ReadInt(layers, "gridsize", config.gridSize) || !ReadRows(layers, kLayer, config.layers))
        return false;

    // This section is checked only here, when the rows of Layers are already in the config.
    if (!HasElement(root, "LayersMultiple",
                    "LoadNavMeshConfig.LoadFromTextLayersMultiplenodenotfind:{0}"))
        return false;
    // Has the same row format as Layers and so shares its table, but fills its own grid size and
    // list.
    const pugi::xml_node mixed = root.child("LayersMultiple");
    if (!ReadInt(mixed, "gridsize", config.gridSizeMultiple) ||
        !ReadRows(mixed, kLayer, config.layersMultiple))
        return false;

    if (!ReadRows(root.child("ConditionsActor"), kCondActor, config.conditionsActor) ||
        !ReadRows(root.child("ConditionsAttackDis"), kCondAtk, config.conditionsAttackDis))
        return false;

    const pugi::xml_node air = root.child("AirFormation");
    // Rows are collected here first, so AirPos gets either all of them or none. Each then becomes
    // a ring and an offset with height 0.
    TList<AirPos> slots;
    if (!ReadInt(air, "ringRadius", config.ringRadius) || !ReadRows(air, kAirPos, slots))
        return false;
    for (const AirPos& slot : slots) config.AirPos.Add({slot.ring, {slot.x, 0, slot.z}});

    const pugi::xml_node move = root.child("ConditionsMoveParam");
    // The && skips fixedMoveTime when fixedSpeed cannot be read, so only the first bad attribute
    // is logged.
    return ReadInt(move, "fixedSpeed", config.fixedSpeed) &&
           ReadInt(move, "fixedMoveTime", config.fixedMoveTime);
}
