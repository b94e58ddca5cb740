/*
 * Drives the properties of one material over time. Created() takes or builds the material and
 * writes the fixed parameters; FirstFrame() starts the clocks and switches the script off when
 * there is nothing to animate. From then on Frame() goes through RuntimeUpdate() to
 * UpdateUVTile(), which also waits for the delay, and to UpdateFlow(). Both share the material but
 * keep separate clocks: startTime marks first the start of the delay and then that of the current
 * tile, while the flow has its own start and stop times.
 */
#include "display/effects/EffectMaterialScript.h"

#include <algorithm>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"
#include "platform/download/VersionDownUtils.h"

using engine::Clock;
using engine::Vec4;

// The numbers repeat the values of the enum, and kShaders in MakeMaterial() has the same order. A
// new mode needs an entry in all three.
const engine::EnumNames& NamesOf(EffectMaterialScript::BlendMode) {
    static const engine::EnumNames names{{{"AlphaBlend", 0},
                                          {"Additive", 1},
                                          {"AlphaBlendZTestOff", 2},
                                          {"AdditiveZTestOff", 3},
                                          {"AdditiveZTestAways", 4},
                                          {"AlphaBlendZTestAways", 5}}};
    return names;
}

const engine::EnumNames& NamesOf(EffectMaterialScript::LayerMode) {
    static const engine::EnumNames names{{{"Front", 0},
                                          {"Middle", 1},
                                          {"Back", 2},
                                          {"FrontOffset", 3},
                                          {"MiddleOffset", 4},
                                          {"BackOffset", 5}}};
    return names;
}

const engine::EnumNames& NamesOf(EffectMaterialScript::SeqType) {
    static const engine::EnumNames names{
        {{"TimeSequence", 0}, {"TimeRandom", 1}, {"FixedFrame", 2}}};
    return names;
}

void EffectMaterialScript::Describe(engine::Fields& f) {
    f("m_isInEffectTool", &EffectMaterialScript::m_isInEffectTool);
    f("blend", &EffectMaterialScript::blend);
    f("mainTex", &EffectMaterialScript::mainTex);
    f("maskTex", &EffectMaterialScript::maskTex);
    f("layer", &EffectMaterialScript::layer);
    f("seqType", &EffectMaterialScript::seqType);
    f("color", &EffectMaterialScript::color);
    f("brightness", &EffectMaterialScript::brightness);
    f("uv", &EffectMaterialScript::uv);
    f("uvrotate", &EffectMaterialScript::uvrotate);
    f("maskuv", &EffectMaterialScript::maskuv);
    f("maskuvrotate", &EffectMaterialScript::maskuvrotate);
    f("flowTex", &EffectMaterialScript::flowTex);
    f("flowspeed", &EffectMaterialScript::flowspeed);
    f("flowDelayTime", &EffectMaterialScript::flowDelayTime);
    f("flowStopTime", &EffectMaterialScript::flowStopTime);
    f("flowOffset", &EffectMaterialScript::flowOffset);
    f("flowRotate", &EffectMaterialScript::flowRotate);
    f("flowStrengthValue", &EffectMaterialScript::flowStrengthValue);
    f("flowStrengthCurve", &EffectMaterialScript::flowStrengthCurve);
    f("tileCol", &EffectMaterialScript::tileCol);
    f("tileRow", &EffectMaterialScript::tileRow);
    f("seqValue", &EffectMaterialScript::seqValue);
    f("delay", &EffectMaterialScript::delay);
    f("once", &EffectMaterialScript::once);
}

// --- lifecycle ---

void EffectMaterialScript::Created() {
    auto* renderer = Owner()->Get<engine::Renderer>();
    // Without a renderer, material stays null, and the methods that write to it check for that.
    if (renderer && m_isInEffectTool)
        MakeMaterial(*renderer);
    else if (renderer)
        material = renderer->OwnMaterial();
    startTime = Clock::Time();
    RefreshParameter();
}

void EffectMaterialScript::FirstFrame() {
    // Time between creation and the first frame does not count towards the delay or the flow.
    const double now = startTime = Clock::Time();
    flowStartTimeAbs = now + flowDelayTime;
    flowStopTimeAbs = flowStartTimeAbs + flowStopTime;
    m_bUseUVTile = UseTileAnim();
    m_bUseUVFlow = UseFlowAnim();
    if (material) material->Set("_FlowUVParam", Vec4{});
    // Transparent until UpdateUVTile() restores the colour at the end of the delay.
    if (delay > 0) SetMainColor(color.WithAlpha(0));
    // Nothing would change from frame to frame, and RefreshParameter() has already written the
    // fixed values, so the script needs no further updates.
    if (!m_bUseUVTile && !m_bUseUVFlow && delay <= 0 && !m_isInEffectTool) SetOn(false);
}

