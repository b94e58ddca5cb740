/*
 * Applies or undoes a single effect of a buff on the unit that carries it. DoEffect bundles its
 * arguments into a Call and picks the handler by the effect's type; the handler reads its numbers
 * from the row through Param, and IsOn or IsAdd tells it whether to act. AttrOp and
 * ActorSkillAttrOp note what they add in the buff's own record, so that undoing can take back that
 * amount. Many numbers pass through GetEffectValCoef, which may draw from the battle's random
 * numbers, so the number and order of such calls must be the same on every device.
 */
#include "battle/skills/buffs/BuffEffect.h"

#include <algorithm>
#include <iterator>

#include "base/MathUtils.h"
#include "base/RandomMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffEffectCall.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/damage/ActorHealth.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Buffs.h"

int BuffEffectCall::Param(int index) const {
    return effect.GetParams(index);
}

// ADD and RESET both count as applied. With another action, handlers that can be undone take their
// undo path and the others do nothing.
bool BuffEffectCall::IsOn() const {
    return action == BUFFACTION::ACTION_ADD || action == BUFFACTION::ACTION_RESET;
}

bool BuffEffectCall::IsAdd() const {
    return action == BUFFACTION::ACTION_ADD;
}

void BuffEffectCall::SetFlag() const {
    SetFlag(IsOn());
}

void BuffEffectCall::SetFlag(bool flag) const {
    owner->GetBuffMgr()->SetBuffCtrlEffect(kind, flag);
}

