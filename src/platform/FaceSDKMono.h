#pragma once

#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

/// Marks accounts as those of suspected minors at the account service, to test what the game does
/// with such players. Where it is asked, the setting "FaceSDK.Url" says; without one nothing is
/// sent.
class FaceSDKUtil {
  public:
    static engine::Routine FlagSuspectedUnAdult(std::string email);
    static engine::Routine DeleteUnAdultFlag(std::string email);

    /// What the log may show of an address: "a***@example.com".
    static std::string Masked(std::string_view email);
};

/// Marks one account. Stands on a button of a scene for tests.
class FaceSDKMono : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;
    void FlagSuspectUnAdult();

    std::string m_EmailAddr;
};
