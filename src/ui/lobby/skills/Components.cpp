/*
 * Registers the six classes behind the skill list, the details page and its tips in the engine's
 * class table, each under a string spelled like its type.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/skills/UISkillUpgradeDetails.h"
#include "ui/lobby/skills/UISkillUpgradeMain.h"

void RegisterSkillScreens(engine::Classes& classes) {
    classes.Add<UISkillUpgradeAttrItem>("UISkillUpgradeAttrItem");
    classes.Add<UISkillUpgradeDetails>("UISkillUpgradeDetails");
    classes.Add<UISkillUpgradeDetailsItem>("UISkillUpgradeDetailsItem");
    classes.Add<UISkillUpgradeItem>("UISkillUpgradeItem");
    classes.Add<UISkillUpgradeMain>("UISkillUpgradeMain");
    classes.Add<UISkillUpgradeTips>("UISkillUpgradeTips");
}
