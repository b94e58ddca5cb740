#pragma once

// Not used by the game yet.

#include <memory>
#include <string>
#include <vector>

#include "display/Fwd.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

namespace engine {
class Mesh;
class SkinnedMeshRenderer;
}  // namespace engine

/// Leaves fading copies of a figure behind while it plays "standby01".
class GhostMeshEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    int GetGhostCount() const { return static_cast<int>(mUsingGhostList.size()); }

    void Enabled() override;
    void Frame() override;
    void Destroyed() override;

    int GhostCount = 5;  // maximum at the same time
    // Seconds
    float IntervalTime = 0.2f;  // before the first copy
    float StayTime = 0.2f;      // lifetime of each copy
    float EndTime = 1.2f;       // from the first copy to the last
    engine::Colour Color;
    std::string ghostShader = "Sprites/Default";

  private:
    enum class GhostState { State_Stay, State_Alpha, State_Destory };
    struct GhostMeshItem {
        engine::Ref<engine::Object> obj;
        std::shared_ptr<engine::Mesh> mesh;
        std::shared_ptr<engine::Material> mat;
        float curTime = 0;
    };

    void MakeGhost();
    GhostMeshItem NewItem() const;
    void UpdateGhosts();

    std::vector<GhostMeshItem> mUsingGhostList, mRemainGhostList;
    engine::Ref<engine::SkinnedMeshRenderer> mSkinMeshRender;
    engine::Ref<engine::Animation> mAnim;
    GhostState mState = GhostState::State_Stay;
    float mUsingTime = 0;
};

/// Tells the figure's second material where to draw fading copies. That material ignores it.
class GhostVertEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    void Enabled() override { mUsingTime = 0; }
    void Frame() override;

    int GhostCount = 1;
    float Alpha = 0.8f;
    float StayTime = 20;  // seconds
    std::shared_ptr<engine::Material> mGhostMat;

  private:
    std::vector<engine::Vec4> mOffsetList;
    float mUsingTime = 0;
};
