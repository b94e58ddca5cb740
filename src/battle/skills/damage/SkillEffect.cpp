/*
 * Carries out one effect of a skill phase: DoEffect picks a handler by the row's effect type,
 * bundles the row, a copy of the input, the output, the caster and the target into one call
 * object, and runs the handler on it. Damage handlers first write the base damage into the call's
 * input and then fetch the battle's calculator, which is handed that input at that moment. Buff,
 * field, skill and energy handlers work directly on the managers of the actor or the battle. The
 * row's extra parameters have no fixed meaning, as each handler reads them in its own way.
 * Handlers that need a target return early without one, and DoEffect still returns true then.
 */
#include "battle/skills/damage/SkillEffect.h"

#include <algorithm>
#include <iterator>

#include "base/MathUtils.h"
#include "base/PooledList.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/damage/DamageTypes.h"
#include "battle/skills/damage/SkillEffectCall.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"

int SkillEffectCall::Param(int index) const {
    return effect.GetExtParam(index);
}

// The battle is reached through the caster, so a call needs a caster even when its handler works
// on the target alone.
Battle* SkillEffectCall::GetBattle() const {
    return caster->GetBattle();
}

// Hands the call's input to the battle's one calculator each time it is called. A handler has to
// set in.skillDmg before this, since a later change to the input is not passed on.
DamageCalculator& SkillEffectCall::GetCalculator() const {
    DamageCalculator& calculator = *GetBattle()->GetDamageCalculator();
    calculator.m_InputParam.OnInit(in);
    return calculator;
}

// The same id goes in as normal and as hero buff, so the actor's kind makes no difference to which
// buff is asked for. No target position is given, so that field keeps its default.
void SkillEffectCall::Attach(BattleActor* actor, BattleActor* giver, int buffID) {
    actor->GetBuffMgr()->AttachBuff({.normalBuffId = buffID, .heroBuffId = buffID, .giver = giver});
}

// Unlike Attach(), this passes the row's two separate ids and the position at which the cast aims,
// with the caster as giver.
void SkillEffectCall::AttachRowBuff(BattleActor* actor) const {
    actor->GetBuffMgr()->AttachBuff({.normalBuffId = effect.iNormalBuffId(),
                                     .heroBuffId = effect.iHeroBuffId(),
                                     .giver = caster,
                                     .skillTargetPos = in.skillTargetPos});
}

