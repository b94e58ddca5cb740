#pragma once

#include <cstdint>

#include "engine/framework/ProcedureComponent.h"
#include "engine/framework/ResourceUpdater.h"

// The procedures that update the game's files to the version server's version, one after another.
// ProcedureCheckVersion starts them.

/// Downloads the version list, which names all files of the newest version.
class ProcedureUpdateVersion : public engine::Procedure {
  public:
    void Enter() override;
};

/// Checks files from earlier downloads for damage.
class ProcedureVerifyResources : public engine::Procedure {
  public:
    void Enter() override;

  private:
    void ShowProgress() const;

    int32_t m_Verified = 0, m_Count = 0;
    bool m_AreAllIntact = true;
};

/// Determines which files are missing, and asks the player whether to download them.
class ProcedureCheckResources : public engine::Procedure {
  public:
    void Enter() override;

  private:
    void OnChecked(const engine::ResourceUpdater::MissingFiles& missing);
};

/// Downloads the missing files.
class ProcedureUpdateResources : public engine::Procedure {
  public:
    void Enter() override;

  private:
    void ConfirmMobileData();
    void Start();
    void ShowProgress(int64_t downloaded) const;

    int64_t m_TotalCompressedLength = 0;
};
