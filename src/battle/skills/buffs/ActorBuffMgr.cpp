/*
 * Decides whether a new buff may join a unit, joins it or merges it with a buff of its group, and
 * answers questions about the buffs and states that the unit has. AttachBuff picks the table row,
 * asks IsRefused, then looks for a live buff of the same group and hands over to AddBuff or
 * MergeBuffResult. Ending a buff only marks it; OnFixedFrameEnd later takes it out of the list and
 * returns it to the pool. States come from two sources, the effects of buffs and the rules of the
 * current fore-swing, and each change to either here is followed by UpdateEffectFlag.
 */
#include "battle/skills/buffs/ActorBuffMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/export/BuffExport.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffTypes.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

namespace {

using enum BuffEffectType;
using enum BuffPropertyType;
using enum BuffPropertySubType;
using enum BuffMergeType;
using enum ResAttrType;
using enum SkillElementType;
using enum SkillAttkRollBuffType;
using enum BuffEndType;

// An attribute above 0 blocks all buffs of its element. The two enums name some elements
// differently: CHAOS goes with DARK, RAY with THUNDER and LAND with GROUND. An element without an
// entry can't be blocked this way.
constexpr struct {
    SkillElementType element;
    ResAttrType immunity;
} kElementImmunities[] = {
    {EN_SKILLELE_FIRE, EN_ATTR_IMM_FIRE_DAMAGE},   {EN_SKILLELE_ICE, EN_ATTR_IMM_ICE_DAMAGE},
    {EN_SKILLELE_LIGHT, EN_ATTR_IMM_LIGHT_DAMAGE}, {EN_SKILLELE_CHAOS, EN_ATTR_IMM_DARK_DAMAGE},
    {EN_SKILLELE_RAY, EN_ATTR_IMM_THUNDER_DAMAGE}, {EN_SKILLELE_LAND, EN_ATTR_IMM_GROUND_DAMAGE}};

// Works like the table above, but for sub-types. Note that PALSY is blocked by the IMPRISON
// attribute.
constexpr struct {
    BuffPropertySubType subType;
    ResAttrType immunity;
} kSubTypeImmunities[] = {{BUFFPROPERTYSUBTYPE_SWIM, EN_ATTR_IMM_SWIM},
                          {BUFFPROPERTYSUBTYPE_BEATBACK, EN_ATTR_IMM_BEATBACK},
                          {BUFFPROPERTYSUBTYPE_BURN, EN_ATTR_IMM_BURN},
                          {BUFFPROPERTYSUBTYPE_PALSY, EN_ATTR_IMM_IMPRISON},
                          {BUFFPROPERTYSUBTYPE_FREEZE, EN_ATTR_IMM_FREEZE}};

// The element is compared first, so the attribute is read only for the entry that fits the row.
bool IsElementImmune(const BattleActor* owner, const ResBuffDescExport& row) {
    return std::ranges::any_of(kElementImmunities, [&](const auto& entry) {
        return static_cast<int>(entry.element) == row.chElementType() &&
               GetActorAttr(owner, entry.immunity) > 0;
    });
}

bool IsSubTypeImmune(const BattleActor* owner, const ResBuffDescExport& row) {
    return std::ranges::any_of(kSubTypeImmunities, [&](const auto& entry) {
        return static_cast<int>(entry.subType) == row.chSubBuffType() &&
               GetActorAttr(owner, entry.immunity) > 0;
    });
}

// A buff without a giver counts as neutral: it comes from the other side for a unit of any other
// legion, and from the own side for a neutral unit.
bool IsOtherSide(const BattleActor* owner, const BattleActor* giver) {
    const LegionType side = giver ? giver->GetLegionType() : LegionType::LEGION_NEUTRAL;
    return side != owner->GetLegionType();
}

}  // namespace

// --- life cycle ---

void ActorBuffMgr::OnFixedUpdate(int escapeTime) {
    // The count is taken once, because an update can attach buffs, which go to the end of the
    // list. They get their first update in the next call.
    const int count = m_BuffList.Count();
    for (int i = 0; i < count; ++i) m_BuffList[i]->OnFixedUpdate(escapeTime);
}

