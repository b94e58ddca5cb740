/*
 * Keeps two lists of orders to a unit, one for the current frame and one for delayed orders.
 * Posting an order with parameters first hands them to the owner's AI system, then lists the order
 * and, for the current frame, raises a flag there. OnCreate must have set the owner before
 * anything is posted.
 */
#include "battle/ai/ActorAICmdSystem.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"

using enum Bev_Command;

// Touches only the lists, so it works without an owner, and the flag in the AI system keeps its
// value.
void ActorAICmdSystem::Clear() {
    m_CurFrameCmdList.Clear();
    m_DelayFrameCmdList.Clear();
}

void ActorAICmdSystem::PostMessage(Bev_Command cmd) {
    // Orders other than these two are dropped silently, casts among them, because they need
    // parameters.
    if (cmd == BEVCMD_STOP_AUTOBATTLE || cmd == BEVCMD_STOP_SEEKPATH) AddCurFrameCmd(cmd);
}

void ActorAICmdSystem::PostMessage(Bev_Command cmd, CmdCastSkillParam* param) {
    // The fallback passes on the order alone, so `param` is ignored and may be null here.
    if (cmd != BEVCMD_CASTSKILL) return PostMessage(cmd);
    m_Owner->GetAISystem()->SetBevCmdCastSkillParam(param);
    AddCurFrameCmd(cmd);
}

void ActorAICmdSystem::PostMessage(Bev_Command cmd, CmdCastNormalSkillParam* param) {
    if (cmd != BEVCMD_CASTNORMALSKILL) return PostMessage(cmd);
    m_Owner->GetAISystem()->SetBevCmdCastNormalSkillParam(param);
    AddCurFrameCmd(cmd);
}

void ActorAICmdSystem::SendMessage(Bev_Command cmd, CmdCastSkillParam* param) {
    if (cmd != BEVCMD_CASTSKILL) return;
    m_Owner->GetAISystem()->SetBevCmdCastSkillParam(param);
    AddDelayFrameCmd(cmd);
}

void ActorAICmdSystem::ClearAllCurFrameCmd() {
    m_CurFrameCmdList.Clear();
    m_Owner->GetAISystem()->m_HasCurFrameCmd = false;
}

void ActorAICmdSystem::AddCurFrameCmd(Bev_Command cmd) {
    // An order is listed once, so a single removal is enough to withdraw it.
    if (!HasCurFrameCmd(cmd)) m_CurFrameCmdList.Add(cmd);
    // RemoveCurCmd doesn't lower this flag, so it can be true while the list is empty.
    m_Owner->GetAISystem()->m_HasCurFrameCmd = true;
}

void ActorAICmdSystem::AddDelayFrameCmd(Bev_Command cmd) {
    if (!HasDelayFrameCmd(cmd)) m_DelayFrameCmdList.Add(cmd);
}

void ActorAICmdSystem::State(StateVisitor& visit) const {
    visit("m_CurFrameCmdList", m_CurFrameCmdList);
    visit("m_DelayFrameCmdList", m_DelayFrameCmdList);
}
