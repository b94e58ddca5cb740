/*
 * Holds the player's attributes outside the actors: one ActorAttrBase for the character and one
 * MobaSkillAttr for each kind of skill description. The login loads the allowed ranges and then
 * the base values, which combine the hero's row with the wall's hit points. Other code then sets,
 * adds or removes values through the AttrOpe methods and reads the results with the getters. The
 * resulting attack value can also be reported to the server.
 */
#include "player/PlayerAttrDataMgr.h"

#include <map>

#include "battle/actors/attributes/ActorAttrBase.h"
#include "battle/skills/casts/MobaSkillAttr.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net_messages/Equipment.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/Monsters.h"

using enum ATTRADDTYPE;
using enum ResAttrType;

PlayerAttrDataMgr::PlayerAttrDataMgr() {
    // Creates the attribute objects, so the methods that use m_ActorAttr without a check work even
    // before OnInit(). The class name is spelled out because a virtual call in a constructor would
    // not reach a derived class anyway.
    PlayerAttrDataMgr::OnClean();
}
PlayerAttrDataMgr::~PlayerAttrDataMgr() {
    ActorAttrBase::ResetRanges();  // read from the tables, which are unloaded too
}

/// Creates new objects, because clearing them would keep the values added by the team's group.
void PlayerAttrDataMgr::OnClean() {
    m_ActorAttr = std::make_unique<ActorAttrBase>();
    m_SkillAttrs.clear();
    // Starts at 0 so that the index equals the enum value. Slot 0 is filled only to keep that
    // match; GetSkillAttr() does not hand it out.
    for (int kind = 0; kind < static_cast<int>(SkillDescType::SKILL_DESCATTRTYPE_MAX); ++kind)
        m_SkillAttrs.push_back(std::make_unique<MobaSkillAttr>());
}

void PlayerAttrDataMgr::OnInit(const proto::S2cLoginRsp&) {
    // The ranges go first, so that they are in place when the base values are set.
    ActorAttrBase::OnInitAttrRange(*GameDataMgr::Instance());
    OnInitPlayerBaseAttr();
}

// Both rows are looked up before anything is written, so if either is missing the attributes keep
// their previous values.
void PlayerAttrDataMgr::OnInitPlayerBaseAttr() {
    const auto* hero = RowOf<ProtagonistAttrDescExport>(UIMainContext::heroResId);
    if (!hero)
        return LogUtils::LogError("PlayerDataCalculate protagonistAttrDesc is null, resid:{0}",
                                  UIMainContext::heroResId);
    const auto* wall = RowOf<MonsterBaseAttrDescExport>(UIMainContext::baseResId);
    if (!wall) return;

    // Collected in a map first, so that the entries below can override the hero's own. The
    // player's maximum HP is the wall's, whatever the hero's row says.
    std::map<int, int> base;
    for (int i = 0; i < hero->GetAttribute_Length(); ++i)
        base[hero->GetAttribute(i)->iAttributeType()] = hero->GetAttribute(i)->iAttributeParam();
    base[static_cast<int>(EN_ATTR_MAGIC_ATK_IMM)] = 0;
    base[static_cast<int>(EN_ATTR_MAX_HP)] = wall->GetMaxHP();
    // Covers every id, not just those in the hero's row: base[id] yields 0 for a missing one,
    // which overwrites a base value left from an earlier call.
    for (int id = 0; id < static_cast<int>(EN_ATTR_MAX); ++id)
        m_ActorAttr->AttrOpeSet(id, base[id], ATTRADD_BASE);
    AttrOpeSet(EN_ATTR_HP, wall->GetMaxHP(), ATTRADD_BASE);  // set last: HP is clamped to MAX_HP
}

