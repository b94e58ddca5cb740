#pragma once

/// Resets all battle state that the process shares, so that no battle begins with leftovers of the
/// one before. Called where a battle begins, and by tests. A class with such state has a
/// ResetState() of its own, which is called here.
void ResetState();

/// Clears the caches of skill graphs, behaviour trees and curves. Called at the end of a battle, as
/// the files of the next one are loaded before it begins.
void ClearFileCaches();
