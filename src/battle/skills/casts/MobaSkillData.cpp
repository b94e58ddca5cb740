/*
 * Answers questions about one skill from its table row, which it points to but does not own. Init,
 * Clear and SetSkillRCastMode change the row or the cast mode, and each then calls
 * ReadColumnsOfMode to refresh the cached columns; the other getters go to the row at each call.
 * While there is no row, an empty one takes its place, so the getters need no null check of their
 * own. The cast mode survives Init and Clear, so it may be set before or after the row.
 */
#include "battle/skills/casts/MobaSkillData.h"

#include "engine_core/Parse.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

/// Returns the row, or an empty one in place of null.
const ResSkillDescExport& RowOrEmpty(const ResSkillDescExport* row) {
    if (row) return *row;
    // Static because the result is a reference: a local row would be gone on return. It is built
    // at the first null row and then shared by all objects.
    static const ResSkillDescExport none{};
    return none;
}

}  // namespace

// Keeps only the pointer, so the row has to stay alive until the next Init or Clear. ResetData
// comes here too, so the object may still hold the values of another skill, and each of them is
// overwritten.
void MobaSkillData::Init(const ResSkillDescExport* desc) {
    // Comes first, because ReadColumnsOfMode takes its row from this member.
    m_ResSkillDesc = desc;
    ReadColumnsOfMode();
    m_SkillflowPath = RowOrEmpty(desc).GetDatePath();  // reuses the pooled string's memory
    // Lowers this object's copy and not the table's string: "Skill/Fire_01" is kept as
    // "skill/fire_01".
    engine::Lower(m_SkillflowPath);
}

void MobaSkillData::Clear() {
    // With a null pointer the next call fills the cached columns from the empty row, so none of
    // them still describes the old skill.
    m_ResSkillDesc = nullptr;
    ReadColumnsOfMode();
    m_SkillflowPath.clear();
}

// The cached type, trigger and condition flag depend on the mode. Assigning the member without
// reading them again would leave them on the other mode's columns.
void MobaSkillData::SetSkillRCastMode(SkillRCastMode mode) {
    m_SkillRCastMode = mode;
    ReadColumnsOfMode();
}

// Has to run after every change of the row or the mode. The group ID and the path flag do not
// depend on the mode, but are read here too, so that one call renews all cached values except the
// lowered path.
void MobaSkillData::ReadColumnsOfMode() {
    const auto& row = RowOrEmpty(m_ResSkillDesc);
    m_GroupID = row.iGroupID();
    m_SkillType = static_cast<SkillType>(IsAuto() ? row.chAutoType() : row.chHandlerType());
    m_TrigCastType = static_cast<SkillTrigCastType>(IsAuto() ? row.chAutoTrigCastType()
                                                             : row.chHandlerTrigCastType());
    // The type's zero value means that there is no condition; any other number in the mode's
    // column sets the flag.
    m_HasTrigCastCond = GetTrigCastCondType() != SkillTrigCastCondType{};
    m_HasCDdatePath = !row.GetCDdatePath().empty();
    // Uses the two types assigned above, so it must stay below them. The energy part needs both a
    // maximum and charging by cooldown: with iEnergyMax 3 and SKILL_EPCHARGING_CD the flag is
    // true, with iEnergyMax 0 only the skill type or the trigger can set it.
    m_HasFrames =
        m_SkillType == SkillType::SKILLTYPE_AUTO2 || m_SkillType == SkillType::SKILLTYPE_AUTO3 ||
        m_TrigCastType == SkillTrigCastType::SKILLTRIGTYPE_TIMEDURA ||
        (row.iEnergyMax() > 0 && GetEnergyPointChargingTriggerType() ==
                                     SkillEnergyPointChargingTriggerType::SKILL_EPCHARGING_CD);
}

// Passes on the row's text as written, unlike GetDataPath, which is lowered. A comparison of the
// two paths has to allow for that.
const std::string& MobaSkillData::GetCDdatePath() const {
    return RowOrEmpty(m_ResSkillDesc).GetCDdatePath();
}

// Not cached: the mode is checked at each call.
SkillAIControlType MobaSkillData::GetAIControlType() const {
    const auto& row = RowOrEmpty(m_ResSkillDesc);
    return static_cast<SkillAIControlType>(IsAuto() ? row.chAutoAIControlType()
                                                    : row.chHandlerAIControlType());
}

SkillTrigCastCondType MobaSkillData::GetTrigCastCondType() const {
    const auto& row = RowOrEmpty(m_ResSkillDesc);
    return static_cast<SkillTrigCastCondType>(IsAuto() ? row.chAutoTrigCastCondType()
                                                       : row.chHandlerTrigCastCondType());
}

// Chooses by the same mode as GetTrigCastCondType, so that a condition and its parameters come
// from the same set of columns. The index goes to the row unchanged.
int MobaSkillData::GetTrigCastCondParams(int index) const {
    const auto& row = RowOrEmpty(m_ResSkillDesc);
    return IsAuto() ? row.GetAutoTrigCastCondParams(index)
                    : row.GetHandlerTrigCastCondParams(index);
}

// Only exactly 1 counts, so a 2 in the column gives false here, while the FLAG getters below
// accept any number above 0.
bool MobaSkillData::IsIgnoreMagicImm() const {
    return RowOrEmpty(m_ResSkillDesc).chIsIgnoreMagicImm() == 1;
}

// Each use defines one getter that reads the row at every call. The cast does not check the number
// against the enumerators of Type.
#define VALUE(Type, Name, column)                                      \
    Type MobaSkillData::Name() const {                                 \
        return static_cast<Type>(RowOrEmpty(m_ResSkillDesc).column()); \
    }
