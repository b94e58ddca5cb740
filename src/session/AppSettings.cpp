#include "session/AppSettings.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <string_view>
#include <type_traits>

#include "audio/AudioMgr.h"
#include "base/Numbers.h"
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
template <auto& Field>
constexpr Setting Of{
    [] { return static_cast<double>(Field); },
    [](double number) { Field = FromNumber<std::remove_reference_t<decltype(Field)>>(number); }};

/// Accesses the corresponding field in the account's record.
struct Place {
    double (*get)(const Record& record);
    void (*set)(Record& record, double number);
};
template <auto Field>
constexpr Place In{[](const Record& record) { return static_cast<double>(record.*Field); },
                   [](Record& record, double number) {
                       auto& field = record.*Field;
                       field = FromNumber<std::remove_reference_t<decltype(field)>>(number);
                   }};

constexpr struct {
    std::string_view key;
    Setting setting;
    int byDefault;
} kOnDevice[] = {
    {DateKey::SkillSelectTargeteSettings, Of<AppSettings::skillSelectTarget>, 0},
    {DateKey::GameQualitySettings, Of<AppSettings::gameQuality>, 2},
    {DateKey::CameraPositionSettings, Of<AppSettings::cameraPosition>, 3},
    {DateKey::AutoDispatchArmSetting, Of<AppSettings::autoDispatchArm>, 0},
    {DateKey::MoveCameraSettings, Of<AppSettings::moveCamera>, 1},
    {DateKey::ScreenPeopleSettings, Of<AppSettings::screenPeople>, 1},
    {DateKey::ScreenShakeSettings, Of<AppSettings::screenShake>, 1},
    {DateKey::ConstructViewTypeSetting, Of<AppSettings::ConstructViewTypeSetting>, 1},
    {DateKey::FrameRateTypeSetting, Of<AppSettings::frameRateType>, 0},
    {DateKey::JoystickPosSettings, Of<AppSettings::joystickPos>, 1},
    {DateKey::UpSettings, Of<AppSettings::upSettings>, 'w'},
    {DateKey::DownSettings, Of<AppSettings::downSettings>, 's'},
    {DateKey::LeftSettings, Of<AppSettings::leftSettings>, 'a'},
    {DateKey::RightSettings, Of<AppSettings::rightSettings>, 'd'},
    {DateKey::FullScreen, Of<AppSettings::fullScreen>, 0},
    {DateKey::ScreenSize, Of<AppSettings::screenSize>, 0},
    {DateKey::AIHeroAutoCastSkillSettings, Of<AppSettings::aiHeroAutoCastSkill>, 1},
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

constexpr struct {
    Place place;
    Setting setting;
    float byDefault;
} kOfAccount[] = {
    {In<&Record::team_margin>, Of<AppSettings::m_TeamGroupSideValue>, 50},
    {In<&Record::build_margin>, Of<AppSettings::m_BuildingSideValue>, 50},
    {In<&Record::magic_mod>, Of<AppSettings::m_ReleaseSkillType>, 0},
    {In<&Record::lens_sense>, Of<AppSettings::m_MoveCameraSensitivity>, 50},
    {In<&Record::sense>, Of<AppSettings::m_SkillWheelSensitive>, 75},
    {In<&Record::cast_lens_sense>, Of<AppSettings::m_SkillOpCameraSensitivity>, 0},
    {In<&Record::near_retreat_val>, Of<AppSettings::m_NearRetreatHpSensitive>, 0.2f},
    {In<&Record::far_retreat_val>, Of<AppSettings::m_FarRetreatHpSensitive>, 1},
    {In<&Record::equip_re>, Of<AppSettings::m_EquipReplace>, 2},
    {In<&Record::replay_share>, Of<AppSettings::m_AllowShareFriendReplay>, 1},
    {In<&Record::asylum_mod>, Of<AppSettings::m_RefugeMode>, 0},
    {In<&Record::common_flag>, Of<AppSettings::m_CommonFlag>, 1},
    {In<&Record::switchs>, Of<AppSettings::m_Switch>, kAllSwitches},
};

constexpr struct {
    Place place;
    Setting setting;
} kRatings[] = {
    {In<&Record::eval_pop_times>, Of<AppSettings::m_UserRating_PopTimes>},
    {In<&Record::eval_close_type>, Of<AppSettings::m_UserRating_CloseType>},
    {In<&Record::eval_close_time>, Of<AppSettings::m_UserRatingLast_CloseTime>},
};

/// The bits of Record::switch_flag, from the highest to the lowest. A leading 1 precedes them,
/// which fixes the number of digits.
constexpr struct {
    Setting setting;
    int byDefault;
    bool isSent = true;  // false: always sent as 0
} kSwitches[] = {
    {Of<AppSettings::m_LRBattleUISideType>, 0},
    {Of<AppSettings::m_BottomLRBattleUISideType>, 0},
    {Of<AppSettings::m_HpDisplyType>, 0},
    {Of<AppSettings::m_MoveCameraSettingType>, 1},
    {Of<AppSettings::m_BattleHideType>, 1},
    {Of<AppSettings::m_MultiplyGroup>, 0},
    {Of<AppSettings::m_SelectSingleCard>, 1},
    {Of<AppSettings::m_ConstractionNameShow>, 1},
    {Of<AppSettings::m_KillShock>, 0},
    {Of<AppSettings::m_AFloor>, 0, false},
    {Of<AppSettings::m_NearRetreatHpSensitiveSwitch>, 1},
    {Of<AppSettings::m_FarRetreatHpSensitiveSwitch>, 1},
    {Of<AppSettings::m_AFloorFilterMonster>, 0},
    {Of<AppSettings::m_ActorSingleDrag>, 0, false},
    {Of<AppSettings::m_AttackBtnAttack>, 1},
    {Of<AppSettings::m_AFloorNearActor>, 0},
    {Of<AppSettings::m_CureTargetPriority>, 0},
    {Of<AppSettings::m_CureWay>, 0},
    {Of<AppSettings::m_SingleSelectActorMode>, 0},
};

int PackSwitches() {
    int flag = 1;
    for (const auto& [setting, byDefault, isSent] : kSwitches)
        flag = flag * 2 + (isSent ? ToInt(setting.get()) & 1 : 0);
    return flag;
}

void UnpackSwitches(int flag) {
    const auto digits = static_cast<uint32_t>(flag);
    int behind = std::bit_width(digits) - 1;  // number of digits after the current one
    for (const auto& row : kSwitches) row.setting.set(--behind < 0 ? 0 : digits >> behind & 1);
}

/// Loads all sound settings from the device, or sets the defaults.
void LoadSounds(bool fromStore) {
    AudioMgr* const audio = AudioMgr::Ins();
    if (!audio) return;
    for (const auto& [type, switchKey, volumeKey, volumeByDefault] : kSounds) {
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

template <class T, class Value>
void SetForGuide(T& setting, int& cache, Value value, bool forever) {
    const bool isGuide = IsGuideBattle();
    if (isGuide) cache = value;
    if (!isGuide || forever) setting = value;
}

template <class Flag>
void SetFlag(int& flags, Flag flag, bool isSet) {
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
    if (Settings::GetInt(DateKey::InitSettings) != 1) {
        SetDefault();
        SaveSettings();
        return;
    }
    for (const auto& [key, setting, byDefault] : kOnDevice)
        setting.set(Settings::GetInt(key, byDefault));
    LoadSounds(true);
    m_CameraPos = std::clamp(Settings::GetFloat(DateKey::CameraPositonHeightSetting, m_CameraPos),
                             MIN_CAMERA_POS, MAX_CAMERA_POS);
}

void AppSettings::SetDefault() {
    for (const auto& [key, setting, byDefault] : kOnDevice) setting.set(byDefault);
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
    for (const auto& [key, setting, byDefault] : kOnDevice)
        Settings::SetInt(key, ToInt(setting.get()));
    if (autoSaveAudio) SaveSounds();
    Settings::SetInt(DateKey::InitSettings, 1);
}

GameQualitySettings AppSettings::SuggestGameQualitySetting() {
    constexpr int kGoodRank = 5000;
    const int rank = Performance::defaultPerformance.getRank();
    LogUtils::LogWarning("AppsettingSuggestGameQualitySettinggetDefaultPerformanceRank={0}", rank);
    return rank < kGoodRank ? GameQualitySettings::LOW_QUALITY
                            : GameQualitySettings::MIDDLE_QUALITY;
}

void AppSettings::SetUserConfigBkp() {
    Settings::SetInt(DateKey::CameraPositionSettingsBkp, static_cast<int>(cameraPosition));
}

void AppSettings::RecoveryUserConfig() {
    if (!Settings::Has(DateKey::CameraPositionSettingsBkp)) return;
    const int position = Settings::GetInt(DateKey::CameraPositionSettingsBkp);
    cameraPosition = static_cast<CameraPositionSettings>(position);
    Settings::SetInt(DateKey::CameraPositionSettings, position);
}

void AppSettings::SetCameraPos(float pos, bool bWrite) {
    m_CameraPos = pos;
    PlaceBattleCamera();
    if (bWrite) Settings::SetFloat(DateKey::CameraPositonHeightSetting, pos);
}

void AppSettings::Reset() {
    SetDefault();
    SetDefeaultServerSetting(true);
    autoSaveAudio = true;
    PlaceBattleCamera = {};
    SendServerSetting = {};
    m_RefugeModeCache = 0;
    for (int* cache :
         {&m_BAttackBtnAttackCache, &m_SingleSelectActorModeCache, &m_BAFloorCache,
          &m_ActorSingleDragCache, &m_LRBattleUISideTypeCache, &m_BottomLRBattleUISideTypeCache})
        *cache = -1;
    Performance::defaultPerformance = {};
}

// --- account settings ---

void AppSettings::LoadServerSetting(const proto::GameSettings& serverSetting) {
    if (serverSetting.has_init == 0) {
        SetDefeaultServerSetting(true);
        SendServerSetting();
        return;
    }
    UnpackSwitches(serverSetting.switch_flag);
    for (const auto& row : kOfAccount) row.setting.set(row.place.get(serverSetting));
    for (const auto& row : kRatings) row.setting.set(row.place.get(serverSetting));
    for (const proto::AsylumInfo& asylum : serverSetting.asylums)
        m_RefugeHpPercent_List[asylum.id] = asylum.v;
    m_BattleBottomUIScale = serverSetting.zoom == 0
                                ? DEFAULT_BATTLE_BOTTOM_UI_SCALE
                                : std::max(serverSetting.zoom / 100.0f, MinBattleBottomUISacle);
    if (serverSetting.has_init == m_CurVersion) return;
    if (serverSetting.has_init < 2) m_Switch |= kAllSwitches;  // switches are new in version 2
    SendServerSetting();
}

proto::GameSettings AppSettings::GetServerSetting() {
    proto::GameSettings record;
    record.has_init = m_CurVersion;
    record.switch_flag = PackSwitches();
    for (const auto& row : kOfAccount) row.place.set(record, row.setting.get());
    for (const auto& row : kRatings) row.place.set(record, row.setting.get());
    record.zoom = ToInt(m_BattleBottomUIScale * 100);
    record.allow_watch = m_AllowWatchBattle;
    return record;
}

void AppSettings::SetDefeaultServerSetting(bool bSetBySystem) {
    for (const auto& row : kSwitches) row.setting.set(row.byDefault);
    for (const auto& row : kOfAccount) row.setting.set(row.byDefault);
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
    return std::lerp(m_MinSkillOpCameraSensitive, m_MaxSkillOpCameraSensitive,
                     std::clamp(static_cast<float>(m_SkillOpCameraSensitivity) / 100, 0.0f, 1.0f));
}

int AppSettings::GetRetreatHpSensitive(float value) {
    return ToInt(std::floor((value * 0.5f + 0.4f) * 10000 + 0.5f));
}

int AppSettings::GetRefugeHpPercent(int resId) {
    const auto found = m_RefugeHpPercent_List.find(resId);
    return found == m_RefugeHpPercent_List.end() ? m_DefaultRefugeValue : found->second;
}

void AppSettings::SetSingleSwitchsFlag(SystemSwitchType flagType, bool bTriger) {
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
    SetForGuide(m_RefugeMode, m_RefugeModeCache, mode, forever);
}

void AppSettings::SetSingleSelectActorMode(int mode, bool forever) {
    SetForGuide(m_SingleSelectActorMode, m_SingleSelectActorModeCache, mode, forever);
}

int AppSettings::GetSingleSelectActorMode() {
    const bool isPrescribed = IsGuideBattle() && m_SingleSelectActorModeCache >= 0;
    return isPrescribed ? m_SingleSelectActorModeCache : m_SingleSelectActorMode;
}
