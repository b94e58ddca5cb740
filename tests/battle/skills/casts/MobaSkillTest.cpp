/*
 * Checks when a skill may be cast, what it costs, how its cooldown is worked out and which passive
 * effects it brings, using variants of one table row. The fixture's SetUp only prepares the rows
 * in memory; a case edits them, adds graphs or other tables, and then calls Begin, which writes
 * the rows and builds the battle. Edits to the rows therefore belong before Begin, and the use of
 * units such as lamp and crumb after it. Another Begin gives a new battle, in which skills are
 * learned anew. The variants share Glint's graph, so writing that one asset changes them all.
 */
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/perks/BattleEffect.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Gems.h"

namespace {

using enum ResAttrType;

/// The test's own skills, derived from Glint: groups 901, 902 and so on.
struct MobaSkillTest : StrikeScene {
    // Index 0 keeps Glint's own IDs and indexes 1 to 6 become groups 901 to 906, so the row of a
    // group is at group - 900.
    std::vector<ResSkillDescExport> skills;

    // Leaves the base SetUp to Begin, because the rows have to be edited and written before the
    // battle loads them. They are copied by value, as the local table manager is gone when this
    // returns.
    void SetUp() override {
        GameDataMgr games;
        games.OnInit();
        // The ID check is part of the inner loop's condition, so that loop runs seven times for
        // the first level of Glint and not at all for other rows.
        for (const auto* row : games.GetGameDataList<ResSkillDescExport>())
            for (int i = 0; i < 7 && row->iSkillID() == kGlint * 100 + 1; ++i)
                skills.push_back(*row);
        // A fatal failure in SetUp keeps the test body from running, so the bodies can rely on
        // indexes 0 to 6.
        ASSERT_EQ(skills.size(), 7u);
        for (int i = 1; i < 7; ++i) {
            skills[i].m_iGroupID = 900 + i;
            skills[i].m_iSkillID = Id(900 + i);
            // The variants start without a cooldown, so that a refused cast has another reason
            // unless a case sets one.
            skills[i].m_iCooldownCD = 0;
        }
    }
    // The ID of the group's first level, for example 90101 for group 901.
    static int Id(int group) { return group * 100 + 1; }
    void Begin() {
        rows.Write(skills);
        StrikeScene::SetUp();
    }
    /// Makes the skills hit at once, without an attack.
    void HitAtOnce() {
        rows.WriteAsset("Assets/Res/data/Skill/Glint.xml",
                        GraphText("<StartNode ID='1'/><HitNode ID='2'>"
                                  "<f name='mHitName' val='target'/></HitNode>",
                                  {{1, "mOutput", 2}}));
    }
    void SetType(int group, SkillType type) {
        skills[group - 900].m_chAutoType = static_cast<int8_t>(type);
    }
    /// Returns the status of each step: x can be cast, w waiting, - locked.
    std::string StepStates() const {
        // Skill() has to find all three groups. Learning 901 alone is enough if its row names the
        // other two as second and third step.
        std::string steps;
        for (const int group : {901, 902, 903}) {
            const SkillRunStatus status = Skill(group)->GetSkillRunStatus();
            steps += status == SkillRunStatus::ACTIVATE               ? "x"
                     : status == SkillRunStatus::MULTISTEP_ACTIVATING ? "w"
                                                                      : "-";
        }
        return steps;
    }
};

TEST_F(MobaSkillTest, MultiStepSkillUnlocksStepsInOrderAndResetsOnTimeout) {
    SetType(902, SkillType::SKILLTYPE_AUTO2);
    SetType(903, SkillType::SKILLTYPE_AUTO3);
    skills[1].m_iSecondSkill = Id(902);
    skills[1].m_iThreeSkill = Id(903);
    // The second step is locked for 200 ms after the first is cast and then stays open until 1000
    // ms have passed, the lock included.
    skills[2].m_iMultiLockTime = 200;
    skills[2].m_iMultiStayTime = 1000;
    skills[3].m_iMultiStayTime = 1000;
    Begin();
    Learn(901);
    std::string steps = StepStates();
    // States are recorded right after each cast, before the lock has run out, hence the w for 902.
    // The repeated 902 is refused because 903 is the open step by then, and casting 903 leads back
    // to 901.
    for (const int group : {901, 902, 902, 903, 901}) {
        steps += Cast(group) ? " " : " no ";
        steps += StepStates();
        if (group == 901) Step(2);
    }
    EXPECT_EQ(steps, "x-- -w- --x no --x x-- -w-");
    // The loop already made two steps after the last cast of 901. These seven bring it to 900 ms,
    // and the single step below completes the 1000 ms.
    Step(7);
    EXPECT_EQ(StepStates(), "-x-");
    Step(1);
    EXPECT_EQ(StepStates(), "x--");  // not cast in time
}

TEST_F(MobaSkillTest, SwitchSkillAlternatesBetweenItsTwoForms) {
    SetType(901, SkillType::SKILLTYPE_SWITCH);
    SetType(902, SkillType::SKILLTYPE_SWITCH);
    skills[1].m_iSwitchSkill = Id(902);
    skills[2].m_iCooldownCD = 300;
    Begin();
    // With Glint removed, the switch skill moves to the front of the list, so index 0 tells which
    // form is in use.
    SkillsOf(*lamp).RemoveSkillByEvent(Id(kGlint), SkillType::SKILLTYPE_AUTO);
    Learn(901);
    const auto inUse = [this] { return SkillsOf(*lamp).GetAutoSkillsList()[0]->GetSkillGroupID(); };
    EXPECT_EQ(inUse(), 901);
    ASSERT_TRUE(Cast(901));
    EXPECT_EQ(inUse(), 902);
    // The second form's cooldown runs from the moment it is switched in, although it has not been
    // cast yet. The three steps below cover its 300 ms.
    EXPECT_TRUE(Skill(902)->IsInCDing());
    Step(3);
    ASSERT_TRUE(Cast(902));
    EXPECT_EQ(inUse(), 901);
    Step();
    ASSERT_TRUE(Cast(901));
    SkillsOf(*lamp).OnActorRevival();
    EXPECT_EQ(inUse(), 901) << "a revived unit starts with the main skill again";

    // In this part the second form is not cast at all: the node toggles the skill back once the
    // graph reaches it, which happens within the three steps below.
    WriteGraph("Glint", "<SwitchSkillToggleNode ID='3'/>");
    Begin();
    SkillsOf(*lamp).RemoveSkillByEvent(Id(kGlint), SkillType::SKILLTYPE_AUTO);
    Learn(901);
    ASSERT_TRUE(Cast(901));
    EXPECT_EQ(inUse(), 902);
    Step(3);
    EXPECT_EQ(inUse(), 901) << "the graph switches back";
}

TEST_F(MobaSkillTest, CooldownDependsOnReductionAndAttackSpeed) {
    skills[1].m_iCooldownCD = 10000;
    SetType(902, SkillType::SKILLTYPE_NORMAL);
    skills[2].m_iSkillAtkTime = 800;
    skills[2].m_iSkillBeforeRollTime = 300;
    Begin();
    Learn(901);
    Learn(902);
    // Reads the cooldown without a cast, so the value has to follow each change of an attribute
    // directly.
    const auto cooldown = [this](int group, ResAttrType attr, int value) {
        Set(*lamp, attr, value);
        return Skill(group)->GetSkillCDData().realTimeCD;
    };
    EXPECT_EQ(cooldown(901, EN_ATTR_CD_REDUCTION, 0), 10000);
    // Reductions count in ten-thousandths: 10000 * (1 - 0.25) = 7500.
    EXPECT_EQ(cooldown(901, EN_ATTR_CD_REDUCTION, 2500), 7500);
    // For a normal attack the result is the attack interval less the fore-swing. A speed of 10000
    // means one attack in 1000 ms, and 1000 - 300 = 700.
    EXPECT_EQ(cooldown(902, EN_ATTR_ATK_SPEED, 10000), 700);
    // Here the interval is 500 ms, shorter than the attack of 800 ms, so the fore-swing shrinks in
    // proportion: 300 * 500 / 800 = 187.5, which leaves about 313.
    EXPECT_EQ(cooldown(902, EN_ATTR_ATK_SPEED, 20000), 313);
}

/// An attack of 800 ms, by a unit that attacks once in 2 s, once in 1 s, and twice in 1 s.
TEST_F(MobaSkillTest, AttackIsShortenedToFitTheAttackSpeed) {
    rows.WriteAsset("Assets/Res/data/Skill/Glint.xml",
                    GraphText("<StartNode ID='1'/><AttackNode ID='2'>"
                              "<f name='mHitTime' val='800'/><f name='mFinishTime' val='800'/>"
                              "</AttackNode><HitNode ID='3'><f name='mHitName' val='target'/>"
                              "</HitNode>",
                              {{1, "mOutput", 2}, {2, "mOutputHit", 3}}));
    skills[1].m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_NORMALATTACK);
    skills[1].m_iSkillAtkTime = 800;
    // The attack keeps its 800 ms while it fits into an interval of 2000 or 1000 ms. At 20000 the
    // interval is 500 ms, and the hit moves forward together with the finish.
    for (const auto& [speed, strike] : {std::pair(0, "800:"), {10000, "800:"}, {20000, "500:"}}) {
        Begin();
        Learn(901);
        Set(*lamp, EN_ATTR_ATK_SPEED, speed);
        ASSERT_TRUE(Cast(901));
        EXPECT_THAT(WatchHealth(20), testing::StartsWith(strike));
    }
}

