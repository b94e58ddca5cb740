#pragma once

#include <condition_variable>
#include <cstdint>
#include <mutex>
#include <string>

#include "platform/download/TransferThread.h"

/// A file on a server, read from a position on to its end.
class HttpStream {
  public:
    HttpStream(const std::string& address, engine::WebTransfer::Range range);
    ~HttpStream();

    /// Waits for the server. False when it does not send the file.
    bool Open();
    /// Where the first byte belongs: servers may begin anew with the whole file.
    int64_t Begin() const { return m_Begin; }
    /// Waits until something has come. Empty at the end, and when the connection was cut.
    std::string Read(size_t most);
    const std::string& Reason() const { return m_Reason; }

  private:
    bool Receive(std::string_view bytes);

    std::mutex m_Mutex;
    std::condition_variable m_Changed;
    std::string m_Bytes;  // come and not yet read
    std::string m_Reason;
    int64_t m_Begin;
    bool m_HasBegun = false, m_HasEnded = false, m_IsClosing = false;
    TransferThread m_Thread;
};
