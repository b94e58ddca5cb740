#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"

/// What everybody may ask of the root of the client: the way back to the login screen, how long the
/// player was away, and what developers may see. The rest of the root is app/ClientRoot.h.
class LogicCoreBehavior : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    /// Who may open the developers' panels.
    enum class GmMode : int32_t {
        OFF = 0,
        ON = 1,
        PHONE_OFF = 2,   // everybody but players on phones
        RELEASE_OFF = 3  // everybody but players of released builds
    };

    static inline engine::Ref<LogicCoreBehavior> instance;

    /// Forgets the login and everything that came with it, and shows the login scene.
    virtual void DoBackToLogin() = 0;
    void ReBackSceneToLogin();
    /// Offers to restart, or to go back to the login scene.
    virtual void ShowErrClientVersion(std::string message) = 0;

    // Real time, in seconds.
    /// When the player last left the application; 0 before that.
    double GetApplicationPauseTime() const { return m_ApplicationPauseTime; }
    /// How long it was left the last time.
    double GetApplicationLastPauseTime() const { return m_ApplicationLastPauseTime; }
    /// How long the player has been away, or was until a moment ago; 0 when he has been here for
    /// a while.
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
    double m_ApplicationBackTime = 0;  // when he last came back
};
const engine::EnumNames& NamesOf(LogicCoreBehavior::GmMode);
