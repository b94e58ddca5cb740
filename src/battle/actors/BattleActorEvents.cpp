/*
 * Passes the stages of a cast, the changes of buffs and attributes and the skill requests on to
 * the AI, the buffs, the skills and the display. A cast starts in OnPreCastSkill and may go
 * through a before roll and a chant; each stage updates the AI first, and the later checks read
 * the stage back from there. The two OnBreakCastSkill overloads decide whether a hit or an action
 * of the unit itself ends a running cast, by comparing it with the level in the skill's data. The
 * IsCanCast methods judge new casts by the buffs and the same AI stages.
 */
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/Display.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapQuadTreeMgr.h"
#include "battle/protocol/Connection.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Gems.h"

using enum BuffEventTrigType;
using enum BuffEffectTrigType;
using enum SkillTrigCastType;
using enum ResAttrType;

// --- casts ---

void BattleActor::OnPreCastSkill(MobaSkill* mobaSkill, bool hasBeforeRock,
                                 SkillInputCastType castType, BattleActor* target,
                                 int iSkillSeqID) {
    m_AISystem->OnPreCastSkill(mobaSkill, hasBeforeRock, castType, target, iSkillSeqID);
    // The flags overlap rather than exclude each other. An ordered normal skill sets isOrdered and
    // isNormal, while isActive also needs an auto skill, so one that was cast in another way
    // doesn't count as active.
    const bool isOrdered = castType == SkillInputCastType::AUTO;
    const bool isActive = isOrdered && mobaSkill->IsAutoSkill();
    const bool isNormal = mobaSkill->IsNormalSkillType();
    const SkillDataCopy* data = mobaSkill->GetSkillDataCopy();
    ActorBuffMgr& buffs = *m_ActorBuffMgr;
    if (isOrdered) {
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_STEALUNIONS);
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_BMSTEALUNIONS);
    }
    if (isActive) {
        // Nothing has been hit yet, so the events of a cast name the caster itself as the other
        // unit.
        buffs.OnBuffEvent(BUFFEVENTTRIGTYPE_CASTQWERSKILL, {this, data, 0});
        buffs.OnTrigBuffEffect(BUFFTRIGTYPE_CASTSKILL);
    }
    if (isNormal) buffs.OnTrigBuffEffect(BUFFTRIGTYPE_CASTNORMALSKILL);

    BattleActorSkillMgr& skills = m_BattleActorSkillMgr;
    if (isActive) skills.OnEventTrigCastSkill(SKILLTRIGTYPE_CASTAUTOSKILL, {this, data});
    if (isNormal) skills.OnEventTrigCastSkill(SKILLTRIGTYPE_CASTNORMALSKILL, {this, data});
    m_Battle->GetSkillMgr()->OnSkillFieldBeRemoveEvent(
        this, SkillFieldRemoveEventType::SKILLFIELDREMOVEEVENTTYPE_CASTERCASTSKILL);
    m_BattleActorBlackboard->OnAddCastSkillRecord(mobaSkill);
    // Both calls aim at a chant that is still running. An ordered cast with a before roll makes
    // both and so reaches the levels 1, 3, 4, 5 and 6. Neither stops a skill in its before roll,
    // because in that overload only a command can.
    if (hasBeforeRock)
        OnBreakCastSkill(SkillAutoBreakBehaviType::SKILLAUTOBREAKBEHAVITYPE_SKILLBEFOREROLL);
    if (isOrdered)
        OnBreakCastSkill(SkillAutoBreakBehaviType::SKILLAUTOBREAKBEHAVITYPE_AUTOCASTSKILL);
    Display().OnPreCastSkill(GetBattleActorExport(), mobaSkill->GetMobaSkillExport());
}

void BattleActor::OnSkillBerforeAttkRoll(MobaSkill* mobaSkill, int skillSeqID) {
    m_AISystem->OnSkillBerforeAttkRoll(mobaSkill->GetSkillID(), skillSeqID);
    m_ActorBuffMgr->OnBuffEvent(BUFFEVENTTRIGTYPE_SKILLCASTCNT);
    m_ActorBuffMgr->OnTrigBuffEffect(BUFFTRIGTYPE_CASTSKILLROLLEND);
    m_ActorBuffMgr->OnTrigBuffEffect(BUFFTRIGTYPE_CASTSKILLCNT);
    // Exactly one of the two triggers fires, depending on the kind of skill. The buff events above
    // make no such difference.
    m_BattleActorSkillMgr.OnEventTrigCastSkill(mobaSkill->IsAutoSkill()
                                                   ? SKILLTRIGTYPE_CASTQWERSKILLROLLEND
                                                   : SKILLTRIGTYPE_CASTSKILLROLLEND,
                                               {this, mobaSkill->GetSkillDataCopy()});
    Display().OnSkillBerforeAttkRoll(GetBattleActorExport(), mobaSkill->GetMobaSkillExport());
}

