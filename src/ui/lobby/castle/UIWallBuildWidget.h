#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/ScrollView.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIWidget.h"

// Components that templates can name. No window shows them, and they do nothing yet.

/// The wall's skins as a page of their own.
class UIWallBuildWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override {
        ui(m_ImgWallIcon, "m_ImgWallIcon");
        ui(m_BtnRight, "bt_jiantou/m_BtnRight");
        ui(m_BtnLeft, "bt_jiantou/m_BtnLeft");
        ui(m_TxtWallName, "biaoti/m_TxtWallName");
        ui(m_TxtWallQuality, "biaoti/m_TxtWallQuality");
        ui(m_BtnUpStar, "m_BtnUpStar");
        ui(m_ImgNeedItem, "m_BtnUpStar/image/image/m_ImgNeedItem");
        ui(m_TxtNeedtem, "m_BtnUpStar/image/m_TxtNeedtem");
        ui(m_ScrollWallItem, "m_ScrollWallItem");
    }

  private:
    engine::Ref<engine::Image> m_ImgWallIcon, m_ImgNeedItem;
    engine::Ref<engine::Object> m_BtnRight, m_BtnLeft, m_BtnUpStar;
    engine::Ref<engine::Text> m_TxtWallName, m_TxtWallQuality, m_TxtNeedtem;
    engine::Ref<engine::ScrollView> m_ScrollWallItem;
};

class UIWallItemWidget : public engine::Component {};