// The second argument has to match the declaration in the header and the third the table's column;
// the two can differ, as in GetSkillByPriority, which reads chSkillPriority.
VALUE(int, GetSkillID, iSkillID)
VALUE(int, GetSkillLevel, iLevel)
VALUE(SkillSubType, GetSkillSubType, chSubType)
VALUE(SkillBarType, GetSkillBarType, chSkillBarType)
VALUE(RaceSkillType, GetRaceSkillType, chRaceSkillType)
VALUE(SkillInputOpType, GetSkillInputOpType, chSkillInputOpType)
VALUE(SkillAttackType, GetSkillAttackType, chSkillAttackType)
VALUE(SkillDmgType, GetSkillDamageType, chSkillDamageType)
VALUE(SkillDistanceType, GetDistanceType, chSkillDistanceType)
VALUE(SkillAtkActorType, GetSkillAtkActorType, chSkillAtkActorType)
VALUE(SkillAreaType, GetSkillAreaType, chSkillAreaType)
VALUE(SkillTargetType, GetSkillTargetType, chSkillTargetType)
VALUE(SkillTargetType, GetSkillPtAreaChangeColorTagetType, chSkillPtAreaChangeColorTagetType)
VALUE(SkillPointType, GetSkillPointType, chSkillPointType)
VALUE(SkillPointAreaType, GetSkillPointAreaType, chSkillPointAreaType)
VALUE(int, GetAttackDistance, iAttackDistance)
VALUE(int, GetAttackMinDistance, iAttackDistanceMin)
VALUE(SkillCooldownType, GetCooldownType, chSkillCooldownType)
VALUE(int, GetCooldownCD, iCooldownCD)
VALUE(int, GetInitCDTime, iInitCDTime)
VALUE(SkillCDStartType, GetCDStartType, chCDStartType)
VALUE(int, GetSkillIndenpendentCD, chSkillInDenpendentCD)
VALUE(int, GetIsShowSkillCD, chIsShowSkillCD)
VALUE(int, GetMultiStayTime, iMultiStayTime)
VALUE(int, GetMultiLockTime, iMultiLockTime)
VALUE(SkillEnergyPointChargingTriggerType, GetEnergyPointChargingTriggerType,
      chEnergyChargingTriggerType)
VALUE(SkillEnergyPointChargingDisplayType, GetEnergyPointDisplayType, chEnergyChargingDisplayType)
VALUE(int, GetInitEnergyPoint, chInitEnergyPoint)
VALUE(int, GetEnergyCd, iEnergyCd)
VALUE(int, GetEnergyMax, iEnergyMax)
VALUE(SkillBeforeRollType, GetSkillSkillBeforeRollType, chSkillBeforeRollType)
VALUE(int, GetSkillBeforeRollTime, iSkillBeforeRollTime)
VALUE(int, GetSkillAtkTime, iSkillAtkTime)
VALUE(SkillCtrCastType, GetSkillCtrCastTypeType, chSkillCtrCastType)
VALUE(int, GetSkillChatTime, iSkillChatTime)
VALUE(SkillBeforeRollMoveFaceType, GetSkillBeforeRollMoveFaceType, chSkillBeforeRollMoveFaceType)
VALUE(SkillPassiveBreakType, GetPassiveBeakType, chSkillPassiveBeakType)
VALUE(SkillAutoBreakType, GetAuoBeakType, chSkillAutoBeakType)
VALUE(int, GetAICastMinDistance, iAICastMinDistance)
VALUE(SkillAICastType, GetAICastSkillType, chAICastSkillType)
VALUE(SkillBattleCastType, GetSkillBattleCastType, chSkillBattleCastType)
VALUE(SkillCastMutexType, GetSkillCastMutexType, chCastMutexType)
VALUE(int, GetSkillCastMutexTypeTime, iCastMutexTypeTime)
VALUE(SkillLastTargetCondType, GetLastTargetCondType, chLastTargetCondType)
VALUE(int, GetSkillByPriority, chSkillPriority)
#undef VALUE

#define FLAG(Name, column)                              \
    bool MobaSkillData::Name() const {                  \
        return RowOrEmpty(m_ResSkillDesc).column() > 0; \
    }
FLAG(IsCanCastNotTarget, chIsCanCastNotTarget)
FLAG(GetSkillHasAtkRoll, chHasAtkRoll)
FLAG(GetSkillHasBeakAtkRoll, chHasBeakAtkRoll)
FLAG(HaSkillChat, chHasChat)
FLAG(GetSkillChatCanCmdMove, chSkillChatCanCmdMove)
FLAG(IsCanBeTpBreak, chTpBreakSkill)
#undef FLAG

#define ENTRY(Type, Name, Column)                                           \
    Type MobaSkillData::Name(int index) const {                             \
        return static_cast<Type>(RowOrEmpty(m_ResSkillDesc).Column(index)); \
    }
ENTRY(const ResSkillTargetCullExport*, GetTargetCullExport, GetTargetCull)
ENTRY(const ResSkillTargetFilterExport*, GetSkillTargetFilter, GetTargetFilter)
ENTRY(int, GetSkillPointParam, GetSkillPointAreaParam)
ENTRY(const ResSkillCostExport*, GetResSkillCost, GetSkillCosts)
ENTRY(SkillAttkRollBuffType, GetSkillAttkRollBuffType, GetSkillAttkRollBuffType)
ENTRY(int, GetSkillPhaseID, GetSkillPhaseID)
ENTRY(int, GetPassiveBuffID, GetPassiveBuffID)
#undef ENTRY
