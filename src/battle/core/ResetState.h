#pragma once

/// Sets back whatever the whole process shares in a battle, so that no battle begins with what the
/// one before it left. Called where a battle begins, and by tests. A class with such a value has a
/// ResetState() of its own, which is called here.
void ResetState();

/// Forgets the graphs, minds and curves that were read for a battle. Called where it ends: those of
/// the next one are loaded before it begins.
void ForgetFiles();
