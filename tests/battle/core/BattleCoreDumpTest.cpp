/*
 * Packs a running battle into bytes, reads them back as a record and compares the record with the
 * battle. The battle is deliberately larger than the format, to show that the surplus is cut off
 * and the rest stays readable.
 */
#include "battle/core/BattleCoreDump.h"

#include <algorithm>

#include "battle/BattleScene.h"
#include "battle/Wire.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattlePhases.h"
#include "battle/protocol/StateDump.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"

namespace {

/// For debugging, the state is read as a record.
TEST(BattleCoreDump, PackedStateMatchesTheRecordFormat) {
    constexpr int kUnits = 300, kBuffs = 20;  // more than there is room for
    BattleScene scene;
    std::vector<ResBuffDescExport> buffs(kBuffs);
    for (int i = 0; i < kBuffs; ++i) {
        // IDs count from 1, so the last packed entry, at index 15, has to hold buff 16, and buffs
        // 17 to 20 are left out.
        buffs[i].m_iBuffID = buffs[i].m_iGroupID = i + 1;
        buffs[i].m_iContinueTime = 5000;
        buffs[i].m_iStackAmount = buffs[i].m_iDoAmount = 1;
    }
    scene.rows.Write(buffs);
    scene.Start();
    scene.StepToStart();
    scene.Team(BattleTeamType::RED)->AddGold(5, {});
    BattleActor* first = scene.Put(BattleTeamType::RED, Ids::Units::Crumb, {100, 0, -200});
    for (int id = 1; id <= kBuffs; ++id)
        scene.BuffsOf(*first).AttachBuff({.normalBuffId = id, .heroBuffId = id, .giver = first});
    // Starts at 1 because the first unit is already there. It was put first and is therefore
    // expected at index 0, while 44 of the 300 units do not fit into the 256 places.
    for (int i = 1; i < kUnits; ++i) scene.Put(BattleTeamType::RED, Ids::Units::Crumb, {});

    BattleCoreDump dump;
    const auto packed = dump.Pack(*scene.battle);
    const Bytes bytes(packed.begin(), packed.end());
    // On the heap, because a record with room for 256 units per team is large for a stack.
    const auto read = std::make_unique<CSDumpBattleFrameInfo>();
    ASSERT_EQ(Unpack(*read, bytes), VornError::VORN_NO_ERROR);
    // Packing the record again must give the same bytes, which also covers the fields that are not
    // compared one by one below.
    EXPECT_EQ(Packed(*read, 1 << 20), bytes);

    EXPECT_EQ(read->iFrameCnt, scene.battle->GetCurrentFrame());
    EXPECT_EQ(read->chTeamCnt, scene.battle->GetTeamList().Count());
    // Searches by team type, so the test does not depend on the order of the teams.
    const auto* team = std::ranges::find(read->astTeamInfo, static_cast<int>(BattleTeamType::RED),
                                         &CSDumpTeamInfo::chTeamType);
    ASSERT_NE(team, std::end(read->astTeamInfo));
    EXPECT_EQ(team->iActorCnt, 256);
    // Gold is kept in units of kGold, so the 5 added above appear multiplied by it.
    EXPECT_EQ(team->iGold, 5 * BattleTeam::kGold);
    const CSDumpBattleActorInfo& unit = team->astActorInfo[0];
    EXPECT_EQ(unit.iObjID, scene.IdOf(*first));
    EXPECT_EQ(unit.iResID, Ids::Units::Crumb);
    EXPECT_EQ(unit.stTargetPos.x, 100);
    EXPECT_EQ(unit.stTargetPos.z, -200);
    using enum ResAttrType;
    // The order of this list is part of the format: hit points are at index 0 and attack speed is
    // at index 5.
    for (size_t i = 0; const ResAttrType attr : {EN_ATTR_HP, EN_ATTR_MOVE_SPEED, EN_ATTR_MAX_HP,
                                                 EN_ATTR_ATK, EN_ATTR_ARMOR, EN_ATTR_ATK_SPEED})
        EXPECT_EQ(unit.AttrVal[i++], scene.AttrsOf(*first).GetAttr(attr));
    EXPECT_EQ(unit.chBuffCnt, 16);
    EXPECT_EQ(unit.astBuffVal[15].iBuffID, 16);
    // Still the full time, because no frame has run since the buffs were attached.
    EXPECT_EQ(unit.astBuffVal[15].iContinueTime, 5000);
}

}  // namespace
