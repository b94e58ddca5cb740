/*
 * Loads formation files into a config, first from the game data and then from text made up by the
 * test. The made-up text reaches the loader through a resource manager that installs itself for as
 * long as it lives. A good file is loaded first, which shows that the later failures come from the
 * damage done to it and not from the template.
 */
#include "battle/actors/orders/MobaFormationSerializer.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "LogCapture.h"
#include "battle/actors/orders/BattleFormationConfig.h"
#include "codec/ResourceMgrExport.h"
#include "foundation/Text.h"

namespace {

/// Provides `text` as the formation file.
class OneFile : public ResourceMgrExport {
  public:
    std::optional<std::string> text;

    // Installing is global, so the destructor has to take the object out again, or later tests
    // would read from a destroyed one.
    OneFile() { Install(this); }
    ~OneFile() override { Install(nullptr); }
    std::optional<std::string> GetResBytes(std::string_view) const override { return text; }
};

// The two gaps let a case damage the first layer or leave out the last element while the rest
// stays valid.
std::string File(std::string_view layer, std::string_view end) {
    return Format(
        "<?xml version=\"1.0\"?><Any><Layers gridsize=\"7\">{0}</Layers>"
        "<LayersMultiple gridsize=\"8\"/><ConditionsActor/><ConditionsAttackDis/>"
        "<AirFormation ringRadius=\"9\"><Pos Ring=\"1\" X=\"2\" Z=\"-3\"/></AirFormation>{1}</Any>",
        std::string(layer), std::string(end));
}

TEST(MobaFormationSerializer, LoadsFormationsFromGameData) {
    BattleFormationConfig config;
    ASSERT_TRUE(MobaFormationSerializer::LoadFormation(config));
    EXPECT_EQ(config.gridSize, 10000);
    EXPECT_EQ(config.layers.Count(), 3);
    EXPECT_EQ(config.layersMultiple.Count(), 3);
    // The slots are indexed by ring number, which runs from 1 to 3 here, so slot 0 is not checked.
    int rings[4] = {};
    for (const BattleFormationAirPos& position : config.AirPos) ++rings[position.ring];
    EXPECT_EQ(rings[1], 8);
    EXPECT_EQ(rings[2], 16);
    EXPECT_EQ(rings[3], 24);
}

TEST(MobaFormationSerializer, RejectsMissingOrMalformedFile) {
    const std::string_view row = "<Layer width=\"3\" height=\"4\" MinCnt=\"1\" MaxCnt=\"9\"/>";
    const std::string_view move = "<ConditionsMoveParam fixedSpeed=\"5\" fixedMoveTime=\"6\"/>";
    OneFile file;
    file.text = File(row, move);
    BattleFormationConfig config;
    ASSERT_TRUE(MobaFormationSerializer::LoadFormation(config));
    EXPECT_EQ(config.layers[0].maxCnt, 9);
    EXPECT_EQ(config.AirPos[0].center, LogicVector3(2, 0, -3));
    EXPECT_EQ(config.fixedMoveTime, 6);

    const LogCapture log;
    // In order: no file, an empty one, one cut off inside a tag, one without the move parameters,
    // one with a width that is no number, and one with a comment where a layer belongs.
    const std::optional<std::string> bad[] = {std::nullopt,
                                              "",
                                              File(row, move).substr(0, 200),
                                              File(row, ""),
                                              File("<Layer width=\"wide\"/>", move),
                                              File("<!-- a comment -->", move)};
    const auto countLines = [&log] { return std::ranges::count(log.Text(), '\n'); };
    for (const auto& text : bad) {
        file.text = text;
        const auto before = countLines();
        EXPECT_FALSE(MobaFormationSerializer::LoadFormation(config)) << text.value_or("no file");
        // A failure must be reported by exactly one line, neither silently nor by a chain of
        // follow-up errors.
        EXPECT_EQ(countLines(), before + 1) << text.value_or("no file");
    }
    EXPECT_NE(log.Text().find("conditionsMoveParamNode"), std::string::npos);
}

}  // namespace
