/*
 * Checks which buff events, buff triggers and passive skill casts an action in battle sets off,
 * and that changes of day and night reach the display. WriteRows fills the tables with one buff or
 * passive skill per trigger number. It has to run before Begin, which sets up the battle and gives
 * them to the Crumb. After the action, the Fired functions read them back: an extra layer, a
 * used-up application or a recent cast means that the trigger fired. Names come out in ascending
 * order of trigger number, so the expected strings must follow it.
 */
#include <functional>

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "tables/Enumerations.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"

namespace {

using Skills = Ids::Skills;
using Units = Ids::Units;

/// A Crumb with a buff and a passive skill for every kind of trigger, and an enemy Crumb.
struct TriggerTest : StrikeScene {
    static constexpr int kEvents = 18, kTriggers = 15, kCasts = 27;  // number of each kind
    // The ranges must not overlap: event buffs take 101 to 118, trigger buffs 201 to 215, and the
    // passives' groups 901 to 927, below kSwing.
    static constexpr int kEventBuffs = 100, kTriggerBuffs = 200, kAnyBuff = 300, kStun = 301;
    static constexpr int kPassive = 900, kSwing = 950, kNormalAttack = 951;  // skill groups

    // Null until Begin places it. The lambdas in the case table read it only when they run, so the
    // table can be built first.
    BattleActor* enemy = nullptr;
    int startTime = 0;

