/*
 * Fills a window with the icon, name, description, count and sources of one item. Bind() connects
 * the elements once by their paths, and OnShow() takes the item's number and count from the
 * window's parameter and looks up the table row. The count and the place need no row, so they are
 * set first.
 */
#include "ui_framework/dialogs/USystemItemTips.h"

#include "tables/RowOf.h"
#include "tables/growth/Items.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/texts/UILanguageUtils.h"

void USystemItemTips::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_TransNode, "m_TransNode");
    ui(m_TxtName, "m_TransNode/NAME/m_TxtName");
    ui(m_ImgGoodBack, "m_TransNode/ICON/m_ImgGoodBack");
    ui(m_ImgRewardIcon, "m_TransNode/ICON/m_ImgRewardIcon");
    ui(m_TxtDesc, "m_TransNode/miaoshu/m_TxtDesc");
    ui(m_TxtNum, "m_TransNode/shuliang/m_TxtNum");
    ui(m_GoSource, "m_TransNode/tujing");
    ui(m_TxtSource, "m_TransNode/tujing/m_TxtSource");
}

void USystemItemTips::OnShow() {
    const auto* param = Param<USystemItemTipsInfo>();
    if (!param) return Close();
    m_TxtNum->SetText(std::to_string(param->itemNum));
    CommonFuncUtil::PositionBeside(*Owner(), *m_TransNode, *m_TransNode, param->worldPos);
    const auto* item = RowOf<ResSystemItemDescExport>(param->itemID);
    // Without a row, the icon, its frame and the sources are hidden. With one, the sources may
    // still be hidden again below if none has a name.
    for (engine::Object* part :
         {m_ImgGoodBack->Owner(), m_ImgRewardIcon->Owner(), m_GoSource.Get()})
        EngineUtils::SetActive(part, item != nullptr);
    if (!item) return;  // the count is shown anyway
    m_TxtName->SetText(item->GetName_CN());
    m_TxtDesc->SetText(item->GetDesc_CN());
    UISpriteUtils::SetEquipableGemQualityFrame(m_ImgGoodBack,
                                               MobaResDBMeta::CommonQualityType{item->chQuality()});
    UISpriteUtils::SetGoodsIconSprite(m_ImgRewardIcon, param->itemID);
    std::string sources;
    // Skip types without a text add no separator: texts "Shop", "" and "Arena" give "Shop, Arena".
    for (int i = 0; i < item->GetUISkipType_Length(); ++i)
        if (const std::string source = UILanguageUtils::GetUISkipType(
                MobaResDBMeta::UIInterfaceSkipType{item->GetUISkipType(i)});
            !source.empty())
            sources += (sources.empty() ? "" : ", ") + source;
    EngineUtils::SetActive(m_GoSource, !sources.empty());
    m_TxtSource->SetText(sources);
}
