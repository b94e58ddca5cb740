#pragma once

#include <string>

#include "TemporaryFolder.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "engine_core/Files.h"
#include "engine_core/TextAssets.h"

struct GraphLink {
    int from;
    std::string output;
    int to;
};

/// Returns the text of a graph's file.
inline std::string GraphText(const std::string& nodes, const std::vector<GraphLink>& links) {
    std::string text = "<?xml version='1.0'?><flow><head/><nodes>" + nodes + "</nodes><links>";
    for (const GraphLink& link : links)
        text += "<link><src node_id='" + std::to_string(link.from) + "' name='" + link.output +
                "'/><dst node_id='" + std::to_string(link.to) + "' name='mIput'/></link>";
    return text + "</links></flow>";
}

/// Graph files of a test. Casts find them as long as this object exists:
///
///     files.Write("spark.xml", "<StartNode ID='1'/><DelayNode ID='2'/>", {{1, "mOutput", 2}});
class GraphFiles {
  public:
    GraphFiles() { engine::TextAssets::SetRoots({m_Folder.Path()}); }
    ~GraphFiles() {
        FlowTemplateMgr::Clean();
        engine::TextAssets::SetRoots({});
    }

    void Write(const std::string& path, const std::string& nodes,
               const std::vector<GraphLink>& links = {}) {
        WriteText(path, GraphText(nodes, links));
    }
    void WriteText(const std::string& path, const std::string& text) {
        engine::Files::Write(m_Folder / path, text);
    }

  private:
    TemporaryFolder m_Folder;
};
