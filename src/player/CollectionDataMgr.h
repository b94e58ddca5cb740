#pragma once

#include <memory>
#include <vector>

#include "base/TMap.h"
#include "net_messages/EquipmentFwd.h"
#include "player/IPlayerData.h"

namespace MobaResDBMeta {
enum class CommonQualityType : int32_t;
}

struct CollectionData {
    int id = 0;
    int quality = 0;  // CommonQualityType
    int level = 1;
    int starlevel = 0;  // 0 = locked
    int maxLevel = 1;
    int maxStarlevel = 1;

    bool Unlock() const { return starlevel > 0; }
};

/// The player's finds: collectables that strengthen the player while owned.
class CollectionDataMgr : public IPlayerData {
  public:
    using Collection = std::shared_ptr<CollectionData>;
    using Collections = std::vector<Collection>;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    // A repeated tap does nothing while the same request is pending.
    void OnC2sCollectionLevelUpReq(int id);
    void OnC2sCollectionStarUpReq(int id);  // the first star unlocks it

    /// Null when there is no such find.
    Collection GetCollectionData(int collectionId) const;
    const Collections& GetCollectionDatas(int quality) const;
    // These append to the list.
    void GetCollectionQualitys(std::vector<MobaResDBMeta::CommonQualityType>& qualityList) const;
    void GetUnLockCollectionDatas(Collections& list) const;
    /// Best first.
    static void Sort(Collections& dataList);

    // --- red dots ---
    /// `bAll`: includes finds that are still locked but could be unlocked now.
    bool IsVisiableRedPoint(bool bAll) const;
    static bool IsVisiableRedPoint(const CollectionData& data);
    static bool IsStarUpVisiableRedPoint(const CollectionData& data);
    static bool IsLevelUpVisiableRedPoint(const CollectionData& data);
    // False when there is no such find.
    bool IsVisiableRedPoint(int collectionId) const;
    bool IsStarUpVisiableRedPoint(int collectionId) const;
    bool IsLevelUpVisiableRedPoint(int collectionId) const;

  private:
    void OnS2cCollectionLevelUpRsp(const proto::S2cCollectionLevelUpRsp& rsp);
    void OnS2cCollectionStarUpRsp(const proto::S2cCollectionStarUpRsp& rsp);

    MOBA::TMap<int, Collections> m_AllCollections;  // by quality
};
