#pragma once

#include <condition_variable>
#include <cstdint>
#include <mutex>
#include <string>

#include "platform/download/TransferThread.h"

/// Reads a file on a server from a given position to its end.
class HttpStream {
  public:
    HttpStream(const std::string& address, engine::WebTransfer::Range range);
    ~HttpStream();

    /// Waits for the server. False when the server does not send the file.
    bool Open();
    /// The position of the first byte: 0 if the server sends the whole file instead of the
    /// requested part.
    int64_t Begin() const { return m_Begin; }
    /// Waits for data. Empty at the end of the file or when the connection is lost.
    std::string Read(size_t maxBytes);
    const std::string& Reason() const { return m_Reason; }

  private:
    bool Receive(std::string_view bytes);

    std::mutex m_Mutex;
    std::condition_variable m_Changed;
    std::string m_Bytes;  // received but not read yet
    std::string m_Reason;
    int64_t m_Begin;
    bool m_HasBegun = false, m_HasEnded = false, m_IsClosing = false;
    TransferThread m_Thread;
};
