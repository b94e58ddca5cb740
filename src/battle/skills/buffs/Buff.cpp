/*
 * Runs one buff on a unit from start to end: it applies the effects of its table row when time or
 * a battle event calls for it, counts these triggers, and undoes one application per counted
 * trigger at the end. OnStart() sets row, giver and duration; afterwards OnFixedUpdate() drives
 * time-triggered buffs and OnTrigBuffEffect() the others, both through TrigerBuffEffect().
 * Stacking, replacing and layer changes take the effects off, alter the row or the layers, and put
 * the effects back. These paths share the row and the trigger count, so effects have to be undone
 * before the row is swapped.
 */
#include "battle/skills/buffs/Buff.h"

#include <algorithm>
#include <utility>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/export/BuffExport.h"
#include "battle/skills/EffectChain.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffEffect.h"
#include "battle/skills/buffs/BuffEvent.h"
#include "battle/skills/buffs/BuffTypes.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/damage/ActorHealth.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"

namespace {

using enum BUFFSTATUS;
using enum BUFFACTION;
using enum BuffEffectTrigType;
using enum BuffPropertySubType;
using enum ResAttrType;
using enum ResSkillAttrType;

// Effect slots of a row. Apply() and RevertOnce() walk the same range, so that what one puts on,
// the other can take off.
constexpr int kSlots = 4;
// Lets the getters dereference m_BuffResData between uses without a null check.
const ResBuffDescExport kNoRow;

/// The attributes that lengthen buffs of a sub-type: one of the giver's skills, one of the owner.
struct DurationBonus {
    BuffPropertySubType subType;
    ResSkillAttrType giver;
    ResAttrType owner;
};
// The lookup takes the first match, so a sub-type should appear once. EN_ATTR_MIN as owner means
// that the owner's attributes add nothing.
constexpr DurationBonus kDurationBonuses[] = {
    {BUFFPROPERTYSUBTYPE_SWIM, EN_SKILLATTR_SKILL_SWIM_TIME_ADD, EN_ATTR_MIN},
    {BUFFPROPERTYSUBTYPE_DELSPEED, EN_SKILLATTR_SKILL_SPEEDREFUCE_TIME_ADD, EN_ATTR_MIN},
    {BUFFPROPERTYSUBTYPE_BURN, EN_SKILLATTR_SKILL_BURN_TIME_ADD, EN_ATTR_BURN_TIME_ADD},
    {BUFFPROPERTYSUBTYPE_PALSY, EN_SKILLATTR_SKILL_IMPRISON_TIME_ADD, EN_ATTR_IMPRISON_TIME_ADD},
    {BUFFPROPERTYSUBTYPE_FREEZE, EN_SKILLATTR_SKILL_FREEZE_TIME_ADD, EN_ATTR_ICE_TIME_ADD},
};
/// All other sub-types use attribute 0.
constexpr DurationBonus kDefaultBonus{{}, EN_SKILLATTR_MIN, EN_ATTR_MIN};

}  // namespace

// Assigning {} to a shield runs this too, so a reset shield covers all damage types with nothing
// left to absorb.
BuffEffectDmgAbsorb::BuffEffectDmgAbsorb() : damageType(SkillDmgType::SKILLDMGTYPE_ALL) {}

Buff::Buff() : m_BuffResData(&kNoRow), m_AppliedSlots(kSlots) {}

// The export belongs to the pooled object and outlives a single buff; OnStart() and OnClear() use
// it without a check.
void Buff::OnCreate() {
    m_BuffExport = std::make_shared<BuffExport>();
}

void Buff::OnDestory() {
    m_BuffExport->OnUnInit();
    m_BuffExport.reset();
}

void Buff::OnClear() {
    OnReset();
    m_BuffExport->StopAttachSkillFlow();
    m_BuffResData = &kNoRow;
    m_BuffOutParam = {};
}

// Drops the trigger count without undoing effects. m_Applications keeps running, so that an
// Apply() still on the call stack cannot take a later application for its own.
void Buff::OnReset() {
    m_iStatus = STATUS_NONE;
    m_BuffRunTimeInfo = {};
    m_BuffAttrRecord.OnClear();
    m_BuffEffectDmgAbsorb = {};
    m_AppliedSlots = kSlots;
    m_IsEnding = false;
}

// --- life cycle ---

