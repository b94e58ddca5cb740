#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/LogicVector3.h"
#include "base/TList.h"

class BattleActor;

/// One attribute of an item that lies on the map.
struct BattleItemDropsAttr {
    int32_t id = 0;
    int32_t attrType = 0;
    int32_t attrAddType = 0;
    int32_t value = 0;
    int32_t attrParam = 0;
};

/// An item that lies on the map. Copies share the two attribute lists.
struct BattleItemDropsInfo {
    using AttrList = std::shared_ptr<MOBA::TList<BattleItemDropsAttr>>;

    int32_t dropObjectID = 0;
    int32_t actorObjID = 0;  // the unit that dropped it
    MOBA::LogicVector3 dropPosition;
    float dropObjectCount = 0;
    int32_t dropItemResID = 0;
    int32_t dropTime = 0;  // ms
    int32_t itemType = 0;
    int32_t equipItemType = 0;
    int32_t itemSubType = 0;
    int32_t itemSurviveTime = 0;               // ms
    BattleActor* killAutoPickActor = nullptr;  // never set
    bool isOnThrowEquip = false;
    int32_t equipid = 0;
    int32_t qualityType = 0;
    int32_t equipType = 0;
    int32_t dropItemType = 0;
    BattleItemDropsAttr fixedAttr;
    AttrList mainAttrList;
    AttrList randomAttrList;
    int32_t itemDelayPickTime = 0;  // ms

    void OnCreate();
    void Release();
    std::string ToString() const;
};
