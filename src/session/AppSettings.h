#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine_core/Callback.h"
#include "session/SettingTypes.h"

namespace proto {
struct GameSettings;
}

/// The player's settings. All fields are public, and changes are not stored until they are saved.
///
/// Device settings are kept in the device's key-value store. Account settings are stored by the
/// server, which sends them at login; SendServerSetting() sends changes back.
class AppSettings {
  public:
    // --- the device ---
    static inline SkillSelectTargeteSettings skillSelectTarget =
        SkillSelectTargeteSettings::SKILL_SELECT_ATTACK;
    static inline GameQualitySettings gameQuality = GameQualitySettings::HIGHT_QUALITY;
    static inline GameQualitySettings defaultGameQuality = GameQualitySettings::MIDDLE_QUALITY;
    static inline CameraPositionSettings cameraPosition = CameraPositionSettings::LOW;
    static inline CameraPositionSettings cameraPositionBkp = CameraPositionSettings::LOW;
    static inline AutoDispatchArmSetting autoDispatchArm = AutoDispatchArmSetting::OPEN;
    static inline MoveCameraSettings moveCamera = MoveCameraSettings::SLIDE;
    static inline ScreenPeopleSettings screenPeople = ScreenPeopleSettings::MIDDLE;
    static inline ScreenShakeSettings screenShake = ScreenShakeSettings::OPEN;
    static inline ConstructViewType ConstructViewTypeSetting = ConstructViewType::Normal;
    static inline FrameRateTypeSetting frameRateType = FrameRateTypeSetting::THIRTY;
    static inline JoystickPosSettings joystickPos = JoystickPosSettings::CENTER;
    // Character codes of the keys that move the hero.
    static inline int upSettings = 'w';
    static inline int downSettings = 's';
    static inline int leftSettings = 'a';
    static inline int rightSettings = 'd';
    static inline FullScreenSetting fullScreen = FullScreenSetting::OPEN;
    static inline int screenSize = 0;  // index into the resolutions of PlatformMgr
    static inline EquipISSellSettings equipISSell = EquipISSellSettings::OPEN;
    static inline EquipSellSettings equipSell = EquipSellSettings::EquipSellGREEN;
    static inline bool aiHeroAutoCastSkill = true;
    /// If false, SaveSettings() does not store the sound settings.
    static inline bool autoSaveAudio = true;

    /// Sets defaults on the first run. Sound settings take effect immediately.
    static void LoadSettings();
    static void SaveSettings();
    /// The quality that this device can display smoothly.
    static GameQualitySettings SuggestGameQualitySetting();

    /// Saves and restores the camera preset around the tutorial battle, which may change it.
    static void SetUserConfigBkp();
    static void RecoveryUserConfig();

    // --- height of the battle camera, in metres ---
    static constexpr float MIN_CAMERA_POS = 40;
    static constexpr float MAX_CAMERA_POS = 80;
    static constexpr float MAX_AUDIENCE_CAMERA_POS = 100;
    static constexpr float DEFAULT_CAMERA_POS = 50;
    static inline float m_CameraPos = DEFAULT_CAMERA_POS;  // stored, but no camera uses it yet
    static constexpr float GetDefaultCameraPos() { return DEFAULT_CAMERA_POS; }
    static void SetCameraPos(float pos, bool bWrite);
    /// Set by the battle camera while it exists.
    static inline engine::Callback<void()> UpdateBattleCamera;

    // --- account: battle screen ---
    static inline LRBattleUISideType m_LRBattleUISideType = LRBattleUISideType::LeftSide;
    static inline LRBattleUISideType m_BottomLRBattleUISideType = LRBattleUISideType::LeftSide;
    static inline int m_TeamGroupSideValue = 50;
    static inline int m_BuildingSideValue = 50;
    static constexpr float DEFAULT_BATTLE_BOTTOM_UI_SCALE = 0.95f;
    static constexpr float MinBattleBottomUISacle = 0.7f;
    static inline float m_BattleBottomUIScale = DEFAULT_BATTLE_BOTTOM_UI_SCALE;
    static inline HpDisplyType m_HpDisplyType = HpDisplyType::AllTheTime;
    static inline BattleHideType m_BattleHideType = BattleHideType::HideByTag;
    static inline bool m_ConstractionNameShow = true;
    static inline bool m_KillShock = false;

