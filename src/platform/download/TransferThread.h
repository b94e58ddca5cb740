#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <thread>

#include "engine/framework/WebTransfer.h"

/// Runs one transfer at a time, each on its own thread. Stop() does not wait for the network: a
/// transfer ends as soon as it is told to stop.
class TransferThread {
  public:
    using Work = std::function<void(engine::WebTransfer&)>;

    ~TransferThread() { Stop(); }

    /// Stops the previous transfer first.
    void Start(Work work) {
        Stop();
        m_Transfer = std::make_unique<engine::WebTransfer>();
        m_IsRunning = true;
        m_Thread = std::thread([this, work = std::move(work)] {
            work(*m_Transfer);
            m_IsRunning.store(false, std::memory_order_release);
        });
    }
    /// Tells the transfer to stop, without waiting for its end.
    void RequestStop() {
        if (m_Transfer) m_Transfer->Stop();
    }
    void Stop() {
        RequestStop();
        if (m_Thread.joinable()) m_Thread.join();
    }
    /// Once this is false, the results of the work can be read.
    bool IsRunning() const { return m_IsRunning.load(std::memory_order_acquire); }

  private:
    std::unique_ptr<engine::WebTransfer> m_Transfer;
    std::atomic<bool> m_IsRunning = false;
    std::thread m_Thread;
};