TEST_F(MobaSkillTest, NormalAttacksOfOneUnitShareTheirCooldown) {
    for (const int group : {901, 902}) SetType(group, SkillType::SKILLTYPE_NORMAL);
    GameDataMgr games;
    games.OnInit();
    std::vector<ResMobaMonsterDescExport> units;
    // The lamp's row has to come last, because units.back() is used below to give it the two
    // attacks. The other row is written unchanged.
    for (const int id : {kCrumb, kSmallLamp})
        units.push_back(*games.GetGameData<ResMobaMonsterDescExport>(id));
    units.back().m_NormalSkills[0] = Id(901);
    units.back().m_NormalSkills[1] = Id(902);
    rows.Write(units);
    Begin();
    // 901 and 902 come with the unit as its normal attacks and are not learned. 903 is an
    // automatic skill and serves as the contrast: the shared cooldown must not spread to it.
    Learn(903);
    ASSERT_TRUE(Cast(901));
    EXPECT_TRUE(Skill(902)->IsInCDing());
    EXPECT_FALSE(Skill(903)->IsInCDing());
}

TEST_F(MobaSkillTest, CooldownIsReducedByElementAndSkillKind) {
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    for (int i = 1; i <= 3; ++i) skills[i].m_iCooldownCD = 10000;
    skills[1].m_chSkillElementType = static_cast<int8_t>(SkillElementType::EN_SKILLELE_ICE);
    skills[2].m_chSkillElementType = static_cast<int8_t>(SkillElementType::EN_SKILLELE_RAY);
    skills[3].m_chSkillDescType = static_cast<int8_t>(kKind);
    Begin();
    for (const int group : {901, 902, 903}) Learn(group);
    // This reduction goes by the kind of skill and reaches 903; the attributes set below go by
    // element.
    AttrsOf(*lamp).AttrOpeAdd(kKind, ResSkillAttrType::EN_SKILLATTR_SKILL_KILL_COOLDOWN, 3000,
                              ATTRADDTYPE::ATTRADD_UPADD);
    Set(*lamp, EN_ATTR_ICE_SKILL_CD_REDUCE, 1000);
    Set(*lamp, EN_ATTR_ELE_SKILL_CD_REDUCE, 2000);
    const auto cooldowns = [this] {
        std::string all;
        for (const int group : {901, 902, 903})
            all += std::to_string(Skill(group)->GetSkillCDData().realTimeCD) + " ";
        return all;
    };
    // Each skill shows one reduction: 1000 for ice, 2000 for ray, 3000 for the fireball kind. If
    // EN_ATTR_ELE_SKILL_CD_REDUCE also counted for ice, the first value would be 7000.
    EXPECT_EQ(cooldowns(), "9000 8000 7000 ");
    Set(*lamp, EN_ATTR_CD_REDUCTION, 5000);
    Set(*lamp, EN_ATTR_ICE_SKILL_CD_REDUCE, 6000);
    // Reductions are added up before they are applied: 5000 + 2000 leaves 3000, and 5000 + 3000
    // leaves 2000. For ice the sum is 11000, more than the whole, and the cooldown stops at 1
    // instead of falling to zero or below.
    EXPECT_EQ(cooldowns(), "1 3000 2000 ");
}

