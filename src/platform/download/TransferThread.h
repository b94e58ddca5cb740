#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <thread>

#include "engine/framework/WebTransfer.h"

/// One transfer after the other, each on a thread of its own. The owner's thread never waits for
/// the network: a transfer that is told to stop ends at once.
class TransferThread {
  public:
    using Work = std::function<void(engine::WebTransfer&)>;

    ~TransferThread() { Stop(); }

    /// Ends the transfer before it.
    void Start(Work work) {
        Stop();
        m_Transfer = std::make_unique<engine::WebTransfer>();
        m_IsRunning = true;
        m_Thread = std::thread([this, work = std::move(work)] {
            work(*m_Transfer);
            m_IsRunning.store(false, std::memory_order_release);
        });
    }
    /// Without waiting for its end.
    void TellToStop() {
        if (m_Transfer) m_Transfer->Stop();
    }
    void Stop() {
        TellToStop();
        if (m_Thread.joinable()) m_Thread.join();
    }
    /// What the work has written may be read once this is false.
    bool IsRunning() const { return m_IsRunning.load(std::memory_order_acquire); }

  private:
    std::unique_ptr<engine::WebTransfer> m_Transfer;
    std::atomic<bool> m_IsRunning = false;
    std::thread m_Thread;
};