void PlayerAttrDataMgr::AttrOpeSet(ResAttrType type, int value, ATTRADDTYPE calcType) {
    m_ActorAttr->AttrOpeSet(static_cast<int>(type), value, calcType);
}
void PlayerAttrDataMgr::AttrOpeAdd(ResAttrType type, int value, ATTRADDTYPE calcType) {
    m_ActorAttr->AttrOpeAdd(static_cast<int>(type), value, calcType);
}
void PlayerAttrDataMgr::AttrOpeMove(ResAttrType type, int value, ATTRADDTYPE calcType) {
    m_ActorAttr->AttrOpeMove(static_cast<int>(type), value, calcType);
}
int PlayerAttrDataMgr::GetAttr(ResAttrType type) const {
    return m_ActorAttr->GetAttr(type);
}
int PlayerAttrDataMgr::GetBaseAttr(ResAttrType type) const {
    return m_ActorAttr->GetBaseAttr(static_cast<int>(type));
}
int PlayerAttrDataMgr::GetUpAttr(ResAttrType type) const {
    return m_ActorAttr->GetUpAttr(static_cast<int>(type));
}

// Null for kind 0 and for anything outside the enum; a negative value turns into a huge size_t and
// fails the upper bound. With null, the setters below do nothing and the getters return 0.
MobaSkillAttr* PlayerAttrDataMgr::GetSkillAttr(SkillDescType type) const {
    const auto kind = static_cast<size_t>(type);
    return kind > 0 && kind < m_SkillAttrs.size() ? m_SkillAttrs[kind].get() : nullptr;
}

void PlayerAttrDataMgr::AttrOpeSet(SkillDescType type, ResSkillAttrType attr, int value,
                                   ATTRADDTYPE calcType) {
    if (MobaSkillAttr* skills = GetSkillAttr(type))
        skills->AttrOpeSet(static_cast<int>(attr), value, calcType);
}
void PlayerAttrDataMgr::AttrOpeAdd(SkillDescType type, ResSkillAttrType attr, int value,
                                   ATTRADDTYPE calcType) {
    if (MobaSkillAttr* skills = GetSkillAttr(type))
        skills->AttrOpeAdd(static_cast<int>(attr), value, calcType);
}
void PlayerAttrDataMgr::AttrOpeMove(SkillDescType type, ResSkillAttrType attr, int value,
                                    ATTRADDTYPE calcType) {
    // Removal is an addition with the opposite sign: taking back a bonus of 30 adds -30. It must
    // use the same calcType as the addition it cancels.
    AttrOpeAdd(type, attr, -value, calcType);
}
int PlayerAttrDataMgr::GetAttr(SkillDescType type, ResSkillAttrType attr) const {
    MobaSkillAttr* skills = GetSkillAttr(type);
    return skills ? skills->GetAttr(static_cast<int>(attr)) : 0;
}
int PlayerAttrDataMgr::GetAttr_UpAdd(SkillDescType type, ResSkillAttrType attr) const {
    const MobaSkillAttr* skills = GetSkillAttr(type);
    return skills ? skills->GetAttr_UpAdd(static_cast<int>(attr)) : 0;
}
int PlayerAttrDataMgr::GetAttr_UpMul(SkillDescType type, ResSkillAttrType attr) const {
    const MobaSkillAttr* skills = GetSkillAttr(type);
    return skills ? skills->GetAttr_UpMul(static_cast<int>(attr)) : 0;
}

// Pairs the current attack value with the equipment page in use. Both are read at the moment of
// the call, so change the equipment and its attributes first.
void PlayerAttrDataMgr::OnC2sSyncAttrAttackReq() const {
    proto::C2sSyncAttrAttackReq report;
    report.page =
        static_cast<int32_t>(PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetCurEquipCaseType());
    report.value = GetAttr(EN_ATTR_ATK);
    NetMgr::SendLogicInBackground(report);
}
void PlayerAttrDataMgr::ReportAttack() {
    // Reports from the instance registered with PlayerDataMgr, so the caller needs no pointer to
    // it.
    PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>()->OnC2sSyncAttrAttackReq();
}