void BattleActor::OnSkillAtttackTimeEnd(int skillID, int skillSeqID) {
    m_AISystem->OnSkillAtttackTimeEnd(skillID, skillSeqID);
}

void BattleActor::OnSkillDone(MobaSkill* mobaSkill, int /*skillSeqID*/) {
    Display().OnSkillDone(GetBattleActorExport(), mobaSkill->GetMobaSkillExport());
}

void BattleActor::OnSkillBeBreak(MobaSkill* mobaSkill, bool bBerforeAttkRoll, int skillSeqID) {
    m_AISystem->OnSkillBeBreak(mobaSkill, bBerforeAttkRoll, skillSeqID);
    Display().OnSkillBeBreak(GetBattleActorExport(), mobaSkill->GetMobaSkillExport());
}

void BattleActor::OnSkillChatStart(MobaSkill* mobaSkill, int duraTime) {
    m_AISystem->OnSkillChatStart(mobaSkill);
    Display().OnSkillChat(GetBattleActorExport(), mobaSkill->GetMobaSkillExport(), duraTime, true);
}

void BattleActor::OnSkillChatEnd(MobaSkill* mobaSkill, bool bBreak) {
    m_AISystem->OnSkillChatEnd(mobaSkill, bBreak);
    // A switch skill whose chant is broken is set to closed. After a chant that ends normally the
    // flag stays as it was.
    if (bBreak && mobaSkill->IsSwitchSkill())
        mobaSkill->GetSkillSwitchData().m_FlagType = SwitchFlagType::CLOSE;
    Display().OnSkillChat(GetBattleActorExport(), mobaSkill->GetMobaSkillExport(), 0, false);
}

// --- interrupted casts ---

void BattleActor::OnBreakCastSkill(SkillPassiveBreakType type) {
    // A skill in its before roll is stopped directly. The types are compared by their order, so a
    // skill gives way to its own threshold and to everything above it; reordering the enumerators
    // would change which hits interrupt. If the AI reports a before roll but has no skill for it,
    // the chant isn't checked either.
    if (m_AISystem->IsSkillBeforeRoll()) {
        MobaSkill* cast = m_AISystem->GetBevOutputCastSkill();
        if (!cast) return;
        if (type >= cast->GetSkillData().GetPassiveBeakType()) cast->StopSkill();
    }
    MobaSkill* chant = m_AISystem->IsSkillChatting() ? m_AISystem->GetBevChatCastSkill() : nullptr;
    // The same threshold applies to a chant, but the skill isn't stopped here. Its flow receives
    // an event and handles the break itself.
    if (chant && type >= chant->GetSkillData().GetPassiveBeakType())
        m_Battle->GetSkillMgr()->OnSendSkillFlowNodeEvent(
            chant, FlowNodeEventType::FLOWNODEEVENT_CHATBREAK);
}

void BattleActor::OnBreakCastSkill(SkillAutoBreakBehaviType type) {
    using enum SkillAutoBreakBehaviType;
    const auto levelOf = [](const MobaSkill* skill) {
        return static_cast<int>(skill->GetSkillData().GetAuoBeakType());
    };
    if (m_AISystem->IsSkillBeforeRoll()) {
        MobaSkill* cast = m_AISystem->GetBevOutputCastSkill();
        if (!cast) return;
        // In the before roll only a direct command interrupts, and only a skill of level 7, the
        // same level that a command breaks in the table below. Any other action leaves the before
        // roll alone.
        if (type == SKILLAUTOBREAKBEHAVITYPE_CMD && levelOf(cast) == 7) cast->StopSkill();
    }
    MobaSkill* chant = m_AISystem->IsSkillChatting() ? m_AISystem->GetBevChatCastSkill() : nullptr;
    if (!chant) return;
    /// A bit for each level of chants that this action breaks.
    const auto levels = [type]() -> unsigned {
        // The sets aren't nested, so a higher level doesn't mean that a chant breaks more easily.
        // Level 4, for example, gives way to a before roll, an item, building and moving, but not
        // to an ordered cast or a command. Level 0 is in no set, so no action breaks it here.
        switch (type) {
            case SKILLAUTOBREAKBEHAVITYPE_SKILLBEFOREROLL:
                return 1u << 1 | 1u << 3 | 1u << 4;
            case SKILLAUTOBREAKBEHAVITYPE_AUTOCASTSKILL:
                return 1u << 5 | 1u << 6;
            case SKILLAUTOBREAKBEHAVITYPE_USEITEM:
                return 1u << 2 | 1u << 4 | 1u << 6;
            case SKILLAUTOBREAKBEHAVITYPE_BUILD:
                return 1u << 2 | 1u << 4;
            case SKILLAUTOBREAKBEHAVITYPE_MOVE:
                return 1u << 3 | 1u << 4 | 1u << 6;
            case SKILLAUTOBREAKBEHAVITYPE_CMD:
                return 1u << 7;
            default:
                return 0;
        }
    }();
    // Shifts the bit of the chant's level to the lowest place and tests it. Moving gives 8 + 16 +
    // 64 = 88: for level 4, 88 >> 4 is 5, which is odd, so the chant breaks; for level 5, 88 >> 5
    // is 2, which is even, so it goes on.
    if (levels >> levelOf(chant) & 1)
        m_Battle->GetSkillMgr()->OnSendSkillFlowNodeEvent(
            chant, FlowNodeEventType::FLOWNODEEVENT_CHATBREAK);
}

