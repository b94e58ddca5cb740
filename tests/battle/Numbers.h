#pragma once

class TableFiles;

/// Gives the units and skills that tests use fixed numbers, as those of the game change with its
/// balance. A test that relies on another number sets it as well, with TableFiles::Edit().
void SetNumbers(TableFiles& rows);
