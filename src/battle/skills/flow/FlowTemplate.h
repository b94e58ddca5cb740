#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/Names.h"
#include "battle/skills/flow/NodeTemplate.h"

/// The graph of a skill as its file describes it. Running casts share it and point into it.
class FlowTemplate {
  public:
    /// Null when there is no such file or it is no graph. What single nodes and links have wrong is
    /// logged and left out.
    static std::unique_ptr<FlowTemplate> Create(const std::string& path);

    const std::string& GetFilePath() const { return mFilePath; }
    /// Null when the graph has none.
    const BaseNodeTemplate* GetStartNodeTemplate() const { return m_StartNodeTemplate; }
    int GetNodeCount() const { return static_cast<int>(m_NodeTemplateList.size()); }
    /// The first one, where several have the same id.
    BaseNodeTemplate* FindNodeTemplateByID(int id) const;
    void GetPreLoadAsset(std::vector<FlowPreLoadResInfo>& list) const;

  private:
    bool LoadFromXml(std::string_view bytes);
    void ParseOneSkillNode(const pugi::xml_node& element);
    void ParseOneConn(const pugi::xml_node& element);

    std::string mFilePath;
    BaseNodeTemplate* m_StartNodeTemplate = nullptr;
    std::vector<std::unique_ptr<BaseNodeTemplate>> m_NodeTemplateList;  // in the file's order
};

/// All graphs of the running battle, each read once. Upper and lower case of paths are the same.
class FlowTemplateMgr {
  public:
    /// Null when it cannot be loaded; the next call tries again.
    static const FlowTemplate* GetFlowTemplate(const std::string& path);
    static void PreloadTemplate(const std::string& path) { GetFlowTemplate(path); }
    /// Adds what the nodes of a graph need, if that graph is loaded.
    static void GetAssetList(const std::string& path, std::vector<FlowPreLoadResInfo>& list);
    /// Only when no flow runs any more.
    static void Clean();
};
