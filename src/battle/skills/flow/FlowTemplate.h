#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/Fwd.h"
#include "battle/skills/flow/NodeTemplate.h"

/// A skill's graph, as loaded from its file. Running casts share it and keep pointers into it.
class FlowTemplate {
  public:
    /// Returns null when the file is missing or damaged. Logs and skips invalid nodes and links.
    static std::unique_ptr<FlowTemplate> Create(const std::string& path);

    const std::string& GetFilePath() const { return mFilePath; }
    /// Null when the graph has no start node.
    const BaseNodeTemplate* GetStartNodeTemplate() const { return m_StartNodeTemplate; }
    int GetNodeCount() const { return static_cast<int>(m_NodeTemplateList.size()); }
    /// Returns the first node with this id, or null.
    BaseNodeTemplate* FindNodeTemplateByID(int id) const;
    void GetPreLoadAsset(std::vector<FlowPreLoadResInfo>& list) const;

  private:
    bool LoadFromXml(std::string_view bytes);
    void ParseOneSkillNode(const pugi::xml_node& element);
    void ParseOneConn(const pugi::xml_node& element);

    std::string mFilePath;
    BaseNodeTemplate* m_StartNodeTemplate = nullptr;
    std::vector<std::unique_ptr<BaseNodeTemplate>> m_NodeTemplateList;  // in file order
};

/// Cache of all graphs of the running battle. Paths are case-insensitive.
class FlowTemplateMgr {
  public:
    /// Returns null when the graph cannot be loaded; the next call tries again.
    static const FlowTemplate* GetFlowTemplate(const std::string& path);
    static void PreloadTemplate(const std::string& path) { GetFlowTemplate(path); }
    /// Appends the assets that the graph's nodes need, if the graph is loaded.
    static void GetAssetList(const std::string& path, std::vector<FlowPreLoadResInfo>& list);
    /// Call only when no flow is running.
    static void Clean();
};
