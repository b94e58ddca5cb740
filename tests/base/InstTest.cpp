/*
 * Checks that a handle remembers the id its actor had when the handle was made: made with id 7, it
 * stays invalid when the same object is given id 9.
 */
#include "base/Inst.h"

#include <gtest/gtest.h>

namespace MOBA {
namespace {

TEST(InstHandle, BecomesInvalidWhenItsActorIsReused) {
    Inst actor;
    actor.mInsId = 7;
    InstHandle handle(&actor);
    EXPECT_TRUE(handle.IsVaild());
    actor.mInsId = 0;
    EXPECT_FALSE(handle.IsVaild());
    actor.mInsId = 9;
    EXPECT_FALSE(handle.IsVaild());

    InstHandle next(&actor);
    EXPECT_NE(handle, next);
    EXPECT_EQ(next, InstHandle(&actor));
    next.SetInVaild();
    EXPECT_FALSE(next.IsVaild());
    // An invalidated handle equals one that never had an actor.
    EXPECT_EQ(next, InstHandle<Inst>());
}

}  // namespace
}  // namespace MOBA
