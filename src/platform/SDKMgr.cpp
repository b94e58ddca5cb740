#include "platform/SDKMgr.h"

#include "engine/device/LoginSdk.h"
#include "foundation/LogUtils.h"

using engine::LoginSdk;

namespace {

/// The channel wants to know more than the game has to tell.
engine::SdkRole Describe(const SDKMgr::Role& role) {
    engine::SdkRole record;
    record.serverName = role.serverName;
    record.serverID = role.serverID;
    record.gameRoleName = role.roleName;
    record.gameRoleID = role.roleID;
    record.gameRoleBalance = "0";
    record.vipLevel = "1";
    record.gameRoleLevel = role.roleLv;
    record.partyName = "Default";
    record.roleCreateTime = role.roleCreateTime;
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
    if (!LoginSdk::HasOwnExitDialog()) LogUtils::Log("SDK 需要调用自己的登出界面退出", true);
    LoginSdk::Exit();
}

void SDKMgr::createRole(const Role& role) {
    LogUtils::Log("SDK createRole", true);
    LoginSdk::ReportRole(LoginSdk::RoleReport::Created, Describe(role));
}

void SDKMgr::enterGame(const Role& role) {
    LogUtils::Log("SDK enterGame", true);
    LoginSdk::ReportRole(LoginSdk::RoleReport::Entered, Describe(role));
}

void SDKMgr::updateRole(const Role& role) {
    LogUtils::Log("SDK updateRole", true);
    LoginSdk::ReportRole(LoginSdk::RoleReport::Updated, Describe(role));
}
