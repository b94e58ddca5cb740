#pragma once

#include <memory>

#include "engine/canvas/Text.h"
#include "engine/objects/Component.h"

// Components that show texts or pictures by language. They read the language only once: a later
// change does not affect existing objects.

/// Gives a label the text of a language key.
class UITextLanguage : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;

  private:
    engine::Ref<engine::Text> m_Text;
    int m_LanguageKey = 0;
};

/// The same for the label on its own object. Key 0 empties the label.
class Languange : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;

  private:
    int languangeID = 0;
};

/// Sets the text and, depending on the language, the font of the label on its object.
class UITextLanguageSize : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;

    /// Has no effect while `fontSize` is 0.
    struct FontAdaptive {
        static void Describe(engine::Fields& f);
        std::shared_ptr<engine::Font> font;
        int fontSize = 0;

        void ApplyTo(engine::Text& text) const;
    };

  private:
    static constexpr float kMinFontSize = 10;
    void ChooseFont(engine::Text& text) const;

    int m_LanguageKey = 0;
    FontAdaptive m_FontAdaptive_SCN, m_FontAdaptive_FCN;
};

/// Shows one of two pictures, depending on the language.
class UIImageLanguage : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;

  private:
    engine::Ref<engine::Object> m_ChineseImg, m_EnglishImg;
};