void ActorBuffMgr::OnFixedFrameEnd() {
    // The index moves on only past a buff that stays, since removal shifts the next one into the
    // same slot. With two ended buffs before a live one, `i` stays 0 twice and then becomes 1,
    // which equals the new count.
    for (int i = 0; i < m_BuffList.Count();) {
        Buff* buff = m_BuffList[i];
        if (!buff->IsBuffEnd()) {
            ++i;
            continue;
        }
        // The unit must hear of the removal before Free, while the pointer still belongs to this
        // buff.
        m_Owner->OnRemoveBuff(buff);
        m_BuffList.RemoveAt(i);
        BattleObjectPoolMgr::Inst->Free(buff);
    }
    // Counted after the loop, so buffs attached by OnRemoveBuff keep the updates on. AddBuff
    // switches them on again for an empty list.
    m_Owner->SetNeedsUpdate(ActorUpdate::BUFFS, m_BuffList.Count() > 0);
}

void ActorBuffMgr::OnDie() {
    const int count = m_BuffList.Count();
    for (int i = 0; i < count; ++i) {
        Buff* buff = m_BuffList[i];
        const auto removeType = static_cast<BuffRemoveType>(buff->GetBuffResData().chRemoveType());
        // Buffs with this remove type outlast the unit's death.
        if (removeType == BuffRemoveType::BUFFREMOVETYPE_GOD) continue;
        // The buff stays in the list, so its export can still be used on the next line.
        buff->OnStop(BUFFENDTYPE_DEADCLEAR);
        buff->GetBuffExport()->StopAllSkillFlow();
    }
}

// Unlike the Remove methods, this frees the buffs at once, without OnStop and without OnRemoveBuff
// on the unit. It must not run inside a loop over the list, which would go on with freed buffs.
void ActorBuffMgr::Clear() {
    for (Buff* buff : m_BuffList) {
        buff->OnClear();
        BattleObjectPoolMgr::Inst->Free(buff);
    }
    m_BuffList.Clear();
    m_Owner->SetNeedsUpdate(ActorUpdate::BUFFS, false);
    m_SkillAttkRollBuff.Clear();
    m_BuffEffectSet.Clear();
    // Has to follow both Clear calls above, since the flag is worked out from these two members.
    UpdateEffectFlag();
    m_BuffAIAutoStatusSet.Clear();
}

// Visits each field except the owner. A new field is not reported until it gets its own line here.
void ActorBuffMgr::State(StateVisitor& visit) const {
    visit("m_BuffList", m_BuffList);
    visit("m_SkillAttkRollBuff", m_SkillAttkRollBuff);
    visit("m_BuffEffectSet", m_BuffEffectSet);
    visit("m_BuffAIAutoStatusSet", m_BuffAIAutoStatusSet);
}

// --- attaching ---

bool ActorBuffMgr::AttachBuff(const BuffInParam& param) {
    // XSPACE keeps out every new buff, even a helpful one from the own side.
    if (!m_Owner->IsALive() || IsInXSpace()) return false;
    // One request can carry two rows: a stronger unit takes `heroBuffId` where a normal monster
    // takes `normalBuffId`. All later checks use the chosen row.
    const int buffID = UsesHeroBuffs(m_Owner) ? param.heroBuffId : param.normalBuffId;
    const auto* row = BattleRowOf<ResBuffDescExport>(buffID);
    if (!row) {
        LogUtils::LogError("AttachBuffBuffisnull,id:{0}", buffID);
        return false;
    }
    if (IsRefused(*row, param.giver)) return false;

    const auto merge = static_cast<BuffMergeType>(row->chMergeType());
    // These merge types look for the group whoever gave it; the others see only buffs of the same
    // giver. Say giver A's buff of group 7 is attached and B brings one of group 7: GROUPSTACK
    // stacks onto A's buff, while CASTERSTACK finds none from B and adds a second buff.
    const bool isFromAnyGiver = merge == BUFFERMERGRES_GROUPSTACK ||
                                merge == BUFFERMERGRES_GROUPIDMUTEX ||
                                merge == BUFFERMERGRES_GROUPIDREPLACE;
    // The overload with a giver compares it exactly, so here a null giver matches only buffs
    // without a giver.
    const bool isAttached = isFromAnyGiver ? IsContainBuff(row->iGroupID())
                                           : IsContainBuff(row->iGroupID(), param.giver);
    if (isAttached) return MergeBuffResult(*row, param);
    AddBuff(*row, param);
    return true;
}

