#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/LogicTransform.h"
#include "battle/Fwd.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/flow/PointNodeInfo.h"
#include "foundation/XmlUtils.h"

// Node templates: the data of a graph's nodes, as read from its file. Each kind of node has a
// template, which declares all that is needed to read, link and preload it:
//
//     class DelayNodeTemplate : public BaseNodeTemplate {
//       public:
//         NODE_KEY(int, mDelayTime, 0);  // ms
//         NODE_OUTPUT(mOutput);
//     };
//
// Members are named as in the files, including misspelt names. Strings, vectors and lists that a
// file does not set are empty, whatever default is given here.
#define NODE_KEY(Type, name, ...) Type name = Key<Type>(#name, name, Type{__VA_ARGS__})
#define NODE_OUTPUT(name) \
    SocketOutput name {   \
        *this, #name      \
    }

/// A resource that a node needs. Skin 0 means every skin.
struct FlowPreLoadResInfo {
    int modelSkinID = 0;
    std::string strResPath;
};

/// The effects and sounds that a node uses for one skin of the caster's model.
struct AvatarCustomResNodeTemplate {
    int mAvatarID = 0;
    std::string mAudioPath;
    std::string mPosAudioPath;
    int mAudioDelay = 0;  // ms
    bool mIsStopAudioOnEnd = false;
    std::string mEffectPath;
    std::string mEnemyEffectPath;
    std::string mMaterialPath;
    std::string mTrailerEffectPath;
    std::string mEnemyTrailerEffectPath;
    int mEffectDelay = 0;  // ms

    void ParseXmlNode(const pugi::xml_node& element, BaseNodeTemplate& nodeTemplate);
};

struct AvatarCustomResNodeTemplates {
    AvatarCustomResNodeTemplate m_AvatarSpecRess[8];

    /// Returns the first entry when this skin has none. Valid as long as the graph.
    const AvatarCustomResNodeTemplate& GetAvatarCustomRes(int iAvatarID) const;
};

/// An output of a node. It leads to any number of nodes, which start in file order.
class SocketOutput {
  public:
    SocketOutput(BaseNodeTemplate& node, std::string_view name);
    SocketOutput(const SocketOutput&) = delete;
    SocketOutput& operator=(const SocketOutput&) = delete;

    bool IsLinked() const { return !m_Next.empty(); }
    /// Starts each linked node, with copies of `vars`, before it returns.
    void GoNext(RuntimeFlowBase& flow, const VarContainer& vars) const;

  private:
    friend class FlowTemplate;

    std::vector<const BaseNodeTemplate*> m_Next;
};

/// One node of a graph. All casts share it, so running nodes must not write to it.
class BaseNodeTemplate {
  public:
    int mNodeId = 0;
    std::string mNodeName;  // the XML tag

    BaseNodeTemplate() = default;
    BaseNodeTemplate(const BaseNodeTemplate&) = delete;
    BaseNodeTemplate& operator=(const BaseNodeTemplate&) = delete;
    virtual ~BaseNodeTemplate() = default;

    SkillNodeType GetSkillNodeType() const;
    /// Takes a node from its pool, without starting it.
    BaseNode* AllocNode() const;

    void ParseXmlNode(const pugi::xml_node& element);
    SocketOutput* FindOutput(std::string_view name) const;
    void AddPreLoadResource(int modelSkinID, const std::string& resName);
    const std::vector<FlowPreLoadResInfo>& GetPreLoadAsset() const { return m_FlowPreLoadRes; }

  protected:
    /// Only for NODE_KEY: registers the member under its name, and returns its default.
    template <class T>
    T Key(const char* name, T& member, T initial) {
        m_Keys.push_back({name, &member, &ReadKey<T>});
        return initial;
    }

  private:
    friend class BaseNode;
    friend class FlowTemplate;
    friend class SocketOutput;

    struct KeyOfFile {
        const char* name;
        void* member;
        void (*read)(const pugi::xml_node&, const char* name, void* member, BaseNodeTemplate&);
    };
    struct OutputOfFile {
        std::string_view name;
        SocketOutput* socket;
    };

    template <class T>
    static void ReadKey(const pugi::xml_node& element, const char* name, void* member,
                        BaseNodeTemplate& node) {
        T& value = *static_cast<T*>(member);
        if constexpr (std::is_same_v<T, AvatarCustomResNodeTemplates>)
            XmlUtils::XmlKeyToValue(element, name, "val", node, value);
        else
            XmlUtils::XmlKeyToValue(element, name, "val", value);
    }

    const NodeKind* m_Kind = nullptr;
    std::vector<KeyOfFile> m_Keys;
    std::vector<OutputOfFile> m_Outputs;
    bool m_IsLinked = false;  // the only input, "mIput", accepts one link
    std::vector<FlowPreLoadResInfo> m_FlowPreLoadRes;
};

/// A node anchored at a unit or a position: the variable `graphicObjParent`, or
/// `graphicObjVirtualParent` when that name is empty. Missing variables are logged.
class OnePointNode : public BaseNodeTemplate {
  public:
    NODE_KEY(bool, mbIndex, false);  // appends the loop index to the variable's name
    NODE_KEY(std::string, graphicObjParent);
    NODE_KEY(std::string, graphicObjVirtualParent);
    NODE_KEY(std::string, bindPointName);
    NODE_KEY(float, xPosOffset, 0);
    NODE_KEY(float, zPosOffset, 0);

    /// Null unless the anchor is a unit.
    const LogicTransform* GetFirstLogicTrans(const BaseNode& node) const;
    /// Zero when the anchor is neither a unit nor a position.
    LogicVector3 GetFirstLogicPosition(const BaseNode& node) const;
    OnePointNodeInfo GetOnePointNodeInfo(const BaseNode& node) const;
};

class TwoPointNode : public OnePointNode {
  public:
    NODE_KEY(std::string, graphicObjParentTo);
    NODE_KEY(std::string, graphicObjVirtualParentTo);
    NODE_KEY(std::string, bindPointNameTo);

    const LogicTransform* GetSecondLogicTrans(const BaseNode& node) const;
    LogicVector3 GetSecondLogicPosition(const BaseNode& node) const;
    TwoPointNodeInfo GetTwoPointNodeInfo(const BaseNode& node) const;
};
