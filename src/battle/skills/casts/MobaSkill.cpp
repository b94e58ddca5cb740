/*
 * Runs one learned skill of a unit: its casts, checks, cooldown, charges, costs, level and links
 * to replacement skills. Init() has to come first, since nearly everything reads the owner and the
 * skill's row; OnFixedUpdate() then advances the timers. A cast passes up to three moments: its
 * start in CastSkill(), the end of the fore-swing in OnFinishQianyao() and the end of the attack
 * in OnFinishAtttackTime(). Each moment hands its start type to OnStartCD() and DoConsume(), and
 * the row's start type decides which of them takes the costs. CastSkill() itself tests neither
 * cooldown nor costs, so callers run the checks beforehand.
 */
#include "battle/skills/casts/MobaSkill.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/ai/AITypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/EffectChain.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkillAttr.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

/// Values of a cost's first parameter: the second one is an amount, or a share of the maximum in
/// 1/10000.
constexpr int kAmount = 1;
constexpr int kRatio = 2;

// Lengthens or shortens a time by the team's rune attribute in 1/10000: 8000 ms with -2500 become
// 8000 - 2000 = 6000 ms. Without a team or rune manager the time stays as it is.
int ApplyRune(const BattleActor& owner, int ms) {
    const BattleTeam* team = owner.GetBattleTeam();
    if (!team || !team->GetTeamRuneMgr()) return ms;
    // The 64-bit type keeps the product below from overflowing for long times.
    const int64_t ratio =
        team->GetTeamRuneMgr()->GetTeamRuneAttr(ResTeamRuneAttrType::TEAMRUNE_SUMMERSKILLCD);
    return ms + static_cast<int>(ms * ratio / 10000);
}

}  // namespace

MobaSkill::MobaSkill()
    : m_MobaSkillExport(std::make_shared<MobaSkillExport>(this)),
      m_SkillAttr(std::make_unique<MobaSkillAttr>()) {}
MobaSkill::~MobaSkill() {
    // The export object is shared and holds a pointer to this skill, so a holder can outlive the
    // skill. It is told here, while the members still exist.
    m_MobaSkillExport->OnUnInit();
}

int MobaSkill::Now() const {
    return m_Owner->GetBattle()->GetBattleAccuTime();
}

// --- life cycle ---

void MobaSkill::Init(BattleActor* owner, const ResSkillDescExport* row, int index) {
    // Comes first because CastMode(), Now() and OnUpdateSkillCDTime() read the owner.
    m_Owner = owner;
    m_SkillData.Init(row);
    m_SkillIndex = index;
    // The skill type depends on the cast mode, and OnUpdateSkillCDTime() picks its formula by
    // type, so the mode must be set before that call.
    m_SkillData.SetSkillRCastMode(CastMode(*row));
    m_SkillDataCopy.Init(*this);
    // The member defaults apply again: no casts counted, and m_CastPRD_N back at 1.
    m_SkillRunStatus = {};
    m_SkillCDData.Init(m_SkillData.GetCooldownType(), m_SkillData.GetCDStartType());
    m_EnergySkillData = {};
    m_EnergySkillData.energyPoint = m_SkillData.GetInitEnergyPoint();
    m_EnergySkillData.maxEnergy = m_SkillData.GetEnergyMax();
    m_EnergySkillData.lastStartTime = Now();
    m_SkillAttr->OnInit();
    // Stays last: it needs the type from m_SkillData, and the description type and element from
    // m_SkillDataCopy.
    OnUpdateSkillCDTime();
}

// Only the R skill of a hero with a team follows the team's setting; other skills get AUTO.
SkillRCastMode MobaSkill::CastMode(const ResSkillDescExport& row) const {
    const bool isHeroRSkill = m_Owner->IsHero() && m_Owner->GetBattleTeam() &&
                              row.chSkillBarType() == SkillBarType::SKILLBARTYPE_R;
    return isHeroRSkill ? m_Owner->GetBattleTeam()->GetSkillRCastMode() : SkillRCastMode::AUTO;
}

void MobaSkill::Clear() {
    // The cast and the ready effect are stopped before the data that they were started from is
    // cleared.
    StopSkill();
    StopCDSkillFlow();
    m_SkillData.Clear();
    m_SkillDataCopy.Clear();
    m_SkillRunStatus = {};
    m_SkillRunStatus.m_SkillRunStatus = SkillRunStatus::ACTIVATE;
    m_SkillAvatar = {};
    m_SkillSwitchData = {};
    m_EnergySkillData.Clear();
    m_SkillTriggerParam.Clean();
    m_SkillCDData.Clear();
    m_SkillLastCastTime = 0;
    m_CastState = Bev_SkillCastState::BEVSKILL_CAST_START;
}

