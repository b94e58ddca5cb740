/*
 * Shows the player's profile with equipment, sound settings and a field for exchange codes, and
 * opens a second window for renaming. OnShow() draws everything once, and after that messages
 * redraw just the part they concern. Sound controls act on AudioMgr at once, while AppSettings is
 * saved when the window hides, the game loses focus or it quits. The rename window updates its
 * countdown in Frame() and sends the new name to the account manager.
 */
#include "ui/lobby/profile/UIPersonMain.h"

#include <algorithm>

#include "engine/device/Application.h"
#include "engine_core/Clock.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "net_messages/PlayerData.h"
#include "player/AccountDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/AppSettings.h"
#include "session/BuildFlags.h"
#include "session/UIMainContext.h"
#include "texts/Letters.h"
#include "ui/lobby/PlayerExp.h"
#include "ui/lobby/UISelectServerMain.h"
#include "ui/lobby/equip/UIEquipMain.h"
#include "ui/widgets/UICreateNameHelper.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Equipment.h"

using AudioType = AudioMgr::AudioType;

namespace {

using OnQuit = engine::Callback<void()>;
using OnFocus = engine::Callback<void(bool)>;

/// Phones can end a game in the background without notice.
void SaveInBackground(bool hasFocus) {
    // The event also reports that the focus has returned, and then there is nothing to save.
    if (!hasFocus) AppSettings::SaveSettings();
}

}  // namespace

void UIPersonMain::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_ImgTouXiangIconFrame, "Inf/TouXiang/m_ImgTouXiangIconFrame");
    ui(m_ImgTouXiangIcon, "Inf/TouXiang/m_ImgTouXiangIcon");
    ui(m_TxtPlayerName, "Inf/name/m_TxtPlayerName");
    ui(m_TxtPlayerUid, "Inf/id/m_TxtPlayerUid");
    ui(m_SliderPlayerExp, "Inf/lv/lvslider/m_SliderPlayerExp");
    ui(m_TxtPlayerExp, "Inf/lv/lvslider/m_TxtPlayerExp");
    ui(m_TxtPlayerLevel, "Inf/lv/lvbg/m_TxtPlayerLevel");
    ui(m_BtnRename, "Inf/m_BtnRename", [] { UIManager::Instance()->ShowWindow("UIPersonRename"); });
    ui(m_TransEquipedItemParent, "zhuangbei/m_TransEquipedItemParent");
    ui(m_BtnExchange, "duihuanma/m_BtnExchange", &UIPersonMain::OnClickBtnExchange);
    ui(m_InputFieldExchange, "duihuanma/m_InputFieldExchange");
    constexpr struct {
        AudioType type;
        const char *volume, *on, *off;
    } kSounds[] = {{AudioType::AUDIO_EFFECT, "shezhi/set2/m_SliderSound",
                    "shezhi/set2/m_BtnSoundOn", "shezhi/set2/m_BtnSoundOff"},
                   {AudioType::AUDIO_MUSIC, "shezhi/set1/m_SliderMusic", "shezhi/set1/m_BtnMusicOn",
                    "shezhi/set1/m_BtnMusicOff"}};
    for (const auto& sound : kSounds) {
        // The enum value of the sound is its place in m_Sounds. OnShowSounds() casts the index
        // back to the type, so the two values must stay within the array and fill it without a
        // gap.
        Sound& shown = m_Sounds[static_cast<size_t>(sound.type)];
        // Copies the type, because the buttons call this long after the loop has ended. Drawing
        // again afterwards swaps the On and Off buttons.
        const auto setEnabled = [this, type = sound.type](bool on) {
            AudioMgr::Ins()->SetAudioEnable(type, on);
            OnShowSounds();
        };
        ui(shown.volume, sound.volume,
           [type = sound.type](float volume) { AudioMgr::Ins()->SetAudioVolumn(type, volume); });
        // Each button shows the current state and switches to the other.
        ui(shown.on, sound.on, [setEnabled] { setEnabled(false); });
        ui(shown.off, sound.off, [setEnabled] { setEnabled(true); });
    }
    // Closes this window before the server selection opens, and tells that window where the player
    // came from.
    ui(m_BtnChangeRole, "m_BtnChangeRole", [this] {
        Close();
        UIManager::Instance()->ShowWindow("UISelectServerMain",
                                          UISelectServerMain::WindowSource::person);
    });
}

void UIPersonMain::Created() {
    using namespace UIMsgIDDef;
    // A new name changes one text, so the rest of the window is left alone. Gem and equipment
    // messages likewise redraw just the equipped items.
    RedrawOn([this] { m_TxtPlayerName->SetText(UIMainContext::NickName); }, RenameRsp);
    RedrawOn(&UIPersonMain::OnShowEquips, ON_LOAD_GEM_INFO, ON_UNLOAD_GEM_INFO, ON_EQUIP_UPGRADE);
    // OnHide() is not called when the game quits.
    engine::Application::OnQuit().Add(OnQuit::Of<&AppSettings::SaveSettings>());
    engine::Application::OnFocus().Add(OnFocus::Of<&SaveInBackground>());
}

// The two events belong to the application and outlive this window, so what Created() added has to
// be taken off here. Otherwise every new window would add another save. Building the callbacks
// from the same functions again is what lets Remove() find them.
void UIPersonMain::Destroyed() {
    engine::Application::OnQuit().Remove(OnQuit::Of<&AppSettings::SaveSettings>());
    engine::Application::OnFocus().Remove(OnFocus::Of<&SaveInBackground>());
}

