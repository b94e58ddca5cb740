/*
 * Owns the records of the windows and the configs of the UI, and opens, hides and destroys windows
 * by name. OnCreate() makes one UIWindowInfo for each row of kUIWindows; methods that take a name
 * find it through GetWindowInfo() and do nothing or return a default when it is unknown.
 * m_ShowWindowsList holds the open windows in the order of opening; ShowWindow(), Hide() and
 * Destroy() update it before they call the window. The rest converts positions between cameras,
 * measures the screen and fetches texts.
 */
#include "ui_framework/UIManager.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/RectTransform.h"
#include "engine/drawing/Camera.h"
#include "session/BattleDebug.h"
#include "session/GameSceneCtrl.h"
#include "session/UIServersListConfig.h"
#include "session/UIUserConfig.h"
#include "tables/battle/BattleTypes.h"
#include "texts/Items.h"
#include "texts/Races.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/effects/CameraFade.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/texts/UILanguageConfig.h"
#include "ui_framework/texts/UIMaskWorldConfig.h"
#include "ui_framework/texts/UIRdNameConfig.h"
#include "ui_framework/texts/UIRdPlayerNameConfig.h"

namespace {

constexpr float kDesignWidth = 750, kDesignHeight = 1334;

bool Contains(const std::vector<std::string>& names, const std::string& name) {
    return std::ranges::find(names, name) != names.end();
}

}  // namespace

UIManager* UIManager::m_instance = nullptr;

UIManager::UIManager()
    : m_UILanguageConfig(std::make_unique<UILanguageConfig>()),
      m_UIDeviceConfig(std::make_unique<UIDeviceConfig>()),
      m_UIUserConfig(std::make_unique<UIUserConfig>()),
      m_UIServersListConfig(std::make_unique<UIServersListConfig>()),
      m_UIRdNameConfig(std::make_unique<UIRdNameConfig>()),
      m_UIRdPlayerNameConfig(std::make_unique<UIRdPlayerNameConfig>()),
      m_UIMaskWorldConfig(std::make_unique<UIMaskWorldConfig>()),
      m_UITipsQueueMgr(std::make_unique<UITipsQueueMgr>()) {}

UIManager::~UIManager() {
    OnDestory();
}

UIManager* UIManager::Instance() {
    // The result is never null: while no manager is active, callers get this one. It has no
    // windows unless OnCreate() runs on it, so requests by name do nothing.
    static auto* const placeholder = new UIManager;
    return m_instance ? m_instance : placeholder;
}

std::string UIManager::PathOf(std::string_view name) {
    return engine::Format("Assets/Res/UI/Prefab/{0}.prefab", name);
}

void UIManager::OnCreate(engine::Camera* camera,
                         const std::vector<engine::Ref<engine::Object>>& canvasLayers) {
    m_instance = this;
    m_Camera = camera;
    m_CanvasLayer = canvasLayers;
    m_UIDeviceConfig->OnInit();  // sets the language that UIManager::OnInit() loads
    // The records live on the heap, so pointers to them stay valid while the vector grows.
    for (const UIWindowRow& row : kUIWindows)
        m_UIWindows.push_back(
            std::make_unique<UIWindowInfo>(std::string(row.name), row.layer, row.memoryUsage));
}

void UIManager::OnInit() {
    m_UILanguageConfig->OnInit();
    m_UIServersListConfig->OnInit();
    m_UIRdNameConfig->OnInit();
    m_UIRdPlayerNameConfig->OnInit();
    m_UIMaskWorldConfig->LoadConfig();
    m_UITipsQueueMgr->Clear();
    UISpriteUtils::OnInit();
}

void UIManager::OnUpdate() {
    m_UITipsQueueMgr->Update();
}

void UIManager::OnDestory() {
    // Windows go first, while the records and Instance() still work: OnHide() may ask for its
    // shared background to be hidden.
    for (const auto& window : m_UIWindows) window->Destroy();
    m_ShowWindowsList.clear();
    m_UIWindows.clear();
    // Another manager may have taken over since, and must stay reachable.
    if (m_instance == this) m_instance = nullptr;
}