// Only a refusal through GetImmunity is reported to the unit, with OnImmBuff. The other checks
// refuse silently.
bool ActorBuffMgr::IsRefused(const ResBuffDescExport& row, BattleActor* giver) const {
    if (IsElementImmune(m_Owner, row)) return true;
    // One stealth or anti-stealth effect in any slot is enough for a stasis trap to accept the
    // row.
    if (m_Owner->IsStasisTrap() && !HasContainEffectType(row, BUFFEFFECTTYPE_STEALTH) &&
        !HasContainEffectType(row, BUFFEFFECTTYPE_ANTISTEALTH))
        return true;
    if (static_cast<BuffPropertySubType>(row.chSubBuffType()) == BUFFPROPERTYSUBTYPE_MPOP &&
        !m_Owner->GetActorAttrMgr()->IsMagicValAttr())
        return true;
    const bool isOtherSide = IsOtherSide(m_Owner, giver);
    // A GODBUFF skips GetImmunity and the fore-swing rules, so magic immunity or a divine shield
    // doesn't stop it. The effect GOD refuses it from both sides, but a fore-swing with GOD only
    // from the other side.
    if (static_cast<BuffPropertyType>(row.chBuffType()) == BUFFPROPERTYTYPE_GODBUFF) {
        if (GetBuffCtrlEffect(BUFFEFFECTTYPE_GOD)) return true;
        if (m_SkillAttkRollBuff.GetBuffStatus(SKILLATKROLLBUFFTYPE_GOD) && isOtherSide) return true;
    } else {
        const BuffEffectType reason = GetImmunity(row, isOtherSide);
        if (reason != BuffEffectType{}) {
            m_Owner->OnImmBuff(giver, &row, reason);
            return true;
        }
        if (IsRefusedInForeSwing(row, isOtherSide)) return true;
    }
    // Applies to both branches, so even a GODBUFF can fail on its sub-type.
    return IsSubTypeImmune(m_Owner, row);
}

/// Returns the state that makes the unit immune to the buff; 0 for none.
BuffEffectType ActorBuffMgr::GetImmunity(const ResBuffDescExport& row, bool isOtherSide) const {
    const auto type = static_cast<BuffPropertyType>(row.chBuffType());
    const bool isMagicImmune = GetBuffCtrlEffect(BUFFEFFECTTYPE_MGCIMM);
    const bool isGod = GetBuffCtrlEffect(BUFFEFFECTTYPE_GOD);
    // The row's `chIsIgnoreImm` gets it past magic immunity only; GOD and a divine shield still
    // apply.
    if ((isMagicImmune && row.chIsIgnoreImm() == 0) || isGod || IsDivineShield()) {
        // The other side may give only useful buffs that set attributes, while the own side may
        // give all but harmful ones. A useful buff without SETATTR is therefore refused from an
        // enemy and accepted here from an ally.
        const bool isAllowed = isOtherSide ? type == BUFFPROPERTYTYPE_USEFUL &&
                                                 HasContainEffectType(row, BUFFEFFECTTYPE_SETATTR)
                                           : type != BUFFPROPERTYTYPE_HARMFUL;
        // When several of these states are active, the reason reported is magic immunity first,
        // then GOD, then the divine shield.
        if (!isAllowed)
            return isMagicImmune ? BUFFEFFECTTYPE_MGCIMM
                   : isGod       ? BUFFEFFECTTYPE_GOD
                                 : BUFFEFFECTTYPE_DIVINESHIELD;
    }
    // These two states work without the three above and whichever side gave the buff. SUPERBODY
    // stops harmful buffs; IMMDELBUFF stops UNUSEFUL ones too, which the check above lets through
    // from the own side.
    const bool isHarmful = type == BUFFPROPERTYTYPE_HARMFUL;
    if (isHarmful && GetBuffCtrlEffect(BUFFEFFECTTYPE_SUPERBODY)) return BUFFEFFECTTYPE_SUPERBODY;
    if ((isHarmful || type == BUFFPROPERTYTYPE_UNUSEFUL) &&
        GetBuffCtrlEffect(BUFFEFFECTTYPE_IMMDELBUFF))
        return BUFFEFFECTTYPE_IMMDELBUFF;
    return {};
}

