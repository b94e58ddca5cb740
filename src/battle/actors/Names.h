#pragma once

// Classes of units, teams and legions.
