#pragma once

#include <array>
#include <cstdint>

namespace MOBA {

class StateVisitor;

/// The only source of randomness in a battle. Two devices that start with the same seed draw the
/// same numbers, as long as both draw in the same order. Code that may run differently on each of
/// them, such as the display, must never draw from it.
///
/// The minimal standard generator (16807 modulo 2^31 - 1), shuffled through a table of 32.
class RandomMgr {
  public:
    RandomMgr() = default;
    RandomMgr(const RandomMgr&) = delete;
    RandomMgr& operator=(const RandomMgr&) = delete;
    virtual ~RandomMgr() = default;

    virtual void OnInit(int iSeed) { SetSeed(iSeed); }
    virtual void OnUnInit() { SetSeed(0); }
    /// Restarts the sequence of this seed. A seed and its negative give the same sequence.
    virtual void SetSeed(int iSeed);

    /// Returns a number from iLow to iHigh, inclusive. Returns iLow without a draw unless iHigh is
    /// larger.
    virtual int RandomInt(int iLow, int iHigh);
    /// Returns by how much a chance of `iProbability` percent grows with every miss; see PRDMgr.
    virtual int GetPRD_C(int /*iProbability*/) { return 0; }

    /// Returns the next raw draw: 1 to 2147483646. Only seed 2147483647 starts with a 0.
    int GenerateRandomNumber();

    void State(StateVisitor& visit) const;

  private:
    static constexpr int NTAB = 32;
    static constexpr int MAX_RANDOM_RANGE = 2147483647;  ///< the generator's modulus

    void Step();
    void FillTable();

    int32_t m_idum = 0;  ///< state; not above 0 before the table is filled
    int32_t m_iy = 0;    ///< last draw; 0 before the table is filled
    std::array<int32_t, NTAB> m_iv{};
};

}  // namespace MOBA
