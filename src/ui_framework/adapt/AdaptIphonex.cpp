/*
 * Fits one object to the height and proportions of the screen in the way m_eAdaptMode selects.
 * Created records the template's layout in m_Saved, the starting point for much of the arithmetic.
 * Adapt and AdaptOnce then compare the mode's passes with the device and call Run, whose switch
 * carries the mode out. m_Finished ties the callbacks together: Enabled leaves it set, so
 * LateFrame idles until RectChanged clears it. Stretching depends on Pull, the height beyond the
 * design, while the modes that scale by proportion also ask CanvasMatch which side the canvas is
 * scaled by.
 */
#include "ui_framework/adapt/AdaptIphonex.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Canvas.h"
#include "engine/device/Screen.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/adapt/SetCanvasBounds.h"

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr Vec2 kDesign{750, 1334};
constexpr float kLongHeight = 1624;  // height of the longest supported screen
constexpr float kMaxPull = kLongHeight - kDesign.y;

/// The size of the whole canvas.
Vec2 Canvas() {
    return UIManager::Instance()->GetScreen();
}

/// 0 on a canvas as high as the design, 1 on one of kLongHeight.
float Pull() {
    // The result is not clamped: a canvas 1479 high gives 0.5, and one 1044 high gives -1, which
    // turns a lengthening into a shortening.
    return (Canvas().y - kDesign.y) / kMaxPull;
}

Vec2 Pixels() {
    return {static_cast<float>(engine::Screen::Width()),
            static_cast<float>(engine::Screen::Height())};
}

/// 0 when canvases are scaled by their width, 1 by their height; -1 when unknown.
float CanvasMatch() {
    const engine::Object* root = UIManager::Instance()->GetLayerRoot(UICanvasLayer::BK);
    const auto* scaler = root ? root->Get<engine::CanvasScaler>() : nullptr;
    // ScaleEqually and ScaleEffect compare this exactly with 0 and 1, so a scaler that blends
    // width and height is treated like a missing one.
    return scaler ? scaler->match : -1;
}

}  // namespace

const engine::EnumNames& NamesOf(enumAdaptEnable) {
    // Built at the first call and kept for the rest of the program, so the returned reference
    // stays valid.
    static const engine::EnumNames names{{{"All", 0}, {"Ipad", 1}, {"Iphonex", 2}}};
    return names;
}

const engine::EnumNames& NamesOf(enumAdapt) {
    // The numbers repeat those of the enum, gaps included, so a mode added or renumbered there
    // needs the same change here.
    static const engine::EnumNames names{{{"AdaptNormal", 0},
                                          {"AdaptMoveLeft", 1},
                                          {"AdaptMoveRight", 2},
                                          {"AdaptMoveLeft3d", 5},
                                          {"AdaptMoveRight3d", 6},
                                          {"AdaptBackNotPull", 8},
                                          {"AdaptEffectPadScale", 10},
                                          {"AdaptBackNotPull2dMode", 11},
                                          {"AdaptBackMovie", 12},
                                          {"AdaptWidgetSidesPull", 13},
                                          {"AdaptWidgetLeftPull", 14},
                                          {"AdaptWidgetRightPull", 15},
                                          {"AdaptCameraSize", 21},
                                          {"AdaptLeftMove3D", 22},
                                          {"AdaptRightMove3D", 23},
                                          {"AdaptTopMove3D", 24},
                                          {"AdaptBottomMove3D", 25},
                                          {"AdaptMoveUi_X", 33},
                                          {"AdaptPull3D_X", 35},
                                          {"AdaptPull3DZ_P", 36},
                                          {"AdaptUILoginCreateRole", 37},
                                          {"AdaptGridLayoutGroupSpacing", 38},
                                          {"Adapt_Auto_Fill_Item", 39},
                                          {"EqualScaleOnTop", 40},
                                          {"EqualScaleOnBottom", 41},
                                          {"EqualScaleOnCenter", 42},
                                          {"AdaptGridLayoutGroupCellSize", 43},
                                          {"AdaptGridLayoutGroupPadding", 44},
                                          {"AdaptCellItemSizeX", 45},
                                          {"ADAPT_3D_EFFECT", 46}}};
    return names;
}

