#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/export/BuffExport.h"
#include "battle/skills/StrikeScene.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/Skills.h"

namespace {

using BuffTest = StrikeScene;
using enum ResAttrType;
using enum BuffEffectType;
using enum BuffEventTrigType;
using enum BuffEventType;
using Skills = Ids::Skills;
using Units = Ids::Units;

TEST_F(BuffTest, EmberFanSetsACrumbOnFireForFiveBurns) {
    Learn(Skills::EmberFan);
    SetHealth(*crumb, 1000);
    ASSERT_TRUE(Cast(Skills::EmberFan));
    while (Health(*crumb) == 1000) Step();
    EXPECT_EQ(Health(*crumb), 1000 - 80 - 6);
    const auto burns = [this] { return BuffsOf(*crumb).IsHaveBuffId(Ids::Buffs::Singed); };
    std::string log;
    int last = Health(*crumb);
    for (int time = 100; time <= 3000 && burns(); time += 100) {
        Step();
        if (Health(*crumb) != last)
            log += std::to_string(time) + ":" + std::to_string(last - Health(*crumb)) + " ";
        last = Health(*crumb);
        if (!burns()) log += "gone at " + std::to_string(time);
    }
    EXPECT_EQ(log, "500:6 1000:6 1500:6 2000:6 gone at 2500");
}

TEST_F(BuffTest, WardTakesThePartOfTheWall) {
    Learn(Skills::Ward);
    BattleActor* wall = Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -3000});
    ASSERT_TRUE(wall);
    ASSERT_EQ(Health(*wall), 3000);
    SkillTriggerParam aim;
    aim.targetActor = lamp;
    Skill(Skills::Ward)->CastSkill(aim, SkillInputCastType::AUTO);
    Step();
    std::string costs;
    for (int hit = 1; hit <= 23; ++hit) {
        const int before = Health(*wall);
        Strike(*crumb, *wall, Skills::Grind * 1000 + 10);
        if (Health(*wall) != before)
            costs += std::to_string(hit) + ":" + std::to_string(before - Health(*wall)) + " ";
    }
    EXPECT_EQ(costs, "23:10 ");
}

TEST_F(BuffTest, AttributesAreAfterwardsWhatTheyWere) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_ATTROPE, {static_cast<int>(EN_ATTR_ATK), 1, 100});
    row.m_iStackAmount = 4;
    rows.Write<ResBuffDescExport>({row});
    SetUp();
    const int own = Get(*crumb, EN_ATTR_ATK);
    std::string added;
    for (int i = 0; i < 5; ++i) {
        Attach(*crumb, 1, *lamp);
        added += std::to_string(Get(*crumb, EN_ATTR_ATK) - own) + " ";
    }
    EXPECT_EQ(added, "100 200 300 400 400 ");
    AttrsOf(*crumb).AttrOpeAdd(EN_ATTR_ATK, 7, ATTRADDTYPE::ATTRADD_BASE);
    BuffsOf(*crumb).RemoveBuffByBuffID(1);
    EXPECT_EQ(Get(*crumb, EN_ATTR_ATK), own + 7);
}

TEST_F(BuffTest, ActsInWholeFrames) {
    const auto hurting = [](int id, int interval) {
        auto row = BuffRow(id, BUFFEFFECTTYPE_SETATTR, {static_cast<int>(EN_ATTR_HP), 0, 1, -1});
        row.m_iDoAmount = -1;
        row.m_iInterTime = interval;
        row.m_iContinueTime = 1000;
        return row;
    };
    auto late = hurting(3, 500);
    late.m_iDelayTime = 300;
    rows.Write<ResBuffDescExport>({hurting(1, 250), hurting(2, 40), late});
    SetUp();
    Attach(*crumb, 1, *lamp);
    EXPECT_EQ(Watch(20), "300: 198 200 200; 600: 197 200 200; 900: 196 200 200; ");
    Attach(*crumb, 2, *lamp);
    EXPECT_EQ(Watch(2), "100: 193 200 200; 200: 191 200 200; ");
    Attach(*neighbour, 3, *lamp);
    BuffsOf(*crumb).RemoveAllBuff();
    EXPECT_EQ(Watch(20), "300: 191 199 200; 800: 191 198 200; 1300: 191 197 200; ");
}

