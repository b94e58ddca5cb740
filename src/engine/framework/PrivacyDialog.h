#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace engine {

/// Asks the player to accept the privacy terms when the login SDK requires it. The start-up scene
/// sets its texts in several languages, as the language setting is only read once they are
/// accepted.
class PrivacyDialog : public Component {
  public:
    static void Describe(Fields& f);
    void Created() override;
    void Destroyed() override;

  private:
    void Open();
    std::string m_Title, m_Message, m_Agree, m_Refuse;
};

}  // namespace engine
