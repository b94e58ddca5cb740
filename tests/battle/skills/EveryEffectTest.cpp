/*
 * Builds table rows for whole ranges of kinds and parameters, then applies them one after the
 * other to a few sturdy units. Each test writes its rows first and then calls SetUp() again, so
 * that a new battle starts with them. Most loops deliberately include the MAX value, which is one
 * past the last real kind. The results are judged by control flags, by surviving units and by the
 * log, which two of the tests read only after End(). Units that die are replaced by another
 * SetUp(), so their pointers must be read from the fixture again afterwards.
 */
#include "battle/core/BattleSpawnUtils.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/perks/BattleEffect.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Gems.h"

// Runs every kind of effect, buff, event, perk and condition with the range of numbers that table
// rows can hold. Other tests check what they do; these only check that the battle stays intact.

namespace {

using Units = Ids::Units;

// Googletest calls SetUp() once before the test body, and the body calls it again after writing
// rows. The members then point to the units of the newest battle, and pointers from before are
// stale.
struct EveryEffectTest : StrikeScene {
    /// Adds a wall and a summoned unit.
    void SetUp() override {
        StrikeScene::SetUp();
        wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -39000});
        summoned = BattleSpawnUtils::CreateBattleActor(battle, Units::SmallLamp, {0, 0, 20000},
                                                       LogicVector3::forward, BattleTeamType::BLUE,
                                                       lamp, false, nullptr);
        // A million health keeps these units alive through many strikes. The stray is left out, as
        // no test here uses it.
        for (BattleActor* actor : {lamp, crumb, neighbour, wall, summoned})
            SetHealth(*actor, 1'000'000);
    }

    BattleActor* wall = nullptr;
    BattleActor* summoned = nullptr;
};

// Each row is one set of five parameters, which is combined with each kind. There are uniform sets
// of 0, 1, 2 and -1, and two mixed ones that bring in -50 and 20001.
constexpr int kNumbers[][5] = {{0, 0, 0, 0, 0},   {1, 1, 1, 1, 1},      {2, 2, 2, 2, 2},
                               {9, 1, 2, -50, 0}, {-1, -1, -1, -1, -1}, {20001, 3, 5000, 2, 90}};

TEST_F(EveryEffectTest, RemovedBuffsClearTheirControlFlags) {
    constexpr int kKinds = static_cast<int>(BuffEffectType::BUFFEFFECTTYPE_MAX);
    std::vector<ResBuffDescExport> buffs;
    // IDs count up from 1 without gaps, as the size is read before the row is added. Kind 2 with
    // the third set follows 2 * 6 + 2 = 14 rows and gets ID 15.
    for (int kind = 0; kind <= kKinds; ++kind)
        for (const auto& params : kNumbers)
            buffs.push_back(BuffRow(static_cast<int>(buffs.size()) + 1,
                                    static_cast<BuffEffectType>(kind),
                                    {params[0], params[1], params[2], params[3], params[4]}));
    rows.Write(buffs);
    SetUp();
    std::set<BuffEffectType> flags;  // all states that the buffs have set
    for (const ResBuffDescExport& buff : buffs) {
        for (BattleActor* owner : {crumb, summoned, wall}) {
            if (!IsAlive(*owner)) continue;
            // Attached twice, because BuffRow() lets the second one add a layer. Removing the buff
            // must clear its flags however many layers it has.
            for (int i = 0; i < 2; ++i) Attach(*owner, buff.iBuffID(), *lamp);
            // Flags are collected before the next step, so a buff that ends within that step still
            // counts.
            for (int kind = 0; kind < kKinds; ++kind)
                if (const BuffEffectType flag{kind}; BuffsOf(*owner).GetBuffCtrlEffect(flag))
                    flags.insert(flag);
            Step();
            BuffsOf(*owner).RemoveAllBuff();
            Step();
            // All flags are checked, not just the one of this kind, since a buff may set others as
            // well.
            for (int kind = 0; kind < kKinds; ++kind)
                ASSERT_FALSE(BuffsOf(*owner).GetBuffCtrlEffect(static_cast<BuffEffectType>(kind)))
                    << "kind " << kind << " after " << int{buff.m_EffectInfos[0].m_chType};
        }
        // A new battle replaces the dead units. The inner loop lists its owners anew for each
        // buff, so it picks up the new pointers.
        if (!IsAlive(*crumb) || !IsAlive(*summoned)) SetUp();
    }
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("flag error")));
    std::string names;
    // The set holds each flag once and in the order of the enum, so the text below doesn't depend
    // on which buff set a flag first.
    for (const BuffEffectType kind : flags) names += NameOf(kind);
    EXPECT_EQ(names,
              "DMGABSORB SWIM SILENT DRAG BEATBACK SNEER FEAR CYCLONE PHYIMM MGCIMM GOD IMMDELBUFF "
              "SUPERBODY XSPACE SOULFETTER NETTRAP STEALTH ANTISTEALTH TARGETVISION CHANGEAVATAR "
              "POLYMORPH IMPRISON SPELLSHIELD CHANGEAVATARING MINDCTR FLASHBEFOREMOVE "
              "ADDITIONAL_EARNINGS_GOLD ADDITIONAL_EARNINGS_EXP DIVINESHIELD LIGHTGIRLFRIEND "
              "LIGHTGIRLENEMY FLIMSYBURYING ATKCRI SEALS BEPATROL SMOKE_SHELL REMOVE_BULLETFLLOW "
              "NOTRETREAT FROZEN ");
}

