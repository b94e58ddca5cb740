/*
 * Shows what something costs in one item beside the amount owned. OnShow() takes the owned amount
 * from the bag at the moment of the call, so it must run again after the bag changes. AmountOf()
 * builds the text without touching a widget, so other code can use it too.
 */
#include "ui/widgets/UISystemItemResumeWidget.h"

#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Items.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UISpriteUtils.h"

void UISystemItemResumeWidget::Bind(UIBinder& ui) {
    ui(m_ImgNeedItem, "m_ImgNeedItem");
    ui(m_TxtNeedtem, "m_TxtNeedtem");
}

void UISystemItemResumeWidget::OnShow(int itemId, int needResumeCnt) {
    if (itemId < 1) return Owner()->SetActive(false);
    if (!RowOf<ResSystemItemDescExport>(itemId))
        return LogUtils::LogError("resSystemItemDesc:", itemId);
    UISpriteUtils::SetGoodsIconSprite(m_ImgNeedItem, itemId);
    const int owned = PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(itemId);
    m_TxtNeedtem->SetText(AmountOf(owned, needResumeCnt));
    // Needed because an earlier call with an id below 1 may have hidden the widget.
    Owner()->SetActive(true);
}

std::string UISystemItemResumeWidget::AmountOf(int owned, int needed) {
    // The colour compares the exact numbers, not the shortened texts. An equal amount is enough:
    // 10 of 10 gets "#f2fbf6", 9 of 10 gets "#ff7a61".
    return engine::Format("<color={0}>{1}</color>/{2}", owned < needed ? "#ff7a61" : "#f2fbf6",
                          CommonFuncUtil::ToStringW(owned), CommonFuncUtil::ToStringW(needed));
}
