/*
 * Passes attribute reads and changes on to two stores: one set for the unit itself, and one set of
 * bonuses for each kind of skill. Calls for a kind of skill find their set through FindSkillAttr,
 * which also absorbs invalid kinds. AttrAuxUtils builds on this and joins the attributes with the
 * unit's skills; its element functions share one table that links an element to its damage and
 * resistance attributes.
 */
#include "battle/actors/attributes/BattleActorAttrMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/MobaSkillAttr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"

using enum ResAttrType;

// Creates a set for value 0 as well, although FindSkillAttr never hands it out, so that a kind can
// serve directly as the index.
BattleActorAttrMgr::BattleActorAttrMgr(BattleActor* owner) : m_MobaActorAttr(owner) {
    for (int kind = 0; kind < static_cast<int>(SkillDescType::SKILL_DESCATTRTYPE_MAX); ++kind)
        m_MobaSkillAttr.push_back(std::make_unique<MobaSkillAttr>());
}

// Defined here because the header only declares MobaSkillAttr, and destroying the unique_ptrs
// needs the complete class.
BattleActorAttrMgr::~BattleActorAttrMgr() = default;

void BattleActorAttrMgr::State(StateVisitor& visit) const {
    visit("m_MobaActorAttr", m_MobaActorAttr);
    visit("m_MobaSkillAttr", m_MobaSkillAttr);
}

void BattleActorAttrMgr::Init() {
    m_MobaActorAttr.OnInit();
    for (const auto& skills : m_MobaSkillAttr) skills->OnInit();
}

// The sets for skills are cleared but not removed, so pointers to them and the index by kind stay
// valid.
void BattleActorAttrMgr::Clear() {
    m_MobaActorAttr.Clear();
    for (const auto& skills : m_MobaSkillAttr) skills->Clear();
}

void BattleActorAttrMgr::AttrOpeAdd(ResAttrType type, int value, ATTRADDTYPE calcType) {
    m_MobaActorAttr.AttrOpeAdd(static_cast<int>(type), value, calcType);
}
void BattleActorAttrMgr::AttrOpeMove(ResAttrType type, int value, ATTRADDTYPE calcType) {
    m_MobaActorAttr.AttrOpeMove(static_cast<int>(type), value, calcType);
}
void BattleActorAttrMgr::AttrOpeSet(ResAttrType type, int value, ATTRADDTYPE calcType) {
    m_MobaActorAttr.AttrOpeSet(static_cast<int>(type), value, calcType);
}
int BattleActorAttrMgr::GetBaseAttr(ResAttrType type) const {
    return m_MobaActorAttr.GetBaseAttr(static_cast<int>(type));
}
int BattleActorAttrMgr::GetUpAttr(ResAttrType type) {
    return m_MobaActorAttr.GetUpAttr(static_cast<int>(type));
}
int BattleActorAttrMgr::GetAttr_UpAdd(ResAttrType type) const {
    return m_MobaActorAttr.GetAttr_UpAdd(static_cast<int>(type));
}
int BattleActorAttrMgr::GetMoveSpeed() {
    return GetAttr(EN_ATTR_MOVE_SPEED);
}
// Only the base part, whereas GetMoveSpeed returns the complete value.
int BattleActorAttrMgr::GetBaseMoveSpeed() const {
    return GetBaseAttr(EN_ATTR_MOVE_SPEED);
}

// Returns null for kind 0 and for values past the last set. A negative kind becomes a huge index
// in the cast and fails the same test. The set still belongs to this manager.
MobaSkillAttr* BattleActorAttrMgr::FindSkillAttr(SkillDescType kind) const {
    const auto index = static_cast<size_t>(kind);
    return index > 0 && index < m_MobaSkillAttr.size() ? m_MobaSkillAttr[index].get() : nullptr;
}

