/*
 * Gives a fixed number to each choice the player can make in the settings. The enumerations don't
 * share a convention: some start at 0 and others at 1, and the number for OPEN differs between
 * them, so convert a raw number only with its own type.
 */
#pragma once

#include <cstdint>

#include "battle/ai/AITypes.h"  // CureTargetPriority

// Values of the player's settings. The numbers are stored on the device and on the server, so they
// must not change.

enum class SkillSelectTargeteSettings : int32_t {
    SKILL_SELECT_AUTO = 0,
    SKILL_SELECT_ATTACK = 1,
    SKILL_SELECT_LOCK = 2
};
enum class GameQualitySettings : int32_t {
    LOWST_QUALITY = 0,
    LOW_QUALITY = 1,
    MIDDLE_QUALITY = 2,
    HIGHT_QUALITY = 3
};
// Starts at 1, so a zero value matches no entry. The first three run from high to low; the replay
// height comes last and breaks that order.
enum class CameraPositionSettings : int32_t {
    HEIGH = 1,
    MIDDLE = 2,
    LOW = 3,
    MAX_REPLAY_HEIGH = 4
};
enum class AutoDispatchArmSetting : int32_t { OPEN = 0, CLOSE = 1 };
enum class MoveCameraSettings : int32_t { ROCKER = 0, SLIDE = 1 };
enum class ScreenPeopleSettings : int32_t { LOW = 0, MIDDLE = 1, HIGH = 2 };
// Here OPEN is 1, whereas in the other on/off settings it is 0.
enum class ScreenShakeSettings : int32_t { OPEN = 1, CLOSE = 2 };
enum class ConstructViewType : int32_t { Mini = 0, Normal = 1 };
enum class FrameRateTypeSetting : int32_t { THIRTY = 0, SIXTY = 1 };
enum class JoystickPosSettings : int32_t { CENTER = 1, INPUT = 2 };
enum class FullScreenSetting : int32_t { OPEN = 0, CLOSE = 1 };
enum class EquipISSellSettings : int32_t { OPEN = 0, CLOSE = 1 };
enum class EquipSellSettings : int32_t {
    EquipSellGREEN = 0,
    EquipSellGBULE = 1,
    EquipSellPOUPLE = 2
};
// Max is one past the last choice, as in the three enumerations that follow, and has to move when
// a choice is added.
enum class LRBattleUISideType : int32_t { LeftSide = 0, RightSide = 1, Max = 2 };
enum class ReleaseSkillType : int32_t { DragAndClick = 0, Wheel = 1, Drag = 2, Max = 3 };
enum class HpDisplyType : int32_t { AllTheTime = 0, BeingAttacked = 1, Max = 2 };
enum class BattleHideType : int32_t { HideIn10s = 0, HideByTag = 1, Max = 2 };
enum class SystemSwitchType : int32_t {
    COPPERSWITCH = 0,
    FOODSWITCH = 1,
    ATKDEFENCE = 2,
    BUILDSWITCH = 3
};
enum class SystemSettingCommonFlagType : int32_t { SYSTEMSETTING_COMMONFLAGTYPE_RANK_EDGE = 0 };
enum class CureWay : int32_t { Cure_MoreActor = 0, Cure_ForceOneActor = 1 };