TEST_F(BuffTest, AnswersHitsAsOftenAsItsIntervalAllows) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_FOEVERATTROPE, {static_cast<int>(EN_ATTR_ATK), 1, 1});
    row.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    row.m_iDoAmount = 3;
    row.m_iInterTime = 300;
    rows.Write<ResBuffDescExport>({row});
    SetUp();
    Set(*crumb, EN_ATTR_ATK, 0);
    Attach(*crumb, 1, *crumb);
    std::string answers;
    for (int i = 0; i < 12; ++i) {
        BuffsOf(*crumb).OnTrigBuffEffect(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
        answers += std::to_string(Get(*crumb, EN_ATTR_ATK));
        Step();
    }
    EXPECT_EQ(answers, "111222333333");
}

TEST_F(BuffTest, LastsLongerAsAttributesSay) {
    using enum BuffPropertySubType;
    using enum ResSkillAttrType;
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    const struct {
        BuffPropertySubType subType;
        ResSkillAttrType giver;
        int time;
    } kCases[] = {{BUFFPROPERTYSUBTYPE_DEFAULT, EN_SKILLATTR_MIN, 1650},
                  {BUFFPROPERTYSUBTYPE_SILENT, EN_SKILLATTR_MIN, 1950},
                  {BUFFPROPERTYSUBTYPE_BURN, EN_SKILLATTR_SKILL_BURN_TIME_ADD, 2250}};
    std::vector<ResBuffDescExport> all;
    for (const auto& [subType, giver, time] : kCases) {
        all.push_back(BuffRow(static_cast<int>(all.size()) + 1, BUFFEFFECTTYPE_TARGETVISION));
        all.back().m_iContinueTime = 1000;
        all.back().m_chSubBuffType = static_cast<int8_t>(subType);
        all.back().m_chSkillDescType = static_cast<int8_t>(kKind);
    }
    rows.Write(all);
    for (int i = 0; i < 3; ++i) {
        SetUp();
        AttrsOf(*lamp).AttrOpeAdd(kKind, kCases[i].giver, 500, ATTRADDTYPE::ATTRADD_UPADD);
        AttrsOf(*lamp).AttrOpeAdd(kKind, kCases[i].giver, 1000, ATTRADDTYPE::ATTRADD_UPADDMUL);
        Set(*lamp, EN_ATTR_NEGATIVE_TIMEADD, 2000);
        Set(*crumb, EN_ATTR_BURN_TIME_ADD, 2000);
        Attach(*crumb, i + 1, *lamp);
        EXPECT_EQ(BuffsOf(*crumb).GetBuffByBuffID(i + 1)->GetContinueTime(), kCases[i].time) << i;
    }
}

