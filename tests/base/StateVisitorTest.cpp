/*
 * Checks the two visitors that walk a battle state through its State() methods: one writes a line
 * for each value, the other folds the values into a hash. Unit and Team are small examples that
 * cover a vector, a list, a handle, a map and owned objects.
 */
#include "base/StateVisitor.h"

#include <gtest/gtest.h>

namespace MOBA {
namespace {

struct Unit : Inst {
    void State(StateVisitor& visit) const { visit("m_Life", life); }
    int life = 3;
};

struct Team {
    void State(StateVisitor& visit) const {
        visit("m_Base", position);
        visit("m_Units", units);
        visit("m_Hero", hero);
        visit("m_Gold", gold);
        // The list above contributes only ids; the fields of a unit are reached here, under its
        // id.
        for (const Unit* unit : units) visit.Owned("m_Owned", unit);
    }
    LogicVector3 position{1, 2, 3};
    TList<Unit*> units;
    InstHandle<Unit> hero;
    TMap<int, int> gold;
};

TEST(StateVisitorTest, TextNamesEveryValueAndHashDetectsChanges) {
    Unit unit;
    unit.mInsId = 101;
    Team team;
    team.units.Add(&unit);
    team.hero = &unit;
    team.gold.Add(7, 40);

    StateText text;
    text("m_Team", team);
    EXPECT_EQ(text.Value(),
              "m_Team.m_Base.x = 1\nm_Team.m_Base.y = 2\nm_Team.m_Base.z = 3\n"
              "m_Team.m_Units[0] = 101\nm_Team.m_Units = 1\nm_Team.m_Hero = 101\n"
              "m_Team.m_Gold = 1\nm_Team.m_Gold[0].key = 7\nm_Team.m_Gold[0].value = 40\n"
              "m_Team.m_Owned[101].m_Life = 3\n");

    const auto hash = [&] {
        StateHash visitor;
        visitor("m_Team", team);
        return visitor.Value();
    };
    const uint64_t before = hash();
    unit.life = 2;
    EXPECT_NE(hash(), before);
    unit.life = 3;
    EXPECT_EQ(hash(), before);
    // Life is 3 again, so only the changed id can alter the hash.
    unit.mInsId = 0;  // the hero's life is over
    EXPECT_NE(hash(), before);
}

}  // namespace
}  // namespace MOBA