void AdaptIphonex::Describe(engine::Fields& f) {
// The member's own name becomes the name of the field, so renaming a member renames the field too.
// Working state such as m_Saved and m_Finished is left out.
#define FIELD(name) f(#name, &AdaptIphonex::name);
    FIELD(m_eAdaptMode)
    FIELD(m_eAdaptEnable)
    FIELD(m_IphonexPullSide)
    FIELD(m_IphonexMoveSide)
    FIELD(m_MoveParam)
    FIELD(m_ScaleParam)
    FIELD(m_Spacing)
    FIELD(m_CameraSize)
    FIELD(m_OnEnableUpdate)
    FIELD(m_OnAwakeUpdate)
    FIELD(m_bUpdateOne)
    FIELD(m_bRectReset)
    FIELD(bModtifyGridLayoutCellX)
    FIELD(bModtifyGridLayoutCellY)
    FIELD(MinGridLayoutGroupCellX)
    FIELD(MaxGridLayoutGroupCellX)
    FIELD(MinGridLayoutGroupCellY)
    FIELD(MaxGridLayoutGroupCellY)
    FIELD(bModtifyGridLayoutPaddingTop)
    FIELD(bModtifyGridLayoutPaddingLeft)
    FIELD(bModtifyGridLayoutPaddingRight)
    FIELD(bModtifyGridLayoutPaddingBottom)
    FIELD(MinGridLayoutGroupPadding_Top)
    FIELD(MaxGridLayoutGroupPadding_Top)
    FIELD(MinGridLayoutGroupPadding_Left)
    FIELD(MaxGridLayoutGroupPadding_Left)
    FIELD(MinGridLayoutGroupPadding_Right)
    FIELD(MaxGridLayoutGroupPadding_Right)
    FIELD(MinGridLayoutGroupPadding_Bottom)
    FIELD(MaxGridLayoutGroupPadding_Bottom)
#undef FIELD
}

// --- when a mode applies ---

int AdaptIphonex::PassesOf(enumAdapt mode) {
    // The result is a set of bits, because a mode may belong to several passes. A value without a
    // case gets 0, so neither Adapt nor AdaptOnce runs it.
    switch (mode) {
        using enum enumAdapt;
        case AdaptNormal:
        case AdaptMoveLeft:
        case AdaptMoveRight:
        case AdaptWidgetSidesPull:
        case AdaptWidgetLeftPull:
        case AdaptWidgetRightPull:
        case AdaptMoveUi_X:
        case AdaptPull3D_X:
        case AdaptGridLayoutGroupSpacing:
        case Adapt_Auto_Fill_Item:
            return kLong;
        case AdaptMoveLeft3d:
        case AdaptMoveRight3d:
        case AdaptEffectPadScale:
            return kPad | kLong;
        case AdaptBackNotPull:
            return kPad | kCommon | kLong;
        case AdaptBackNotPull2dMode:
        case AdaptBackMovie:
        case AdaptCameraSize:
        case AdaptLeftMove3D:
        case AdaptRightMove3D:
        case AdaptTopMove3D:
        case AdaptBottomMove3D:
            return kPad;
        case AdaptPull3DZ_P:
            // kOnce lets this mode run on enabling whatever m_eAdaptEnable says, though AdaptOnce
            // still requires a tablet; kPad adds the pass in Adapt for the Ipad setting.
            return kPad | kOnce;
        case AdaptUILoginCreateRole:
            return kCommon;
        case EqualScaleOnTop:
        case EqualScaleOnBottom:
        case EqualScaleOnCenter:
        case AdaptGridLayoutGroupCellSize:
        case AdaptGridLayoutGroupPadding:
        case AdaptCellItemSizeX:
        case ADAPT_3D_EFFECT:
            // Adapt never asks for kOnce, so these modes run only through Enabled and not from
            // LateFrame.
            return kOnce;
    }
    return 0;
}

