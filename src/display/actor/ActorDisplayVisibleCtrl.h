#pragma once

// Ready for use: nothing in the game needs it yet.

#include "display/Names.h"
#include "display/actor/ActorDisplayTypes.h"

/// Decides, part by part, what is seen of a unit, and shows or hides it where that has changed.
class ActorDisplayVisibleCtrl {
  public:
    struct Sight {
        bool bCameraVisable = false;
        bool bLogicVisble = false;    // the battle lets the viewer see it
        bool bStealthVisble = false;  // it hides itself
    };

    /// Nothing happens for a unit that waits in its pool.
    static void Update(ActorDisplay& actorDisplay, ActorDisplayCompentType kind,
                       const Sight& sight);
};
