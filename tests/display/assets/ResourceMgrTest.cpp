/*
 * Checks how the asset cache matches paths, and from when until when a manager serves table bytes.
 * A manager becomes the current instance in `OnCreate`, serves bytes through `ResourceMgrExport`
 * from `OnInit` on, and gives up both roles when destroyed.
 */
#include "display/assets/ResourceMgr.h"

#include <gtest/gtest.h>

#include "LogCapture.h"

namespace {

TEST(ResourceMgrTest, CacheLookupIsCaseInsensitive) {
    const LogCapture log;
    ResourceMgr mgr;
    mgr.OnCreate();
    const auto table = std::make_shared<engine::TextAsset>("rows");
    mgr.AddCacheObjectDic("Assets/Res/data/bin/SkillDesc_Res.bytes", table);
    // This path differs from the first in case alone, so it counts as a duplicate: the first asset
    // stays, and nothing is logged.
    mgr.AddCacheObjectDic("Assets/Res/data/bin/skilldesc_res.bytes",
                          std::make_shared<engine::TextAsset>("others"));
    mgr.AddCacheObjectDic("none", nullptr);
    EXPECT_EQ(mgr.GetResAsset("assets/res/data/bin/skilldesc_res.bytes"), table);
    EXPECT_FALSE(mgr.HasCacheObject("none"));
    EXPECT_EQ(log.Text(), "");

    mgr.RemoveCacheObjectDic("ASSETS/Res/data/bin/SkillDesc_Res.bytes");
    EXPECT_EQ(mgr.GetResAsset("Assets/Res/data/bin/SkillDesc_Res.bytes"), nullptr);
    // A failed lookup logs the path as the caller wrote it, not in lower case.
    EXPECT_NE(log.Text().find("请检查！！！respath: Assets/Res/data/bin/SkillDesc_Res.bytes"),
              std::string::npos);
}

TEST(ResourceMgrTest, ServesTablesFromInitUntilDestroyed) {
    // Remembers the export used without a manager, to compare addresses before and after.
    const ResourceMgrExport& without = ResourceMgrExport::Instance();
    {
        ResourceMgr mgr;
        mgr.OnCreate();
        EXPECT_EQ(ResourceMgr::instance(), &mgr);
        EXPECT_EQ(&ResourceMgrExport::Instance(), &without);
        mgr.OnInit();
        mgr.AddCacheObjectDic("Some.bytes", std::make_shared<engine::TextAsset>("rows"));
        EXPECT_EQ(ResourceMgrExport::Instance().GetResBytes("Some.bytes"), "rows");
    }
    EXPECT_EQ(ResourceMgr::instance(), nullptr);
    EXPECT_EQ(&ResourceMgrExport::Instance(), &without);
}

}  // namespace
