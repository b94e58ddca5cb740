#pragma once

#include <string>

#include "net_messages/Codec.h"

/// What the server has to hear from a player even when the link breaks or the client is killed, in
/// a file of his own. A kill at any moment leaves what was kept before, or what is kept now.
class KeptFile {
  public:
    /// Turns to the file of the player who has logged in. False when it is not to be read: he was
    /// here before, and what he has kept last found no room in it.
    bool Turn(const char* name);
    std::string Read() const;
    /// Nothing to keep needs no file, and no room on the disk.
    void Write(const std::string& bytes);

  private:
    std::string m_Path;
    bool m_IsWritten = true;
};

template <class Record>
class Kept : public Record {
  public:
    /// After each login. He may have played in another window meanwhile, which has kept something.
    void Open() {
        if (m_File.Turn(Record::Info.name))
            proto::Decode(m_File.Read(), static_cast<Record&>(*this));
    }
    void Save() {
        std::string bytes;
        proto::Encode(static_cast<const Record&>(*this), bytes);
        m_File.Write(bytes);
    }

  private:
    KeptFile m_File;
};