namespace {

using enum ResAttrType;
using enum ATTRADDTYPE;
using enum BuffEffectType;

using Call = BuffEffectCall;

// Unlike a nullptr entry in the table, this makes DoEffect return true, although the unit is not
// changed.
void Nothing(const Call&) {}

// The whole effect is the count in the owner's manager. Every application must be matched by one
// undo, or the count stays up.
void FlagOnly(const Call& call) {
    call.SetFlag();
}

// --- attributes ---

/// Slowing and weakening effects are stronger on some victims.
int GetAttrValue(const Call& call) {
    int value = call.Param(2);
    // Only buffs of the UNUSEFUL type are strengthened; the others keep the value of their row.
    if (call.buff->GetBuffType() != BuffPropertyType::BUFFPROPERTYTYPE_UNUSEFUL) return value;
    // The two increases compound. A value of 1000 with a ratio of 2000 becomes 1200, and a move
    // speed ratio of 1000 then makes it 1320. The ratio attribute counts only while the owner has
    // a buff with this effect; NegativeStrength is what sets it.
    if (call.owner->GetBuffMgr()->GetBuffByBuffEffect(BUFFEFFECTTYPE_TRIGSNEGATIVE_EFFECT))
        value += value * GetActorAttr(call.owner, EN_ATTR_NEGATIVE_EFFECT_ADD_RATIO) / 10000;
    // This ratio is read from the owner, who suffers the slow, and not from the giver.
    if (static_cast<ResAttrType>(call.Param(0)) == EN_ATTR_MOVE_SPEED)
        value +=
            value *
            call.owner->GetActorAttrMgr()->GetAttr(
                call.buff->GetSkillDescType(), ResSkillAttrType::EN_SKILLATTR_SKILL_MODERATE_ATTR) /
            10000;
    return value;
}

void AttrOp(const Call& call) {
    const auto attr = static_cast<ResAttrType>(call.Param(0));
    const auto addType = static_cast<ATTRADDTYPE>(call.Param(1));
    BuffAttrRecord& record = call.buff->GetBuffAttrRecord();
    if (call.IsOn()) {
        // The coefficient applies to one layer and the result is then multiplied by the layers:
        // 100 raised to 120 gives 360 with 3 layers.
        const int value = BuffEffect::GetEffectValCoef(call.owner, call.buff, GetAttrValue(call)) *
                          call.buff->GetStackAmount();
        record.AttrRecordAdd(attr, value, addType);
        call.owner->GetActorAttrMgr()->AttrOpeAdd(attr, value, addType);
    } else {
        // Undoing asks the record instead of calculating again, because the layers, the giver's
        // level or the owner's ratios may have changed since the value was added. The amount is
        // read before the record is reduced, as the attribute manager needs the same number.
        const int value = record.GetRecordAttr(attr, addType);
        record.AttrRecordRemove(attr, value, addType);
        call.owner->GetActorAttrMgr()->AttrOpeMove(attr, value, addType);
    }
}

// Works like AttrOp, but for the attribute of one kind of skill. The kind takes the first
// parameter, so the others move up by one and the value is in Param(3).
void ActorSkillAttrOp(const Call& call) {
    const auto kind = static_cast<SkillDescType>(call.Param(0));
    const auto attr = static_cast<ResSkillAttrType>(call.Param(1));
    const auto addType = static_cast<ATTRADDTYPE>(call.Param(2));
    BuffAttrRecord& record = call.buff->GetBuffAttrRecord();
    if (call.IsOn()) {
        const int value = BuffEffect::GetEffectValCoef(call.owner, call.buff, call.Param(3)) *
                          call.buff->GetStackAmount();
        record.AttrRecordAdd(kind, attr, value, addType);
        call.owner->GetActorAttrMgr()->AttrOpeAdd(kind, attr, value, addType);
    } else {
        const int value = record.GetRecordAttr(kind, attr, addType);
        record.AttrRecordRemove(kind, attr, value, addType);
        call.owner->GetActorAttrMgr()->AttrOpeMove(kind, attr, value, addType);
    }
}

/// When undone, removes the value for the current layers, not a recorded one.
void SkillAttrOp(const Call& call) {
    const auto attr = static_cast<ResSkillAttrType>(call.Param(1));
    // The buff's coefficient is not applied here, unlike in ActorSkillAttrOp. A parameter of 50
    // with 3 layers adds 150, and undoing adds -150 as long as there are still 3 layers.
    const int value = call.Param(3) * call.buff->GetStackAmount();
    call.owner->GetActorAttrMgr()->AttrOpeAdd(static_cast<SkillDescType>(call.Param(0)), attr,
                                              call.IsOn() ? value : -value,
                                              static_cast<ATTRADDTYPE>(call.Param(2)));
    // Must follow the change above, both when applied and when undone, so that the skill manager
    // updates its cooldowns from the new value.
    if (attr == ResSkillAttrType::EN_SKILLATTR_SKILL_KILL_COOLDOWN)
        call.owner->GetActorSkillMgr()->OnUpdateSkillCDTime();
}

void ForEverAttrOp(const Call& call) {
    // Nothing is recorded and undoing is ignored, so the gain outlives the buff. A merge must not
    // pass this check, or it would grant the gain again.
    if (!call.IsAdd()) return;
    call.owner->GetActorAttrMgr()->AttrOpeAdd(static_cast<ResAttrType>(call.Param(0)),
                                              call.Param(2) * call.buff->GetStackAmount(),
                                              static_cast<ATTRADDTYPE>(call.Param(1)));
}

void SetAttribute(const Call& call) {
    if (!call.IsOn()) return;
    const auto attr = static_cast<ResAttrType>(call.Param(0));
    call.owner->GetActorAttrMgr()->AttrOpeSet(attr, call.Param(1), ATTRADD_BASE);
    // Clears the other listed parts, including what other effects have put there, so that they no
    // longer alter the base value set above. Additions made later count again.
    for (const auto part : {ATTRADD_UPADD, ATTRADD_BASEMUL, ATTRADD_UPADDMUL, ATTRADD_ALLMUL,
                            ATTRADD_TEAMGROUPBASEADD})
        call.owner->GetActorAttrMgr()->AttrOpeSet(attr, 0, part);
}

void NegativeStrength(const Call& call) {
    // The value is set and not added: a second buff replaces the first one's number, and undoing
    // puts it to 0.
    call.owner->GetActorAttrMgr()->AttrOpeSet(EN_ATTR_NEGATIVE_EFFECT_ADD_RATIO,
                                              call.IsOn() ? call.Param(0) : 0, ATTRADD_BASE);
}

void SubCure(const Call& call) {
    // Added and not set, so several buffs sum up. SetAttr uses the total to scale the health it
    // changes.
    const int value = call.Param(2);
    call.owner->GetActorAttrMgr()->AttrOpeAdd(EN_ATTR_RECOVERYCUB_COE, call.IsOn() ? value : -value,
                                              ATTRADD_BASE);
}

/// Raises the maximum health. When undone, the unit keeps its current share of health.
void AvatarBloodChange(const Call& call) {
    BattleActorAttrMgr* attrs = call.owner->GetActorAttrMgr();
    if (call.IsOn()) return attrs->AttrOpeAdd(EN_ATTR_MAX_HP, call.Param(2), ATTRADD_BASEMUL);
    // Both numbers are read before the maximum drops, as they give the share to keep. With 600 of
    // 1200 health and a new maximum of 1000, the unit ends with 500.
    const int health = GetHP(call.owner);
    const int healthMax = GetHPMax(call.owner);
    attrs->AttrOpeMove(EN_ATTR_MAX_HP, call.Param(2), ATTRADD_BASEMUL);
    // A dead unit must not be revived by the minimum of 1 below, and a maximum of 0 cannot be
    // divided by.
    if (health <= 0 || healthMax <= 0) return;
    // The product is formed in 64 bits, since 50000 times 50000 already exceeds an int.
    const int64_t left = int64_t{health} * GetHPMax(call.owner) / healthMax;
    // Rounding down could reach 0, so a living unit keeps at least 1 health.
    SetHP(call.owner, std::max(static_cast<int>(left), 1));
}

// --- health ---

int GetSource(const BattleActor* owner, int source) {
    const BattleActorAttrMgr* attrs = owner->GetActorAttrMgr();
    // Sources 5 to 7 are the maximum, current and missing MP. Every other number is passed to
    // GetHealthValue.
    switch (source) {
        case 5:
            return attrs->GetMPMax();
        case 6:
            return attrs->GetMP();
        case 7:
            return attrs->GetMPMax() - attrs->GetMP();
        default:
            return GetHealthValue(owner, source);
    }
}

int GetHealthChange(const Call& call) {
    // Calculated before the mode is looked at, so a coefficient that draws a random number draws
    // exactly one per call, even if the mode then yields 0.
    const int value = BuffEffect::GetEffectValCoef(call.owner, call.buff, call.Param(3));
    const int source = GetSource(call.owner, call.Param(1));
    // Mode 1 is a fixed amount, mode 2 a share of the source, and mode 4 a fixed amount plus the
    // share in Param(4), which the coefficient does not touch.
    switch (call.Param(2)) {
        case 1:
            return value;
        case 2:
            return MathUtils::Mul(value, source);
        case 4:
            return value + MathUtils::Mul(call.Param(4), source);
        default:
            return 0;
    }
}

/// Heals, or takes health regardless of any protection from hits.
void SetAttr(const Call& call) {
    if (!call.IsAdd()) return;
    int value = GetHealthChange(call);
    // Checked only after GetHealthChange, so its random draw also happens for rows that name
    // another attribute. Moving the check up would shift all later random numbers.
    if (static_cast<ResAttrType>(call.Param(0)) != EN_ATTR_HP) return;
    value *= call.buff->GetStackAmount();
    if (call.owner->GetBuffMgr()->GetBuffByBuffEffect(BUFFEFFECTTYPE_SUBCURE))
        value += MathUtils::Mul(value, GetActorAttr(call.owner, EN_ATTR_RECOVERYCUB_COE));
    // Measured before the health changes, because the giver's credit below is limited to what was
    // missing. With 300 missing, a heal of 500 credits 300.
    const int lost = GetHPMax(call.owner) - GetHP(call.owner);
    // A heal at full health ends here, without an event or credit; a loss goes on.
    if (value >= 0 && lost == 0) return;
    AddHP(call.owner, value);
    call.owner->OnHPMPAffect(call.giver, EN_ATTR_HP, value);
    if (call.giver && call.giver->IsALive() && value >= 0)
        call.giver->GetActorBlackboard()->AddReHp(0, std::min(lost, value));
}

void DamgeBsorb(const Call& call) {
    BuffEffectDmgAbsorb& shield = call.buff->GetBuffEffectDmgAbsorb();
    call.SetFlag();
    // Undoing drops whatever is left of the shield, together with its damage type.
    if (!call.IsOn()) {
        shield = {};
        return;
    }
    const int value = BuffEffect::GetEffectValCoef(call.owner, call.buff, call.Param(2));
    shield.damageType = static_cast<SkillDmgType>(call.Param(0));
    // The amount is added to what remains, so applying the effect again tops the shield up. Mode 1
    // adds a fixed amount, mode 2 a share of the owner's maximum health.
    if (call.Param(1) == 1) shield.remainDmgAbsorbValue += value;
    if (call.Param(1) == 2)
        shield.remainDmgAbsorbValue += MathUtils::Mul(value, GetHPMax(call.owner));
}

void SoulFetter(const Call& call) {
    call.SetFlag();
    if (!call.IsOn()) return;
    // The numbers stay in the buff after undoing; it is the flag that goes down.
    call.buff->GetBuffOutParam().soulfetter_RangeMax = call.Param(0);
    call.buff->GetBuffOutParam().soulfetter_DmgRatio = call.Param(1);
}

void LightGirlRSkillFriend(const Call& call) {
    call.SetFlag();
    if (call.IsOn()) call.buff->GetBuffOutParam().lightGirlRSkillDmgImm = call.Param(0);
}

using namespace BuffEffects;

/// Indexed by BuffEffectType. Kinds with nullptr do nothing and are not displayed.
constexpr Handler kHandlers[] = {
    nullptr,
    AttrOp,
    SetAttr,
    DamgeBsorb,
    Control,  // SWIM
    Control,  // SILENT
    Control,  // DRAG
    BeatBack,
    Sneer,
    Fear,
    Cyclone,
    FlagOnly,  // PHYIMM
    FlagOnly,  // MGCIMM
    FlagOnly,  // GOD
    DelBuff,
    FlagOnly,  // IMMDELBUFF
    FlagOnly,  // SUPERBODY
    Control,   // XSPACE
    AddAvatarSkill,
    DelAvatarSkill,
    ForEverAttrOp,
    ClearSkillCastCnt,
    AddSkill,
    TrigSkillPhase,
    TrigSkillPhaseSearch,
    SummonedLifeTime,
    SoulFetter,
    NetTrap,
    Stealth,
    Control,   // ANTISTEALTH
    FlagOnly,  // TARGETVISION
    ChangeAvatar,
    PolyMorph,
    Control,   // IMPRISON
    FlagOnly,  // SPELLSHIELD
    Control,   // CHANGEAVATARING
    MindCtr,
    FlagOnly,  // FLASHBEFOREMOVE
    AvatarBloodChange,
    FlagOnly,  // ADDITIONAL_EARNINGS_GOLD
    FlagOnly,  // ADDITIONAL_EARNINGS_EXP
    FlagOnly,  // DIVINESHIELD
    nullptr,   // DMGTOTRANSFER
    LightGirlRSkillFriend,
    FlagOnly,  // LIGHTGIRLENEMY
    nullptr,   // DMGNUMB
    FlagOnly,  // FLIMSYBURYING
    AddBuff,
    ResetBuffLayer,
    FlagOnly,  // ATKCRI
    AddGold,
    Nothing,  // ADDEXP
    SubCure,
    Nothing,   // ADD_GLOBAL_CONSTRUCTRADIO
    Control,   // SEALS
    FlagOnly,  // BEPATROL
    ChangeCrowdSize,
    ReduceTexation,
    FlagOnly,  // SMOKE_SHELL
    FlagOnly,  // REMOVE_BULLETFLLOW
    Nothing,   // ADD_BUILD_CONSTRUCTRADIO
    FlagOnly,  // NOTRETREAT
    CheckBeHeadKill,
    SkillAttrOp,
    ActorSkillAttrOp,
    TrigSkillPhase,  // BLEED
    Control,         // FROZEN
    TrigSkillPhase,  // POISONING
    TrigSkillPhase,  // BURNING
    ShapeChange,
    Nothing,  // SHADER_CHANGE
    SetAttribute,
    AttributEffect,
    TrigPhaseDamage,
    NegativeStrength,
    nullptr,  // PROP_POSITION
    DropAddGold,
    RefreshGoodsCount,
    PropDiscount,
    AddMonsterCount,
    ResetAllSkillCd,
    AttachGem,
};
// Catches a missing or surplus entry when a kind is added, but not two entries in the wrong order.
static_assert(std::size(kHandlers) == static_cast<size_t>(BUFFEFFECTTYPE_MAX));

}  // namespace

