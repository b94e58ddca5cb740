/*
 * Shows one skill group in detail, with a tip window for its explanations. OnOpen keeps a copy of
 * the parameters, and OnShow then reads the group from the data manager and redraws the whole
 * page, so it can run again whenever goods, money or the level change. A tap on upgrade only
 * passes the request on; the page changes when the upgrade message comes back. Words linked in a
 * level's text lead through PointerClick to UISkillUpgradeTips, which can explain a buff or the
 * skill itself.
 */
#include "ui/lobby/skills/UISkillUpgradeDetails.h"

#include "engine/controls/PointerEvent.h"
#include "engine_core/Parse.h"
#include "player/PlayerDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Skills.h"
#include "texts/General.h"
#include "ui/lobby/skills/SkillValues.h"
#include "ui/lobby/skills/UISkillUpgradeMain.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Items.h"

using MobaResDBMeta::SkillElementType;

namespace {

/// Colours the words that can be tapped for an explanation.
std::string WithColouredLinks(std::string text) {
    // Inserts `added` at an offset from each place where the tag is found. The search then skips
    // the tag and the inserted text together; otherwise an insertion before the tag would find the
    // same tag again and never end.
    const auto surround = [&text](std::string_view tag, size_t offset, std::string_view added) {
        for (size_t at = 0; (at = text.find(tag, at)) != text.npos; at += tag.size() + added.size())
            text.insert(at + offset, added);
    };
    // The colour opens before the link and closes after it, so the two pairs nest properly.
    surround("<link=", 0, "<color=#ffe9a8>");
    surround("</link>", std::string_view("</link>").size(), "</color>");
    return text;
}

}  // namespace

void UISkillUpgradeDetails::Bind(UIBinder& ui) {
    ui(m_BtnEmptyMask, "m_BtnEmptyMask", &UISkillUpgradeDetails::OnClickBtnClose);
    ui(m_BtnClose, "m_BtnClose", &UISkillUpgradeDetails::OnClickBtnClose);
    ui(m_TxtSkillName, "ditu/top/m_TxtSkillName");
    ui(m_ImgSkillIcon, "top/skillIcon/m_ImgSkillIcon");
    ui(m_TxtSkillType, "top/skillType/m_TxtSkillType");
    ui(m_TxtSkillDesc, "top/skillDesc/m_TxtSkillDesc");
    ui(m_ImgSkillEffectIcon, "top/m_ImgSkillEffectIcon");
    ui(m_TxtSkillEffect, "top/m_ImgSkillEffectIcon/m_TxtSkillEffect");
    ui(m_TransSkillAttrParent, "top/m_TransSkillAttrParent");
    ui(m_BtnUpgrade, "m_BtnUpgrade", &UISkillUpgradeDetails::OnClickBtnUpgrade);
    ui(m_InfinityUpgradeNodeParent, "Scroll View/Viewport/m_InfinityUpgradeNodeParent");
    // The entry used as the pattern for the level list lies inside the list's own parent.
    ui(m_GoUpgradeNode,
       "Scroll View/Viewport/m_InfinityUpgradeNodeParent/UISkillUpgradeDetailsItem");
    ui(m_GoMaxLv, "m_GoMaxLv");
    ui(m_AniUpgrade, "m_AniUpgrade");
    ui(m_UISystemItemResumeWidgets, "UISystemItemResumeWidgetArray");
}

void UISkillUpgradeDetails::Created() {
    using namespace UIMsgIDDef;
    // An upgrade has its own handler because it also plays an animation; changes of goods or money
    // just redraw the page.
    RegisterMessage(ON_UPGRADE_SKILLGROUP, &UISkillUpgradeDetails::OnUpGradeSkillGroup);
    RedrawOn(&UISkillUpgradeDetails::OnShow, UI_BAG_ITEM_CHANG, SyncMoneyNotify);
}

void UISkillUpgradeDetails::OnOpen() {
    const auto* param = Param<UISkillUpgradeDetailsParam>();
    if (!param) return Close();
    // OnShow and the message and button handlers take the group id from this copy, so it must be
    // set before they run.
    m_skillUpgradeDetailsParam = *param;
    EngineUtils::SetActive(m_AniUpgrade, false);
    m_SkillGuideEntry.OnShow(m_BtnUpgrade, GuideStepType::SKILL, param->IsGuide);
}

