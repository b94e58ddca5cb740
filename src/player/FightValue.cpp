/*
 * Takes an attribute's value on construction and reads it again for the pop-up, so the object must
 * exist before the change.
 */
#include "player/FightValue.h"

#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

// m_Type must stay declared before m_OldValue, because CurrentValue() reads it during
// initialisation.
FightValue::FightValue(MobaResDBMeta::ResAttrType type)
    : m_Type(type), m_OldValue(CurrentValue()) {}

int FightValue::CurrentValue() const {
    return PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>()->GetAttr(m_Type);
}

void FightValue::ShowChange() const {
    constexpr UIWindowName kWindow = "UIFightAttrUpTips";
    UIManager& ui = *UIManager::Instance();
    if (ui.IsWindowVisable(kWindow)) ui.DestroyWindow(kWindow);
    ui.ShowWindow(kWindow, UIFightAttrUpTipsParam{m_OldValue, CurrentValue(), m_Type});
}
