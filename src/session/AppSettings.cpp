/*
 * Holds the game's settings in static fields and moves them between those fields, the device's
 * store and the account's record on the server. Tables pair each field with its key or record
 * field and its default, so loading, saving and resetting loop over the same rows. LoadSettings
 * fills the device part, LoadServerSetting the account part, and GetServerSetting builds the
 * record to send. SendServerSetting and UpdateBattleCamera are hooks that must be set before
 * methods that call them run. In the tutorial battle, some setters write to a cache, which can
 * leave the player's own choice untouched.
 */
#include "session/AppSettings.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <string_view>
#include <type_traits>

#include "audio/AudioMgr.h"
#include "base/SafeMath.h"
#include "device/Performance.h"
#include "engine/device/Application.h"
#include "engine_core/Settings.h"
#include "foundation/LogUtils.h"
#include "net_messages/Shared.h"
#include "session/DateKey.h"
#include "session/UIBattleContext.h"

using engine::Settings;

namespace {

using Record = proto::GameSettings;
using AudioType = AudioMgr::AudioType;

// Enums, bools and integers go through ToInt first, while floating-point settings keep their
// fraction, so 0.2 is not cut to a whole number.
template <class T>
T FromNumber(double number) {
    if constexpr (std::is_floating_point_v<T>)
        return static_cast<T>(number);
    else
        return static_cast<T>(ToInt(number));
}

/// Accesses a setting as a number, whatever its type: a double represents all of them exactly.
struct Setting {
    double (*get)();
    void (*set)(double number);
};
// The template parameter is a reference to the field itself, so each field gets its own pair of
// functions and needs static storage.
template <auto& Field>
constexpr Setting SettingOf{
    [] { return static_cast<double>(Field); },
    [](double number) { Field = FromNumber<std::remove_reference_t<decltype(Field)>>(number); }};

/// Accesses the corresponding field in the account's record.
struct RecordField {
    double (*get)(const Record& record);
    void (*set)(Record& record, double number);
};
template <auto Field>
constexpr RecordField FieldOf{
    [](const Record& record) { return static_cast<double>(record.*Field); },
    [](Record& record, double number) {
        auto& field = record.*Field;
        // The reference has to be stripped: is_floating_point is false for float&, which would
        // send fractions through ToInt.
        field = FromNumber<std::remove_reference_t<decltype(field)>>(number);
    }};

// One row is all that a device setting needs to be loaded, reset and saved. byDefault also stands
// in for a key missing from the store. SetDefault replaces some of these values afterwards, such
// as gameQuality and screenPeople. The movement keys are stored as character codes, so 'w' is 119.
constexpr struct {
    std::string_view key;
    Setting setting;
    int byDefault;
} kDeviceSettings[] = {
    {DateKey::SkillSelectTargeteSettings, SettingOf<AppSettings::skillSelectTarget>, 0},
    {DateKey::GameQualitySettings, SettingOf<AppSettings::gameQuality>, 2},
    {DateKey::CameraPositionSettings, SettingOf<AppSettings::cameraPosition>, 3},
    {DateKey::AutoDispatchArmSetting, SettingOf<AppSettings::autoDispatchArm>, 0},
    {DateKey::MoveCameraSettings, SettingOf<AppSettings::moveCamera>, 1},
    {DateKey::ScreenPeopleSettings, SettingOf<AppSettings::screenPeople>, 1},
    {DateKey::ScreenShakeSettings, SettingOf<AppSettings::screenShake>, 1},
    {DateKey::ConstructViewTypeSetting, SettingOf<AppSettings::ConstructViewTypeSetting>, 1},
    {DateKey::FrameRateTypeSetting, SettingOf<AppSettings::frameRateType>, 0},
    {DateKey::JoystickPosSettings, SettingOf<AppSettings::joystickPos>, 1},
    {DateKey::UpSettings, SettingOf<AppSettings::upSettings>, 'w'},
    {DateKey::DownSettings, SettingOf<AppSettings::downSettings>, 's'},
    {DateKey::LeftSettings, SettingOf<AppSettings::leftSettings>, 'a'},
    {DateKey::RightSettings, SettingOf<AppSettings::rightSettings>, 'd'},
    {DateKey::FullScreen, SettingOf<AppSettings::fullScreen>, 0},
    {DateKey::ScreenSize, SettingOf<AppSettings::screenSize>, 0},
    {DateKey::AIHeroAutoCastSkillSettings, SettingOf<AppSettings::aiHeroAutoCastSkill>, 1},
};

constexpr struct {
    AudioType type;
    std::string_view switchKey, volumeKey;
    float volumeByDefault;
} kSounds[] = {
    {AudioType::AUDIO_MUSIC, DateKey::BgmSwitchSettings, DateKey::BgmVolumnSettings, 0.8f},
    {AudioType::AUDIO_EFFECT, DateKey::UIAudioSwitchSetting, DateKey::UIAudioVolumnSetting, 1},
};

/// One bit per SystemSwitchType.
constexpr int kAllSwitches = 0b1111;

// One row serves both directions, so LoadServerSetting and GetServerSetting can't disagree about
// which field belongs to which setting.
constexpr struct {
    RecordField recordField;
    Setting setting;
    float byDefault;
} kAccountSettings[] = {
    {FieldOf<&Record::team_margin>, SettingOf<AppSettings::m_TeamGroupSideValue>, 50},
    {FieldOf<&Record::build_margin>, SettingOf<AppSettings::m_BuildingSideValue>, 50},
    {FieldOf<&Record::magic_mod>, SettingOf<AppSettings::m_ReleaseSkillType>, 0},
    {FieldOf<&Record::lens_sense>, SettingOf<AppSettings::m_MoveCameraSensitivity>, 50},
    {FieldOf<&Record::sense>, SettingOf<AppSettings::m_SkillWheelSensitive>, 75},
    {FieldOf<&Record::cast_lens_sense>, SettingOf<AppSettings::m_SkillOpCameraSensitivity>, 0},
    {FieldOf<&Record::near_retreat_val>, SettingOf<AppSettings::m_NearRetreatHpSensitive>, 0.2f},
    {FieldOf<&Record::far_retreat_val>, SettingOf<AppSettings::m_FarRetreatHpSensitive>, 1},
    {FieldOf<&Record::equip_re>, SettingOf<AppSettings::m_EquipReplace>, 2},
    {FieldOf<&Record::replay_share>, SettingOf<AppSettings::m_AllowShareFriendReplay>, 1},
    {FieldOf<&Record::asylum_mod>, SettingOf<AppSettings::m_RefugeMode>, 0},
    {FieldOf<&Record::common_flag>, SettingOf<AppSettings::m_CommonFlag>, 1},
    {FieldOf<&Record::switchs>, SettingOf<AppSettings::m_Switch>, kAllSwitches},
};

// Apart from kAccountSettings because SetDefeaultServerSetting clears these only with
// bSetBySystem.
constexpr struct {
    RecordField recordField;
    Setting setting;
} kRatings[] = {
    {FieldOf<&Record::eval_pop_times>, SettingOf<AppSettings::m_UserRating_PopTimes>},
    {FieldOf<&Record::eval_close_type>, SettingOf<AppSettings::m_UserRating_CloseType>},
    {FieldOf<&Record::eval_close_time>, SettingOf<AppSettings::m_UserRatingLast_CloseTime>},
};

/// The bits of Record::switch_flag, from the highest to the lowest. A leading 1 precedes them,
/// which fixes the number of digits.
constexpr struct {
    // The order of the rows is the format. A row inserted in the middle shifts the digits of those
    // after it, so records already stored would be misread. A row added at the end is harmless:
    // older flags are one digit shorter, and the new row reads as 0.
    Setting setting;
    int byDefault;
    bool isSent = true;  // false: always sent as 0
} kSwitches[] = {
    {SettingOf<AppSettings::m_LRBattleUISideType>, 0},
    {SettingOf<AppSettings::m_BottomLRBattleUISideType>, 0},
    {SettingOf<AppSettings::m_HpDisplyType>, 0},
    {SettingOf<AppSettings::m_MoveCameraSettingType>, 1},
    {SettingOf<AppSettings::m_BattleHideType>, 1},
    {SettingOf<AppSettings::m_MultiplyGroup>, 0},
    {SettingOf<AppSettings::m_SelectSingleCard>, 1},
    {SettingOf<AppSettings::m_ConstractionNameShow>, 1},
    {SettingOf<AppSettings::m_KillShock>, 0},
    {SettingOf<AppSettings::m_AFloor>, 0, false},
    {SettingOf<AppSettings::m_NearRetreatHpSensitiveSwitch>, 1},
    {SettingOf<AppSettings::m_FarRetreatHpSensitiveSwitch>, 1},
    {SettingOf<AppSettings::m_AFloorFilterMonster>, 0},
    {SettingOf<AppSettings::m_ActorSingleDrag>, 0, false},
    {SettingOf<AppSettings::m_AttackBtnAttack>, 1},
    {SettingOf<AppSettings::m_AFloorNearActor>, 0},
    {SettingOf<AppSettings::m_CureTargetPriority>, 0},
    {SettingOf<AppSettings::m_CureWay>, 0},
    {SettingOf<AppSettings::m_SingleSelectActorMode>, 0},
};

// Starts with the leading 1 and appends one binary digit per row: three rows set to 1, 0 and 1
// would give 0b1101. The 19 rows make 20 digits, which fit an int.
int PackSwitches() {
    int flag = 1;
    for (const auto& [setting, byDefault, isSent] : kSwitches)
        flag = flag * 2 + (isSent ? ToInt(setting.get()) & 1 : 0);
    return flag;
}

void UnpackSwitches(int flag) {
    const auto digits = static_cast<uint32_t>(flag);
    // For 0b1101, bit_width is 4 and shift starts at 3, so the first row reads bit 2, just below
    // the leading 1.
    int shift = std::bit_width(digits) - 1;  // number of digits after the current one
    // Rows beyond the last digit get 0, as do all rows for a flag of 0. The test also prevents a
    // shift by a negative number, which is undefined.
    for (const auto& row : kSwitches) row.setting.set(--shift < 0 ? 0 : digits >> shift & 1);
}

/// Loads all sound settings from the device, or sets the defaults.
void LoadSounds(bool fromStore) {
    AudioMgr* const audio = AudioMgr::Ins();
    if (!audio) return;
    for (const auto& [type, switchKey, volumeKey, volumeByDefault] : kSounds) {
        // Sounds are on after a reset and also when the key is missing.
        audio->SetAudioEnable(type, !fromStore || Settings::GetInt(switchKey, 1) == 1);
        audio->SetAudioVolumn(
            type, fromStore ? Settings::GetFloat(volumeKey, volumeByDefault) : volumeByDefault);
    }
}

void SaveSounds() {
    const AudioMgr* const audio = AudioMgr::Ins();
    if (!audio) return;
    for (const auto& row : kSounds) {
        Settings::SetInt(row.switchKey, audio->GetAudioEnable(row.type));
        Settings::SetFloat(row.volumeKey, audio->GetAudioVolumn(row.type));
    }
}

/// The number of units to show at this quality.
ScreenPeopleSettings PeopleFor(GameQualitySettings quality) {
    if (quality == GameQualitySettings::HIGHT_QUALITY) return ScreenPeopleSettings::HIGH;
    return quality == GameQualitySettings::MIDDLE_QUALITY ? ScreenPeopleSettings::MIDDLE
                                                          : ScreenPeopleSettings::LOW;
}

bool IsGuideBattle() {
    return UIBattleContext::sceneType == SceneType::GUIDEPVCBATTLE;
}

// Outside the tutorial battle, only the setting is written. Inside it, the cache is written, and
// the setting too if forever is true. So SetAttackBtnState(true, false) in the tutorial puts 1 in
// the cache and leaves the player's setting as it was.
template <class T, class Value>
void SetForGuide(T& setting, int& cache, Value value, bool forever) {
    const bool isGuide = IsGuideBattle();
    if (isGuide) cache = value;
    if (!isGuide || forever) setting = value;
}

template <class Flag>
void SetFlag(int& flags, Flag flag, bool isSet) {
    // The flag's value is a bit position, not a mask: flag 2 stands for 0b100, and clearing it in
    // 0b1111 leaves 0b1011.
    const int bit = 1 << static_cast<int>(flag);
    flags = isSet ? flags | bit : flags & ~bit;
}

template <class Flag>
bool HasFlag(int flags, Flag flag) {
    return flags >> static_cast<int>(flag) & 1;
}

}  // namespace

