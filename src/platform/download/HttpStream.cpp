#include "platform/download/HttpStream.h"

namespace {

constexpr size_t kMaxBuffered = 1 << 20;  // bytes buffered ahead of the reader

}  // namespace

HttpStream::HttpStream(const std::string& address, engine::WebTransfer::Range range)
    : m_Begin(range.first) {
    m_Thread.Start([this, address, range](engine::WebTransfer& transfer) {
        const auto begin = [this](bool isWhole) {
            const std::lock_guard lock(m_Mutex);
            if (isWhole) m_Begin = 0;
            m_HasBegun = true;
            m_Changed.notify_all();
            return true;
        };
        transfer.Run({.address = address,
                      .range = range,
                      .begin = begin,
                      .receive = [this](std::string_view bytes) { return Receive(bytes); }});
        const std::lock_guard lock(m_Mutex);
        m_Reason = transfer.Reason();
        m_HasEnded = true;
        m_Changed.notify_all();
    });
}

HttpStream::~HttpStream() {
    {
        const std::lock_guard lock(m_Mutex);
        m_IsClosing = true;
        m_Changed.notify_all();
    }
    m_Thread.Stop();
}

bool HttpStream::Receive(std::string_view bytes) {
    std::unique_lock lock(m_Mutex);
    m_Changed.wait(lock, [this] { return m_IsClosing || m_Bytes.size() < kMaxBuffered; });
    m_Bytes += bytes;
    m_Changed.notify_all();
    return !m_IsClosing;
}

bool HttpStream::Open() {
    std::unique_lock lock(m_Mutex);
    m_Changed.wait(lock, [this] { return m_HasBegun || m_HasEnded; });
    return m_HasBegun;
}

std::string HttpStream::Read(size_t maxBytes) {
    std::unique_lock lock(m_Mutex);
    m_Changed.wait(lock, [this] { return m_HasEnded || !m_Bytes.empty(); });
    std::string bytes = m_Bytes.substr(0, maxBytes);
    m_Bytes.erase(0, bytes.size());
    m_Changed.notify_all();
    return bytes;
}