// --- whether it can cast ---

ErrCodeDefine BattleActor::IsCanCastCmdSkill(MobaSkill* mobaSkill) {
    using enum ErrCodeDefine;
    // A net stops a flying unit from casting at all, and any other unit from casting skills that
    // change its way of moving.
    const bool isNetted = m_ActorBuffMgr->IsInNetTrap();
    const bool changesMove = mobaSkill->GetSkillData().GetTrigCastCondType() ==
                             SkillTrigCastCondType::SKILLTRIGCONDTYPE_CASTMOVETYPECHANGE;
    if (!m_ActorBuffMgr->IsCanCastSkill() || (isNetted && (changesMove || IsFlying())))
        return ERR_BATTLESVR_CASTSKILL_INDEBUFF;
    // A skill may cut into a before roll that is already running if its data allows this. Debuffs
    // are tested first, so their error wins when both apply.
    if (m_AISystem->IsSkillBeforeRoll() && !mobaSkill->GetSkillData().GetSkillHasBeakAtkRoll())
        return ERR_BATTLESVR_CASTSKILL_SKILLBEFOREROLL;
    return ERR_SUCCESS;
}

ErrCodeDefine BattleActor::IsCanCastCmdNormalSkill() {
    using enum ErrCodeDefine;
    if (!m_ActorBuffMgr->IsCanCastNormalSkill()) return ERR_BATTLESVR_CASTSKILL_INDEBUFF;
    // Unlike a commanded skill, a normal attack can never cut into a before roll. This test comes
    // before the net, so a netted flying unit in its before roll gets the before roll error.
    if (m_AISystem->IsSkillBeforeRoll()) return ERR_BATTLESVR_CASTSKILL_SKILLBEFOREROLL;
    return IsFlying() && m_ActorBuffMgr->IsInNetTrap() ? ERR_BATTLESVR_CASTSKILL_INDEBUFF
                                                       : ERR_SUCCESS;
}

bool BattleActor::IsCanCastAISkill() {
    // Stricter than the check for commands: the AI also waits for the after roll and the chant to
    // end, and no skill may cut into the before roll.
    return m_ActorBuffMgr->IsCanCastSkill() && !m_AISystem->IsSkillBeforeRoll() &&
           !m_AISystem->IsSkillAfterRoll() && !m_AISystem->IsSkillChatting();
}

bool BattleActor::IsCanCastAINormalSkill() {
    return m_ActorBuffMgr->IsCanCastNormalSkill() && !m_AISystem->IsSkillBeforeRoll() &&
           !m_AISystem->IsSkillAfterRoll() && !m_AISystem->IsSkillChatting() &&
           !(IsFlying() && m_ActorBuffMgr->IsInNetTrap());
}

bool BattleActor::IsBreakSkill() {
    // A unit that may not cast at all has to break off, whatever orders it has.
    if (!m_ActorBuffMgr->IsCanCastSkill()) return true;
    const ActorAICmdSystem& orders = *m_AISystem->GetActorAICmdSystem();
    if (!orders.HasCurFrameCmd(Bev_Command::BEVCMD_CASTSKILL) &&
        !orders.HasDelayFrameCmd(Bev_Command::BEVCMD_CASTSKILL))
        return false;
    // A waiting order to cast breaks the current skill only if the ordered skill may cut into a
    // before roll. An order without parameters or without a skill counts as no reason to break.
    const CmdCastSkillParam* order = m_AISystem->GetBevCmdCastSkillParam();
    return order && order->mobaSkill && order->mobaSkill->GetSkillData().GetSkillHasBeakAtkRoll();
}