// For SWIM, SNEER and PASSIVEMOVE, a status that is on lets the effect in and one that is off
// refuses it, from either side. MGCIMM and GOD work the other way round. No check asks whether a
// cast is running, so the values that Clear leaves also decide for a unit that isn't casting.
bool ActorBuffMgr::IsRefusedInForeSwing(const ResBuffDescExport& row, bool isOtherSide) const {
    const auto isProtected = [this](SkillAttkRollBuffType type) {
        return !m_SkillAttkRollBuff.GetBuffStatus(type);
    };
    if (isProtected(SKILLATKROLLBUFFTYPE_SWIM) && HasContainEffectType(row, BUFFEFFECTTYPE_SWIM))
        return true;
    if (isProtected(SKILLATKROLLBUFFTYPE_SNEER) && HasContainEffectType(row, BUFFEFFECTTYPE_SNEER))
        return true;
    if (isProtected(SKILLATKROLLBUFFTYPE_PASSIVEMOVE) &&
        (HasContainEffectType(row, BUFFEFFECTTYPE_DRAG) ||
         HasContainEffectType(row, BUFFEFFECTTYPE_FEAR)))
        return true;
    // This refuses whatever the other side gives, without regard to the buff's type or its
    // effects.
    return isOtherSide && (m_SkillAttkRollBuff.GetBuffStatus(SKILLATKROLLBUFFTYPE_MGCIMM) ||
                           m_SkillAttkRollBuff.GetBuffStatus(SKILLATKROLLBUFFTYPE_GOD));
}

void ActorBuffMgr::AddBuff(const ResBuffDescExport& row, const BuffInParam& param) {
    Buff* buff = BattleObjectPoolMgr::Inst->Alloc<Buff>();
    // The buff joins the list before it starts, so any buffs that its start attaches come after it
    // and the list keeps the order of attachment.
    m_BuffList.Add(buff);
    m_Owner->SetNeedsUpdate(ActorUpdate::BUFFS, true);
    buff->OnStart(m_Owner, &row, param);
    m_Owner->OnAttachBuff(buff);
}

// Expects that AttachBuff has found a live buff of the row's group, from the same giver or from
// any giver as the merge type demands. The first buff of a group doesn't come here, whatever its
// merge type.
bool ActorBuffMgr::MergeBuffResult(const ResBuffDescExport& row, const BuffInParam& param) {
    const auto merge = static_cast<BuffMergeType>(row.chMergeType());
    switch (merge) {
        // Buffs of the same group exist side by side, each with its own time.
        case BUFFERMERGRES_NONE:
            AddBuff(row, param);
            return true;
        case BUFFERMERGRES_CASTERSTACK:
        case BUFFERMERGRES_GROUPSTACK:
            ForEachMerging(row, param.giver, merge == BUFFERMERGRES_GROUPSTACK, [&](Buff* buff) {
                buff->StackBuff(param.giver, &row, param.dura);
                m_Owner->OnStackBuff(buff);
            });
            return true;
        case BUFFERMERGRES_CASTERREPLACE:
        case BUFFERMERGRES_GROUPIDREPLACE:
        case BUFFERMERGRES_UNCASTERREPLACE: {
            bool isReplaced = false;
            ForEachMerging(row, param.giver, merge == BUFFERMERGRES_GROUPIDREPLACE,
                           [&](Buff* buff) {
                               // Within a group, the higher ID wins. With 1003 attached, a new
                               // 1002 changes nothing, while 1003 or 1004 replaces it.
                               if (buff->GetBuffID() > row.iBuffID()) return;
                               buff->ReplaceBuff(param.giver, &row, param.dura);
                               m_Owner->OnReplaceBuff(buff);
                               isReplaced = true;
                           });
            // If every matching buff has a higher ID, this type adds the new one beside them; the
            // other two drop it.
            if (!isReplaced && merge == BUFFERMERGRES_UNCASTERREPLACE) AddBuff(row, param);
            return true;
        }
        // The attached buff wins and is left as it is; AttachBuff passes on the false.
        case BUFFERMERGRES_CASTERMUTEX:
        case BUFFERMERGRES_GROUPIDMUTEX:
            return false;
        case BUFFERMERGRES_TIME_GROUPSTACK:
            // The result needs no null check, because AttachBuff has just found a live buff with
            // this group and giver.
            GetBuffByGroupID(row.iGroupID(), param.giver)->MergeBuffTime(&row);
            return true;
    }
    return false;
}

template <class Function>
void ActorBuffMgr::ForEachMerging(const ResBuffDescExport& row, const BattleActor* giver,
                                  bool isFromAnyGiver, Function&& merge) {
    // The count is fixed because the callbacks notify the unit, which may attach buffs; those must
    // not be merged with the row that is being handled.
    const int count = m_BuffList.Count();
    for (int i = 0; i < count; ++i) {
        Buff* buff = m_BuffList[i];
        if (!buff->IsBuffEnd() && buff->GetBuffGroupID() == row.iGroupID() &&
            (isFromAnyGiver || buff->GetGiver() == giver))
            merge(buff);
    }
}