void UIManager::ShowWindow(UIWindowName name, std::any param, std::string_view openerName,
                           ShowUICallback callBack) {
    if (BattleDebug::bNoUseUI && std::string_view(name) != "UILoginMain") return;
    UIWindowInfo* window = GetWindowInfo(name);
    if (!window) return;
    // An open window keeps its place in the list and gets no second entry; Show() still runs with
    // the new parameter.
    if (!IsWindowVisable(name)) m_ShowWindowsList.push_back(window);
    // An empty name keeps the opener of an earlier call.
    if (!openerName.empty()) window->SetOpenerName(openerName);
    window->Show(std::move(param), std::move(callBack));
}

void UIManager::HideWindow(UIWindowName name) {
    if (UIWindowInfo* window = GetWindowInfo(name)) Hide(*window);
}

void UIManager::DisableWindow(UIWindowName name) {
    if (UIWindowInfo* window = GetWindowInfo(name)) Disable(*window);
}

void UIManager::DestroyWindow(UIWindowName name) {
    if (UIWindowInfo* window = GetWindowInfo(name)) Destroy(*window);
}

void UIManager::Hide(UIWindowInfo& window) {
    // Leaves the list first: if code run by Hide() opens the window again, its new entry stays.
    std::erase(m_ShowWindowsList, &window);
    window.Hide();
}

void UIManager::Disable(UIWindowInfo& window) {
    if (window.MemoryUsage() == UIMemoryUsage::Normal)
        Destroy(window);
    else
        Hide(window);
}

void UIManager::Destroy(UIWindowInfo& window) {
    std::erase(m_ShowWindowsList, &window);
    window.Destroy();
}

void UIManager::HideAllWindowExcept(const std::vector<std::string>& viewName) {
    for (const auto& window : m_UIWindows)
        if (!Contains(viewName, window->GetName())) Hide(*window);
}

void UIManager::DestroyAllWindows() {
    for (const auto& window : m_UIWindows) {
        // Open windows are closed through Disable() first. The next step also removes hidden ones
        // but spares UltimatePremium windows, which stay hidden.
        if (IsWindowVisable(window->GetName())) Disable(*window);
        if (window->MemoryUsage() != UIMemoryUsage::UltimatePremium) Destroy(*window);
    }
    // Closing these windows may have opened others.
    for (UIWindowInfo* window : std::vector(m_ShowWindowsList)) Disable(*window);
}

void UIManager::DestroyAllWindows(UIWindowName exceptName) {
    for (const auto& window : m_UIWindows)
        if (window->MemoryUsage() != UIMemoryUsage::UltimatePremium &&
            window->GetName() != exceptName)
            Destroy(*window);
    m_ShowWindowsList.clear();
}

void UIManager::DestroyAllWindowsExcept(const std::vector<std::string>& viewName) {
    // UltimatePremium windows are destroyed here as well, unlike in DestroyAllWindows().
    for (const auto& window : m_UIWindows)
        if (!Contains(viewName, window->GetName())) Destroy(*window);
}

void UIManager::DestroyAllWindowsByLayer(UICanvasLayer layer) {
    const engine::Object* root = GetLayerRoot(layer);
    if (!root) return;
    for (const auto& window : m_UIWindows)
        if (window->GetCanvasLayer() == layer) window->ForgetInstance();
    // Takes each child of the layer, whether or not a window record belongs to it.
    for (engine::Object* child : root->Children()) engine::Destroy(child);
}

UIWindowInfo* UIManager::GetWindowInfo(UIWindowName name) const {
    for (const auto& window : m_UIWindows)
        if (window->GetName() == name) return window.get();
    return nullptr;
}

bool UIManager::IsWindowVisable(UIWindowName name) const {
    // Asks the list, not the object: a window counts from ShowWindow() on, even while its object
    // is absent or inactive.
    return std::ranges::any_of(
        m_ShowWindowsList, [&](const UIWindowInfo* window) { return window->GetName() == name; });
}

UIIWindow* UIManager::GetUIWindow(UIWindowName name) const {
    const engine::Object* instance = GetInterface(name);
    // Needs an active object, so it can be null for a window that IsWindowVisable() reports.
    return instance && instance->IsActive() ? instance->Get<UIIWindow>() : nullptr;
}