void AdaptIphonex::Created() {
    // The layout has to be recorded before anything changes it. Adapt stays last in this method
    // because Run reads m_Saved, m_Camera and m_GridLayoutGroup.
    m_Saved.position = Owner()->LocalPosition();
    m_Saved.scale = Owner()->LocalScale();
    if (const engine::RectTransform* box = Box()) {
        m_Saved.anchoredPosition = box->AnchoredPosition();
        m_Saved.anchorMin = box->AnchorMin();
        m_Saved.anchorMax = box->AnchorMax();
        m_Saved.size = box->SizeDelta();
    }
    m_Camera = Owner()->Get<engine::Camera>();
    // Which field is kept depends on the projection; AdaptCameraSize writes to the field picked by
    // the same test.
    if (m_Camera)
        m_Saved.cameraSize = m_Camera->orthographic ? m_Camera->size : m_Camera->fieldOfView;
    m_GridLayoutGroup = Owner()->Get<engine::GridLayout>();
    if (m_GridLayoutGroup) m_Saved.cellCount = m_GridLayoutGroup->constraintCount;
    if (m_OnAwakeUpdate) Adapt();
}

void AdaptIphonex::Enabled() {
    if (m_OnEnableUpdate) Adapt();
    // AdaptOnce sets m_Finished itself, so the flag is true after this line in either case and
    // LateFrame has nothing to do until the size changes.
    if (!m_Finished) AdaptOnce();
}

void AdaptIphonex::LateFrame() {
    Adapt();
}

void AdaptIphonex::RectChanged() {
    // Only reopens the gate; the next LateFrame does the work. Without m_bUpdateOne, Adapt then
    // runs every frame until the next Enabled closes the gate.
    m_Finished = false;
}

void AdaptIphonex::Adapt() {
    if (m_Finished) return;
    // The Ipad setting opens the pad pass and All opens the common pass; the long pass below is
    // tried under each setting. Setting m_Finished here does not stop the long pass of the same
    // call.
    if (m_eAdaptEnable == enumAdaptEnable::Ipad) {
        if (SetCanvasBounds::IsIpad() && IsFor(kPad)) Run();
        if (m_bUpdateOne) m_Finished = true;
    }
    if (m_eAdaptEnable == enumAdaptEnable::All) {
        if (IsFor(kCommon)) Run();
        if (m_bUpdateOne) m_Finished = true;
    }
    if (!SetCanvasBounds::IsIPhoneX()) return;
    // AdaptBackNotPull with the setting All gets here after it has already run in the common pass.
    // The second run gives the same size, because Cover calculates from m_Saved.
    if (IsFor(kLong)) Run();
    if (m_bUpdateOne) m_Finished = true;
}

void AdaptIphonex::AdaptOnce() {
    // Set even when the mode has no kOnce pass, since this is what ends the calls per frame. It
    // also keeps a plain re-enabling from repeating ScaleEqually, which multiplies the present
    // scale.
    m_Finished = true;
    const bool isForPadsOnly = m_eAdaptMode == enumAdapt::AdaptPull3DZ_P;
    if (IsFor(kOnce) && (!isForPadsOnly || SetCanvasBounds::IsIpad())) Run();
}

// --- what the modes do ---

