#pragma once

// Classes of skills, damage and buffs.
