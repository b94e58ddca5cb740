#pragma once

#include <string_view>
#include <vector>

#include "battle/Fwd.h"

struct Curve {
    int m_CurveKey = -1;
    std::vector<LogicVector3> logicPointList;
};

/// The routes of patrolling units, from one file. Never loaded, as no unit of the game patrols.
class CurveMgr {
  public:
    static constexpr const char* m_CurveDataPath = "data/Curve/curveXml";

    static void PreloadCurveData();
    static void ParseCurveXml(std::string_view bytes);
    /// Empties the list when there is no such curve.
    static void GetCurvePathByKey(int key, TList<LogicVector3>& outPath);
    static void Clean();

  private:
    static inline std::vector<Curve> m_CurveList;
};