// --- events ---

void ActorBuffMgr::OnTrigBuffEffect(BuffEffectTrigType type, int param1, int param2) {
    const int count = m_BuffList.Count();
    for (int i = 0; i < count; ++i) m_BuffList[i]->OnTrigBuffEffect(type, param1, param2);
}

void ActorBuffMgr::OnBuffEvent(BuffEventTrigType type, const BuffEventInParam& param) {
    const int count = m_BuffList.Count();
    // The end is checked just before each call, so a buff that an earlier one ends during this
    // event no longer receives it.
    for (int i = 0; i < count; ++i)
        if (!m_BuffList[i]->IsBuffEnd()) m_BuffList[i]->OnBuffEvent(type, param);
}

// --- shields ---

int ActorBuffMgr::OnBuffAbsorbDamge(BattleActor* attacker, SkillDmgType dmgType, int damage) {
    // Going backwards puts the newest shield first and leaves out buffs attached meanwhile. For
    // 100 damage and shields of 30 (older) and 50 (newer), the newer takes 50, the older takes 30,
    // and 20 is returned. Damage of 0 or less comes back unchanged.
    for (int i = m_BuffList.Count() - 1; i >= 0 && damage > 0; --i) {
        Buff* buff = m_BuffList[i];
        BuffEffectDmgAbsorb& shield = buff->GetBuffEffectDmgAbsorb();
        const bool matches =
            shield.damageType == dmgType || shield.damageType == SkillDmgType::SKILLDMGTYPE_ALL;
        if (buff->IsBuffEnd() || !matches || shield.remainDmgAbsorbValue < 1) continue;
        const int taken = std::min(damage, shield.remainDmgAbsorbValue);
        shield.remainDmgAbsorbValue -= taken;
        damage -= taken;
        // Reports the shield's own type, which can be ALL, and not the type of the hit.
        m_Owner->OnDamageAbsorb(attacker, shield.damageType);
        // A used-up shield ends at once, along with any other effects of its buff.
        if (shield.remainDmgAbsorbValue < 1) buff->OnStop(BUFFENDTYPE_BECLEAR);
    }
    return damage;
}

void ActorBuffMgr::GetAllBuffDmgAbsorbValue(SkillDmgType dmgType, int& resultVal,
                                            int& totalVal) const {
    // Both results are added to, so the caller sets their start values. A shield with 200 in its
    // row that has absorbed 50 adds 150 to `resultVal` and 200 to `totalVal`.
    for (const Buff* buff : m_BuffList) {
        if (buff->IsBuffEnd()) continue;
        const BuffEffectDmgAbsorb& shield = buff->GetBuffEffectDmgAbsorb();
        // A shield against ALL counts only when the caller asks for ALL, although it would absorb
        // this type of damage.
        if (shield.damageType == dmgType) resultVal += shield.remainDmgAbsorbValue;
        // The total looks at the row's first effect alone: parameter 0 is the damage type and
        // parameter 2 the value.
        const ResBuffEffectExport& effect = *buff->GetBuffResData().GetEffectInfo(0);
        if (static_cast<BuffEffectType>(effect.chType()) == BUFFEFFECTTYPE_DMGABSORB &&
            effect.GetParams(0) == static_cast<int>(dmgType))
            totalVal += effect.GetParams(2);
    }
}

// --- queries ---

template <class Condition>
Buff* ActorBuffMgr::Find(Condition&& condition) const {
    // Returns the oldest live match. The condition must not attach buffs, as the loop runs
    // directly over the list.
    for (Buff* buff : m_BuffList)
        if (!buff->IsBuffEnd() && condition(*buff)) return buff;
    return nullptr;
}

template <class Condition>
int ActorBuffMgr::Count(Condition&& condition) const {
    int count = 0;
    for (const Buff* buff : m_BuffList) count += !buff->IsBuffEnd() && condition(*buff);
    return count;
}

