/*
 * Binds screens to their templates, creates the widgets inside them and filters taps. A widget's
 * template comes from the window's preloaded assets or is loaded, then copied, and Adopt()
 * attaches, binds and initialises the result. Taps pass through one handler table and one time
 * stamp for the whole screen.
 */
#include "ui_framework/UIBase.h"

#include "engine/assets/Assets.h"
#include "engine/controls/Selectable.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"

UIBase::~UIBase() = default;
UIWidget::~UIWidget() = default;

void UIBase::OnFreshRenderLayer(engine::Object* root) {
    UIRenderSortOrderTools::FreshSortOrder(root);
}

void UIBase::Destroy() {
    eventTable.Clear();
    m_OnClickDelegateTable.clear();
}

void UIBase::BindOnce() {
    // The flag is set before the work, so a nested call returns at once.
    if (std::exchange(bInit, true)) return;
    UIBinder binder(*this);
    Bind(binder);
    OnBindProperty();
    OnBindUIEvent();
    OnBindLanguageByKey();
}

UIIWindow* UIBase::GetUIIWindow() {
    for (UIBase* ui = this; ui; ui = ui->GetParent())
        if (auto* window = dynamic_cast<UIIWindow*>(ui)) return window;
    return nullptr;
}

engine::Object* UIBase::FindTemplate(const WidgetKind& kind) {
    const std::string path = UIManager::PathOf(kind.name);
    UIIWindow* window = GetUIIWindow();
    if (!window) {
        LogUtils::LogError("CreateWidget.window is null: Path:", path);
        return nullptr;
    }
    auto found = engine::AssetAs<engine::Template>(window->GetDependenceWidget(path));
    // Loads on the spot, which holds up the caller, when the window did not bring the template
    // along.
    if (!found) found = engine::Assets::LoadNow<engine::Template>(path);
    if (!found) LogUtils::LogError("CreateWidget.Prefab is null: Path:", path);
    if (kind.name.empty())
        LogUtils::LogError("{0} has a widget that no Components.cpp lists", Class().name);
    return found ? found->Root() : nullptr;
}

UIWidget* UIBase::NewWidget(const WidgetKind& kind, engine::Object* original,
                            engine::Object* parent) {
    if (!original) return nullptr;
    engine::Object* copy = engine::Copy(original, parent);
    copy->SetLocalPosition({});
    copy->SetLocalRotation({});
    copy->SetLocalScale({1, 1, 1});
    copy->SetActive(true);
    // A template's root has no parent, whereas a cell inside a window has one. This tells Adopt()
    // whether the copy needs a new sorting order.
    return Adopt(kind, copy, !original->Parent());
}

UIWidget* UIBase::Adopt(const WidgetKind& kind, engine::Object* node, bool hasOwnTemplate) {
    if (!node) {
        LogUtils::LogError("CreateWidget.go is null: Path:", kind.name);
        return nullptr;
    }
    UIWidget* widget = kind.of(*node);
    // The parent comes before binding, so that Bind() and OnInit() can already reach the window
    // through GetUIIWindow().
    widget->SetParent(this);
    widget->BindOnce();
    // Nodes of the window and copies of them already have the right sorting order.
    if (hasOwnTemplate) widget->OnFreshRenderLayer(node);
    widget->OnInit(this);
    return widget;
}

void UIBase::LoadWidget(const WidgetKind& kind, engine::Object* parent) {
    const std::string path = UIManager::PathOf(kind.name);
    UIIWindow* window = GetUIIWindow();
    // Without a window this path is taken too, because FindTemplate() then logs the error and
    // NewWidget() ignores the null.
    if (!window || window->IsHaveDependenceWidget(path)) {
        NewWidget(kind, FindTemplate(kind), parent);
        return;
    }
    // The screen or the parent may be gone when loading ends. Both are therefore held as Ref and
    // tested, and the widget is dropped if either is missing.
    const auto onLoaded =
        [owner = engine::Ref<UIBase>(this), below = engine::Ref<engine::Object>(parent), kind](
            const std::string&, const engine::AssetPtr& asset, float, const std::any&) {
            const auto loaded = engine::AssetAs<engine::Template>(asset);
            if (loaded && owner && below) owner->NewWidget(kind, loaded->Root(), below);
        };
    const auto onFailed = [](const std::string& failed, engine::LoadStatus, const std::string&,
                             const std::any&) {
        LogUtils::LogError("Load DependenceWidget Fail :", failed);
    };
    engine::Assets::Load(path, onLoaded, onFailed);
}

void UIBase::RegisterOnClickDelegate(engine::Object* go, VoidDelegate onClickdelegate) {
    if (!go || !onClickdelegate) return;
    // Returning for a known object also avoids a second listener, which would run OnClick() twice
    // per tap.
    if (!m_OnClickDelegateTable.try_emplace(go, std::move(onClickdelegate)).second) return;
    go->GetOrAdd<engine::Button>()->onClick.Add([this, go] { OnClick(go); });
}

void UIBase::OnClick(engine::Object* go) {
    const double now = engine::Clock::Time();
    // With 0.5 seconds, after a tap at 10.0 one at 10.3 is ignored and one at 10.5 counts. Ignored
    // taps do not extend the wait.
    if (m_bOnClickMutex && now - m_LastOnClickTime < m_OnClickMutexTime) return;
    const auto found = m_OnClickDelegateTable.find(go);
    // After Destroy() the table is empty, so late taps end here.
    if (found == m_OnClickDelegateTable.end()) return;
    m_LastOnClickTime = now;
    // A copy, because the handler may clear or grow the table while it runs.
    const VoidDelegate onClick = found->second;
    onClick(go);
}