void EffectMaterialScript::ResetEffectMaterialScript() {
    bDelayStart = bUvAnimEnd = isPaused = false;
    begintime = pauseTime = 0;
    tile = 0;
    startTime = Clock::Time();
    m_bUseUVTile = UseTileAnim();
    m_bUseUVFlow = UseFlowAnim();
    SetMainColor(color);
}

void EffectMaterialScript::Pause(bool pause) {
    if (pause)
        pauseTime = Clock::Time();
    else if (isPaused)
        startTime += Clock::Time() - pauseTime;
    isPaused = pause;
}

void EffectMaterialScript::BecameVisible() {
    // Uses the same conditions as FirstFrame(), so a script with nothing to animate stays off when
    // it comes into view.
    if (m_bUseUVTile || m_bUseUVFlow || delay > 0) SetOn(true);
}

void EffectMaterialScript::BecameInvisible() {
    SetOn(false);
}

void EffectMaterialScript::Frame() {
    if (!isPaused) RuntimeUpdate();
}

// --- the material ---

void EffectMaterialScript::SetRenderQueue(int queue) {
    if (material) material->queue = queue;
}

void EffectMaterialScript::SetMainColor(engine::Colour colour) {
    static const engine::PropertyId kColour("_Color");
    if (material) material->Set(kColour, colour);
}

void EffectMaterialScript::RefreshParameter() {
    // Indexed by LayerMode, so the order must match the enum: Front gives 2999, Middle 3000 and
    // Back 3001. The three offset layers lie 600 lower.
    constexpr int kQueues[] = {2999, 3000, 3001, 2399, 2400, 2401};
    if (!material) return;
    SetMainColor(color);
    material->Set("_UVParam", uv);
    material->Set("_Rotate", uvrotate);
    material->Set("_MaskUVParam", maskuv);
    material->Set("_MaskRotate", maskuvrotate);
    material->Set("_Brightness", brightness);
    material->Set("_FlowRotate", flowRotate);
    material->queue = kQueues[static_cast<size_t>(layer)];
}

void EffectMaterialScript::RuntimeUpdate() {
    if (!material) return;
    // UpdateUVTile() also handles the delay, so it has to run for an effect that has a delay but
    // no tiles.
    if (m_bUseUVTile || delay > 0 || m_isInEffectTool) UpdateUVTile();
    if (m_bUseUVFlow || m_isInEffectTool) UpdateFlow();
}

// --- creating the material ---

std::vector<std::string> EffectMaterialScript::Keywords() const {
    return {maskTex ? "MASK_ON" : "MASK_OFF", flowTex ? "_FLOW_ON" : "_FLOW_OFF"};
}

void EffectMaterialScript::MakeMaterial(engine::Renderer& renderer) {
    constexpr const char* kShaders[] = {
        "Effect_Mid/Alpha Blend",          "Effect_Mid/Additive",
        "Effect_Mid/Alpha Blend ZTestOff", "Effect_Mid/Additive ZTestOff",
        "Effect_Mid/AdditiveZTestAways",   "Effect_Mid/Alpha Blend ZTestAways"};
    material = std::make_shared<engine::Material>(kShaders[static_cast<size_t>(blend)]);
    material->SetKeywords(Keywords());
    if (mainTex) material->SetMainTexture(mainTex);
    if (maskTex) material->Set("_MaskTex", maskTex);
    if (flowTex) material->Set("_FlowTex", flowTex);
    renderer.SetSharedMaterial(material);
}

