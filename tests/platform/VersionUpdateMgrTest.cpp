#include "platform/VersionUpdateMgr.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "engine/framework/GameVersion.h"
#include "platform/UIVersionConfig.h"

namespace {

TEST(VersionUpdateMgrTest, ServerVersionRepeatsTheFirstThreeParts) {
    LogCapture log;
    engine::GameVersion::text = "1.2.3.4";
    VersionUpdateMgr versions;
    versions.Start();
    EXPECT_EQ(versions.GetClientVersion(), "1.0.0.0") << "the default, before OnCreate()";
    EXPECT_THAT(log.Text(), testing::HasSubstr("client3Version=1.0.0"));

    versions.OnCreate();
    versions.Start();
    EXPECT_EQ(versions.GetClientVersion(), "1.2.3.4");
    EXPECT_EQ(versions.GetClient3Version(), "1.2.3");
    EXPECT_EQ(versions.GetUIVersionConfig()->Get_3Version_1Res(), "1.2.3.1.2.3");
    versions.OnDestory();
}

}  // namespace
