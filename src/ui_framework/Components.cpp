/*
 * Fills the engine's class table with the UI framework's components, each under a string equal to
 * its C++ class name. The one function gets the table from its caller, adds entry after entry and
 * keeps no state of its own. Templates refer to components by these strings, while UIBase derives
 * the path of a widget's template from the name of its class, so the names tie data and code
 * together in both directions. The table must be filled before such a name is looked up.
 */
#include "ui_framework/Components.h"

#include "ui_framework/UIFollowTarget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/adapt/AdaptBack.h"
#include "ui_framework/adapt/AdaptIphonex.h"
#include "ui_framework/adapt/AdaptSize.h"
#include "ui_framework/adapt/UIContextAdaptionComm.h"
#include "ui_framework/controls/DropdownPro.h"
#include "ui_framework/controls/HerfText.h"
#include "ui_framework/controls/MInputKeyBoard.h"
#include "ui_framework/controls/MyInputField.h"
#include "ui_framework/controls/UIButtonAudio.h"
#include "ui_framework/controls/UIChosenTab.h"
#include "ui_framework/controls/UIClickPermeate.h"
#include "ui_framework/controls/UICommonImageToggles.h"
#include "ui_framework/controls/UIEventTriggerListener.h"
#include "ui_framework/controls/UIOnPress.h"
#include "ui_framework/controls/UIRedPoint.h"
#include "ui_framework/dialogs/UICommonFitTips.h"
#include "ui_framework/dialogs/UICommonLoading.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UICommonTxtTips.h"
#include "ui_framework/dialogs/UIExceptionDialog.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/dialogs/UIWaitTips.h"
#include "ui_framework/dialogs/USystemItemTips.h"
#include "ui_framework/effects/CameraFade.h"
#include "ui_framework/effects/TweenVisible.h"
#include "ui_framework/effects/UIAnimationEffect.h"
#include "ui_framework/effects/UIEffectTweens.h"
#include "ui_framework/effects/UITabelToggleEffect.h"
#include "ui_framework/effects/UITweenComponent.h"
#include "ui_framework/effects/UIWindowStartEffect.h"
#include "ui_framework/graphics/EngineSpriteAtlasManager.h"
#include "ui_framework/graphics/Masks.h"
#include "ui_framework/graphics/SlicedMesh.h"
#include "ui_framework/graphics/UImage.h"
#include "ui_framework/lists/CenterOnChild.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"
#include "ui_framework/lists/ScrollChild.h"
#include "ui_framework/lists/UILinearHelper.h"
#include "ui_framework/texts/UITextLanguage.h"

