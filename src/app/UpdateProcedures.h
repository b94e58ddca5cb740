#pragma once

#include <cstdint>

#include "engine/framework/ProcedureComponent.h"
#include "engine/framework/ResourceUpdater.h"

// The way from an older version of the game's files to that of the version server, one procedure
// after the other. It begins with ProcedureCheckVersion.

/// Downloads the list of files.
class ProcedureUpdateVersion : public engine::Procedure {
  public:
    void Enter() override;

  private:
    void Start();

    engine::ResourceUpdater::ListNumbers m_Numbers;
};

/// Looks for damage in what was downloaded before.
class ProcedureVerifyResources : public engine::Procedure {
  public:
    void Enter() override;

  private:
    void ShowProgress() const;

    int32_t m_Verified = 0, m_Count = 0;
};

/// Finds out what is missing, and asks the player whether it may be downloaded.
class ProcedureCheckResources : public engine::Procedure {
  public:
    void Enter() override;

  private:
    void OnChecked(const engine::ResourceUpdater::Missing& missing);
};

/// Downloads it.
class ProcedureUpdateResources : public engine::Procedure {
  public:
    void Enter() override;

  private:
    void AskForMobileData();
    void Start();
    void ShowProgress(int64_t downloaded) const;

    int64_t m_TotalCompressedLength = 0;
};