void Buff::OnStart(BattleActor* owner, const ResBuffDescExport* resBuffDesc,
                   const BuffInParam& buffInParam) {
    m_Giver = buffInParam.giver;
    // Stored separately because the handle may no longer yield the giver later on.
    m_GiverLegionType =
        buffInParam.giver ? buffInParam.giver->GetLegionType() : LegionType::LEGION_NEUTRAL;
    m_Owner = owner;
    m_BuffInParam = buffInParam;
    m_BuffOutParam = {};
    m_BuffResData = resBuffDesc;
    m_BuffExport->OnInit(this);
    // Owner, giver, row and export must be set by now: the duration is computed from the first
    // three, and effects may be applied at once.
    DoAddBuff(buffInParam.dura);
}

void Buff::DoAddBuff(int dura) {
    OnReset();
    m_BuffRunTimeInfo.m_iContinueTime = CalContinueTime(m_BuffResData->iDelayTime(), dura);
    m_BuffRunTimeInfo.m_iStackAmount = std::min(1, m_BuffResData->iStackAmount());
    m_iStatus = STATUS_READY;
    if (m_BuffResData->iDelayTime() == 0 && IsTimeTriggered() && m_BuffResData->iDoAmount() != 0) {
        // Set before the trigger. If the status stayed READY, the next update would count the
        // first trigger again.
        m_iStatus = STATUS_DOING;
        TrigerBuffEffect();
    }
    // The effects just applied may already have ended the buff.
    if (!IsBuffEnd()) m_BuffExport->PlayAttachSkillFlow();
}

// A dura of 1 or more replaces the row's time and gets no attribute bonus: dura 3000 with delay
// 200 gives 3200. Otherwise the row's time is used, where a negative value means unlimited.
int Buff::CalContinueTime(int delay, int dura) const {
    if (dura >= 1) return dura + delay;
    int time = m_BuffResData->iContinueTime();
    if (time >= 0) time = CalBattleEffectToBuffTime(time);
    return time < 0 ? m_MaxBuffVal : delay + time;
}

// Adds the flat bonus first, then scales by a ratio in ten-thousandths: time 2000, add 500 and
// ratio 2000 give 2500 * 12000 / 10000 = 3000. The product is computed in 64 bits because 300000
// ms at that ratio would already overflow an int.
int Buff::CalBattleEffectToBuffTime(int continueTime) const {
    const BattleActor* giver = GetGiver();
    const BuffPropertySubType subType = GetBuffSubType();
    const bool isNegative =
        subType != BUFFPROPERTYSUBTYPE_DEFAULT && subType != BUFFPROPERTYSUBTYPE_MPOP;
    int ratio = giver && isNegative ? GetActorAttr(giver, EN_ATTR_NEGATIVE_TIMEADD) : 0;
    int add = 0;
    const auto found = std::ranges::find(kDurationBonuses, subType, &DurationBonus::subType);
    const DurationBonus by = found != std::end(kDurationBonuses) ? *found : kDefaultBonus;
    if (by.owner != EN_ATTR_MIN) ratio += GetActorAttr(m_Owner, by.owner);
    if (giver) {
        add = giver->GetActorAttrMgr()->GetAttr_UpAdd(GetSkillDescType(), by.giver);
        ratio += giver->GetActorAttrMgr()->GetAttr_UpMul(GetSkillDescType(), by.giver);
    }
    return static_cast<int>((int64_t{continueTime} + add) * (ratio + 10000) / 10000);
}

void Buff::OnFixedUpdate(int escapeTime) {
    if (IsBuffEnd()) return;
    m_BuffRunTimeInfo.m_iStepTime += escapeTime;
    int due = CountDueTriggers();
    // During the delay the buff neither triggers nor expires.
    if (due < 0) return;
    int remaining = GetRemainDoAmount();
    // A long step can make several triggers due. Each one may end the buff, so this is checked
    // before every pass.
    for (; remaining >= 1 && due >= 1 && !IsBuffEnd(); --remaining, --due) TrigerBuffEffect();
    if (IsBuffEnd()) return;

    // An event-triggered buff ends once its triggers are used up, while a time-triggered one stays
    // until its time runs out.
    const bool isUsedUp = !IsTimeTriggered() && remaining < 1;
    if (isUsedUp || GetRemainContinueTime() <= 0) OnStop(BuffEndType::BUFFENDTYPE_ENC);
}