bool BattleActor::IsInDeBuff() const {
    // Riding in a carrier counts as a debuff even for a unit without effects. The first test
    // spares the buff manager the question while m_HasEffect is unset.
    return (m_HasEffect && m_ActorBuffMgr->IsInDeBuff()) || IsInCarrier();
}
bool BattleActor::IsInSoftBuff() const {
    return m_HasEffect && m_ActorBuffMgr->IsInSoftBuff();
}
bool BattleActor::IsGod() const {
    return m_HasEffect && m_ActorBuffMgr->IsGod();
}
bool BattleActor::IsDivineShield() const {
    return m_ActorBuffMgr->IsDivineShield();
}
bool BattleActor::IsPhyImm() const {
    return m_ActorBuffMgr->IsPhyImm();
}
bool BattleActor::IsMagicImm() const {
    return m_ActorBuffMgr->IsMagicImm();
}
bool BattleActor::IsInSneer() const {
    return m_ActorBuffMgr->IsInSneer();
}
bool BattleActor::IsMindCtrl() const {
    return m_ActorBuffMgr->IsMindCtrl();
}
bool BattleActor::IsInNetTrap() const {
    return m_HasEffect && m_ActorBuffMgr->IsInNetTrap();
}

// --- buffs ---

void BattleActor::OnAttachBuff(Buff* buff) {
    m_ActorBuffMgr->OnTrigBuffEffect(BUFFTRIGTYPE_BUFFGROUD);
    Display().OnAttachBuff(GetBattleActorExport(), buff->GetBuffExport());
}
void BattleActor::OnStackBuff(Buff* buff) {
    m_Battle->GetBattleStatisticsMgr()->OnStackBuff(buff);
    Display().OnStackBuff(GetBattleActorExport(), buff->GetBuffExport());
}
void BattleActor::OnReplaceBuff(Buff* buff) {
    Display().OnReplaceBuff(GetBattleActorExport(), buff->GetBuffExport());
}
void BattleActor::OnRemoveBuff(Buff* buff) {
    Display().OnRemoveBuff(GetBattleActorExport(), buff->GetBuffExport());
}
void BattleActor::OnAttachBuffCtrEffect(Buff* buff, BuffEffectType buffType, bool bFlag) {
    Display().OnAttachBuffCtrEffect(GetBattleActorExport(), buff->GetBuffExport(), buffType, bFlag);
}

// --- changed attributes ---

void BattleActor::OnLevelUp() {
    m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_LEVELUP, {});
}

void BattleActor::OnNightDayChanged(NightDayType newDayType) {
    // Nightfall triggers skills only and returns here. The buff events below belong to daybreak,
    // and any other value causes nothing.
    if (newDayType == NightDayType::NIGHTDAYTYPE_NIGHT)
        return m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_Day2NIGHT, {});
    if (newDayType != NightDayType::NIGHTDAYTYPE_DAYTIME) return;
    m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_NIGHT2DAY, {});
    m_ActorBuffMgr->OnBuffEvent(BUFFEVENTTRIGTYPE_CHANGEDAY);
    m_ActorBuffMgr->OnBuffEvent(BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE);
}

void BattleActor::OnCallSummmonActor(BattleActor* summoned) {
    m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_CALLSUMMONED, {summoned});
}
void BattleActor::OnCallSummmonActorDead(BattleActor* summoned) {
    m_BattleActorSkillMgr.OnEventTrigCastSkill(SKILLTRIGTYPE_SUMMONEDDEAD, {summoned});
}

void BattleActor::OnAttrChange(ResAttrType type, ResDataSet dataSet) {
    // The cooldowns depend on these four attributes, so they are worked out again as soon as one
    // of them changes.
    if (type == EN_ATTR_CD_REDUCTION || type == EN_ATTR_ATK_SPEED ||
        type == EN_ATTR_ICE_SKILL_CD_REDUCE || type == EN_ATTR_ELE_SKILL_CD_REDUCE)
        m_BattleActorSkillMgr.OnUpdateSkillCDTime();
    if (type == EN_ATTR_HP) m_ActorBuffMgr->OnBuffEvent(BUFFEVENTTRIGTYPE_ATTRHPCHANGE);
    // The quadtree has to learn of the new radius, or it would go on placing the unit by the old
    // one. A battle without a map has no tree to update.
    if (type == EN_ATTR_COLLIDERRADIUS)
        if (BattleMapMgr* map = m_Battle->GetMapMgr()) map->GetQuadTreeMgr()->OnRadiusChange(this);
    if (type == EN_ATTR_ENEMY_MOVE_SPEED_ADD) {
        // Each change adds the whole value, not the difference.
        const int speed = m_BattleActorAttrMgr->GetAttr(type);
        // Reaches every team of every other legion, while the unit's own legion is left out.
        for (const BattleLegion* legion : m_Battle->GetLegionList())
            if (legion->GetLegionType() != GetLegionType())
                for (BattleTeam* team : legion->GetTeamList()) team->AddMoveSpeed(speed);
    }
    Display().OnAttrChange(GetBattleActorExport(), type, dataSet);
}