TEST_F(MobaSkillTest, CastStatusDependsOnTargetDistanceAndType) {
    using enum SkillCastStatus;
    const auto attacks = [this](int group, SkillAtkActorType type) {
        skills[group - 900].m_chSkillAtkActorType = static_cast<int8_t>(type);
    };
    // The targets stand between these two distances, so they are too near for 901 and too far for
    // 902.
    skills[1].m_iAttackDistanceMin = 60000;
    skills[2].m_iAttackDistance = 40000;
    attacks(903, SkillAtkActorType::SKILLATKACTORTYPE_AIR);
    attacks(904, SkillAtkActorType::SKILLATKACTORTYPE_GROUND);
    attacks(905, SkillAtkActorType::SKILLATKACTORTYPE_GROUND);
    // This is all that sets 905 apart from 904, and it decides the case of the netted flyer: a
    // normal attack for ground targets may hit it, another skill may not.
    skills[5].m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_NORMALATTACK);
    skills[6].m_chSkillTargetType =
        static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ENEMYHERO);
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_NETTRAP)});
    Begin();
    BattleActor* flyer = Put(BattleTeamType::RED, Ids::Units::Flake, {0, 0, 50000});
    BattleActor* caught = Put(BattleTeamType::RED, Ids::Units::Flake, {0, 0, 50000});
    Attach(*caught, 1, *lamp);
    const struct {
        const char* kind;
        SkillCastStatus atWalker, atFlyer, atCaught;
    } expected[] = {
        {"too near", DISTANCE_NOTENOUGH, DISTANCE_NOTENOUGH, DISTANCE_NOTENOUGH},
        {"too far", DISTANCE_NOTENOUGH, DISTANCE_NOTENOUGH, DISTANCE_NOTENOUGH},
        {"for flyers", SKILLTARGETTYPE_ERROR, OK, SKILLTARGETTYPE_ERROR},
        {"for walkers", OK, SKILLTARGETTYPE_ERROR, SKILLTARGETTYPE_ERROR},
        {"an attack for walkers", OK, SKILLTARGETTYPE_ERROR, OK},
        {"for heroes", TARGET_INAVALID, TARGET_INAVALID, TARGET_INAVALID},
    };
    // The table has to list the skills in the order of their groups, since the group just counts
    // up from 901 with each entry.
    for (int group = 901; const auto& [kind, atWalker, atFlyer, atCaught] : expected) {
        Learn(group);
        for (const auto& [name, target, status] : {std::tuple("a walker", crumb, atWalker),
                                                   {"a flyer", flyer, atFlyer},
                                                   {"a flyer in a net", caught, atCaught}}) {
            SkillTriggerParam aim;
            aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
            aim.targetActor = target;
            EXPECT_EQ(Skill(group)->GetCurSkillCastStatus(aim), status) << kind << ": " << name;
        }
        ++group;
    }
}

