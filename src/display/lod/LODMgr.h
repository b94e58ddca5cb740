#pragma once

#include <array>

#include "display/Fwd.h"
#include "engine_core/Event.h"

/// Decides the level of detail on this device: which effects, how many of them, and which figures.
class LODMgr {
  public:
    using OnLoadChanged = engine::Callback<void(LODType)>;

    LODMgr();
    ~LODMgr() { OnDestory(); }

    /// Null before OnCreate() and after OnDestory().
    static LODMgr* Ins() { return ins; }

    void OnCreate();
    void OnInit();  // call it after settings and tables are loaded
    void OnDestory();

    void SyncAppSettings();
    void SetLOD(LODType level);
    LODType GetLOD() const { return m_CurLODType; }
    void LodChanged();
    void AddListener(const OnLoadChanged& cb) { m_LodChanged.Add(cb); }
    void RemoveListener(const OnLoadChanged& cb) { m_LodChanged.Remove(cb); }

    bool GetEffectVisable(LODEffectType effectType, BattleActorExport* caster,
                          BattleActorExport* target) const;
    bool GetEffectVisable(LODEffectType effectType, LODTargetType castType,
                          LODTargetType targetType) const;
    bool IsEffectAliveMax(LODEffectType type) const;
    LODType GetActorVisableLODType() const { return m_ActorVisableLODType; }
    void SetActorVisableLODType(LODType type) { m_ActorVisableLODType = type; }
    /// Returns null when the tables lack it.
    const ResLODSetDescExport* GetCurrentResLODSetDesc() const;

  private:
    static constexpr int kEffectTypes = 10, kTargetTypes = 3, kLevels = 3;

    void ReadFlags();
    void ReadLimits();

    static inline LODMgr* ins = nullptr;

    engine::Event<LODType> m_LodChanged;
    LODType m_CurLODType;
    LODType m_ActorVisableLODType;
    /// By effect type, caster's side, target's side and level. Shown if above 0.
    int8_t m_EffectLodFlag[kEffectTypes][kTargetTypes][kTargetTypes][kLevels] = {};
    std::array<const ResLODSetDescExport*, kLevels> m_ResLODSetDescs{};
    int m_EffectMaxNum[kEffectTypes][kLevels] = {};
};