void AdaptIphonex::Run() {
    const Vec2 canvas = Canvas();
    const auto move = static_cast<float>(m_IphonexMoveSide);
    // On a canvas 1624 high this is the whole of m_IphonexPullSide, 89 by default; on one 1479
    // high it is half of that.
    const float pull = Pull() * static_cast<float>(m_IphonexPullSide);
    const Vec3& scale = m_Saved.scale;
    const Vec3& p = m_ScaleParam;
    // The modes that move or resize the rectangle use it unchecked, so they need an object that
    // has one. The moves in space and the plain scalings use only the owner.
    engine::RectTransform* box = Box();
    // The width stays as it is now, but the height is counted from the template, so repeated runs
    // do not add up.
    const auto lengthen = [&](float by) {
        box->SetSizeDelta({box->SizeDelta().x, m_Saved.size.y + by});
    };
    const auto narrowing = [] {
        const UIManager* ui = UIManager::Instance();
        // The tablet value counts only when the first one is exactly zero.
        return ui->GetFScaleWith() != 0 ? ui->GetFScaleWith() : ui->GetIpadScaleWith();
    };

    switch (m_eAdaptMode) {
        using enum enumAdapt;
        case AdaptNormal:
            return CoverMargins();
        case AdaptMoveLeft:
            // The distance grows with the canvas: the default of 56 gives 56 units at a height of
            // 1624 and 46 at 1334.
            return MoveBy({0, move / kLongHeight * canvas.y});
        case AdaptMoveRight:
            return MoveBy({0, -move / kLongHeight * canvas.y});
        case AdaptMoveLeft3d:
            return MoveBy({narrowing() / 2, 0});
        case AdaptMoveRight3d:
            return MoveBy({-narrowing() / 2, 0});
        case AdaptBackNotPull:
            return Cover(false);
        case AdaptBackMovie:
            return Cover(true);
        case AdaptEffectPadScale:
            // The factor is the screen's proportion divided by the design's: 1536 x 2048 pixels
            // give 0.75 / 750 * 1334, about 1.33. The test is needed because the mode also belongs
            // to the long pass.
            if (SetCanvasBounds::IsIpad())
                Owner()->SetLocalScale(scale * (Pixels().x / Pixels().y / kDesign.x * kDesign.y));
            return;
        case AdaptBackNotPull2dMode: {
            // The larger factor is the one that lets an area of 640 x 1386 cover both sides: a
            // canvas of 1000 x 1334 gives 1.5625 by width against 0.9625 by height. It replaces
            // the template's scale instead of multiplying it.
            const float k = std::max(canvas.x / 640, canvas.y / 1386);
            return Owner()->SetLocalScale({k, k, k});
        }
        case AdaptWidgetSidesPull:
            return lengthen(2 * pull);
        case AdaptWidgetLeftPull:
            // With a centred pivot the added length goes half to each end, and moving by the other
            // half keeps the lower end in place. A pull of 89 thus raises the upper end by 89.
            lengthen(pull);
            return MoveBy({0, pull / 2});
        case AdaptWidgetRightPull:
            lengthen(pull);
            return MoveBy({0, -pull / 2});
        case AdaptUILoginCreateRole:
            // Adds 288 units at a height of 1624 and nothing at 1334. On a canvas lower than the
            // design, the object becomes shorter than in the template.
            return lengthen(2 * 144 * Pull());
        case AdaptCameraSize:
            // The conditional expression yields the field itself, so it can be assigned to. A
            // saved size of 5 with m_CameraSize 1 becomes 6.67 on a canvas 1334 high.
            if (m_Camera)
                (m_Camera->orthographic ? m_Camera->size : m_Camera->fieldOfView) =
                    m_Saved.cameraSize * m_CameraSize * canvas.y / 1000;
            return;
        case AdaptLeftMove3D:
            return MoveInSpace(-move, 0);
        case AdaptRightMove3D:
            return MoveInSpace(move, 0);
        case AdaptTopMove3D:
            return MoveInSpace(0, move);
        case AdaptBottomMove3D:
            return MoveInSpace(0, -move);
        case AdaptMoveUi_X:
            // The step is zero on a canvas 1135 high and the whole of m_MoveParam.x on one 1424
            // high.
            return box->SetAnchoredPosition(box->AnchoredPosition() -
                                            Vec2(0, m_MoveParam.x / 289 * (canvas.y - 1135)));
        case AdaptPull3D_X:
            // The parameters are additions to 1, so zeros keep the template's width and depth. The
            // height is further reduced on canvases below 1624.
            return Owner()->SetLocalScale({(p.x + 1) * scale.x,
                                           (p.y + 1) * scale.y * canvas.y / kLongHeight,
                                           (p.z + 1) * scale.z});
        case AdaptPull3DZ_P:
            // Here the parameters are plain factors, so a zero flattens the object. The x
            // parameter serves for both x and y, which keeps the face undistorted.
            return Owner()->SetLocalScale(
                {p.x * scale.x, p.x * scale.y, p.z * canvas.y / 1000 * scale.z});
        case AdaptGridLayoutGroupSpacing:
            if (m_GridLayoutGroup) m_GridLayoutGroup->spacing = m_Spacing;
            return;
        case Adapt_Auto_Fill_Item:
            // Counted from the template's number, so a grid of 4 becomes 5 and stays at 5 however
            // often this runs.
            if (m_GridLayoutGroup)
                m_GridLayoutGroup->constraintCount = m_Saved.cellCount + 1;
            else
                LogUtils::LogError("没有获取到布局组件{0}", Owner()->Name());
            return;
        case EqualScaleOnTop:
        case EqualScaleOnBottom:
        case EqualScaleOnCenter:
            return ScaleEqually();
        case AdaptGridLayoutGroupCellSize:
            return ChooseCellSize();
        case AdaptGridLayoutGroupPadding:
            return ChoosePadding();
        case AdaptCellItemSizeX:
            return ChooseOwnSize();
        case ADAPT_3D_EFFECT:
            return ScaleEffect();
    }
}

