/*
 * Keeps one current link and one current command runner, each falling back to a do-nothing object
 * when null is installed, so Instance can be called without a check.
 */
#include "battle/core/BattleNetInterface.h"

namespace {

BattleNetInterface g_NoLink;
BattleGmInterface g_NoCommands;
BattleNetInterface* g_Link = &g_NoLink;
BattleGmInterface* g_Commands = &g_NoCommands;

}  // namespace

void BattleNetInterface::Install(BattleNetInterface* link) {
    g_Link = link ? link : &g_NoLink;
}
BattleNetInterface& BattleNetInterface::Instance() {
    return *g_Link;
}

void BattleGmInterface::Install(BattleGmInterface* commands) {
    g_Commands = commands ? commands : &g_NoCommands;
}
BattleGmInterface& BattleGmInterface::Instance() {
    return *g_Commands;
}
