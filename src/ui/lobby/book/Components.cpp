/*
 * Adds the bestiary's two windows and four widgets to the class registry, each under its own class
 * name, which ShowWindow also uses for UITujianD.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/book/UITujian.h"

void RegisterBookScreens(engine::Classes& classes) {
    classes.Add<UITujian>("UITujian");
    classes.Add<UITujianD>("UITujianD");
    classes.Add<UITujianItemWidget>("UITujianItemWidget");
    classes.Add<UITujianRecommendSkillWidget>("UITujianRecommendSkillWidget");
    classes.Add<UITujianSubTabWidget>("UITujianSubTabWidget");
    classes.Add<UITujianTabWidget>("UITujianTabWidget");
}