    // Turns a skill group into the id of its row, for example 950 into 95001.
    static int Id(int group) { return group * 100 + 1; }
    void WriteRows() {
        std::vector<ResBuffDescExport> buffs{
            BuffRow(kAnyBuff, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION),
            BuffRow(kStun, BuffEffectType::BUFFEFFECTTYPE_SWIM)};
        // Events add a layer. Triggers use up the buff's only application.
        for (int i = 1; i <= kEvents; ++i) {
            buffs.push_back(BuffRow(kEventBuffs + i, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
            // Each firing changes the layers, so a buff attached once ends up with more than one.
            buffs.back().m_BuffEvents[0] =
                Event(static_cast<BuffEventTrigType>(i), BuffEventType::BUFFEVENTTYPE_LAYERCHANGE);
        }
        const std::pair<BuffEffectTrigType, int> params[] = {
            {BuffEffectTrigType::BUFFTRIGTYPE_KILLACTOR,
             static_cast<int>(BattleActorType::ACTORTYPE_MAX)},
            {BuffEffectTrigType::BUFFTRIGTYPE_CASTSKILLCNT, kSwing},
            {BuffEffectTrigType::BUFFTRIGTYPE_SPECQWERSKILLHIT, kSmallLamp},
            {BuffEffectTrigType::BUFFTRIGTYPE_SPECACTORNORMALSKILLHIT, Skills::Grind},
            {BuffEffectTrigType::BUFFTRIGTYPE_BUFFGROUD, kAnyBuff}};
        for (int i = 1; i <= kTriggers; ++i) {
            buffs.push_back(
                BuffRow(kTriggerBuffs + i, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
            buffs.back().m_chTrigType = static_cast<int8_t>(i);
            for (const auto& [trigger, param] : params)
                if (static_cast<int>(trigger) == i) buffs.back().m_TrigParams[0] = param;
        }
        for (ResBuffDescExport& buff : buffs)  // so that dead units keep them
            buff.m_chRemoveType = static_cast<int8_t>(BuffRemoveType::BUFFREMOVETYPE_GOD);
        rows.Write(buffs);

        GameDataMgr games;
        games.OnInit();
        std::vector<ResSkillDescExport> skills;
        for (const auto* row : games.GetGameDataList<ResSkillDescExport>()) skills.push_back(*row);
        // This one row is changed step by step and copied into the list at each stage, so a field
        // keeps its value until it is set again. The normal attack inherits the fore-swing this
        // way, and the passives have to switch it off.
        ResSkillDescExport row = *games.GetGameData<ResSkillDescExport>(Id(kGlint));
        row.m_iGroupID = kSwing;
        row.m_iSkillID = Id(kSwing);
        row.m_chHasAtkRoll = 1;
        skills.push_back(row);
        row.m_iGroupID = kNormalAttack;
        row.m_iSkillID = Id(kNormalAttack);
        row.m_chAutoType = static_cast<int8_t>(SkillType::SKILLTYPE_NORMAL);
        skills.push_back(row);
        row.m_chHasAtkRoll = 0;
        row.m_iCooldownCD = 0;
        row.m_szdatePath = "Assets/Res/data/Skill/Nothing.xml";
        row.m_chAutoType = static_cast<int8_t>(SkillType::SKILLTYPE_PASSIVE);
        row.m_chSkillPointType = static_cast<int8_t>(SkillPointType::SKILLPOINTTYPE_SLFE);
        row.m_chSkillTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_SELF);
        row.m_AutoTrigCastCondParams[0] = 2000;  // ms, for the time trigger
        for (int i = 1; i <= kCasts; ++i) {
            row.m_iGroupID = kPassive + i;
            row.m_iSkillID = Id(kPassive + i);
            row.m_chAutoTrigCastType = static_cast<int8_t>(i);
            skills.push_back(row);
        }
        rows.Write(skills);
        // The passives share a graph with a start node and no hit node, so that their casts add no
        // hit that could set off further triggers.
        rows.WriteAsset("Assets/Res/data/Skill/Nothing.xml", GraphText("<StartNode ID='1'/>", {}));
        WriteGraph("Glint", "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>");
        WriteGraph("Grind", "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>");
    }
    // Called for each case, so that layers, used-up triggers and deaths don't carry over to the
    // next one.
    void Begin() {
        SetUp();
        enemy = Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 47000});
        for (BattleActor* actor : {crumb, enemy, lamp}) SetHealth(*actor, 1000);
        Set(*crumb, ResAttrType::EN_ATTR_ATK, 10);
        Set(*enemy, ResAttrType::EN_ATTR_ATK, 10);
        for (int i = 1; i <= kEvents; ++i) Attach(*crumb, kEventBuffs + i, *crumb);
        for (int i = 1; i <= kTriggers; ++i) Attach(*crumb, kTriggerBuffs + i, *crumb);
        for (int i = 1; i <= kCasts; ++i) SkillsOf(*crumb).OnAddEquipSkill(Id(kPassive + i));
        for (const int group : {kSwing, kNormalAttack}) SkillsOf(*crumb).OnAddEquipSkill(Id(group));
        // Casts made while learning the skills must lie before startTime. Without this step they
        // could carry the same time, and FiredCasts counts equal times.
        Step();
        startTime = battle->GetBattleAccuTime();
    }
    // Steps until the hit has landed, so the Fired functions can be read right after it. The
    // attacker must already have a skill of this group, as the lookup is used unchecked.
    void CastAt(BattleActor& attacker, BattleActor* target, int group) {
        SkillTriggerParam aim;
        aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
        aim.targetActor = target;
        SkillsOf(attacker).GetSkillByGroupID(group)->CastSkill(aim, SkillInputCastType::AUTO);
        Step(5);  // until the hit
    }
    /// Applies one hit of the skill, without a cast.
    void Hit(BattleActor& attacker, BattleActor& target, int group) const {
        // The phase is Spark's whatever the group, which only selects the skill passed along.
        // Phase ids are 1000 times the skill group plus 10.
        Strike(attacker, target, Skills::Spark * 1000 + 10,
               SkillsOf(attacker).GetSkillByGroupID(group));
    }
    std::string FiredEvents() const {
        std::string fired;
        for (int i = 1; i <= kEvents; ++i) {
            const auto type = static_cast<BuffEventTrigType>(i);
            if (type == BuffEventTrigType::BUFFEVENTTRIGTYPE_BUFFTRIG) continue;  // its own event
            // The buff must still exist here, even if the Crumb has died, because the result is
            // used unchecked. The remove type set in WriteRows provides for that.
            if (BuffsOf(*crumb).GetBuffByBuffID(kEventBuffs + i)->GetStackAmount() > 1)
                fired += NameOf(type);
        }
        return fired;
    }
    std::string FiredTriggers() const {
        std::string fired;
        for (int i = 1; i <= kTriggers; ++i) {
            const Buff* buff = BuffsOf(*crumb).GetBuffByBuffID(kTriggerBuffs + i);
            // A trigger counts as fired when its buff has no applications left, or is gone
            // altogether.
            if (!buff || buff->GetRemainDoAmount() == 0)
                fired += NameOf(static_cast<BuffEffectTrigType>(i));
        }
        return fired;
    }
    std::string FiredCasts() const {
        std::string fired;
        // Compares times instead of counting casts, so moving startTime forward opens a new window
        // without a new battle.
        for (int i = 1; i <= kCasts; ++i)
            if (SkillsOf(*crumb).GetSkillByGroupID(kPassive + i)->GetSkillLastCastTime() >=
                startTime)
                fired += NameOf(static_cast<SkillTrigCastType>(i));
        return fired;
    }
};

TEST_F(TriggerTest, EachActionTriggersTheExpectedBuffsAndPassiveSkills) {
    WriteRows();
    // The first case moves startTime back to 1, so that casts made during Begin count, while a
    // last cast time of 0 still doesn't.
    const struct {
        const char* action;
        std::function<void()> act;
        const char *events, *triggers, *casts;
    } cases[] = {
        {"learns the skills", [this] { startTime = 1; }, "", "", "TALENT "},
        {"is attacked", [this] { CastAt(*enemy, crumb, Skills::Grind); },
         "BEDAMAGE ATTRHPCHANGE BENORMALSKILLDAMAGE BENOPHYDAMAGE STEALUNIONS NORMALSKILLREDAMGE "
         "ELFTALENTBUFFREMOVE ",
         "BEHIT SPECACTORNORMALSKILLHIT ", "BENORMALHIT BEHIT NORMALSKILLBEHIT PHYDMGHIT "},
        {"is pierced critically by a magic skill",
         [this] {
             // Calls the Crumb's handler directly with a hand-made skill. ATTRHPCHANGE isn't
             // expected here, unlike after the real attack above.
             SkillDataCopy spear;
             spear.m_bAutoSkill = true;
             spear.skillAttackType = SkillAttackType::ATTACK_TYPR_INSERT;
             crumb->OnBeAttacked(lamp, 1, 0, true, SkillDmgType::SKILLDMGTYPE_MGC, &spear,
                                 SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_DIRECT, 0);
         },
         "BEDAMAGE STEALUNIONS ELFTALENTBUFFREMOVE ", "BEHIT BEHITCRI SPECQWERSKILLHIT ",
         "BEHIT AUTOSKILLBEHIT INSERTDMGHIT "},
        {"is hit by reflected damage, and reflects damage itself",
         [this] {
             // The calls resemble those for a direct hit, but the damage is marked as reflected.
             // Nothing may fire, neither for the unit being hit nor for the one attacking.
             constexpr auto kReflected = SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_REBORT;
             const SkillDataCopy blow;
             crumb->OnBeAttacked(enemy, 1, 0, true, SkillDmgType::SKILLDMGTYPE_PHY, &blow,
                                 kReflected, 0);
             crumb->OnAttack(enemy, 1, 0, true, &blow, kReflected);
         },
         "", "", ""},
        {"is saved by a spell shield", [this] { crumb->OnSkillSpellShield(enemy, true); },
         "SPELLFIELDDO ", "", ""},
        {"is killed by a skill",
         [this] {
             SetHealth(*crumb, 5);
             Hit(*lamp, *crumb, kGlint);
         },
         "BEDAMAGE ATTRHPCHANGE BENOPHYDAMAGE STEALUNIONS ELFTALENTBUFFREMOVE ",
         "DEAD BEHIT BECRITHIT SPECQWERSKILLHIT ",
         "DEAD BEHIT AUTOSKILLBEHIT PHYDMGHIT BECRITHIT "},
        {"attacks critically, with a fore-swing",
         [this] {
             // This rate brings in DAMAGE_CRI, which the next case, a cast without it, doesn't
             // expect.
             Set(*crumb, ResAttrType::EN_ATTR_CRI_RATE, 10000);
             CastAt(*crumb, enemy, kNormalAttack);
         },
         "DMGTARGET SKILLCASTCNT NORMALSKILLHIT STEALUNIONS BMSTEALUNIONS ELFTALENTBUFFREMOVE "
         "DAMAGE_CRI ",
         "NORMALEACHHIT CASTSKILLCNT NORMALHIT ",
         "NORMALHIT CASTNORMALSKILL CASTSKILLROLLEND UNPASSIVESKILLDAMAGE NORMALEACHHIT "},
        {"casts a skill with a fore-swing", [this] { CastAt(*crumb, enemy, kSwing); },
         "DMGTARGET SKILLCASTCNT STEALUNIONS BMSTEALUNIONS ELFTALENTBUFFREMOVE CASTQWERSKILL ",
         "CASTSKILL CASTSKILLCNT ",
         "CASTAUTOSKILL UNPASSIVESKILLDAMAGE QWERSKILLDAMAGE CASTQWERSKILLROLLEND "},
        {"kills",
         [this] {
             SetHealth(*enemy, 5);
             // Hit skips the cast, so SKILLCASTCNT and CASTSKILL aren't expected, as they are for
             // a real cast of the same skill.
             Hit(*crumb, *enemy, kSwing);
         },
         "DMGTARGET ELFTALENTBUFFREMOVE ", "KILLACTOR ",
         "UNPASSIVESKILLDAMAGE QWERSKILLDAMAGE KILLTARGET "},
        {"gets a buff", [this] { Attach(*crumb, kAnyBuff, *crumb); }, "", "BUFFGROUD ", ""},
        {"is stunned", [this] { Attach(*crumb, kStun, *enemy); }, "", "", "BE_CONTROL "},
        {"gains a level", [this] { crumb->OnLevelUp(); }, "", "", "LEVELUP "},
        {"summons a unit", [this] { Strike(*crumb, *crumb, Skills::LampCall * 1000 + 10); }, "", "",
         "CALLSUMMONED "},
        {"loses its summoned unit",
         [this] {
             // The unit is created directly, not by a skill, so CALLSUMMONED isn't expected.
             // Passing the Crumb as its owner links the death to the Crumb's passive.
             Kill(*BattleSpawnUtils::CreateBattleActor(battle, kSmallLamp, {},
                                                       LogicVector3::forward, BattleTeamType::RED,
                                                       crumb, false, nullptr));
         },
         "", "", "SUMMONEDDEAD "},
        {"waits", [this] { Step(20); }, "", "", "TIMEDURA "},
    };
    for (const auto& [action, act, events, triggers, casts] : cases) {
        SCOPED_TRACE(action);
        Begin();
        act();
        EXPECT_EQ(FiredEvents(), events);
        EXPECT_EQ(FiredTriggers(), triggers);
        EXPECT_EQ(FiredCasts(), casts);
    }
}

/// Records the day and night events sent to the display: "3:soon night" means after 3 s.
struct DayNightLog : BattleDispayEventDispatcher {
    std::string log;

