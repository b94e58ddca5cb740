/*
 * Adds a count of draws to RandomMgr and keeps one table value per whole percent from 0 to 100.
 * OnInit() must run before GetPRD_C(), which returns 0 until then.
 */
#include "battle/core/PRDMgr.h"

#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/CombatConstants.h"

namespace MOBA {

void PRDMgr::OnInit(int iSeed) {
    // The counter is static, so this restarts it for every PRDMgr at once.
    CurRdCnt = 0;
    RandomMgr::OnInit(iSeed);
    m_Param_C.fill(0);
    const GameCoreDataMgr* tables = GameCoreDataMgr::Instance();
    for (int id = 0; id < static_cast<int>(m_Param_C.size()); ++id) {
        const auto* row = tables ? tables->GetGameData<ResPseudoRandomDescExport>(id) : nullptr;
        // A missing row leaves its 0 in place.
        if (row)
            m_Param_C[id] = row->iParamC();
        else
            LogUtils::LogError("ResPseudoRandomDescExportisnull,id:{0}", id);
    }
}

void PRDMgr::OnUnInit() {
    m_Param_C.fill(0);
    RandomMgr::OnUnInit();
}

int PRDMgr::RandomInt(int iLow, int iHigh) {
    ++CurRdCnt;
    return RandomMgr::RandomInt(iLow, iHigh);
}

int PRDMgr::GetPRD_C(int iProbability) {
    if (iProbability < 0 || iProbability >= static_cast<int>(m_Param_C.size())) return 0;
    return m_Param_C[iProbability];
}

}  // namespace MOBA