// Cooldown, charges and run status are brought up to date before the timed trigger may cast, so
// that its check sees this frame's state. Skills without frames only need their cooldown updated.
void MobaSkill::OnFixedUpdate(int now) {
    UpdateCooldown(now);
    if (!m_SkillData.HasFrames()) return;
    UpdateEnergy(now);
    UpdateRunStatus(now);
    OnEventTrigCastSkill(SkillTrigCastType::SKILLTRIGTYPE_TIMEDURA, {});
}

// --- casting ---

void MobaSkill::CastSkill(const SkillTriggerParam& param, SkillInputCastType castType) {
    // The chain object stays in scope for the whole cast, including casts that this one triggers.
    // If it reports a cut, the function returns before any cooldown, cost or state has changed, so
    // nothing has to be undone.
    const EffectChain chain(EffectChain::Kind::Skill, GetSkillID());
    if (chain.IsCut()) return;
    const SkillTriggerParam aim = param;  // may be m_SkillTriggerParam, which events overwrite
    const bool hasForeSwing = IsNeedQianyao();
    // This is only reported; the cast still goes on with its fore-swing.
    if (castType == SkillInputCastType::PASSIVE && hasForeSwing)
        LogUtils::LogError("配置错误:被动释放技能存在技能前摇,skillId:{0}", GetSkillID());
    Battle* battle = m_Owner->GetBattle();
    // The owner's event and the running cast get the same number, so both can be matched to one
    // cast.
    const int sequenceId = battle->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_SKILLSEQ);
    const int now = Now();
    // Cooldown and costs start before the owner and SkillMgr hear of the cast, so code that runs
    // in those calls already sees them applied.
    OnStartCD(SkillCDStartType::SKILLCDSTARTTYPE_CASTSKILL);
    DoConsume(SkillCDStartType::SKILLCDSTARTTYPE_CASTSKILL);
    m_SkillLastCastTime = now;
    StartCDOfParent(SkillCDStartType::SKILLCDSTARTTYPE_CASTSKILL);
    // OnFinishQianyao() advances only from this state. Without a fore-swing the previous state is
    // kept.
    if (hasForeSwing) m_CastState = Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK;
    m_Owner->OnPreCastSkill(this, hasForeSwing, castType, aim.targetActor, sequenceId);
    battle->GetSkillMgr()->PlaySkill(this, m_Owner, aim, sequenceId);
    m_Owner->GetActorSkillMgr()->OnCastSkill(this);
}

// The check gets m_SkillTriggerParam, and the cast then aims with that same object. As the check
// may draw random numbers, call it exactly once per event; an extra call would shift the later
// draws.
void MobaSkill::CastSkillOnEvent(SkillTrigCastType type, const SkillEventTriggerParam& param) {
    if (SkillUtils::CheckSkillCastStatus(this, m_SkillTriggerParam, type, param) ==
        SkillCastStatus::OK)
        CastSkill(m_SkillTriggerParam, SkillInputCastType::PASSIVE);
}

void MobaSkill::StopSkill() {
    // A skill without an owner, such as one cleared before Init(), has no cast to stop.
    if (!m_Owner) return;
    if (SkillMgr* casts = m_Owner->GetBattle()->GetSkillMgr()) casts->StopSkill(this);
}

void MobaSkill::OnSendInputSkillEvent(const BattleActorEventArgs_SkillEvent& evt) {
    if (SkillMgr* casts = m_Owner->GetBattle()->GetSkillMgr())
        casts->OnSendInputSkillEvent(this, evt);
}

void MobaSkill::OnFinishQianyao() {
    // The test keeps a state that was set by other means, for example through SetCastState().
    if (m_CastState == Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK)
        m_CastState = Bev_SkillCastState::BEVSKILL_CAST_AFTERROCK;
    StartCDOfParent(SkillCDStartType::SKILLCDSTARTTYPE_SKILLROLLEND);
    // Counted here and not in CastSkill(), so a cast that never completes its fore-swing is not
    // included.
    ++m_SkillRunStatus.m_CastCnt;
    OnStartCD(SkillCDStartType::SKILLCDSTARTTYPE_SKILLROLLEND);
    DoConsume(SkillCDStartType::SKILLCDSTARTTYPE_SKILLROLLEND);
}

