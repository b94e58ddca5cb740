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

/// What windows and widgets share: the table of what they find in their template, handlers for
/// messages, and making the widgets they consist of.
class UIBase : public engine::Component {
  public:
    ~UIBase() override;

    // --- to override; the first four are called once, in this order ---
    /// The table of the fields that the template fills; see UIBinder.h.
    virtual void Bind(UIBinder&) {}
    /// What that table cannot say.
    virtual void OnBindProperty() {}
    virtual void OnBindUIEvent() {}
    virtual void OnBindLanguageByKey() {}
    /// Brings what is below `root` in front of the canvas that it lies on.
    virtual void OnFreshRenderLayer(engine::Object* root);
    /// Closed for good: hears of nothing any more. The object stays until the frame ends.
    virtual void Destroy();

    /// Runs the first four, unless they have run.
    void BindOnce();
    bool IsBound() const { return bInit; }

    /// The window or widget that made this widget; none for a window.
    UIBase* GetParent() const { return m_UIBaseParent; }
    void SetParent(UIBase* ui) { m_UIBaseParent = ui; }
    /// This one or the nearest window above it; none outside windows.
    UIIWindow* GetUIIWindow();

    // --- messages; they stand in ui_framework/messages/ ---
    /// For Created(). A window hears what is posted while it is shown.
    template <class... Args, class Screen>
    void RegisterMessage(UIMessage<Args...> message, void (Screen::*handler)(UICarried<Args>...)) {
        Screen* screen = static_cast<Screen*>(this);
        eventTable.Add(message,
                       [screen, handler](UICarried<Args>... args) { (screen->*handler)(args...); });
    }
    template <class... Args>
    void RegisterMessage(UIMessage<Args...> message, typename UIMessage<Args...>::Handler handler) {
        eventTable.Add(message, std::move(handler));
    }
    /// Calls `draw` on each of these messages, whatever they carry.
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
    /// To this one alone: widgets hear only what their window passes on.
    template <class... Args>
    void PostMessage(UIMessage<Args...> message, UICarried<Args>... args) {
        eventTable.Run(message, args...);
    }

    // --- widgets ---
    // Where the template or its T is missing, the log says so and there is none: `->` on the answer
    // then ends only the callback that is running.

    /// A new one below `parent`, from the template named after its class. Where the window's
    /// row in UIWindowDependsWidgetCfg names that template, it is in memory already.
    template <class T>
    engine::Ref<T> CreateWidget(engine::Object* parent) {
        return static_cast<T*>(NewWidget(KindOf<T>(), FindTemplate(KindOf<T>()), parent));
    }
    /// Adds to the list, or destroys its last ones, until it has `maxNum`.
    template <class T>
    void CreateWidget(engine::Object* parent, int maxNum, std::vector<engine::Ref<T>>& list) {
        Resize(FindTemplate(KindOf<T>()), parent, maxNum, list);
    }
    /// Makes a node of the template a T. Each further call runs its OnInit() again.
    template <class T>
    engine::Ref<T> CreateWidgetWithRoot(engine::Object* rootNode) {
        return static_cast<T*>(Adopt(KindOf<T>(), rootNode));
    }
    /// Like the list above, with copies of the node `childTrans`.
    template <class T>
    void CreateWidgetWithRoot(engine::Object* parent, engine::Object* childTrans, int maxNum,
                              std::vector<engine::Ref<T>>& list) {
        Resize(childTrans, parent, maxNum, list);
    }
    /// Shows a list: one widget for each entry, handed to `show(widget, entry)`. They are copies of
    /// the node `cell` or, without one, of T's own template. One that lacks a part keeps no other
    /// from being shown.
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
    /// Loads the template first, when it did not come with the window.
    template <class T>
    void CreateWidgetAsync(engine::Object* parent) {
        LoadWidget(KindOf<T>(), parent);
    }

    // --- taps that must not come in quick succession ---
    using VoidDelegate = engine::Callback<void(engine::Object*)>;
    /// One for each object, the first one given.
    void RegisterOnClickDelegate(engine::Object* go, VoidDelegate onClickdelegate);
    /// Whether a tap on any of these objects drops the next ones for a while, half a second unless
    /// told otherwise.
    void EnableOnClickMutex(bool bFlag) { m_bOnClickMutex = bFlag; }
    void SetOnClickMutexTimex(float time) { m_OnClickMutexTime = time; }

  private:
    /// What is needed to make widgets of a class that this header doesn't know.
    struct WidgetKind {
        std::string_view name;
        UIWidget* (*of)(engine::Object& object);  // fetched or added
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
