#include "platform/VersionUpdateMgr.h"

#include "ui/lobby/UIVersionConfig.h"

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

std::string VersionUpdateMgr::GetServerResVersion() const {
    return m_UIVersionConfig->GetClient3Version();
}
