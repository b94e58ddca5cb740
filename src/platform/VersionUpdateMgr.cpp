/*
 * Owns the UIVersionConfig and keeps copies of its texts. OnCreate() must run before Start(),
 * which fills the copies; until then the getters return the defaults.
 */
#include "platform/VersionUpdateMgr.h"

#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "platform/UIVersionConfig.h"

// Defined here because destroying the unique_ptr needs the complete UIVersionConfig, which the
// header only declares.
VersionUpdateMgr::VersionUpdateMgr() = default;
VersionUpdateMgr::~VersionUpdateMgr() = default;

void VersionUpdateMgr::OnCreate() {
    m_instance = this;
    m_UIVersionConfig = std::make_unique<UIVersionConfig>();
    m_UIVersionConfig->OnCreate();
}

void VersionUpdateMgr::OnDestory() {
    m_UIVersionConfig.reset();
    m_instance = nullptr;
}

void VersionUpdateMgr::Start() {
    if (!m_UIVersionConfig)
        return LogUtils::LogError("获取客户端版本失败!!!clientVersion={0},client3Version={1}",
                                  m_ClientVersion, m_Client3Version);
    m_ClientVersion = m_UIVersionConfig->GetClientVersion();
    m_Client3Version = m_UIVersionConfig->GetClient3Version();
    LogUtils::Log(engine::Format("启动热更新:clientVersion={0},client3Version={1}", m_ClientVersion,
                                 m_Client3Version),
                  true);
}

std::string VersionUpdateMgr::GetServerResVersion() const {
    // Valid only between OnCreate() and OnDestory(), as the configuration is not checked here.
    return m_UIVersionConfig->GetClient3Version();
}