// --- device settings ---

void AppSettings::LoadSettings() {
    // Without the mark that SaveSettings writes, the defaults are set and stored at once.
    if (Settings::GetInt(DateKey::InitSettings) != 1) {
        SetDefault();
        SaveSettings();
        return;
    }
    for (const auto& [key, setting, byDefault] : kDeviceSettings)
        setting.set(Settings::GetInt(key, byDefault));
    LoadSounds(true);
    // The current height serves as the default. The limits are applied here because SetCameraPos
    // stores whatever it is given.
    m_CameraPos = std::clamp(Settings::GetFloat(DateKey::CameraPositonHeightSetting, m_CameraPos),
                             MIN_CAMERA_POS, MAX_CAMERA_POS);
}

void AppSettings::SetDefault() {
    // The table goes first, as the lines below replace its values for quality, units and, on
    // desktops, frame rate.
    for (const auto& [key, setting, byDefault] : kDeviceSettings) setting.set(byDefault);
    equipISSell = EquipISSellSettings::OPEN;
    equipSell = EquipSellSettings::EquipSellGREEN;
    LoadSounds(false);
    gameQuality = defaultGameQuality = SuggestGameQualitySetting();
    screenPeople = PeopleFor(gameQuality);
    // Desktops need not save battery.
    if (engine::Application::Platform() == engine::PlatformKind::Desktop)
        frameRateType = FrameRateTypeSetting::SIXTY;
}

