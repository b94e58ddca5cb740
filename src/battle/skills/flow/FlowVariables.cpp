/*
 * Implements the values that nodes pass on and the container that owns them. Values are taken from
 * the pool of their class by Create() or Clone(), and go back through OnUninit() when the
 * container replaces or cleans them. Creating one needs BattleObjectPoolMgr::Inst to be set;
 * releasing one does not.
 */
#include "battle/skills/flow/FlowVariables.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"

template <class Var, class T, VarDefine kind>
Var* VarOf<Var, T, kind>::Create(const T& value) {
    Var* var = BattleObjectPoolMgr::Inst->Alloc<Var>();
    // A pooled object still holds its last user's value, so it must be overwritten.
    var->value = value;
    return var;
}

template <class Var, class T, VarDefine kind>
void VarOf<Var, T, kind>::OnUninit() {
    // Var derives from this template, so the cast restores the class whose pool takes the object.
    if (BattleObjectPoolMgr::Inst) BattleObjectPoolMgr::Inst->Free(static_cast<Var*>(this));
}

template <class Var, class T, VarDefine kind>
VarBase* VarOf<Var, T, kind>::Clone() const {
    // Passes the bare pointer, so that Create() builds a new handle; other kinds copy their value
    // as it is.
    if constexpr (kind == VarDefine::VarBattleActor)
        return Create(value.ins);
    else
        return Create(value);
}

template <class Var, class T, VarDefine kind>
void VarOf<Var, T, kind>::State(StateVisitor& visit) const {
    visit("value", value);
}

// The bodies above are visible only here, so a new kind of variable needs a line in this list, and
// a row in POOLS to have a pool.
template class VarOf<VarBattleActor, InstHandle<BattleActor>, VarDefine::VarBattleActor>;
template class VarOf<VarPosition, LogicVector3, VarDefine::VarVarPosition>;
template class VarOf<VarString, std::string, VarDefine::VarString>;
template class VarOf<VarInt, int, VarDefine::VarInt>;
template class VarOf<VarFlyInfo, FlyInfo, VarDefine::VarFlyInfo>;

void FlyInfo::State(StateVisitor& visit) const {
    visit("start", start);
    visit("end", end);
}

VarBattleActorList* VarBattleActorList::Create(const TList<BattleActor*>& actors) {
    auto* var = BattleObjectPoolMgr::Inst->Alloc<VarBattleActorList>();
    // A reused list still holds the units of its last user.
    var->value.Clear();
    for (BattleActor* actor : actors) var->value.Add(actor);
    return var;
}

void VarBattleActorList::OnUninit() {
    if (BattleObjectPoolMgr::Inst) BattleObjectPoolMgr::Inst->Free(this);
}

VarBase* VarBattleActorList::Clone() const {
    auto* copy = BattleObjectPoolMgr::Inst->Alloc<VarBattleActorList>();
    copy->value.Clear();
    for (const auto& handle : value) copy->value.Add(handle.ins);
    return copy;
}

void VarBattleActorList::State(StateVisitor& visit) const {
    visit("value", value);
}

std::string_view NumberedName(std::string_view name, int number) {
    // A set never moves its elements, so views returned earlier stay valid as names are added.
    // "loopIterIndex" with 2 gives "loopIterIndex2", and asking again returns the same stored
    // text.
    static std::set<std::string> names;
    return *names.insert(std::string(name) + std::to_string(number)).first;
}

VarBase* VarContainer::GetVar(std::string_view key) const {
    for (const VarDictionary& entry : m_Vars)
        if (entry.key == key) return entry.value;
    return nullptr;
}

void VarContainer::SetVar(std::string_view key, VarBase* var) {
    for (VarDictionary& entry : m_Vars) {
        if (entry.key != key) continue;
        VarBase* before = std::exchange(entry.value, var);
        // Setting the same object again must not release it, as the container still holds it.
        if (before != var) before->OnUninit();
        return;
    }
    m_Vars.Add({key, var});
}

void VarContainer::CopyFrom(const VarContainer& other) {
    // Otherwise the cleaning below would release the variables before they could be cloned.
    if (&other == this) return;
    VarClean();
    for (const VarDictionary& entry : other.m_Vars) m_Vars.Add({entry.key, entry.value->Clone()});
}

void VarContainer::VarClean() {
    for (const VarDictionary& entry : m_Vars) entry.value->OnUninit();
    // The entries must go too: their values are back in the pools and may be handed out again.
    m_Vars.Clear();
}

void VarContainer::State(StateVisitor& visit) const {
    for (const VarDictionary& entry : m_Vars) visit(entry.key, *entry.value);
}
