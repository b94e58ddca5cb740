#pragma once

#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

/// Marks accounts at the account service as belonging to suspected minors, to test how the game
/// treats them. Sends nothing unless the setting "FaceSDK.Url" has the address of the service.
class FaceSDKUtil {
  public:
    static engine::Routine FlagSuspectedUnAdult(std::string email);
    static engine::Routine DeleteUnAdultFlag(std::string email);

    /// The form of an address that may be logged: "a***@example.com".
    static std::string Masked(std::string_view email);
};

/// Marks one account. Used by a button in a test scene.
class FaceSDKMono : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;
    void FlagSuspectUnAdult();

    std::string m_EmailAddr;
};