int Buff::CountDueTriggers() {
    if (!IsTimeTriggered()) return 0;
    const BuffRunTimeInfo& info = m_BuffRunTimeInfo;
    if (info.m_iStepTime - info.m_iStartTime < m_BuffResData->iDelayTime()) {
        m_iStatus = STATUS_READY;
        return -1;
    }
    if (m_iStatus != STATUS_DOING) {
        m_iStatus = STATUS_DOING;
        // The first trigger is due as soon as the delay is over, whatever the interval.
        return 1;
    }
    const int interval = GetInterTime();
    // With an interval of 1000 and 2500 ms since the last trigger, 2 are due. Without an interval,
    // one is due per update.
    return interval < 1 ? 1 : (info.m_iStepTime - info.m_LastTrigEffectTime) / interval;
}

// The end event runs while the effects are still applied, and the status becomes STATUS_END after
// they are undone. Until then IsBuffEnd() is false, so m_IsEnding has to stop nested calls.
void Buff::OnStop(BuffEndType /*type*/) {
    // Effects and events at the buff's end may try to end it again.
    if (IsBuffEnd() || std::exchange(m_IsEnding, true)) return;
    OnBuffEvent(BuffEventTrigType::BUFFEVENTTRIGTYPE_BUFFEND, {});
    EndAllBuffEffect();
    m_iStatus = STATUS_END;
    m_BuffExport->StopAttachSkillFlow();
}

// --- merging and layers ---

void Buff::Renew(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura) {
    // Undoing reads the effects from the current row and passes the current giver, so it comes
    // before both are replaced and before the attribute record is emptied.
    ClearBuffEffect();
    m_BuffAttrRecord.OnClear();
    m_BuffEffectDmgAbsorb = {};
    m_BuffResData = resBuffDesc;
    m_Giver = giver;
    BuffRunTimeInfo& info = m_BuffRunTimeInfo;
    // The step time runs on; moving the start up to it makes the remaining time equal to the new
    // continue time.
    info.m_iStartTime = info.m_iStepTime;
    info.m_iContinueTime =
        CalContinueTime(std::max(resBuffDesc->iDelayTime() - info.m_iStepTime, 0), dura);
}

void Buff::StackBuff(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura) {
    const EffectChain chain(EffectChain::Kind::Buff, GetBuffID());
    if (chain.IsCut()) return;
    Renew(giver, resBuffDesc, dura);
    int& layers = m_BuffRunTimeInfo.m_iStackAmount;
    // The new row sets the limit: at 3 of 3 layers the count stays 3, yet the time restarts and
    // the layer event is still sent.
    layers = std::min(layers + 1, resBuffDesc->iStackAmount());
    ReSetBuffEffect();
    // Comes after the new count is stored, because the trigger condition compares it with the
    // row's parameter.
    OnTrigBuffEffect(BUFFTRIGTYPE_BUFFOVERLAY);
    OnBuffEvent(BuffEventTrigType::BUFFEVENTTRIGTYPE_LAYER_CHANGE, {});
}

// Like StackBuff(), but keeps the number of layers and sends neither the overlay trigger nor the
// layer event.
void Buff::ReplaceBuff(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura) {
    const EffectChain chain(EffectChain::Kind::Buff, GetBuffID());
    if (chain.IsCut()) return;
    Renew(giver, resBuffDesc, dura);
    ReSetBuffEffect();
}

// Extends the time and leaves effects, layers and start alone: 5000 plus a computed 2000 gives
// 7000. An unlimited time is not added to, since INT_MAX would overflow.
void Buff::MergeBuffTime(const ResBuffDescExport* resBuffDesc) {
    const int time = resBuffDesc->iContinueTime();
    int& continueTime = m_BuffRunTimeInfo.m_iContinueTime;
    if (time < 0)
        continueTime = m_MaxBuffVal;
    else if (continueTime != m_MaxBuffVal)
        continueTime += CalBattleEffectToBuffTime(time);
}

void Buff::ChangeLayers(int layers) {
    const EffectChain chain(EffectChain::Kind::Buff, GetBuffID());
    if (chain.IsCut()) return;
    // The effects are undone while the old number of layers is still stored, and reapplied under
    // the new one.
    ClearBuffEffect();
    m_BuffRunTimeInfo.m_iStackAmount = layers;
    ReCalBuffEffect();
}