// Ends the matching buffs but leaves them in the list. Buffs attached while others end lie beyond
// the fixed count and survive, even in RemoveAllBuff. One that ends as a side effect of another's
// end is skipped and not counted.
template <class Condition>
int ActorBuffMgr::Remove(Condition&& condition) {
    int removed = 0;
    const int count = m_BuffList.Count();
    for (int i = 0; i < count; ++i) {
        Buff* buff = m_BuffList[i];
        if (buff->IsBuffEnd() || !condition(*buff)) continue;
        buff->OnStop(BUFFENDTYPE_BECLEAR);
        ++removed;
    }
    return removed;
}

bool ActorBuffMgr::HasContainEffectType(const ResBuffDescExport& row, BuffEffectType type) {
    for (int slot = 0; slot < row.GetEffectInfo_Length(); ++slot)
        if (row.GetEffectInfo(slot)->chType() == static_cast<int>(type)) return true;
    return false;
}

bool ActorBuffMgr::IsContainBuff(int groupId) const {
    return GetBuffByGroupID(groupId);
}

bool ActorBuffMgr::IsContainBuff(int groupId, const BattleActor* giver) const {
    return Find([&](const Buff& buff) {
        return buff.GetBuffGroupID() == groupId && buff.GetGiver() == giver;
    });
}

bool ActorBuffMgr::IsContainBufffByBuffID(int buffId) const {
    return GetBuffByBuffID(buffId);
}

bool ActorBuffMgr::IsHaveBuffBySubType(BuffPropertySubType subType) const {
    return GetBuffBySubBuffType(subType);
}

bool ActorBuffMgr::IsBuffContainAttachEffect(BuffAttachEffectType type) const {
    return Find([&](const Buff& buff) {
        return buff.GetBuffResData().iBuffAttachEffectType() == static_cast<int>(type);
    });
}

// Here null stands for any giver, whereas GetBuffByBuffID with a giver takes null literally and
// finds only buffs without one.
Buff* ActorBuffMgr::GetBuffByGroupID(int groupId, const BattleActor* giver) const {
    return Find([&](const Buff& buff) {
        return buff.GetBuffGroupID() == groupId && (!giver || buff.GetGiver() == giver);
    });
}

Buff* ActorBuffMgr::GetBuffByBuffID(int buffId, const BattleActor* giver) const {
    return Find(
        [&](const Buff& buff) { return buff.GetBuffID() == buffId && buff.GetGiver() == giver; });
}

Buff* ActorBuffMgr::GetBuffByBuffID(int buffId) const {
    return Find([&](const Buff& buff) { return buff.GetBuffID() == buffId; });
}

// Searches the table rows of the live buffs, not the active states, so it can differ from
// GetBuffCtrlEffect.
Buff* ActorBuffMgr::GetBuffByBuffEffect(BuffEffectType type) const {
    return Find(
        [&](const Buff& buff) { return HasContainEffectType(buff.GetBuffResData(), type); });
}

Buff* ActorBuffMgr::GetBuffBySubBuffType(BuffPropertySubType subType) const {
    return Find([&](const Buff& buff) { return buff.GetBuffSubType() == subType; });
}

Buff* ActorBuffMgr::GetBuffCtrlEffectByLeginType(BuffEffectType type, LegionType legion) const {
    return Find([&](const Buff& buff) {
        return buff.GetGiverLegionType() == legion &&
               HasContainEffectType(buff.GetBuffResData(), type);
    });
}

// Null means either that no live buff of the group exists or that the one found has no giver.
BattleActor* ActorBuffMgr::GetBuffCasterByGroupID(int groupId) const {
    const Buff* buff = GetBuffByGroupID(groupId);
    return buff ? buff->GetGiver() : nullptr;
}

int ActorBuffMgr::GetBuffCntByBuffPropertyType(BuffPropertyType type) const {
    return Count([&](const Buff& buff) { return buff.GetBuffType() == type; });
}

int ActorBuffMgr::GetCanDispelBuffCntByBuffPropertyType(BuffPropertyType type) const {
    return Count([&](const Buff& buff) {
        return buff.GetBuffType() == type && buff.GetBuffResData().chDispel() > 0;
    });
}

bool ActorBuffMgr::UsesHeroBuffs(const BattleActor* actor) {
    return actor->IsHero() || actor->GetMonsterLevel() != static_cast<int>(MonsterLevel::NORMAL);
}

// --- removal ---

void ActorBuffMgr::RemoveAllBuff() {
    Remove([](const Buff&) { return true; });
}

// The buff passed as `except` stays; null spares none, as no buff in the list has that address.
void ActorBuffMgr::RemoveAllBuffByType(BuffPropertyType type, const Buff* except) {
    Remove([&](const Buff& buff) { return buff.GetBuffType() == type && &buff != except; });
}

