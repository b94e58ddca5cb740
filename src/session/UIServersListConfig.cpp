/*
 * Turns the XML server list into shared, read-only server entries and looks them up by id or
 * position. Reading goes from the file's bytes through the root node to one entry per server, then
 * applies the address overrides and finally the filter for review servers. A bad address or number
 * does not stop the reading; only a missing file or root node does.
 */
#include "session/UIServersListConfig.h"

#include <algorithm>
#include <memory>
#include <pugixml.hpp>

#include "codec/Language.h"
#include "codec/ResourceMgrExport.h"
#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"
#include "foundation/XmlUtils.h"
#include "session/BuildFlags.h"

namespace {

using Server = ServerNodeInfo;

/// 0 if the text is not a number.
int Number(const pugi::xml_node& server, const char* name) {
    return engine::ParseInt(server.child_value(name)).value_or(0);
}

/// Removes the line breaks that some editors add around texts.
std::string TextOf(const pugi::xml_node& element) {
    return std::string(engine::Trim(element.child_value()));
}

void ReadAddress(std::string_view text, Server& info) {
    // A malformed address is logged and skipped, so the server keeps its other addresses.
    if (auto address = UIServersListConfig::ParseAddress(text))
        info.IpAddr.push_back(std::move(*address));
    else
        LogUtils::LogError("ReadServersXmlServersIPerror:{0}", text);
}

Server ReadServer(const pugi::xml_node& server) {
    Server info;
    info.ZoneID = Number(server, "ZoneID");
    info.ServersID = Number(server, "ServersID");
    info.Status = Number(server, "Status");
    info.bRecommend = Number(server, "Recommend") > 0;
    info.IsGov = Number(server, "IsGov") > 0;
    info.ServersName_SCN = TextOf(server.child("ServersName_SCN"));
    info.ServersName_EN = TextOf(server.child("ServersName_EN"));
    info.ServersName_FCN = TextOf(server.child("ServersName_FCN"));
    for (const pugi::xml_node& address : server.children("ServersIP"))
        ReadAddress(TextOf(address), info);
    if (info.IpAddr.empty())
        LogUtils::LogError("{0}: server {1} has no address", UIServersListConfig::ServerListPath,
                           info.ServersID);
    return info;
}

}  // namespace

const std::string& Server::ServersName() const {
    return codec::InLanguage(ServersName_SCN, ServersName_FCN, ServersName_EN);
}

std::optional<ServerIPPort> UIServersListConfig::ParseAddress(std::string_view text) {
    const size_t colon = text.rfind(':');
    const auto port = engine::ParseInt(text.substr(colon == text.npos ? text.size() : colon + 1));
    if (!port || *port <= 0 || *port > 0xffff) return std::nullopt;
    return ServerIPPort{std::string(text.substr(0, colon)), *port};
}

bool UIServersListConfig::ReadServersXml() {
    // Cleared before anything can fail, so after a failed read the list is empty rather than
    // outdated.
    m_ServersList.clear();
    const auto bytes = ResourceMgrExport::Instance().GetResBytes(ServerListPath);
    if (!bytes || bytes->empty()) {
        LogUtils::LogError("Check Read ServerList bytes is invalid !!!");
        return false;
    }
    pugi::xml_document document;
    const pugi::xml_node root =
        XmlUtils::Load(*bytes, document) ? document.child("SeversList") : pugi::xml_node();
    if (!root) {
        LogUtils::LogError("ReadServersXml::LoadXml.xml not SeversList node");
        return false;
    }
    size_t serverIndex = 0;
    for (const pugi::xml_node& server : root.children("Servers")) {
        Server info = ReadServer(server);
        // The index advances for each server in the file, including those filtered out below. With
        // two overrides and four servers, the first server gets entry 0 and the other three get
        // entry 1.
        if (!AddressOverrides.empty())
            info.IpAddr = {AddressOverrides[std::min(serverIndex++, AddressOverrides.size() - 1)]};
        // With bGov set only review servers pass; without it all servers do.
        if (info.IsGov || !BuildFlags::bGov)
            m_ServersList.push_back(std::make_shared<Server>(std::move(info)));
    }
    if (m_ServersList.empty()) LogUtils::LogError("{0} contains no server", ServerListPath);
    // An empty list is logged but still counts as read.
    return true;
}

ServerNode UIServersListConfig::GetGetServersByServersID(int serversID) const {
    // If an id occurs twice, the first server in file order is returned.
    for (const ServerNode& server : m_ServersList)
        if (server->ServersID == serversID) return server;
    return nullptr;
}

ServerNode UIServersListConfig::GetGetServersByIndex(int index) const {
    // A negative index wraps to a huge value and gives null.
    const auto serverIndex = static_cast<size_t>(index);
    return serverIndex < m_ServersList.size() ? m_ServersList[serverIndex] : nullptr;
}
