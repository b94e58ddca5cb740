#pragma once

/// Sets back whatever the whole process shares in a battle, so that no battle begins with what the
/// one before it left. Called where a battle begins, and by tests. A class with such a value has a
/// ResetState() of its own, which is called here.
void ResetState();