void MobaSkill::OnFinishAtttackTime(bool bBreakSkill) {
    // The attack time can also end while the fore-swing is still running, so both states lead to
    // FINISHED.
    if (m_CastState == Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK ||
        m_CastState == Bev_SkillCastState::BEVSKILL_CAST_AFTERROCK)
        m_CastState = Bev_SkillCastState::BEVSKILL_CAST_FINISHED;
    // A broken attack still finishes the cast state, but starts no cooldown and takes no cost that
    // is due at the attack's end.
    if (bBreakSkill) return;
    OnStartCD(SkillCDStartType::SKILLCDSTARTTYPE_SKILATKEND);
    DoConsume(SkillCDStartType::SKILLCDSTARTTYPE_SKILATKEND);
}

// --- checks ---

SkillCastStatus MobaSkill::GeSkillCastCondtion() {
    // The order decides which reason is reported: a skill that lacks energy and is also cooling
    // down returns CONSUME_NOTENOUGH. The type of the missing cost is not passed on.
    SkillCostType missing;
    if (!m_Owner->IsALive()) return SkillCastStatus::SELFSTATE_INAVALIABLE;
    if (!IsConsumeConditions(missing)) return SkillCastStatus::CONSUME_NOTENOUGH;
    // Later steps of a chain that are still locked or waiting for their delay end up here, too.
    if (GetSkillRunStatus() != SkillRunStatus::ACTIVATE) return SkillCastStatus::UNLOCK;
    if (IsInCDing()) return SkillCastStatus::COLINGDOWN;
    return SkillCastStatus::OK;
}

SkillCastStatus MobaSkill::GetCurSkillCastStatus(const SkillTriggerParam& param) {
    // The cheap checks of the skill itself come first; target, distance and sight matter only if
    // they pass.
    const SkillCastStatus condition = GeSkillCastCondtion();
    if (condition != SkillCastStatus::OK) return condition;

    BattleActor* target = param.targetActor;
    const bool atUnit = param.inputTargetType == SkillCastInputMode::EN_SKILLINPUT_ACTOR;
    if (atUnit) {
        if (!target || !target->IsALive()) return SkillCastStatus::PRAAM_ERROR;
        if (!SkillUtils::IsAttackTargetMoveType(this, target))
            return SkillCastStatus::SKILLTARGETTYPE_ERROR;
        if (!SkillUtils::IsSkillTargetConditions(GetSkillTargetType(), m_Owner, target))
            return SkillCastStatus::TARGET_INAVALID;
    }
    // Casts at a position or in a direction may carry a target as well, and it has to be
    // attackable then.
    if (target && !BattleActorUtils::IsCanAtkBySkillType(m_Owner, this, target))
        return SkillCastStatus::TARGET_INAVALID;
    if (!IsSkillDistanceConditions(param)) return SkillCastStatus::DISTANCE_NOTENOUGH;
    // With atUnit set, the target is known to exist, as a null one has already been turned away
    // above.
    if (m_SkillData.GetSkillAreaType() == SkillAreaType::SKILLAREA_VISIBLE &&
        !BattleUtils::IsPosInLegionVisual(m_Owner->GetBattleLegion(),
                                          atUnit ? target->GetPosition() : param.skillCastPos))
        return SkillCastStatus::CANNOTRELEASEINFOG;
    return SkillCastStatus::OK;
}

// Measures to the aimed point, or else to the edge of the target. A target with radius 150 whose
// centre is 700 away counts as 550, so a range of 600 reaches it. Both limits are inclusive.
bool MobaSkill::IsSkillDistanceConditions(const SkillTriggerParam& param) {
    int distance;
    if (param.inputTargetType == SkillCastInputMode::EN_SKILLINPUT_POS) {
        distance = BattleUtils::GetBattleActorDistance(m_Owner, param.skillCastPos);
    } else {
        // Every input mode except a position needs a target here, even if the cast itself would
        // not.
        if (!param.targetActor) return false;
        BattleActor& target = *param.targetActor;
        const bool ignoreX = target.GetActorType() == BattleActorType::BASE;
        // Inside the target's radius the difference is negative; it counts as 0, so that a minimum
        // distance of 0 still passes.
        distance = std::max(
            0, BattleUtils::GetBattleActorDistance(m_Owner, &target, ignoreX) - target.GetRadius());
    }
    return distance >= m_SkillData.GetAttackMinDistance() &&
           distance <= m_SkillData.GetAttackDistance();
}