/// This holds whether the hero learns the skill before or after the player chooses the mode.
TEST_F(MobaSkillTest, HeroMainSkillFollowsTheChosenCastMode) {
    // The handler values apply in HANDLER mode and m_chAutoType in AUTO mode. They differ from
    // each other here, so that a change of mode shows in the skill's type.
    skills[1].m_chSkillBarType = static_cast<int8_t>(SkillBarType::SKILLBARTYPE_R);
    skills[1].m_chHandlerType = static_cast<int8_t>(SkillType::SKILLTYPE_PASSIVE);
    skills[1].m_chHandlerTrigCastType = static_cast<int8_t>(SkillTrigCastType::SKILLTRIGTYPE_DEAD);
    for (const bool hasLearnedIt : {true, false}) {
        Begin();
        BattleTeam* team = Team(BattleTeamType::BLUE);
        BattleActorSkillMgr& hero = SkillsOf(*PutHero(BattleTeamType::BLUE, {0, 0, -30000}));
        if (hasLearnedIt) hero.OnAddEquipSkill(Id(901));
        team->SetHeroSkillRCastMode(SkillRCastMode::HANDLER);
        if (!hasLearnedIt) hero.OnAddEquipSkill(Id(901));
        // This refers to the skill's live data, so the last check shows that a change of mode also
        // reaches a skill the hero already has.
        const MobaSkillData& skill = hero.GetSkillByGroupID(901)->GetSkillData();
        EXPECT_EQ(skill.GetSkillType(), SkillType::SKILLTYPE_PASSIVE);
        EXPECT_EQ(skill.GetTrigCastType(), SkillTrigCastType::SKILLTRIGTYPE_DEAD);
        team->SetHeroSkillRCastMode(SkillRCastMode::AUTO);
        EXPECT_EQ(skill.GetSkillType(), SkillType::SKILLTYPE_AUTO);
    }
}

