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
    /// Asks the player after any failure of an update. Offers only retry or quit: with half an
    /// update, battles would differ from other clients'. The retry looks for the newest version,
    /// as the server may have deleted the files of the previous one.
    static void AskToRetry(std::string_view missing);

  private:
    engine::Routine Request(std::string address);
    void OnVersionInfo(const VersionInfo& info);
    void ShowForcedUpdate();
};