std::vector<std::string> UIManager::GetAllActiveWindow() const {
    std::vector<std::string> names;
    // Follows the order of registration and looks at active objects, whereas GetAllOpenWindow()
    // gives the order of opening.
    for (const auto& window : m_UIWindows)
        if (GetUIWindow(window->GetName())) names.push_back(window->GetName());
    return names;
}

std::vector<std::string> UIManager::GetAllOpenWindow() const {
    std::vector<std::string> names;
    for (const UIWindowInfo* window : m_ShowWindowsList) names.push_back(window->GetName());
    return names;
}

engine::Object* UIManager::GetInterface(UIWindowName name) const {
    const UIWindowInfo* window = GetWindowInfo(name);
    return window ? window->RootGameObj() : nullptr;
}

std::string UIManager::GetUIPath(UIWindowName name) const {
    const UIWindowInfo* window = GetWindowInfo(name);
    return window ? window->GetPath() : std::string();
}

UICanvasLayer UIManager::GetCanvasLayer(UIWindowName name) const {
    const UIWindowInfo* window = GetWindowInfo(name);
    // An unknown name gives BK, the same answer as for a window on that layer.
    return window ? window->GetCanvasLayer() : UICanvasLayer::BK;
}

std::string UIManager::GetOpenerName(UIWindowName name) const {
    const UIWindowInfo* window = GetWindowInfo(name);
    return window ? window->GetOpenerName() : std::string();
}

void UIManager::SetOpenerName(UIWindowName name, std::string_view openerName) {
    if (UIWindowInfo* window = GetWindowInfo(name)) window->SetOpenerName(openerName);
}

std::any UIManager::GetParam(UIWindowName name) const {
    const UIWindowInfo* window = GetWindowInfo(name);
    return window ? window->GetParam() : std::any();
}

void UIManager::OnWindowPreloadFinished(UIWindowName name, const engine::AssetPtr& obj) {
    if (UIWindowInfo* window = GetWindowInfo(name)) window->OnPreLoadFinish(obj);
}

UIIWindow* UIManager::GetListener(UIWindowInfo* window) const {
    const auto& shown = m_ShowWindowsList;
    // Looks for the pointer in the list before using it, so a window closed meanwhile gives null.
    if (std::ranges::find(shown, window) == shown.end()) return nullptr;
    return window->GetUIIWindow();
}

void UIManager::OnNetResume() {
    const auto scenes = GameSceneCtrl::Instance();
    const bool isInBattle = scenes && IsBattleScene(scenes->GetCurrentScene());
    // Walks a copy, since OnShow() may open or close windows and so change the list. GetListener()
    // then skips those that an earlier OnShow() closed.
    for (UIWindowInfo* window : std::vector(m_ShowWindowsList)) {
        UIIWindow* listener = GetListener(window);
        if (!listener) continue;
        // If the last request had succeeded, its button may now offer the next, expensive level.
        // The prices in a battle do not depend on the login, and its buttons must keep working.
        if (!isInBattle) listener->IgnoreAllTaps();
        engine::Guarded([&] { listener->OnShow(); });
    }
}

engine::Object* UIManager::GetLayerRoot(UICanvasLayer layer) const {
    const auto index = static_cast<size_t>(layer);
    // The value of the layer serves as index, so the canvases given to OnCreate() must follow the
    // order of UICanvasLayer. A layer past the end gives null.
    return index < m_CanvasLayer.size() ? m_CanvasLayer[index].Get() : nullptr;
}

void UIManager::ShowBackCavas() {
    if (engine::Object* root = GetLayerRoot(UICanvasLayer::BK)) root->SetActive(true);
}

void UIManager::HideBackCavas() {
    if (engine::Object* root = GetLayerRoot(UICanvasLayer::BK)) root->SetActive(false);
}

engine::Vec3 UIManager::SceenPosToWorldPos(engine::Vec3 pos) const {
    return m_Camera->ScreenToWorld(pos);
}

void UIManager::StarCameraFade() const {
    if (auto* fade = m_Camera ? m_Camera->Owner()->Get<CameraFade>() : nullptr) fade->SetOn(true);
}