TEST_F(MobaSkillTest, SaysWhyItCannotBeCast) {
    using enum SkillCastStatus;
    HitAtOnce();
    skills[1].m_iCooldownCD = 9000;
    SetType(902, SkillType::SKILLTYPE_AUTO2);
    Begin();
    for (const int group : {901, 902, 903}) Learn(group);
    SkillTriggerParam aim;
    aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
    aim.targetActor = crumb;
    const auto status = [&](int group) { return Skill(group)->GetCurSkillCastStatus(aim); };
    // 901 is now refused for its cooldown, and 902 because it is a second step that no first step
    // has opened. 903 has neither obstacle and shows that the aim itself is valid.
    ASSERT_TRUE(Cast(901));
    EXPECT_EQ(status(901), COLINGDOWN);
    EXPECT_EQ(status(902), UNLOCK);
    EXPECT_EQ(status(903), OK);
    Kill(*crumb);
    EXPECT_EQ(status(903), PRAAM_ERROR);
    // Crumb is still dead, so the different answer shows that the caster's own state takes
    // precedence over the target's.
    Kill(*lamp);
    EXPECT_EQ(status(903), SELFSTATE_INAVALIABLE);
}

TEST_F(MobaSkillTest, TeleportInterruptsTheCastIfConfigured) {
    WriteGraph("Glint", "");
    skills[1].m_chTpBreakSkill = 1;
    Begin();
    for (const int group : {901, 902}) {
        // Both casts have to be running at once, so that the teleport can be seen to end the one
        // whose row asks for it and spare the other.
        Learn(group);
        ASSERT_TRUE(Cast(group));
    }
    SkillsOf(*lamp).TpBreakSkill();
    Step();
    EXPECT_FALSE(battle->GetSkillMgr()->IsCasting(Skill(901)));
    EXPECT_TRUE(battle->GetSkillMgr()->IsCasting(Skill(902)));
}

TEST_F(MobaSkillTest, TeleportSkillsRecordTheirDestination) {
    HitAtOnce();
    skills[1].m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_TP);
    skills[2].m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_POSTRANSFORM);
    Begin();
    for (const int group : {901, 902}) {
        Learn(group);
        SkillTriggerParam aim;
        aim.targetActor = crumb;
        // The group number serves as the x coordinate. The two rounds thus expect different
        // positions, and the second cannot pass on the record left by the first.
        aim.extParamPos = {group, 0, 0};
        Skill(group)->CastSkill(aim, SkillInputCastType::AUTO);
        EXPECT_EQ(BlackboardOf(*lamp).GetTPPosRecord(), aim.extParamPos);
    }
}

TEST_F(MobaSkillTest, PaysWithBuffLayersAndChargesThatRegenerate) {
    // Each cast needs both a charge and two layers of buff 1. In the buff cost, the first
    // parameter is the buff's ID and the second the number of layers.
    skills[1].m_SkillCostss[0].m_chType = static_cast<int8_t>(SkillCostType::SKILLCOSTYPE_SKILLPT);
    skills[1].m_SkillCostss[0].m_iParam1 = 1;
    skills[1].m_SkillCostss[0].m_iParam2 = 1;
    skills[1].m_SkillCostss[1].m_chType =
        static_cast<int8_t>(SkillCostType::SKILLCOSTYPE_BUFF_LAYER);
    skills[1].m_SkillCostss[1].m_iParam1 = 1;
    skills[1].m_SkillCostss[1].m_iParam2 = 2;
    skills[1].m_chInitEnergyPoint = 3;
    skills[1].m_iEnergyMax = 3;
    skills[1].m_iEnergyCd = 500;
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    Begin();
    Learn(901);
    const auto charges = [this] { return Skill(901)->GetEnergySkillData().energyPoint; };
    EXPECT_FALSE(Cast(901));
    // Three layers pay for one cast and leave 3 - 2 = 1. The cast after it fails for want of
    // layers, although two charges remain.
    for (int i = 0; i < 3; ++i) Attach(*lamp, 1, *lamp);
    EXPECT_TRUE(Cast(901));
    EXPECT_EQ(charges(), 2);
    EXPECT_EQ(BuffsOf(*lamp).GetBuffByBuffID(1)->GetStackAmount(), 1);
    EXPECT_FALSE(Cast(901));
    // A charge takes 500 ms to return, so it must still be missing after four steps and be there
    // after the fifth.
    Step(4);
    EXPECT_EQ(charges(), 2);
    Step(1);
    EXPECT_EQ(charges(), 3);

    TeamCreateDataParam data;
    data.stTeamRuneAttrs[static_cast<size_t>(ResTeamRuneAttrType::TEAMRUNE_SUMMERSKILLCD)][0] = {
        ATTRADDTYPE::ATTRADD_BASE, -4000};
    Team(BattleTeamType::BLUE)->GetTeamRuneMgr()->OnInit(&data);
    // Together with the layer left over from the first cast this makes the two that a cast needs.
    // With the rune the charge takes 500 * (1 - 0.4) = 300 ms and returns at the third step.
    Attach(*lamp, 1, *lamp);
    EXPECT_TRUE(Cast(901));
    Step(2);
    EXPECT_EQ(charges(), 2);
    Step(1);
    EXPECT_EQ(charges(), 3) << "a team rune shortens 500 ms to 300 ms";
    End();  // before `data` is destroyed
}

