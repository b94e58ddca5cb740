/*
 * Checks skill effects one at a time by writing table rows for them and striking a unit in a small
 * battle. A test first calls AddPhase() for its effects, adds buff or field rows where needed, and
 * then calls Begin(), which writes the phases and sets up the scene. Do() then lets the lamp
 * strike a unit with a phase, chosen by the 1-based number that AddPhase() returned. Table-driven
 * tests call Begin() again for each case, so that units, buffs and health start afresh while the
 * phases stay the same. Results are mostly compared as short strings or as differences to a figure
 * taken before the strike.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/phases/SkillField.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/Skills.h"

namespace {

using enum SkillEffectType;
using enum ResAttrType;
using Units = Ids::Units;

/// Phases with one effect each. Do() applies one to any unit.
struct SkillEffectTest : StrikeScene {
    // Kept for the whole test, as Begin() writes the full list again. A phase's position plus one
    // is its ID.
    std::vector<ResSkillPhaseDescExport> phases;

    // Appends a phase and returns its ID. Fields that it does not set can be changed through
    // phases.back() until the next call, and must be changed before Begin() writes the rows.
    int AddPhase(SkillEffectType type, const std::vector<int>& params) {
        phases.emplace_back();
        phases.back().m_iResID = static_cast<int>(phases.size());
        // This reference holds only until the next AddPhase(), which may move the vector's
        // elements.
        ResSkillEffectExport& effect = phases.back().m_SkillEffects[0];
        effect.m_chEffectType = static_cast<int8_t>(type);
        effect.m_chDamageType = static_cast<int8_t>(SkillDmgType::SKILLDMGTYPE_PHY);
        // Ratios are in ten-thousandths, so this is the full attack. Heals, for example, uses 5000
        // for half of it.
        effect.m_iDamageAdd = 10000;
        for (size_t i = 0; i < params.size(); ++i) effect.m_ExtParam[i] = params[i];
        return phases.back().m_iResID;
    }
    void Begin() {
        // The rows have to be written before the scene is set up, or the battle would start
        // without the phases of this test.
        rows.Write(phases);
        SetUp();
    }
    // The lamp strikes with Glint as the skill. The input carries what a running cast would
    // supply, such as the number of targets hit, a hit position or a dead body.
    SkillEffectOutParam Do(int phase, BattleActor* at, SkillEffectInParam input = {}) const {
        return Strike(*lamp, *at, phase, Skill(kGlint), input);
    }
    /// Returns the living units other than those of SetUp(): "blue 20009 at 0,10000; ".
    std::string OtherUnits() const {
        // Blue units come first, then red ones, in the order of their team lists. Units of the
        // scene are left out by pointer and not by resource ID, so a cloned Crumb is still listed
        // as "blue 20001".
        std::string others;
        for (const auto team : {BattleTeamType::BLUE, BattleTeamType::RED})
            for (BattleActor* actor : Team(team)->GetActorList())
                if (IsAlive(*actor) && actor != lamp && actor != crumb && actor != neighbour &&
                    actor != stray)
                    others += (team == BattleTeamType::BLUE ? "blue " : "red ") +
                              std::to_string(actor->GetResID()) + " at " +
                              std::to_string(PositionOf(*actor).x) + "," +
                              std::to_string(PositionOf(*actor).z) + "; ";
        return others;
    }
};

// The UPDATE_BUFF case passes just kHeld and expects the layers on kNext, so the two IDs should
// stay consecutive.
constexpr int kHeld = 1, kNext = 2, kGiven = 3;  // buffs

// The layers to give follow from the parameters. {3} is a plain number and {0} still gives one.
// With a leading 2 the number is computed: four hits at 5000 give 4 * 0.5 = 2, while one hit gives
// 0.5, rounded down to 0. Mode 3 uses the caster's level, 6 * 0.5 = 3. Mode 4 counts friendly
// units in range: one Crumb within 15000, and two units within 90000 when the unit ID is 0.
TEST_F(SkillEffectTest, GivesAndChangesBuffs) {
    const struct {
        SkillEffectType type;
        std::vector<int> params;
        std::string layers;  // of the three buffs; the first one starts with four
        int hits = 1;
    } cases[] = {
        {SET_ADD_BUFF, {3}, "4 0 3"},
        {SET_ADD_BUFF, {0}, "4 0 1"},
        {SET_ADD_BUFF, {2, 1, 1}, "4 0 0"},  // the caster has no energy
        {SET_ADD_BUFF, {2, 2, 5000}, "4 0 0"},
        {SET_ADD_BUFF, {2, 2, 5000}, "4 0 2", 4},
        {SET_ADD_BUFF, {2, 3, 5000}, "4 0 3"},
        {SET_ADD_BUFF, {2, 4, Units::Crumb, 10000, 15000}, "4 0 1"},
        {SET_ADD_BUFF, {2, 4, 0, 10000, 90000}, "4 0 2"},
        {REMOVE_BUFF, {kHeld}, "0 0 0"},
        {CHANGE_BUFFLAYER, {kHeld, 1, 2}, "6 0 0"},
        {CHANGE_BUFFLAYER, {kHeld, 2, -5000}, "2 0 0"},
        {UPDATE_BUFF, {kHeld}, "0 4 0"},
    };
    for (const auto& each : cases) {
        // The buff to give is set for the other effect types too. Their expected last figure of 0
        // shows that they ignore it.
        AddPhase(each.type, each.params);
        phases.back().m_SkillEffects[0].m_iNormalBuffId = kGiven;
    }
    std::vector<ResBuffDescExport> buffs;
    for (const int id : {kHeld, kNext, kGiven})
        buffs.push_back(BuffRow(id, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
    rows.Write(buffs);
    // The counter starts at 0 and is raised before use, which matches the IDs from AddPhase() as
    // long as phases are added in the order of the cases.
    for (int phase = 0; const auto& [type, params, layers, hits] : cases) {
        Begin();
        // Two friends at different distances from the lamp at the origin. The first is inside the
        // range of 15000, the second just inside that of 90000.
        Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 10000});
        Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 60000});
        SetLevel(*lamp, 6);
        // An updated buff is looked for on the caster, so in that case the lamp both holds the
        // buff and is struck.
        BattleActor* target = type == UPDATE_BUFF ? lamp : crumb;
        // Attaching the same buff again adds a layer, so the target starts with four. Changing the
        // layers by 2 then gives 6, and by -5000, which is minus half, gives 2.
        for (int i = 0; i < 4; ++i) Attach(*target, kHeld, *target);
        Do(++phase, target, {.effectTargetCnt = hits});
        std::string result;
        for (const int id : {kHeld, kNext, kGiven}) {
            const Buff* buff = BuffsOf(*target).GetBuffByBuffID(id);
            // A buff that is gone counts as 0 layers.
            result +=
                (result.empty() ? "" : " ") + std::to_string(buff ? buff->GetStackAmount() : 0);
        }
        EXPECT_EQ(result, layers) << "phase " << phase;
    }
}

TEST_F(SkillEffectTest, GroundEffectsSkipUnitsImmuneToGroundDamage) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    // Phase 1 is not ground damage, phase 2 is. Otherwise they are equal.
    for (const bool isFromGround : {false, true}) {
        AddPhase(SET_ADD_BUFF, {1});
        phases.back().m_SkillEffects[0].m_iNormalBuffId = 1;
        phases.back().m_chIsGroundDamage = isFromGround;
    }
    Begin();
    Set(*crumb, EN_ATTR_IMM_GROUND_DAMAGE, 1);
    // The ground phase goes first, while the Crumb has no buff yet. After phase 1 a count of 1
    // could not tell whether phase 2 had been blocked.
    Do(2, crumb);
    EXPECT_EQ(CountBuffs(*crumb), 0);
    Do(1, crumb);
    EXPECT_EQ(CountBuffs(*crumb), 1);
}

/// A friend and an enemy each have a blessing, a burden, a blessing that cannot be dispelled, and a
/// curse from each side.
TEST_F(SkillEffectTest, DispelsDevoursAndStealsBuffs) {
    // The IDs are single digits because the result string shows each layer as one digit.
    constexpr int kBlessing = 1, kBurden = 2, kLasting = 3, kCurse = 4;
    using enum BuffPropertyType;
    std::vector<ResBuffDescExport> buffs;
    for (const auto& [id, type] : {std::pair(kBlessing, BUFFPROPERTYTYPE_USEFUL),
                                   {kBurden, BUFFPROPERTYTYPE_UNUSEFUL},
                                   {kLasting, BUFFPROPERTYTYPE_USEFUL},
                                   {kCurse, BUFFPROPERTYTYPE_HARMFUL}}) {
        buffs.push_back(BuffRow(id, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION));
        buffs.back().m_chBuffType = static_cast<int8_t>(type);
        // Both flags are set for the three other buffs and cleared for kLasting, so a 3 has to
        // remain on both units in all cases.
        buffs.back().m_chDispel = buffs.back().m_chSpellSteal = id != kLasting;
    }
    rows.Write(buffs);
    // Both units start as "12344". The third dispel parameter selects what goes: 0 takes
    // everything that can be dispelled, 1 takes what is bad for a friend or good for an enemy, and
    // 2 takes nothing from the enemy here. Devouring removes 2, 4 and 4 from the friend and 1 from
    // the enemy, which heals 4 * 10 = 40. Stealing moves one buff across: the friend's burden to
    // the enemy, or the enemy's blessing to the friend and not to the caster.
    const struct {
        SkillEffectType type;
        std::vector<int> params;
        bool isAtFriend;
        std::string remaining;  // on the friend, the enemy and the caster
        int healed = 0;
    } cases[] = {
        {SKILL_DISPEL, {0, 0, 0}, true, "3 12344 "},
        {SKILL_DISPEL, {0, 0, 0}, false, "12344 3 "},
        {SKILL_DISPEL, {0, 0, 1}, true, "134 12344 "},  // the curse of the caster's own side stays
        {SKILL_DISPEL, {0, 0, 1}, false, "12344 2344 "},
        {SKILL_DISPEL, {0, 0, 2}, false, "12344 12344 "},
        {DEVOUR_MAGIC, {10}, false, "13 2344 ", 40},
        {SpellSteal, {}, true, "1344 122344 "},
        {SpellSteal, {}, false, "112344 2344 "},
    };
    for (const auto& each : cases) AddPhase(each.type, each.params);
    // Wide enough for the friend at 10000 and the enemy at 50000. The devouring case changes both,
    // although the enemy alone is struck.
    for (auto& phase : phases) phase.m_AreaParam[0] = 200000;
    for (int phase = 0; const auto& [type, params, isAtFriend, remaining, healed] : cases) {
        Begin();
        BattleActor* ally = Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 10000});
        // The maximum is 1000 and the current value 500, which leaves room for the healing to show
        // in full.
        SetHealth(*lamp, 1000);
        Set(*lamp, EN_ATTR_HP, 500);
        for (const int id : {kBlessing, kBurden, kLasting}) {
            // The first three buffs come from the opposite side: the friend has them from the
            // Crumb, the Crumb from the lamp.
            Attach(*ally, id, *crumb);
            Attach(*crumb, id, *lamp);
        }
        // Two givers and two receivers make two curses on each unit, one from either side. A
        // dispel that looks at the giver can then be told from one that does not.
        for (BattleActor* giver : {lamp, crumb})
            for (BattleActor* cursed : {ally, crumb}) Attach(*cursed, kCurse, *giver);
        Do(++phase, isAtFriend ? ally : crumb);
        std::string result;
        for (const BattleActor* actor : {ally, crumb, lamp}) {
            // Going through the IDs first sorts the digits, so the order in which buffs were
            // attached does not matter.
            for (const int id : {kBlessing, kBurden, kLasting, kCurse})
                for (const Buff* buff : BuffsOf(*actor).GetBuffList())
                    if (!buff->IsBuffEnd() && buff->GetBuffID() == id)
                        result.append(buff->GetStackAmount(), static_cast<char>('0' + id));
            if (actor != lamp) result += " ";
        }
        EXPECT_EQ(result, remaining) << "phase " << phase;
        EXPECT_EQ(Health(*lamp) - 500, healed) << "phase " << phase;
    }
}

// The first parameter selects the kind of damage: 1 is a fixed amount and 2 a ratio of the maximum
// health. After 1000 - 30 = 970, the ratio of 1000 takes 10% of 1000, which leaves 870. A tenth of
// the current 970 would have been 97.
TEST_F(SkillEffectTest, DispelDamagesEnemySummons) {
    AddPhase(SKILL_DISPEL, {1, 30});
    AddPhase(SKILL_DISPEL, {2, 1000});
    Begin();
    BattleActor* summoned = Put(BattleTeamType::RED, kSmallLamp, {0, 0, 60000});
    SetHealth(*summoned, 1000);
    Do(1, summoned);
    EXPECT_EQ(Health(*summoned), 970);
    Do(2, summoned);
    EXPECT_EQ(Health(*summoned), 870);
    // The same phase leaves a summoned unit of the caster's own side unharmed.
    BattleActor* friendly = Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 60000});
    const int before = Health(*friendly);
    Do(1, friendly);
    EXPECT_EQ(Health(*friendly), before);
}

/// The lamp stands at the origin and faces up the field, towards the Crumb 5 m away.
TEST_F(SkillEffectTest, SummonsUnitsAtConfiguredPositions) {
    // The second parameter selects the place and the third the distance. The Crumb is at 50000, so
    // kind 0 is 10000 beyond it, kind 1 is 10000 in front of the lamp and kind 2 is the Crumb's
    // own position. Kind 3 spreads two units over a circle around the Crumb, at 50000 + 10000 and
    // 50000 - 10000. Kind 4 picks a random point on that circle.
    const struct {
        std::vector<int> params;
        std::string summoned;
    } cases[] = {
        {{Units::Chip, 0, 10000, 1}, "blue 20009 at 0,60000; "},
        {{Units::Chip, 1, 10000, 1}, "blue 20009 at 0,10000; "},
        {{Units::Chip, 2, 10000, 1}, "blue 20009 at 0,50000; "},
        {{Units::Chip, 3, 10000, 2, 90}, "blue 20009 at 0,60000; blue 20009 at 0,40000; "},
        {{Units::Chip, 4, 10000, 1}, "blue 20009 at 6000,58000; "},
    };
    for (const auto& each : cases) AddPhase(SPAWN_SUMMONED, each.params);
    for (int phase = 0; const auto& [params, summoned] : cases) {
        Begin();
        Turn(*lamp, LogicVector3::forward);
        // Phase 5 draws its place at random, so the numbers are fixed. The first becomes the
        // sideways offset of 6000. On a circle of 10000 this leaves 8000 along the field, hence
        // 50000 + 8000 = 58000.
        if (++phase == 5) random->next = {6000, 50};
        Do(phase, crumb);
        EXPECT_EQ(OtherUnits(), summoned);
    }
}

// The last parameter allows two units at a time. Four strikes give counts of 1, 2, 2 and 2. The
// counts do not show whether an old unit makes way or the new one is refused.
TEST_F(SkillEffectTest, SummonLimitIsNotExceeded) {
    AddPhase(SPAWN_SUMMONED, {Units::Chip, 0, 10000, 1, 2});
    Begin();
    std::string counts;
    for (int i = 0; i < 4; ++i) {
        Do(1, crumb);
        Step(2);
        // Each listed unit ends with one semicolon, so counting them counts the units.
        counts += std::to_string(std::ranges::count(OtherUnits(), ';'));
    }
    EXPECT_EQ(counts, "1222");
}

// Summons one unit before the lamp has a wave and one after, then compares them. An attackAdd of
// 10000 is 100% more, so twice the attack, and an hpAdd of 5000 is 50% more, so 3/2 of the health.
TEST_F(SkillEffectTest, SummonsInheritWaveBonusesOfTheirSummoner) {
    SpawnGroupInfo lateWave;
    lateWave.attackAdd = 10000;
    lateWave.hpAdd = 5000;
    AddPhase(SPAWN_SUMMONED, {Units::Chip, 0, 10000, 1});
    Begin();
    Do(1, crumb);
    lamp->SetSpawnBatchInfo(&lateWave, 0);
    Do(1, crumb);
    // The wave is a local variable, while the lamp lives on until the scene is torn down. It must
    // not keep the pointer.
    lamp->SetSpawnBatchInfo(nullptr, 0);
    const TList<BattleActor*>& actors = Team(BattleTeamType::BLUE)->GetActorList();
    // New units are appended to the team's list, so the last two are the summoned ones in the
    // order of the strikes.
    const BattleActor& weak = *actors[actors.Count() - 2];
    const BattleActor& strong = *actors[actors.Count() - 1];
    EXPECT_EQ(Get(strong, EN_ATTR_ATK), Get(weak, EN_ATTR_ATK) * 2);
    EXPECT_EQ(Health(strong), Health(weak) * 3 / 2);
}

// Cloning leaves the Crumb alive and puts a copy of its level in the same place. Charming kills
// the Crumb and leaves a blue one there instead. The last phase turns that one into a Chip.
TEST_F(SkillEffectTest, ClonesCharmsAndReplacesUnits) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    AddPhase(CLONE, {2000, 1});
    AddPhase(SKILL_CHARM, {0, 2000, 1});
    AddPhase(NETREESTANDBY, {Units::Crumb, Units::Chip});
    Begin();
    Team(BattleTeamType::RED)->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, 0, crumb);
    SetLevel(*crumb, 3);
    // Reads the list anew at each call, so it returns the newest blue unit after each effect.
    const auto last = [this] {
        const auto& actors = Team(BattleTeamType::BLUE)->GetActorList();
        return actors[actors.Count() - 1];
    };
    for (const int phase : {1, 2}) {
        Do(phase, crumb);
        EXPECT_EQ(IsAlive(*crumb), phase == 1);
        EXPECT_EQ(OtherUnits(), "blue 20001 at 0,50000; ");
        EXPECT_TRUE(BuffsOf(*last()).IsHaveBuffId(1));
        if (phase == 1) {
            EXPECT_EQ(last()->GetLevel(), 3);
            // Outlasts the clone's lifetime of 2000. If it were still there, the list after the
            // charm would name two units.
            Step(25);
        }
    }
    Set(*last(), EN_ATTR_HP, 100);
    // Striking the lamp is enough, because the units to replace are given by their resource ID and
    // not by the target.
    Do(3, lamp);
    EXPECT_EQ(OtherUnits(), "blue 20009 at 0,50000; ");
    // The replacement starts with half of its own maximum health, not with the 100 of the unit it
    // replaces.
    EXPECT_EQ(Health(*last()), Get(*last(), EN_ATTR_MAX_HP) / 2);
    // The replacement does not stay for good either: it is gone once these steps have passed.
    Step(25);
    EXPECT_EQ(OtherUnits(), "");
}

// Phase 1 lays a body, phase 2 raises a Chip and a Crumb from it, phase 3 consumes it for a buff
// on the lamp, and phase 4 adds carried bodies.
TEST_F(SkillEffectTest, DeadBodiesCanBeRaisedConsumedOrCarried) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    AddPhase(UDGROUNDSPAWNDEADBODY, {9000});
    AddPhase(OPDEADBODY, {1, Units::Chip, 1, Units::Crumb, 1});
    AddPhase(OPDEADBODY, {2, 1});
    AddPhase(SKILLSPAWNDEADBODY, {2, 5});
    Begin();
    const BattleDeadBodyMgr& bodies = *battle->GetBattleDeadBodyMgr();
    for (const int phase : {2, 3}) {
        // The body is laid at the hit position and not at the struck Crumb. The raised units are
        // later expected at the same place.
        Do(1, crumb, {.hitTargetPos = {20000, 0, 20000}});
        // Stops the test here if there is no body, since the next line reads the first element.
        ASSERT_EQ(bodies.GetDeadBodyInfoList().Count(), 1);
        Do(phase, lamp, {.iDeadBodyObjectID = bodies.GetDeadBodyInfoList()[0].iObjectID});
        EXPECT_EQ(bodies.GetDeadBodyInfoList().Count(), 0);
    }
    // Phase 3 ran as well by now. It raised nobody, as the list has just the two units of phase 2.
    EXPECT_EQ(OtherUnits(), "blue 20009 at 20000,20000; blue 20001 at 20000,20000; ");
    EXPECT_TRUE(BuffsOf(*lamp).IsHaveBuffId(1));
    // Three strikes add two bodies each. That would make 6, but the second parameter limits the
    // number to 5.
    for (int i = 0; i < 3; ++i) Do(4, lamp);
    EXPECT_EQ(bodies.GetCarrayDeadBodyCntByActorObjectID(IdOf(*lamp)), 5);
}

// Each case names a figure, which is read before and after the strike. Only the difference is
// compared, so the starting value does not matter.
TEST_F(SkillEffectTest, ChangesFieldsEnergyAndCooldowns) {
    ResMobaSkillFieldExport field;
    field.m_iSkillFieldID = field.m_iSkillFieldGroupID = 5;
    field.m_iTimeLength = -1;
    field.m_chSkillFieldType = static_cast<int8_t>(SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD);
    ResMobaSkillFieldExport next = field;
    next.m_iSkillFieldID = next.m_iSkillFieldGroupID = 6;
    rows.Write<ResMobaSkillFieldExport>({field, next});
    // Set anew in each round. The energy figure captures this variable by reference and thus reads
    // the hero of the current battle. It must not be called before PutHero().
    BattleActor* hero = nullptr;
    constexpr int kReady = Ids::Skills::Spark;  // not cooling down, unlike Glint
    const auto cooldown = [this] { return Skill(kGlint)->GetSkillCDData().skillCDStartTime; };
    const auto coolsToo = [this] { return int{Skill(kReady)->GetSkillCDData().isInCD}; };
    const auto fields = [this] {
        // Joins the IDs of the unfinished fields to one number, in list order. Field 6 followed by
        // field 5 gives 65, and no field gives 0.
        int ids = 0;
        for (const SkillField* each : battle->GetSkillMgr()->GetActiveSkillField())
            if (!each->IsFinished()) ids = ids * 10 + each->GetSkillFieldID();
        return ids;
    };
    const auto energy = [&] { return BlackboardOf(*hero).GetSkillEnergy(); };
    // Energy changes by a plain 5 or by -5000, which is half of the 20 given. Moving the start
    // time by 70 lengthens a cooldown, and mode 2 of the third parameter takes a ratio instead. A
    // first parameter of 0 changes a running cooldown, 1 starts one that is not running, and 2
    // restarts it: its start moves by the four steps since the cast, 400, and the 70 plays no
    // part. The last case kills the lamp, though the hero is struck.
    const struct {
        SkillEffectType type;
        std::vector<int> params;
        std::function<int()> figure;
        int change;
    } cases[] = {
        {SKILL_ADDFIELD, {5}, fields, 65 - 6},
        {SKILL_REMOVEFIELD, {6}, fields, 0 - 6},
        {SKILL_REMOVEANDADDFIELD, {6, 5}, fields, 5 - 6},
        {CHANGESKILLENERGY, {1, 5}, energy, 5},
        {CHANGESKILLENERGY, {2, -5000}, energy, -10},
        {OPCASTSKILLCD, {0, kGlint, 1, 70}, cooldown, 70},
        {OPCASTSKILLCD, {0, kGlint, 2, 1000}, cooldown, 50},
        {OPCASTSKILLCD, {1, kGlint, 1, 70}, cooldown, 0},  // already cooling down
        {OPCASTSKILLCD, {2, kGlint, 1, 70}, cooldown, 400},
        {OPCASTSKILLCD, {0, kReady, 1, 70}, coolsToo, 0},
        {OPCASTSKILLCD, {1, kReady, 1, 70}, coolsToo, 1},
        {SOLAR_ECLIPSE,
         {5000},
         [this] { return battle->GetBattleNightDayMgr()->GetSalarEclipseTotleTime(); },
         5000},
        {SKILL_SUICIDE, {}, [this] { return int{IsAlive(*lamp)}; }, -1},
    };
    for (const auto& each : cases) AddPhase(each.type, each.params);
    for (int phase = 0; const auto& [type, params, figure, change] : cases) {
        Begin();
        hero = PutHero(BattleTeamType::BLUE, {0, 0, 20000});
        BlackboardOf(*hero).AddSkillEnergy(20);
        // Field 6 has to be active already, so that there is something to remove or to add to.
        battle->GetSkillMgr()->CreateSkillField(battle, lamp, Skill(kGlint)->GetSkillDataCopy(), 6,
                                                {}, nullptr, -1);
        Learn(kReady);
        // Puts Glint on cooldown. The steps after it make the present differ from the cooldown's
        // start, which is what a restart shows.
        ASSERT_TRUE(Cast(kGlint));
        Step(4);
        const int before = figure();
        Do(++phase, hero);
        EXPECT_EQ(figure() - before, change) << "phase " << phase;
    }
}

// The Crumb strikes itself, because these effects change their caster. Each pair of digits is the
// move type and the weapon type: 0 and 1 become 1 and 2, and the second strike turns them back.
TEST_F(SkillEffectTest, TogglesMoveTypeAndWeaponTypeOfItsCaster) {
    AddPhase(ACTORMOVETYPECHANGE, {});
    AddPhase(ACTORWEAPONTYPECHANGE, {});
    Begin();
    std::string kinds;
    for (int i = 0; i < 3; ++i) {
        kinds += std::to_string(static_cast<int>(crumb->GetActorMoveType())) +
                 std::to_string(static_cast<int>(crumb->GetWeaponType())) + " ";
        for (const int phase : {1, 2}) Strike(*crumb, *crumb, phase);
    }
    EXPECT_EQ(kinds, "01 12 01 ");
}

// The first phase stores the position and the second returns to it, so the mark has to be set
// before the Crumb is moved away.
TEST_F(SkillEffectTest, ReturnsUnitsToTheirMarkedPosition) {
    AddPhase(SKILL_XPOSMARK, {});
    AddPhase(SKILLBACK_XPOSMARK, {});
    Begin();
    Do(1, crumb);
    Teleport(*crumb, strayPos);
    Do(2, crumb);
    EXPECT_EQ(PositionOf(*crumb), LogicVector3(0, 0, 50000));
}

TEST_F(SkillEffectTest, TeleportsTheCastersGroupToTheRecordedPosition) {
    using enum BattleTeamGroupType;
    AddPhase(SKILL_TP, {0});
    // Units that are taken along also receive this buff, which is checked below.
    phases.back().m_SkillEffects[0].m_iNormalBuffId = 1;
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    for (const bool isWholeTeam : {false, true}) {
        Begin();
        // The groups have to be joined first, since the whole-team choice below is stored in the
        // Crumb's group.
        for (const auto& [member, group] :
             {std::pair(crumb, TEAMGROUP1), {neighbour, TEAMGROUP1}, {stray, TEAMGROUP2}})
            Team(BattleTeamType::RED)->OnJoinBattleTeamGroup(group, 0, member);
        // TEAMGROUP_MAX stands for the whole team, so the stray from the other group comes along
        // too. Without it the stray keeps its place.
        if (isWholeTeam) crumb->GetBattleTeamGroup()->SetLastTPTeamGroupType(TEAMGROUP_MAX);
        AIOf(*neighbour).SetBevAttackTrigger(true);
        // The position to go to is recorded on the caster.
        BlackboardOf(*crumb).OnAddTpPosRecord({30000, 0, 20000});
        Strike(*crumb, *crumb, 1);
        for (const BattleActor* member : {crumb, neighbour}) {
            EXPECT_EQ(PositionOf(*member).z, 20000);
            EXPECT_TRUE(BuffsOf(*member).IsHaveBuffId(1));
        }
        EXPECT_EQ(PositionOf(*stray).z, isWholeTeam ? 20000 : strayPos.z);
        EXPECT_FALSE(AIOf(*neighbour).IsBevAttackTrigger()) << "forgets its orders";
    }
}

// With a unit ID of 0 the struck unit gets the lifetime. With a given ID the units of that kind
// get it, although the Crumb is struck.
TEST_F(SkillEffectTest, SetsTheLifetimeOfSummonedUnits) {
    AddPhase(SUMMONEDLIFETIME, {3000, 0});
    AddPhase(SUMMONEDLIFETIME, {2000, Units::Chip});
    AddPhase(SPAWN_SUMMONED, {Units::Chip, 1, 10000, 1});
    Begin();
    BattleActor* summoned = Put(BattleTeamType::BLUE, kSmallLamp, {0, 0, 20000});
    Do(1, summoned);
    EXPECT_EQ(summoned->GetActorSummonedAttr()->GetLifeTime(), 3000);
    // The Chip must be summoned before phase 2 runs, as that phase changes units that are already
    // there.
    Do(3, crumb);
    Do(2, crumb);
    for (BattleActor* actor : Team(BattleTeamType::BLUE)->GetActorList())
        if (actor->GetResID() == Units::Chip) {
            EXPECT_EQ(actor->GetActorSummonedAttr()->GetLifeTime(), 2000);
        }
}

// Breaks off a cast before it hits, then takes away and adds charges of another skill.
TEST_F(SkillEffectTest, InterruptsCastsAndChangesCharges) {
    WriteGraph("Glint", "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>");
    AddPhase(BREAKSKILL, {kGlint});
    AddPhase(CHANGESKILLENERGYPOINT, {Ids::Skills::LampCall, -1});
    AddPhase(CHANGESKILLENERGYPOINT, {Ids::Skills::LampCall, 99});
    AddPhase(SET_HURT, {});
    phases.back().m_iResID = kGlint * 1000 + 10;  // the phase of the cast
    Begin();
    ASSERT_TRUE(Cast(kGlint));
    Do(1, crumb);
    // The cast would have hurt its target with the SET_HURT phase. No change of health in ten
    // steps shows that it was stopped.
    EXPECT_EQ(WatchHealth(10), "");
    Learn(Ids::Skills::LampCall);
    // A reference to the live data, so the checks below see each change without another lookup.
    const EnergySkillData& charges = Skill(Ids::Skills::LampCall)->GetEnergySkillData();
    const int before = charges.energyPoint;
    Do(2, crumb);
    EXPECT_EQ(charges.energyPoint, before - 1);
    EXPECT_TRUE(charges.isInCD) << "charges again";
    // 99 charges are far more than the skill can hold, so the number ends at the maximum.
    Do(3, crumb);
    EXPECT_EQ(charges.energyPoint, charges.maxEnergy);
    Skill(Ids::Skills::LampCall)->GetEnergySkillData().maxEnergy = -1;  // like 0: no charges
    Do(3, crumb);
    EXPECT_EQ(charges.energyPoint, 0);
}

/// With an attack of 100: 30 plus half of the attack, modified by the coefficient.
TEST_F(SkillEffectTest, Heals) {
    using enum SkillEffectDamageType;
    // The coefficient acts on the base of 30 + 100 * 0.5 = 80. As a sum, 7 gives 87. As a factor,
    // 15000 gives 80 * 1.5 = 120.
    constexpr int kSum = 1, kFactor = 2;  // how the coefficient is applied
    rows.Write<ResBuffDescExport>(
        {BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_SUBCURE, {0, 0, -5000})});
    const struct {
        SkillEffectDamageType coefficient;
        int mode, param;
        int healed;
    } cases[] = {{SKILLEFFECTDAMGETYPE_DEFAULT, 0, 0, 80},
                 {SKILLEFFECTDAMGETYPE_HITTARGETCNT_OP, kSum, 7, 87},
                 {SKILLEFFECTDAMGETYPE_HITTARGETCNT_OP, kFactor, 15000, 120}};
    for (const auto& each : cases) {
        AddPhase(RESETHP, {});
        ResSkillEffectExport& effect = phases.back().m_SkillEffects[0];
        effect.m_iDamage = 30;
        effect.m_iDamageAdd = 5000;
        effect.m_chDamgeCoefType = static_cast<int8_t>(each.coefficient);
        effect.m_DamgeCoefParam[0] = each.mode;
        effect.m_DamgeCoefParam[1] = each.param;
    }
    Begin();
    BattleActor* ally = Put(BattleTeamType::BLUE, Units::Crumb, {0, 0, 10000});
    SetHealth(*ally, 1000);
    const auto healed = [&](int phase, int before) {
        Set(*ally, EN_ATTR_HP, before);
        Do(phase, ally);
        return Health(*ally) - before;
    };
    for (int phase = 0; const auto& each : cases)
        EXPECT_EQ(healed(++phase, 500), each.healed) << phase;
    // Only 10 are missing to the maximum of 1000, so the rest of the 80 is lost.
    EXPECT_EQ(healed(1, 990), 10);
    // Attached last, since it would change the other results. Its -5000 halves the 80 to 40.
    Attach(*ally, 1, *ally);
    EXPECT_EQ(healed(1, 500), 40) << "with reduced healing";
}

// The 30 of the row and the 20 of the input add up to 50. The attack plays no part, even though
// AddPhase() sets its full ratio.
TEST_F(SkillEffectTest, AddsDamagePassedByTheSkillGraph) {
    AddPhase(SET_REBHURT, {});
    phases.back().m_SkillEffects[0].m_iDamage = 30;
    Begin();
    EXPECT_EQ(Do(1, crumb, {.skillFlowDmg = 20}).lastDmg, 50);
}

/// Two seekers have done 3000 damage. Each one that returns heals a tenth of its half.
TEST_F(SkillEffectTest, SeekersHealTheirCaster) {
    // A single strike stands for one returning seeker: 3000 / 2 = 1500, and the ratio of 1000
    // makes 150 of it.
    AddPhase(EXORCISMSUCKHP, {1000});
    Begin();
    SetHealth(*lamp, 1000);
    Set(*lamp, EN_ATTR_HP, 400);
    SkillDataCopy seekers;
    seekers.iSkillGroupID = 1202040;  // the only skill whose damage counts
    BattleActorBlackboard& record = BlackboardOf(*lamp);
    for (int i = 0; i < 2; ++i) record.AddExorcismNum();
    record.AddExorcismDps(3000, crumb, &seekers);
    Do(1, lamp);
    EXPECT_EQ(Health(*lamp), 400 + 150);
}

TEST_F(SkillEffectTest, DamageToHeroesGrowsWithBuffLayers) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    AddPhase(MUTIPLYDAMAGE, {100000, 1});
    Begin();
    BattleActor* hero = PutHero(BattleTeamType::RED, {0, 0, 20000});
    SetHealth(*hero, 1000);
    // Without armour, the damage is not reduced on its way to lastDmg.
    Set(*hero, EN_ATTR_ARMOR, 0);
    Attach(*hero, 1, *crumb);  // attached by another unit
    for (int i = 0; i < 3; ++i) Attach(*hero, 1, *lamp);
    EXPECT_EQ(Do(1, hero).lastDmg, 120);
}

}  // namespace
