#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"

/// The part of the client's root component that libraries below app/ use: returning to the login
/// screen, the time spent in the background, and developer access. The rest is in app/ClientRoot.h.
class LogicCoreBehavior : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// When the developer panels are available.
    enum class GmMode : int32_t {
        OFF = 0,
        ON = 1,
        PHONE_OFF = 2,   // on desktops only
        RELEASE_OFF = 3  // in development builds only
    };

    static inline engine::Ref<LogicCoreBehavior> instance;

    /// Discards the login and all data that came with it, and loads the login scene.
    virtual void DoBackToLogin() = 0;
    void ReBackSceneToLogin();
    /// Offers to restart the client or to return to the login scene.
    virtual void ShowErrClientVersion(std::string message) = 0;

    // Real time, in seconds.
    /// When the application last went into the background; 0 if it never did.
    double GetApplicationPauseTime() const { return m_ApplicationPauseTime; }
    /// How long it was in the background the last time.
    double GetApplicationLastPauseTime() const { return m_ApplicationLastPauseTime; }
    /// How long the player has been away, or was away if they have only just returned; 0 when they
    /// have been back for a while.
    double GetTimeAway() const;

    int GetFps() const;
    bool IsOpenGM() const { return IsOpen(m_GmMode); }
    bool IsHallOpenGM() const { return IsOpen(m_HallGmMode); }

  protected:
    static bool IsOpen(GmMode mode);

    GmMode m_GmMode = GmMode::OFF;
    GmMode m_HallGmMode = GmMode::OFF;
    double m_ApplicationPauseTime = 0;
    double m_ApplicationLastPauseTime = 0;
    double m_ApplicationBackTime = 0;  // when the player last returned
};
const engine::EnumNames& NamesOf(LogicCoreBehavior::GmMode);