    // --- account: moving the camera, selecting units, casting skills ---
    static inline MoveCameraSettings m_MoveCameraSettingType = MoveCameraSettings::SLIDE;
    static inline int m_MoveCameraSensitivity = 50;    // 0 to 100
    static inline int m_SkillOpCameraSensitivity = 0;  // 0 to 100
    static constexpr float m_MinSkillOpCameraSensitive = 0.5f;
    static constexpr float m_MaxSkillOpCameraSensitive = 4;
    static float GetSkillOpCameraSpeed();
    static inline ReleaseSkillType m_ReleaseSkillType = ReleaseSkillType::DragAndClick;
    static inline int m_SkillWheelSensitive = 75;
    static inline bool m_MultiplyGroup = false;
    static inline bool m_SelectSingleCard = true;
    static inline bool m_AttackBtnAttack = true;
    static inline int m_SingleSelectActorMode = 0;
    static inline int m_AFloor = 0;
    static inline int m_AFloorFilterMonster = 0;
    static inline int m_AFloorNearActor = 0;
    static inline int m_ActorSingleDrag = 0;
    static inline CureTargetPriority m_CureTargetPriority =
        CureTargetPriority::CureTarget_MinHpPercent;
    static inline CureWay m_CureWay = CureWay::Cure_MoreActor;
    static inline int m_EquipReplace = 2;
    static void SetDefaultAFloor();

    // --- account: the health at which units retreat ---
    static inline float m_NearRetreatHpSensitive = 0;  // 0 to 1, the slider's position
    static inline float m_FarRetreatHpSensitive = 0;
    static inline bool m_NearRetreatHpSensitiveSwitch = false;
    static inline bool m_FarRetreatHpSensitiveSwitch = false;
    /// Converts a slider position to a share of the maximum health, in 1/10000.
    static int GetRetreatHpSensitive(float value);
    static inline int m_RefugeMode = 0;
    static constexpr int m_DefaultRefugeValue = 50;
    /// In per cent, by unit id.
    static inline std::unordered_map<int, int> m_RefugeHpPercent_List;
    static int GetRefugeHpPercent(int resId);

    // --- account: other settings ---
    static inline int m_AllowWatchBattle = 1;
    static inline int m_AllowShareFriendReplay = 1;
    static inline uint16_t m_UserRating_PopTimes = 0;
    static inline uint16_t m_UserRating_CloseType = 0;
    static inline uint32_t m_UserRating_CheckFlag = 0;  // reason to ask for a rating; not stored
    static inline int m_UserRatingLast_CloseTime = 0;   // server time
    static inline int m_Switch = 0;                     // one bit per SystemSwitchType
    static inline int m_CommonFlag = 0;                 // one bit per SystemSettingCommonFlagType
    static void SetSingleSwitchsFlag(SystemSwitchType flagType, bool bTriger);
    static bool GetSingleSwitchsFlag(SystemSwitchType flagType);
    static void SetSingleCommonFlag(SystemSettingCommonFlagType flagType, bool bTriger);
    static bool GetSingleCommonFlag(SystemSettingCommonFlagType flagType);

    /// Version of the account settings. Older records are upgraded and sent back to the server.
    static constexpr int m_CurVersion = 2;
    static void LoadServerSetting(const proto::GameSettings& serverSetting);
    static proto::GameSettings GetServerSetting();
    /// `bSetBySystem`: also resets the answers to the rating prompt.
    static void SetDefeaultServerSetting(bool bSetBySystem);
    /// Set by AccountDataMgr, which sends the settings to the server.
    static inline engine::Callback<void()> SendServerSetting;

    // --- overrides for the tutorial battle, which leave the player's own settings unchanged ---
    static inline int m_RefugeModeCache = 0;
    // -1: no override
    static inline int m_BAttackBtnAttackCache = -1;
    static inline int m_SingleSelectActorModeCache = -1;
    static inline int m_BAFloorCache = -1;
    static inline int m_ActorSingleDragCache = -1;
    static inline int m_LRBattleUISideTypeCache = -1;
    static inline int m_BottomLRBattleUISideTypeCache = -1;

    // In the tutorial battle these set only the override, unless `forever` is true.
    static void SetAttackBtnState(bool bOpen, bool forever);
    static void SetRefugeMode(int mode, bool forever);
    static void SetSingleSelectActorMode(int mode, bool forever);
    static int GetSingleSelectActorMode();

    static void ClearGuideAttackTypeSetting() { m_BAFloorCache = m_BAttackBtnAttackCache = -1; }
    static void ClearGuideSingleDragSetting() { m_ActorSingleDragCache = -1; }
    static void ClearGuideSingleSelectActorMode() { m_SingleSelectActorModeCache = -1; }
    static void ClearGuideLRBattleUISideTypeSetting() { m_LRBattleUISideTypeCache = -1; }
    static void ClearGuideBottomLRBattleUISideTypeSetting() {
        m_BottomLRBattleUISideTypeCache = -1;
    }

    /// For tests: restores the state of a first run without an account.
    static void Reset();

  private:
    static void SetDefault();
};
