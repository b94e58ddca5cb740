#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Dropdown.h"
#include "engine/controls/InputField.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

class ResSystemItemDescExport;

/// A gem that developers can add to their account.
class UIMainGmGemItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ResSystemItemDescExport& gem);

  private:
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtGemName, m_TxtGemDesc;
    engine::Ref<engine::Object> m_BtnAddGem;
    const ResSystemItemDescExport* m_systemIeamDesc = nullptr;
};

/// Sends developers' commands to the server without waiting for the results. Scripts in
/// Assets/Res/GM/ have one command per line.
class UIMainGm : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;

    // Upgrade to the level `value` or, with `add`, by `value` levels. Nothing is lowered.
    void LevelUpAllEquip(int value, bool add);
    void LevelUpAllSkill(int value, bool add);

  private:
    struct Page {
        engine::Ref<engine::Object> button, selected, content;
    };
    using Item = const ResSystemItemDescExport*;

    void OnShowPage(size_t page);
    void OnInitGoodsInfo();
    void OnInitFilterGemData();
    void OnInitGMConfigInfo();
    void OnClickBtnOneKeyExcute();
    void OnClickBtnUnLockLevel();
    void OnClickBtnUnLockLevelByID();

    std::array<Page, 2> m_Pages;
    engine::Ref<engine::Object> m_BtnClose;
    std::vector<engine::Ref<engine::Object>> m_Buttons;
    engine::Ref<engine::InputField> m_InputFieldEquipLevel, m_InputFieldSkillLevel,
        m_InputFieldLockID, m_InputFieldGoodNum, m_InputFieldGoodByIDNum, m_InputFieldGoodID;
    engine::Ref<engine::Dropdown> m_DropDownGMConfig, m_DropDownAddGoods, m_DropDownEquipType,
        m_DropDownQualityType;
    engine::Ref<engine::Text> m_TxtPlayerUID;
    engine::Ref<InfinityGridLayoutGroupNew> m_InfinityGemGrid;
    std::vector<Item> m_goodInfoList, m_GemInfoList;
    std::vector<std::string> m_GMConfigList;  // paths
};
