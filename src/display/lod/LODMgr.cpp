#include "display/lod/LODMgr.h"

#include "tables/lobby/LevelOfDetail.h"

LODMgr::LODMgr()
    : m_CurLODType(LODType::LODTYPE_MID), m_ActorVisableLODType(LODType::LODTYPE_MID) {}
void LODMgr::OnCreate() {}
void LODMgr::OnInit() {}
void LODMgr::OnDestory() {}
void LODMgr::SyncAppSettings() {}
void LODMgr::SetLOD(LODType /*level*/) {}
void LODMgr::LodChanged() {}
bool LODMgr::GetEffectVisable(LODEffectType /*effectType*/, BattleActorExport* /*caster*/,
                              BattleActorExport* /*target*/) const {
    return {};
}
bool LODMgr::GetEffectVisable(LODEffectType /*effectType*/, LODTargetType /*castType*/,
                              LODTargetType /*targetType*/) const {
    return {};
}
bool LODMgr::IsEffectAliveMax(LODEffectType /*type*/) const {
    return {};
}
const ResLODSetDescExport* LODMgr::GetCurrentResLODSetDesc() const {
    return {};
}
