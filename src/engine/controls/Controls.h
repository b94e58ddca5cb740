#pragma once

// Includes all controls.
#include "engine/controls/Dropdown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