TEST_F(BuffTest, TwoStunsNeedTwoEnds) {
    auto byHits = BuffRow(3, BUFFEFFECTTYPE_SWIM);
    byHits.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    byHits.m_iDoAmount = -1;
    auto inItsPlace = BuffRow(4, BUFFEFFECTTYPE_SWIM);
    inItsPlace.m_iGroupID = 3;
    inItsPlace.m_chMergeType = static_cast<int8_t>(BuffMergeType::BUFFERMERGRES_CASTERREPLACE);
    rows.Write<ResBuffDescExport>(
        {BuffRow(1, BUFFEFFECTTYPE_SWIM), BuffRow(2, BUFFEFFECTTYPE_SWIM), byHits, inItsPlace});
    SetUp();
    Attach(*crumb, 1, *lamp, 300);
    Attach(*crumb, 2, *lamp, 500);
    Attach(*crumb, 3, *lamp);
    for (int hit = 0; hit < 3; ++hit)
        BuffsOf(*crumb).OnTrigBuffEffect(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    Attach(*crumb, 4, *lamp, 100);  // ends once, though the one before it stunned three times
    std::string held;
    for (int i = 0; i < 7; ++i) {
        held += BuffsOf(*crumb).IsCanMove() ? "-" : "x";
        Step();
    }
    EXPECT_EQ(held, "xxxxx--");
    Attach(*crumb, 4, *lamp);
    Attach(*crumb, 3, *lamp);
    EXPECT_TRUE(BuffsOf(*crumb).IsCanMove()) << "the one in its place waits for a hit";
}

TEST_F(BuffTest, NothingComesOverWhoIsImmuneToIt) {
    using Buffs = Ids::Buffs;
    for (const auto& [immunity, buff] : {std::pair(ResAttrType::EN_ATTR_IMM_SWIM, Buffs::Held),
                                         {ResAttrType::EN_ATTR_IMM_BEATBACK, Buffs::Swept},
                                         {ResAttrType::EN_ATTR_IMM_FIRE_DAMAGE, Buffs::Singed}})
        for (const bool isImmune : {false, true}) {
            BattleActor* victim = Put(BattleTeamType::RED, kCrumb, {0, 0, 60000});
            Set(*victim, immunity, isImmune);
            EXPECT_EQ(Attach(*victim, buff, *lamp), !isImmune) << buff;
        }
}

TEST_F(BuffTest, ATrapTakesOnlyWhatHidesOrRevealsIt) {
    const auto rowOf = [](int unit) {
        return *GameCoreDataMgr::Instance()->GetGameData<ResMobaMonsterDescExport>(unit);
    };
    auto trap = rowOf(kCrumb);
    trap.m_chActorType = static_cast<int8_t>(BattleActorType::STASISTRAP);
    rows.Write<ResMobaMonsterDescExport>({rowOf(kSmallLamp), trap});
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_TARGETVISION),
                                   BuffRow(2, BUFFEFFECTTYPE_STEALTH),
                                   BuffRow(3, BUFFEFFECTTYPE_ANTISTEALTH)});
    SetUp();
    for (const int buff : {1, 2, 3}) EXPECT_EQ(Attach(*crumb, buff, *lamp), buff != 1) << buff;
}

TEST_F(BuffTest, EachGuardKeepsItsOwnBuffsOff) {
    using enum BuffPropertyType;
    const std::tuple<BuffPropertyType, BuffEffectType, bool> kinds[] = {
        {BUFFPROPERTYTYPE_USEFUL, BUFFEFFECTTYPE_SETATTR, false},
        {BUFFPROPERTYTYPE_USEFUL, BUFFEFFECTTYPE_TARGETVISION, false},
        {BUFFPROPERTYTYPE_UNUSEFUL, BUFFEFFECTTYPE_TARGETVISION, false},
        {BUFFPROPERTYTYPE_HARMFUL, BUFFEFFECTTYPE_TARGETVISION, false},
        {BUFFPROPERTYTYPE_HARMFUL, BUFFEFFECTTYPE_TARGETVISION, true}};  // passes immunity to magic
    std::vector<ResBuffDescExport> all;
    for (const auto& [type, effect, passes] : kinds) {
        all.push_back(BuffRow(static_cast<int>(all.size()), effect));
        all.back().m_chBuffType = static_cast<int8_t>(type);
        all.back().m_chIsIgnoreImm = passes;
    }
    // What arrives from an enemy and from a friend.
    const std::pair<BuffEffectType, const char*> guards[] = {
        {BUFFEFFECTTYPE_TARGETVISION, "xxxxx xxxxx"}, {BUFFEFFECTTYPE_MGCIMM, "x---x xxx-x"},
        {BUFFEFFECTTYPE_GOD, "x---- xxx--"},          {BUFFEFFECTTYPE_DIVINESHIELD, "x---- xxx--"},
        {BUFFEFFECTTYPE_SUPERBODY, "xxx-- xxx--"},    {BUFFEFFECTTYPE_IMMDELBUFF, "xx--- xx---"}};
    for (const auto& [guard, arriving] : guards)
        all.push_back(BuffRow(static_cast<int>(all.size()), guard));
    rows.Write(all);
    for (int id = std::size(kinds); const auto& [guard, arriving] : guards) {
        SetUp();
        Attach(*crumb, id++, *crumb);
        std::string result;
        for (BattleActor* giver : {lamp, neighbour}) {
            if (giver == neighbour) result += " ";
            for (int i = 0; i < 5; ++i) result += Attach(*crumb, i, *giver) ? "x" : "-";
        }
        EXPECT_EQ(result, arriving) << static_cast<int>(guard);
    }
}

