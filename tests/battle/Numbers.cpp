/*
 * Overwrites chosen columns in the tables of units, skills, skill phases, scenes and battle
 * settings. SetNumbers() runs three setters, which edit different tables, so their order doesn't
 * matter. Each hands TableFiles::Edit() functions that change a row in place. Those for units and
 * skills look up the row's ID in the small tables at the top and leave the listed columns alone
 * when it isn't there, but they set a few columns in every row.
 */
#include "battle/Numbers.h"

#include "codec/TableFiles.h"
#include "tables/Ids.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"

namespace {

using Ids::Skills;
using Ids::Units;
using MobaResDBMeta::BattleCongfigType;
using MobaResDBMeta::SkillEffectType;

// Lengths are in 1/10000 m, times in ms.

constexpr struct {
    int unit, health, attack, speed, radius;
} kUnits[] = {{Units::SeaWall, 3000, 0, 0, 2000},
              {Units::SmallLamp, 200, 70, 0, 2000},
              {Units::Crumb, 200, 20, 9000, 2500},
              {Units::Chip, 100, 10, 9000, 1500}};

constexpr struct {
    int skill, range, cooldown;
} kSkills[] = {{Skills::Spark, 60000, 630},
               {Skills::EmberFan, 60000, 5900},
               {Skills::LampCall, 60000, 1000},
               {Skills::Glint, 90000, 500},
               {Skills::Grind, 5000, 0}};

/// A hit of any skill takes the whole attack.
constexpr int kDamage = 10000;

void SetUnits(TableFiles& rows) {
    rows.Edit<MonsterBaseAttrDescExport>([](MonsterBaseAttrDescExport& row) {
        for (const auto& [unit, health, attack, speed, radius] : kUnits) {
            if (row.m_iResID != unit) continue;
            row.m_iMaxHP = health;
            row.m_iAttack = attack;
            row.m_iMoveBaseSpeed = speed;
            row.m_iColliderRadius = radius;
        }
    });
    rows.Edit<ResMobaMonsterDescExport>([](ResMobaMonsterDescExport& row) {
        // Set in every row, whether or not kUnits lists the unit.
        row.m_iDeadStayTime = 2000;
        if (row.m_iResID == Units::SmallLamp) row.m_iSummonLifeTime = 10000;
        if (row.m_iResID == Units::Crumb) row.m_iEnterBattleDis = 5000;
    });
}

void SetSkills(TableFiles& rows) {
    rows.Edit<ResSkillDescExport>([](ResSkillDescExport& row) {
        row.m_iDamageCoefficient = kDamage;
        for (const auto& [skill, range, cooldown] : kSkills) {
            // Rows are matched by group, not by their own ID, so one entry of kSkills reaches
            // every row of the skill.
            if (row.m_iGroupID != skill) continue;
            row.m_iAttackDistance = range;
            row.m_iCooldownCD = cooldown;
        }
        // Zero means that a skill has no energy, and it has to stay so. The others start full,
        // with 2 of 2.
        if (row.m_iEnergyMax == 0) return;
        row.m_iEnergyMax = row.m_chInitEnergyPoint = 2;
        row.m_iEnergyCd = 12000;
    });
    rows.Edit<ResSkillPhaseDescExport>([](ResSkillPhaseDescExport& row) {
        for (ResSkillEffectExport& effect : row.m_SkillEffects)
            if (effect.m_chEffectType == SkillEffectType::SET_HURT) effect.m_iDamageAdd = kDamage;
    });
}

void SetRules(TableFiles& rows) {
    rows.Edit<ResMobaSceneDescExport>(
        [](ResMobaSceneDescExport& row) { row.m_iBattleMaxTime = 600'000; });
    rows.Edit<ResBattleSettingDescExport>([](ResBattleSettingDescExport& row) {
        // Settings of other types keep their parameters, and so do these two from index 2 on.
        if (row.m_iTypeID == BattleCongfigType::BATTLECONFIGTYPE_GRASSPARAM) {
            row.m_Param[0] = 500;
            row.m_Param[1] = 1000;
        } else if (row.m_iTypeID == BattleCongfigType::BATTLECONFIGTYPE_AIFLLOWPARAM) {
            row.m_Param[0] = 40000;
            row.m_Param[1] = 250000;
        }
    });
}

}  // namespace

void SetNumbers(TableFiles& rows) {
    SetUnits(rows);
    SetSkills(rows);
    SetRules(rows);
}
