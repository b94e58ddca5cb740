/*
 * Shows the marks for aiming a skill: its range, rings and lines built from many small marks, and
 * rectangular or round target areas. Each shape is a shared ShapeData that holds an object
 * together with its renderers and helper components, so showing it only means placing, scaling or
 * colouring it. ShowCircularRing() and ShowLine() load their shapes on first use, while the other
 * show methods do nothing as long as theirs is unset. Separate pools keep free indicators and path
 * lines for reuse.
 */
#include "display/input/BattleIndicator.h"

#include <cmath>

#include "battle/core/export/MobaSkillExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/assets/ResourceMgr.h"
#include "display/flow/IndicatorHelper.h"
#include "display/input/IndicatorMeshes.h"
#include "display/input/LineHelper.h"
#include "engine/drawing/Renderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "tables/battle/SkillTypes.h"
#include "ui_framework/EngineUtils.h"

using engine::Object;
using engine::Rotation;
using engine::Vec3;

namespace {

constexpr engine::Colour kAiming{0, 43 / 255.0f, 1, 1}, kCancelled{1, 0, 0, 1};
constexpr float kArtScale = 7.5f;  // scale of the ring images
constexpr Vec3 kOutOfSight{10000, 0, 0};

void Place(ShapeData& marks, Vec3 centerPos) {
    marks.obj->SetPosition(centerPos);
    EngineUtils::SetActive(marks.obj, true);
}

void SetAreaRectSize(const ShapeData& shape, const MobaSkillExport& skill) {
    const float width = BattleIndicator::IntD4ToFloatD3(skill.GetSkillPointParam(0));
    const float height = BattleIndicator::IntD4ToFloatD3(skill.GetSkillPointParam(1));
    BattleIndicatorAreaRect* rect = shape.rectArea.Get();
    // Rebuilds the mesh only when the size changes, since this runs each time the rectangle is
    // shown. The exact comparison works because equal parameters convert to equal floats.
    if (!rect || (rect->Width == width && rect->Height == height)) return;
    rect->Width = width;
    rect->Height = height;
    rect->FreshSlicedMesh();
}

void SetAreaScale(const ShapeData& shape, const MobaSkillExport& skill) {
    if (!shape.indicatorHelper) return;
    const SkillPointAreaType area = skill.GetSkillPointAreaType();
    const bool isRound = area == SkillPointAreaType::SKILLPOINTAREA_CIRCLE ||
                         area == SkillPointAreaType::SKILLPOINTAREA_CIRCULAR;
    // Round areas take their size from the first parameter, others from the attack distance. A
    // size of 75000 gives 75000 / 10000 / 7.5 = 1, the unscaled image.
    const int size = isRound ? skill.GetSkillPointParam(0) : skill.GetAttackDistance();
    const float scale = static_cast<float>(size) / 10000 / kArtScale;
    shape.obj->SetLocalScale({scale, 1, scale});
}

}  // namespace

// An unset shape has not been loaded. A shape that is set but has an empty obj failed to load or
// has lost its object, so both have to be tested before use.
std::optional<ShapeData> BattleIndicator::skillRadiusLightRing,
    BattleIndicator::rectSpecialAreaLightRing, BattleIndicator::rectSpecialAreaLightRing_Height,
    BattleIndicator::circSpecialAreaLightRing, BattleIndicator::circularLightRing,
    BattleIndicator::lineLightRing;
// Holds only the free objects, by asset name. An object that is in use is not listed here.
std::map<std::string, std::vector<engine::Ref<Object>>> BattleIndicator::m_BattleIndicatorPool;
std::vector<engine::Ref<LineHelper>> BattleIndicator::m_FreeLineConnectPathObjList;

void SkillIndicateFolow::SetDir(Vec3 dir) {
    constexpr float kMinSquaredLength = 1e-6f;
    // A direction shorter than 0.001 has no usable heading, so the object keeps its former
    // rotation.
    if (dir.SquaredLength() > kMinSquaredLength) Owner()->SetRotation(Rotation::Look(dir));
}

ShapeData::ShapeData(Object* shape) : obj(shape) {
    if (!shape) return;
    for (engine::Renderer* renderer : shape->GetAllInChildren<engine::Renderer>(true))
        renders.emplace_back(renderer);
    skillIndicateFolow = shape->Get<SkillIndicateFolow>();
    indicatorHelper = shape->Get<IndicatorHelper>();
    rectArea = shape->Get<BattleIndicatorAreaRect>();
    // The direct children are the marks that ShowCircularRing() and ShowLine() spread out.
    subItemList.assign(shape->Children().begin(), shape->Children().end());
}

// --- range of a skill ---

