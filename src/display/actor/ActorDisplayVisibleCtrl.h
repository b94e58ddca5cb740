#pragma once

// Not used by the game yet.

#include "display/Fwd.h"
#include "display/actor/ActorDisplayTypes.h"

/// Decides which parts of a unit are visible, and shows or hides those that changed.
class ActorDisplayVisibleCtrl {
  public:
    struct Visibility {
        bool bCameraVisable = false;
        bool bLogicVisble = false;    // the battle lets the player see it
        bool bStealthVisble = false;  // stealth hides it from the player
    };

    /// Does nothing while the display is in its pool.
    static void Update(ActorDisplay& actorDisplay, ActorDisplayCompentType kind,
                       const Visibility& visibility);
};