int MobaSkill::GetAttackDistance(const BattleActor* actor) const {
    // Gives the reach between centres, the counterpart of subtracting the radius in
    // IsSkillDistanceConditions(): range 600 and radius 150 give 750.
    return m_SkillData.GetAttackDistance() + (actor ? actor->GetRadius() : 0);
}

// --- cooldown ---

void MobaSkill::OnUpdateSkillCDTime() {
    // Normal attacks derive their cooldown from attack speed, unless their fore-swing is dynamic;
    // those use the row's value like other skills. The result reflects the attributes at the time
    // of this call.
    if (IsNormalSkillType() && !IsDynamicSkillRollType())
        return m_SkillCDData.SetRealSkillCD(CooldownOfAttack());

    const int cd = m_SkillData.GetCooldownCD();
    BattleActorAttrMgr& attributes = *m_Owner->GetActorAttrMgr();
    // The three shares add up before they are applied: 1000 + 500 + 500 = 2000 turns 10000 ms into
    // 8000 ms.
    const int64_t reduction =
        attributes.GetAttr(ResAttrType::EN_ATTR_CD_REDUCTION) +
        attributes.GetAttr(GetSkillDescType(), ResSkillAttrType::EN_SKILLATTR_SKILL_KILL_COOLDOWN) +
        GetElementCdReduce();
    const int reduced = cd - static_cast<int>(cd * reduction / 10000);
    // A total above 10000 would make the time negative and gives 1 instead; exactly 10000 gives 0.
    m_SkillCDData.SetRealSkillCD(reduced < 0 ? 1 : reduced);
}

/// Returns the time between two attacks minus the fore-swing, which high attack speed shortens.
int MobaSkill::CooldownOfAttack() const {
    const int speed = m_Owner->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_ATK_SPEED);
    // Speed 10000 means one attack per 1000 ms. A speed below 1 would divide by zero or turn
    // negative, so 2000 ms is used.
    const int interval = speed < 1 ? 2000 : 10'000'000 / speed;
    const int attackTime = m_SkillData.GetSkillAtkTime();
    int foreSwing = m_SkillData.GetSkillBeforeRollTime();
    // Keeps the fore-swing's share of the attack. At speed 20000 the interval is 500 ms; with an
    // attack time of 800 and a fore-swing of 320, the fore-swing becomes 320 * 500 / 800 = 200,
    // which leaves a cooldown of 300 ms.
    if (attackTime > 0 && interval < attackTime) foreSwing = foreSwing * interval / attackTime;
    return std::max(0, RuneEffectSkillCD(interval - foreSwing));
}

// The share is in 1/10000 and joins the sum in OnUpdateSkillCDTime(). Elements without an
// attribute of their own add nothing.
int MobaSkill::GetElementCdReduce() const {
    BattleActorAttrMgr& attributes = *m_Owner->GetActorAttrMgr();
    switch (GetSkillElementType()) {
        case SkillElementType::EN_SKILLELE_ICE:
            return attributes.GetAttr(ResAttrType::EN_ATTR_ICE_SKILL_CD_REDUCE);
        case SkillElementType::EN_SKILLELE_RAY:
            return attributes.GetAttr(ResAttrType::EN_ATTR_ELE_SKILL_CD_REDUCE);
        default:
            return 0;
    }
}

// Starts from the row's value and applies only the rune. Attribute reductions and attack speed are
// left out, so it can differ from the time that OnUpdateSkillCDTime() sets.
int MobaSkill::GetSkillCD() const {
    const int cd = m_SkillData.GetCooldownCD();
    return RuneEffectSkillCD(cd < 0 ? 1 : cd);
}

int MobaSkill::RuneEffectSkillCD(int cd) const {
    return m_Owner->IsTeamSummoner() ? ApplyRune(*m_Owner, cd) : cd;
}

// Applies the rune for any owner, whereas RuneEffectSkillCD() does so only for a team's summoner.
int MobaSkill::GetEnergyCd() const {
    return ApplyRune(*m_Owner, m_SkillData.GetEnergyCd());
}