void AppSettings::SaveSettings() {
    for (const auto& [key, setting, byDefault] : kDeviceSettings)
        Settings::SetInt(key, ToInt(setting.get()));
    if (autoSaveAudio) SaveSounds();
    Settings::SetInt(DateKey::InitSettings, 1);
}

GameQualitySettings AppSettings::SuggestGameQualitySetting() {
    constexpr int kGoodRank = 5000;
    const int rank = Performance::defaultPerformance.getRank();
    LogUtils::LogWarning("AppsettingSuggestGameQualitySettinggetDefaultPerformanceRank={0}", rank);
    // Rank 4999 gives LOW and 5000 gives MIDDLE; high quality is never suggested.
    return rank < kGoodRank ? GameQualitySettings::LOW_QUALITY
                            : GameQualitySettings::MIDDLE_QUALITY;
}

void AppSettings::SetUserConfigBkp() {
    Settings::SetInt(DateKey::CameraPositionSettingsBkp, static_cast<int>(cameraPosition));
}

void AppSettings::RecoveryUserConfig() {
    // Without a backup the position stays as it is. The backup isn't removed, so a later call
    // restores the same position again.
    if (!Settings::Has(DateKey::CameraPositionSettingsBkp)) return;
    const int position = Settings::GetInt(DateKey::CameraPositionSettingsBkp);
    cameraPosition = static_cast<CameraPositionSettings>(position);
    Settings::SetInt(DateKey::CameraPositionSettings, position);
}

