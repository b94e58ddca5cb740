#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/Names.h"
#include "battle/ai/tree/BevClasses.h"

/// Where an editor draws a node.
struct BevTreeRect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
};

struct BevTreeConditonAttr {
    std::string type;  ///< of the value; only written back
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
    BevConditionList childConditions;  ///< of a tree that was built
};

/// A tree as its file describes it.
struct BevTreeEditorBevDcl {
    int Version = 0;
    int ID = 0;
    std::string name;
    std::unique_ptr<BevTreeEditorBevNode> rootNode;
};

/// Reads behaviour trees from "data/AI/<id>.xml" and builds them. Each file is read once for a
/// battle. A node with an unknown class or condition, or with a value that cannot be read, is left
/// out whole: without its condition it would run for ever.
class BevTreeSerializer {
  public:
    /// False when it is known already or cannot be read.
    static bool PreLoadXml(int bevID);
    static bool LoadXml(int bevID, BevTreeEditorBevDcl& bevDcl);
    /// Null when the file cannot be read. It is tried again the next time.
    static std::unique_ptr<BevNode> CreateBevNodeFromXml(int bevID);
    /// All of a node's conditions as one. Pairs the first two until one is left: of three the last
    /// is asked first.
    static BevCondPtr JoinConditions(std::vector<BevCondPtr> conditions);
    static void DestoryCache();
    static bool SaveXml(const BevTreeEditorBevDcl& actionPhase);
};