TEST_F(BuffTest, LeadersTakeTheirOwnBuffAndTheDeadKeepWhatIsToLast) {
    auto lasting = BuffRow(2, BUFFEFFECTTYPE_TARGETVISION);
    lasting.m_chRemoveType = static_cast<int8_t>(BuffRemoveType::BUFFREMOVETYPE_GOD);
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_TARGETVISION), lasting});
    SetUp();
    BattleActor* captain = Put(BattleTeamType::RED, Units::ShardCaptain, {0, 0, 60000});
    for (BattleActor* actor : {crumb, captain}) {
        BuffsOf(*actor).AttachBuff({.normalBuffId = 1, .heroBuffId = 2, .giver = lamp});
        EXPECT_TRUE(BuffsOf(*actor).IsHaveBuffId(actor == captain ? 2 : 1));
        Kill(*actor, lamp);
        EXPECT_EQ(CountBuffs(*actor), actor == captain);
    }
}

TEST_F(BuffTest, WhoeverIsControlledTwiceComesHomeOnce) {
    using enum BattleTeamGroupType;
    auto row = BuffRow(1, BUFFEFFECTTYPE_MINDCTR);
    row.m_iDoAmount = 2;
    rows.Write<ResBuffDescExport>({row});
    SetUp();
    BattleTeam& red = *Team(BattleTeamType::RED);
    red.OnJoinBattleTeamGroup(TEAMGROUP1, 0, crumb);
    BattleActor* other = Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 40000});
    Attach(*crumb, 1, *lamp, 200);
    Attach(*crumb, 1, *other, 400);
    std::string teams;
    for (int i = 0; i < 5; ++i) {
        teams += Team(BattleTeamType::BLUE)->GetActorList().Contains(crumb) ? "b" : "r";
        Step();
        if (i == 0) red.OnSwitchMemberTeamGroup(true, TEAMGROUP1, TEAMGROUP2, 0, 0, false, nullptr);
    }
    EXPECT_EQ(teams, "bbbbr");
    EXPECT_EQ(crumb->GetBattleTeamGroup(), red.GetBattleTeamGroup(TEAMGROUP2));

    Attach(*crumb, 1, *lamp, 200);
    Attach(*crumb, 1, *neighbour, 400);  // wins it back
    EXPECT_EQ(crumb->GetBattleTeam(), &red);
    Step(5);
    EXPECT_EQ(crumb->GetBattleTeamGroup(), red.GetBattleTeamGroup(TEAMGROUP2));
}

TEST_F(BuffTest, MergesAsItsRowSays) {
    std::vector<ResBuffDescExport> all;
    for (int merge = 0; merge <= 9; ++merge) {
        auto row = BuffRow(10 + merge, BUFFEFFECTTYPE_GOD);
        row.m_chMergeType = static_cast<int8_t>(merge);
        row.m_EffectInfos[0].m_chType = static_cast<int8_t>(BUFFEFFECTTYPE_TARGETVISION);
        all.push_back(row);
    }
    rows.Write(all);
    SetUp();
    // Twice from one giver and once from another: how many there are, and the first one's layers.
    std::string results;
    for (int merge = 0; merge <= 9; ++merge) {
        BattleActor* owner = Put(BattleTeamType::RED, Units::Crumb, {0, 0, 60000});
        for (BattleActor* giver : {lamp, lamp, neighbour})
            results += Attach(*owner, 10 + merge, *giver) ? "+" : "-";
        results += std::to_string(CountBuffs(*owner)) + "/" +
                   std::to_string(BuffsOf(*owner).GetBuffList()[0]->GetStackAmount()) + " ";
    }
    EXPECT_EQ(results, "+++3/1 +++2/2 +++1/3 +++2/1 +-+2/1 +--1/1 +++1/1 +++2/1 +++2/1 +-+2/1 ");
}

