#pragma once

#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "ui_framework/messages/UIMessage.h"

class UIBinder;
class UIIWindow;
class UIWidget;

/// The base of windows and widgets: binds their fields to the template, handles messages and
/// creates the widgets inside them.
class UIBase : public engine::Component {
  public:
    ~UIBase() override;

    // --- to override; the first four are called once, in this order ---
    /// Binds the fields to the nodes of the template; see UIBinder.h.
    virtual void Bind(UIBinder&) {}
    /// For what Bind() cannot express.
    virtual void OnBindProperty() {}
    virtual void OnBindUIEvent() {}
    virtual void OnBindLanguageByKey() {}
    /// Draws everything below `root` in front of the canvas it lies on.
    virtual void OnFreshRenderLayer(engine::Object* root);
    /// Removes all handlers when the screen closes for good. The object lives until the frame ends.
    virtual void Destroy();

    /// Calls the first four functions above, but only once.
    void BindOnce();
    bool IsBound() const { return bInit; }

    /// The window or widget that created this widget; null for a window.
    UIBase* GetParent() const { return m_UIBaseParent; }
    void SetParent(UIBase* ui) { m_UIBaseParent = ui; }
    /// This window, or the nearest window above this widget; null outside windows.
    UIIWindow* GetUIIWindow();

    // --- messages; defined in ui_framework/messages/ ---
    /// Call it in Created(). A window receives messages only while it is shown.
    template <class... Args, class Screen>
    void RegisterMessage(UIMessage<Args...> message,
                         void (Screen::*handler)(UIMessageArg<Args>...)) {
        Screen* screen = static_cast<Screen*>(this);
        eventTable.Add(message, [screen, handler](UIMessageArg<Args>... args) {
            (screen->*handler)(args...);
        });
    }
    template <class... Args>
    void RegisterMessage(UIMessage<Args...> message, typename UIMessage<Args...>::Handler handler) {
        eventTable.Add(message, std::move(handler));
    }
    /// Calls `draw` on each of these messages, whatever their arguments.
    template <class Draw, class... Messages>
    void RedrawOn(Draw draw, const Messages&... messages) {
        (RegisterMessage(messages, [draw](const auto&...) { draw(); }), ...);
    }
    template <class Screen, class... Messages>
    void RedrawOn(void (Screen::*draw)(), const Messages&... messages) {
        RedrawOn([screen = static_cast<Screen*>(this), draw] { (screen->*draw)(); }, messages...);
    }
    template <class... Args>
    void UnRegisterMessage(UIMessage<Args...> message,
                           const typename UIMessage<Args...>::Handler& handler) {
        eventTable.Remove(message, handler);
    }
    /// Sends a message to this screen only. Widgets receive only what their window passes on.
    template <class... Args>
    void PostMessage(UIMessage<Args...> message, UIMessageArg<Args>... args) {
        eventTable.Run(message, args...);
    }

    // --- widgets ---
    // When the template or the node is missing, the log says so and the result is null. Using it
    // with `->` throws, which aborts only the running callback.

    /// Creates a widget below `parent` from the template named after its class. That template is
    /// already in memory if the window's row in UIWindowDependsWidgetCfg lists it.
    template <class T>
    engine::Ref<T> CreateWidget(engine::Object* parent) {
        return static_cast<T*>(NewWidget(KindOf<T>(), FindTemplate(KindOf<T>()), parent));
    }
    /// Adds widgets to the list, or destroys its last ones, until it has `maxNum`.
    template <class T>
    void CreateWidget(engine::Object* parent, int maxNum, std::vector<engine::Ref<T>>& list) {
        Resize(FindTemplate(KindOf<T>()), parent, maxNum, list);
    }
    /// Turns an existing node into a T. Later calls for the same node only run OnInit() again.
    template <class T>
    engine::Ref<T> CreateWidgetWithRoot(engine::Object* rootNode) {
        return static_cast<T*>(Adopt(KindOf<T>(), rootNode));
    }
    /// Resizes a list as above, with copies of the node `childTrans`.
    template <class T>
    void CreateWidgetWithRoot(engine::Object* parent, engine::Object* childTrans, int maxNum,
                              std::vector<engine::Ref<T>>& list) {
        Resize(childTrans, parent, maxNum, list);
    }
    /// Shows a list: calls `show(widget, entry)` with one widget for each entry. The widgets are
    /// copies of the node `cell` or, if it is null, of T's own template. When `show` throws for one
    /// entry, the others are still shown.
    template <class T, class Entries, class Show>
    void ShowEntries(engine::Object* parent, engine::Object* cell,
                     std::vector<engine::Ref<T>>& widgets, const Entries& entries, Show show) {
        const int count = static_cast<int>(std::size(entries));
        cell ? CreateWidgetWithRoot(parent, cell, count, widgets)
             : CreateWidget(parent, count, widgets);
        auto widget = widgets.begin();
        for (auto entry = std::begin(entries); entry != std::end(entries); ++entry) {
            const engine::Ref<T> shown = *widget++;
            if (!shown) continue;
            try {
                show(*shown, *entry);
            } catch (...) {
                engine::ReportCaught(shown);
            }
        }
    }
    /// Creates a widget, after loading its template if that did not come with the window.
    template <class T>
    void CreateWidgetAsync(engine::Object* parent) {
        LoadWidget(KindOf<T>(), parent);
    }

    // --- taps with a minimum interval ---
    using VoidDelegate = engine::Callback<void(engine::Object*)>;
    /// Sets the tap handler of an object. Each object keeps the first one it is given.
    void RegisterOnClickDelegate(engine::Object* go, VoidDelegate onClickdelegate);
    /// Sets whether a tap on one of these objects blocks further taps on all of them for a while
    /// (half a second by default).
    void EnableOnClickMutex(bool bFlag) { m_bOnClickMutex = bFlag; }
    void SetOnClickMutexTimex(float time) { m_OnClickMutexTime = time; }

  private:
    /// Describes a widget class to the non-template functions below.
    struct WidgetKind {
        std::string_view name;
        UIWidget* (*of)(engine::Object& object);  // gets or adds the widget
    };
    template <class T>
    static WidgetKind KindOf() {
        static_assert(std::is_base_of_v<UIWidget, T>);
        return {engine::ClassOf<T>().name,
                [](engine::Object& object) -> UIWidget* { return object.GetOrAdd<T>(); }};
    }
    template <class T>
    void Resize(engine::Object* original, engine::Object* parent, int maxNum,
                std::vector<engine::Ref<T>>& list) {
        for (; static_cast<int>(list.size()) > maxNum; list.pop_back())
            if (list.back()) engine::Destroy(list.back()->Owner());
        while (static_cast<int>(list.size()) < maxNum)
            list.push_back(static_cast<T*>(NewWidget(KindOf<T>(), original, parent)));
    }

    engine::Object* FindTemplate(const WidgetKind& kind);
    UIWidget* NewWidget(const WidgetKind& kind, engine::Object* original, engine::Object* parent);
    UIWidget* Adopt(const WidgetKind& kind, engine::Object* node, bool hasOwnTemplate = false);
    void LoadWidget(const WidgetKind& kind, engine::Object* parent);
    void OnClick(engine::Object* go);

    engine::Ref<UIBase> m_UIBaseParent;
    UIMessageTable eventTable;
    std::unordered_map<engine::Ref<engine::Object>, VoidDelegate> m_OnClickDelegateTable;
    bool m_bOnClickMutex = true;
    float m_OnClickMutexTime = 0.5f;  // seconds of game time
    double m_LastOnClickTime = 0;
    bool bInit = false;
};
