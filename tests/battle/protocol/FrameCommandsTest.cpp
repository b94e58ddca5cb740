/*
 * Checks the bytes of frame commands, whose type selects the body that follows a head of six
 * bytes. The tests pack records, compare sizes or hex digits, and unpack them again, also into a
 * record that was used before. A body has to be constructed for the type before its fields can be
 * set or packed.
 */
#include "battle/protocol/FrameCommands.h"

#include <map>

#include "battle/Wire.h"

namespace BattleProtocol {
namespace {

using enum CSBattleFrameEventType;

/// Commands follow each other directly in a notification, so a body that is one byte off damages
/// all that follow it.
TEST(FrameCommand, HasTheBodyThatItsTypeSelects) {
    // Maps a command type to the packed size of its new, unfilled body. Types that are not listed
    // have none.
    const std::map<int, size_t> bodies = {
        {1, 39},  {2, 33},  {4, 10},  {5, 9},   {10, 16}, {12, 8},  {13, 8},  {14, 4},
        {16, 37}, {17, 16}, {18, 11}, {19, 26}, {20, 16}, {21, 13}, {22, 13}, {23, 21},
        {24, 1},  {25, 2},  {26, 1},  {30, 18}, {31, 21}, {100, 7}, {101, 2}, {102, 2}};
    // Runs through all values of the int8_t field. The counter is an int, since an int8_t could
    // never reach 128.
    for (int type = -128; type < 128; ++type) {
        SCOPED_TRACE(type);
        CSFrameCmdReq command;
        command.chEventType = static_cast<int8_t>(type);
        const bool hasBody = bodies.count(type) > 0;
        // The body is not constructed yet, so packing must fail for the types that need one.
        EXPECT_EQ(PackResult(command),
                  hasBody ? VornError::VORN_ERR_ARG_IS_NULL : VornError::VORN_NO_ERROR);

        command.stCmdData.construct(type);
        const Bytes bytes = Packed(command);
        EXPECT_EQ(bytes.size(), 6 + (hasBody ? bodies.at(type) : 0));
        // Unpacking has to create the body by itself, from the type it has just read.
        CSFrameCmdReq read;
        EXPECT_EQ(Unpack(read, bytes), VornError::VORN_NO_ERROR);
        EXPECT_EQ(Packed(read), bytes);
    }
}

TEST(FrameCommand, PacksFieldsAfterVariableLengthUnitList) {
    CSFrameBattleRefude refuge;
    refuge.chCtrlActorCnt = 2;
    refuge.CtrlActorID[0] = 7;
    refuge.CtrlActorID[1] = 9;
    refuge.chIsCancle = 1;
    EXPECT_EQ(Hex(Packed(refuge)),
              "02"
              "0700000009000000"
              "01");

    CSFrameBattleAFloor attack;
    attack.chCtrlActorCnt = 45;
    attack.chIsPlayerOp = 1;
    const Bytes bytes = Packed(attack);
    // The list is full with 45 units, and the flag still ends up in the last byte.
    EXPECT_EQ(bytes.size(), 201u);
    EXPECT_EQ(bytes.back(), 1);
    attack.chCtrlActorCnt = 46;
    EXPECT_EQ(PackResult(attack), VornError::VORN_ERR_REFER_SURPASS_COUNT);
}

TEST(FrameNotification, CanBeUnpackedRepeatedlyIntoTheSameRecord) {
    CSBattleFrameEventNotify sent;
    sent.iFrame = 100;
    sent.chCmdCnt = 3;
    for (int i = 0; i < 3; ++i) {
        CSFrameCmdReq& command = sent.astCmdList[i].stFrameCmd;
        command.chEventType = static_cast<int8_t>(BATTLEFRAMEEVENT_BATTLE_FOCUSTARGET);
        command.stCmdData.construct(command.chEventType);
        command.stCmdData.stBattleFocusTarget->iTargetObjID = 10 + i;
    }
    CSBattleFrameEventNotify received;
    ASSERT_EQ(Unpack(received, Packed(sent)), VornError::VORN_NO_ERROR);

    sent.chCmdCnt = 1;
    CSFrameCmdReq& gm = sent.astCmdList[0].stFrameCmd;
    gm.chEventType = static_cast<int8_t>(BATTLEFRAMEEVENT_BATTLE_GM_CMD);
    // Puts a different body into a slot that has already held a focus command.
    gm.stCmdData.construct(gm.chEventType);
    gm.stCmdData.stBattleGmCmd->nCmdLen = 3;
    gm.stCmdData.stBattleGmCmd->szCmd = "abc";
    const Bytes bytes = Packed(sent);
    // Type 100 appears as 64 at the end of the head. The text has length 4, as its closing zero is
    // counted.
    EXPECT_EQ(Hex(bytes),
              "6400000001"
              "000000000064"
              "030004000000"
              "61626300");
    ASSERT_EQ(Unpack(received, bytes), VornError::VORN_NO_ERROR);
    EXPECT_EQ(received.chCmdCnt, 1);
    const CSFrameCmdData& first = received.astCmdList[0].stFrameCmd.stCmdData;
    EXPECT_EQ(first.stBattleGmCmd->szCmd, "abc");
    EXPECT_EQ(first.stBattleFocusTarget->iTargetObjID, 10)
        << "the old body is kept next to the new one";
    // Slots beyond the new count keep what the first notification left there, so readers must go
    // by chCmdCnt.
    EXPECT_EQ(received.astCmdList[2].stFrameCmd.stCmdData.stBattleFocusTarget->iTargetObjID, 12);
}

}  // namespace
}  // namespace BattleProtocol
