#pragma once

#include <string>
#include <string_view>

#include "base/ILogic.h"
#include "battle/Fwd.h"
#include "battle/skills/flow/FlowTypes.h"

// Named values that the nodes of a running skill pass on to each other, from the battle's pools.

/// Names of the variables that a flow sets at its start, and of those shared by several kinds of
/// nodes. Graphs also use names of their own.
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

/// One value. Its creator hands it over to a container, which returns it to its pool.
class VarBase : public ILogic {
  public:
    const VarDefine mVarType;

    void OnCreate() override {}
    void OnDestory() override {}
    /// Returns the variable to its pool; does nothing when the battle is already gone.
    virtual void OnUninit() = 0;
    virtual VarBase* Clone() const = 0;
    virtual void State(StateVisitor& visit) const = 0;

  protected:
    explicit VarBase(VarDefine type) : mVarType(type) {}
};

/// Common base of variables that hold one plain value.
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

/// Units are pooled: a copy refers to the unit that uses the object when it is copied.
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

/// Returns the name with the number appended. The text is kept until the program ends.
std::string_view NumberedName(std::string_view name, int number);

/// The variables of a flow or a node, in the order in which they were first set. Owns the values
/// but not the names: a name must be a VarName, a text of the graph, or a NumberedName().
class VarContainer {
  public:
    VarContainer() = default;
    VarContainer(const VarContainer&) = delete;
    VarContainer& operator=(const VarContainer&) = delete;

    /// Null when there is no such variable.
    VarBase* GetVar(std::string_view key) const;
    /// Also null when the variable is of another type.
    template <class Var>
    Var* GetVar(std::string_view key) const {
        VarBase* var = GetVar(key);
        return var && var->mVarType == Var::Kind ? static_cast<Var*>(var) : nullptr;
    }
    /// Takes ownership of `var`, and releases the previous value of that name.
    void SetVar(std::string_view key, VarBase* var);
    void CopyFrom(const VarContainer& other);
    void VarClean();

    const TList<VarDictionary>& GetVars() const { return m_Vars; }
    void State(StateVisitor& visit) const;

  private:
    TList<VarDictionary> m_Vars;
};
