/*
 * Passes the battle's events on to each team of the legion, in the order in which the teams were
 * added, and gathers answers from them, such as their units or whether a base still stands.
 */
#include "battle/actors/teams/BattleLegion.h"

#include "base/StateVisitor.h"
#include "battle/actors/teams/BattleTeam.h"

BattleLegion::BattleLegion(Battle* battle, LegionType legionType)
    : m_Battle(battle), m_LegionType(legionType) {}

void BattleLegion::OnUnInit() {
    for (BattleTeam* team : m_BattleTeamList) team->OnUnInit();
    m_BattleTeamList.Clear();
    m_TempActorList.Clear();
}

// IsPlayer reads the team's creation data, so the team must have been through OnInit before it is
// added. A null team is ignored.
void BattleLegion::AddTeam(BattleTeam* team) {
    if (!team) return;
    if (team->IsPlayer()) m_bContainPlayerTeam = true;
    m_BattleTeamList.Add(team);
}

void BattleLegion::OnFixedUpdate(int elapsedTime) {
    for (BattleTeam* team : m_BattleTeamList) team->OnFixedUpdate(elapsedTime);
}

void BattleLegion::OnFixedFrameEnd() {
    for (BattleTeam* team : m_BattleTeamList) team->OnFixedFrameEnd();
}

void BattleLegion::OnBattleStart() {
    for (BattleTeam* team : m_BattleTeamList) team->OnBattleStart();
}

void BattleLegion::RestartBattle() {
    for (BattleTeam* team : m_BattleTeamList) team->RestartBattle();
}

// The zero subtype means any subtype to BattleTeam::GetMember. The list is appended to, not
// cleared, so callers can collect several types in one list.
void BattleLegion::GetAllTeamMembers(TList<BattleActor*>& list, BattleActorType type) const {
    for (BattleTeam* team : m_BattleTeamList) team->GetMember(list, type, BattleActorSubType{});
}

const TList<BattleActor*>& BattleLegion::GetAllTeamMembers(BattleActorType type) {
    m_TempActorList.Clear();
    GetAllTeamMembers(m_TempActorList, type);
    return m_TempActorList;
}

bool BattleLegion::IsTeamAnyBaseAlive() const {
    for (BattleTeam* team : m_BattleTeamList)
        if (team->IsAnyBaseAlive()) return true;
    return false;
}

void BattleLegion::State(StateVisitor& visit) const {
    visit("m_LegionType", m_LegionType);
    visit("m_BaseSpawnIndex", m_BaseSpawnIndex);
    visit("m_BattleTeamList", m_BattleTeamList);
}