void ActorBuffMgr::RemoveAllBuffBySubType(BuffPropertySubType subType, const Buff* except) {
    Remove([&](const Buff& buff) { return buff.GetBuffSubType() == subType && &buff != except; });
}

void ActorBuffMgr::RemoveBuffByGroupId(int groupId, const Buff* except) {
    Remove([&](const Buff& buff) { return buff.GetBuffGroupID() == groupId && &buff != except; });
}

void ActorBuffMgr::RemoveBuffByBuffID(int buffId) {
    Remove([&](const Buff& buff) { return buff.GetBuffID() == buffId; });
}

// One matching slot ends the whole buff, including its effects of other types.
void ActorBuffMgr::RemoveAllBuffByEffectType(BuffEffectType type) {
    Remove([&](const Buff& buff) { return HasContainEffectType(buff.GetBuffResData(), type); });
}

int ActorBuffMgr::DispelAllBuffByType(BuffPropertyType type, const Buff* except,
                                      LegionType legionType, BuffPropertySubType subType) {
    // Any other sub-type ends nothing and gives 0.
    if (subType != BUFFPROPERTYSUBTYPE_DEFAULT && subType != BUFFPROPERTYSUBTYPE_MINDCONTROL)
        return 0;
    // Take three buffs of the right type and sub-type: one with `chDispel` 0, one given by
    // `legionType` and one with neither trait. Only the last ends, and the result is 1.
    return Remove([&](const Buff& buff) {
        return &buff != except && buff.GetBuffType() == type &&
               buff.GetGiverLegionType() != legionType && buff.GetBuffResData().chDispel() > 0 &&
               (subType == BUFFPROPERTYSUBTYPE_DEFAULT || buff.GetBuffSubType() == subType);
    });
}

// --- states ---

void ActorBuffMgr::SetBuffCtrlEffect(BuffEffectType type, bool flag) {
    if (flag)
        m_BuffEffectSet.InRef(type);
    else
        m_BuffEffectSet.DeRef(type);
    // The flag is worked out anew instead of taken from `flag`, since other effects may still be
    // active when this one is dropped.
    UpdateEffectFlag();
}

void ActorBuffMgr::SetSkillAttkRollBuff(const MobaSkillData& skillData) {
    m_SkillAttkRollBuff.OnSetBuffStatus(skillData);
    UpdateEffectFlag();
}

void ActorBuffMgr::ClearSkillAttkRollBuff() {
    m_SkillAttkRollBuff.Clear();
    UpdateEffectFlag();
}

void ActorBuffMgr::UpdateEffectFlag() {
    m_Owner->SetHasEffect(m_BuffEffectSet.IsAnyActive() ||
                          m_SkillAttkRollBuff.GetBuffStatus(SKILLATKROLLBUFFTYPE_GOD));
}

// Changes only the state; the buffs that caused it stay attached and keep running.
void ActorBuffMgr::ClearBuffCtrlEffect(BuffEffectType type) {
    m_BuffEffectSet.Reset(type);
    UpdateEffectFlag();
}

bool ActorBuffMgr::IsUntargetable() const {
    static constexpr BuffEffectMask kUntargetable{BUFFEFFECTTYPE_XSPACE, BUFFEFFECTTYPE_CYCLONE,
                                                  BUFFEFFECTTYPE_SEALS};
    return IsIn(kUntargetable) || IsGod();
}

bool ActorBuffMgr::IsInXSpace() const {
    return IsIn({BUFFEFFECTTYPE_XSPACE});
}

// The common base of the three IsCan checks below: each of these states stops skills, normal
// skills and movement alike.
bool ActorBuffMgr::IsInDeBuff() const {
    static constexpr BuffEffectMask kControlled{
        BUFFEFFECTTYPE_SWIM,  BUFFEFFECTTYPE_FROZEN,         BUFFEFFECTTYPE_IMPRISON,
        BUFFEFFECTTYPE_DRAG,  BUFFEFFECTTYPE_XSPACE,         BUFFEFFECTTYPE_CYCLONE,
        BUFFEFFECTTYPE_SEALS, BUFFEFFECTTYPE_CHANGEAVATARING};
    return IsIn(kControlled);
}

// FEAR isn't part of IsInDeBuff, so each of the IsCan checks lists it separately.
bool ActorBuffMgr::IsInSoftBuff() const {
    return IsIn({BUFFEFFECTTYPE_FEAR});
}