    void AddToLog(const char* what, NightDayType type) {
        // The division drops the milliseconds, so 3900 is logged as 3.
        log += std::to_string(BattleCore::CurBattle()->GetBattleAccuTime() / 1000) + what +
               (type == NightDayType::NIGHTDAYTYPE_NIGHT ? "night " : "day ");
    }
    void OnPreNightDayChange(NightDayType type) override { AddToLog(":soon ", type); }
    void OnNightDayChange(NightDayType type) override { AddToLog(":", type); }
};

TEST_F(TriggerTest, DayNightChangeTriggersSkillsBuffsAndDisplayEvents) {
    ResMobaSceneDescExport scene =
        *BattleRowOf<ResMobaSceneDescExport>(params.stSceneParams.iSceneID);
    scene.m_iNightDayTime = 4000;
    rows.Write<ResMobaSceneDescExport>({scene});
    WriteRows();
    Begin();
    DayNightLog dayNight;
    // Takes the place of the scene's display until the end of the test. The log is a local object,
    // so it must be replaced again before it goes out of scope.
    BattleDisplayUtils::Register(nullptr, &dayNight);
    // Stops at the first step at or past the given time, so it can overshoot by less than one
    // step.
    const auto stepTo = [this](int time) {
        while (battle->GetBattleAccuTime() < time) Step();
    };
    stepTo(4200);
    EXPECT_EQ(FiredCasts(), "TIMEDURA Day2NIGHT ");
    EXPECT_EQ(FiredEvents(), "");
    // Opens a second window for casts. Layers aren't reset, but the empty result above shows that
    // the events below came after this point.
    startTime = battle->GetBattleAccuTime();
    stepTo(10000);
    EXPECT_EQ(FiredCasts(), "TIMEDURA NIGHT2DAY ");
    EXPECT_EQ(FiredEvents(), "ELFTALENTBUFFREMOVE CHANGEDAY ");
    // With 4 s for each phase, the changes fall at 4 and 8, and each is announced in the second
    // before.
    EXPECT_EQ(dayNight.log, "3:soon night 4:night 7:soon day 8:day ");
    BattleDisplayUtils::Register(nullptr, &display);
}

}  // namespace
