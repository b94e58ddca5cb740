/*
 * Checks that curves parsed from XML come back as lists of points by key, and that a damaged curve
 * leaves its neighbours usable. The curves are reached through static calls, so they last beyond a
 * single lookup until Clean drops them.
 */
#include "battle/map/CurveMgr.h"

#include <gmock/gmock.h>

#include "LogCapture.h"

namespace {

std::vector<LogicVector3> Path(int key) {
    TList<LogicVector3> path;
    // This point must be gone afterwards, even when the key is unknown.
    path.Add({1, 2, 3});
    CurveMgr::GetCurvePathByKey(key, path);
    std::vector<LogicVector3> points;
    for (const LogicVector3& point : path) points.push_back(point);
    return points;
}

TEST(CurveMgr, SkipsDamagedCurvesAndKeepsTheOthers) {
    const LogCapture log;
    CurveMgr::ParseCurveXml(R"(<?xml version="1.0"?>
<curves>
  <c CurveId="1"><info/><points>
    <p CurveIndex="3" CurveVectorX="10" CurveVectorY="0" CurveVectorZ="-5"/>
    <p CurveIndex="1" CurveVectorX="20" CurveVectorY="0" CurveVectorZ="0"/>
  </points></c>
  <c CurveId="2"><info/><points><p CurveIndex="1" CurveVectorX="much"/></points></c>
  <c CurveId="1"><info/><points/></c>
  <c CurveId="3"><info/><points>
    <p CurveIndex="1" CurveVectorX="1" CurveVectorY="1" CurveVectorZ="1"/>
  </points></c>
</curves>)");
    // Points keep their order in the text despite the indices 3 and 1, and the later empty curve 1
    // changes nothing.
    EXPECT_THAT(Path(1), testing::ElementsAre(LogicVector3(10, 0, -5), LogicVector3(20, 0, 0)));
    EXPECT_THAT(Path(2), testing::IsEmpty());
    EXPECT_EQ(Path(3).size(), 1u);
    EXPECT_THAT(log.Text(), testing::HasSubstr("damaged curve 2"));
    CurveMgr::Clean();
    EXPECT_THAT(Path(1), testing::IsEmpty());
}

}  // namespace