// A new component of this folder needs its header included above and a line here before a template
// can name it. For a widget the line matters even if only code creates it: UIBase::FindTemplate()
// turns the class name into a path and logs an error when the name is empty. A component that code
// adds by type can do without: EngineUtils attaches AdjustScaleTimeParticle through GetOrAdd(),
// and it has no entry here.
void RegisterFrameworkComponents(engine::Classes& classes) {
    // The type argument selects the class and the string is the name it is found by. The compiler
    // does not compare the two, so a mistyped string still builds and the component is then
    // missing under its real name. When a class is renamed, change both halves of its line, and
    // the templates that use the old name.
    classes.Add<AdaptBack>("AdaptBack");
    classes.Add<AdaptBackSpriteRender>("AdaptBackSpriteRender");
    classes.Add<AdaptBgKeepRatioFill>("AdaptBgKeepRatioFill");
    classes.Add<AdaptHeroItemCount>("AdaptHeroItemCount");
    classes.Add<AdaptIphonex>("AdaptIphonex");
    classes.Add<AdaptPositionRadio>("AdaptPositionRadio");
    classes.Add<CameraFade>("CameraFade");
    // Not every class has a header of its own name above. This one, like DynamicScrollRect or
    // TweenTimer, comes in through a header that is named after something else, so an include that
    // seems unused may still be needed by a line here.
    classes.Add<CameraScale>("CameraScale");
    classes.Add<CenterOnChild>("CenterOnChild");
    classes.Add<DropdownPro>("DropdownPro");
    classes.Add<DynamicScrollRect>("DynamicScrollRect");
    classes.Add<EngineSpriteAtlasManager>("EngineSpriteAtlasManager");
    classes.Add<HerfText>("HerfText");
    classes.Add<InfinityGridLayoutGroupNew>("InfinityGridLayoutGroupNew");
    // The unusual spelling is that of the class itself. Correcting it only in the string would
    // break the match with templates that use this name.
    classes.Add<Languange>("Languange");
    classes.Add<MInputKeyBoard>("MInputKeyBoard");
    classes.Add<MyInputField>("MyInputField");
    classes.Add<NineSlice>("NineSlice");
    classes.Add<RectSlice>("RectSlice");
    classes.Add<ScrollChild>("ScrollChild");
    classes.Add<SortChildIndex>("SortChildIndex");
    classes.Add<TransformScale>("TransformScale");
    classes.Add<TransformScaleExtend>("TransformScaleExtend");
    classes.Add<TweenTimer>("TweenTimer");
    classes.Add<TweenVisible>("TweenVisible");
    classes.Add<UIAlphaTween>("UIAlphaTween");
    classes.Add<UIAnimationCurve>("UIAnimationCurve");
    classes.Add<UIAnimationEffect>("UIAnimationEffect");
    classes.Add<UIAnimtonEffectRoot>("UIAnimtonEffectRoot");
    classes.Add<UIButtonAudio>("UIButtonAudio");
    classes.Add<UICanvasScaleFitter>("UICanvasScaleFitter");
    classes.Add<UIChosenTab>("UIChosenTab");
    classes.Add<UIClickEventTriggerListener>("UIClickEventTriggerListener");
    classes.Add<UIClickPermeate>("UIClickPermeate");
    classes.Add<UICommonFitTips>("UICommonFitTips");
    classes.Add<UICommonImgToggle>("UICommonImgToggle");
    classes.Add<UICommonLoading>("UICommonLoading");
    classes.Add<UICommonTips>("UICommonTips");
    classes.Add<UICommonTxtTips>("UICommonTxtTips");
    classes.Add<UIContextAdaptionComm>("UIContextAdaptionComm");
    classes.Add<UIDragEventTriggerListener>("UIDragEventTriggerListener");
    classes.Add<UIEffectAlpha>("UIEffectAlpha");
    classes.Add<UIEffectDelayActive>("UIEffectDelayActive");
    classes.Add<UIEffectDelayDeActive>("UIEffectDelayDeActive");
    classes.Add<UIEffectDissove>("UIEffectDissove");
    classes.Add<UIEffectDragCard>("UIEffectDragCard");
    classes.Add<UIEffectImageFillAmount>("UIEffectImageFillAmount");
    classes.Add<UIEffectMove>("UIEffectMove");
    classes.Add<UIEffectRotate>("UIEffectRotate");
    classes.Add<UIEffectScale>("UIEffectScale");
    classes.Add<UIEffectTextNum>("UIEffectTextNum");
    classes.Add<UIEmptyLoading>("UIEmptyLoading");
    classes.Add<UIEventTriggerListener>("UIEventTriggerListener");
    classes.Add<UIExceptionDialog>("UIExceptionDialog");
    classes.Add<UIFollowTarget>("UIFollowTarget");
    classes.Add<UIImage>("UIImage");
    classes.Add<UIImageLanguage>("UIImageLanguage");
    classes.Add<UILinearHelper>("UILinearHelper");
    classes.Add<UIListAlphaTween>("UIListAlphaTween");
    classes.Add<UIMessageBox>("UIMessageBox");
    classes.Add<UIMultiRectHoleMask>("UIMultiRectHoleMask");
    classes.Add<UIOnPress>("UIOnPress");
    classes.Add<UIRedPoint>("UIRedPoint");
    classes.Add<UISpriteAmountEffect>("UISpriteAmountEffect");
    // "Tabel" here and "Table" in the next entry are two different classes, each spelled as in its
    // declaration.
    classes.Add<UITabelToggleEffect>("UITabelToggleEffect");
    classes.Add<UITableEffectMain>("UITableEffectMain");
    classes.Add<UITextLanguage>("UITextLanguage");
    classes.Add<UITextLanguageSize>("UITextLanguageSize");
    classes.Add<UITweenComponent>("UITweenComponent");
    classes.Add<UIWaitTips>("UIWaitTips");
    classes.Add<UIWindowEmpty>("UIWindowEmpty");
    classes.Add<UIWindowStartEffect>("UIWindowStartEffect");
    // Differs from UIImage further up by a single letter, but is a separate class with its own
    // entry. Take care to pick the right one when editing a template.
    classes.Add<UImage>("UImage");
    classes.Add<USystemItemTips>("USystemItemTips");
    // Entries are sorted by character code, where capitals come before small letters. That is why
    // "Ui2dMaskRender" stands last, after "USystemItemTips", and "UImage" follows the names that
    // begin with "UIW".
    classes.Add<Ui2dMaskRender>("Ui2dMaskRender");
}
