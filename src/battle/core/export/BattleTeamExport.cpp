#include "battle/core/export/BattleTeamExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/core/Battle.h"
#include "tables/Enumerations.h"

namespace {

const TList<BattleActorExport*> kNobody;

}  // namespace

void BattleTeamExport::OnUnInit() {
    m_BattleActorList.Clear();
    for (auto& list : m_BattleActorTypeList) list.Clear();
    for (auto& list : m_BattleActorTeamGroupList) list.Clear();
    m_Team = nullptr;
}

void BattleTeamExport::AddMember(const BattleActor* actor) {
    m_BattleActorList.Add(actor->GetBattleActorExport());
    TypeList(actor).Add(actor->GetBattleActorExport());
    if (const BattleTeamGroup* group = actor->GetBattleTeamGroup())
        OnJoinActorToTeamGroup(group->GetBattleTeamGroupType(), actor);
}

void BattleTeamExport::RemoveActor(const BattleActor* actor) {
    m_BattleActorList.Remove(actor->GetBattleActorExport());
    TypeList(actor).Remove(actor->GetBattleActorExport());
    for (auto& list : m_BattleActorTeamGroupList)
        if (list.Remove(actor->GetBattleActorExport())) break;
}

TList<BattleActorExport*>& BattleTeamExport::TypeList(const BattleActor* actor) {
    return m_BattleActorTypeList[static_cast<int>(actor->GetActorType())];
}

void BattleTeamExport::OnJoinActorToTeamGroup(BattleTeamGroupType type, const BattleActor* actor) {
    m_BattleActorTeamGroupList[static_cast<int>(type)].Add(actor->GetBattleActorExport());
}

void BattleTeamExport::OnSwitchMemberTeamGroup(BattleTeamGroupType fromType,
                                               BattleTeamGroupType toType,
                                               const BattleActor* actor) {
    m_BattleActorTeamGroupList[static_cast<int>(fromType)].Remove(actor->GetBattleActorExport());
    OnJoinActorToTeamGroup(toType, actor);
}

const TList<BattleActorExport*>& BattleTeamExport::GetMember(BattleActorType type) const {
    const auto index = static_cast<uint32_t>(type);
    return index < kActorTypes ? m_BattleActorTypeList[index] : kNobody;
}

const TList<BattleActorExport*>& BattleTeamExport::GetMember(BattleTeamGroupType type) const {
    const auto index = static_cast<uint32_t>(type);
    return index < kGroups ? m_BattleActorTeamGroupList[index] : kNobody;
}

BattleActorExport* BattleTeamExport::GetControlHero() const {
    const BattleActor* hero = m_Team ? m_Team->GetHero() : nullptr;
    return hero ? hero->GetBattleActorExport() : nullptr;
}

int BattleTeamExport::GetGold() const {
    constexpr int kGold = 10000;
    return m_Team ? m_Team->GetGold() / kGold : 0;
}

void BattleTeamExport::AddGold(int goldNum) {
    if (!m_Team || m_Team->GetBattle()->IsNetMode() || m_Team->GetBattle()->IsReplaysMode()) return;
    m_Team->AddGold(goldNum, ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR);
}

BattleTeamType BattleTeamExport::GetBattleTeamType() const {
    return m_Team ? m_Team->GetTeamType() : BattleTeamType{};
}

LegionType BattleTeamExport::GetLegionType() const {
    return m_Team ? m_Team->GetLegionType() : LegionType{};
}