void AdaptIphonex::MoveBy(Vec2 distance) {
    // Sets the position from the template's instead of adding to the present one, so a repeated
    // call with the same distance changes nothing.
    Box()->SetAnchoredPosition(m_Saved.anchoredPosition + distance);
}

void AdaptIphonex::MoveInSpace(float x, float y) {
    // A distance of 56 becomes about 74.7 on a canvas 1334 high.
    Owner()->SetLocalPosition(m_Saved.position + Vec3(x, y) * (Canvas().y / 1000));
}

/// Extends an object that spans its parent's height over the free margins at both ends.
void AdaptIphonex::CoverMargins() {
    engine::RectTransform& box = *Box();
    const Vec2 low = m_Saved.anchorMin, high = m_Saved.anchorMax;
    // Other vertical anchors mean the object does not span its parent, and it is left as it is.
    if (low.y != 0 || high.y != 1) return;
    if (low == Vec2(0, 0) && high == Vec2(1, 1)) return SetCanvasBounds::SetPanelBack(box);

    const engine::Rect area = SetCanvasBounds::GetSafeArea();
    // Whole screen over safe area, both in pixels: a height of 2436 with 2202 usable gives about
    // 1.106.
    const Vec3 covering{Pixels().x / area.width, Pixels().y / area.height, 0};
    if (low.x == 0 && high.x == 0) {
        MoveBy({-2 * static_cast<float>(SetCanvasBounds::GetHight()), 0});
        Owner()->SetLocalScale(covering);
    } else if (low.x == 1 && high.x == 1) {
        // Clearing both vertical offsets makes the height equal to the parent's before the scale
        // enlarges it.
        box.SetOffsetMax({box.OffsetMax().x, 0});
        box.SetOffsetMin({box.OffsetMin().x, 0});
        Owner()->SetLocalScale(covering);
    } else {
        const auto margin = static_cast<float>(SetCanvasBounds::GetWith());
        // Upper and lower end each move outwards by the margin, so the height grows by twice that.
        // The offsets are absolute, and a second run gives the same result.
        box.SetOffsetMax({box.OffsetMax().x, margin});
        box.SetOffsetMin({box.OffsetMin().x, -margin});
    }
}

/// Makes the object cover the canvas without distortion. Movies assume a width of 640 units.
void AdaptIphonex::Cover(bool isMovie) {
    const Vec2 canvas = Canvas(), size = m_Saved.size;
    const float aspectDifference = canvas.x / canvas.y - size.x / size.y;
    // Proportions this close count as equal, and the object keeps its present size.
    if (std::abs(aspectDifference) < 0.005f) return;
    // Positive means the canvas is wider in proportion, so the width is matched. A 750 x 1334
    // picture becomes 1000 x 1778.67 on a canvas of 1000 x 1334, and about 913 x 1624 on one of
    // 750 x 1624.
    Vec2 covering = aspectDifference > 0 ? Vec2(canvas.x, size.y * canvas.x / size.x)
                                         : Vec2(canvas.y / size.y * size.x, canvas.y);
    // A movie is brought to 640 wide: 1000 x 1778.67 becomes about 640 x 1138. Other pictures are
    // rounded up so that no fraction of a unit stays uncovered; the same example gives 1005 x
    // 1779.
    if (isMovie)
        covering *= 640 / canvas.x;
    else
        covering = {std::ceil(covering.x) + (aspectDifference > 0 ? 5.0f : 0.0f),
                    std::ceil(covering.y)};
    Box()->SetSizeDelta(covering);
}

