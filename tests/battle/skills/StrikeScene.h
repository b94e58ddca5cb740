/*
 * Applies single phases and buffs directly to units, so that tests can check numbers without
 * graphs or casts. SetUp() gives the lamp fixed attack values on top of the units of CastScene.
 * BuffRow() and Event() build table rows, which must be written before SetUp() starts the battle
 * that uses them. Strike() and Attach() then put phases and buffs to work by their IDs, and the
 * small getters read the result.
 */
#pragma once

#include <initializer_list>

#include "battle/core/BattlePhases.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Buffs.h"

/// The units of a CastScene. The lamp has an attack of 100 and strikes without a graph. Hits are
/// only critical if the test wants them to be.
struct StrikeScene : CastScene {
    void SetUp() override {
        CastScene::SetUp();
        // CastScene::SetUp() creates a new lamp each time, so its values have to be set again
        // after it.
        Set(*lamp, ResAttrType::EN_ATTR_ATK, 100);
        Set(*lamp, ResAttrType::EN_ATTR_CRI_RATE, 0);
        Set(*lamp, ResAttrType::EN_ATTR_CRI_DAM_RATE, 10000);
    }
    static void Set(BattleActor& actor, ResAttrType attr, int value) {
        BattleActorAttrMgr& attrs = AttrsOf(actor);
        // Adds the difference to the current total, so other shares of the attribute are taken
        // into account: from 130 to 100, the base changes by -30.
        attrs.AttrOpeAdd(attr, value - attrs.GetAttr(attr), ATTRADDTYPE::ATTRADD_BASE);
    }
    static int Get(const BattleActor& actor, ResAttrType attr) {
        return AttrsOf(actor).GetAttr(attr);
    }
    static int Health(const BattleActor& actor) { return Get(actor, ResAttrType::EN_ATTR_HP); }
    static void SetHealth(BattleActor& actor, int value) {
        // The maximum comes first, so that raised health is never above it in between.
        Set(actor, ResAttrType::EN_ATTR_MAX_HP, value);
        Set(actor, ResAttrType::EN_ATTR_HP, value);
    }

    /// Applies a phase to one unit, as a cast of `skill` would or, without a skill, as a buff
    /// would.
    SkillEffectOutParam Strike(BattleActor& attacker, BattleActor& target, int phaseID,
                               const MobaSkill* skill = nullptr,
                               SkillEffectInParam input = {}) const {
        // Static because the input only holds a pointer to it. All strikes without a skill share
        // this one empty copy.
        static const SkillDataCopy kNoSkill;
        // These four fields are always overwritten; everything else in `input` stays as the caller
        // set it.
        input.skillPhaseDesc = BattleRowOf<ResSkillPhaseDescExport>(phaseID);
        input.castActor = &attacker;
        input.targetActor = &target;
        input.skillDataCopy = skill ? skill->GetSkillDataCopy() : &kNoSkill;
        SkillEffectOutParam output;
        // Takes effect at once, without a step, so the caller can read health and output right
        // away.
        battle->GetSkillMgr()->GetSkillDamagePhaseMgr()->DoEffect(input, output);
        return output;
    }

    /// An endless buff that triggers once, and gains a layer when its giver attaches it again.
    static ResBuffDescExport BuffRow(int id, BuffEffectType effect,
                                     std::initializer_list<int> params = {}) {
        ResBuffDescExport row;
        row.m_iBuffID = id;
        // Each buff is a group of its own, so different test buffs don't count as variants of one
        // another.
        row.m_iGroupID = id;
        row.m_iContinueTime = -1;
        row.m_iStackAmount = 99;
        row.m_iDoAmount = 1;
        row.m_chMergeType = static_cast<int8_t>(BuffMergeType::BUFFERMERGRES_CASTERSTACK);
        row.m_EffectInfos[0].m_chType = static_cast<int8_t>(effect);
        int i = 0;
        // Parameters that aren't given keep their defaults. The list must not be longer than
        // m_Params.
        for (const int param : params) row.m_EffectInfos[0].m_Params[i++] = param;
        return row;
    }
    static ResBuffEventExport Event(BuffEventTrigType when, BuffEventType what,
                                    std::initializer_list<int> params = {}) {
        ResBuffEventExport row;
        row.m_chTrigType = static_cast<int8_t>(when);
        row.m_chType = static_cast<int8_t>(what);
        int i = 0;
        for (const int param : params) row.m_Param[i++] = param;
        return row;
    }
    static bool Attach(BattleActor& to, int buffID, BattleActor& from, int dura = -1) {
        // The same ID is passed for normal units and heroes, so a test needn't care which of them
        // it attaches the buff to.
        return BuffsOf(to).AttachBuff(
            {.normalBuffId = buffID, .heroBuffId = buffID, .giver = &from, .dura = dura});
    }
    /// "SWIM " for BUFFEFFECTTYPE_SWIM.
    template <class Type>
    static std::string NameOf(Type value) {
        const std::string_view name = NamesOf(value).NameOf(static_cast<int>(value));
        // Cuts after the first underscore only, so later ones survive, as in
        // "ADDITIONAL_EARNINGS_GOLD ". In a name without one, find() returns npos, npos + 1 wraps
        // to 0, and the whole name is kept.
        return std::string(name.substr(name.find('_') + 1)) + " ";
    }
    static int CountBuffs(const BattleActor& actor) {
        int count = 0;
        // Buffs that have ended can still be in the list, so they are not counted.
        for (const Buff* buff : BuffsOf(actor).GetBuffList()) count += !buff->IsBuffEnd();
        return count;
    }
};