TEST_F(EveryEffectTest, AllBuffEventCombinationsLeakNoPooledObjects) {
    std::vector<ResBuffDescExport> buffs;
    // 12 types with 18 triggers each make 216 buffs. Type 1 with trigger 3 follows 18 + 2 = 20
    // rows, so it gets ID 21 and the parameters {1, 22, 21, 0}.
    for (int type = 0; type <= 11; ++type)
        for (int trigger = 1; trigger <= 18; ++trigger) {
            const int id = static_cast<int>(buffs.size()) + 1;
            // The reference is only valid until the next emplace_back(), which may move the rows.
            auto& row =
                buffs.emplace_back(BuffRow(id, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
            row.m_BuffEvents[0] = Event(static_cast<BuffEventTrigType>(trigger),
                                        static_cast<BuffEventType>(type), {id % 4, id + 1, id, 0});
            // The same trigger also removes the buff, so the first event runs while its own buff
            // is about to go away.
            row.m_BuffEvents[1] = Event(static_cast<BuffEventTrigType>(trigger),
                                        BuffEventType::BUFFEVENTTYPE_REMOVESELF);
        }
    rows.Write(buffs);
    SetUp();
    for (const ResBuffDescExport& buff : buffs) {
        // Attached twice with a duration of 200 instead of the endless default, so layers and
        // expiry both come into play.
        Attach(*crumb, buff.iBuffID(), *lamp, 200);
        Attach(*crumb, buff.iBuffID(), *lamp, 200);
        // Striking in both directions makes the Crumb, which owns the buff, once the target and
        // once the attacker.
        Strike(*lamp, *crumb, Ids::Skills::Spark * 1000 + 10);
        Strike(*crumb, *lamp, Ids::Skills::Grind * 1000 + 10);
        Step(3);
    }
    EXPECT_TRUE(IsAlive(*crumb));
    // The log is read after End(), so that it includes what is reported while the battle shuts
    // down.
    End();
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("not returned")));
}

TEST_F(EveryEffectTest, SkillPhasesAcceptAnyParameterValues) {
    std::vector<ResSkillPhaseDescExport> phases;
    // Starts at -1 and includes SET_MAX, so there is a kind beyond either end of the range.
    for (int kind = -1; kind <= static_cast<int>(SkillEffectType::SET_MAX); ++kind)
        for (const auto& params : kNumbers) {
            auto& phase = phases.emplace_back();
            // The row has already been added here, so the size itself is its ID and IDs start at
            // 1.
            phase.m_iResID = static_cast<int>(phases.size());
            phase.m_AreaParam[0] = 60000;
            ResSkillEffectExport& effect = phase.m_SkillEffects[0];
            effect.m_chEffectType = static_cast<int8_t>(kind);
            effect.m_chDamageType = 1;
            effect.m_iDamageAdd = 10000;
            // Cycles through -1 to 15: ID 1 gives 0, ID 16 gives 15 and ID 17 gives -1. As 17 and
            // the six parameter sets share no factor, a coefficient type meets a different set in
            // each cycle.
            effect.m_chDamgeCoefType = static_cast<int8_t>(phase.m_iResID % 17 - 1);
            for (int i = 0; i < 5; ++i) {
                effect.m_ExtParam[i] = params[i];
                // The coefficients get the same numbers in reverse, so {20001, 3, 5000, 2, 90}
                // becomes {90, 2, 5000, 3, 20001}.
                effect.m_DamgeCoefParam[i] = params[4 - i];
            }
            effect.m_iNormalBuffId = Ids::Buffs::Chilled;
            effect.m_iHeroBuffId = Ids::Buffs::Chilled;
        }
    rows.Write(phases);
    SetUp();
    // The lamp strikes itself too. The skill is looked up for every strike because SetUp() may
    // have replaced the lamp.
    for (const ResSkillPhaseDescExport& phase : phases) {
        for (BattleActor* target : {crumb, summoned, wall, lamp})
            Strike(*lamp, *target, phase.iResID(), Skill(kGlint));
        Step();
        if (!IsAlive(*lamp) || !IsAlive(*crumb) || !IsAlive(*summoned)) SetUp();
    }
    End();
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("not returned")));
    // This message must appear: the loop above includes kinds outside the range, and they have to
    // be reported rather than skipped silently.
    EXPECT_THAT(log.Text(), testing::HasSubstr("PhaseDoEffectoutofarray:42"));
}

