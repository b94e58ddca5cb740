#pragma once

#include <memory>
#include <string>

#include "engine/drawing/Material.h"
#include "engine/objects/Component.h"

/// Outlines one object in what its camera sees. Its material keeps how, for shaders that can.
class OutLineCameraEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void Init();
    void LateFrame() override;
    void Disabled() override { mCameraMat = nullptr; }
    const engine::Material* CameraMaterial() const { return mCameraMat.get(); }

    std::string CameraShader;  // blurs the outline and lays it over the picture
    engine::Colour OutLineColor{1, 0, 0, 1};
    float OutLineScale = 2;  // its strength
    int BlurCout = 3;
    float Alpha = 1;
    engine::Ref<engine::Object> targetObject;

  private:
    std::shared_ptr<engine::Material> mCameraMat;
};
