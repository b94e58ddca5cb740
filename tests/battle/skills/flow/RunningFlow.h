/*
 * Lets tests run a graph step by step without a battle. Start() writes the graph and begins it,
 * Step() advances it and Nodes() shows what is active.
 */
#pragma once

#include <gtest/gtest.h>

#include "GraphFiles.h"
#include "LogCapture.h"
#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"

/// Runs a graph without a cast. At the end, checks that everything is back in its pool.
struct RunningFlow : testing::Test {
    GraphFiles files;
    LogCapture log;
    BattleObjectPoolMgr pools;
    SkillRunTimeFlow* flow = nullptr;

    RunningFlow() { pools.OnInit(); }
    ~RunningFlow() override {
        if (flow) {
            // The flow comes from the pools too, so it has to be ended and released before the
            // objects in use are counted.
            flow->OnEnd();
            flow->OnRelease();
        }
        EXPECT_EQ(pools.CountInUse(), 0);
        pools.OnUnInit();
    }

    // Call it once per test, because the destructor releases only the latest flow.
    bool Start(const std::string& nodes, const std::vector<GraphLink>& links = {},
               int speed = 10000) {
        files.Write("a.xml", nodes, links);
        flow = pools.Alloc<SkillRunTimeFlow>();
        flow->OnStart({}, 0);
        return flow->StartExecute(*FlowTemplateMgr::GetFlowTemplate("a.xml"), speed);
    }
    void Step() {
        if (!flow->IsFinished()) flow->OnUpdateEvent();
        // Asks again, because the update before may have finished the flow.
        if (!flow->IsFinished()) flow->OnFixedUpdate(100);
    }
    /// Returns the active nodes, with a star after finished ones: "1* 2".
    std::string Nodes() const {
        std::string nodes;
        for (const BaseNode* node : flow->GetActiveNodeList())
            nodes += (nodes.empty() ? "" : " ") + std::to_string(node->GetNodeId()) +
                     (node->IsFinished() ? "*" : "");
        return nodes;
    }
};
