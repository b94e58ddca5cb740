#pragma once

#include <array>
#include <cstdint>

#include "base/RandomMgr.h"

namespace MOBA {

/// The random source that a battle creates. It knows by how much a chance grows with every miss:
/// whoever rolls one of p percent for the n-th time since its last success wins when
/// n * GetPRD_C(p) is at least RandomInt(0, 10000).
class PRDMgr : public RandomMgr {
  public:
    /// Draws asked for since the battle began, to compare two devices by.
    static inline int32_t CurRdCnt = 0;

    /// The battle's tables must be loaded.
    void OnInit(int iSeed) override;
    void OnUnInit() override;
    int RandomInt(int iLow, int iHigh) override;
    /// In 1/10000; 0 for what is no percentage.
    int GetPRD_C(int iProbability) override;

  private:
    std::array<int32_t, 101> m_Param_C{};
};

}  // namespace MOBA