/// Costs and cooldown start at the cast, at the end of the fore-swing, or at the end of the attack.
TEST_F(MobaSkillTest, CostAndCooldownStartAtTheConfiguredMoment) {
    using enum SkillCDStartType;
    constexpr int kForeSwing = 300, kAttack = 500;  // ms
    WriteGraph("Glint", "");
    skills[1].m_iCooldownCD = 9000;
    skills[1].m_chHasAtkRoll = 1;
    skills[1].m_iSkillBeforeRollTime = kForeSwing;
    skills[1].m_iSkillAtkTime = kAttack;
    skills[1].m_SkillCostss[0].m_chType = static_cast<int8_t>(SkillCostType::SKILLCOSTYPE_SKILLPT);
    skills[1].m_SkillCostss[0].m_iParam1 = skills[1].m_SkillCostss[0].m_iParam2 = 1;
    skills[1].m_chInitEnergyPoint = 3;
    // `due` is the time after the cast at which both the payment and the cooldown must have begun.
    // With 300, the checks at 0, 100 and 200 expect neither, and those from 300 to 500 expect
    // both.
    for (const auto& [when, due] : {std::pair(SKILLCDSTARTTYPE_CASTSKILL, 0),
                                    {SKILLCDSTARTTYPE_SKILLROLLEND, kForeSwing},
                                    {SKILLCDSTARTTYPE_SKILATKEND, kAttack}}) {
        skills[1].m_chCDStartType = static_cast<int8_t>(when);
        const auto cast = [this] {
            // Builds a new battle, which loads the start type just set and restores all three
            // charges. An energyPoint of 2 therefore stands for exactly one payment.
            Begin();
            Learn(901);
            ASSERT_TRUE(Cast(901));
        };
        const auto hasPaid = [this] { return Skill(901)->GetEnergySkillData().energyPoint == 2; };
        cast();
        for (int time = 0; time <= kAttack; time += 100, Step()) {
            EXPECT_EQ(hasPaid(), time >= due) << due << " at " << time;
            EXPECT_EQ(Skill(901)->IsInCDing(), time >= due) << due << " at " << time;
        }
        // This cast is stopped before any step, so only a cost that is due at 0 can have been
        // paid.
        cast();
        Skill(901)->StopSkill();
        EXPECT_EQ(hasPaid(), due == 0) << "a cast stopped earlier costs nothing";
    }
}

/// Skill 901 costs 30 of the unit's 200 energy, 902 a quarter of its maximum.
TEST_F(MobaSkillTest, CastCostsUnitEnergyAsAmountOrPercentage) {
    HitAtOnce();
    GameDataMgr games;
    games.OnInit();
    std::vector<ResMobaMonsterDescExport> units;
    for (const int id : {kCrumb, kSmallLamp}) {
        units.push_back(*games.GetGameData<ResMobaMonsterDescExport>(id));
        units.back().m_iMaxSkillEnergy = 200;
    }
    rows.Write(units);
    // With 1 the cost is a plain amount, with 2 it is in ten-thousandths of the maximum: 200 *
    // 2500 / 10000 = 50.
    for (const auto& [group, how, cost] : {std::tuple(901, 1, 30), {902, 2, 2500}}) {
        ResSkillCostExport& row = skills[group - 900].m_SkillCostss[0];
        row.m_chType = static_cast<int8_t>(SkillCostType::SKILLCOSTYPE_ENERGY);
        row.m_iParam1 = how;
        row.m_iParam2 = cost;
    }
    Begin();
    Learn(901);
    Learn(902);
    BattleActorBlackboard& memory = BlackboardOf(*lamp);
    std::string remaining;
    // Each skill is tried with one unit of energy too few and then with exactly enough. A refused
    // cast must leave the energy as it was, 29 or 49, and a successful one brings it to 0.
    for (const auto& [group, energy] : {std::pair(901, 29), {901, 30}, {902, 49}, {902, 50}}) {
        // Clears first because a refused cast leaves energy behind, which the next amount would be
        // added to.
        memory.ClearSkillEnergy();
        memory.AddSkillEnergy(energy);
        remaining += Cast(group) ? "" : "no ";
        remaining += std::to_string(memory.GetSkillEnergy()) + " ";
        Step();
    }
    EXPECT_EQ(remaining, "no 29 0 no 49 0 ");
}

