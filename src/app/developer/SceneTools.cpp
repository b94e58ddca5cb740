/*
 * Supplies small developer components that a scene object carries and that the engine drives
 * through its callbacks. FirstFrame finds the objects a component works on, and Frame redraws or
 * moves things with the current field values. Describe ties field names to members, so an entry
 * has to follow its member when that is renamed or removed. ObjectEditor and the keyword switch of
 * ModelShaderPassTest have no frame work of their own and act when called. The components share no
 * state with one another.
 */
#include "app/developer/SceneTools.h"

#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Rays.h"
#include "engine/drawing/DebugLines.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

using engine::Console;
using engine::Object;
using engine::Vec3;

// --- TestEmailUI ---

void TestEmailUI::Describe(engine::Fields& f) {
    f("amount", &TestEmailUI::amount);
    f("add", &TestEmailUI::m_Add);
    f("remove", &TestEmailUI::m_Remove);
}

// The pool and the callback are set up before the first SetAmount, so that a cell filled by that
// call already gets its label.
void TestEmailUI::FirstFrame() {
    constexpr int kCells = 12;  // one row more than is visible
    const engine::Ref<Object> grid = Owner()->Find("Panel_Scroll/Panel_Grid");
    m_Grid = grid->Get<InfinityGridLayoutGroupNew>();
    m_Grid->InitPool(kCells);
    m_Grid->updateChildrenCallback = [this](int index, Object* item) {
        UpdateChildrenCallback(index, item);
    };
    m_Grid->SetAmount(amount, true);
    m_Add->onClick.Add([this] { Add(1); });
    m_Remove->onClick.Add([this] { Add(-1); });
}

void TestEmailUI::Add(int count) {
    // Stops at 0: removing from an empty list computes max(0 - 1, 0) and leaves it empty.
    amount = std::max(amount + count, 0);
    m_Grid->SetAmount(amount, false);
}

void TestEmailUI::UpdateChildrenCallback(int index, Object* item) {
    Console::Info("UpdateChildrenCallback: index={0} name:{1}", index, item->Name());
    const engine::Ref<Object> label = item->Find("Text");
    EngineUtils::SetText(label->Get<engine::Text>(), std::to_string(index));
}

// --- trail_test_v2 ---

void trail_test_v2::Describe(engine::Fields& f) {
    f("vertexCount", &trail_test_v2::vertexCount);
    f("trailLength", &trail_test_v2::trailLength);
    f("startPhase", &trail_test_v2::startPhase);
    f("Anispeed", &trail_test_v2::Anispeed);
    f("ani_offset", &trail_test_v2::ani_offset);
    f("ac", &trail_test_v2::ac);
    f("fallowPosSpeed", &trail_test_v2::fallowPosSpeed);
    f("fallowRoatSpeed", &trail_test_v2::fallowRoatSpeed);
}

// With the default trailLength 5 and vertexCount 5 a step is 1 unit long. vertexCount must not be
// 0 here, which FirstFrame ensures.
Vec3 trail_test_v2::Step() const {
    return Owner()->Forward() * (trailLength / static_cast<float>(vertexCount));
}

void trail_test_v2::FirstFrame() {
    lineR = Owner()->Get<engine::LineRenderer>();
    vertexCount = std::max(vertexCount, 1);
    // vertexCount counts the gaps, so 5 gives 6 points and the line spans the whole trailLength.
    const auto count = static_cast<size_t>(vertexCount) + 1;
    helpersQ.assign(count, Owner()->WorldRotation());
    helpers.assign(count, Owner()->Position());
    for (size_t i = 1; i < count; ++i) helpers[i] = helpers[i - 1] + Step();
    lineR->points = helpers;
    a = startPhase = std::fmod(startPhase, 360.0f);
}

