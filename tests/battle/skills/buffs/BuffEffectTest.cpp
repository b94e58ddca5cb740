/*
 * Checks what the kinds of buff effects do to units: control states, attributes, health, other
 * buffs' layers, skill phases and shared damage. Most tests are tables of cases. They write the
 * buff rows first, because the battle started by SetUp works with them, then attach a buff and
 * compare a figure with its value before, often once more after removal. Where WriteBuffs fills
 * the table, a buff's id is the index of its case, so the loops must visit the cases in order and
 * count id along with them.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/skills/StrikeScene.h"
#include "battle/skills/perks/BattleEffect.h"
#include "tables/Enumerations.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Gems.h"

namespace {

using enum BuffEffectType;
using enum ResAttrType;

struct BuffEffectTest : StrikeScene {
    /// Writes one buff per case. Its id is the index in the list.
    template <class Cases>
    void WriteBuffs(const Cases& cases) {
        std::vector<ResBuffDescExport> buffs;
        for (const auto& each : cases) {
            // The size before the insertion is the index of the case, so the first buff has id 0.
            buffs.push_back(BuffRow(static_cast<int>(buffs.size()), each.kind));
            int i = 0;
            for (const int param : each.params) buffs.back().m_EffectInfos[0].m_Params[i++] = param;
        }
        rows.Write(buffs);
    }
    /// Gives Glint a fore-swing, which lasts until the hit, and a cooldown of 1 s.
    void WriteSwing() {
        GameDataMgr games;
        games.OnInit();
        // Starts from Glint's own row, so that its id and all fields not set below stay as they
        // are in the game.
        ResSkillDescExport row = *games.GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
        row.m_chHasAtkRoll = 1;
        row.m_iCooldownCD = 1000;
        row.m_chSkillBarType = static_cast<int8_t>(SkillBarType::SKILLBARTYPE_R);
        row.m_chSkillPassiveBeakType =
            static_cast<int8_t>(SkillPassiveBreakType::SKILLPASSIVEBREAKTYPE_SOFTBUFF);
        rows.Write<ResSkillDescExport>({row});
        WriteGraph("Glint", "<HitNode ID='3'><f name='mHitName' val='target'/></HitNode>");
    }
    /// Returns a number from the battle's state; the last one of that name.
    int NumberInState(const std::string& name) const {
        const std::string state = State(), line = name + " = ";
        // Searches from the end and reads the number that follows the name. An absent name gives
        // -1, which would distort a difference: from -1 to 5000 is 5001, not 5000.
        const size_t at = state.rfind(line);
        return at == std::string::npos ? -1 : std::stoi(state.substr(at + line.size()));
    }
};

TEST_F(BuffEffectTest, EachControlKindAppliesItsRestrictionsAndStates) {
    using enum ActorBehaviorType;
    using States = std::vector<ActorBehaviorType>;
    // The words in remaining stand in the order in which the loop tests the abilities: move,
    // strike, cast, go on, untargetable. The states follow the order of the list in activeStates.
    const struct {
        BuffEffectType kind;
        std::string remaining;  // what the unit can do, if its cast goes on, if it is untargetable
        States states;
        std::vector<int> params = {};
    } cases[] = {
        {BUFFEFFECTTYPE_SWIM, "", {SWim}},
        {BUFFEFFECTTYPE_FROZEN, "", {Frozen}},
        {BUFFEFFECTTYPE_DRAG, "", {Drag}},
        {BUFFEFFECTTYPE_XSPACE, "untargetable ", {XSpace}},
        {BUFFEFFECTTYPE_CYCLONE, "untargetable ", {Cyclone}},
        {BUFFEFFECTTYPE_FEAR, "", {Fear}},
        {BUFFEFFECTTYPE_CHANGEAVATARING, "", {}},
        {BUFFEFFECTTYPE_IMPRISON, "go on ", {Imprison}},
        {BUFFEFFECTTYPE_SEALS, "go on untargetable ", {}},
        {BUFFEFFECTTYPE_POLYMORPH, "move ", {PolyMorph}},
        {BUFFEFFECTTYPE_SNEER, "move strike ", {Sneer}},
        {BUFFEFFECTTYPE_SILENT, "move strike ", {}},
        {BUFFEFFECTTYPE_NETTRAP, "strike go on ", {NetTrap}},
        {BUFFEFFECTTYPE_BEATBACK, "move strike cast ", {BeatBack}},
        {BUFFEFFECTTYPE_MINDCTR, "move strike cast ", {}},
        {BUFFEFFECTTYPE_GOD, "move strike cast go on untargetable ", {}},
        {BUFFEFFECTTYPE_STEALTH, "move strike cast go on ", {Stealth}},
        {BUFFEFFECTTYPE_ANTISTEALTH, "move strike cast go on ", {Antistealth}},
        {BUFFEFFECTTYPE_CHANGEAVATAR, "move strike cast go on ", {Avatar}},
    };
    WriteBuffs(cases);
    WriteSwing();
    for (int id = 0; const auto& [kind, remaining, states, params] : cases) {
        SetUp();
        // The lamp is in its fore-swing when the buff arrives, so the buff can interrupt it. The
        // test stops if the cast fails, since "go on" would then mean nothing.
        ASSERT_TRUE(Cast(kGlint));
        Attach(*lamp, id++, *crumb);
        const ActorBuffMgr& buffs = BuffsOf(*lamp);
        std::string abilities;
        if (buffs.IsCanMove()) abilities += "move ";
        if (buffs.IsCanCastNormalSkill()) abilities += "strike ";
        if (buffs.IsCanCastSkill()) abilities += "cast ";
        if (AIOf(*lamp).IsSkillBeforeRoll()) abilities += "go on ";
        if (buffs.IsUntargetable()) abilities += "untargetable ";
        EXPECT_EQ(abilities, remaining) << static_cast<int>(kind);
        // Asks only for the states in this list, so another state would go unnoticed.
        const auto activeStates = [this] {
            States all;
            for (const auto state :
                 {SWim, BeatBack, Drag, Sneer, XSpace, NetTrap, Stealth, Antistealth, Fear, Cyclone,
                  PolyMorph, Avatar, Imprison, Frozen})
                if (StatesOf(*lamp).HasBehaviorStatuRun(state)) all.push_back(state);
            return all;
        };
        // The abilities are read as soon as the buff is attached, but the states only after a
        // step.
        Step();
        EXPECT_EQ(activeStates(), states) << static_cast<int>(kind);
        BuffsOf(*lamp).RemoveAllBuff();
        Step(2);
        EXPECT_EQ(activeStates(), States()) << static_cast<int>(kind);
    }
}

TEST_F(BuffEffectTest, EachKindChangesItsValueAndRevertsTemporaryChanges) {
    // The inner lambda copies the type, because it is called after attr has returned.
    const auto attr = [this](ResAttrType type) { return [=, this] { return Get(*lamp, type); }; };
    const auto gold = [this] { return Team(BattleTeamType::BLUE)->GetGold() / BattleTeam::kGold; };
    const auto extraGold = [this] { return Team(BattleTeamType::BLUE)->GetGoldAdd(); };
    const auto glint = [this] { return Skill(kGlint); };
    const auto perk = [this] {
        return BattleEffect::GetEffectAttr(
                   {.battleEffectType = BattleEffectType::BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD,
                    .attacker = lamp,
                    .hitActor = crumb})
            .value;
    };
    // Both numbers are differences from the value before the buff. Equal numbers mean a lasting
    // change, and a final 0 means that it was reverted. Setting attack to 70 takes it from 120 to
    // 70 for good, so "-50 -50". The avatar adds 10000 parts in 10000 of 200 health and takes them
    // back, so "200 0".
    const struct {
        BuffEffectType kind;
        std::vector<int> params;
        std::function<int()> figure;
        std::string changes;  // while the buff lasts, and afterwards
    } cases[] = {
        {BUFFEFFECTTYPE_SET_ATTRIBUTE,
         {static_cast<int>(EN_ATTR_ATK), 70},
         attr(EN_ATTR_ATK),
         "-50 -50"},  // from 100, plus a bonus of 20
        {BUFFEFFECTTYPE_AVATARBLOODCHANGE, {0, 0, 10000}, attr(EN_ATTR_MAX_HP), "200 0"},
        {BUFFEFFECTTYPE_AVATARBLOODCHANGE, {0, 0, 10000}, attr(EN_ATTR_HP), "200 0"},
        {BUFFEFFECTTYPE_SUBCURE, {0, 0, -5000}, attr(EN_ATTR_RECOVERYCUB_COE), "-5000 0"},
        {BUFFEFFECTTYPE_TRIGSNEGATIVE_EFFECT,
         {3000},
         attr(EN_ATTR_NEGATIVE_EFFECT_ADD_RATIO),
         "3000 0"},
        {BUFFEFFECTTYPE_ADDGOLD, {0, 50, 20}, gold, "50 50"},
        {BUFFEFFECTTYPE_ADDGOLD, {2, 20000}, extraGold, "3 3"},  // 20000 / 10000 + 1
        {BUFFEFFECTTYPE_ADD_DROP_GOLD, {500}, extraGold, "500 500"},
        {BUFFEFFECTTYPE_REDUCE_TAXATION,
         {},
         [this] { return static_cast<int>(Team(BattleTeamType::BLUE)->GetRepaireCostExtType()); },
         "2 0"},
        {BUFFEFFECTTYPE_ADD_MONSTER_COUNT,
         {5000},
         [this] { return NumberInState("m_SpawnCountAdd"); },
         "5000 5000"},
        {BUFFEFFECTTYPE_SUMMONEDLIFETIME,
         {1000},
         [this] { return lamp->GetActorSummonedAttr()->GetLifeTime(); },
         "-2000 -2000"},
        {BUFFEFFECTTYPE_CHECKBEHEADKILLACTOR,
         {0, 10000},
         [this] { return int{crumb->GetIsCanBeHeadKill(BattleTeamType::BLUE)}; },
         "1 1"},
        {BUFFEFFECTTYPE_ATTACH_GEM_EFFECT, {0, 1}, perk, "1000 1000"},
        {BUFFEFFECTTYPE_ADDAVATARSKILL,
         {kGlint, kGlint},
         [=] { return int{glint()->GetAvatarSkill() != nullptr}; },
         "1 0"},
        {BUFFEFFECTTYPE_CLEARSKILCASTCNT,
         {kGlint},
         [=] { return glint()->GetMobaSkillRunStatus().m_CastCnt; },
         "-1 -1"},
        {BUFFEFFECTTYPE_RESET_ALL_SKILL_CD,
         {3000},
         [=] { return glint()->GetSkillCDData().skillCDStartTime; },
         "-300 -300"},
    };
    WriteBuffs(cases);
    WriteSwing();
    // The gem buff names this row by its id, 1, in its second parameter. The value of 1000 below
    // is what perk then returns.
    ResGemRandomGroupDescExport row;
    row.m_iRandomID = 1;
    row.m_chEffectType =
        static_cast<int8_t>(BattleEffectType::BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD);
    row.m_EffectParamss[0].m_iValue = 1000;
    rows.Write<ResGemRandomGroupDescExport>({row});
    for (int id = 0; const auto& each : cases) {
        SetUp();
        SetHealth(*lamp, 200);
        // With this bonus, the first case shows that the effect sets the total attack, not just
        // the base value.
        AttrsOf(*lamp).AttrOpeAdd(EN_ATTR_ATK, 20, ATTRADDTYPE::ATTRADD_UPADD);
        Set(*lamp, EN_ATTR_WARNRADIUS, 90000);
        // The buff sets the life time to 1000, so the expected change is 1000 - 3000 = -2000.
        lamp->GetActorSummonedAttr()->ChangeLifeTime(3000);
        ASSERT_TRUE(Cast(kGlint));
        // The last two cases need a finished cast, which has raised the cast count and started the
        // cooldown. Giving back 3000 parts in 10000 of the 1000 ms cooldown moves its start 300 ms
        // into the past.
        Step(4);  // until the hit
        const int before = each.figure();
        Attach(*lamp, id++, *crumb);
        // There is no step between the three readings, so the passing of time has no part in the
        // differences.
        std::string changes = std::to_string(each.figure() - before) + " ";
        BuffsOf(*lamp).RemoveAllBuff();
        changes += std::to_string(each.figure() - before);
        EXPECT_EQ(changes, each.changes) << static_cast<int>(each.kind);
    }
}

/// Attaches two layers in a row. For some effects, the giver's level of 5 adds 10.
TEST_F(BuffEffectTest, ScalesWithLayersAndGiverLevel) {
    constexpr int kAttack = static_cast<int>(EN_ATTR_ATK), kHealth = static_cast<int>(EN_ATTR_HP);
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    constexpr auto kPierce = ResSkillAttrType::EN_SKILLATTR_PENETRATION;
    const auto attack = [this] { return Get(*crumb, EN_ATTR_ATK); };
    const auto health = [this] { return Health(*crumb); };
    const auto pierce = [this] { return AttrsOf(*crumb).GetAttr(kKind, kPierce); };
    const auto shield = [this] {
        int remaining = 0, all = 0;
        BuffsOf(*crumb).GetAllBuffDmgAbsorbValue(SkillDmgType::SKILLDMGTYPE_PHY, remaining, all);
        return remaining;
    };
    const std::vector<int> piercing{static_cast<int>(kKind), static_cast<int>(kPierce), 2, 3};
    // With the level bonus of 10, ATTROPE gives 2 * (100 + 10) = 220 and ACTORSKILLATTROPE 2 * (3
    // + 10) = 26. SKILLATTROPE ignores the level, 2 * 3 = 6, and the shield counts only once, 110.
    // Two kinds apply again with each new layer: 30 + 60 = 90 without the bonus, and -20 - 40 =
    // -60 with it.
    const struct {
        BuffEffectType kind;
        std::vector<int> params;
        std::function<int()> figure;
        std::string changes;  // while the buff lasts, and afterwards
    } cases[] = {{BUFFEFFECTTYPE_ATTROPE, {kAttack, 1, 100}, attack, "220 0"},
                 {BUFFEFFECTTYPE_FOEVERATTROPE, {kAttack, 1, 30}, attack, "90 90"},  // 30, then 60
                 {BUFFEFFECTTYPE_SETATTR, {kHealth, 0, 1, -30}, health, "-60 -60"},  // 20, then 40
                 {BUFFEFFECTTYPE_DMGABSORB, {1, 1, 100}, shield, "110 0"},
                 {BUFFEFFECTTYPE_SKILLATTROPE, piercing, pierce, "6 0"},
                 {BUFFEFFECTTYPE_ACTORSKILLATTROPE, piercing, pierce, "26 0"}};
    std::vector<ResBuffDescExport> buffs;
    // WriteBuffs isn't enough here, because each row also needs the coefficient that depends on
    // the level.
    for (const auto& each : cases) {
        buffs.push_back(BuffRow(static_cast<int>(buffs.size()), each.kind));
        for (size_t i = 0; i < each.params.size(); ++i)
            buffs.back().m_EffectInfos[0].m_Params[i] = each.params[i];
        buffs.back().m_chEffectCoefType =
            static_cast<int8_t>(BuffEffectCoefType::BUFFEFFECTCOEFTYPE_HEROLEVEL);
        buffs.back().m_EffectCoefParam[0] = 1000;
        buffs.back().m_EffectCoefParam[1] = 20;
    }
    rows.Write(buffs);
    SetUp();
    // The bonus comes from the giver, so the lamp's level is raised and not the Crumb's.
    SetLevel(*lamp, 5);
    for (int id = 0; const auto& [kind, params, figure, changes] : cases) {
        // All cases share one battle, and the 90 attack gained for good stays in it. The starting
        // value is therefore read again for each case.
        const int before = figure();
        for (int i = 0; i < 2; ++i) Attach(*crumb, id, *lamp);
        std::string result = std::to_string(figure() - before) + " ";
        BuffsOf(*crumb).RemoveBuffByBuffID(id++);
        EXPECT_EQ(result + std::to_string(figure() - before), changes) << NameOf(kind);
    }
}

TEST_F(BuffEffectTest, TwoLayerHealthBoostIsFullyRevertedOnRemoval) {
    auto body = BuffRow(1, BUFFEFFECTTYPE_AVATARBLOODCHANGE, {0, 0, 10000});
    // The effect waits for a trigger, so the number of layers can differ from the number of times
    // it was applied.
    body.m_chTrigType = static_cast<int8_t>(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    rows.Write<ResBuffDescExport>({body});
    SetUp();
    SetHealth(*crumb, 200);
    Attach(*crumb, 1, *lamp);
    BuffsOf(*crumb).OnTrigBuffEffect(BuffEffectTrigType::BUFFTRIGTYPE_BEHIT);
    Attach(*crumb, 1, *lamp);
    // One boost of 200 is in force, although the buff has two layers by now.
    EXPECT_EQ(Get(*crumb, EN_ATTR_MAX_HP), 400);
    BuffsOf(*crumb).RemoveAllBuff();
    // Removal must take back just the 200 that were added. Taking them back once per layer would
    // leave 0.
    EXPECT_EQ(Get(*crumb, EN_ATTR_MAX_HP), 200);
    EXPECT_EQ(Health(*crumb), 200);
}

TEST_F(BuffEffectTest, ChangesHealthByAmountOrPercentage) {
    constexpr int kHealth = static_cast<int>(EN_ATTR_HP);
    // These go into the second parameter and choose the health that a ratio refers to. The
    // constants in the next line go into the third and choose an amount, a ratio or both.
    constexpr int kMax = 1, kCurrent = 2, kMissing = 3, kMissingRatio = 4;
    constexpr int kAmount = 1, kRatio = 2, kBoth = 4;
    // A ratio of 1000 parts in 10000 gives 100 of the maximum, 40 of the current 400 or 60 of the
    // missing 600. The case with kBoth adds 10 and the missing share of 100, which is 60, so 70.
    const struct {
        BuffEffectType kind;
        std::vector<int> params;
        int change;  // at 400 of 1000 health; half as much for units with reduced healing
    } cases[] = {{BUFFEFFECTTYPE_SETATTR, {kHealth, 0, kAmount, -30}, -30},
                 {BUFFEFFECTTYPE_SETATTR, {kHealth, kMax, kRatio, 1000}, 100},
                 {BUFFEFFECTTYPE_SETATTR, {kHealth, kCurrent, kRatio, 1000}, 40},
                 {BUFFEFFECTTYPE_SETATTR, {kHealth, kMissing, kRatio, 1000}, 60},
                 {BUFFEFFECTTYPE_SETATTR, {kHealth, kMissingRatio, kBoth, 10, 100}, 70},
                 {BUFFEFFECTTYPE_SUBCURE, {0, 0, -5000}, 0}};
    // The healing reduction has to stay the last case, because its index serves as its buff id.
    constexpr int kReducedHealing = std::size(cases) - 1;
    WriteBuffs(cases);
    for (int id = 0; const auto& [kind, params, change] : cases) {
        SetUp();
        SetHealth(*crumb, 1000);
        Set(*crumb, EN_ATTR_HP, 400);
        Attach(*crumb, id, *lamp);
        EXPECT_EQ(Health(*crumb) - 400, change) << id;
        // Only gains are credited to the giver, so the loss of 30 counts as 0. This is read before
        // the second round, which could add to the total.
        EXPECT_EQ(BlackboardOf(*lamp).GetTotalReHp(), std::max(change, 0)) << id;
        BuffsOf(*crumb).RemoveAllBuff();
        // Goes back to 400 for a second round, in which the reduction is attached before the
        // effect.
        Set(*crumb, EN_ATTR_HP, 400);
        Attach(*crumb, kReducedHealing, *lamp);
        Attach(*crumb, id, *lamp);
        // The reduction halves the loss as well: -30 becomes -15.
        EXPECT_EQ(Health(*crumb) - 400, change / 2) << id;
        ++id;
    }
}

TEST_F(BuffEffectTest, TargetAttributesStrengthenSlows) {
    constexpr auto kKind = SkillDescType::SKILL_DESCATTRTYPE_FIREBALL;
    auto slow =
        BuffRow(1, BUFFEFFECTTYPE_ATTROPE, {static_cast<int>(EN_ATTR_MOVE_SPEED), 1, -1000});
    slow.m_chBuffType = static_cast<int8_t>(BuffPropertyType::BUFFPROPERTYTYPE_UNUSEFUL);
    slow.m_chSkillDescType = static_cast<int8_t>(kKind);
    rows.Write<ResBuffDescExport>({slow, BuffRow(2, BUFFEFFECTTYPE_TRIGSNEGATIVE_EFFECT, {5000})});
    SetUp();
    Set(*crumb, EN_ATTR_MOVE_SPEED, 10000);
    // Removes the slow after reading the speed, so that each call measures a single layer.
    const auto speed = [this] {
        Attach(*crumb, 1, *lamp);
        const int slowed = Get(*crumb, EN_ATTR_MOVE_SPEED);
        BuffsOf(*crumb).RemoveBuffByBuffID(1);
        return slowed;
    };
    EXPECT_EQ(speed(), 9000);
    AttrsOf(*crumb).AttrOpeAdd(kKind, ResSkillAttrType::EN_SKILLATTR_SKILL_MODERATE_ATTR, 2000,
                               ATTRADDTYPE::ATTRADD_UPADD);
    // The slow of 1000 grows by 2000 parts in 10000, to 1200.
    EXPECT_EQ(speed(), 8800);
    Attach(*crumb, 2, *crumb);
    // The two increases multiply: 1000 * 1.2 * 1.5 = 1800. If they were added up, the slow would
    // be 1700 and the speed 8300.
    EXPECT_EQ(speed(), 8200);
}

TEST_F(BuffEffectTest, RemovesOtherBuffsOrChangesTheirLayers) {
    constexpr int kSilence = 11, kPoison = 12;
    auto silence = BuffRow(kSilence, BUFFEFFECTTYPE_TARGETVISION);
    silence.m_chBuffType = static_cast<int8_t>(BuffPropertyType::BUFFPROPERTYTYPE_UNUSEFUL);
    silence.m_chSubBuffType = static_cast<int8_t>(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SILENT);
    auto poison = BuffRow(kPoison, BUFFEFFECTTYPE_TARGETVISION);
    poison.m_chBuffType = static_cast<int8_t>(BuffPropertyType::BUFFPROPERTYTYPE_HARMFUL);
    silence.m_chDispel = poison.m_chDispel = 1;
    // In layers, the first digit is for silence and the second for poison. The first parameter of
    // DELBUFF selects by id, by type or by subtype. ADD_BUFF takes poison from 3 to 3 + 2 = 5. In
    // parts of 10000, a reset to 15000 turns 3 into 4.5, expected as 5, and one to 1000 turns it
    // into 0.3, expected as 0.
    const struct {
        BuffEffectType kind;
        std::initializer_list<int> params;
        const char* layers;     // of both buffs on the Crumb; three each before
        bool isGivers = false;  // given by the Crumb, and affects its giver
    } cases[] = {{BUFFEFFECTTYPE_DELBUFF, {0, kSilence}, "03"},
                 {BUFFEFFECTTYPE_DELBUFF,
                  {1, static_cast<int>(BuffPropertyType::BUFFPROPERTYTYPE_UNUSEFUL)},
                  "03"},
                 {BUFFEFFECTTYPE_DELBUFF,
                  {2, static_cast<int>(BuffPropertySubType::BUFFPROPERTYSUBTYPE_SILENT)},
                  "03"},
                 {BUFFEFFECTTYPE_CYCLONE, {}, "00"},
                 {BUFFEFFE_ADD_BUFF, {kPoison, 2}, "35", true},
                 {BUFFEFFE_RESET_BUFF_LAYER, {kPoison, 15000}, "35", true},
                 {BUFFEFFE_RESET_BUFF_LAYER, {kPoison, 1000}, "30", true}};
    for (const auto& [kind, params, layers, isGivers] : cases) {
        auto row = silence;  // the buff could remove itself
        row.m_iBuffID = 1;
        row.m_chMergeType = 0;
        // Takes only the effect from a new row. The type and subtype stay those of silence, so a
        // removal by either would also match this buff.
        row.m_EffectInfos[0] = BuffRow(1, kind, params).m_EffectInfos[0];
        // Id 1 gets another effect in each case, so the table is written again before the battle
        // is set up.
        rows.Write<ResBuffDescExport>({silence, poison, row});
        SetUp();
        for (int i = 0; i < 3; ++i)
            for (const int id : {kSilence, kPoison}) Attach(*crumb, id, *lamp);
        // In the giver cases the lamp carries the buff, and its effect reaches the Crumb that gave
        // it.
        Attach(isGivers ? *lamp : *crumb, 1, isGivers ? *crumb : *lamp);
        std::string remaining;
        for (const int id : {kSilence, kPoison}) {
            const Buff* buff = BuffsOf(*crumb).GetBuffByBuffID(id);
            remaining += std::to_string(buff ? buff->GetStackAmount() : 0);
        }
        EXPECT_EQ(remaining, layers) << static_cast<int>(kind);
        // The buff must still be there after its own removal effect has run.
        EXPECT_TRUE(BuffsOf(isGivers ? *lamp : *crumb).IsHaveBuffId(1)) << static_cast<int>(kind);
    }
}

TEST_F(BuffEffectTest, AppliesASkillPhaseToItsOwner) {
    constexpr int kPhase = kGlint * 1000 + 10;
    // The second parameter can keep the phase from applying. Burning works with kGlint but not
    // with 77, and TRIGSPHASEDAMAGE_EFFECT works without a second parameter but not with 1.
    const struct {
        BuffEffectType kind;
        std::initializer_list<int> params;
        int damage;
    } cases[] = {{BUFFEFFECTTYPE_TRIGSKILLPHASE_EFFECT, {kPhase, kGlint}, 50},
                 {BUFFEFFECTTYPE_BLEED, {kPhase, kGlint}, 50},
                 {BUFFEFFECTTYPE_POISONING, {kPhase, kGlint}, 50},
                 {BUFFEFFECTTYPE_BURNING, {kPhase, kGlint}, 50},
                 {BUFFEFFECTTYPE_BURNING, {kPhase, 77}, 0},
                 {BUFFEFFECTTYPE_TRIGSPHASEDAMAGE_EFFECT, {kPhase}, 50},
                 {BUFFEFFECTTYPE_TRIGSPHASEDAMAGE_EFFECT, {kPhase, 1}, 0}};
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 1000);
    WriteBuffs(cases);
    for (int id = 0; const auto& [kind, params, damage] : cases) {
        SetUp();
        Attach(*crumb, id++, *lamp);
        EXPECT_EQ(200 - Health(*crumb), damage) << static_cast<int>(kind);
    }
}

TEST_F(BuffEffectTest, LinkedUnitsShareDamage) {
    rows.Write<ResBuffDescExport>({BuffRow(1, BUFFEFFECTTYPE_SOULFETTER, {20000, 4000})});
    SetUp();
    for (BattleActor* actor : {crumb, neighbour, stray}) Attach(*actor, 1, *lamp);
    // Placed after the loop, so it stays without the buff and must not take a share.
    const BattleActor* unfettered = Put(BattleTeamType::RED, kCrumb, {0, 0, 55000});
    Strike(*lamp, *crumb, Ids::Skills::Spark * 1000 + 10);
    // The strike costs 59 and 41 health, 100 in all. The third unit loses nothing, although it
    // carries the buff too.
    EXPECT_EQ(Healths(), " 141 159 200");
    EXPECT_EQ(Health(*unfettered), 200);
}

}  // namespace
