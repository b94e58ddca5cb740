#pragma once

#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Letters.h"
#include "ui_framework/messages/Login.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/messages/Stages.h"
#include "ui_framework/messages/Tasks.h"
#include "ui_framework/messages/Units.h"

/// Messages for windows. Every shown window receives them. Register handlers in Created():
///
///     UIManager::PostMessage(UIMsgIDDef::UI_BAG_ITEM_CHANG, item.tid);
///     RegisterMessage(UIMsgIDDef::UI_BAG_ITEM_CHANG, &UIMainEnter::OnBagItemChanged);
///
/// The messages are defined beside this file, in one file for each feature. Every number is unique.
/// Include those files instead of this one, so that a new message recompiles few sources.
namespace UIMsgIDDef {

// Unused, but their numbers are reserved.
inline constexpr UIMessage<> NetReConnectLogic_Error{106};
inline constexpr UIMessage<> UI_TRANSLATE{135};
inline constexpr UIMessage<> UI_AddBattleTextMsg{140};
inline constexpr UIMessage<> UI_HARLUN_VOICEMIC_STATE{141};
inline constexpr UIMessage<> UI_HARLUN_VOICESETTING_STATE{142};
inline constexpr UIMessage<> UI_QRCODE_CREATED{143};
inline constexpr UIMessage<> UI_QRCODE_SCANED{144};
inline constexpr UIMessage<> UI_VELLUNE_ELF_PUSH{145};
inline constexpr UIMessage<> UI_CHANGE_LANGUAGE{146};
inline constexpr UIMessage<> UI_BATTLETEAM_ACTOR_KILL{147};
inline constexpr UIMessage<> UI_BATTLETEAM_ACTOR_BEKILL{148};
inline constexpr UIMessage<> UI_UPDATE_UNOPEN_CARDBAG{149};
inline constexpr UIMessage<> UI_WEXA_RECORD_FAILED{150};
inline constexpr UIMessage<> UI_WEXA_RECORD_SUCCESS{151};
inline constexpr UIMessage<> UI_WEXA_UPLOAD_FAILED{152};
inline constexpr UIMessage<> UI_WEXA_UPLOAD_SUCCESS{153};
inline constexpr UIMessage<> UI_WEXA_TRASITION_FAILED{154};
inline constexpr UIMessage<> UI_WEXA_TRASITION_SUCCESS{155};
inline constexpr UIMessage<> UI_GM_FRESH{156};
inline constexpr UIMessage<> BATTLE_COMMON_EVENT{5000};
inline constexpr UIMessage<> BATTLE_COMMON_EVENT_BOTTOM{5001};
inline constexpr UIMessage<> BATTLE_COMMON_EVENT_AUDIO{5002};
inline constexpr UIMessage<> BATTLE_ACTOR_BEATTACK{5004};
inline constexpr UIMessage<> BATTLE_ACTOR_ATTACK{5005};
inline constexpr UIMessage<> ON_FRIEND_CONNECT{5066};
inline constexpr UIMessage<> JUMP_HALL_SYSTEM{5069};

}  // namespace UIMsgIDDef
