/*
 * Reads the version of the build and derives the shorter and longer texts from it.
 */
#include "platform/UIVersionConfig.h"

#include "engine/framework/GameVersion.h"
#include "platform/VersionUpdateMgr.h"

void UIVersionConfig::OnCreate() {
    m_ClientVersion = engine::GameVersion::text;
}

std::string UIVersionConfig::GetClient3Version() const {
    // Cuts at the last dot; without one, the whole text is returned.
    return m_ClientVersion.substr(0, m_ClientVersion.rfind('.'));
}

std::string UIVersionConfig::Get_3Version_1Res() const {
    // Before VersionUpdateMgr exists, "1" stands in.
    const VersionUpdateMgr* versions = VersionUpdateMgr::Instance();
    return GetClient3Version() + "." + (versions ? versions->GetServerResVersion() : "1");
}