namespace {

using Call = SkillEffectCall;
using enum ResAttrType;
using enum BuffPropertyType;
using enum BuffPropertySubType;
using enum LegionType;
using enum SkillEffectDoDamageType;

bool IsOnCastersSide(const Call& call, const BattleActor* actor) {
    return actor->GetLegionType() == call.caster->GetLegionType();
}

// The legions are seen from the caster's team, wherever the center lies, so a search around
// another point still tells the caster's friends from its enemies.
void FindActors(const Call& call, TList<BattleActor*>& list, const LogicVector3& center, int radius,
                TeamLegionType legions) {
    BattleMapUtils::FindMapActorsByCircle(list, call.GetBattle(), center, radius,
                                          static_cast<int>(call.caster->GetTeamType()),
                                          static_cast<int>(legions), true);
}

// --- damage and healing ---

void DoHurt(Call& call) {
    if (!call.target) return;
    call.in.skillDmg = GetActorAttr(call.caster, EN_ATTR_ATK);
    // The bonus is a share of the plain attack and is added once, however many buffs with this
    // effect the target has. Without such a buff the caster's ratio plays no part.
    if (call.target->GetBuffMgr()->IsBuffContainAttachEffect(
            BuffAttachEffectType::BUFFATTACHEFFECTTYPE_REDUCE))
        call.in.skillDmg += MathUtils::Mul(
            call.in.skillDmg, GetActorAttr(call.caster, EN_ATTR_NEGATIVE_EFFECT_ADD_RATIO));
    // Set before the hit and without a look at its result, so it tells that a hit was attempted,
    // not how much it did.
    call.out.bDoDamage = true;
    call.GetCalculator().DoDamage(call.effect, SKILLEFFECTDODAMAGE_DIRECT, call.out);
}

void DoKillHurt(Call& call) {
    if (call.target) call.GetCalculator().DoKillHurtDamage(call.effect, call.out);
}

// The base is a fixed amount from the row plus what the skill's graph passed on, without the
// caster's attack: a row damage of 50 and a flow damage of 120 give 170.
void DoRebHurt(Call& call) {
    if (!call.target) return;
    call.in.skillDmg = call.effect.iDamage() + call.in.skillFlowDmg;
    call.GetCalculator().DoDamage(call.effect, SKILLEFFECTDODAMAGE_REBORT, call.out);
}

/// Hits heroes and buildings harder for each layer of a buff after the first. The parameters are
/// those of the phase's first effect.
void AtkMutiplyDamage(Call& call) {
    if (!call.target) {
        LogUtils::LogError(
            "SkillEffectAtkMutiplyDamageToHero_DoEffect.DoEffect() inParam.target == null!!");
        return;
    }
    call.in.skillDmg = GetActorAttr(call.caster, EN_ATTR_ATK);
    if (call.target->IsHero() || call.target->IsBuilding()) {
        // The parameters come from the first effect even if this one is the second or third of the
        // phase, so changing the first row also changes this hit.
        const ResSkillEffectExport& first = *call.in.skillPhaseDesc->GetSkillEffect(0);
        const Buff* buff =
            call.target->GetBuffMgr()->GetBuffByBuffID(first.GetExtParam(1), call.caster);
        // One layer gives no bonus and four layers count as 3. The lower bound of 0 keeps a buff
        // without layers from reducing the damage.
        if (buff)
            call.in.skillDmg +=
                MathUtils::Mul(std::max(buff->GetStackAmount() - 1, 0), first.GetExtParam(0));
    }
    call.GetCalculator().DoDamage(call.effect, SKILLEFFECTDODAMAGE_DIRECT, call.out);
}

void AtkPlunderGold(Call& call) {
    if (!call.target) return;
    call.in.skillDmg = GetActorAttr(call.caster, EN_ATTR_ATK);
    call.out.bDoDamage = true;
    call.GetCalculator().DoDamage(call.effect, SKILLEFFECTDODAMAGE_DIRECT, call.out);

    // A target without a gold value still takes the hit above; only the payout is skipped.
    const int buildingGold = call.target->GetActorResData()->GetBuildGoldValue();
    if (buildingGold < 1) return;
    const int maxAmount = MathUtils::Mul(buildingGold, call.Param(0));
    // Has to follow DoDamage(), because dmgPrecent is an output of the hit. The payout grows with
    // the share of the victim's health that the hit took, and the lower bound pays 1 gold even
    // when the product is 0.
    const int gold = std::max(MathUtils::Mul(call.out.dmgPrecent, maxAmount), 1);
    BattleTeam* team = call.caster->GetBattleTeam();
    // The gold goes to the caster's team and is booked under KILLACTOR whether or not this hit
    // kills. The display event repeats the same amount and reason, so the two have to change
    // together.
    team->AddGold(gold, ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR);
    BattleDisplayUtils::GetActorDispayEvent().OnAddMoney(
        call.caster->GetBattleActorExport(), team->GetTeamType(), gold,
        ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR);
}

void ManaBreak(Call& call) {
    // Units whose maximum mana is below 1 are left out entirely and take no damage from this
    // effect either.
    if (!call.target || call.target->GetActorAttrMgr()->GetMPMax() < 1) return;
    // Heroes and other units have separate limits, in parameters 0 and 1.
    const int maxAmount = call.Param(call.target->IsHero() ? 0 : 1);
    // No more can be burned than is there: with 30 mana left and a limit of 50, burned is 30. With
    // no mana left the calculator is not called.
    const int burned = std::min(call.target->GetActorAttrMgr()->GetMP(), maxAmount);
    if (burned >= 1)
        call.GetCalculator().DoManaBreakDamage(call.effect, burned, call.Param(2), call.out);
}

void RevertHP(Call& call) {
    if (call.target) call.GetCalculator().DoSkillReHpDamage(call.in.skillDataCopy, call.effect);
}

void ExorcismSuckHP(Call& call) {
    if (!call.target || GetHPMax(call.target) < 1) return;
    const BattleActorBlackboard* records = call.target->GetActorBlackboard();
    // The count is the divisor below, so the check for less than 1 also prevents a division by
    // zero.
    const int64_t number = records->GetExorcismTotalNum();
    if (number < 1) return;
    // Heals by a share, in 1/10000, of the average recorded amount. A total of 3000 over 4 records
    // with parameter 5000 gives 5000 * 3000 / 40000 = 375. Multiplying first, in 64 bits, avoids
    // both overflow and the loss of a rounded average.
    const auto heal = static_cast<int>(int64_t{call.Param(0)} * records->GetExorcismTotalDps() /
                                       (number * 10000));
    if (heal < 1) return;
    AddHP(call.target, heal);
    // The target is the one healed; the caster is only named as the source of the change.
    call.target->OnHPMPAffect(call.caster, EN_ATTR_HP, heal);
}

// --- buffs ---

int CountFriendsInRegion(const Call& call) {
    const int resID = call.Param(2);
    // Held in 64 bits because the range is squared below: 50000 squared is 2500000000, which no
    // longer fits an int.
    const int64_t range = call.Param(4);
    PooledList<BattleActor*> friends;
    for (const auto type :
         {BattleActorType::HERO, BattleActorType::DOGFACE, BattleActorType::MINER})
        call.caster->GetBattleLegion()->GetAllTeamMembers(*friends, type);
    int count = 0;
    for (const BattleActor* actor : *friends) {
        // Without a unit id everyone but the caster counts. With an id the caster is not excluded,
        // so it counts itself if it is in the list and has that id.
        const bool matches = resID < 1 ? actor != call.caster : actor->GetResID() == resID;
        // Adds 1 for a living match at or within the range. The distance is only worked out for
        // units that pass the first two tests.
        count += matches && actor->IsALive() &&
                 BattleUtils::GetBattleActorDistanceSq(actor, call.caster) <= range * range;
    }
    return count;
}

/// Returns how many times to attach the buff; 0 for not at all.
int CountLayers(const Call& call) {
    using enum SkillEffectAddBuffCondType;
    // The layer cases multiply in 64 bits and divide by 10000 last, rounding down: a ratio of 5000
    // gives 1 layer for 3 hits and none for a single hit.
    const int64_t ratio = call.Param(2);
    switch (static_cast<SkillEffectAddBuffCondType>(call.Param(1))) {
        case SKILLEFFECTADDBUFFCOND_SKILLENGRGYCNT:
            // Here parameter 2 is a threshold, not a ratio. Too little energy means no buff, and
            // enough energy leads to the plain count at the end; the energy is not spent.
            if (call.caster->GetActorBlackboard()->GetSkillEnergy() < call.Param(2)) return 0;
            break;
        case SKILLEFFECTADDBUFFCOND_HITTARGETCNTBUFFLAYER:
            return static_cast<int>(ratio * call.in.effectTargetCnt / 10000);
        case SKILLEFFECTADDBUFFCOND_GIVERLEVELBUFFLAYER:
            return static_cast<int>(ratio * call.caster->GetLevel() / 10000);
        case SKILLEFFECTADDBUFFCOND_REGIONFREINDACTORCNTBUFFLAYER:
            return static_cast<int>(int64_t{call.Param(3)} * CountFriendsInRegion(call) / 10000);
    }
    // Also reached by condition types without a case. A parameter of 0 or less still means one
    // layer, unlike the ratio cases, which can return 0.
    return std::max(call.Param(0), 1);
}

void AddBuff(Call& call) {
    if (!call.target) {
        LogUtils::LogError("SkillEffectAddBuff.DoEffect() inParam.target == null!!");
        return;
    }
    // Immunity to ground damage also keeps off the buffs of a ground damage phase, not just its
    // hits.
    if (call.in.skillPhaseDesc->GetIsGroundDamage() == 1 &&
        GetActorAttr(call.target, EN_ATTR_IMM_GROUND_DAMAGE) > 0)
        return;
    const int layers = CountLayers(call);
    const bool isForHeroes = ActorBuffMgr::UsesHeroBuffs(call.target);
    // An id below 1 means that the row has no buff for this kind of target, so a row can affect
    // heroes only or other units only.
    if ((isForHeroes ? call.effect.iHeroBuffId() : call.effect.iNormalBuffId()) < 1) return;
    // Each layer is attached by a call of its own, so stacking is left to the buff manager. A
    // count of 0 attaches nothing.
    for (int i = 0; i < layers; ++i) call.AttachRowBuff(call.target);
}

void DelBuff(Call& call) {
    if (call.target) call.target->GetBuffMgr()->RemoveBuffByGroupId(call.Param(0));
}

void ChangeBuffLayer(Call& call) {
    if (!call.target) {
        LogUtils::LogError(
            "SkillEffectChangeBuffLayer_DoEffect.DoEffect() inParam.target == null!!");
        return;
    }
    Buff* buff = call.target->GetBuffMgr()->GetBuffByGroupID(call.Param(0), call.target);
    if (!buff) return;
    const int layers = buff->GetStackAmount();
    // Mode 1 adds a fixed number and mode 2 a share of the present layers; a negative value takes
    // layers away. With 4 layers, mode 1 and -3, the new count is 1. Another mode passes on the
    // present count.
    int change = 0;
    if (call.Param(1) == 1) change = call.Param(2);
    if (call.Param(1) == 2) change = MathUtils::Mul(call.Param(2), layers);
    buff->ChangeBuffLayer(layers + change);
}

/// Replaces a buff by its next level, which has the next id.
void UpdateBuff(Call& call) {
    ActorBuffMgr* buffs = call.caster->GetBuffMgr();
    const Buff* buff = buffs->GetBuffByGroupID(call.Param(0));
    // Covers two cases at once: there is no such buff, or its giver is gone. Either way the old
    // buff stays as it is.
    BattleActor* giver = buff ? buff->GetGiver() : nullptr;
    if (!giver) return;
    // Layers and id are copied out now, since the buff must not be read after its removal below.
    const int layers = buff->GetStackAmount();
    const int buffID = buff->GetBuffID();
    // Checked before the removal, so that a buff at its last level stays instead of vanishing.
    if (!BattleRowOf<ResBuffDescExport>(buffID + 1)) return;
    buffs->RemoveBuffByBuffID(buffID);
    // Restores the layer count under the new id and keeps the original giver, who need not be the
    // caster. Three layers of buff 1001 become three calls for buff 1002.
    for (int i = 0; i < layers; ++i)
        buffs->AttachBuff({.normalBuffId = buffID + 1,
                           .heroBuffId = buffID + 1,
                           .giver = giver,
                           .skillTargetPos = call.in.skillTargetPos});
}

// The result is used as a number of dispelled buffs, which DevourMagic() adds up. By default no
// particular side is spared and no subtype is asked for.
int Dispel(BattleActor* actor, BuffPropertyType type, LegionType spared = LEGION_MAX,
           BuffPropertySubType subType = BUFFPROPERTYSUBTYPE_DEFAULT) {
    return actor->GetBuffMgr()->DispelAllBuffByType(type, nullptr, spared, subType);
}

/// Damages a dispelled enemy summon. `mode`: 1 by `value`, 2 by that share of its maximum health.
/// Returns false when the unit is no enemy summon that can be dispelled.
bool HurtSummoned(Call& call, BattleActor* summoned, int mode, int value) {
    if (IsOnCastersSide(call, summoned) || !summoned->IsSummoned() ||
        !summoned->IsSummonCanbeDispel())
        return false;
    // An unknown mode or a value that is not positive leaves 0 and does no damage, but the
    // function still returns true, so DevourMagic() counts the summon.
    int damage = 0;
    if (mode == 1) damage = value;
    if (mode == 2) damage = MathUtils::Mul(value, GetHPMax(summoned));
    if (damage > 0)
        call.GetCalculator().DoSummonedDamage(call.in.skillDataCopy, damage, call.caster, summoned,
                                              call.out);
    return true;
}

/// Removes all buffs or, for type LEGION, harmful ones from friends, and useful ones and mind
/// control from enemies.
void DispelBuffs(Call& call) {
    using enum SkillEffectDispelType;
    if (!call.target) return;
    const auto dispelType = static_cast<SkillEffectDispelType>(call.Param(2));
    const LegionType side = call.caster->GetLegionType();
    // This type does not look at sides: friend and enemy alike lose buffs of the three property
    // types, with no legion spared.
    if (dispelType == SKILLEFFECTDISPELTYPE_ALL) {
        for (const auto type :
             {BUFFPROPERTYTYPE_UNUSEFUL, BUFFPROPERTYTYPE_HARMFUL, BUFFPROPERTYTYPE_USEFUL})
            Dispel(call.target, type);
    } else if (dispelType == SKILLEFFECTDISPELTYPE_LEGION && IsOnCastersSide(call, call.target)) {
        Dispel(call.target, BUFFPROPERTYTYPE_UNUSEFUL);
        // Only the LEGION branches pass the caster's side as the one to spare, and only for
        // harmful buffs.
        Dispel(call.target, BUFFPROPERTYTYPE_HARMFUL, side);
    } else if (dispelType == SKILLEFFECTDISPELTYPE_LEGION) {
        Dispel(call.target, BUFFPROPERTYTYPE_USEFUL);
        Dispel(call.target, BUFFPROPERTYTYPE_HARMFUL, side, BUFFPROPERTYSUBTYPE_MINDCONTROL);
    }
    // Runs for each dispel type, even one that removed no buffs. Friends and units that are not
    // summoned are turned away inside.
    HurtSummoned(call, call.target, call.Param(0), call.Param(1));
}

void DevourMagic(Call& call) {
    PooledList<BattleActor*> actors;
    // Searches around the point at which the cast aims, so this effect works without a target.
    FindActors(call, *actors, call.in.skillTargetPos, call.in.skillPhaseDesc->GetAreaParam(0),
               TeamLegionType::LEGION_ALLL);
    int count = 0;
    for (BattleActor* actor : *actors) {
        if (!actor->IsALive() || actor->IsGod() || actor->IsMagicImm()) continue;
        if (IsOnCastersSide(call, actor)) {
            count += Dispel(actor, BUFFPROPERTYTYPE_UNUSEFUL);
            count += Dispel(actor, BUFFPROPERTYTYPE_HARMFUL);
        } else {
            count += Dispel(actor, BUFFPROPERTYTYPE_USEFUL);
            // The bool adds 1 for each enemy summon that can be dispelled, on top of the buffs
            // taken from it.
            count += HurtSummoned(call, actor, call.Param(2), call.Param(3));
        }
    }
    // One call for the whole area after the loop: three buffs and one summon with parameter 0 at
    // 50 pass on 200. With nothing dispelled, 0 is passed on.
    call.GetCalculator().DoSkillDevourMagicHp(call.in.skillDataCopy, call.Param(0) * count);
}

/// Moves a harmful buff from a friend to a nearby enemy, or a useful one the other way.
void SpellSteal(Call& call) {
    if (!call.target) return;
    const bool isFriend = IsOnCastersSide(call, call.target);
    const Buff* stolen = nullptr;
    for (const Buff* buff : call.target->GetBuffMgr()->GetBuffList()) {
        const BuffPropertyType type = buff->GetBuffType();
        const bool matches =
            isFriend ? type == BUFFPROPERTYTYPE_UNUSEFUL || type == BUFFPROPERTYTYPE_HARMFUL
                     : type == BUFFPROPERTYTYPE_USEFUL;
        // Only buffs that still run and whose row permits stealing qualify. The first one in list
        // order is taken, and the others stay.
        if (buff->IsBuffEnd() || !matches || buff->GetBuffResData().chSpellSteal() <= 0) continue;
        stolen = buff;
        break;
    }
    if (!stolen) return;
    // Copied before the removal, as the stolen buff must not be used afterwards. The caster
    // becomes the giver, and the old target position is dropped because it belonged to the earlier
    // cast.
    BuffInParam param = stolen->GetBuffInParam();
    param.giver = call.caster;
    param.skillTargetPos = {};
    param.dura = -1;

    PooledList<BattleActor*> nearby;
    // The new holder is sought around the caster within the skill's attack distance, not around
    // the target.
    FindActors(call, *nearby, call.caster->GetPosition(), call.in.skillDataCopy->attackDistance,
               isFriend ? TeamLegionType::LEGION_ENEMY : TeamLegionType::LEGION_FRIEND);
    // Done before a receiver is chosen, so the target loses the buff even if nobody suitable is
    // nearby.
    call.target->GetBuffMgr()->RemoveBuffByGroupId(stolen->GetBuffGroupID());
    for (BattleActor* actor : *nearby) {
        // The first living unit that is not a building gets the buff, and the return below keeps
        // it from being handed out twice.
        if (actor->IsBuilding() || !actor->IsALive()) continue;
        actor->GetBuffMgr()->AttachBuff(param);
        return;
    }
}

// --- fields ---

void AddField(const Call& call, int fieldID) {
    // The field is placed where this hit lands, not where the cast aims, and the target may be
    // null.
    if (SkillMgr* skills = call.GetBattle()->GetSkillMgr())
        skills->CreateSkillField(call.GetBattle(), call.caster, call.in.skillDataCopy, fieldID,
                                 call.in.hitTargetPos, call.target, -1);
}

void RemoveField(const Call& call) {
    // A group id below 1 means that there is nothing to stop, so RemoveAndCallField() can also be
    // used just to add a field.
    if (call.Param(0) >= 1)
        call.GetBattle()->GetSkillMgr()->StopSkillFieldByGroupID(call.caster, call.Param(0));
}

void AddSkillField(Call& call) {
    AddField(call, call.Param(0));
}

void RemoveSkillField(Call& call) {
    RemoveField(call);
}

void RemoveAndCallField(Call& call) {
    // The old field goes first; in the other order, a new field of the same group would be stopped
    // along with it. The new field's id is in parameter 1 here, as parameter 0 holds the group.
    RemoveField(call);
    AddField(call, call.Param(1));
}

// --- skills and energy ---

void ChangeSkillEnergy(Call& call) {
    if (!call.target) return;
    BattleActorBlackboard* records = call.target->GetActorBlackboard();
    // Mode 1 adds a fixed amount and mode 2 a share of the present energy, so mode 2 changes
    // nothing at zero energy. This works on the target, whereas the energy condition of AddBuff()
    // reads the caster's.
    if (call.Param(0) == 1) records->AddSkillEnergy(call.Param(1));
    if (call.Param(0) == 2)
        records->AddSkillEnergy(MathUtils::Mul(call.Param(1), records->GetSkillEnergy()));
}

void StopSkill(Call& call) {
    if (MobaSkill* skill = call.caster->GetSkillByGroupID(call.Param(0)))
        skill->StopSkill();
    else
        LogUtils::LogError("SkillEffectStopSkill_DoEffectnotfindskill,groupID:{0}", call.Param(0));
}

/// Shifts the start of a cooldown, or starts one first. A positive shift makes it longer.
void OpCastSkillCD(Call& call) {
    using enum SkillEffectSkillCdOpType;
    MobaSkill* skill = call.caster->GetSkillByGroupID(call.Param(1));
    if (!skill) {
        LogUtils::LogError("SkillEffectOpCastSkillCD_DoEffectnotfindskill,groupID:{0}",
                           call.Param(1));
        return;
    }
    SkillCDData& cooldown = skill->GetSkillCDData();
    const int now = call.GetBattle()->GetBattleAccuTime();
    const auto operation = static_cast<SkillEffectSkillCdOpType>(call.Param(0));
    if (operation == RESETSKILLCD) return cooldown.OnChangeCd(now);
    // Acts only on a skill that is ready: it starts the cooldown first, so that the shift below
    // applies to the new start time. A cooldown already running is left alone.
    if (operation == INSKILLCD) {
        if (cooldown.IsCDing()) return;
        cooldown.OnChangeCd(now);
    } else if (operation != SKILLCD || !cooldown.IsCDing()) {
        return;
    }
    // Moving the start moves the end with it: a start of 10000 shifted by -2000 becomes 8000, so
    // the skill is ready 2000 earlier. Mode 2 takes its share from the full cooldown, not from
    // what is left of it.
    if (call.Param(2) == 1) cooldown.skillCDStartTime += call.Param(3);
    if (call.Param(2) == 2)
        cooldown.skillCDStartTime += MathUtils::Mul(call.Param(3), cooldown.onceSkillCD);
}

void ChangeSkillEnergyPoint(Call& call) {
    if (!call.target) return;
    MobaSkill* skill = call.caster->GetSkillByGroupID(call.Param(0));
    // A locked skill keeps its points as they are.
    if (!skill || skill->GetSkillRunStatus() == SkillRunStatus::LOCK) return;
    EnergySkillData& energy = skill->GetEnergySkillData();
    // Has to be read before the points change, as it decides below whether the cooldown is
    // started.
    const bool wasFull = energy.energyPoint == energy.maxEnergy;
    // Points stay between 0 and the maximum: 2 of 3 plus 2 gives 3. The inner max() is needed
    // because std::clamp requires an upper bound that is not below the lower one.
    energy.energyPoint =
        std::clamp(energy.energyPoint + call.Param(1), 0, std::max(0, energy.maxEnergy));
    if (wasFull) energy.OnStartCD(call.GetBattle()->GetBattleAccuTime());
}

// --- other effects ---

void SpyFowPosition(Call& call) {
    BattleDisplayUtils::GetBattleDispayEvent().OnSkillEffectMapSpyMode(
        call.caster->GetBattleActorExport(), call.in.skillTargetPos, call.Param(0), call.Param(1));
}

void Suicide(Call& call) {
    call.caster->OnSuicide(nullptr, true);
}

void ActorMoveTypeChange(Call& call) {
    using enum ResActorMoveType;
    // Read once, so the second test cannot see the new type and switch it straight back. Running
    // the effect twice restores the first type.
    const ResActorMoveType type = call.caster->GetActorMoveType();
    if (type == ACTORMOVETYPE_GROUND)
        call.caster->ChangeActorMoveType(ACTORMOVETYPE_AIR);
    else if (type == ACTORMOVETYPE_AIR)
        call.caster->ChangeActorMoveType(ACTORMOVETYPE_GROUND);
    else
        LogUtils::LogError("SkillEffectActorMoveTypeChange_DoEffectnotfindactorMoveType:{0}",
                           static_cast<int>(type));
}

void ActorWeaponTypeChange(Call& call) {
    using enum ResWeaponType;
    const ResWeaponType type = call.caster->GetWeaponType();
    if (type == RESWEAPONTYPE_DISTANCE)
        call.caster->ChangeActortWeaponType(RESWEAPONTYPE_LONGDISTANCE);
    else if (type == RESWEAPONTYPE_LONGDISTANCE)
        call.caster->ChangeActortWeaponType(RESWEAPONTYPE_DISTANCE);
    else
        LogUtils::LogError("SkillEffectActorWeaponTypeChange_DoEffectnotfindweaponType:{0}",
                           static_cast<int>(type));
}

// Records the target's present position on the target itself, where RebackXPosMark() reads it to
// move the same unit back.
void XPosMark(Call& call) {
    if (call.target)
        call.target->GetActorBlackboard()->AddXPoMarksRecord(call.target->GetPosition());
}

void RebackXPosMark(Call& call) {
    if (call.target)
        call.target->SetPosition(call.target->GetActorBlackboard()->GetXPoMarksRecord(),
                                 BattleActorPosChangeReason::BLINK);
}

void SolarEclipse(Call& call) {
    call.GetBattle()->GetBattleNightDayMgr()->SetSalarEclipseTrigger(
        true, call.Param(0), call.GetBattle()->GetBattleAccuTime());
}

// Takes the slots of types that need no action. DoEffect() returns true for them, but false for
// the null entry at index 0.
void Nothing(Call&) {}

using namespace SkillEffects;

/// Indexed by SkillEffectType.
constexpr void (*kHandlers[])(Call&) = {
    nullptr,
    AddBuff,
    DelBuff,
    ChangeBuffLayer,
    DoHurt,
    DoKillHurt,
    AddSkillField,
    RemoveSkillField,
    Summoned,
    DoRebHurt,
    DispelBuffs,
    RevertHP,
    OpDeadBody,
    ChangeSkillEnergy,
    StopSkill,
    SpawnDeadBody,
    OpCastSkillCD,
    SummonLifeTime,
    SpyFowPosition,
    Suicide,
    ActorMoveTypeChange,
    ActorWeaponTypeChange,
    Clone,
    ChangeSkillEnergyPoint,
    UDSpawnDeadBody,
    ManaBreak,
    SpellSteal,
    Tp,
    AtkPlunderGold,
    DevourMagic,
    ExorcismSuckHP,
    Charm,
    XPosMark,
    RebackXPosMark,
    Nothing,
    NETreeStandBy,
    AtkMutiplyDamage,
    Nothing,
    RemoveAndCallField,
    UpdateBuff,
    SolarEclipse,
    Nothing,
};
// Checks the number of entries, not their order. A new type needs its handler at the index of its
// enum value, as two swapped entries would still compile.
static_assert(std::size(kHandlers) == static_cast<size_t>(SkillEffectType::SET_MAX));

}  // namespace

bool SkillEffect::DoEffect(const ResSkillEffectExport& resEffect, const SkillEffectInParam& inParam,
                           SkillEffectOutParam& outParam) {
    // The unsigned cast lets one comparison reject values on both sides: -1 becomes 4294967295 and
    // fails the range test.
    const auto type = static_cast<uint32_t>(resEffect.chEffectType());
    if (type >= std::size(kHandlers) || !kHandlers[type]) return false;
    Call call{resEffect, inParam, outParam, inParam.castActor, inParam.targetActor};
    kHandlers[type](call);
    return true;
}
