/*
 * Defines the members of SkillSlotParam, LearnSkillRecord and BattleActorUpgradeConfiguration with
 * bodies that store nothing and ignore their arguments. Actions have no effect, and queries return
 * zero, false, null or a value-initialized record. Results passed back through reference
 * parameters stay as the caller set them, so the caller has to initialize those before the call.
 */
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"

// BattleActorUpgradeConfiguration.h
void SkillSlotParam::State(StateVisitor&) const {}
void LearnSkillRecord::State(StateVisitor&) const {}
void BattleActorUpgradeConfiguration::OnInit() {}
void BattleActorUpgradeConfiguration::Clear() {}
void BattleActorUpgradeConfiguration::OnLevelUp() {}
void BattleActorUpgradeConfiguration::ShowLearnSkill(bool) {}
void BattleActorUpgradeConfiguration::RefreshSkill() {}
int BattleActorUpgradeConfiguration::GetRefreshCost() const {
    return {};
}
void BattleActorUpgradeConfiguration::SelectSkillFinish(SkillSlotParam) {}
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
void BattleActorUpgradeConfiguration::LearnPassive(int) {}
void BattleActorUpgradeConfiguration::AddAutoSkillID(int) {}
// The list is an output that isn't touched, so a caller that reuses one still sees its old
// entries.
void BattleActorUpgradeConfiguration::GetLearnSkillAuto(TList<int>&, bool) const {}
void BattleActorUpgradeConfiguration::GetLearnSkillPassive(TList<int>&) const {}
// The record is returned by value, so the caller owns it and needn't care how long this object
// lives.
LearnSkillRecord BattleActorUpgradeConfiguration::GetLearnAutoSkilRecord(int) const {
    return {};
}
void BattleActorUpgradeConfiguration::AddGoodsGM(int) {}
void BattleActorUpgradeConfiguration::ReplaceAutoSkillId_GM(int) {}
void BattleActorUpgradeConfiguration::State(StateVisitor&) const {}
Battle* BattleActorUpgradeConfiguration::GetBattle() const {
    return {};
}
int BattleActorUpgradeConfiguration::GetBattleLevel() const {
    return {};
}
// False for every amount, zero included. A caller that grants goods only on true therefore grants
// none.
bool BattleActorUpgradeConfiguration::Pay(int) {
    return {};
}
void BattleActorUpgradeConfiguration::RandomOptionalGoods(TList<SkillSlotParam>&, bool) {}
// Returns zero and writes neither the list nor the last argument, which keeps the caller's value.
int BattleActorUpgradeConfiguration::OfferLockedGoods(TList<SkillSlotParam>&, int, int&) {
    return {};
}
// The array is passed by reference but isn't changed. The result is zero whatever it holds.
int BattleActorUpgradeConfiguration::DrawGoodsType(std::array<int, kGoodsTypes>&, int) {
    return {};
}
// The pointer isn't read, so null gives false like any other description.
bool BattleActorUpgradeConfiguration::CheckPrecondition(const BattleShopDescExport*) const {
    return {};
}
bool BattleActorUpgradeConfiguration::Holds(const PassivePreconditionExport&, int) const {
    return {};
}
bool BattleActorUpgradeConfiguration::HasLearnedElement(int) const {
    return {};
}
int BattleActorUpgradeConfiguration::FindRegionSkill(std::initializer_list<int>) const {
    return {};
}
void BattleActorUpgradeConfiguration::DoShopItemEffect(const BattleShopDescExport*) {}
void BattleActorUpgradeConfiguration::TellScreens() const {}
void BattleActorUpgradeConfiguration::TellObtained(const BattleShopDescExport*) const {}
