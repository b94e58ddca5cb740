/*
 * Checks how skills, buffs, announcements and statistics react when something is done to or by an
 * actor. The largest test gives the lamp a skill or buff for each of many triggers, with the
 * trigger's number added to a base ID, calls one hook of the actor, and reads from cooldowns and
 * buff layers which of them reacted. The others follow single deeds through a running battle.
 * Tests that need changed tables write the rows first and then call SetUp() again to start a
 * battle with them, so they take actors from the fixture only after that call.
 */
#include <map>
#include <set>

#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/TeamCreateDataParam.h"
#include "battle/core/export/BattleExport.h"
#include "battle/protocol/Statistics.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "tables/Enumerations.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"

namespace {

using enum SkillTrigCastType;
using enum BuffEffectTrigType;
using enum BuffEventTrigType;

constexpr auto kDirect = SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_DIRECT;
constexpr auto kPhysical = SkillDmgType::SKILLDMGTYPE_PHY;
constexpr auto kMagic = SkillDmgType::SKILLDMGTYPE_MGC;

/// A lamp that has a skill and buffs for whatever may happen to it.
struct DeedsTest : StrikeScene {
    // A trigger's number is added to these bases: the buff for effect trigger 5 is 105, the one
    // for event trigger 5 is 205. So kLastEffect mustn't exceed 100, or the two ranges would run
    // into each other. The skill with trigger 0 serves as the normal attack.
    static constexpr int kSkills = 900, kAttack = kSkills, kEffects = 100, kEvents = 200;
    // Rows are written from trigger 0 on, but the lamp learns the skills from kFirstSkill to
    // kLastSkill.
    static constexpr int kFirstSkill = static_cast<int>(SKILLTRIGTYPE_DEAD),
                         kLastSkill = static_cast<int>(SKILLTRIGTYPE_BE_CONTROL);
    /// Later effects wait for other buffs.
    static constexpr int kLastEffect = static_cast<int>(BUFFTRIGTYPE_SPECACTORNORMALSKILLHIT);
    static constexpr int kLastEvent = static_cast<int>(BUFFEVENTTRIGTYPE_DAMAGE_CRI);
    // Handed to the hooks as the skill behind a blow. Both claim to be Glint, which WhatCounts()
    // names for triggers without a case of their own.
    SkillDataCopy attack, spell;