void AppSettings::SetCameraPos(float pos, bool bWrite) {
    m_CameraPos = pos;
    UpdateBattleCamera();
    // Without bWrite the store keeps the old height, and the next LoadSettings brings it back.
    if (bWrite) Settings::SetFloat(DateKey::CameraPositonHeightSetting, pos);
}

void AppSettings::Reset() {
    SetDefault();
    SetDefeaultServerSetting(true);
    autoSaveAudio = true;
    UpdateBattleCamera = {};
    SendServerSetting = {};
    m_RefugeModeCache = 0;
    // -1 means that the tutorial has set nothing, as 0 and 1 are real values.
    // GetSingleSelectActorMode tests for this.
    for (int* cache :
         {&m_BAttackBtnAttackCache, &m_SingleSelectActorModeCache, &m_BAFloorCache,
          &m_ActorSingleDragCache, &m_LRBattleUISideTypeCache, &m_BottomLRBattleUISideTypeCache})
        *cache = -1;
    // Cleared last, since SetDefault above still takes the rank from it.
    Performance::defaultPerformance = {};
}

// --- account settings ---

void AppSettings::LoadServerSetting(const proto::GameSettings& serverSetting) {
    // has_init holds the version of the record, and 0 means that the account has no settings yet.
    if (serverSetting.has_init == 0) {
        SetDefeaultServerSetting(true);
        SendServerSetting();
        return;
    }
    UnpackSwitches(serverSetting.switch_flag);
    for (const auto& row : kAccountSettings) row.setting.set(row.recordField.get(serverSetting));
    for (const auto& row : kRatings) row.setting.set(row.recordField.get(serverSetting));
    for (const proto::AsylumInfo& asylum : serverSetting.asylums)
        m_RefugeHpPercent_List[asylum.id] = asylum.v;
    // zoom is a percentage, and 0 means that it was never set: 150 gives 1.5, and values under
    // MinBattleBottomUISacle are raised to it.
    m_BattleBottomUIScale = serverSetting.zoom == 0
                                ? DEFAULT_BATTLE_BOTTOM_UI_SCALE
                                : std::max(serverSetting.zoom / 100.0f, MinBattleBottomUISacle);
    // Nothing more to do for the current version. For another one, the switches can be added only
    // now, because the loop above overwrites m_Switch. GetServerSetting stamps new records with
    // m_CurVersion, so they stop here.
    if (serverSetting.has_init == m_CurVersion) return;
    if (serverSetting.has_init < 2) m_Switch |= kAllSwitches;  // switches are new in version 2
    SendServerSetting();
}

