#pragma once

#include <memory>

#include "engine/canvas/Text.h"
#include "engine/objects/Component.h"

// Components with which templates show what depends on the language. They look once: a later
// change of language does not reach those that are there already.

/// Gives a label the text of a language key.
class UITextLanguage : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;

  private:
    engine::Ref<engine::Text> m_Text;
    int m_LanguageKey = 0;
};

/// The same for the label on its own object, whatever the key.
class Languange : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;

  private:
    int languangeID = 0;
};

/// Also gives the label on its object a font for each language.
class UITextLanguageSize : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;

    /// None is set while the size is 0.
    struct FontAdaptive {
        static void Describe(engine::Fields& f);
        std::shared_ptr<engine::Font> font;
        int fontSize = 0;

        void ApplyTo(engine::Text& text) const;
    };

  private:
    static constexpr float kSmallestFit = 10;
    void ChooseFont(engine::Text& text) const;

    int m_LanguageKey = 0;
    FontAdaptive m_FontAdaptive_SCN, m_FontAdaptive_FCN;
};

/// Shows one of two pictures.
class UIImageLanguage : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;

  private:
    engine::Ref<engine::Object> m_ChineseImg, m_EnglishImg;
};