void UISkillUpgradeDetails::OnShow() {
    const auto shown =
        PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->GetSkillGroupUpgradeByGroupId(
            m_skillUpgradeDetailsParam.skillGroupID);
    // A group that the manager does not know closes the window. If only a table row is missing,
    // the page is left as it was, since both rows are checked before the first control changes.
    if (!shown) return Close();
    const SkillGroupUpgradeData& group = *shown;
    const ResSkillUpgradeDescExport& level = *group.curSkillUpgradeDesc;
    const auto* skill = RowOf<ResSkillDescExport>(level.iSkillID());
    const auto* display = RowOf<ResSkillDisplayDescExport>(level.iSkillID());
    if (!skill || !display) return;

    const auto element = SkillElementType{skill->chSkillElementType()};
    UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, level.iSkillID());
    const std::string tag = UISkillConfig::GetSkillTag(element);
    EngineUtils::SetActive(m_ImgSkillEffectIcon, !tag.empty());
    UISpriteUtils::SetSkillTagIcon(m_ImgSkillEffectIcon, element);
    m_TxtSkillEffect->SetText(tag);
    m_TxtSkillName->SetText(
        UIManager::Instance()->GetLanguageByKey(Texts::Level, group.curSkillLevel) + "  " +
        display->GetName());
    m_TxtSkillType->SetText(display->GetEffectDesc());
    m_TxtSkillDesc->SetText(display->GetDesc());

    // Takes the first cost entry without a check, so each upgrade row needs at least one, even at
    // the highest level.
    const UpgradeResumeGoodsExport& goods = *level.GetResumeGoods(0);
    const bool isHighest = group.curSkillLevel >= group.maxSkillLevel;
    // At the highest level nothing is left to pay for, so both cost widgets get the item id 0 in
    // place of gold and goods.
    m_UISystemItemResumeWidgets[0]->OnShow(isHighest ? 0 : Ids::Items::Gold, level.iResumeGold());
    m_UISystemItemResumeWidgets[1]->OnShow(isHighest ? 0 : goods.iGoodsID(), goods.iGoodsNum());
    EngineUtils::SetActive(m_GoMaxLv, isHighest);
    EngineUtils::SetGray(m_BtnUpgrade->Get<engine::Image>(), isHighest || !group.bUnLock);

    std::vector<const ResSkillAttrShowExport*> lines;
    // The attributes end at the first null. Lines of an unknown type have no label and are left
    // out here, so ValueOf is not asked about them.
    for (int i = 0; const auto* line = display->GetSkillAttrs(i); ++i)
        if (!SkillValues::LabelOf(*line).empty()) lines.push_back(line);
    ShowEntries(m_TransSkillAttrParent, nullptr, m_UISkillUpgradeAttrItemList, lines,
                [&](UISkillUpgradeAttrItem& item, const auto* line) {
                    item.OnShow(SkillValues::LabelOf(*line), SkillValues::ValueOf(*skill, *line));
                });

    std::vector<const ResSkillUpgradeDescExport*> levels;
    // Levels without a description get no entry, so the list can be shorter than the number of
    // levels.
    for (const auto* row : group.allSkillUpgradeDescs)
        if (!row->GetUpgradeDesc().empty()) levels.push_back(row);
    ShowEntries(
        m_InfinityUpgradeNodeParent, m_GoUpgradeNode, m_Levels, levels,
        [&](UISkillUpgradeDetailsItem& item, const auto* row) { item.OnInitView(group, *row); });
}

void UISkillUpgradeDetails::OnUpGradeSkillGroup(int skillGroupId) {
    // The message is sent for any group, and only the one on this page may redraw it and play the
    // animation.
    if (skillGroupId != m_skillUpgradeDetailsParam.skillGroupID) return;
    OnShow();
    IgnoreRepeatedTaps();  // the next level costs more
    EngineUtils::Replay(m_AniUpgrade);
}

void UISkillUpgradeDetails::OnClickBtnUpgrade() {
    // Ends the lesson that began in the list, before the upgrade is requested.
    m_SkillGuideEntry.OnFinished(true);
    PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->OnClickSkillUp(
        m_skillUpgradeDetailsParam.skillGroupID);
}