proto::GameSettings AppSettings::GetServerSetting() {
    proto::GameSettings record;
    record.has_init = m_CurVersion;
    record.switch_flag = PackSwitches();
    for (const auto& row : kAccountSettings) row.recordField.set(record, row.setting.get());
    for (const auto& row : kRatings) row.recordField.set(record, row.setting.get());
    record.zoom = ToInt(m_BattleBottomUIScale * 100);
    record.allow_watch = m_AllowWatchBattle;
    return record;
}

// With bSetBySystem false, the kRatings values survive the reset.
void AppSettings::SetDefeaultServerSetting(bool bSetBySystem) {
    for (const auto& row : kSwitches) row.setting.set(row.byDefault);
    for (const auto& row : kAccountSettings) row.setting.set(row.byDefault);
    m_RefugeHpPercent_List.clear();
    m_BattleBottomUIScale = DEFAULT_BATTLE_BOTTOM_UI_SCALE;
    m_CameraPos = DEFAULT_CAMERA_POS;
    m_AllowWatchBattle = 1;
    if (!bSetBySystem) return;
    for (const auto& row : kRatings) row.setting.set(0);
}

void AppSettings::SetDefaultAFloor() {
    m_AttackBtnAttack = true;
    m_BAttackBtnAttackCache = 1;
    SendServerSetting();
}

float AppSettings::GetSkillOpCameraSpeed() {
    // Maps 0 to 100 onto the range from the lowest to the highest speed: 50 is halfway, and 150
    // counts as 100.
    return std::lerp(m_MinSkillOpCameraSensitive, m_MaxSkillOpCameraSensitive,
                     std::clamp(static_cast<float>(m_SkillOpCameraSensitivity) / 100, 0.0f, 1.0f));
}

int AppSettings::GetRetreatHpSensitive(float value) {
    // Maps 0 to 1 onto 4000 to 9000, rounded to the nearest whole number. The defaults of 0.2 and
    // 1 give 5000 and 9000.
    return ToInt(std::floor((value * 0.5f + 0.4f) * 10000 + 0.5f));
}

int AppSettings::GetRefugeHpPercent(int resId) {
    const auto found = m_RefugeHpPercent_List.find(resId);
    return found == m_RefugeHpPercent_List.end() ? m_DefaultRefugeValue : found->second;
}

void AppSettings::SetSingleSwitchsFlag(SystemSwitchType flagType, bool bTriger) {
    // Nothing is sent from here; the new bit goes into the next record that GetServerSetting
    // builds.
    SetFlag(m_Switch, flagType, bTriger);
}

bool AppSettings::GetSingleSwitchsFlag(SystemSwitchType flagType) {
    return HasFlag(m_Switch, flagType);
}

void AppSettings::SetSingleCommonFlag(SystemSettingCommonFlagType flagType, bool bTriger) {
    SetFlag(m_CommonFlag, flagType, bTriger);
}

bool AppSettings::GetSingleCommonFlag(SystemSettingCommonFlagType flagType) {
    return HasFlag(m_CommonFlag, flagType);
}

// --- the tutorial battle ---

void AppSettings::SetAttackBtnState(bool bOpen, bool forever) {
    SetForGuide(m_AttackBtnAttack, m_BAttackBtnAttackCache, bOpen, forever);
}

void AppSettings::SetRefugeMode(int mode, bool forever) {
    // Reset puts this cache at 0 and not at -1, so a mode of 0 can't be told from unset.
    SetForGuide(m_RefugeMode, m_RefugeModeCache, mode, forever);
}

void AppSettings::SetSingleSelectActorMode(int mode, bool forever) {
    SetForGuide(m_SingleSelectActorMode, m_SingleSelectActorModeCache, mode, forever);
}

int AppSettings::GetSingleSelectActorMode() {
    // The scene is checked too, because the cache keeps its value after the tutorial battle. With
    // a cache of 1 and a setting of 0, the tutorial gets 1 and other battles get 0.
    const bool isOverridden = IsGuideBattle() && m_SingleSelectActorModeCache >= 0;
    return isOverridden ? m_SingleSelectActorModeCache : m_SingleSelectActorMode;
}
