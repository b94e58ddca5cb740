#include "player/FightValue.h"

#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

FightValue::FightValue(MobaResDBMeta::ResAttrType type) : m_Type(type), m_Old(Now()) {}

int FightValue::Now() const {
    return PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>()->GetAttr(m_Type);
}

void FightValue::ShowRise() const {
    constexpr UIWindowName kWindow = "UIFightAttrUpTips";
    UIManager& ui = *UIManager::Instance();
    if (ui.IsWindowVisable(kWindow)) ui.DestroyWindow(kWindow);
    ui.ShowWindow(kWindow, UIFightAttrUpTipsParam{m_Old, Now(), m_Type});
}