void MobaSkill::OnStartCD(SkillCDStartType startType) {
    const int now = Now();
    m_SkillCDData.OnEventStartCD(*this, now, startType);
    if (!IsNormalSkillType()) return;
    // All normal attacks of a unit cool down together.
    for (const SkillContactGroup& group : m_Owner->GetActorSkillMgr()->GetNormalSkillsList()) {
        // Works on the other skill's data directly: calling its OnStartCD() would come back to
        // this skill and never end. The skill's own group is skipped, as its cooldown was started
        // above.
        MobaSkill* other = group.mainSkill;
        if (other && other->GetSkillGroupID() != GetSkillGroupID())
            other->m_SkillCDData.OnEventStartCD(*other, now, startType);
    }
}

void MobaSkill::StartCDOfParent(SkillCDStartType startType) {
    // Reaches only the skill directly replaced, not a further one behind it.
    if (MobaSkill* parent = m_SkillAvatar.parentMobaSkill)
        parent->m_SkillCDData.OnEventStartCD(*parent, Now(), startType);
}

void MobaSkill::ResetCD(int iValue) {
    // Moves the start into the past: with a cooldown of 8000 ms, a value of 2500 ends it 2000 ms
    // earlier. The skill still counts as cooling down until the next UpdateCooldown() notices. The
    // product is 64 bits wide against overflow.
    m_SkillCDData.skillCDStartTime -=
        static_cast<int>(static_cast<int64_t>(m_SkillCDData.onceSkillCD) * iValue / 10000);
}

void MobaSkill::UpdateCooldown(int now) {
    if (!m_SkillCDData.isInCD) return;
    // A skill without a cooldown type is released at once and without OnSkillCDChange(), so no
    // ready effect starts.
    if (m_SkillCDData.coolDownType == SkillCooldownType::SKILLCOOLDOWNTYPE_NONE) {
        m_SkillCDData.isInCD = false;
    } else if (now - m_SkillCDData.skillCDStartTime >= m_SkillCDData.onceSkillCD) {
        m_SkillCDData.isInCD = false;
        OnSkillCDChange(false);
    }
}

void MobaSkill::OnSkillCDChange(bool bInCd) {
    if (bInCd)
        StopCDSkillFlow();
    else
        PlayCDSkillFlow();
}

void MobaSkill::PlayCDSkillFlow() {
    if (!m_SkillData.HasCDdatePath()) return;
    auto& display = BattleDisplayUtils::GetBattleDispayEvent();
    BattleActorExport* owner = m_Owner->GetBattleActorExport();
    // Locked skills show nothing, and neither do units whose effects the level of detail hides.
    if (GetSkillRunStatus() == SkillRunStatus::LOCK ||
        !display.GetLodEffectVisable(LODEffectType::LODEFFECTTYPE_ACTOR, owner, owner))
        return;
    // There is room for one handle only. Overwriting it would leave the earlier effect running
    // with no way to stop it.
    StopCDSkillFlow();
    RuntimeFlowParam param;
    param.castType = RuntimeFlowCastType::CAST_BUFF;
    param.casterActor = param.targetActor = m_Owner;
    m_CdSkillFlow = display.ExecuteBattleDispayFlow(m_SkillData.GetCDdatePath(), param);
}

void MobaSkill::StopCDSkillFlow() {
    // Handles below 1 mean that nothing is running, so calling this twice does no harm.
    if (m_CdSkillFlow > 0)
        BattleDisplayUtils::GetBattleDispayEvent().StopBattleDispayFlow(m_CdSkillFlow);
    m_CdSkillFlow = 0;
}

// --- charges ---

void MobaSkill::UpdateEnergy(int now) {
    if (GetSkillRunStatus() == SkillRunStatus::LOCK ||
        m_SkillData.GetEnergyPointChargingTriggerType() !=
            SkillEnergyPointChargingTriggerType::SKILL_EPCHARGING_CD)
        return;
    EnergySkillData& energy = m_EnergySkillData;
    const int maxEnergy = m_SkillData.GetEnergyMax();
    // A full skill returns before any timing, so its timer stands still until Pay() starts it
    // again.
    if (energy.energyPoint >= maxEnergy) return;
    const int delay = m_SkillData.GetInitCDTime();
    if (energy.bInitLockCd && now - energy.lockStartTime >= delay) {
        energy.bInitLockCd = false;
        energy.isInCD = true;
        // Charging counts from the exact end of the delay and not from this frame, so no time is
        // lost between frames.
        energy.lastStartTime = energy.lockStartTime + delay;
    }
    if (!energy.isInCD || now - energy.lastStartTime < GetEnergyCd()) return;
    // Adding the length instead of storing `now` carries the remainder over: started at 5000 with
    // 1000 ms per charge and updated at 6030, the next charge is due at 7000, not 7030. One update
    // adds at most one charge.
    energy.lastStartTime += GetEnergyCd();
    if (++energy.energyPoint >= maxEnergy) energy.isInCD = false;
}

