#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/Fwd.h"
#include "battle/ai/tree/BevClasses.h"

/// The position of a node in an editor.
struct BevTreeRect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
};

struct BevTreeConditonAttr {
    std::string type;  ///< of the value; only kept for saving
    std::string name;
    std::string value;
    std::string editorName;
};

struct BevTreeEditorConditonNode {
    const BevConditionClass* type = nullptr;
    std::string nodeName;
    BevTreeRect rect;
    std::vector<BevTreeConditonAttr> conditonAttrList;
};

struct BevTreeEditorBevNode {
    const BevNodeClass* type = nullptr;
    std::string nodeName;
    BevTreeRect rect;
    std::vector<BevTreeEditorBevNode> childNodes;
    std::vector<BevTreeEditorConditonNode> conditionNodes;
    BevConditionList childConditions;  ///< shared by the trees that are built from it
};

/// The contents of a tree file.
struct BevTreeEditorBevDcl {
    int Version = 0;
    int ID = 0;
    std::string name;
    std::unique_ptr<BevTreeEditorBevNode> rootNode;
};

/// Loads behaviour trees from "data/AI/<id>.xml". Each file is read once per battle. A node with an
/// unknown class or condition, or with an invalid value, is left out: without its condition it
/// would always run.
class BevTreeSerializer {
  public:
    /// False when the file was loaded before or cannot be read.
    static bool PreLoadXml(int bevID);
    static bool LoadXml(int bevID, BevTreeEditorBevDcl& bevDcl);
    /// Null when the file cannot be read. The next call tries again.
    static std::unique_ptr<BevNode> CreateBevNodeFromXml(int bevID);
    /// Combines a node's conditions. Pairs the first two until one is left: of three, the last is
    /// checked first.
    static BevCondPtr JoinConditions(std::vector<BevCondPtr> conditions);
    static void DestoryCache();
    static bool SaveXml(const BevTreeEditorBevDcl& actionPhase);
};
