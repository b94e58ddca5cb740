#pragma once

#include <string>

#include "net_messages/Codec.h"

/// A file, one per player and server, with data that must reach the server even if the connection
/// breaks or the client is killed. Writes are atomic: a kill leaves either the old or the new
/// content.
class PlayerFile {
  public:
    /// Switches to the file of the player who has logged in. False when the file must not be read:
    /// the player is the same as before, but the last write failed, so the file is out of date.
    bool SwitchToPlayer(const char* name);
    std::string Read() const;
    /// Deletes the file when `bytes` is empty, which works even on a full disk.
    void Write(const std::string& bytes);

  private:
    std::string m_Path;
    bool m_IsWritten = true;
};

/// A record that is stored in a PlayerFile with its name. Call Save() after changing its fields.
template <class Record>
class SavedRecord : public Record {
  public:
    /// Called after each login. Reads the file again, as another client on this machine may have
    /// written it meanwhile.
    void Open() {
        if (m_File.SwitchToPlayer(Record::Info.name))
            proto::Decode(m_File.Read(), static_cast<Record&>(*this));
    }
    void Save() {
        std::string bytes;
        proto::Encode(static_cast<const Record&>(*this), bytes);
        m_File.Write(bytes);
    }

  private:
    PlayerFile m_File;
};