// --- run status ---

void MobaSkill::UnLockSkillStatus() {
    // The test makes a repeated call harmless; otherwise the initial cooldowns would restart and
    // the passive buffs be attached again.
    if (GetSkillRunStatus() != SkillRunStatus::LOCK) return;
    ChangeSkillRunStatus(IsMultiStepSkill() ? SkillRunStatus::MULTISTEP_LOCK
                                            : SkillRunStatus::ACTIVATE);
    // The initial waiting times of charges and cooldown count from unlocking, not from Init().
    m_EnergySkillData.OnStartInitCD(*this, Now());
    m_SkillCDData.OnStartInitCD(*this, Now());
    OnUpdatePassiveBuff();
}

void MobaSkill::OnActiveSkillStatus() {
    // A skill that is not unlocked yet cannot be activated by this route; UnLockSkillStatus() has
    // to come first.
    if (GetSkillRunStatus() == SkillRunStatus::LOCK) return;
    m_SkillRunStatus.m_ActiveTime = Now();
    const bool mustWait = IsMultiStepSkill() && m_SkillData.GetMultiLockTime() > 0;
    ChangeSkillRunStatus(mustWait ? SkillRunStatus::MULTISTEP_ACTIVATING
                                  : SkillRunStatus::ACTIVATE);
}

/// Later steps of a chain become available after a delay, for a limited time.
void MobaSkill::UpdateRunStatus(int now) {
    if (!IsMultiStepSkill()) return;
    // Delay and stay both count from the activation, so the stay includes the delay: a delay of
    // 500 and a stay of 3000 leave 2500 ms to cast.
    const int sinceActive = now - m_SkillRunStatus.m_ActiveTime;
    if (GetSkillRunStatus() == SkillRunStatus::MULTISTEP_ACTIVATING &&
        sinceActive >= m_SkillData.GetMultiLockTime())
        ChangeSkillRunStatus(SkillRunStatus::ACTIVATE);
    // Reads the status again, as the step above may just have changed it.
    if (GetSkillRunStatus() == SkillRunStatus::ACTIVATE &&
        sinceActive >= m_SkillData.GetMultiStayTime())
        m_Owner->GetActorSkillMgr()->OnMultiSkillStayFinished(this);
}

// --- level ---

void MobaSkill::OnSkillLevelUp() {
    // Relies on the rows of a skill's levels having consecutive ids.
    OnSkillLevelUp(GetSkillID() + 1);
}

void MobaSkill::OnSkillLevelUp(int iSkillID) {
    const auto* row = BattleRowOf<ResSkillDescExport>(iSkillID);
    // Returns before anything is changed, so the skill keeps its present level.
    if (!row) return LogUtils::LogError("技能升级找不到skillid:{0}", iSkillID);
    m_SkillData.Init(row);
    // The copy must follow the new row and precede OnUpdateSkillCDTime(), which reads the
    // description type and element from it.
    m_SkillDataCopy.Init(*this);
    m_SkillCDData.Init(m_SkillData.GetCooldownType(), m_SkillData.GetCDStartType());
    OnUpdateSkillCDTime();
    OnUpdatePassiveBuff();
}

void MobaSkill::OnUpdatePassiveBuff() {
    constexpr int kPassiveBuffs = 5;
    for (int i = 0; i < kPassiveBuffs; ++i) {
        BuffInParam buff;
        buff.normalBuffId = buff.heroBuffId = m_SkillData.GetPassiveBuffID(i);
        buff.giver = m_Owner;
        // An id below 1 marks an unused slot; later slots are still looked at.
        if (buff.normalBuffId >= 1) m_Owner->GetBuffMgr()->AttachBuff(buff);
    }
}

// --- costs ---

