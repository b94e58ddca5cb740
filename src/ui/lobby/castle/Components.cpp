/*
 * Adds the windows and widgets of the castle pages to the class registry, each under its own class
 * name. The windows are opened by these same strings, for example "UICastleWallLevelUp" in a
 * ShowWindow call and "UICastleWall" in the list of places, so a name must be changed in both
 * spots together.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/castle/UICastleList.h"
#include "ui/lobby/castle/UICastleWall.h"
#include "ui/lobby/castle/UIWallBuildWidget.h"
#include "ui/lobby/castle/UIWallEquipWidget.h"

void RegisterCastleScreens(engine::Classes& classes) {
    classes.Add<UICastleItemWidget>("UICastleItemWidget");
    classes.Add<UICastleList>("UICastleList");
    classes.Add<UICastleWall>("UICastleWall");
    classes.Add<UICastleWallLevelUp>("UICastleWallLevelUp");
    classes.Add<UICastleWallSkillChoose>("UICastleWallSkillChoose");
    classes.Add<UIWallAddSkillItemWidget>("UIWallAddSkillItemWidget");
    classes.Add<UIWallBuildWidget>("UIWallBuildWidget");
    classes.Add<UIWallEquipItemWidget>("UIWallEquipItemWidget");
    classes.Add<UIWallEquipWidget>("UIWallEquipWidget");
    classes.Add<UIWallItemWidget>("UIWallItemWidget");
    classes.Add<UIWallLevelUpWidget>("UIWallLevelUpWidget");
    classes.Add<UIWallSkillChooseItemWidget>("UIWallSkillChooseItemWidget");
    classes.Add<UIWallSkillItemWidget>("UIWallSkillItemWidget");
}