void BattleActor::OnSkillAttrChange(ResSkillAttrType type, ResDataSet /*dataSet*/) {
    if (type == ResSkillAttrType::EN_SKILLATTR_SKILL_KILL_COOLDOWN)
        m_BattleActorSkillMgr.OnUpdateSkillCDTime();
}

void BattleActor::OnSkillEnergyChange(int curVal) {
    Display().OnSkillEnergyChange(GetBattleActorExport(), curVal, GetMaxSkillEnergy());
}

// --- skills ---

void BattleActor::AddSkill(int skillID) {
    // An id without a row in the tables is ignored, so neither the display nor the record of when
    // skills were gained hears of it.
    const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
    if (!row) return;
    m_BattleActorSkillMgr.AddSkillByEvent(skillID, static_cast<SkillType>(row->chAutoType()));
    Display().OnAddSkill(GetBattleActorExport(), skillID);
    m_BattleActorBlackboard->AddSkillGetTime(skillID, m_Battle->GetBattleAccuTime());
}

void BattleActor::RemoveSkill(int skillID) {
    // Reads the type from the same row as AddSkill, so the skill is removed under the type it was
    // added with. An unknown id does nothing.
    if (const auto* row = BattleRowOf<ResSkillDescExport>(skillID))
        m_BattleActorSkillMgr.RemoveSkillByEvent(skillID,
                                                 static_cast<SkillType>(row->chAutoType()));
}

void BattleActor::OnSKillLevelUp(int skillID) {
    // The row serves only as a test that the id exists; its contents aren't used.
    if (BattleRowOf<ResSkillDescExport>(skillID)) m_BattleActorSkillMgr.OnSkillLevelUp(skillID);
}

MobaSkill* BattleActor::GetSkillByID(int skillID) {
    return m_BattleActorSkillMgr.GetSkillByID(skillID);
}
MobaSkill* BattleActor::GetSkillByGroupID(int skillGroupID) {
    return m_BattleActorSkillMgr.GetSkillByGroupID(skillGroupID);
}
MobaSkill* BattleActor::GetSkillByIndex(int index) {
    return m_BattleActorSkillMgr.GetSkillByIndex(index);
}
const TList<MobaSkill*>& BattleActor::GetSkillListByGroupID(int skillGroupID) {
    return m_BattleActorSkillMgr.GetSkillListByGroupID(skillGroupID);
}

/// Some callers pass an index instead of a group id.
MobaSkill* BattleActor::FindSkill(int skillGroupID) {
    // The group id comes first. If a number is both a valid group id and an index, the group wins,
    // so a caller with an index can get another skill than the one at that place. The result is
    // null if neither matches.
    MobaSkill* skill = GetSkillByGroupID(skillGroupID);
    return skill ? skill : GetSkillByIndex(skillGroupID);
}

int BattleActor::GetSkillAttr(int skillGroupID, ResSkillAttrType type) {
    const MobaSkill* skill = FindSkill(skillGroupID);
    // A missing skill gives 0, which a caller can't tell from an attribute whose value is 0.
    return skill ? skill->GetMobaSkillAttrByType(type) : 0;
}

SkillDescType BattleActor::GetSkillDescType(int skillGroupID) {
    const MobaSkill* skill = FindSkill(skillGroupID);
    // SKILL_DESCATTRTYPE_MAX stands for a skill that wasn't found, so check for it before using
    // the result as a type.
    return skill ? skill->GetSkillDescType() : SkillDescType::SKILL_DESCATTRTYPE_MAX;
}

int BattleActor::GetSkillDescTypeAttr(SkillDescType descType, ResSkillAttrType type) {
    // Asks the unit's attributes for a whole kind of skill, so unlike GetSkillAttr it needs no
    // skill to be found.
    return m_BattleActorAttrMgr->GetAttr(descType, type);
}
