#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine_core/Callback.h"

class ClientSocket;

enum class DravelServerState : int32_t { StateInit = 0, StateConnected = 1, StateClosed = 2 };

/// A reusable connection to a server: connects with a timeout, passes on received packets, and
/// reports once when the connection ends. All callbacks run inside Update(); they may close the
/// connection or open another.
class DravelServerHandler {
  public:
    using DravelSocketEventDelegate = engine::Callback<void()>;
    using DravelSocketErrorHandleDelegate = engine::Callback<void(int32_t iErrorCode)>;
    /// The packet is valid only during the call.
    using UnpackDelegate = engine::Callback<void(std::string_view packet)>;

    DravelServerHandler();
    ~DravelServerHandler();

    void Connect(const std::string& sServerName, int iPort,
                 DravelSocketEventDelegate connectedDelegate,
                 DravelSocketErrorHandleDelegate errorHandleDelegate,
                 UnpackDelegate parseDataBuffDelegate, float iConnectTimeout = 5);
    void Update();
    /// The packet is lost when there is no connection, or while the host name is being resolved.
    /// After that, sending before the connection is established ends it with an error.
    void Send(std::string_view packet);
    /// No callbacks run after this.
    void Close();

    /// True until the connection is established or has failed.
    bool IsConnecting() const { return m_iServerState == DravelServerState::StateInit; }
    bool IsConnected() const { return m_iServerState == DravelServerState::StateConnected; }

  private:
    void Fail(int32_t iErrorCode);

    std::shared_ptr<ClientSocket> m_stMySocket;  // null when closed
    DravelServerState m_iServerState = DravelServerState::StateClosed;
    DravelSocketEventDelegate m_fConnectedSuccessDelegate;
    DravelSocketErrorHandleDelegate m_fErrorHandleDelegate;
    UnpackDelegate m_fParseDataBuffDelegate;
    double m_lConnectingStartTime = 0;
    float m_iConnectTimeout = 5;  // seconds after the host name is resolved
};
