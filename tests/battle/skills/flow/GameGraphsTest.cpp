/*
 * Loads the skill graphs named by the game's own tables and checks that the assets they ask for
 * exist as files. The paths come from the skill, buff and monster skin rows, and a set keeps each
 * one once. Any message logged while loading also fails the test.
 */
#include <gtest/gtest.h>

#include "LogCapture.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "engine_core/Files.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Skills.h"

namespace {

/// Misspelt names in a graph are logged when it is loaded, and then missing in the battle.
TEST(GameGraphsTest, ReferencedGraphsLoadAndTheirAssetsExist) {
    GameDataMgr tables;
    tables.OnInit();
    std::set<std::string> graphs;
    for (const auto* row : tables.GetGameDataList<ResSkillDescExport>())
        graphs.insert(row->GetDatePath());
    for (const auto* row : tables.GetGameDataList<ResBuffDescExport>())
        graphs.insert(row->GetAttachDataFile());
    for (const auto* row : tables.GetGameDataList<ResMobaMonsterSkinDescExport>())
        graphs.insert(row->GetDeathEffectPath());
    // Rows without a graph have an empty path.
    graphs.erase("");
    // Guards against tables that load without rows, as the loop below would then check next to
    // nothing.
    EXPECT_GE(graphs.size(), 27u);
    // Starts after the tables are loaded, so only messages about graphs count.
    const LogCapture log;
    const std::string sound = "event:/";
    for (const std::string& graph : graphs) {
        EXPECT_NE(FlowTemplateMgr::GetFlowTemplate(graph), nullptr) << graph;
        std::vector<FlowPreLoadResInfo> shown;
        FlowTemplateMgr::GetAssetList(graph, shown);
        for (const auto& [skin, path] : shown)
            EXPECT_TRUE(engine::Files::Exists(
                path.starts_with(sound) ? "content/sounds/" + path.substr(sound.size()) + ".abc"
                                        : "content/" + path))
                << graph << " names " << path;
    }
    EXPECT_EQ(log.Text(), "");
    // Templates are cached beyond this test, so they are dropped here.
    FlowTemplateMgr::Clean();
}

}  // namespace