// A change for a kind without a set is dropped silently, here and in the two methods below.
void BattleActorAttrMgr::AttrOpeAdd(SkillDescType kind, ResSkillAttrType attr, int value,
                                    ATTRADDTYPE calcType) {
    if (MobaSkillAttr* skills = FindSkillAttr(kind))
        skills->AttrOpeAdd(static_cast<int>(attr), value, calcType);
}
void BattleActorAttrMgr::AttrOpeMove(SkillDescType kind, ResSkillAttrType attr, int value,
                                     ATTRADDTYPE calcType) {
    if (MobaSkillAttr* skills = FindSkillAttr(kind))
        skills->AttrOpeMove(static_cast<int>(attr), value, calcType);
}
void BattleActorAttrMgr::AttrOpeSet(SkillDescType kind, ResSkillAttrType attr, int value,
                                    ATTRADDTYPE calcType) {
    if (MobaSkillAttr* skills = FindSkillAttr(kind))
        skills->AttrOpeSet(static_cast<int>(attr), value, calcType);
}
// Reads of a kind without a set give 0, so callers can add the result without a check.
int BattleActorAttrMgr::GetAttr(SkillDescType kind, ResSkillAttrType attr) {
    MobaSkillAttr* skills = FindSkillAttr(kind);
    return skills ? skills->GetAttr(static_cast<int>(attr)) : 0;
}
int BattleActorAttrMgr::GetAttr_UpAdd(SkillDescType kind, ResSkillAttrType attr) {
    MobaSkillAttr* skills = FindSkillAttr(kind);
    return skills ? skills->GetAttr_UpAdd(static_cast<int>(attr)) : 0;
}
int BattleActorAttrMgr::GetAttr_UpMul(SkillDescType kind, ResSkillAttrType attr) {
    MobaSkillAttr* skills = FindSkillAttr(kind);
    return skills ? skills->GetAttr_UpMul(static_cast<int>(attr)) : 0;
}

// --- skills and elements ---

namespace {

struct ElementAttr {
    SkillElementType element;
    ResAttrType damage, resistance;
};
// An element without a row here has neither a damage bonus nor a resistance as far as AttrAuxUtils
// is concerned.
constexpr ElementAttr kElements[] = {
    {SkillElementType::EN_SKILLELE_FIRE, EN_ATTR_FIRE_ELE_DAMADD, EN_ATTR_FIRE_ELE_RES},
    {SkillElementType::EN_SKILLELE_ICE, EN_ATTR_ICE_ELE_DAMADD, EN_ATTR_ICE_ELE_RES},
    {SkillElementType::EN_SKILLELE_LIGHT, EN_ATTR_LIGHT_ELE_DAMADD, EN_ATTR_LIGHT_ELE_RES},
    {SkillElementType::EN_SKILLELE_CHAOS, EN_ATTR_CHAOS_ELE_DAMADD, EN_ATTR_CHAOS_ELE_RES},
    {SkillElementType::EN_SKILLELE_RAY, EN_ATTR_RAY_ELE_DAMADD, EN_ATTR_RAY_ELE_RES},
};

const ElementAttr* Find(SkillElementType element) {
    for (const ElementAttr& attr : kElements)
        if (attr.element == element) return &attr;
    return nullptr;
}

}  // namespace

int AttrAuxUtils::GetSkillAttr(BattleActor* owner, int skillGroupID, ResSkillAttrType type) {
    if (!owner) return 0;
    const int skillValue = owner->GetSkillAttr(skillGroupID, type);
    // The kind is looked up from the skill group. A skill with 30 of its own and 20 from its kind
    // gives 50.
    return skillValue + owner->GetSkillDescTypeAttr(owner->GetSkillDescType(skillGroupID), type);
}

SkillElementType AttrAuxUtils::GetSkillElementType(BattleActor* owner, int skillGroupID) {
    MobaSkill* skill = owner ? owner->GetSkillByGroupID(skillGroupID) : nullptr;
    // EN_SKILLELE_MAX has no row in kElements, so passing this result on to the element lookup
    // yields no attribute instead of a wrong one.
    return skill ? skill->GetSkillElementType() : SkillElementType::EN_SKILLELE_MAX;
}

int AttrAuxUtils::GetActorAttrByElement(BattleActor* owner, SkillElementType element,
                                        bool bAddEle) {
    const ElementAttr* attr = Find(element);
    // Unknown elements, a null owner and a unit without an attribute manager all count as 0.
    if (!attr || !owner || !owner->GetActorAttrMgr()) return 0;
    return owner->GetActorAttrMgr()->GetAttr(bAddEle ? attr->damage : attr->resistance);
}

// The summoned unit must not be null and, once past the checks, needs an attribute manager.
void AttrAuxUtils::OnMotifySommorAttr(BattleActor* summoned, int callSkillGroupID) {
    const BattleActor* caller = summoned->GetCallerActor();
    // Nothing changes unless both units are alive, so this has to be called while the summoner
    // still lives.
    if (!summoned->IsALive() || !caller || !caller->IsALive()) return;
    // Pets are left out even when they count as summoned.
    if (summoned->IsPet() || !summoned->IsSummoned()) return;
    // The skill group is looked up on the summoned unit, not on its summoner. If it lacks that
    // skill, the element is EN_SKILLELE_MAX, Find returns null and the attributes stay as they
    // are. Otherwise only the damage attribute of the element is set, not the resistance.
    if (const ElementAttr* attr = Find(GetSkillElementType(summoned, callSkillGroupID)))
        summoned->GetActorAttrMgr()->AttrOpeSet(attr->damage, 1, ATTRADDTYPE::ATTRADD_BASEMUL);
}
