/*
 * Sets up and releases the attribute data of a dropped item, and formats its ids as text.
 */
#include "battle/map/BattleItemDropsInfo.h"

void BattleItemDropsInfo::OnCreate() {
    fixedAttr = {};
    mainAttrList = std::make_shared<MOBA::TList<BattleItemDropsAttr>>();
    randomAttrList = std::make_shared<MOBA::TList<BattleItemDropsAttr>>();
}

void BattleItemDropsInfo::Release() {
    killAutoPickActor = nullptr;
    // Copies share these lists, so releasing one copy affects the others. The null check allows a
    // repeated call.
    for (AttrList* list : {&mainAttrList, &randomAttrList}) {
        if (*list) (*list)->Release();
        list->reset();
    }
}

std::string BattleItemDropsInfo::ToString() const {
    return "DropObjectID = " + std::to_string(dropObjectID) +
           " \n actorObjID =   " + std::to_string(actorObjID) +
           " \n dropItemResID = " + std::to_string(dropItemResID) + " \n";
}