bool MobaSkill::IsConsumeConditions(SkillCostType& invalidCostType) {
    for (int i = 0; i < 2; ++i) {
        const ResSkillCostExport& cost = *m_SkillData.GetResSkillCost(i);
        // Set before the test, so that on failure it names the first cost that cannot be paid.
        invalidCostType = static_cast<SkillCostType>(cost.chType());
        if (!IsPayable(cost)) return false;
    }
    invalidCostType = SkillCostType::SKILLCOSTYPE_NONE;
    return true;
}

bool MobaSkill::IsPayable(const ResSkillCostExport& cost) const {
    switch (static_cast<SkillCostType>(cost.chType())) {
        case SkillCostType::SKILLCOSTYPE_ENERGY: {
            const int64_t energy = m_Owner->GetActorBlackboard()->GetSkillEnergy();
            const int maxEnergy = m_Owner->GetMaxSkillEnergy();
            // Any first parameter other than the two known ones counts as payable, and Pay() takes
            // nothing for it. With energy 300 of 1000 the share is 3000, enough for a cost of
            // 2500. A maximum below 1 counts as share 0, which avoids dividing by zero.
            if (cost.iParam1() == kAmount) return energy >= cost.iParam2();
            return cost.iParam1() != kRatio ||
                   (maxEnergy < 1 ? 0 : energy * 10000 / maxEnergy) >= cost.iParam2();
        }
        case SkillCostType::SKILLCOSTYPE_SKILLPT:
            // Here both kinds compare a plain number of charges; no share of the maximum is
            // computed.
            return (cost.iParam1() != kAmount && cost.iParam1() != kRatio) ||
                   m_EnergySkillData.energyPoint >= cost.iParam2();
        case SkillCostType::SKILLCOSTYPE_BUFF_LAYER: {
            // For this type the first parameter is the buff's id and the second the number of
            // layers. A missing buff fails even if no layers are asked for.
            const Buff* buff = m_Owner->GetBuffMgr()->GetBuffByBuffID(cost.iParam1());
            return buff && buff->GetStackAmount() >= cost.iParam2();
        }
        case SkillCostType::SKILLCOSTYPE_ITEM:
            // No skill with an item cost passes the check.
            return false;
        default:
            return true;
    }
}

void MobaSkill::DoConsume(SkillCDStartType startType) {
    // Since the row names a single start type, the calls at the other moments of a cast do
    // nothing.
    if (!m_bHasGMConsume || startType != m_SkillData.GetCDStartType()) return;
    for (int i = 0; i < 2; ++i) Pay(*m_SkillData.GetResSkillCost(i));
}

// Takes the cost without testing whether it is covered, so IsConsumeConditions() has to be asked
// before the cast. A new cost type needs a case both here and in IsPayable().
void MobaSkill::Pay(const ResSkillCostExport& cost) {
    switch (static_cast<SkillCostType>(cost.chType())) {
        case SkillCostType::SKILLCOSTYPE_ENERGY: {
            // The share refers to the maximum, not to what is left: 2500 of a maximum of 1000
            // takes 250. The 64-bit type protects the product.
            const int64_t maxEnergy = m_Owner->GetMaxSkillEnergy();
            if (cost.iParam1() == kAmount)
                m_Owner->GetActorBlackboard()->AddSkillEnergy(-cost.iParam2());
            else if (cost.iParam1() == kRatio)
                m_Owner->GetActorBlackboard()->AddSkillEnergy(
                    static_cast<int>(cost.iParam2() * maxEnergy / -10000));
            break;
        }
        case SkillCostType::SKILLCOSTYPE_SKILLPT: {
            // Has to be read before the charges are taken. Only a full skill has its timer
            // stopped; restarting a running one would throw away the progress towards the next
            // charge.
            const bool wasFull = m_EnergySkillData.energyPoint == m_SkillData.GetEnergyMax();
            if (cost.iParam1() == kAmount || cost.iParam1() == kRatio)
                m_EnergySkillData.energyPoint -= cost.iParam2();
            if (wasFull) m_EnergySkillData.OnStartCD(Now());
            break;
        }
        case SkillCostType::SKILLCOSTYPE_BUFF_LAYER:
            if (Buff* buff = m_Owner->GetBuffMgr()->GetBuffByBuffID(cost.iParam1()))
                buff->ChangeBuffLayer(buff->GetStackAmount() - cost.iParam2());
            break;
        default:
            break;
    }
}

bool MobaSkill::IsSkillCostType(SkillCostType type) const {
    return m_SkillData.GetResSkillCost(0)->chType() == type ||
           m_SkillData.GetResSkillCost(1)->chType() == type;
}

