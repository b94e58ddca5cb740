#include "base/RandomMgr.h"

#include "base/StateVisitor.h"

namespace MOBA {

void RandomMgr::SetSeed(int iSeed) {
    m_idum = iSeed >= 0 ? -iSeed : iSeed;
    m_iy = 0;
}

/// Sets m_idum to m_idum * 16807 modulo 2^31 - 1, in steps that fit into 32 bits.
void RandomMgr::Step() {
    constexpr int kFactor = 16807;
    constexpr int kQuotient = MAX_RANDOM_RANGE / kFactor, kRemainder = MAX_RANDOM_RANGE % kFactor;
    const int k = m_idum / kQuotient;
    m_idum = kFactor * (m_idum - k * kQuotient) - kRemainder * k;
    if (m_idum < 0) m_idum += MAX_RANDOM_RANGE;
}

void RandomMgr::FillTable() {
    constexpr int kWarmUp = 8;
    m_idum = -m_idum <= 1 ? 1 : -m_idum;
    for (int j = NTAB + kWarmUp - 1; j >= 0; --j) {
        Step();
        if (j < NTAB) m_iv[j] = m_idum;
    }
    m_iy = m_iv[0];
}

int RandomMgr::GenerateRandomNumber() {
    if (m_idum <= 0 || m_iy == 0) FillTable();
    Step();
    int32_t& slot = m_iv[m_iy / (1 + (MAX_RANDOM_RANGE - 1) / NTAB)];
    m_iy = slot;
    slot = m_idum;
    return m_iy;
}

void RandomMgr::State(StateVisitor& visit) const {
    visit("m_idum", m_idum);
    visit("m_iy", m_iy);
    visit("m_iv", m_iv);
}

int RandomMgr::RandomInt(int iLow, int iHigh) {
    const int count = iHigh - iLow + 1;  // below 2, too, when a very wide range overflows
    if (count < 2) return iLow;

    constexpr uint32_t kDraws = uint32_t{MAX_RANDOM_RANGE} + 1;
    // Reject draws above the last multiple of `count`: they would favour low numbers.
    const int last = static_cast<int>(kDraws / count * count - 1);
    int draw = GenerateRandomNumber();
    while (draw > last) draw = GenerateRandomNumber();
    return iLow + draw % count;
}

}  // namespace MOBA
