#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine_core/Callback.h"
#include "session/SettingTypes.h"

namespace proto {
struct GameSettings;
}

/// What the player has chosen. Everybody reads and writes the fields as they are; nothing is kept
/// until somebody saves.
///
/// The settings of the device stand in its key-value store. Those of the account travel with it:
/// the server sends them at the login and gets them back whenever the player has changed some.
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
    // The characters on the keys that move the hero.
    static inline int upSettings = 'w';
    static inline int downSettings = 's';
    static inline int leftSettings = 'a';
    static inline int rightSettings = 'd';
    static inline FullScreenSetting fullScreen = FullScreenSetting::OPEN;
    static inline int screenSize = 0;  // index into the resolutions of PlatformMgr
    static inline EquipISSellSettings equipISSell = EquipISSellSettings::OPEN;
    static inline EquipSellSettings equipSell = EquipSellSettings::EquipSellGREEN;
    static inline bool aiHeroAutoCastSkill = true;
    /// Without it saving leaves the stored volumes alone.
    static inline bool autoSaveAudio = true;

    /// With defaults on the first run. Sounds change at once.
    static void LoadSettings();
    static void SaveSettings();
    /// What this device can show at a good pace.
    static GameQualitySettings SuggestGameQualitySetting();

    /// The camera preset of before the guide battle, which may change it.
    static void SetUserConfigBkp();
    static void RecoveryUserConfig();

    // --- the height of the battle camera, in metres ---
    static constexpr float MIN_CAMERA_POS = 40;
    static constexpr float MAX_CAMERA_POS = 80;
    static constexpr float MAX_AUDIENCE_CAMERA_POS = 100;
    static constexpr float DEFAULT_CAMERA_POS = 50;
    static inline float m_CameraPos = DEFAULT_CAMERA_POS;
    static constexpr float GetDefaultCameraPos() { return DEFAULT_CAMERA_POS; }
    static void SetCameraPos(float pos, bool bWrite);
    /// Set by the camera while there is one.
    static inline engine::Callback<void()> PlaceBattleCamera;

    // --- the account: the battle's screen ---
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

    // --- the account: moving the camera, choosing units, casting skills ---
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

    // --- the account: at which health units retreat ---
    static inline float m_NearRetreatHpSensitive = 0;  // 0 to 1, as on the slider
    static inline float m_FarRetreatHpSensitive = 0;
    static inline bool m_NearRetreatHpSensitiveSwitch = false;
    static inline bool m_FarRetreatHpSensitiveSwitch = false;
    /// The share of health, in 1/10000, that a slider stands for.
    static int GetRetreatHpSensitive(float value);
    static inline int m_RefugeMode = 0;
    static constexpr int m_DefaultRefugeValue = 50;
    /// By row of the unit table, in per cent.
    static inline std::unordered_map<int, int> m_RefugeHpPercent_List;
    static int GetRefugeHpPercent(int resId);

    // --- the account: the rest ---
    static inline int m_AllowWatchBattle = 1;
    static inline int m_AllowShareFriendReplay = 1;
    static inline uint16_t m_UserRating_PopTimes = 0;
    static inline uint16_t m_UserRating_CloseType = 0;
    static inline uint32_t m_UserRating_CheckFlag = 0;  // what has pleased him; not kept
    static inline int m_UserRatingLast_CloseTime = 0;   // server time
    static inline int m_Switch = 0;                     // a bit for each SystemSwitchType
    static inline int m_CommonFlag = 0;                 // ... and SystemSettingCommonFlagType
    static void SetSingleSwitchsFlag(SystemSwitchType flagType, bool bTriger);
    static bool GetSingleSwitchsFlag(SystemSwitchType flagType);
    static void SetSingleCommonFlag(SystemSettingCommonFlagType flagType, bool bTriger);
    static bool GetSingleCommonFlag(SystemSettingCommonFlagType flagType);

    /// Of the account's settings. An older record is brought up to it and sent back.
    static constexpr int m_CurVersion = 2;
    static void LoadServerSetting(const proto::GameSettings& serverSetting);
    static proto::GameSettings GetServerSetting();
    /// `bSetBySystem`: the answers to the rating prompt are forgotten too.
    static void SetDefeaultServerSetting(bool bSetBySystem);
    /// Set by whoever can send them to the server.
    static inline engine::Callback<void()> SendServerSetting;

    // --- what the guide battle prescribes, without a change of the player's own choice ---
    static inline int m_RefugeModeCache = 0;
    // -1: nothing
    static inline int m_BAttackBtnAttackCache = -1;
    static inline int m_SingleSelectActorModeCache = -1;
    static inline int m_BAFloorCache = -1;
    static inline int m_ActorSingleDragCache = -1;
    static inline int m_LRBattleUISideTypeCache = -1;
    static inline int m_BottomLRBattleUISideTypeCache = -1;

    // Outside the guide battle, and there with `forever`, these are the player's choice.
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

    /// For tests: everything as on a first run, for nobody in particular.
    static void Reset();

  private:
    static void SetDefault();
};