void BattleIndicator::ShowCircularRing(Vec3 centerPos, float radiu, float angle) {
    // A failed load also sets the shape, with an empty obj, so later calls return below instead of
    // trying to load again.
    if (!circularLightRing) circularLightRing.emplace(LoadIndicator(kCircular));
    if (!circularLightRing->obj) return;
    const auto& marks = circularLightRing->subItemList;
    // Dividing by the number of marks leaves the last one a step short of the full angle, so on a
    // full circle it does not cover the first. Four marks over 360 degrees stand at -90, 0, 90 and
    // 180 degrees, the first at x = -radiu.
    const float step = angle * engine::kDegreesToRadians / static_cast<float>(marks.size());
    for (size_t i = 0; i < marks.size(); ++i) {
        const float at = step * static_cast<float>(i) - engine::kPi / 2;
        const Vec3 position = Vec3(std::sin(at), 0, std::cos(at)) * radiu;
        // Look() turns the mark away from the centre, and the quarter turn about the vertical axis
        // then lays it along the ring.
        marks[i]->SetLocalRotation(Rotation::FromEuler(0, 90, 0) * Rotation::Look(position));
        marks[i]->SetLocalPosition(position);
    }
    Place(*circularLightRing, centerPos);
}

void BattleIndicator::ShowLine(Vec3 centerPos, float radiu) {
    if (!lineLightRing) lineLightRing.emplace(LoadIndicator(kLine));
    if (!lineLightRing->obj) return;
    const auto& marks = lineLightRing->subItemList;
    // The count is signed because the offsets below go negative. Marks stand one unit apart: five
    // of them run from -2 to 2, four from -2 to 1.
    const int count = static_cast<int>(marks.size());
    for (int i = 0; i < count; ++i)
        marks[static_cast<size_t>(i)]->SetLocalPosition(
            {static_cast<float>(i - count / 2), 0, radiu});
    Place(*lineLightRing, centerPos);
}

void BattleIndicator::ShowSkillRadiusLightRing(const BattleActorExport* actor,
                                               const MobaSkillExport* skill) {
    const ActorDisplay* caster = ActorDisplayMgr::GetActorDisplay(actor);
    if (!skill || !caster || !skillRadiusLightRing || !skillRadiusLightRing->obj) return;
    // A reach of 0 changes nothing and leaves a visible ring as it is. A negative reach shows the
    // ring at a scale of 1.
    const int reach = skill->GetAttackDistance();
    if (!reach) return;
    Object* ring = skillRadiusLightRing->obj.Get();
    EngineUtils::SetActive(ring, true);
    // The ring moves with the caster as its child. Position, rotation and scale are set afterwards
    // because the local values relate to the new parent.
    ring->SetParent(caster->GetTransform());
    ring->SetPosition(caster->GetPosition());
    ring->SetLocalRotation({});
    ring->SetLocalScale({1, 1, 1});
    if (reach < 0) return;
    float scale = IntD4ToFloatD3(reach);
    // The ring inherits the caster's scale, so that is divided out along with the size of the
    // image. A converted reach of 15, an art length of 1 and a caster scale of 2 give 15 / (1 * 2
    // * 7.5) = 1.
    if (const IndicatorHelper* art = skillRadiusLightRing->indicatorHelper.Get())
        scale /= art->length * caster->GetTransform()->WorldScale().x * kArtScale;
    ring->SetLocalScale({scale, 1, scale});
}

void BattleIndicator::HideSkillRadiusLightRing() {
    if (!skillRadiusLightRing || !skillRadiusLightRing->obj) return;
    // This position lasts only until the ring is shown again, as ShowSkillRadiusLightRing() places
    // it at the caster.
    skillRadiusLightRing->obj->SetLocalPosition(kOutOfSight);
    Hide(skillRadiusLightRing);
}

// --- target area ---

void BattleIndicator::ShowRectSpecialAreaLightRing(const BattleActorExport* actor,
                                                   const MobaSkillExport* skill, Vec3 worldPos,
                                                   Vec3 dir, bool isChangeColor) {
    // A second parameter above 0 selects the shape with a height. `skill` must not be null here,
    // unlike in ShowCircSpecialAreaLightRing().
    const auto& shape = skill->GetSkillPointParam(1) > 0 ? rectSpecialAreaLightRing_Height
                                                         : rectSpecialAreaLightRing;
    const ActorDisplay* caster = ActorDisplayMgr::GetActorDisplay(actor);
    if (!shape || !shape->obj || !caster) return;
    EngineUtils::SetActive(shape->obj, true);
    if (SkillIndicateFolow* follow = shape->skillIndicateFolow.Get()) {
        // Stored relative to the caster, not as a world position.
        follow->offset = worldPos - caster->GetPosition();
        follow->IsShow = true;
        follow->SetDir(dir);
    }
    // The colour is set on each call, so a shape shown as cancelled turns back once isChangeColor
    // is false.
    for (const auto& renderer : shape->renders)
        if (renderer) renderer->OwnMaterial()->Set("_Color", isChangeColor ? kCancelled : kAiming);
    SetAreaRectSize(*shape, *skill);
}