// At the layer limit the count stays the same, but the effects are still reapplied and the overlay
// trigger still fires.
void Buff::StackBuffBySelf() {
    ChangeLayers(std::min(GetStackAmount() + 1, m_BuffResData->iStackAmount()));
    OnTrigBuffEffect(BUFFTRIGTYPE_BUFFOVERLAY);
}

void Buff::RemoveBuffOneLayer() {
    if (IsBuffEnd()) return;
    if (GetStackAmount() <= 1)
        OnStop(BuffEndType::BUFFENDTYPE_ENC);
    else
        ChangeLayers(GetStackAmount() - 1);
}

void Buff::ChangeBuffLayer(int curLayer) {
    // An unchanged count returns early, so the effects are not taken off and reapplied for
    // nothing.
    if (IsBuffEnd() || curLayer == GetStackAmount()) return;
    if (curLayer < 1)
        OnStop(BuffEndType::BUFFENDTYPE_ENC);
    else
        ChangeLayers(std::min(curLayer, m_BuffResData->iStackAmount()));
}

// --- effects ---

void Buff::Apply(BUFFACTION action) {
    const int application = ++m_Applications;
    for (int slot = 0; slot < kSlots; ++slot) {
        // Recorded before the effect runs, so that an effect that ends its own buff is undone
        // together with those before it, but not those after it.
        m_AppliedSlots = slot + 1;
        const ResBuffEffectExport& effect = *m_BuffResData->GetEffectInfo(slot);
        if (!BuffEffect::DoEffect(action, m_Owner, GetGiver(), this, effect)) continue;
        // The effect has led to another application or an undoing, which makes this one obsolete.
        // If slot 1 ends the buff, RevertOnce() undoes slots 0 and 1, and slots 2 and 3 are not
        // applied here.
        if (application != m_Applications) return;
        m_Owner->OnAttachBuffCtrEffect(this, static_cast<BuffEffectType>(effect.chType()), true);
    }
}

void Buff::RevertOnce(bool notifyDisplay) {
    ++m_Applications;
    // The latest trigger may have been cut short, so it is undone first with its own slot count.
    // The exchange then restores kSlots for the earlier triggers.
    const int slots = std::exchange(m_AppliedSlots, kSlots);
    for (int slot = 0; slot < slots; ++slot) {
        const ResBuffEffectExport& effect = *m_BuffResData->GetEffectInfo(slot);
        const bool isDone = BuffEffect::DoEffect(ACTION_REMOVE, m_Owner, GetGiver(), this, effect);
        if (isDone && notifyDisplay)
            m_Owner->OnAttachBuffCtrEffect(this, static_cast<BuffEffectType>(effect.chType()),
                                           false);
    }
}

void Buff::TrigerBuffEffect() {
    const EffectChain chain(EffectChain::Kind::Buff, GetBuffID());
    if (chain.IsCut()) return;
    // Counted before the effects are applied; if one of them ends the buff, EndAllBuffEffect()
    // must include this trigger.
    ++m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt;
    m_BuffRunTimeInfo.m_LastTrigEffectTime = m_BuffRunTimeInfo.m_iStepTime;
    Apply(ACTION_ADD);
    // An effect ended the buff, so the owner must not be told of a trigger after it was told of
    // the end.
    if (IsBuffEnd()) return;
    m_Owner->OnTrigerBuffEffect(this, true);
    OnBuffEvent(BuffEventTrigType::BUFFEVENTTRIGTYPE_BUFFTRIG, {});
    m_BuffExport->PlayTrigEffectSkillFlow();
}

void Buff::EndAllBuffEffect() {
    // Reads the member anew on each pass instead of a copy, so triggers added while effects are
    // undone are undone as well.
    while (m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt >= 1) {
        --m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt;
        RevertOnce(true);
    }
    m_Owner->OnTrigerBuffEffect(this, false);
}

void Buff::ClearBuffEffect() {
    // The display is not notified, since the buff itself goes on.
    for (int i = m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt; i > 0; --i) RevertOnce(false);
    // The next row may be triggered by events, and would count these triggers as its own.
    if (IsTimeTriggered()) m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt = 0;
}

/// A buff that triggers once, at its start, triggers again after a merge or a change of layers.
void Buff::ApplyAtOnce() {
    // Starting again from 0 gives the buff its full number of triggers: a row with 5 can trigger 5
    // more times, through OnFixedUpdate().
    m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt = 0;
    if (m_BuffResData->iDelayTime() != 0 || m_BuffResData->iDoAmount() != 1) return;
    m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt = 1;
    m_BuffRunTimeInfo.m_LastTrigEffectTime = m_BuffRunTimeInfo.m_iStepTime;
    Apply(ACTION_ADD);
}