void UISkillUpgradeDetails::OnClickBtnClose() {
    // The list may not be open. The cast then gives null and the guide is left alone; otherwise it
    // points at the first skill again.
    if (auto* list = dynamic_cast<UISkillUpgradeMain*>(
            UIManager::Instance()->GetUIWindow("UISkillUpgradeMain")))
        list->OnShowGuide();
    Close();
}

void UISkillUpgradeAttrItem::Bind(UIBinder& ui) {
    ui(m_TxtAttrLabel1, "biaoti/m_TxtAttrLabel1");
    ui(m_TxtAttrValue1, "m_TxtAttrValue1");
}

void UISkillUpgradeAttrItem::OnShow(const std::string& label, const std::string& value) {
    m_TxtAttrLabel1->SetText(label);
    m_TxtAttrValue1->SetText(value);
}

void UISkillUpgradeDetailsItem::Bind(UIBinder& ui) {
    ui(m_GoUnLock, "m_GoUnLock");
    ui(m_TxtMeshProUISkillUpgradeDetails, "m_TxtMeshProUISkillUpgradeDetails");
    ui(m_TxtSkillLv, "m_TxtSkillLv");
    ui(m_GoLock, "m_GoLock");
}

void UISkillUpgradeDetailsItem::OnInitView(const SkillGroupUpgradeData& skill,
                                           const ResSkillUpgradeDescExport& level) {
    // The skill of the current level, not of this row. PointerClick hands it to the tip, which
    // takes its icon from it.
    m_SkillID = skill.curSkillUpgradeDesc->iSkillID();
    m_TxtMeshProUISkillUpgradeDetails->SetText(WithColouredLinks(level.GetUpgradeDesc()));
    m_TxtSkillLv->SetText(std::to_string(level.iSkillLevel()));
    // The current level counts as reached: at level 3 the entry for 3 is open and the one for 4 is
    // locked.
    const bool isReached = skill.curSkillLevel >= level.iSkillLevel();
    EngineUtils::SetActive(m_GoLock, !isReached);
    EngineUtils::SetActive(m_GoUnLock, isReached);
}

void UISkillUpgradeDetailsItem::PointerClick(engine::PointerEvent& event) {
    const std::string link =
        m_TxtMeshProUISkillUpgradeDetails->LinkAt(event.position, event.camera);
    // The link's text is the number of a buff. Text that is no number is looked up as 0, and
    // without a row the tap does nothing.
    const auto* buff = RowOf<ResBuffDisplayDescExport>(engine::ParseInt(link).value_or(0));
    if (buff) UISkillUpgradeTips::Show({m_SkillID, buff, {event.worldPoint.x, event.worldPoint.y}});
}

void UISkillUpgradeTips::Show(const UISkillUpgradeTipsParam& param) {
    // An open tip is taken down first, so a tap on another word shows the window afresh with its
    // own parameters.
    UIManager::Instance()->DisableWindow("UISkillUpgradeTips");
    UIManager::Instance()->ShowWindow("UISkillUpgradeTips", param);
}

void UISkillUpgradeTips::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_TransNode, "m_TransNode");
    ui(m_ImgTipBg, "m_TransNode/m_ImgTipBg");
    ui(m_ImgSkillIcon, "m_TransNode/m_ImgSkillIcon");
    ui(m_TxtSkillName, "m_TransNode/m_TxtSkillName");
    ui(m_TxtSkillDesc, "m_TransNode/m_TxtSkillDesc");
}

void UISkillUpgradeTips::OnShow() {
    const auto* param = Param<UISkillUpgradeTipsParam>();
    if (!param) return;
    const auto* skill = RowOf<ResSkillDisplayDescExport>(param->skillID);
    // One source of text is enough: with a buff the skill's row may be missing, because it is then
    // not read below.
    if (!param->buffDesc && !skill) return;
    m_TxtSkillName->SetText(param->buffDesc ? param->buffDesc->GetName() : skill->GetName());
    m_TxtSkillDesc->SetText(param->buffDesc ? param->buffDesc->GetDesc() : skill->GetDesc());
    UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, param->skillID);
    // Placed last, once the texts and the icon are those of this tip.
    CommonFuncUtil::PositionBeside(*Owner(), *m_TransNode, *m_ImgTipBg->Owner(), param->worldPos);
}
