/*
 * Turns a folder into a version that clients can download. Publish walks the folder through the
 * private Put, which packs each file, hands it to the file server and records it in the list. The
 * list is then stored under a name made from its checksum, and version.json, which carries that
 * checksum, comes last, so that it never announces something not yet served.
 */
#include "version-server/VersionServer.h"

#include <utility>

#include "engine/framework/GameVersion.h"
#include "engine/framework/ResourceUpdater.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/Json.h"

using engine::Packing;
using engine::ResourceUpdater;

// The file server already answers while Publish runs; files not yet put give status 404.
VersionServer::VersionServer(Options options, int port)
    : m_Options(std::move(options)), m_Files(port) {
    Publish();
}

std::string VersionServer::Address() const {
    return "http://127.0.0.1:" + std::to_string(m_Files.Port());
}

void VersionServer::Publish() {
    engine::VersionList versions;
    Put("", versions);
    const std::string list = versions.Write(), packed = Packing::Pack(list);
    m_Files.Put(ResourceUpdater::NameOfList(Packing::Crc(packed)), packed);

    const engine::Json notice{{"biaoti", "更新公告"},
                              {"neirong", engine::Format("本次更新共有 {0} 个文件。祝你游戏愉快！",
                                                         versions.files.size())}};
    m_Files.Put("notice.json", engine::JsonText(notice));

    // The resource version is the checksum of the unpacked list, so publishing an identical list
    // again keeps the same version.
    const engine::Json version{{"ForceUpdateGame", m_Options.isForced},
                               {"LatestGameVersion", engine::GameVersion::text},
                               {"InternalGameVersion", engine::GameVersion::internal},
                               {"InternalResourceVersion", Packing::Crc(list)},
                               {"UpdatePrefixUri", Address()},
                               {"VersionListLength", list.size()},
                               {"VersionListHashCode", Packing::Crc(list)},
                               {"VersionListCompressedLength", packed.size()},
                               {"VersionListCompressedHashCode", Packing::Crc(packed)},
                               {"Gov", m_Options.isReview ? 1 : 0},
                               {"GonggaoUri", Address() + "/notice.json"}};
    m_Files.Put("Linux/version.json", engine::JsonText(version));
}

// Calls itself for each subfolder. With the folder "/data" and the path "Assets/", a file "a.bin"
// is read from "/data/Assets/a.bin" and listed as "Assets/a.bin".
void VersionServer::Put(const std::string& path, engine::VersionList& versions) {
    const std::string folder = m_Options.folder + "/" + path;
    for (const std::string& name : engine::Files::List(folder)) {
        const auto bytes = engine::Files::Read(folder + name);
        // Files that cannot be read or are not allowed are neither listed nor served.
        if (!bytes || !engine::VersionList::IsAllowed(path + name)) continue;
        std::string packed = Packing::Pack(*bytes);
        // The hash is that of the unpacked bytes. The entry must be complete before NameOf uses
        // it, and the packed size is taken before `packed` is moved away.
        versions.files.push_back({path + name, Packing::Sha256(*bytes),
                                  static_cast<int64_t>(bytes->size()),
                                  static_cast<int64_t>(packed.size())});
        m_Files.Put(ResourceUpdater::NameOf(versions.files.back()), std::move(packed));
    }
    for (const std::string& name : engine::Files::ListFolders(folder))
        Put(path + name + "/", versions);
}