// For event-triggered buffs, folds the earlier triggers into one: after 3 triggers, the effects
// are applied once and the count is 1. With no trigger so far, nothing is applied.
void Buff::ReSetBuffEffect() {
    if (IsTimeTriggered()) return ApplyAtOnce();
    int& triggers = m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt;
    triggers = std::min(triggers, 1);
    if (triggers == 1) Apply(ACTION_RESET);
}

// Unlike ReSetBuffEffect(), keeps the count and reapplies once per trigger, so 3 triggers stay 3.
// ClearBuffEffect() leaves the count of event-triggered buffs in place for this.
void Buff::ReCalBuffEffect() {
    if (IsTimeTriggered()) return ApplyAtOnce();
    for (int i = m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt; i > 0 && !IsBuffEnd(); --i)
        Apply(ACTION_RESET);
}

// --- events ---

void Buff::OnTrigBuffEffect(BuffEffectTrigType type, int param1, int param2) {
    const BuffRunTimeInfo& info = m_BuffRunTimeInfo;
    if (IsBuffEnd() || type != static_cast<BuffEffectTrigType>(m_BuffResData->chTrigType())) return;
    if (GetRemainDoAmount() < 1 || GetRemainContinueTime() < 1) return;
    // The interval acts as a cooldown after the first trigger. With 5000, an event at 1000
    // triggers, one at 4000 is ignored, and one at 6000 triggers again. Without the count check,
    // the initial last trigger time of 0 would block the first event.
    if (info.m_iStepTime - info.m_LastTrigEffectTime < GetInterTime() &&
        info.m_iTotalEffectTrigerCnt > 0)
        return;
    if (IsTriggeredBy(type, param1, param2)) TrigerBuffEffect();
}

// Checks the event's details against the row's parameters; the caller has already matched the
// type. BUFFTRIGTYPE_TIME ends in the default case, so time-triggered buffs cannot be set off by
// events.
bool Buff::IsTriggeredBy(BuffEffectTrigType type, int param1, int param2) const {
    const auto param = [this](int index) { return m_BuffResData->GetTrigParams(index); };
    switch (type) {
        case BUFFTRIGTYPE_DEAD:
        case BUFFTRIGTYPE_NORMALEACHHIT:
        case BUFFTRIGTYPE_CASTSKILL:
        case BUFFTRIGTYPE_BEHITCRI:
        case BUFFTRIGTYPE_BECRITHIT:
        case BUFFTRIGTYPE_NORMALHIT:
            return true;
        case BUFFTRIGTYPE_BEHIT:  // any phase except param(0)
            return param(0) == 0 || (param(0) >= 1 && param1 != param(0));
        // ACTORTYPE_MAX in param(0) accepts any first value, and 0 in param(1) any second value.
        case BUFFTRIGTYPE_KILLACTOR:
            return (param(0) == static_cast<int>(BattleActorType::ACTORTYPE_MAX) ||
                    param(0) == param1) &&
                   (param(1) == 0 || (param(1) >= 1 && param(1) == param2));
        case BUFFTRIGTYPE_CASTSKILLCNT: {
            MobaSkill* skill = m_Owner->GetSkillByGroupID(param(0));
            if (skill) return skill->GetMobaSkillRunStatus().m_CastCnt >= param(1);
            LogUtils::LogError("Buff表指定技能释放次数生效找不到技能,技能组ID:{0}", param(0));
            return false;
        }
        case BUFFTRIGTYPE_SPECQWERSKILLHIT:
            return param(0) == param1;
        case BUFFTRIGTYPE_SPECACTORNORMALSKILLHIT:
            // Values below 1 are rejected first, otherwise a 0 would match parameters left at 0.
            return param1 >= 1 && (param1 == param(0) || param1 == param(1) || param1 == param(2) ||
                                   param1 == param(3));
        case BUFFTRIGTYPE_BUFFOVERLAY:
            // Needs the exact count, not at least that many layers.
            return param(0) == GetStackAmount();
        case BUFFTRIGTYPE_BUFFGROUD:
            return m_Owner->GetBuffMgr()->IsContainBuff(param(0));
        default:
            return false;
    }
}

