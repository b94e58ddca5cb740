#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"

// BattleActorUpgradeConfiguration.h
void SkillSlotParam::State(StateVisitor&) const {}
void LearnSkillRecord::State(StateVisitor&) const {}
void BattleActorUpgradeConfiguration::OnInit() {}
void BattleActorUpgradeConfiguration::Clear() {}
void BattleActorUpgradeConfiguration::OnDestroy() {}
void BattleActorUpgradeConfiguration::OnLevelUp() {}
void BattleActorUpgradeConfiguration::OnInitSkillSelect() {}
void BattleActorUpgradeConfiguration::ShowLearnSkill(bool) {}
void BattleActorUpgradeConfiguration::RefreshSkill() {}
int BattleActorUpgradeConfiguration::GetRefreshCost() const {
    return {};
}
void BattleActorUpgradeConfiguration::SelectSkillFinish(const SkillSlotParam&) {}
int BattleActorUpgradeConfiguration::GetGoldsCost(int) const {
    return {};
}
void BattleActorUpgradeConfiguration::OnBossDead() {}
void BattleActorUpgradeConfiguration::ProbabilityLearnSkill(int, int) {}
void BattleActorUpgradeConfiguration::LockGoods(int, bool) {}
void BattleActorUpgradeConfiguration::AddDiscount(int) {}
void BattleActorUpgradeConfiguration::AddRefreshNum(int) {}
int BattleActorUpgradeConfiguration::GetHasBuyItemCount(int) const {
    return {};
}
void BattleActorUpgradeConfiguration::BuyFinish() {}
int BattleActorUpgradeConfiguration::GetInterestGold() const {
    return {};
}
void BattleActorUpgradeConfiguration::OnAddEquipSkill(int) {}
void BattleActorUpgradeConfiguration::AddAutoSkillID(int) {}
void BattleActorUpgradeConfiguration::GetLearnSkillAuto(TList<int>&, bool) const {}
void BattleActorUpgradeConfiguration::GetLearnSkillPassive(TList<int>&) const {}
LearnSkillRecord BattleActorUpgradeConfiguration::GetLearnAutoSkilRecord(int) const {
    return {};
}
void BattleActorUpgradeConfiguration::AddGoodsGM(int) {}
void BattleActorUpgradeConfiguration::ReplaceAutoSkillId_GM(int) {}
void BattleActorUpgradeConfiguration::State(StateVisitor&) const {}
void BattleActorUpgradeConfiguration::ReadParameters() {}
void BattleActorUpgradeConfiguration::FillRegionAutoSkills() {}
void BattleActorUpgradeConfiguration::RandomOptionalGoods(TList<SkillSlotParam>&, bool) {}
int BattleActorUpgradeConfiguration::OfferLockedGoods(TList<SkillSlotParam>&, int, int&) {
    return {};
}
int BattleActorUpgradeConfiguration::DrawGoodsType(std::array<int, kGoodsTypes>&, int) {
    return {};
}
bool BattleActorUpgradeConfiguration::CheckPrecondition(const BattleShopDescExport*) const {
    return {};
}
bool BattleActorUpgradeConfiguration::HasPassives(const int (&)[3]) const {
    return {};
}
bool BattleActorUpgradeConfiguration::HasLearnedElement(int) const {
    return {};
}
bool BattleActorUpgradeConfiguration::CanLearnGroup(int) const {
    return {};
}
void BattleActorUpgradeConfiguration::DoShopItemEffect(const BattleShopDescExport*) {}
void BattleActorUpgradeConfiguration::LearnRegionSkill(const int (&)[4]) {}
void BattleActorUpgradeConfiguration::NoticeGoldChange() const {}