engine::Vec3 UIManager::UIScreenToWorldPoint(engine::Vec3 uiPostion) const {
    const engine::Camera* battle = battleCamera;
    if (!battle) return {};
    // Goes from UI space to a place on the screen, then to the point at depth 1 that the battle
    // camera shows there.
    const engine::Vec3 screen = m_Camera->WorldToScreen(uiPostion);
    return battle->ScreenToWorld({screen.x, screen.y, 1});
}

engine::Vec2 UIManager::GetScreen() const {
    const engine::Object* root = GetLayerRoot(UICanvasLayer::BK);
    // The fallback of 1 by 1 gives GetIpadScaleWith() a divisor other than zero when the layer is
    // missing.
    return root && root->Box() ? root->Box()->Size() : engine::Vec2{1, 1};
}

float UIManager::GetFScaleWith() const {
    // A difference in width, not a factor: a screen 800 wide gives -50, one of 750 gives 0.
    return GetLayerRoot(UICanvasLayer::BK) ? kDesignWidth - GetScreen().x : 1;
}

float UIManager::GetIpadScaleWith() const {
    // Takes the width that would have the design's area at the current height, and subtracts it
    // from 750. A height of 1334 gives 0, one of 1000 gives 750 - 1000.5 = -250.5.
    return kDesignWidth - kDesignWidth * kDesignHeight / GetScreen().y;
}

std::string UIManager::GetLanguageByKey(int key) const {
    return GetReplacedLabelString(m_UILanguageConfig->GetLanguageByKey(key));
}

std::string UIManager::GetErrorMsgByKey(std::string_view key) const {
    return GetReplacedLabelString(m_UILanguageConfig->GetErrorMsgByKey(key));
}

std::string UIManager::GetReplacedLabelString(std::string replacedStr) {
    // Turns a backslash followed by n or t into one real character; other backslashes stay. The
    // text HP, backslash, n, 10 shrinks from 6 characters to 5, and the search goes on behind the
    // new line break.
    for (size_t at = 0; (at = replacedStr.find('\\', at)) != replacedStr.npos; ++at) {
        const std::string_view written = std::string_view(replacedStr).substr(at, 2);
        if (written == "\\n") replacedStr.replace(at, 2, "\n");
        if (written == "\\t") replacedStr.replace(at, 2, "\t");
    }
    return replacedStr;
}

std::string UIManager::GetAttrName(int type) const {
    constexpr int kAttrNames[] = {Texts::Strength, Texts::Intellect, Texts::Agility,
                                  Texts::AllAttributes};
    // The limit has to match the length of kAttrNames; types outside 0 to 3 give an empty text.
    return type >= 0 && type < 4 ? GetLanguageByKey(kAttrNames[type]) : std::string();
}

std::string UIManager::GetRaceName(MobaResDBMeta::RaceType type) const {
    return TextOfRace(type, Texts::RaceNames);
}

std::string UIManager::GetRaceKouHao(MobaResDBMeta::RaceType type) const {
    return TextOfRace(type, Texts::RaceMottos);
}

std::string UIManager::TextOfRace(MobaResDBMeta::RaceType type, int keyOfHumans) const {
    using enum MobaResDBMeta::RaceType;
    if (type <= RACE_NEUTRAL || type >= RACE_MAX) return {};
    // The keys run against the enum: RACE_HUMAN gets keyOfHumans itself, and a type two higher
    // gets keyOfHumans - 2.
    return GetLanguageByKey(keyOfHumans + static_cast<int>(RACE_HUMAN) - static_cast<int>(type));
}

// Weighs UTF-8 text: an ASCII character counts 1, except the question mark with 2, and other
// characters count 2, however many bytes they have. "Li李" gives 1 + 1 + 2 = 4, and "a?" gives 1 +
// 2 = 3.
int UIManager::GetStringLength(std::string_view str) {
    int length = 0;
    for (const char byte : str) {
        const bool isAscii = (byte & 0x80) == 0;
        // Bytes of the form 10xxxxxx continue a character. In E6 9D 8E, the first masks to C0 and
        // counts, while the other two mask to 80 and are skipped.
        const bool beginsCharacter = (byte & 0xC0) != 0x80;
        if (beginsCharacter) length += isAscii && byte != '?' ? 1 : 2;
    }
    return length;
}
