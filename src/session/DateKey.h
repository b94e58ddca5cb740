/*
 * Gives each stored device setting a fixed text key, so that the code that saves a setting and the
 * code that loads it can name the same entry. The constants are compile-time views of string
 * literals, so they need no set-up and stay valid for the whole run. Several share their name with
 * an enum type of the settings: qualified with DateKey the name means the key, elsewhere the type.
 * Changing a text makes the value stored under the old one unreachable.
 */
#pragma once

#include <string_view>

/// The keys of the player's settings in the device's key-value store. Some differ in spelling from
/// their constants and must stay so, as existing settings are stored under them.
struct DateKey {
    /// 1 when settings have been stored; any other value means a first run.
    static constexpr std::string_view InitSettings = "InitSetings";
    static constexpr std::string_view BgmSwitchSettings = "BgmSwitchSettings";
    // AppSettings::autoSaveAudio decides whether saving also writes the sound settings.
    static constexpr std::string_view BgmVolumnSettings = "BgmVolumnSettings";
    static constexpr std::string_view UIAudioSwitchSetting = "UIAudioSwitchSetting";
    static constexpr std::string_view UIAudioVolumnSetting = "UIAudioVolumnSetting";
    static constexpr std::string_view CameraPositionSettings = "CameraPositionSettings";
    static constexpr std::string_view AutoDispatchArmSetting = "AutoDispatchArmSetting";
    static constexpr std::string_view SkillSelectTargeteSettings = "SkillSelectTargeteSettings";
    static constexpr std::string_view AIHeroAutoCastSkillSettings = "AIHeroAutoCastSkillSettings";
    static constexpr std::string_view GameQualitySettings = "GameQualitySettings";
    // Separate from m_MoveCameraSettingType in AppSettings, which has the same enum type but
    // belongs to the account and comes from the server.
    static constexpr std::string_view MoveCameraSettings = "MoveCameraSettings";
    // The text has "Screnn" where the constant has "Screen"; only the constant may be renamed
    // freely.
    static constexpr std::string_view ScreenPeopleSettings = "ScrennPeopleSettings";
    static constexpr std::string_view ScreenShakeSettings = "ScreenShakeSettings";
    static constexpr std::string_view ConstructViewTypeSetting = "ConstructViewTypeSetting";
    static constexpr std::string_view FrameRateTypeSetting = "FrameRateTypeSetting";
    static constexpr std::string_view JoystickPosSettings = "JoystickPosSettings";
    // The four movement keys are held as integer character codes, not as text: the default 'w' is
    // 119 in ASCII.
    static constexpr std::string_view UpSettings = "UpSettings";
    static constexpr std::string_view DownSettings = "DownSettings";
    static constexpr std::string_view LeftSettings = "LeftSettings";
    static constexpr std::string_view RightSettings = "RightSettings";
    static constexpr std::string_view FullScreen = "FullScreen";
    // Holds an index, not a size in pixels, so its meaning depends on the order of the resolution
    // list.
    static constexpr std::string_view ScreenSize = "ScreenSize";
    // Kept apart from CameraPositionSettings so that storing the backup does not overwrite the
    // preset in use.
    static constexpr std::string_view CameraPositionSettingsBkp = "CameraPositionSettingsBkp";
    // For the height in metres, whose default is 50, and not for the preset stored under
    // CameraPositionSettings.
    static constexpr std::string_view CameraPositonHeightSetting = "CameraPositonHeightSetting";

    // Used by removed settings: do not reuse them.
    static constexpr std::string_view AudioSwitchSettings = "AudioSwitchSettings";
    // A device may still hold an old value under any key of this group, and a new setting with the
    // same text could pick it up as its own.
    static constexpr std::string_view AudioVolumnSettings = "AudioVolumnSettings";
    static constexpr std::string_view ChatSwitchSettings = "ChatSwitchSettings";
    static constexpr std::string_view ChatVolumnSettings = "ChatVolumnSettings";
    static constexpr std::string_view ChatMicSettings = "ChatMicSettings";
    static constexpr std::string_view ShadowSettings = "ShadowSettings";
    static constexpr std::string_view MoveRockerSettings = "MoveRockerSettings";
    static constexpr std::string_view GameEffectSetting = "GameEffectSetting";
    static constexpr std::string_view SetDefultLod = "SetDefultLod";
    static constexpr std::string_view EquipISSellSettings = "EquipISSellSettings";
    static constexpr std::string_view EquipSellSettings = "EquipSellSettings";
    static constexpr std::string_view TeamActorPosSetting = "TeamActorPosSetting";
    static constexpr std::string_view NearAttackSetting = "NearAttackSetting";
    static constexpr std::string_view FarAttackSetting = "FarAttackSetting";
    static constexpr std::string_view CureGoalSetting = "CureGoalSetting";
    static constexpr std::string_view MinAttackDisSetting = "MinAttackDisSetting";
    static constexpr std::string_view SoliderContorlSkillSetting = "SoliderContorlSkillSetting";
    static constexpr std::string_view ImgLineSetting = "ImgLineSetting";
    static constexpr std::string_view SoliderTeamMaxDisSetting = "SoliderTeamMaxDisSetting";
    static constexpr std::string_view SoliderRetreatMinHpSetting = "SoliderRetreatMinHpSetting";
    static constexpr std::string_view Language = "Language";
    static constexpr std::string_view BagCardSort = "BagCardSort";
    // The current setting of this name is an account setting in AppSettings, as is CureWay, so its
    // value comes from the server and not from this key.
    static constexpr std::string_view CureTargetPriority = "CureTargetPriority";
    static constexpr std::string_view CureWay = "CureWay";
};