TEST_F(BuffTest, BuffsThatSetEachOtherOffWithoutEndAreCut) {
    // Each of these gives itself to its owner again: because it acts, as an effect of its own, and
    // because it gained a layer. The last ones branch: each gives the next one twice.
    auto byActing = BuffRow(1, BUFFEFFECTTYPE_TARGETVISION);
    byActing.m_chMergeType = 0;
    byActing.m_BuffEvents[0] = Event(BUFFEVENTTRIGTYPE_BUFFTRIG, BUFFEVENTTYPE_CASTBUFF, {0, 1, 1});
    auto byLayers = BuffRow(3, BUFFEFFECTTYPE_TARGETVISION);
    byLayers.m_BuffEvents[0] =
        Event(BUFFEVENTTRIGTYPE_LAYER_CHANGE, BUFFEVENTTYPE_CASTBUFF, {0, 3, 3});
    std::vector<ResBuffDescExport> all{byActing, BuffRow(2, BUFFEFFE_ADD_BUFF, {2, 1}), byLayers,
                                       BuffRow(30, BUFFEFFECTTYPE_TARGETVISION)};
    for (int id = 10; id < 30; ++id) {
        all.push_back(BuffRow(id, BUFFEFFE_ADD_BUFF, {id + 1, 2}));
        all.back().m_chMergeType = 0;
    }
    rows.Write(all);
    SetUp();
    for (const int id : {1, 2, 3, 10}) {
        const std::string before = log.Text();
        Attach(*crumb, id, *crumb);
        if (id == 3) Attach(*crumb, id, *crumb);
        const std::string said = log.Text().substr(before.size());
        EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1) << said;
        EXPECT_THAT(said, testing::HasSubstr("without end: buff " + std::to_string(id)));
        BuffsOf(*crumb).RemoveAllBuff();
        Step();
    }
    EXPECT_TRUE(Attach(*crumb, 29, *crumb));  // and the next ones act again
    EXPECT_EQ(CountBuffs(*crumb), 2);
}

TEST_F(BuffTest, ABuffThatEndsItselfAtItsEndEnds) {
    auto row = BuffRow(1, BUFFEFFECTTYPE_SWIM);
    row.m_BuffEvents[0] =
        Event(BUFFEVENTTRIGTYPE_BUFFEND, BUFFEVENTTYPE_APPOINT_LAYER_CASTBUFF, {1, 2});
    rows.Write<ResBuffDescExport>({row, BuffRow(2, BUFFEFFECTTYPE_TARGETVISION)});
    SetUp();
    Attach(*crumb, 1, *lamp, 100);
    Step(2);
    EXPECT_TRUE(BuffsOf(*crumb).IsCanMove());
    EXPECT_TRUE(BuffsOf(*crumb).IsHaveBuffId(2));
    EXPECT_EQ(CountBuffs(*crumb), 1);
}

/// Both use the same object.
TEST_F(BuffTest, ABuffShowsNothingOfTheOneBeforeIt) {
    struct : EverythingShown {
        std::string flows;
        int ExecuteBattleDispayFlow(const std::string& flow, const RuntimeFlowParam&) override {
            flows += flow;
            return 0;
        }
    } shown;
    auto sparkling = BuffRow(1, BUFFEFFECTTYPE_SWIM);
    sparkling.m_szTrigEffectDataFile = "sparks";
    rows.Write<ResBuffDescExport>({sparkling, BuffRow(2, BUFFEFFECTTYPE_SWIM)});
    SetUp();
    BattleDisplayUtils::Register(nullptr, &shown);
    Attach(*crumb, 1, *lamp, 100);
    BuffsOf(*crumb).GetBuffList()[0]->GetBuffExport()->SetShowTips(false);
    Step(2);
    Attach(*crumb, 2, *lamp);
    EXPECT_EQ(shown.flows, "");
    EXPECT_TRUE(BuffsOf(*crumb).GetBuffList()[0]->GetBuffExport()->GetShowTips());
    BattleDisplayUtils::Register(nullptr, &display);
}

TEST_F(BuffTest, FieldsOfOneKindShareTheirBuffs) {
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = 5;
    field.m_iCheckPeriod = 100;
    field.m_iTargetType = static_cast<int>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    field.m_ShapeParam[0] = 20000;
    field.m_TriggerEffects[0].m_chSkillFieldParamType =
        static_cast<int8_t>(SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BUFF);
    field.m_TriggerEffects[0].m_TriggerParam[0] = 1;
    field.m_TriggerEffects[0].m_TriggerParam[1] = -1;
    field.m_chIMMSpell = 1;
    rows.Write<ResMobaSkillFieldExport>({field});
    rows.Write<ResBuffDescExport>(
        {BuffRow(1, BUFFEFFECTTYPE_SWIM), BuffRow(2, BUFFEFFECTTYPE_SPELLSHIELD)});
    SetUp();
    Attach(*neighbour, 2, *neighbour, 100);  // keeps it out until the first look
    for (const int time : {300, 600})
        battle->GetSkillMgr()->CreateSkillField(battle, lamp, Skill(kGlint)->GetSkillDataCopy(), 5,
                                                PlaceOf(*crumb), nullptr, time);
    std::string held, shielded;
    for (int i = 0; i < 8; ++i) {
        held += BuffsOf(*crumb).IsCanMove() ? "-" : "x";
        shielded += BuffsOf(*neighbour).IsCanMove() ? "-" : "x";
        Step();
    }
    EXPECT_EQ(held, "xxxxxx--");
    EXPECT_EQ(shielded, "--xxxx--");
    EXPECT_EQ(Pooled(), 0);
}

