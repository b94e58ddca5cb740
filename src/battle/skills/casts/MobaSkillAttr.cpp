/*
 * Sizes the attribute store by the ResSkillAttrType range and zeroes the base values from id 1 up.
 */
#include "battle/skills/casts/MobaSkillAttr.h"

#include "tables/battle/Attributes.h"

namespace {
constexpr int kAttributes = static_cast<int>(ResSkillAttrType::EN_SKILLATTR_MAX);
}

MobaSkillAttr::MobaSkillAttr() : AttrBase(kAttributes) {}

void MobaSkillAttr::OnInit() {
    for (int id = 1; id < kAttributes; ++id) AttrOpeSet(id, 0, ATTRADDTYPE::ATTRADD_BASE);
}
