/*
 * Works out which file belongs to the current player and server, reads and writes it, and
 * remembers whether the last write succeeded.
 */
#include "player/SavedRecord.h"

#include <utility>

#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"

bool PlayerFile::SwitchToPlayer(const char* name) {
    const auto& server = UIMainContext::serverNodeInfo;
    std::string path =
        engine::Format("{0}/config/{1}/{2}.{3}", engine::Files::PersistentFolder(),
                       UIMainContext::playerID, name, server ? server->ServersID : 0);
    // A new path drops the failure of the previous file. With the same path, a failed write keeps
    // this false until a later Write() succeeds, so SavedRecord::Open() keeps the newer data in
    // memory.
    if (std::exchange(m_Path, path) != path) m_IsWritten = true;
    return m_IsWritten;
}

std::string PlayerFile::Read() const {
    engine::Files::DeleteTempFiles(m_Path);
    // A file without readable content counts as empty.
    return engine::Files::Read(m_Path).value_or("");
}

void PlayerFile::Write(const std::string& bytes) {
    m_IsWritten =
        bytes.empty() ? engine::Files::Delete(m_Path) : engine::Files::Write(m_Path, bytes);
    if (!m_IsWritten) LogUtils::LogError("{0} cannot be written", m_Path);
}
