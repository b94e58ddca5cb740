/*
 * Lists the fields of the wheel with their prizes and odds. OnShow gives each field of the wheel's
 * data to one widget, which looks up the prize row by ID and turns the weight into a percentage.
 */
#include "ui/lobby/wheel/UIZhuanpanGailv.h"

#include "foundation/LogUtils.h"
#include "tables/RowOf.h"
#include "tables/growth/Turntable.h"
#include "ui/lobby/wheel/WheelCommon.h"
#include "ui_framework/UIBinder.h"

void UIZhuanpanGailv::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    ui(m_TransItemParent, "chuangkou/m_TransItemParent");
    ui(m_Template, "chuangkou/m_TransItemParent/UIZhuanpanGailvItemWidget");
}

void UIZhuanpanGailv::OnShow() {
    ShowEntries(
        m_TransItemParent, m_Template, m_UIZhuanpanGailvItemWidgets, Wheel().GetZhuanpanItemDatas(),
        [](UIZhuanpanGailvItemWidget& item, const ZhuanpanItemData& field) { item.OnShow(field); });
}

void UIZhuanpanGailvItemWidget::Bind(UIBinder& ui) {
    ui(m_Reward, "m_TransRewardParent");
    ui(m_TxtGailv, "m_TxtGailv");
}

void UIZhuanpanGailvItemWidget::OnShow(const ZhuanpanItemData& field) {
    const auto* row = RowOf<ResZhuanpanAwardDescExport>(field.id);
    if (!row) return LogUtils::LogError("The wheel has no prize {0}", field.id);
    m_Reward[0]->OnShow({.awardID = row->iRewardID(), .awardNum = row->iRewardNum()}, 1);
    m_TxtGailv->SetText(ChanceOf(field.weight));
}

// The weight counts hundredths of a percent, so 10000 is 100%. A single digit after the point gets
// a leading zero: 1205 splits into 12 and 5 and gives "12.05%", and 5 gives "0.05%".
std::string UIZhuanpanGailvItemWidget::ChanceOf(int weight) {
    const std::string cents = std::to_string(weight % 100);
    return std::to_string(weight / 100) + (cents.size() < 2 ? ".0" : ".") + cents + "%";
}