TEST_F(BuffTest, WhoHasLearnedASkillKeepsItWhenABuffTakesItBack) {
    constexpr int kSpark = Skills::Spark * 100 + 1, kArc = Skills::Arc * 100 + 1;
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_ADDSKILL, {kSpark}),
                                   BuffRow(2, BUFFEFFECTTYPE_ADDSKILL, {kArc}),
                                   BuffRow(3, BUFFEFFECTTYPE_ADDSKILL, {kArc})});
    SetUp();
    BattleActorSkillMgr& bank = SkillsOf(*lamp);
    bank.OnAddEquipSkill(kSpark);
    for (const int buff : {1, 2, 3}) Attach(*lamp, buff, *lamp);
    BuffsOf(*lamp).RemoveBuffByBuffID(1);
    EXPECT_TRUE(Skill(Skills::Spark));
    BuffsOf(*lamp).RemoveBuffByBuffID(2);
    EXPECT_TRUE(Skill(Skills::Arc)) << "the other buff still lends it";
    BuffsOf(*lamp).RemoveBuffByBuffID(3);
    EXPECT_FALSE(Skill(Skills::Arc));
    Attach(*lamp, 2, *lamp);
    bank.OnAddEquipSkill(kArc);
    BuffsOf(*lamp).RemoveBuffByBuffID(2);
    EXPECT_TRUE(Skill(Skills::Arc)) << "learned meanwhile";
}

/// A buff lends the lamp a skill with a fore-swing and ends in the middle of it.
TEST_F(BuffTest, ALentSkillGoesBackWhenItsLastCastIsOver) {
    constexpr int kLent = 900;
    GameDataMgr games;
    games.OnInit();
    std::vector<ResSkillDescExport> skills;
    for (const auto* row : games.GetGameDataList<ResSkillDescExport>())
        for (int i = 0; i < 2 && row->iSkillID() == kGlint * 100 + 1; ++i) skills.push_back(*row);
    ASSERT_EQ(skills.size(), 2u);
    skills[1].m_iSkillID = kLent * 100 + 1;
    skills[1].m_iGroupID = kLent;
    skills[1].m_chHasAtkRoll = 1;
    skills[1].m_iSkillBeforeRollTime = 400;
    skills[1].m_iSkillAtkTime = 500;
    rows.Write(skills);
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_ADDSKILL, {kLent * 100 + 1})});
    Graph("Glint", "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>");
    SetUp();
    BattleActorSkillMgr& bank = SkillsOf(*lamp);
    const int length = bank.GetSkillLength(SkillType::SKILLTYPE_AUTO);
    Attach(*lamp, 1, *lamp);
    ASSERT_TRUE(Cast(kLent));
    EXPECT_TRUE(MindOf(*lamp).IsSkillBeforeRoll());
    Step(2);
    MindOf(*lamp).SetInputParamCmdSkill(Skill(kLent), SkillCastInputMode{}, {}, crumb);

    BuffsOf(*lamp).RemoveBuffByBuffID(1);
    EXPECT_EQ(Skill(kLent), nullptr);
    EXPECT_EQ(MindOf(*lamp).GetBevCmdCastSkillParam()->mobaSkill, nullptr);
    EXPECT_EQ(bank.GetSkillLength(SkillType::SKILLTYPE_AUTO), length);
    Step(20);
    EXPECT_FALSE(MindOf(*lamp).IsSkillBeforeRoll());
    EXPECT_EQ(Pooled(), 0);
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("SkillRuntime")));
}

}  // namespace
