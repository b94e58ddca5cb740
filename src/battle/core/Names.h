#pragma once

// Classes of the frame, the orders and the facades.
