/*
 * Connects the controls of a demo scene to what they change. Describe pairs the fields with names,
 * and Created relies on these references when it attaches the handlers, shows a first greeting and
 * fills the list of ships. After that, the code runs only when a control calls one of its
 * handlers.
 */
#include "enginedemo/Harbour.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Object.h"
#include "engine_core/Format.h"

using namespace engine;

void Harbour::Describe(Fields& f) {
    f("bell", &Harbour::m_Bell);
    f("rung", &Harbour::m_RingText);
    f("greeting", &Harbour::m_Greeting);
    f("flameSize", &Harbour::m_FlameSize);
    f("flame", &Harbour::m_Flame);
    f("storm", &Harbour::m_Storm);
    f("name", &Harbour::m_Name);
    f("ship", &Harbour::m_Ship);
    f("boats", &Harbour::m_Boats);
}

void Harbour::Created() {
    Audio::LoadBank(Assets::LoadNow<TextAsset>("demo/sounds.json")->Bytes());
    m_Sound = Audio::Create("event:/demo/bell");

    m_Bell->onClick.Add(Callback<void()>::Of<&Harbour::Ring>(this));
    m_Name->onEndEdit.Add(Callback<void(const std::string&)>::Of<&Harbour::Greet>(this));
    // The rate is proportional to the slider's value: 0.5 gives 30, and 0 gives 0.
    m_FlameSize->onChanged.Add([this](float size) { m_Flame->rate = 60 * size; });
    m_Storm->onChanged.Add([this](bool storm) {
        for (const auto& boat : m_Boats) boat->speed = storm ? 4.0f : 1.0f;
    });
    // Shows a greeting before anything is typed. With an empty name the Chinese line has no name
    // in it, and the English line says "keeper".
    Greet("");
    ListShips();
}

void Harbour::Ring() {
    m_Sound->Start();
    m_RingText->SetText(Format("× {0}", ++m_RingCount));
}

void Harbour::Greet(const std::string& name) {
    m_Greeting->SetText(Format("守灯人{0}，晚上好\nGood evening, <color=#ffd35c>{1}</color>", name,
                               name.empty() ? "keeper" : name));
}

void Harbour::ListShips() {
    for (const char* name :
         {"海燕 Petrel", "晨星 Morning Star", "潮声 Tidesong", "灰鹭 Heron", "远望 Far Sight",
          "归帆 Homeward", "银鱼 Silverfish", "北风 Norther"}) {
        // Each row is a copy placed beside the template, which itself stays unchanged. The name is
        // set before the row is activated.
        Object* row = Copy(m_Ship, m_Ship->Parent());
        row->GetInChildren<Text>(true)->SetText(name);
        row->SetActive(true);
    }
}
