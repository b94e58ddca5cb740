#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Layout.h"
#include "engine/drawing/Camera.h"
#include "engine_core/EnumNames.h"

/// How an object adapts to a screen that its template was not made for.
enum class enumAdapt : int32_t {
    AdaptNormal = 0,
    AdaptMoveLeft = 1,
    AdaptMoveRight = 2,
    AdaptMoveLeft3d = 5,
    AdaptMoveRight3d = 6,
    AdaptBackNotPull = 8,
    AdaptEffectPadScale = 10,
    AdaptBackNotPull2dMode = 11,
    AdaptBackMovie = 12,
    AdaptWidgetSidesPull = 13,
    AdaptWidgetLeftPull = 14,
    AdaptWidgetRightPull = 15,
    AdaptCameraSize = 21,
    AdaptLeftMove3D = 22,
    AdaptRightMove3D = 23,
    AdaptTopMove3D = 24,
    AdaptBottomMove3D = 25,
    AdaptMoveUi_X = 33,
    AdaptPull3D_X = 35,
    AdaptPull3DZ_P = 36,
    AdaptUILoginCreateRole = 37,
    AdaptGridLayoutGroupSpacing = 38,
    Adapt_Auto_Fill_Item = 39,
    EqualScaleOnTop = 40,
    EqualScaleOnBottom = 41,
    EqualScaleOnCenter = 42,
    AdaptGridLayoutGroupCellSize = 43,
    AdaptGridLayoutGroupPadding = 44,
    AdaptCellItemSizeX = 45,
    ADAPT_3D_EFFECT = 46
};
const engine::EnumNames& NamesOf(enumAdapt);

/// The screens to adapt to. Long screens are always included.
enum class enumAdaptEnable : int32_t { All = 0, Ipad = 1, Iphonex = 2 };
const engine::EnumNames& NamesOf(enumAdaptEnable);

/// Moves, stretches or scales its object on long screens and on tablets. Starts from the layout in
/// the template, in units of a design of 750 x 1334.
///
/// The modes are named for phones in landscape. On a long screen, which is upright here, left means
/// the upper end and right the lower one.
class AdaptIphonex : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;
    void Enabled() override;
    void LateFrame() override;
    void RectChanged() override;

  private:
    /// The conditions under which a mode applies.
    enum Pass { kPad = 1, kCommon = 2, kLong = 4, kOnce = 8 };
    static int PassesOf(enumAdapt mode);
    bool IsFor(Pass pass) const { return PassesOf(m_eAdaptMode) & pass; }

    void Adapt();
    void AdaptOnce();
    void Run();

    void MoveBy(engine::Vec2 distance);
    void MoveInSpace(float x, float y);
    void CoverMargins();
    void Cover(bool isMovie);
    void ScaleEqually();
    void ChooseCellSize();
    void ChoosePadding();
    void ChooseOwnSize();
    void ScaleEffect();
    engine::Vec2 ChosenSize(engine::Vec2 present, float pull) const;

    enumAdapt m_eAdaptMode = enumAdapt::AdaptNormal;
    enumAdaptEnable m_eAdaptEnable = enumAdaptEnable::All;
    int m_IphonexPullSide = 89, m_IphonexMoveSide = 56;
    engine::Vec3 m_MoveParam, m_ScaleParam;
    engine::Vec2 m_Spacing;
    float m_CameraSize = 1;
    bool m_OnEnableUpdate = true, m_OnAwakeUpdate = false;
    bool m_bUpdateOne = false;  // adapts only once, until the size changes
    bool m_bRectReset = true;

    // Where the flag is set, a size between these limits is chosen by the height of the screen.
    bool bModtifyGridLayoutCellX = true, bModtifyGridLayoutCellY = false;
    float MinGridLayoutGroupCellX = 0, MaxGridLayoutGroupCellX = 0;
    float MinGridLayoutGroupCellY = 0, MaxGridLayoutGroupCellY = 0;
    bool bModtifyGridLayoutPaddingTop = false, bModtifyGridLayoutPaddingLeft = false;
    bool bModtifyGridLayoutPaddingRight = false, bModtifyGridLayoutPaddingBottom = false;
    float MinGridLayoutGroupPadding_Top = 0, MaxGridLayoutGroupPadding_Top = 0;
    float MinGridLayoutGroupPadding_Left = 0, MaxGridLayoutGroupPadding_Left = 0;
    float MinGridLayoutGroupPadding_Right = 0, MaxGridLayoutGroupPadding_Right = 0;
    float MinGridLayoutGroupPadding_Bottom = 0, MaxGridLayoutGroupPadding_Bottom = 0;

    /// The layout in the template.
    struct Layout {
        engine::Vec3 position, scale;
        engine::Vec2 anchoredPosition, anchorMin, anchorMax, size;
        float cameraSize = 0;
        int cellCount = 0;
    };
    Layout m_Saved;
    engine::Ref<engine::Camera> m_Camera;
    engine::Ref<engine::GridLayout> m_GridLayoutGroup;
    bool m_Finished = false;
};
