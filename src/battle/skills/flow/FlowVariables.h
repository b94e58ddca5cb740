#pragma once

#include <string>
#include <string_view>

#include "base/ILogic.h"
#include "battle/Names.h"
#include "battle/skills/flow/FlowTypes.h"

// What the nodes of a running skill hand on to each other: named values from the battle's pools.

/// The names that a flow sets when it starts, and those that several kinds of nodes agree on.
/// Graphs use others of their own.
namespace VarName {
inline constexpr std::string_view attacker = "attacker";
inline constexpr std::string_view target = "target";
inline constexpr std::string_view attackerpet = "attackerpet";
inline constexpr std::string_view skilldir = "skilldir";
inline constexpr std::string_view attPos = "attPos";
inline constexpr std::string_view flyInfo = "flyInfo";
inline constexpr std::string_view owner = "owner";
inline constexpr std::string_view giver = "giver";
inline constexpr std::string_view skillflowdmg = "skillflowdmg";
inline constexpr std::string_view transportPos = "transportPos";
inline constexpr std::string_view dropResID = "dropResID";
inline constexpr std::string_view loopIterIndex = "loopIterIndex";
inline constexpr std::string_view effectNodeId = "effectNodeId";
}  // namespace VarName

/// One value. Whoever makes one gives it to a container, which returns it to its pool.
class VarBase : public ILogic {
  public:
    const VarDefine mVarType;

    void OnCreate() override {}
    void OnDestory() override {}
    /// Back to its pool; where the battle is gone already, nowhere.
    virtual void OnUninit() = 0;
    virtual VarBase* Clone() const = 0;
    virtual void State(StateVisitor& visit) const = 0;

  protected:
    explicit VarBase(VarDefine type) : mVarType(type) {}
};

/// What the kinds of one plain value have in common.
template <class Var, class T, VarDefine kind>
class VarOf : public VarBase {
  public:
    static constexpr VarDefine Kind = kind;

    T value{};

    VarOf() : VarBase(kind) {}
    static Var* Create(const T& value);
    void OnUninit() override;
    VarBase* Clone() const override;
    void State(StateVisitor& visit) const override;
};

struct FlyInfo {
    LogicVector3 start;
    LogicVector3 end;

    void State(StateVisitor& visit) const;
};

/// A copy of a unit belongs to whoever lives in the unit's memory when it is copied.
class VarBattleActor final
    : public VarOf<VarBattleActor, InstHandle<BattleActor>, VarDefine::VarBattleActor> {};
class VarPosition final : public VarOf<VarPosition, LogicVector3, VarDefine::VarVarPosition> {};
class VarString final : public VarOf<VarString, std::string, VarDefine::VarString> {};
class VarInt final : public VarOf<VarInt, int, VarDefine::VarInt> {};
class VarFlyInfo final : public VarOf<VarFlyInfo, FlyInfo, VarDefine::VarFlyInfo> {};

class VarBattleActorList final : public VarBase {
  public:
    static constexpr VarDefine Kind = VarDefine::VarBattleActorList;

    TList<InstHandle<BattleActor>> value;

    VarBattleActorList() : VarBase(Kind) {}
    static VarBattleActorList* Create(const TList<BattleActor*>& actors);
    void OnUninit() override;
    VarBase* Clone() const override;
    void State(StateVisitor& visit) const override;
};

struct VarDictionary {
    std::string_view key;
    VarBase* value = nullptr;
};

/// The same for each name and number, and kept as long as the program: what loops count up.
std::string_view NumberedName(std::string_view name, int number);

/// The values of a flow or of one of its nodes, in the order in which they were first set. It owns
/// them, but not their names: these are a VarName, stand in the graph, or are a NumberedName().
class VarContainer {
  public:
    VarContainer() = default;
    VarContainer(const VarContainer&) = delete;
    VarContainer& operator=(const VarContainer&) = delete;

    /// Null when there is none.
    VarBase* GetVar(std::string_view key) const;
    /// Null also when it is of another kind.
    template <class Var>
    Var* GetVar(std::string_view key) const {
        VarBase* var = GetVar(key);
        return var && var->mVarType == Var::Kind ? static_cast<Var*>(var) : nullptr;
    }
    /// Takes `var`, and releases what had that name before.
    void SetVar(std::string_view key, VarBase* var);
    void CopyFrom(const VarContainer& other);
    void VarClean();

    const TList<VarDictionary>& GetVars() const { return m_Vars; }
    void State(StateVisitor& visit) const;

  private:
    TList<VarDictionary> m_Vars;
};