bool BuffEffect::DoEffect(BUFFACTION action, BattleActor* owner, BattleActor* giver, Buff* buff,
                          const ResBuffEffectExport& buffEffect) {
    // A negative type turns into a very large unsigned number, so the one comparison below rejects
    // it together with types past the end of the table.
    const auto kind = static_cast<uint32_t>(buffEffect.chType());
    if (kind >= std::size(kHandlers) || !kHandlers[kind]) return false;
    kHandlers[kind]({action, owner, giver, static_cast<BuffEffectType>(kind), buff, buffEffect});
    return true;
}

int BuffEffect::GetHealing(Buff& buff) {
    const ResBuffDescExport& row = buff.GetBuffResData();
    int health = 0;
    for (int slot = 0; slot < row.GetEffectInfo_Length(); ++slot) {
        // This call never reaches a handler; it only gives GetHealthChange its inputs. Its kind is
        // fixed to SETATTR and compared with the row's type below to pick the slots that count.
        // Losses lower the sum: slots of 100 and -30 with 2 layers give 140. Neither the SUBCURE
        // ratio nor the missing health is considered, and a coefficient that draws a random number
        // draws one here too.
        const Call call{BUFFACTION::ACTION_ADD, buff.GetOwner(), buff.GetGiver(),
                        BUFFEFFECTTYPE_SETATTR, &buff,           *row.GetEffectInfo(slot)};
        if (static_cast<BuffEffectType>(call.effect.chType()) == call.kind &&
            static_cast<ResAttrType>(call.Param(0)) == EN_ATTR_HP)
            health += GetHealthChange(call) * buff.GetStackAmount();
    }
    return health;
}

int BuffEffect::GetEffectValCoef(BattleActor* owner, const Buff* buff, int val) {
    const ResBuffDescExport& row = buff->GetBuffResData();
    switch (static_cast<BuffEffectCoefType>(row.chEffectCoefType())) {
        case BuffEffectCoefType::BUFFEFFECTCOEFTYPE_HEROLEVEL: {
            const BattleActor* giver = buff->GetGiver();
            // A buff without a giver counts as given at level 1.
            const int level = giver ? giver->GetLevel() : 1;
            // Divides last, so that small products are not lost early: parameters 50 and 2000 at
            // level 10 add 100 to the value.
            return val + row.GetEffectCoefParam(0) * row.GetEffectCoefParam(1) * level / 10000;
        }
        case BuffEffectCoefType::BUFFEFFECTCOEFTYPE_SKILLADD_RADIO:
            // Unused, but must be drawn on every device, as it changes all later random numbers.
            owner->GetBattle()->GetRandomMger()->RandomInt(0, 10000);
            return val;
        default:
            return val;
    }
}