void Buff::OnBuffEvent(BuffEventTrigType type, const BuffEventInParam& param) {
    // Length and entry are read from the current row on each pass, so a row swapped by an event is
    // not indexed with the old length.
    for (int slot = 0; slot < m_BuffResData->GetBuffEvent_Length(); ++slot)
        BuffEvent::OnEvent(this, *m_BuffResData->GetBuffEvent(slot), type, param);
}

// --- queries ---

BattleActor* Buff::GetGiver() const {
    return m_Giver.Get();
}

bool Buff::IsBuffEnd() const {
    return m_iStatus == STATUS_END;
}

bool Buff::IsTimeTriggered() const {
    return static_cast<BuffEffectTrigType>(m_BuffResData->chTrigType()) == BUFFTRIGTYPE_TIME;
}

int Buff::GetRemainContinueTime() const {
    const BuffRunTimeInfo& info = m_BuffRunTimeInfo;
    // For an unlimited buff that was merged, the sum exceeds the range of int.
    const int64_t remaining = int64_t{info.m_iContinueTime} + info.m_iStartTime - info.m_iStepTime;
    return static_cast<int>(std::min<int64_t>(remaining, m_MaxBuffVal));
}

// A negative amount in the row means unlimited. With 5 allowed and 2 counted, 3 remain; the result
// does not fall below 0.
int Buff::GetRemainDoAmount() const {
    const int maxCount = m_BuffResData->iDoAmount();
    return maxCount < 0 ? m_MaxBuffVal
                        : std::max(maxCount - m_BuffRunTimeInfo.m_iTotalEffectTrigerCnt, 0);
}

int Buff::GetInterTime() const {
    return m_BuffResData->iInterTime();
}

int Buff::GetBuffID() const {
    return m_BuffResData->iBuffID();
}

int Buff::GetBuffGroupID() const {
    return m_BuffResData->iGroupID();
}

BuffPropertyType Buff::GetBuffType() const {
    return static_cast<BuffPropertyType>(m_BuffResData->chBuffType());
}

BuffPropertySubType Buff::GetBuffSubType() const {
    return static_cast<BuffPropertySubType>(m_BuffResData->chSubBuffType());
}

int Buff::GetQualityType() const {
    return m_BuffResData->chQualityType();
}

SkillDescType Buff::GetSkillDescType() const {
    return static_cast<SkillDescType>(m_BuffResData->chSkillDescType());
}

// --- state ---

void BuffRunTimeInfo::State(StateVisitor& visit) const {
    visit("m_iContinueTime", m_iContinueTime);
    visit("m_iStartTime", m_iStartTime);
    visit("m_iStepTime", m_iStepTime);
    visit("m_LastTrigEffectTime", m_LastTrigEffectTime);
    visit("m_iTotalEffectTrigerCnt", m_iTotalEffectTrigerCnt);
    visit("m_iStackAmount", m_iStackAmount);
}

void BuffOutParam::State(StateVisitor& visit) const {
    visit("soulfetter_RangeMax", soulfetter_RangeMax);
    visit("soulfetter_DmgRatio", soulfetter_DmgRatio);
    visit("damgNumb_totalDmg", damgNumb_totalDmg);
    visit("initTeamType", initTeamType);
    visit("bIsNullTeamGroup", bIsNullTeamGroup);
    visit("initTeamGroupType", initTeamGroupType);
    visit("hasInitTeam", hasInitTeam);
    visit("fears", fears);
}

// The row is represented by its ID, and the shield by its two fields because it has no State() of
// its own.
void Buff::State(StateVisitor& visit) const {
    visit("iBuffID", GetBuffID());
    visit("m_Giver", m_Giver);
    visit("m_GiverLegionType", m_GiverLegionType);
    visit("skillTargetPos", m_BuffInParam.skillTargetPos);
    visit("m_BuffOutParam", m_BuffOutParam);
    visit("m_BuffRunTimeInfo", m_BuffRunTimeInfo);
    visit("m_iStatus", m_iStatus);
    visit("m_IsEnding", m_IsEnding);
    visit("m_BuffAttrRecord", m_BuffAttrRecord);
    visit("damageType", m_BuffEffectDmgAbsorb.damageType);
    visit("remainDmgAbsorbValue", m_BuffEffectDmgAbsorb.remainDmgAbsorbValue);
}