// Stricter than the check for normal skills: SILENT, SNEER and NETTRAP stop skills but leave
// normal skills possible.
bool ActorBuffMgr::IsCanCastSkill() const {
    static constexpr BuffEffectMask kSilent{BUFFEFFECTTYPE_FEAR, BUFFEFFECTTYPE_SILENT,
                                            BUFFEFFECTTYPE_POLYMORPH, BUFFEFFECTTYPE_SNEER,
                                            BUFFEFFECTTYPE_NETTRAP};
    return !IsInDeBuff() && !IsIn(kSilent);
}

bool ActorBuffMgr::IsCanCastNormalSkill() const {
    return !IsInDeBuff() && !IsIn({BUFFEFFECTTYPE_FEAR, BUFFEFFECTTYPE_POLYMORPH});
}

// A unit in a net trap can't move but can use normal skills; with POLYMORPH it is the reverse.
bool ActorBuffMgr::IsCanMove() const {
    return !IsInDeBuff() && !IsIn({BUFFEFFECTTYPE_FEAR, BUFFEFFECTTYPE_NETTRAP});
}

// Joins both sources of the state. The attach checks ask for each source separately, because there
// the one from the fore-swing counts only against the other side.
bool ActorBuffMgr::IsGod() const {
    return IsIn({BUFFEFFECTTYPE_GOD}) ||
           m_SkillAttkRollBuff.GetBuffStatus(SKILLATKROLLBUFFTYPE_GOD);
}

bool ActorBuffMgr::IsPhyImm() const {
    return IsGod() || IsIn({BUFFEFFECTTYPE_PHYIMM}) ||
           m_SkillAttkRollBuff.GetBuffStatus(SKILLATKROLLBUFFTYPE_PHYIMM);
}

bool ActorBuffMgr::IsMagicImm() const {
    return IsGod() || IsIn({BUFFEFFECTTYPE_MGCIMM}) ||
           m_SkillAttkRollBuff.GetBuffStatus(SKILLATKROLLBUFFTYPE_MGCIMM);
}

bool ActorBuffMgr::IsInSneer() const {
    return IsIn({BUFFEFFECTTYPE_SNEER});
}

bool ActorBuffMgr::IsInNetTrap() const {
    return IsIn({BUFFEFFECTTYPE_NETTRAP});
}

bool ActorBuffMgr::IsFlimsyBurying() const {
    return IsIn({BUFFEFFECTTYPE_FLIMSYBURYING});
}

bool ActorBuffMgr::IsDivineShield() const {
    return IsIn({BUFFEFFECTTYPE_DIVINESHIELD});
}

// CYCLONE, XSPACE and SEALS make a unit both untargetable and unable to act, but only XSPACE makes
// AttachBuff refuse everything.
bool ActorBuffMgr::IsInCyclone() const {
    return IsIn({BUFFEFFECTTYPE_CYCLONE});
}

bool ActorBuffMgr::IsInSmokeShell() const {
    return IsIn({BUFFEFFECTTYPE_SMOKE_SHELL});
}

bool ActorBuffMgr::IsInSeals() const {
    return IsIn({BUFFEFFECTTYPE_SEALS});
}

// CHANGEAVATAR is a different state from CHANGEAVATARING, which IsInDeBuff tests; this one doesn't
// stop the unit from acting.
bool ActorBuffMgr::IsInChangeAvatar() const {
    return IsIn({BUFFEFFECTTYPE_CHANGEAVATAR});
}

bool ActorBuffMgr::IsInSoulFetter() const {
    return IsIn({BUFFEFFECTTYPE_SOULFETTER});
}

// Tells only that the effect is active; it stays true when ANTISTEALTH is active as well.
bool ActorBuffMgr::IsInStealth() const {
    return IsIn({BUFFEFFECTTYPE_STEALTH});
}

bool ActorBuffMgr::IsInAntiStealth() const {
    return IsIn({BUFFEFFECTTYPE_ANTISTEALTH});
}

// None of the IsCan checks includes MINDCTR, so they can all be true for a unit in this state.
bool ActorBuffMgr::IsMindCtrl() const {
    return IsIn({BUFFEFFECTTYPE_MINDCTR});
}

bool ActorBuffMgr::IsFlashBeforeMove() const {
    return IsIn({BUFFEFFECTTYPE_FLASHBEFOREMOVE});
}