    DeedsTest() {
        attack.bNormalSkillType = true;
        spell.m_bAutoSkill = true;
        spell.skillAttackType = SkillAttackType::ATTACK_TYPR_INSERT;
        attack.iSkillGroupID = spell.iSkillGroupID = kGlint;
    }
    /// Some are narrowed down by their first parameter.
    static int WhatCounts(BuffEffectTrigType type) {
        // A trigger that compares its parameter with something other than the skill needs a case
        // here, or its buff would wait for the wrong thing and stay silent. The crumb has to match
        // in two ways: by its type when it is killed and by its ID when it strikes.
        switch (type) {
            case BUFFTRIGTYPE_BEHIT:
                return 0;
            case BUFFTRIGTYPE_KILLACTOR:
                return static_cast<int>(BattleActorType::DOGFACE);
            case BUFFTRIGTYPE_SPECQWERSKILLHIT:
                return kCrumb;
            default:
                return kGlint;
        }
    }
    void WriteRows() {
        // The pointer leads into the loaded table and not into the vector below, so it stays valid
        // while the vector grows. All copies are made before Write() is called.
        const auto* glint =
            GameCoreDataMgr::Instance()->GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
        std::vector<ResSkillDescExport> skills{*glint};
        for (int type = 0; type <= kLastSkill; ++type) {
            ResSkillDescExport& skill = skills.emplace_back(*glint);
            // Trigger 5, for example, gets group 905 and the ID 90501.
            skill.m_iGroupID = kSkills + type;
            skill.m_iSkillID = skill.m_iGroupID * 100 + 1;
            skill.m_chAutoTrigCastType = static_cast<int8_t>(type);
            // Aimed at the lamp itself, so that the cast doesn't depend on whom the skill can
            // reach.
            skill.m_chSkillPointType = static_cast<int8_t>(SkillPointType::SKILLPOINTTYPE_SLFE);
            skill.m_chSkillTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_SELF);
        }
        // Index 0 is Glint, so index 1 is the skill with trigger 0, which is kAttack.
        skills[1].m_chAutoType = static_cast<int8_t>(SkillType::SKILLTYPE_NORMAL);
        rows.Write(skills);
        // A layer more for each time.
        const auto more = [](BuffEventTrigType when) {
            return Event(when, BuffEventType::BUFFEVENTTYPE_LAYERCHANGE, {0});
        };
        std::vector<ResBuffDescExport> buffs;
        for (int type = 1; type <= kLastEffect; ++type) {
            auto& buff = buffs.emplace_back(
                BuffRow(kEffects + type, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
            buff.m_iDoAmount = 99;
            buff.m_chRemoveType = static_cast<int8_t>(BuffRemoveType::BUFFREMOVETYPE_GOD);
            buff.m_chTrigType = static_cast<int8_t>(type);
            buff.m_TrigParams[0] = WhatCounts(static_cast<BuffEffectTrigType>(type));
            // That an effect was set off can't be read from the buff directly. This event answers
            // it with another layer, which the test can count.
            buff.m_BuffEvents[0] = more(BUFFEVENTTRIGTYPE_BUFFTRIG);
        }
        for (int type = 1; type <= kLastEvent; ++type) {
            auto& buff = buffs.emplace_back(
                BuffRow(kEvents + type, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
            buff.m_chRemoveType = static_cast<int8_t>(BuffRemoveType::BUFFREMOVETYPE_GOD);
            // Here the trigger under test is the event itself, so no effect has to be set off
            // first.
            buff.m_BuffEvents[0] = more(static_cast<BuffEventTrigType>(type));
        }
        rows.Write(buffs);
    }
};

TEST_F(DeedsTest, SetOffTheSkillsAndBuffsThatWaitForThem) {
    // Each case lists exactly what has to react: an unexpected skill or buff fails it as much as a
    // silent one.
    const struct {
        const char* name;
        // A plain function pointer. A lambda converts to it only without captures, so a case gets
        // whatever it needs through the parameters.
        void (*happen)(DeedsTest& scene, BattleActor& lamp, BattleActor* crumb);
        std::set<SkillTrigCastType> skills;
        std::set<BuffEffectTrigType> effects;
        std::set<BuffEventTrigType> events;
    } cases[] = {
        {"hit by an attack",
         [](auto& scene, auto& lamp, auto* crumb) {
             // Calls the hook without a real blow, so whatever reacts was set off by this call.
             // The fourth argument says whether the hit is critical.
             lamp.OnBeAttacked(crumb, 1, 0, false, kPhysical, &scene.attack, kDirect, 0);
         },
         {SKILLTRIGTYPE_BEHIT, SKILLTRIGTYPE_NORMALSKILLBEHIT, SKILLTRIGTYPE_PHYDMGHIT},
         {BUFFTRIGTYPE_BEHIT, BUFFTRIGTYPE_SPECACTORNORMALSKILLHIT},
         {BUFFEVENTTRIGTYPE_BEDAMAGE, BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE,
          BUFFEVENTTRIGTYPE_BENORMALSKILLDAMAGE, BUFFEVENTTRIGTYPE_NORMALSKILLREDAMGE,
          BUFFEVENTTRIGTYPE_BENOPHYDAMAGE, BUFFEVENTTRIGTYPE_STEALUNIONS}},
        {"hit critically by a spell",
         [](auto& scene, auto& lamp, auto* crumb) {
             // Compared with the attack above, the triggers for normal attacks and physical damage
             // drop out, while those for auto skills and critical hits come in.
             lamp.OnBeAttacked(crumb, 1, 0, true, kMagic, &scene.spell, kDirect, 0);
         },
         {SKILLTRIGTYPE_BEHIT, SKILLTRIGTYPE_AUTOSKILLBEHIT, SKILLTRIGTYPE_INSERTDMGHIT},
         {BUFFTRIGTYPE_BEHIT, BUFFTRIGTYPE_BEHITCRI, BUFFTRIGTYPE_SPECQWERSKILLHIT},
         {BUFFEVENTTRIGTYPE_BEDAMAGE, BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE,
          BUFFEVENTTRIGTYPE_STEALUNIONS}},
        {"hit by its own blow, thrown back",
         [](auto& scene, auto& lamp, auto* crumb) {
             // A critical attack that would otherwise set off a good deal must set off nothing
             // when it is damage thrown back.
             lamp.OnBeAttacked(crumb, 1, 0, true, kPhysical, &scene.attack,
                               SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_REBORT, 0);
         },
         {},
         {},
         {}},
        {"attacks critically",
         [](auto& scene, auto& lamp, auto* crumb) {
             // The other side of a hit: the lamp now strikes, and the triggers for being hit have
             // to stay silent.
             lamp.OnAttack(crumb, 1, 0, true, &scene.attack, kDirect);
         },
         {SKILLTRIGTYPE_NORMALEACHHIT, SKILLTRIGTYPE_UNPASSIVESKILLDAMAGE},
         {BUFFTRIGTYPE_NORMALEACHHIT},
         {BUFFEVENTTRIGTYPE_DMGTARGET, BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE,
          BUFFEVENTTRIGTYPE_DAMAGE_CRI}},
        {"strikes with a spell",
         [](auto& scene, auto& lamp, auto* crumb) {
             lamp.OnAttack(crumb, 1, 0, false, &scene.spell, kDirect);
         },
         {SKILLTRIGTYPE_UNPASSIVESKILLDAMAGE, SKILLTRIGTYPE_QWERSKILLDAMAGE},
         {},
         {BUFFEVENTTRIGTYPE_DMGTARGET, BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE}},
        {"touches with an attack",
         [](auto& scene, auto& lamp, auto* crumb) {
             lamp.OnSkilIHitInputTarget(&scene.attack, crumb);
         },
         {SKILLTRIGTYPE_NORMALHIT},
         {BUFFTRIGTYPE_NORMALHIT},
         {BUFFEVENTTRIGTYPE_NORMALSKILLHIT}},
        {"touched by an attack",
         [](auto& scene, auto& lamp, auto* crumb) { lamp.OnBeSkilIHit(&scene.attack, crumb); },
         {SKILLTRIGTYPE_BENORMALHIT},
         {},
         {}},
        {"kills",
         [](auto& scene, auto& lamp, auto* crumb) { lamp.OnKillTarget(crumb, 1, &scene.attack); },
         {SKILLTRIGTYPE_KILLTARGET},
         {BUFFTRIGTYPE_KILLACTOR},
         {}},
        {"is about to die",
         [](auto&, auto& lamp, auto* crumb) { lamp.OnBeCritHit(crumb); },
         {SKILLTRIGTYPE_BECRITHIT},
         {BUFFTRIGTYPE_BECRITHIT},
         {}},
        {"dies",
         [](auto&, auto& lamp, auto* crumb) { lamp.OnDie(crumb); },
         {SKILLTRIGTYPE_DEAD},
         {BUFFTRIGTYPE_DEAD},
         {}},
        {"casts",
         [](auto& scene, auto& lamp, auto* crumb) {
             lamp.OnPreCastSkill(scene.Skill(kGlint), false, SkillInputCastType::AUTO, crumb, 0);
         },
         {SKILLTRIGTYPE_CASTAUTOSKILL},
         {BUFFTRIGTYPE_CASTSKILL},
         {BUFFEVENTTRIGTYPE_STEALUNIONS, BUFFEVENTTRIGTYPE_BMSTEALUNIONS,
          BUFFEVENTTRIGTYPE_CASTQWERSKILL}},
        {"begins an attack",
         [](auto& scene, auto& lamp, auto* crumb) {
             // No other case needs the attack, so it is learned here and not in the loop below.
             scene.Learn(kAttack);
             lamp.OnPreCastSkill(scene.Skill(kAttack), false, SkillInputCastType::AUTO, crumb, 0);
         },
         {SKILLTRIGTYPE_CASTNORMALSKILL},
         {},
         {BUFFEVENTTRIGTYPE_STEALUNIONS, BUFFEVENTTRIGTYPE_BMSTEALUNIONS}},
        {"has swung",
         [](auto& scene, auto& lamp, auto*) {
             lamp.OnSkillBerforeAttkRoll(scene.Skill(kGlint), 0);
         },
         {SKILLTRIGTYPE_CASTQWERSKILLROLLEND},
         {BUFFTRIGTYPE_CASTSKILLCNT},
         {BUFFEVENTTRIGTYPE_SKILLCASTCNT}},
        {"is protected from a spell",
         [](auto&, auto& lamp, auto* crumb) { lamp.OnSkillSpellShield(crumb, true); },
         {},
         {},
         {BUFFEVENTTRIGTYPE_SPELLFIELDDO}},
        {"gains a level",
         [](auto&, auto& lamp, auto*) { lamp.OnLevelUp(); },
         {SKILLTRIGTYPE_LEVELUP},
         {},
         {}},
        {"sees the night",
         [](auto&, auto& lamp, auto*) { lamp.OnNightDayChanged(NightDayType::NIGHTDAYTYPE_NIGHT); },
         {SKILLTRIGTYPE_Day2NIGHT},
         {},
         {}},
        {"sees the day",
         [](auto&, auto& lamp, auto*) {
             // CHANGEDAY is expected here but not at nightfall. NightFollowsDayForAllWhoAreThere
             // relies on that difference when it counts layers.
             lamp.OnNightDayChanged(NightDayType::NIGHTDAYTYPE_DAYTIME);
         },
         {SKILLTRIGTYPE_NIGHT2DAY},
         {},
         {BUFFEVENTTRIGTYPE_CHANGEDAY, BUFFEVENTTRIGTYPE_ELFTALENTBUFFREMOVE}},
        {"calls somebody",
         [](auto&, auto& lamp, auto* crumb) { lamp.OnCallSummmonActor(crumb); },
         {SKILLTRIGTYPE_CALLSUMMONED},
         {},
         {}},
        {"loses whom it called",
         [](auto& scene, auto& lamp, auto*) {
             // Creating a unit with the lamp as its summoner sets off nothing by itself; its death
             // is what has to be noticed.
             Kill(*BattleSpawnUtils::CreateBattleActor(scene.battle, kSmallLamp, {},
                                                       LogicVector3::forward, BattleTeamType::BLUE,
                                                       &lamp, false, nullptr));
         },
         {SKILLTRIGTYPE_SUMMONEDDEAD},
         {},
         {}},
        {"loses health",
         [](auto&, auto& lamp, auto*) { SetHealth(lamp, 50); },
         {},
         {},
         {BUFFEVENTTRIGTYPE_ATTRHPCHANGE}},
    };
    // Written once for all cases; SetUp() in the loop starts each battle with these rows.
    WriteRows();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // A new battle for each case, as cooldowns and layers left by the one before would look
        // like reactions.
        SetUp();
        for (int type = kFirstSkill; type <= kLastSkill; ++type) Learn(kSkills + type);
        for (int type = 1; type <= kLastEffect; ++type) Attach(*lamp, kEffects + type, *lamp);
        for (int type = 1; type <= kLastEvent; ++type) Attach(*lamp, kEvents + type, *lamp);
        // The layers are noted just before the deed, so whatever the attaching itself set off
        // doesn't count.
        std::map<int, int> layers;
        for (const Buff* buff : BuffsOf(*lamp).GetBuffList())
            layers[buff->GetBuffID()] = buff->GetStackAmount();
        c.happen(*this, *lamp, crumb);
        std::set<SkillTrigCastType> skills;
        // A skill that was cast is cooling down. This is read without a step in between, so the
        // cast must begin within the hook, and the row copied from Glint must have a cooldown.
        for (int type = kFirstSkill; type <= kLastSkill; ++type)
            if (Skill(kSkills + type)->IsInCDing())
                skills.insert(static_cast<SkillTrigCastType>(type));
        std::set<BuffEffectTrigType> effects;
        std::set<BuffEventTrigType> events;
        for (const Buff* buff : BuffsOf(*lamp).GetBuffList()) {
            // A buff that came during the deed has no entry, which reads as 0 layers and so counts
            // as a reaction. A buff that has gone isn't noticed.
            if (buff->GetStackAmount() == layers[buff->GetBuffID()]) continue;
            // Triggers start at 1, so IDs above 200 belong to events: 205 gives event 5, while 105
            // gives effect 5.
            if (buff->GetBuffID() > kEvents)
                events.insert(static_cast<BuffEventTrigType>(buff->GetBuffID() - kEvents));
            else
                effects.insert(static_cast<BuffEffectTrigType>(buff->GetBuffID() - kEffects));
        }
        EXPECT_EQ(skills, c.skills);
        EXPECT_EQ(effects, c.effects);
        EXPECT_EQ(events, c.events);
    }
}

TEST_F(DeedsTest, BreakTheChantsWhoseRowSaysSo) {
    using enum SkillAutoBreakBehaviType;
    // Each deed is paired with the break types of the row at which it ends a chant. Type 2 is in
    // none of the sets, so that chant has to survive all four deeds.
    const std::pair<SkillAutoBreakBehaviType, std::set<int>> cases[] = {
        {SKILLAUTOBREAKBEHAVITYPE_SKILLBEFOREROLL, {1, 3, 4}},
        {SKILLAUTOBREAKBEHAVITYPE_AUTOCASTSKILL, {5, 6}},
        {SKILLAUTOBREAKBEHAVITYPE_MOVE, {3, 4, 6}},
        {SKILLAUTOBREAKBEHAVITYPE_CMD, {7}}};
    // The skill leads from its start straight to a chant, so nothing else can come before it.
    rows.WriteAsset("Assets/Res/data/Skill/Glint.xml",
                    GraphText("<StartNode ID='1'/><ChantNode ID='2'>"
                              "<f name='mInterTime' val='300'/></ChantNode>",
                              {{1, "mOutput", 2}}));
    for (int level = 1; level <= 7; ++level) {
        ResSkillDescExport chant =
            *GameCoreDataMgr::Instance()->GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
        chant.m_chHasChat = 1;
        chant.m_iSkillChatTime = 1000;
        chant.m_chSkillAutoBeakType = static_cast<int8_t>(level);
        rows.Write<ResSkillDescExport>({chant});
        for (const auto& [deed, levels] : cases) {
            // Started anew for each deed, since one that breaks the chant would leave nothing for
            // the next to break.
            SetUp();
            ASSERT_TRUE(Cast(kGlint));
            // Two steps are 200 ms of a chant of 1000 ms, so it can't have ended by itself when
            // the deed comes.
            Step(2);
            ASSERT_TRUE(MindOf(*lamp).IsSkillChatting());
            lamp->OnBreakCastSkill(deed);
            EXPECT_EQ(MindOf(*lamp).IsSkillChatting(), !levels.contains(level))
                << level << " by " << static_cast<int>(deed);
        }
    }
}

/// What the display hears of the sky: "2:night" is from the third second.
struct Sky : BattleDispayEventDispatcher {
    std::string told;

    void Note(const char* what, NightDayType type) {
        // Whole seconds, rounded down: a change anywhere from 4000 to 4999 ms is told as 4.
        told += std::to_string(BattleCore::CurBattle()->GetBattleAccuTime() / 1000) + what +
                (type == NightDayType::NIGHTDAYTYPE_NIGHT ? "night " : "day ");
    }
    void OnPreNightDayChange(NightDayType type) override { Note(":soon ", type); }
    void OnNightDayChange(NightDayType type) override { Note(":", type); }
};

TEST_F(DeedsTest, NightFollowsDayForAllWhoAreThere) {
    ResMobaSceneDescExport scene =
        *GameCoreDataMgr::Instance()->GetGameData<ResMobaSceneDescExport>(
            params.stSceneParams.iSceneID);
    // Day and night change every 4 seconds, so night falls at 4 and day breaks at 8.
    scene.m_iNightDayTime = 4000;
    rows.Write<ResMobaSceneDescExport>({scene});
    WriteRows();
    SetUp();
    Sky sky;
    // Takes the place of the fixture's display, which is put back at the end of the test.
    BattleDisplayUtils::Register(nullptr, &sky);
    constexpr int kAtNight = kSkills + static_cast<int>(SKILLTRIGTYPE_Day2NIGHT);
    constexpr int kByDay = kEvents + static_cast<int>(BUFFEVENTTRIGTYPE_CHANGEDAY);
    Learn(kAtNight);
    Attach(*lamp, kByDay, *lamp);
    while (battle->GetBattleAccuTime() < 4200) Step();
    // Asked soon after nightfall, because the cooldown that proves the cast runs out again.
    EXPECT_TRUE(Skill(kAtNight)->IsInCDing());
    // The one layer is from attaching the buff; nightfall adds none.
    EXPECT_EQ(BuffsOf(*lamp).GetBuffByBuffID(kByDay)->GetStackAmount(), 1);
    while (battle->GetBattleAccuTime() < 10000) Step();
    // Daybreak at 8 seconds has added the second layer. The next night would fall at 12, after the
    // end of the test.
    EXPECT_EQ(BuffsOf(*lamp).GetBuffByBuffID(kByDay)->GetStackAmount(), 2);
    EXPECT_EQ(sky.told, "3:soon night 4:night 7:soon day 8:day ");
    // Sky is a local object, so the fixture's display must be back before it is destroyed. The
    // checks above are EXPECT_ for this reason too: a failed ASSERT_ would return before this
    // line.
    BattleDisplayUtils::Register(nullptr, &display);
}

TEST_F(DeedsTest, AHeroRisesWhereHeFellByASkillOfHisOwn) {
    // By an amount, a share, an amount and more for each of his 3 levels, or all of his 1000.
    const struct {
        // The share is in 1/10000, so 2500 of 1000 health is 250, and with the levels it is 300 +
        // 3 * 50 = 450. Every case sets perLevel, which shows that the other modes ignore it.
        int mode, amount, perLevel, health;
    } cases[] = {{0, 300, 50, 300}, {1, 2500, 50, 250}, {2, 300, 50, 450}, {3, 300, 50, 1000}};
    const LogicVector3 place(0, 0, -20000);
    for (const auto& [mode, amount, perLevel, health] : cases) {
        ResSkillDescExport skill =
            *GameCoreDataMgr::Instance()->GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
        skill.m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_SELFREVIVAL);
        skill.m_chSkillPointType = static_cast<int8_t>(SkillPointType::SKILLPOINTTYPE_SLFE);
        skill.m_chSkillTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_SELF);
        skill.m_chAutoTrigCastType = static_cast<int8_t>(SKILLTRIGTYPE_DEAD);
        // Parameter 0 is the wait of 2000 ms before he rises; the others are the first three
        // columns of the case in their order.
        for (int i = 0; const int param : {2000, mode, amount, perLevel})
            skill.m_AutoTrigCastCondParams[i++] = param;
        rows.Write<ResSkillDescExport>({skill});
        SetUp();
        BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
        SkillsOf(*hero).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
        SetLevel(*hero, 3);
        SetHealth(*hero, 1000);
        // Away from where he was put, so that rising on the spot can be told from going back to
        // the start.
        Walk(*hero, place);
        Kill(*hero);
        // 20 steps of 100 ms make up the whole wait, and he must still be down. 500 ms later he
        // has to be up.
        Step(20);
        EXPECT_FALSE(IsAlive(*hero));
        Step(5);
        ASSERT_TRUE(IsAlive(*hero));
        EXPECT_EQ(Health(*hero), health) << mode;
        EXPECT_EQ(PlaceOf(*hero).z, place.z);
    }
}

TEST_F(DeedsTest, KillsInARowAreAnnounced) {
    std::vector<ResBattleSettingDescExport> settings(2);
    using enum BattleCongfigType;
    settings[0].m_iTypeID = static_cast<int>(BATTLECONFIGTYPE_GANKKILLEVENTPARAM);
    // Gives 3, 4 and 5, the numbers of kills in a row at which events 2, 3 and 4 begin.
    for (int i = 0; i < 3; ++i) settings[0].m_Param[i] = 3 + i;
    settings[1].m_iTypeID = static_cast<int>(BATTLECONFIGTYPE_KILLDOGFACEEVENTPARAM);
    // Up to 1000 ms may pass between two kills of soldiers that count as in a row.
    settings[1].m_Param[1] = 1000;
    rows.Write(settings);
    SetUp();
    BattleActor* hero = PutHero(BattleTeamType::RED, {});
    const auto kill = [&](BattleActor* whom, int times) {
        std::string announced;
        for (; times > 0; --times) {
            display.events.clear();
            // Only the hook is called and the victim lives on, so the same hero can be killed six
            // times.
            lamp->OnKillTarget(whom, 1, nullptr);
            // Drops the event's name and keeps the rest from the first space on. Each event must
            // contain a space, as substr() throws otherwise.
            for (const std::string& event : display.events)
                announced += event.substr(event.find(' '));
            announced += ';';
        }
        return announced;
    };
    // Which CSBattleGankKillEvent it is, how many in a row, and how many at once.
    EXPECT_EQ(kill(hero, 6), " 1 1 1; 5 2 1; 2 3 1; 3 4 1; 4 5 1; 4 6 1;");
    // Really kills a hero on the lamp's side, after which the count begins again at 1. The event
    // is then 5, because event 1 went to the first kill of the battle.
    Kill(*PutHero(BattleTeamType::BLUE, {}));
    EXPECT_EQ(kill(hero, 1), " 5 1 1;") << "a hero has fallen";
    EXPECT_EQ(kill(crumb, 3), " 1; 2; 3;");
    // 10 steps are the 1000 ms that still count; the 11 steps further down are 100 ms too many.
    Step(10);
    EXPECT_EQ(kill(crumb, 1), " 4;");
    Step(11);
    EXPECT_EQ(kill(crumb, 1), " 1;") << "too late";
}

TEST_F(DeedsTest, WhoeverKillsAUnitGetsTheBuffsOfItsRow) {
    constexpr int kForHeroes = 1, kForOthers = 2, kSeer = 20009;
    rows.Write<ResBuffDescExport>(
        {BuffRow(kForHeroes, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION),
         BuffRow(kForOthers, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    const struct {
        const char* whom;
        // What first means depends on to: it is a buff for 1 to 5, but for 6 it is the unit that
        // gets buff 2.
        int to, first;      // parameters of the row
        // A digit is the buff that an actor got and '-' is none. "221-1" means that both soldiers
        // got buff 2, the hero and the allied hero got buff 1, and the seer got nothing.
        const char* given;  // to the soldier who kills, another one, the hero, the seer, an ally
    } cases[] = {{"the killer", 1, kForHeroes, "2----"},
                 {"heroes of his team", 2, kForHeroes, "--1--"},
                 {"heroes of his side", 3, kForHeroes, "--1-1"},
                 {"heroes and soldiers of his side", 4, kForHeroes, "221-1"},
                 {"the teams of his side", 5, kForHeroes, "111-1"},
                 {"casters of his side", 6, kSeer, "---2-"}};
    for (const auto& [whom, to, first, given] : cases) {
        std::vector<ResMobaMonsterDescExport> units;
        // The order matters: index 0, the crumb, gets the event for its death below, and index 2,
        // the seer, becomes a caster.
        for (const int id : {kCrumb, kSmallLamp, kSeer})
            units.push_back(
                *GameCoreDataMgr::Instance()->GetGameData<ResMobaMonsterDescExport>(id));
        MonsterDeadEventDescExport& event = units[0].m_DeadEventss[0];
        event.m_chType =
            static_cast<int8_t>(ActorDeadTrigEventType::ACTORDEADTRIGEVENT_KILLERADDBUFF);
        for (int i = 0; const int param : {to, first, kForOthers}) event.m_Params[i++] = param;
        // As a caster it is neither a hero nor a soldier, so the cases that name those have to
        // pass it over.
        units[2].m_chActorType = static_cast<int8_t>(BattleActorType::CASTER);
        rows.Write(units);
        SetUp();
        // A second team in the same legion is needed to tell the killer's team from his side.
        auto allies = std::make_shared<TeamCreateDataParam>();
        allies->teamType = BattleTeamType::GREEN;
        BattleLegion* legion = battle->GetLegion(LegionType::LEGION_JUSTICE);
        auto team = std::make_unique<BattleTeam>(legion);
        team->OnInit(allies);
        // The legion gets a plain pointer and the battle becomes the owner. This has to come
        // before the move, which leaves team empty.
        legion->AddTeam(team.get());
        battle->AddTeam(std::move(team));
        BattleActor* const side[] = {
            Put(BattleTeamType::BLUE, kCrumb, {}), Put(BattleTeamType::BLUE, kCrumb, {}),
            PutHero(BattleTeamType::BLUE, {}), Put(BattleTeamType::BLUE, kSeer, {}),
            PutHero(BattleTeamType::GREEN, {})};
        // The event is in the row of the unit that dies. The two soldiers in side share that row,
        // but they stay alive.
        Kill(*crumb, side[0]);
        std::string have;
        // Buff 1 is asked for first, so an actor that had both would show up as '1'.
        for (const BattleActor* actor : side)
            have += BuffsOf(*actor).IsHaveBuffId(kForHeroes)   ? '1'
                    : BuffsOf(*actor).IsHaveBuffId(kForOthers) ? '2'
                                                               : '-';
        EXPECT_EQ(have, given) << whom;
    }
}

TEST_F(DeedsTest, TheReportCountsWhomATeamHasKilledUntilTheEnd) {
    const CSStatisticsBattle& report = *battle->GetBattleExport()->GetCSStatisticsBattle();
    // A reference into the report of the running battle, so it shows each new count without being
    // fetched again. It is valid no longer than that battle, so this test mustn't call SetUp().
    const int16_t& kills = report.astTeamsStatistic[static_cast<int>(BattleTeamType::BLUE)]
                               .stDmgStatistics.nKillDogfaceCnt;
    const auto killBy = [this](BattleActor* killer) {
        // A new victim for each kill, put on the other side from the killers.
        Kill(*Put(BattleTeamType::RED, kCrumb, {}), killer);
    };
    killBy(lamp);
    EXPECT_EQ(kills, 1);
    killBy(Put(BattleTeamType::BLUE, kCrumb, {}));
    EXPECT_EQ(kills, 1) << "by a soldier without a group";
    killBy(PutHero(BattleTeamType::BLUE, {}));
    EXPECT_EQ(kills, 3) << "those of heroes count twice";
    battle->OnBattleResult(BattleRusult::EVIL_WIN, false);
    Step();
    EXPECT_EQ(report.chWinerLegionType, static_cast<int>(LegionType::LEGION_EVIL));
    EXPECT_EQ(report.nBattleSceneID, params.stSceneParams.iSceneID);
    // The same kill added 1 at the start of the test, so a count that stays at 3 shows that the
    // report is closed.
    killBy(lamp);
    EXPECT_EQ(kills, 3);
}

TEST_F(DeedsTest, ABuildingFightsUntilNobodyHasHitItForFiveSeconds) {
    // The hit starts the time. 49 steps are 4900 ms, and one more completes the five seconds.
    lamp->OnBeAttacked(crumb, 1, 0, false, kPhysical, &attack, kDirect, 0);
    Step(49);
    EXPECT_TRUE(MindOf(*lamp).IsInBattle());
    Step();
    EXPECT_FALSE(MindOf(*lamp).IsInBattle());
}

}  // namespace
