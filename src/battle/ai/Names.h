#pragma once

// Classes of what units think with.
