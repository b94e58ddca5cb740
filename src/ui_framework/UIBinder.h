#pragma once

#include <array>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/assets/TemplateSkeleton.h"
#include "engine/controls/Controls.h"
#include "ui_framework/UIWidget.h"

// Binds the fields of a screen to the nodes of its template. Every window and widget lists its
// fields in Bind(): one line for each, with the path of its node from the root of the screen. The
// type of the field decides what is taken from that node.
//
//     class UIMailTips : public UIIWindow {
//       public:
//         void Bind(UIBinder& ui) override;
//         void OnShow() override;
//
//       private:
//         void OnClickBtnFetch();
//         void OnVolumeChanged(float volume);
//
//         engine::Ref<engine::Text> m_TxtTitle, m_TxtContent;
//         engine::Ref<engine::Object> m_TransReward, m_BtnClose;
//         engine::Ref<engine::Button> m_BtnFetch;
//         engine::Ref<engine::Slider> m_SliderVolume;
//         std::array<engine::Ref<engine::Image>, 5> m_ImgStars;
//         engine::Ref<UICurrencyBarWidget> m_Money;
//     };
//
//     void UIMailTips::Bind(UIBinder& ui) {
//         ui(m_TxtTitle, "biaoti/m_TxtTitle", Texts::PurchaseNotice);  // shows this text
//         ui(m_TxtContent, "chuangkou/m_TxtContent");
//         ui(m_TransReward, "chuangkou/m_TransReward");
//         ui(m_BtnFetch, "chuangkou/m_BtnFetch", &UIMailTips::OnClickBtnFetch);
//         ui(m_BtnClose, "m_BtnClose", [this] { Close(); });  // a node with an action is a button
//         ui(m_SliderVolume, "m_SliderVolume", &UIMailTips::OnVolumeChanged);
//         ui(m_ImgStars, "chuangkou/stars");       // the first five children
//         ui(m_Money, "top/UICurrencyBarWidget");  // a widget, made on its node
//     }
//
// Whatever the template lacks is logged, and its field stays null.
//
// `templateskeleton UIMailTips` writes a template with everything that Bind() names, ready to be
// laid out by hand.

/// Fills the fields of one screen or, for tools, lists the nodes and components they need.
class UIBinder {
  public:
    explicit UIBinder(UIBase& screen) : m_Screen(screen) {}
    /// Lists what the fields need in `requirements`, with `folder` in front of every path.
    UIBinder(UIBase& screen, std::vector<engine::TemplateBinding>& requirements,
             std::string folder = {})
        : m_Screen(screen), m_Requirements(&requirements), m_Folder(std::move(folder)) {}

    template <class T>
    void operator()(engine::Ref<T>& field, std::string_view path) {
        if (m_Requirements)
            Require<T>(path);
        else if (engine::Object* node = Node(path))
            field = Resolve<T>(*node, path);
    }

    /// Binds an array to the first children of one node.
    template <class T, size_t Count>
    void operator()(std::array<engine::Ref<T>, Count>& fields, std::string_view path) {
        engine::Object* parent = m_Requirements ? nullptr : Node(path);
        for (size_t i = 0; i < Count; ++i) {
            const std::string childPath = PathOfChild(path, i);
            if (m_Requirements)
                Require<T>(childPath);
            else if (engine::Object* child = Child(parent, i, childPath))
                fields[i] = Resolve<T>(*child, childPath);
        }
    }

    /// Also sets the handler for the player's input or, for a label, the language key of its text.
    template <class T, class Action>
    void operator()(engine::Ref<T>& field, std::string_view path, Action action) {
        (*this)(field, path);
        if constexpr (std::integral<Action>) {
            if (field) SetLabel(*field, action);
        } else {
            if (m_Requirements && std::is_same_v<T, engine::Object>) Require<engine::Button>(path);
            if (field) Listen(InputEventOf(*field), Handler(std::move(action)));
        }
    }

  private:
    template <class T>
    static std::string_view KindOf() {
        if constexpr (std::is_same_v<T, engine::Object>)
            return "Object";
        else
            return engine::ClassOf<T>().name;
    }

    template <class T>
    void Require(std::string_view path) {
        Require(KindOf<T>(), path);
        if constexpr (std::derived_from<T, UIWidget>) RequireAllOf(engine::ClassOf<T>(), path);
    }
    void Require(std::string_view kind, std::string_view path);
    /// Lists what the widget's own Bind() names.
    void RequireAllOf(const engine::ClassInfo& widget, std::string_view path);

    template <class T>
    engine::Ref<T> Resolve(engine::Object& node, std::string_view path) {
        if constexpr (std::is_same_v<T, engine::Object>) {
            return &node;
        } else if constexpr (std::derived_from<T, UIWidget>) {
            return m_Screen.CreateWidgetWithRoot<T>(&node);
        } else {
            T* found = node.Get<T>();
            if (!found) ReportMissing(KindOf<T>(), path);
            return found;
        }
    }

    template <class T>
    static auto& InputEventOf(T& used) {
        if constexpr (requires { used.onClick; })
            return used.onClick;
        else if constexpr (requires { used.onChanged; })
            return used.onChanged;
        else if constexpr (requires { used.onMoved; })
            return used.onMoved;
        else if constexpr (std::is_same_v<T, engine::Object>)
            return used.template GetOrAdd<engine::Button>()->onClick;
        else
            return used.Owner()->template GetOrAdd<engine::Button>()->onClick;
    }

    /// Events without a value are taps, which a window may ignore: see UITap.h.
    void Listen(engine::Event<>& event, engine::Callback<void()> action);
    template <class Value>
    static void Listen(engine::Event<Value>& event,
                       std::type_identity_t<engine::Callback<void(Value)>> action) {
        event.Add(std::move(action));
    }

    template <class Action>
    Action Handler(Action action) {
        return action;
    }
    template <class Screen, class... Args>
    engine::Callback<void(Args...)> Handler(void (Screen::*method)(Args...)) {
        Screen* screen = static_cast<Screen*>(&m_Screen);
        return [screen, method](Args... args) { (screen->*method)(args...); };
    }

    engine::Object* Node(std::string_view path) const;
    engine::Object* Child(const engine::Object* parent, size_t index, std::string_view path) const;
    static std::string PathOfChild(std::string_view parent, size_t index);
    void ReportMissing(std::string_view kind, std::string_view path) const;
    static void SetLabel(engine::Text& label, int languageKey);

    UIBase& m_Screen;
    std::vector<engine::TemplateBinding>* m_Requirements = nullptr;
    std::string m_Folder;
};