TEST_F(MobaSkillTest, PassiveBuffsAreAppliedOnceAndRestoredOnRevival) {
    using enum BuffEffectType;
    skills[0].m_PassiveBuffID[0] = 1;  // learned before the unit enters the battle
    skills[1].m_PassiveBuffID[0] = 2;
    skills[2].m_PassiveBuffID[0] = 3;  // added by a buff of the team
    rows.Write<ResBuffDescExport>(
        {BuffRow(1, BUFFEFFECTTYPE_TARGETVISION), BuffRow(2, BUFFEFFECTTYPE_TARGETVISION),
         BuffRow(3, BUFFEFFECTTYPE_TARGETVISION), BuffRow(4, BUFFEFFECTTYPE_ADDSKILL, {Id(902)})});
    Begin();
    Learn(901);
    // Buff 4 is given through the team and so also reaches units placed later, such as `next`. It
    // adds skill 902, whose passive buff is 3, so finding buff 3 on that unit confirms the whole
    // chain.
    Team(BattleTeamType::BLUE)
        ->GetBattleTeamBuffStorage()
        ->AddTeamBuff(4, 1, BattleTeamBuffTargetType::HER0ANDDOGFACE, 0);
    const BattleActor* next = Put(BattleTeamType::BLUE, kCrumb, {0, 0, 60000});
    for (const auto& [actor, id] :
         {std::pair<const BattleActor*, int>{lamp, 1}, {lamp, 2}, {next, 3}}) {
        const Buff* buff = BuffsOf(*actor).GetBuffByBuffID(id);
        ASSERT_TRUE(buff) << id;
        EXPECT_EQ(buff->GetStackAmount(), 1) << id;
    }
    // Without this removal the check below would find the buff applied at learning and say nothing
    // about the revival.
    BuffsOf(*lamp).RemoveBuffByBuffID(2);
    SkillsOf(*lamp).OnActorRevival();
    EXPECT_TRUE(BuffsOf(*lamp).GetBuffByBuffID(2)) << "restored on revival";
}

TEST_F(MobaSkillTest, TargetFiltersExcludeConfiguredUnits) {
    using enum SkillTargetStatusCullType;
    constexpr int kMark = 1,
                  kStun = static_cast<int>(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SWIM);
    // `remaining` names who is left: crumb is "marked", neighbour "hurt". With SPECIFICUNIT,
    // kCrumb as first parameter keeps the units of that ID, while 0 and 1 keep the hero.
    // BUFFGROUP_ENEMY keeps even the marked unit, whose mark comes from the caster itself.
    const struct {
        SkillTargetStatusCullType type;
        int first, second;
        const char* remaining;
    } culls[] = {{SKILLTTARGETSTATUSCULLYPE_BUFFGROUP, 0, kMark, "hurt hero "},
                 {SKILLTTARGETSTATUSCULLYPE_FULLHP, 0, 0, "hurt "},
                 {SKILLTTARGETSTATUSCULLYPE_BUFFGROUP_ENEMY, kMark, 0, "marked hurt hero "},
                 {SKILLTTARGETSTATUSCULLYPE_SPECIFICUNIT, kCrumb, 0, "marked hurt "},
                 {SKILLTTARGETSTATUSCULLYPE_SPECIFICUNIT, 0, 1, "hero "},
                 {SKILLTTARGETSTATUSCULLYPE_BUFFSUBTYPE, kStun, 0, "hurt hero "}};
    // Filter i goes to skill 901 + i. It is put in slot 1, so the filters must be found beyond the
    // first slot as well.
    for (int i = 0; i < std::ssize(culls); ++i) {
        ResSkillTargetCullExport& row = skills[i + 1].m_TargetCulls[1];
        row.m_chType = static_cast<int8_t>(culls[i].type);
        row.m_Param[0] = culls[i].first;
        row.m_Param[1] = culls[i].second;
    }
    auto mark = BuffRow(kMark, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION);
    // Lets the same mark serve the last filter too, which goes by the buff's subtype and not by
    // its ID.
    mark.m_chSubBuffType = kStun;
    rows.Write<ResBuffDescExport>({mark});
    Begin();
    BattleActor* hero = PutHero(BattleTeamType::RED, {0, 0, 60000});
    Attach(*crumb, kMark, *lamp);
    Set(*neighbour, EN_ATTR_HP, 1);
    for (int i = 0; i < std::ssize(culls); ++i) {
        Learn(901 + i);
        TList<BattleActor*> targets;
        for (BattleActor* actor : {crumb, neighbour, hero}) targets.Add(actor);
        // Removes units from the list in place and keeps the order of the rest, which the expected
        // text depends on.
        SkillUtils::DoSkillPhaseTargetStatusCull(lamp, Skill(901 + i)->GetSkillDataCopy(), targets,
                                                 {});
        std::string remaining;
        for (const BattleActor* actor : targets)
            remaining += actor == crumb ? "marked " : actor == hero ? "hero " : "hurt ";
        EXPECT_EQ(remaining, culls[i].remaining);
    }
}

