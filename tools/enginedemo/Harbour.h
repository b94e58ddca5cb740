#pragma once

#include <string>
#include <vector>

#include "engine/device/Audio.h"
#include "engine/objects/Component.h"

namespace engine {
class Animator;
class Button;
class InputField;
class Object;
class ParticleSystem;
class Slider;
class Text;
class Toggle;
}  // namespace engine

/// The behaviour of the demo's controls, which `content/demo/harbour.scene` assigns.
class Harbour : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;

  private:
    void Ring();
    void Greet(const std::string& name);
    void ListShips();

    engine::Ref<engine::Button> m_Bell;
    engine::Ref<engine::Text> m_RingText, m_Greeting;
    engine::Ref<engine::Slider> m_FlameSize;
    engine::Ref<engine::ParticleSystem> m_Flame;
    engine::Ref<engine::Toggle> m_Storm;
    engine::Ref<engine::InputField> m_Name;
    engine::Ref<engine::Object> m_Ship;  // a row of the list, copied for each ship
    std::vector<engine::Ref<engine::Animator>> m_Boats;

    std::unique_ptr<engine::SoundInstance> m_Sound;
    int m_RingCount = 0;
};
