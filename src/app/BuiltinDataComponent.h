#pragma once

#include <string>

#include "engine/framework/FrameworkComponent.h"

/// What the build brings along for the time before anything is loaded: which version it is, and the
/// few texts that are needed by then.
class BuiltinDataComponent : public engine::FrameworkComponent {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;

  private:
    void ParseBuildInfo() const;
    void ParseDefaultDictionary() const;

    std::string m_BuildInfo, m_DefaultDictionary;  // asset paths
};