TEST_F(MobaSkillTest, ForeSwingEndsNoLaterThanItsCast) {
    HitAtOnce();
    skills[1].m_chHasAtkRoll = 1;
    Begin();
    Learn(901);
    // The graph hits at once and has no attack node, but the fore-swing begins all the same, and
    // it must not outlast the cast.
    ASSERT_TRUE(Cast(901));
    EXPECT_TRUE(AIOf(*lamp).IsSkillBeforeRoll());
    Skill(901)->StopSkill();
    EXPECT_FALSE(AIOf(*lamp).IsSkillBeforeRoll());
    // A fore-swing cut short by stopping the cast is not logged. The second cast runs out by
    // itself with its fore-swing still on, and that leaves the entry checked at the end.
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("fore-swing")));
    Step();
    ASSERT_TRUE(Cast(901));
    Step(20);
    EXPECT_FALSE(AIOf(*lamp).IsSkillBeforeRoll());
    EXPECT_THAT(log.Text(), testing::HasSubstr("fore-swing, skillid:90101"));
}

/// One skill is triggered by its own hits, the other is cast by a perk at each hit.
TEST_F(MobaSkillTest, EndlessCastRecursionIsCutOffAndLogged) {
    HitAtOnce();
    // Without a cooldown each hit can lead straight to the next cast, which is what makes the
    // chains endless.
    for (const int group : {901, 902})
        skills[group - 900].m_chSkillCooldownType =
            static_cast<int8_t>(SkillCooldownType::SKILLCOOLDOWNTYPE_NONE);
    skills[1].m_chAutoTrigCastType =
        static_cast<int8_t>(SkillTrigCastType::SKILLTRIGTYPE_QWERSKILLDAMAGE);
    ResGemRandomGroupDescExport perk;
    perk.m_iRandomID = 1;
    perk.m_chEffectType = static_cast<int8_t>(BattleEffectType::SKILLDESCTYPE_CAST_SKILL_EFFECT);
    perk.m_chEffectTriggerType = static_cast<int8_t>(BattleEffectTrigger::EFFECT_ANY_DAMAGE);
    // The perk casts 902 without the unit having learned it. As it reacts to damage in general,
    // the hits of 902 set it off again.
    perk.m_EffectParamss[0].m_iValue = Id(902);
    perk.m_EffectParamss[1].m_iValue = 10000;
    perk.m_EffectParamss[2].m_iValue = static_cast<int>(SkillElementType::EN_SKILLELE_LIGHT);
    rows.Write<ResGemRandomGroupDescExport>({perk});
    Begin();
    // The usual 200 health would be used up after a few hits, and the target's death could end the
    // chain before the limit does.
    SetHealth(*crumb, 1'000'000);
    Learn(901);
    ASSERT_TRUE(Cast(901));
    // The cast that starts the chain still succeeds; the chain is cut off further down and logged
    // with the ID of the repeating skill.
    EXPECT_THAT(log.Text(), testing::HasSubstr("without end: skill " + std::to_string(Id(901))));
    // Takes the first chain out of play, so that the second consists of 902 alone. The log may
    // still hold the first message, which is why the check below asks for the other ID.
    SkillsOf(*lamp).RemoveSkillByEvent(Id(901), SkillType::SKILLTYPE_AUTO);
    Step(10);
    BattleEffect::AddBattleEffect(std::array{1});
    ASSERT_TRUE(Cast(kGlint));
    EXPECT_THAT(log.Text(), testing::HasSubstr(" skill " + std::to_string(Id(902))));
    // Casts cut off in the middle of a chain have to give back their pooled objects as well.
    Step(20);
    EXPECT_EQ(PoolObjectsInUse(), 0);
}

}  // namespace