/// Scales by the same factor in all directions, then moves back to the top or bottom edge.
void AdaptIphonex::ScaleEqually() {
    const float aspect = Pixels().x / Pixels().y, designed = kDesign.x / kDesign.y;
    const float match = CanvasMatch();
    if (aspect == designed || (match != 0 && match != 1)) return;
    // The height of the canvas in design units, worked out from the side it is scaled by. Matched
    // by width, a screen of 1125 x 2436 pixels gives 1624, and the object below grows by 1624 /
    // 1334, about 1.217.
    const float height = match == 0 ? kDesign.x / aspect : kDesign.y;
    if (aspect < designed && match == 0)
        Owner()->SetLocalScale(Owner()->LocalScale() * (height / kDesign.y));
    if (aspect > designed && match == 1)
        Owner()->SetLocalScale(Owner()->LocalScale() * (aspect / designed));
    // Has to follow the scaling, because it reads the new scale. An object 1000 high scaled by
    // 1.217 measures about 1217, which leaves 203 on either side of 1624. EqualScaleOnCenter makes
    // no use of it.
    const float gap = (height - Box()->SizeDelta().y * Owner()->LocalScale().y) / 2;
    if (m_eAdaptMode == enumAdapt::EqualScaleOnTop) MoveBy({0, gap});
    if (m_eAdaptMode == enumAdapt::EqualScaleOnBottom) MoveBy({0, -gap});
}

Vec2 AdaptIphonex::ChosenSize(Vec2 present, float pull) const {
    using engine::Lerp;
    // A side whose flag is off keeps its present size. With limits of 200 and 290, a pull of 0.5
    // gives 245.
    if (bModtifyGridLayoutCellX)
        present.x = Lerp(MinGridLayoutGroupCellX, MaxGridLayoutGroupCellX, pull);
    if (bModtifyGridLayoutCellY)
        present.y = Lerp(MinGridLayoutGroupCellY, MaxGridLayoutGroupCellY, pull);
    return present;
}

void AdaptIphonex::ChooseCellSize() {
    if (m_GridLayoutGroup)
        m_GridLayoutGroup->cellSize = ChosenSize(m_GridLayoutGroup->cellSize, Pull());
}

void AdaptIphonex::ChoosePadding() {
    if (!m_GridLayoutGroup) return;
    const auto choose = [](bool isEnabled, float min, float max, int& side) {
        // Padding is held in whole units, hence the rounding; a side whose flag is off is not
        // touched.
        if (isEnabled) side = static_cast<int>(std::lround(engine::Lerp(min, max, Pull() * 144)));
    };
    engine::Padding& padding = m_GridLayoutGroup->padding;
    choose(bModtifyGridLayoutPaddingTop, MinGridLayoutGroupPadding_Top,
           MaxGridLayoutGroupPadding_Top, padding.top);
    choose(bModtifyGridLayoutPaddingLeft, MinGridLayoutGroupPadding_Left,
           MaxGridLayoutGroupPadding_Left, padding.left);
    choose(bModtifyGridLayoutPaddingRight, MinGridLayoutGroupPadding_Right,
           MaxGridLayoutGroupPadding_Right, padding.right);
    choose(bModtifyGridLayoutPaddingBottom, MinGridLayoutGroupPadding_Bottom,
           MaxGridLayoutGroupPadding_Bottom, padding.bottom);
}

void AdaptIphonex::ChooseOwnSize() {
    engine::RectTransform& box = *Box();
    box.SetSizeDelta(ChosenSize(box.SizeDelta(), Pull()));
    if (!m_bRectReset) return;
    // Read after the new size is set and before the first inset, so both calls work from the same
    // measurements.
    const Vec2 size = box.Size();
    box.SetInset(engine::Edge::Left, 0, size.x);
    box.SetInset(engine::Edge::Top, 0, size.y);
}

void AdaptIphonex::ScaleEffect() {
    const float aspect = Canvas().x / Canvas().y, designed = kDesign.x / kDesign.y;
    // Starts from the template's scale, which is applied unchanged when the canvas is matched to
    // neither side alone.
    Vec3 scale = m_Saved.scale;
    // Only the side that the canvas scaler leaves free is corrected, and its factor replaces the
    // template's. A canvas of 750 x 1624 matched by width gives a y of about 1.217; one of 1000 x
    // 1334 matched by height gives an x of about 1.333.
    if (CanvasMatch() == 0) scale.y = designed / aspect;
    if (CanvasMatch() == 1) scale.x = aspect / designed;
    Owner()->SetLocalScale(scale);
}
