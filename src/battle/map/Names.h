#pragma once

// Classes of the ground and what is born on it.
