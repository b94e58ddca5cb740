#include "display/scene/BattleUIHelper.h"

#include "engine/assets/Assets.h"
#include "engine/objects/Classes.h"

void BattleUIHelper::Describe(engine::Fields& f) {
    f("m_UIHeadPrefab", &BattleUIHelper::m_UIHeadPrefab);
}

void BattleUIHelper::OnInit(BattleTeamExport* /*team*/) {}
void BattleUIHelper::OnInitSkill(BattleActorExport* /*controlActor*/) {}
ActorHeadDisplay* BattleUIHelper::AttachHeadInfo(BattleActorExport* /*actor*/) {
    return {};
}
void BattleUIHelper::DetachHeadInfo(ActorHeadDisplay* /*actorHeadDisplay*/) {}
SkillUILogic* BattleUIHelper::GetSkillUILogic() const {
    return {};
}
void BattleUIHelper::PlayDlayMoveCamera(float /*fTime*/) {}
engine::Vec2 BattleUIHelper::GetRectViewPortPosByCircle(engine::Vec2 /*inputPos*/) {
    return {};
}
LogicVector3 BattleUIHelper::GetLogicWorldPos(engine::Vec3 /*worldPos*/) {
    return {};
}
engine::Vec3 BattleUIHelper::GetWorldPos(const LogicVector3& /*logicPos*/) {
    return {};
}
engine::Vec3 BattleUIHelper::GetVerificationWorldPos(engine::Vec3 /*worldPos*/) {
    return {};
}
void BattleUIHelper::Created() {}
void BattleUIHelper::FixedStep() {}
void BattleUIHelper::Destroyed() {}
void BattleUIHelper::UIHeadPrefab::Describe(engine::Fields& f) {
    f("prefab", &UIHeadPrefab::prefab);
    f("cacheCnt", &UIHeadPrefab::cacheCnt);
    f("b3DHpBar", &UIHeadPrefab::b3DHpBar);
}
