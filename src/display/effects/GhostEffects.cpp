/*
 * GhostMeshEffect bakes the current pose of a skinned mesh into separate objects and lets them
 * fade. It waits for IntervalTime, makes copies until EndTime has passed, and then only lets the
 * rest fade out. Copies on show are in mUsingGhostList; expired ones go hidden to
 * mRemainGhostList, where MakeGhost looks before it has NewItem build another. GhostVertEffect
 * creates no objects and writes offsets to a shared material instead.
 */
#include "display/effects/GhostEffects.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animation.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Format.h"

using engine::Clock;
using engine::Object;

constexpr float kMaxAlpha = 0.8f;

void GhostMeshEffect::Describe(engine::Fields& f) {
    f("GhostCount", &GhostMeshEffect::GhostCount);
    f("IntervalTime", &GhostMeshEffect::IntervalTime);
    f("StayTime", &GhostMeshEffect::StayTime);
    f("EndTime", &GhostMeshEffect::EndTime);
    f("Color", &GhostMeshEffect::Color);
    f("ghostShader", &GhostMeshEffect::ghostShader);
}

// Starts the cycle again. The lists keep their items, so copies from an earlier run can be used
// once more.
void GhostMeshEffect::Enabled() {
    mSkinMeshRender = Owner()->GetInChildren<engine::SkinnedMeshRenderer>();
    mAnim = Owner()->Get<engine::Animation>();
    mState = GhostState::State_Stay;
    mUsingTime = 0;
}

void GhostMeshEffect::Destroyed() {
    // Hidden copies are still objects in the scene, so both lists have to be gone through.
    for (const auto* list : {&mUsingGhostList, &mRemainGhostList})
        for (const GhostMeshItem& ghost : *list) engine::Destroy(ghost.obj);
}

void GhostMeshEffect::Frame() {
    if (!mSkinMeshRender) return;
    // Comes before the state check so that copies still on show go on fading after State_Destory.
    UpdateGhosts();
    if (mState == GhostState::State_Destory) return;
    mUsingTime += Clock::DeltaTime();
    if (mState == GhostState::State_Stay) {
        if (mUsingTime < IntervalTime) return;
        mState = GhostState::State_Alpha;
        // EndTime counts from here: with 0.2 and 1.2 seconds, copies can appear until about 1.4
        // seconds after enabling.
        mUsingTime = 0;
    } else if (mUsingTime > EndTime) {
        mState = GhostState::State_Destory;
    } else if (mAnim && mAnim->IsPlaying("standby01")) {
        MakeGhost();
    }
}

void GhostMeshEffect::UpdateGhosts() {
    for (GhostMeshItem& ghost : mUsingGhostList) {
        ghost.curTime += Clock::DeltaTime();
        // With a StayTime of 0.2, a copy aged 0.05 gets (1 - 0.25) * 0.8 = 0.6.
        ghost.mat->Set("_AlphaCtrl", std::max(1 - ghost.curTime / StayTime, 0.0f) * kMaxAlpha);
    }
    std::erase_if(mUsingGhostList, [this](GhostMeshItem& ghost) {
        if (ghost.curTime <= StayTime) return false;
        if (ghost.obj) ghost.obj->SetActive(false);
        mRemainGhostList.push_back(std::move(ghost));
        return true;
    });
}

GhostMeshEffect::GhostMeshItem GhostMeshEffect::NewItem() const {
    GhostMeshItem ghost;
    const auto look = mSkinMeshRender->SharedMaterial();
    // Each copy has its own material because its _AlphaCtrl depends on its own age.
    ghost.mat = look ? look->Clone() : std::make_shared<engine::Material>();
    ghost.mat->shader = ghostShader;
    ghost.mat->Set("_Color", Color);
    ghost.mesh = std::make_shared<engine::Mesh>();
    ghost.obj = Object::Create("ghost", mSkinMeshRender->Owner()->Parent());
    ghost.obj->Add<engine::MeshFilter>()->mesh = ghost.mesh;
    auto* renderer = ghost.obj->Add<engine::MeshRenderer>();
    renderer->SetSharedMaterial(ghost.mat);
    renderer->SetSortingLayer(mSkinMeshRender->SortingLayer());
    renderer->SetSortingOrder(mSkinMeshRender->SortingOrder());
    return ghost;
}

void GhostMeshEffect::MakeGhost() {
    constexpr engine::Vec3 kBehind{0, 0, -0.1f};
    // Frame calls this once per frame while the clip plays, so this limit is soon reached, and the
    // next copy waits until one expires.
    if (GetGhostCount() >= GhostCount) return;
    GhostMeshItem ghost;
    if (mRemainGhostList.empty()) {
        ghost = NewItem();
    } else {
        ghost = std::move(mRemainGhostList.front());
        mRemainGhostList.erase(mRemainGhostList.begin());
    }
    // Leaving here drops the item, so the next call tries another one.
    if (!ghost.obj) return;  // destroyed with its parent
    // The copy's mesh filter was given this same mesh, so baking into it renews the pose that the
    // copy draws.
    mSkinMeshRender->Bake(*ghost.mesh);
    ghost.curTime = 0;
    ghost.mat->Set("_AlphaCtrl", kMaxAlpha);
    ghost.obj->SetLocalPosition(kBehind);
    ghost.obj->SetRotation(mSkinMeshRender->Owner()->WorldRotation());
    ghost.obj->SetActive(true);
    mUsingGhostList.push_back(std::move(ghost));
}

// --- by shader ---

void GhostVertEffect::Describe(engine::Fields& f) {
    f("GhostCount", &GhostVertEffect::GhostCount);
    f("Alpha", &GhostVertEffect::Alpha);
    f("StayTime", &GhostVertEffect::StayTime);
    f("mGhostMat", &GhostVertEffect::mGhostMat);
}

void GhostVertEffect::FirstFrame() {
    constexpr int kLayers = 3;
    constexpr float kAlphaStep = 0.2f;  // per copy
    const auto* renderer = Owner()->Get<engine::Renderer>();
    if (mGhostMat || !renderer || renderer->MaterialCount() < 2) return;
    mGhostMat = renderer->SharedMaterial(1);
    if (!mGhostMat) return;
    // At least three keywords are switched on, even if GhostCount is 1.
    for (int i = 0; i < std::max(GhostCount, kLayers); ++i)
        mGhostMat->SetKeyword(engine::Format("_OFFSET{0}_ON", i), true);
    for (int i = 0; i < GhostCount; ++i) {
        const auto back = static_cast<float>(i);
        // Each copy lies one unit further back and is fainter: with Alpha 0.8, the first gets z -1
        // and 0.8, the second z -2 and 0.64.
        mOffsetList.emplace_back(0.0f, 0.0f, -back - 1, (1 - kAlphaStep * back) * Alpha);
    }
}

void GhostVertEffect::Frame() {
    if (!mGhostMat) return;
    mUsingTime += Clock::DeltaTime();
    const bool isOver = mUsingTime > StayTime;
    // After StayTime the vectors are all zero; Enabled sets the time back, which brings the
    // offsets into use again.
    for (size_t i = 0; i < mOffsetList.size(); ++i)
        mGhostMat->Set(engine::Format("_offset{0}", i), isOver ? engine::Vec4() : mOffsetList[i]);
}
