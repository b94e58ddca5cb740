/*
 * Forwards calls of the game to LoginSdk and writes a log line for each. The three role reports
 * and pay() also send a description of the player, which DescribePlayer() builds anew from
 * UIMainContext each time. The context must therefore be up to date before these calls, or the
 * channel receives old or default values.
 */
#include "platform/SDKMgr.h"

#include "engine/device/LoginSdk.h"
#include "foundation/LogUtils.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"

using engine::LoginSdk;

namespace {

/// Fields for which the game has no data get placeholder values.
engine::SdkRole DescribePlayer() {
    // Returned by value, so later changes of UIMainContext do not affect a report that is already
    // built.
    engine::SdkRole record;
    // Without a selected server, the name and ID keep the defaults of SdkRole.
    if (const auto& server = UIMainContext::serverNodeInfo) {
        record.serverName = server->ServersName_EN;
        record.serverID = std::to_string(server->ServersID);
    }
    record.gameRoleName = UIMainContext::NickName;
    record.gameRoleID = UIMainContext::playerUID;
    record.gameRoleBalance = "0";
    record.vipLevel = "1";
    record.gameRoleLevel = std::to_string(UIMainContext::playerLevel);
    record.partyName = "Default";
    record.roleCreateTime = std::to_string(UIMainContext::createRoleTime);
    record.profession = "法师";
    record.gameRoleGender = "男";
    record.gameRolePower = "38";
    record.partyId = "1100";
    record.professionId = "11";
    record.partyRoleId = "1";
    record.partyRoleName = "帮主";
    record.friendlist = "无";
    return record;
}

}  // namespace

void SDKMgr::init() {
    LogUtils::Log("SDK init", true);
    LoginSdk::Initialise();
}

void SDKMgr::onLogin() {
    LogUtils::Log("SDK onLogin", true);
    LoginSdk::Login();
}

void SDKMgr::onLogout() {
    LogUtils::Log("SDK onLogout", true);
    LoginSdk::Logout();
}

void SDKMgr::exit() {
    LogUtils::Log("SDK exit", true);
    // This only adds a log line; Exit() is called in both cases.
    if (!LoginSdk::HasOwnExitDialog()) LogUtils::Log("SDK 需要调用自己的登出界面退出", true);
    LoginSdk::Exit();
}

void SDKMgr::createRole() {
    LogUtils::Log("SDK createRole", true);
    // Differs from enterGame() and updateRole() only in the kind of report.
    LoginSdk::ReportRole(LoginSdk::RoleReport::Created, DescribePlayer());
}

void SDKMgr::enterGame() {
    LogUtils::Log("SDK enterGame", true);
    LoginSdk::ReportRole(LoginSdk::RoleReport::Entered, DescribePlayer());
}

void SDKMgr::updateRole() {
    LogUtils::Log("SDK updateRole", true);
    LoginSdk::ReportRole(LoginSdk::RoleReport::Updated, DescribePlayer());
}

void SDKMgr::pay(const engine::SdkOrder& order) {
    LogUtils::Log("SDK pay", true);
    LoginSdk::Pay(order, DescribePlayer());
}