TEST_F(EveryEffectTest, PerksOfEveryKindHandleEveryTrigger) {
    constexpr int kKinds = static_cast<int>(BattleEffectType::BATLE_EFFECT_MAX);
    constexpr int kTriggers = static_cast<int>(BattleEffectTrigger::EFFECT_TRIGGER_MAX);
    std::vector<ResGemRandomGroupDescExport> perks;
    std::vector<int32_t> ids;
    for (int kind = 0; kind <= kKinds; ++kind)
        for (int trigger = 0; trigger <= kTriggers; ++trigger) {
            auto& row = perks.emplace_back();
            row.m_iRandomID = static_cast<int>(perks.size());
            row.m_iReplaceGroupID = row.m_iRandomID;
            row.m_chEffectType = static_cast<int8_t>(kind);
            row.m_chEffectTriggerType = static_cast<int8_t>(trigger);
            row.m_chTargetType = static_cast<int8_t>(trigger % 2);
            // The values rotate with the kind: kind 1 gets 1 2 0 1 2 0 1 2.
            for (int i = 0; i < 8; ++i) row.m_EffectParamss[i].m_iValue = (kind + i) % 3;
            ids.push_back(row.m_iRandomID);
        }
    rows.Write(perks);
    SetUp();
    // All perks are active together, so each trigger below runs into every perk that listens to
    // it.
    BattleEffect::AddBattleEffect(ids);
    // 3 attackers, 3 victims and 4 skill types make 36 calls per trigger, some without attacker,
    // victim or both. The casts of nullptr are needed because the elements of a braced list must
    // have one type.
    for (int trigger = 0; trigger <= kTriggers; ++trigger)
        for (BattleActor* attacker : {lamp, crumb, static_cast<BattleActor*>(nullptr)})
            for (BattleActor* victim : {crumb, wall, static_cast<BattleActor*>(nullptr)})
                for (const int kind : {0, 1, 2, 99})
                    BattleEffect::TriggerEffect(
                        static_cast<BattleEffectTrigger>(trigger),
                        {.attacker = attacker,
                         .hitActor = victim,
                         .damageVal = 5,
                         .skillDescType = static_cast<SkillDescType>(kind)});
    // Real hits follow while all perks are still active, as they reach the perks through the
    // damage code and not by a direct call.
    Strike(*lamp, *crumb, Ids::Skills::Spark * 1000 + 10);
    Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
    Step(20);
    EXPECT_TRUE(IsAlive(*wall));
}

TEST_F(EveryEffectTest, CastConditionsCanBeCheckedWithAndWithoutTarget) {
    GameDataMgr games;
    games.OnInit();
    std::vector<ResSkillDescExport> skills;
    // Copies Glint's row 37 times: once to keep and once for each of the 36 conditions. The check
    // below also fails if the row is missing or exists twice.
    for (const auto* row : games.GetGameDataList<ResSkillDescExport>())
        for (int i = 0; i <= 36 && row->iSkillID() == kGlint * 100 + 1; ++i) skills.push_back(*row);
    ASSERT_EQ(skills.size(), 37u);
    for (int condition = 0; condition <= 35; ++condition) {
        // skills[0] remains Glint's own row. Condition 5 becomes skills[6], with group 905 and ID
        // 90501, which is the ID that Learn(905) asks for.
        ResSkillDescExport& row = skills[condition + 1];
        row.m_iSkillID = (900 + condition) * 100 + 1;
        row.m_iGroupID = 900 + condition;
        row.m_chAutoTrigCastCondType = static_cast<int8_t>(condition);
        row.m_chAutoTrigCastType = 0;
        row.m_AutoTrigCastCondParams[0] = 2;
        row.m_AutoTrigCastCondParams[1] = 10000;
    }
    rows.Write(skills);
    SetUp();
    std::string passed;
    for (int condition = 0; condition <= 35; ++condition) {
        Learn(900 + condition);
        MobaSkill* skill = Skill(900 + condition);
        ASSERT_TRUE(skill);
        SkillTriggerParam noTarget, aim;
        aim.targetActor = crumb;
        // The results without a target are ignored; these calls only have to return.
        SkillUtils::CheckAutoSkillCastStatus(skill, noTarget);
        SkillUtils::CheckSkillCastStatus(skill, noTarget, SkillTrigCastType{}, {});
        if (SkillUtils::CheckAutoSkillCastStatus(skill, aim) == SkillCastStatus::OK)
            passed += std::to_string(condition) + " ";
        // Removed before the next one is learned, so the lamp never has two of these skills at
        // once.
        SkillsOf(*lamp).RemoveSkillByEvent((900 + condition) * 100 + 1, SkillType::SKILLTYPE_AUTO);
        Step();
    }
    EXPECT_EQ(passed, "0 1 2 3 5 11 13 14 15 16 18 21 23 25 28 29 31 34 35 ");
}

}  // namespace