void trail_test_v2::Frame() {
    constexpr float a_cycle = 3600 * 3.1415927f;
    const float seconds = engine::Clock::DeltaTime();
    for (size_t i = 0; i < helpers.size(); ++i) {
        const auto pointIndex = static_cast<float>(i);
        if (i == 0) {
            helpers[0] = Owner()->Position();
            helpersQ[0] = Owner()->WorldRotation();
        } else {
            // The point before this one has already moved in this frame, so a movement of the
            // object passes down the whole chain, weaker with each link.
            helpers[i] =
                engine::Lerp(helpers[i], helpers[i - 1] + Step(), seconds * 10 * fallowPosSpeed);
            helpersQ[i] = engine::Slerp(helpersQ[i], helpersQ[i - 1],
                                        engine::Clamp01(seconds * 10 * fallowRoatSpeed));
        }
        // All points advance the same phase. With 6 points one frame adds 1/2 + 1/3 + ... + 1/7,
        // about 1.59 times seconds * Anispeed, so more points also make the wave run faster.
        a += seconds * Anispeed / (pointIndex + 2);
        // The limit is 1800 full turns of the sine, so going back to 0 there causes no visible
        // jump.
        if (a > a_cycle) a = 0;
        // vertexCount can be 1, and the lower bound of 1 then prevents a division by zero.
        const float ani_fudu = ac.At(pointIndex / static_cast<float>(std::max(vertexCount - 1, 1)));
        const float swing = std::sin(a - ani_offset * pointIndex) * ani_fudu * 0.5f;
        // The swing goes only into the drawn point. Stored in helpers, it would feed into the
        // following of the next frame.
        lineR->SetPoint(static_cast<int>(i), helpers[i] + helpersQ[i] * Vec3(0, swing, 0));
    }
}

// --- CircleEditor ---

void CircleEditor::Describe(engine::Fields& f) {
    f("raduis", &CircleEditor::raduis);
    f("color", &CircleEditor::color);
}

// The points lie in the object's own XZ plane, so the circle turns with the object. The last
// segment ends at i = 64, a full turn, which closes the circle.
void CircleEditor::Frame() {
    constexpr int kLines = 64;
    const auto pointAt = [this](int i) {
        const float angle = static_cast<float>(i) * 2 * 3.1415927f / kLines;
        return Owner()->PointToWorld({raduis * std::cos(angle), 0, raduis * std::sin(angle)});
    };
    engine::DebugLines::SetColour(color);
    for (int i = 0; i < kLines; ++i) engine::DebugLines::Line(pointAt(i), pointAt(i + 1));
    // The colour is shared drawing state, so it is put back to the default for whoever draws next.
    engine::DebugLines::SetColour({});
}

// --- ObjectEditor ---

void ObjectEditor::ShowModel(const std::string& modelPath) {
    if (modelPath.empty() || !engine::Assets::Exists(modelPath)) return;
    const auto model = engine::Assets::LoadNow<engine::Template>(modelPath);
    if (!model) return;
    if (m_transModel) engine::DestroyNow(m_transModel);
    m_transModel = engine::Copy(model->Root(), Owner());
    m_transModel->SetLocalPosition({});
    m_transModel->SetLocalRotation({});
    m_transModel->SetLocalScale({1, 1, 1});
}

// Moves the owner and not the model, which stays at its local origin. A model shown later
// therefore appears at the same place.
void ObjectEditor::SetModelPosition(Vec3 pos) {
    Owner()->SetLocalPosition(pos);
}

float ObjectEditor::GetPosY(Vec3 pos) {
    constexpr float kReach = 1000, kAbove = 0.1f;
    // The ray starts 1000 above the position and is 2000 long, so it finds ground up to 1000 above
    // or below it. A hit at height 3 returns 3.1.
    const engine::Ray down{pos + Vec3(0, kReach, 0), {0, -1, 0}};
    if (const auto ground = engine::CastRay(down, 2 * kReach)) return ground->point.y + kAbove;
    LogUtils::LogError("Map.GetPosY()失败{0}",
                       engine::Format("({0:F1}, {1:F1}, {2:F1})", pos.x, pos.y, pos.z));
    return pos.y;
}

// --- ModelShaderPassTest ---

void ModelShaderPassTest::FirstFrame() {
    if (auto* model = Owner()->GetInChildren<engine::SkinnedMeshRenderer>())
        mat = model->OwnMaterial();
}

void ModelShaderPassTest::Do() {
    constexpr const char* kKeywords[] = {"ALL_ON", "MASK_RED_ON", "MASK_GREEN_ON", "MASK_BLUE_ON"};
    if (!mat) return;
    // The keywords stand in the order of PassType, and each call sets all four. MASK_G has the
    // value 2, so it turns MASK_GREEN_ON on and the other three off.
    for (int i = 0; i < 4; ++i) mat->SetKeyword(kKeywords[i], i == static_cast<int>(m_PassType));
}
