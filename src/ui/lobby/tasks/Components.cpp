/*
 * Adds five classes, among them UIBPMain and its row widget, to the registry, each under a string
 * equal to its class name.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/tasks/UIBPMain.h"
#include "ui/lobby/tasks/UIDailyTasks.h"

void RegisterTaskScreens(engine::Classes& classes) {
    classes.Add<UIBPAwardItemWidget>("UIBPAwardItemWidget");
    classes.Add<UIBPMain>("UIBPMain");
    classes.Add<UIDailyTaskItemWidget>("UIDailyTaskItemWidget");
    classes.Add<UIDailyTaskRewardItemWidget>("UIDailyTaskRewardItemWidget");
    classes.Add<UIDailyTasks>("UIDailyTasks");
}