void UIPersonMain::OnShow() {
    // The icon and the frame are stored separately and either may be missing; its image then stays
    // as it is.
    if (const auto& icons = UIMainContext::playerIcons)
        UISpriteUtils::SetTouXiangSprite(m_ImgTouXiangIcon, icons->cur_icon);
    if (const auto& frames = UIMainContext::playerIconEdge)
        UISpriteUtils::SetTouXiangFrameSprite(m_ImgTouXiangIconFrame, frames->cur_edge);
    m_TxtPlayerUid->SetText(
        UIManager::Instance()->GetLanguageByKey(Texts::PlayerNumber, UIMainContext::playerUID));
    m_TxtPlayerName->SetText(UIMainContext::NickName);
    m_TxtPlayerLevel->SetText(std::to_string(UIMainContext::playerLevel));
    OnShowExp();
    OnShowEquips();
    OnShowSounds();
    // The button is hidden in such builds and is not switched on anywhere here, so other builds
    // rely on the layout showing it.
    if (BuildFlags::bGov) EngineUtils::SetActive(m_BtnChangeRole, false);
}

void UIPersonMain::OnShowExp() {
    const PlayerExp exp = PlayerExp::Now();
    m_SliderPlayerExp->SetValue(exp.Progress());
    m_TxtPlayerExp->SetText(engine::Format("{0}/{1}", exp.owned, exp.needed));
}

// Draws all six pieces, types 0 to 5, from the equipment case in use now. The count is fixed, so a
// change of gem or level redraws the same six items.
void UIPersonMain::OnShowEquips() {
    constexpr std::array kPieces{0, 1, 2, 3, 4, 5};
    const EquipDataMgr& equips = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    ShowEntries(m_TransEquipedItemParent, nullptr, m_UIEquipedItemList, kPieces,
                [&](UIEquipedItem& item, int piece) {
                    item.OnShow(equips.GetEquipedData(equips.GetCurEquipCaseType(),
                                                      MobaResDBMeta::EquipType{piece}),
                                false);
                });
}

void UIPersonMain::OnShowSounds() {
    const AudioMgr* audio = AudioMgr::Ins();
    // Without an audio manager the loop does not run, and the controls stay as they are.
    for (size_t i = 0; audio && i < m_Sounds.size(); ++i) {
        const auto type = static_cast<AudioType>(i);
        // Set silently, or the slider would report the change and write the volume straight back
        // to AudioMgr.
        m_Sounds[i].volume->SetValueSilently(audio->GetAudioVolumn(type));
        EngineUtils::SetActive(m_Sounds[i].on, audio->GetAudioEnable(type));
        EngineUtils::SetActive(m_Sounds[i].off, !audio->GetAudioEnable(type));
    }
}

void UIPersonMain::OnClickBtnExchange() {
    // Trimmed first, so a code of nothing but spaces counts as empty and gets the tip instead of a
    // request.
    const std::string code(engine::Trim(m_InputFieldExchange->GetText()));
    if (code.empty()) return UICommonTips::Show(Texts::CodeIsEmpty);
    PlayerDataMgr::GetDataMgr<AccountDataMgr>()->OnExchangeCdkReq(code);
}

/// Saves the settings, however the window closes.
void UIPersonMain::OnHide() {
    AppSettings::SaveSettings();
    UIIWindow::OnHide();
}

void UIPersonRename::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_InputNewname, "m_InputNewname");
    ui(m_TxtRenameCd, "m_TxtRenameCd");
    ui(m_BtnTure, "m_BtnTure", &UIPersonRename::OnClickBtnTure);
    ui(m_BtnCancle, "m_BtnCancle", [this] { Close(); });
}

void UIPersonRename::OnShow() {
    // Frame() never yields a negative number of seconds, so -1 differs from any of them and makes
    // the next frame write the text, even if the window showed the same second before.
    m_ShownSeconds = -1;
}

// Hours are not turned into days, so they can pass 24: 93784 seconds gives 93784 / 3600 = 26
// hours, 1563 % 60 = 3 minutes and 4 seconds, or 26:03:04. The seconds must not be negative.
std::string UIPersonRename::TimeText(int seconds) {
    const auto twoDigits = [](int number) {
        return (number < 10 ? "0" : "") + std::to_string(number);
    };
    return twoDigits(seconds / 3600) + ":" + twoDigits(seconds / 60 % 60) + ":" +
           twoDigits(seconds % 60);
}

void UIPersonRename::Frame() {
    // Treats the stored cooldown as starting at loginTime. With a login at 100, a cooldown of 50
    // and a clock at 130.5, 19.5 seconds are left, and 19 are shown.
    const double left = UIMainContext::loginTime - engine::Clock::RealTime() +
                        PlayerDataMgr::GetDataMgr<AccountDataMgr>()->GetReNameLeftCD();
    // Once the cooldown is over the difference goes on falling below zero. Holding it at 0 keeps
    // the rule text in place and keeps the value apart from the -1 set in OnShow().
    const int seconds = std::max(static_cast<int>(left), 0);
    // This runs every frame, but the text changes once a second at most, so equal seconds end
    // here.
    if (seconds == m_ShownSeconds) return;
    m_ShownSeconds = seconds;
    m_TxtRenameCd->SetText(
        seconds > 0 ? TimeText(seconds)
                    : UIManager::Instance()->GetLanguageByKey(Texts::RenameEveryThreeDays));
}

void UIPersonRename::OnClickBtnTure() {
    // The trimmed name is both checked and sent, so spaces around it do not count. If the check
    // fails, no request goes out and the window stays open for another try.
    const std::string name(engine::Trim(m_InputNewname->GetText()));
    if (UICreateNameHelper::CheckNameIsLegal(name))
        PlayerDataMgr::GetDataMgr<AccountDataMgr>()->SendChangeName(name);
}
