/*
 * Gives a tree's material a random _WindDir on its first frame, provided that LODMgr exists and
 * its level is above LODTYPE_MID.
 */
#include "display/effects/EffectTreeWind.h"

#include "display/effects/MaterialOf.h"
#include "display/lod/LODMgr.h"
#include "engine_core/Random.h"
#include "tables/lobby/LevelOfDetail.h"

void EffectTreeWind::FirstFrame() {
    if (!LODMgr::Ins() || LODMgr::Ins()->GetLOD() <= LODType::LODTYPE_MID) return;
    const auto tenths = [](int low, int high) {
        // The cast comes before the division, so a draw of 4 gives 0.4 and not 0.
        return static_cast<float>(engine::Random::Int(low, high + 1)) / 10;
    };
    const float a = tenths(1, 9), b = tenths(3, 5), c = tenths(1, 9), d = tenths(1, 7);
    if (const auto material = OwnMaterialOf(*this))
        material->Set("_WindDir", engine::Vec4(a, b, c, d));
}
