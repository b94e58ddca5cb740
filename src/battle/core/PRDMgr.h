#pragma once

#include <array>
#include <cstdint>

#include "base/RandomMgr.h"

namespace MOBA {

/// The random source of a battle, which also knows by how much a chance grows with every miss. A
/// roll for p percent, the n-th since the last success, succeeds when n * GetPRD_C(p) is at least
/// RandomInt(0, 10000).
class PRDMgr : public RandomMgr {
  public:
    /// Number of draws since the battle began, to compare between devices.
    static inline int32_t CurRdCnt = 0;

    /// The battle's tables must be loaded.
    void OnInit(int iSeed) override;
    void OnUnInit() override;
    int RandomInt(int iLow, int iHigh) override;
    /// In 1/10000. Returns 0 when `iProbability` is not from 0 to 100.
    int GetPRD_C(int iProbability) override;

  private:
    std::array<int32_t, 101> m_Param_C{};
};

}  // namespace MOBA