void BattleIndicator::ShowCircSpecialAreaLightRing(const BattleActorExport* actor,
                                                   const MobaSkillExport* skill, Vec3 worldPos) {
    const auto& shape = circSpecialAreaLightRing;
    // The caster only has to exist, as the area is placed at worldPos. Without a skill the area
    // keeps its last scale.
    if (!shape || !shape->obj || !ActorDisplayMgr::GetActorDisplay(actor)) return;
    EngineUtils::SetActive(shape->obj, true);
    shape->obj->SetPosition(worldPos);
    if (skill) SetAreaScale(*shape, *skill);
}

void BattleIndicator::HideCircSpecialAreaLightRing() {
    Hide(circSpecialAreaLightRing);
    if (circSpecialAreaLightRing && circSpecialAreaLightRing->skillIndicateFolow)
        circSpecialAreaLightRing->skillIndicateFolow->IsShow = false;
}

void BattleIndicator::Hide(const std::optional<ShapeData>& shape) {
    if (shape) EngineUtils::SetActiveFalse(shape->obj);
}

// --- pooled objects ---

void BattleIndicator::CollectEffect(std::vector<std::string>& list) {
    list.insert(list.end(), {kCircular, kLine});
}

Object* BattleIndicator::LoadIndicator(const std::string& name) {
    const auto shape = ResourceMgr::instance()->GetResAsset<engine::Template>(name);
    Object* made = shape ? engine::Copy(shape->Root()) : nullptr;
    if (!made) return nullptr;
    // Clears the placement stored in the template, so each copy starts from the same neutral
    // state.
    made->SetLocalPosition({});
    made->SetLocalRotation({});
    made->SetLocalScale({1, 1, 1});
    made->SetActive(true);
    return made;
}

void BattleIndicator::PreLoadIndicator(const std::string& name, int num) {
    // A failed load yields null, which ResycleIndicatorToPool() ignores, so the pool may end up
    // with fewer than `num` objects.
    for (int i = 0; i < num; ++i) ResycleIndicatorToPool(name, LoadIndicator(name));
}

Object* BattleIndicator::GetIndicatorFromPool(const std::string& name) {
    auto& free = m_BattleIndicatorPool[name];
    // Takes the object returned last. It still has the transform it was returned with, while a
    // newly loaded one starts at the origin, so callers should set the placement in both cases.
    while (!free.empty()) {
        Object* last = free.back().Get();
        free.pop_back();
        if (!last) continue;  // destroyed with its scene
        EngineUtils::SetActive(last, true);
        return last;
    }
    return LoadIndicator(name);
}

void BattleIndicator::ResycleIndicatorToPool(const std::string& name, Object* go) {
    // Return an object only once: duplicates are not detected, and the same object would then be
    // handed to two users.
    if (!go) return;
    EngineUtils::SetActiveFalse(go);
    m_BattleIndicatorPool[name].emplace_back(go);
}

LineHelper* BattleIndicator::GetFreeLineConnectPathObj() {
    auto& free = m_FreeLineConnectPathObjList;
    while (!free.empty()) {
        LineHelper* first = free.front().Get();
        free.erase(free.begin());
        // The line is still inactive and without a parent, as ResycleLineConnectPathObj() left it,
        // so the caller has to attach and activate it. Nothing is created when the pool is empty.
        if (first) return first;
    }
    return nullptr;
}

void BattleIndicator::ResycleLineConnectPathObj(LineHelper* effect) {
    if (!effect) return;
    effect->Owner()->SetParent(nullptr);
    effect->OnClear();
    EngineUtils::SetActiveFalse(effect->Owner());
    m_FreeLineConnectPathObjList.emplace_back(effect);
}

void BattleIndicator::UnloadUnusedAssets() {
    for (auto& [name, free] : m_BattleIndicatorPool)
        for (const auto& indicator : std::exchange(free, {}))
            if (indicator) engine::Destroy(indicator.Get());
}

void BattleIndicator::UnLoadIndicator() {
    UnloadUnusedAssets();
    m_BattleIndicatorPool.clear();
    m_FreeLineConnectPathObjList.clear();
    // Once reset, the ring and the line of marks are loaded again the next time they are shown.
    for (auto* shape :
         {&skillRadiusLightRing, &circSpecialAreaLightRing, &circularLightRing, &lineLightRing})
        shape->reset();
}