// Writes the settings into a record of fixed size and hashes it. The order and width of the values
// are part of the hash, so changing them changes the result for existing settings.
std::string EffectMaterialScript::EncodePropertyLess() const {
    constexpr size_t kSize = 1131, kName = 256;
    std::string record;
    const auto add = [&record](std::initializer_list<float> numbers) {
        for (const float number : numbers)
            record.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    const auto addPicture = [&](const std::shared_ptr<engine::Texture>& picture,
                                std::initializer_list<float> numbers) {
        if (!picture) return;
        const size_t end = record.size() + kName;
        // Names are cut or filled with zeros to 256 bytes, so the numbers behind a name start at
        // the same distance from it. A missing texture adds nothing at all.
        record.append(engine::Asset::NameOf(picture->Path()), 0, kName).resize(end);
        add(numbers);
    };
    record = {static_cast<char>(blend), static_cast<char>(layer)};
    add({color.a, color.r, color.g, color.b, brightness});
    addPicture(mainTex, {uv.x, uv.y, uv.z, uv.w, uvrotate});
    record += static_cast<char>(seqType);
    add({seqValue, delay});
    addPicture(maskTex, {maskuv.x, maskuv.y, maskuv.z, maskuv.w, maskuvrotate});
    addPicture(flowTex, {flowspeed.x, flowspeed.y, flowDelayTime, flowStopTime, flowOffset,
                         flowRotate, flowStrengthValue});
    for (const std::string& keyword : Keywords()) record += keyword;
    // With three textures the record reaches at most 882 bytes before this, so nothing is cut off
    // and the rest becomes zeros.
    record.resize(kSize);
    return VersionDownUtils::GetMD5OfBytes(record);
}

// --- tiles ---

void EffectMaterialScript::UpdateUVTile() {
    static const engine::PropertyId kTile("_UVTile");
    const double now = Clock::Time();
    if (delay > 0 && !bDelayStart) {
        // The time is stored after the comparison, so the delay ends on the call after the one
        // that measured it as complete. The first tile then gets a fresh startTime.
        if (begintime < delay) {
            begintime = now - startTime;
            return;
        }
        bDelayStart = true;
        startTime = now;
        SetMainColor(color);
    }
    const int count = tileCol * tileRow;
    const bool isUntiled = !UseTileAnim() || count <= 0;
    // An effect without tiles needs the full texture written once. In the effect tool it is
    // written on each call.
    if (bUvAnimEnd || (isUntiled && m_bUVInitialized && !m_isInEffectTool)) return;
    m_bUVInitialized = true;
    if (isUntiled) return material->Set(kTile, Vec4{0, 0, 1, 1});
    StepTile(count);
    if (bUvAnimEnd) return;  // the last tile stays
    const float width = 1 / static_cast<float>(tileCol), height = 1 / static_cast<float>(tileRow);
    // Tiles count from the top left, while the offset counts rows from the bottom. With 4 columns
    // and 2 rows, tile 5 is in column 1 and row 1, which gives the offset (0.25, 0) and the size
    // (0.25, 0.5).
    material->Set(kTile,
                  Vec4{static_cast<float>(tile % tileCol) * width,
                       static_cast<float>(tileRow - 1 - tile / tileCol) * height, width, height});
}

void EffectMaterialScript::StepTile(int count) {
    constexpr float EPSILON = 0.00001f;
    if (seqType == SeqType::FixedFrame) {
        // Negative values become 0 and large ones wrap around: with 8 tiles, 9 shows tile 1.
        // UpdateUVTile() has excluded a count of 0.
        tile = std::max(static_cast<int>(seqValue), 0) % count;
        return;
    }
    const double now = Clock::Time();
    // Moves on by at most one tile per call, so a long frame delays the sequence instead of
    // skipping tiles.
    if (now - startTime < std::max(seqValue, EPSILON)) return;
    startTime = now;
    if (seqType == SeqType::TimeRandom) {
        tile = engine::Random::Int(0, count);
        return;
    }
    // The increment happens whether or not `once` is set. With 8 tiles, tile 7 becomes 8: with
    // `once` the animation ends and the caller leaves the last tile in the material, otherwise the
    // remainder below restarts at 0.
    bUvAnimEnd = ++tile >= count && once;
    if (bUvAnimEnd) SetMainColor(color);
    tile %= count;
}

// --- flow ---

bool EffectMaterialScript::UseFlowAnim() const {
    // Squaring ignores the direction. Speeds below about 0.1 on both axes count as standing still,
    // unless there is a flow texture.
    constexpr float kMinSquaredSpeed = 0.01f;
    return flowspeed.x * flowspeed.x >= kMinSquaredSpeed ||
           flowspeed.y * flowspeed.y >= kMinSquaredSpeed || flowTex;
}

void EffectMaterialScript::UpdateFlow() {
    static const engine::PropertyId kFlow("_FlowUVParam");
    const double now = Clock::Time();
    // Outside this window the material keeps the last values written to it.
    if (now < flowStartTimeAbs || now >= flowStopTimeAbs) return;
    flowElapsedTime += Clock::DeltaTime();
    flowoffset += flowspeed * Clock::DeltaTime();
    // The curve is read at the elapsed share of the duration: 1 second into a flowStopTime of 4
    // reads it at 0.25.
    const float strength = flowStrengthCurve.At(flowElapsedTime / flowStopTime) * flowStrengthValue;
    material->Set(kFlow, Vec4{flowoffset.x, flowoffset.y, strength, flowOffset});
}
