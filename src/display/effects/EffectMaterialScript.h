#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/drawing/Material.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {
class Renderer;
}

/// Animates the material of its object's renderer: plays the tiles of a texture, or lets a texture
/// flow. Pauses while the renderer is out of view.
///
/// In the effect editor it also creates the material.
class EffectMaterialScript : public engine::Component {
  public:
    enum class BlendMode : int32_t {
        AlphaBlend,
        Additive,
        AlphaBlendZTestOff,
        AdditiveZTestOff,
        AdditiveZTestAways,
        AlphaBlendZTestAways
    };
    enum class LayerMode : int32_t { Front, Middle, Back, FrontOffset, MiddleOffset, BackOffset };
    enum class SeqType : int32_t { TimeSequence, TimeRandom, FixedFrame };

    static void Describe(engine::Fields& f);

    /// Restarts the animation, for an effect that is played again.
    void ResetEffectMaterialScript();
    void Pause(bool pause);
    void SetRenderQueue(int queue);
    void ForceUpdate() { RuntimeUpdate(); }
    /// Returns a hash, which is the same for scripts that create the same material.
    std::string EncodePropertyLess() const;

    void Created() override;
    void FirstFrame() override;
    void Frame() override;
    void BecameVisible() override;
    void BecameInvisible() override;

    bool m_isInEffectTool = false;
    BlendMode blend = BlendMode::AlphaBlend;
    std::shared_ptr<engine::Texture> mainTex, maskTex;

    LayerMode layer = LayerMode::Middle;
    SeqType seqType = SeqType::TimeSequence;
    engine::Colour color;
    float brightness = 1;
    engine::Vec4 uv{0, 0, 1, 1};  // offset, scale
    float uvrotate = 0;
    engine::Vec4 maskuv{0, 0, 1, 1};
    float maskuvrotate = 0;

    std::shared_ptr<engine::Texture> flowTex;
    engine::Vec2 flowspeed;    // per second
    float flowDelayTime = 0;   // seconds
    float flowStopTime = 999;  // duration in seconds
    float flowOffset = -0.5f;
    float flowRotate = 0;
    float flowStrengthValue = 0.1f;
    engine::Curve flowStrengthCurve;  // over the share of flowStopTime

    int tileCol = 1, tileRow = 1;
    float seqValue = 0;  // seconds per tile; for FixedFrame: the tile
    float delay = 0;     // seconds until it becomes visible
    bool once = false;

  private:
    bool UseTileAnim() const { return tileCol != 1 || tileRow != 1; }
    bool UseFlowAnim() const;
    std::vector<std::string> Keywords() const;
    void MakeMaterial(engine::Renderer& renderer);
    void RefreshParameter();
    void RuntimeUpdate();
    void UpdateUVTile();
    void StepTile(int count);
    void UpdateFlow();
    void SetMainColor(engine::Colour colour);

    std::shared_ptr<engine::Material> material;
    bool bDelayStart = false, bUvAnimEnd = false, m_bUVInitialized = false;
    bool m_bUseUVTile = true, m_bUseUVFlow = true;
    bool isPaused = false;
    double startTime = 0, pauseTime = 0;
    double begintime = 0;  // seconds of the delay that have passed
    int tile = 0;
    double flowStartTimeAbs = 0, flowStopTimeAbs = 0;
    float flowElapsedTime = 0;
    engine::Vec2 flowoffset;
};
const engine::EnumNames& NamesOf(EffectMaterialScript::BlendMode);
const engine::EnumNames& NamesOf(EffectMaterialScript::LayerMode);
const engine::EnumNames& NamesOf(EffectMaterialScript::SeqType);
