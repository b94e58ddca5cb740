/*
 * Frees unused assets after a low-memory signal, at most once per interval, from Frame().
 */
#include "app/MemoryCollectComponent.h"

#include "display/effects/EffectMgr.h"
#include "display/input/BattleIndicator.h"
#include "engine/assets/Assets.h"
#include "engine/device/Application.h"
#include "engine_core/Clock.h"

using LowMemory = engine::Callback<void()>;

void MemoryCollectComponent::Created() {
    engine::Application::OnLowMemory().Add(
        LowMemory::Of<&MemoryCollectComponent::OnLowMemory>(this));
}

void MemoryCollectComponent::Destroyed() {
    engine::Application::OnLowMemory().Remove(
        LowMemory::Of<&MemoryCollectComponent::OnLowMemory>(this));
}

void MemoryCollectComponent::Frame() {
    const double now = engine::Clock::RealTime();
    // A signal that comes too early is not lost: the flag stays set until the interval has passed.
    if (!m_bLowMemory || now - m_LastUnloadUnusedAssetsTime < m_UnloadUnusedAssetsInterval) return;
    m_LastUnloadUnusedAssetsTime = now;
    m_bLowMemory = false;
    // The effects and indicators release their assets first, so that the final call can find them
    // unreferenced.
    if (EffectMgr* effects = EffectMgr::Ins()) effects->UnloadUnusedAssets();
    BattleIndicator::UnloadUnusedAssets();
    engine::Assets::UnloadUnreferenced();
}
