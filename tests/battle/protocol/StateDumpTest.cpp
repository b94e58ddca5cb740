/*
 * Checks that a state dump packs exactly the entries its counts announce, from an empty record to
 * a full one.
 */
#include "battle/protocol/StateDump.h"

#include "battle/Wire.h"

namespace BattleProtocol {
namespace {

/// The digest is taken of these bytes, so they must contain all that is in use and nothing else.
TEST(StateDump, PacksOnlyTheCountedEntries) {
    // Kept on the heap because the record holds its largest arrays inline.
    const auto dump = std::make_unique<CSDumpBattleFrameInfo>();
    EXPECT_EQ(Packed(*dump).size(), 9u);

    dump->chTeamCnt = 1;
    dump->astTeamInfo[0].iActorCnt = 1;
    CSDumpBattleActorInfo& unit = dump->astTeamInfo[0].astActorInfo[0];
    unit.chAttrCnt = 8;
    const Bytes one = Packed(*dump);
    EXPECT_EQ(one.size(), 116u);
    // Index 8 is the first value beyond the count of 8, and the buff and the second team are not
    // counted either.
    unit.AttrVal[8] = unit.astBuffVal[0].iBuffID = dump->astTeamInfo[1].iGold = 5;
    EXPECT_EQ(Packed(*dump), one) << "entries beyond the counts must not be packed";

    unit.chBuffCnt = 16;
    // Sixteen buffs of 12 bytes each.
    EXPECT_EQ(Packed(*dump).size(), 116u + 192);
    unit.chAttrCnt = -1;
    EXPECT_EQ(PackResult(*dump), VornError::VORN_ERR_MINUS_REFER_VALUE);
}

TEST(StateDump, HoldsTheLargestBattle) {
    const auto dump = std::make_unique<CSDumpBattleFrameInfo>();
    dump->chTeamCnt = 5;
    int id = 0;
    for (CSDumpTeamInfo& team : dump->astTeamInfo) {
        team.iActorCnt = 256;
        for (CSDumpBattleActorInfo& unit : team.astActorInfo) {
            unit.iObjID = ++id;
            unit.chBuffCnt = 16;
            for (CSDumpBattleActorBuff& buff : unit.astBuffVal) buff.iBuffID = ++id;
        }
    }
    // A full dump needs a larger buffer limit than the default.
    const Bytes bytes = Packed(*dump, 1 << 20);
    const auto read = std::make_unique<CSDumpBattleFrameInfo>();
    ASSERT_EQ(Unpack(*read, bytes), VornError::VORN_NO_ERROR);
    // A unit uses 17 ids, its own and 16 for buffs, so the last of 5 * 256 = 1280 units ends at
    // 21760.
    EXPECT_EQ(read->astTeamInfo[4].astActorInfo[255].astBuffVal[15].iBuffID, 1280 * 17);
    EXPECT_EQ(Packed(*read, 1 << 20), bytes);
}

}  // namespace
}  // namespace BattleProtocol
