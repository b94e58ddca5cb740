#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine_core/Callback.h"

class ClientSocket;

enum class DravelServerState : int32_t { StateInit = 0, StateConnected = 1, StateClosed = 2 };

/// A link to a server, again and again: connects within a time, hands on what comes, and says once
/// that the link has ended. Everything is told from within Update(), where the one who is told may
/// close the link or open another.
class DravelServerHandler {
  public:
    using DravelSocketEventDelegate = engine::Callback<void()>;
    using DravelSocketErrorHandleDelegate = engine::Callback<void(int32_t iErrorCode)>;
    /// The packet is gone when the call returns.
    using UnpackDelegate = engine::Callback<void(std::string_view packet)>;

    DravelServerHandler();
    ~DravelServerHandler();

    void Connect(const std::string& sServerName, int iPort,
                 DravelSocketEventDelegate connectedDelegate,
                 DravelSocketErrorHandleDelegate errorHandleDelegate,
                 UnpackDelegate parseDataBuffDelegate, float iConnectTimeout = 5);
    void Update();
    /// Without a link the packet is lost.
    void Send(std::string_view packet);
    /// Nothing more is told.
    void Close();

    bool IsConnected() const { return m_iServerState == DravelServerState::StateConnected; }

  private:
    void Fail(int32_t iErrorCode);

    std::shared_ptr<ClientSocket> m_stMySocket;  // none when closed
    DravelServerState m_iServerState = DravelServerState::StateClosed;
    DravelSocketEventDelegate m_fConnectedSuccessDelegate;
    DravelSocketErrorHandleDelegate m_fErrorHandleDelegate;
    UnpackDelegate m_fParseDataBuffDelegate;
    double m_lConnectingStartTime = 0;
    float m_iConnectTimeout = 5;  // seconds
};
