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
    engine::Routine Request(std::string address);
    void OnVersionInfo(const VersionInfo& info);
    void ShowForcedUpdate();
    void AskToRetry(std::string_view missing);
};
