/*
 * Defines the numbered messages for the way into the game: connecting, updating the files, signing
 * in through the SDK and logging in to the server. Success and failure are separate messages, so a
 * window that waits for a result has to register for both.
 */
#pragma once

#include <string>

#include "net_messages/LoginFwd.h"
#include "ui_framework/messages/UIMessage.h"

enum class VersionErrorcode : int32_t;

namespace engine {
struct SdkError;
struct SdkUser;
}  // namespace engine

/// Messages about updates, the login channel, the connection and the login.
namespace UIMsgIDDef {

inline constexpr UIMessage<> NetConnectLogic_Succ{100};
inline constexpr UIMessage<> NetReConnectLogic_Succ{101};
// This message and the next two have the same argument type, so one handler function fits all
// three.
inline constexpr UIMessage<proto::S2cLoginRsp> NetLogicLogin_Succ{102};
inline constexpr UIMessage<proto::S2cLoginRsp> NetLogicReLogin_Succ{103};
inline constexpr UIMessage<proto::S2cLoginRsp> NetLogicLogin_Failed{104};
inline constexpr UIMessage<> NetLogic_NetError{105};
// The number 106 is skipped because UIMsgIDDef.h reserves it.
inline constexpr UIMessage<VersionErrorcode> VersionUpdate_Error{107};
// 64 bits, because a size may exceed 2,147,483,647, the limit of int32_t.
inline constexpr UIMessage<int64_t> VersionUpdate_DownSize_Notify{108};
inline constexpr UIMessage<std::string, int32_t, int32_t> VersionUpdate_StartDownOneFile{109};
// Both values have the same type, so swapping them still compiles.
inline constexpr UIMessage<int64_t, int64_t> VersionUpdate_DowningOneFile{110};
inline constexpr UIMessage<std::string, int32_t, int32_t> VersionUpdate_DownOneFile_Succ{111};
inline constexpr UIMessage<std::string, VersionErrorcode> VersionUpdate_DownOneFile_Error{112};
inline constexpr UIMessage<> VersionUpdate_Succ{113};
inline constexpr UIMessage<> VersionUpdate_ToAppShop{114};
inline constexpr UIMessage<> VersionUpdate_DownloadPatch{115};
inline constexpr UIMessage<engine::SdkUser> SDK_LOGIN_SUCCESS{5087};
inline constexpr UIMessage<engine::SdkError> SDK_LOGIN_FAILED{5088};

}  // namespace UIMsgIDDef
