#pragma once

#include <string>
#include <string_view>

#include "engine/framework/ProcedureComponent.h"
#include "engine/objects/Routine.h"

struct VersionInfo;

/// Asks the version server for the newest version.
class ProcedureCheckVersion : public engine::Procedure {
  public:
    void Enter() override;

  private:
    engine::Routine Ask(std::string address);
    void OnVersionInfo(const VersionInfo& info);
    void AskForNewClient();
    void AskAgain(std::string_view missing);
};