// --- replacement skills ---

void MobaSkill::OnAddAvatarSkill(MobaSkill* avatarSkill) {
    // Both skills point to each other without owning each other. The replacement is synchronised
    // with this skill's cooldown, so that swapping does not bypass it.
    m_SkillAvatar.avatarMobaSkill = avatarSkill;
    avatarSkill->m_SkillAvatar.parentMobaSkill = this;
    avatarSkill->m_SkillCDData.SyncCdData(*avatarSkill, m_SkillCDData);
}

void MobaSkill::OnRemoveAvatarSkill() {
    // Clearing the link first makes a second call return at the next line.
    MobaSkill* avatar = std::exchange(m_SkillAvatar.avatarMobaSkill, nullptr);
    // The replacement may have been linked to another skill in the meantime; its link and cooldown
    // then belong to that one and are left alone.
    if (!avatar || avatar->m_SkillAvatar.parentMobaSkill != this) return;
    avatar->m_SkillAvatar.parentMobaSkill = nullptr;
    // The cooldown goes back the other way, so casts of the replacement still count after the
    // swap.
    m_SkillCDData.SyncCdData(*this, avatar->m_SkillCDData);
}

// --- attributes ---

int MobaSkill::GetMobaSkillAttrByType(ResSkillAttrType type) const {
    return m_SkillAttr->GetAttr(static_cast<int>(type));
}

void MobaSkill::AttrOpeAdd(ResSkillAttrType type, int value, ATTRADDTYPE addType) {
    m_SkillAttr->AttrOpeAdd(static_cast<int>(type), value, addType);
}

void MobaSkill::AttrOpeMove(ResSkillAttrType type, int value, ATTRADDTYPE addType) {
    m_SkillAttr->AttrOpeMove(static_cast<int>(type), value, addType);
}

void MobaSkill::AttrOpeSet(ResSkillAttrType type, int value, ATTRADDTYPE addType) {
    m_SkillAttr->AttrOpeSet(static_cast<int>(type), value, addType);
}

// --- kinds ---

bool MobaSkill::IsNormalAvatarSkill() const {
    return IsAvatarSkill() && IsNormalSkillType();
}

bool MobaSkill::IsDynamicSkillRollType() const {
    // Normal attacks of this kind take their cooldown from the row instead of from attack speed,
    // see OnUpdateSkillCDTime().
    return m_SkillData.GetSkillSkillBeforeRollType() ==
           SkillBeforeRollType::SKILLBEFOREROLLTYPE_DYNTIME;
}

bool MobaSkill::IsSubType(SkillSubType type) const {
    return m_SkillData.GetSkillSubType() == type;
}

// Lists the values that make up the skill's state. The handle of the ready effect is left out, as
// it belongs to the display.
void MobaSkill::State(StateVisitor& visit) const {
    visit("m_SkillID", GetSkillID());
    visit("m_SkillIndex", m_SkillIndex);
    visit("m_SkillRCastMode", m_SkillData.GetSkillRCastMode());
    visit("m_SkillCDData", m_SkillCDData);
    visit("m_SkillRunStatus", m_SkillRunStatus);
    visit("m_SkillAttr", *m_SkillAttr);
    visit("m_FlagType", m_SkillSwitchData.m_FlagType);
    // The replacement is given by its id, with 0 for none, instead of by its address, which
    // differs between runs.
    visit("avatarMobaSkill", GetAvatarSkill() ? GetAvatarSkill()->GetSkillID() : 0);
    visit("m_EnergySkillData", m_EnergySkillData);
    visit("m_SkillTriggerParam", m_SkillTriggerParam);
    visit("m_SkillLastCastTime", m_SkillLastCastTime);
    visit("m_CastState", m_CastState);
}

void MobaSkillRunStatus::State(StateVisitor& visit) const {
    visit("m_SkillRunStatus", m_SkillRunStatus);
    visit("m_ActiveTime", m_ActiveTime);
    visit("m_CastCnt", m_CastCnt);
    visit("m_CastPRD_N", m_CastPRD_N);
}

void SkillTriggerParam::State(StateVisitor& visit) const {
    visit("inputTargetType", inputTargetType);
    visit("skillCastPos", skillCastPos);
    visit("targetActor", targetActor);
    visit("extParam1", extParam1);
    visit("extParamPos", extParamPos);
}
