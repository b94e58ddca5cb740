/*
 * Describes the fields of an atlas and finds its images by name with a linear search. An empty
 * name counts as unknown, even if an entry has no name.
 */
#include "display/batch/DynAtlas.h"
#include "engine/drawing/Material.h"

#include <algorithm>

#include "engine/objects/Classes.h"
#include "foundation/LogUtils.h"

void DynSpriteData::Describe(engine::Fields& f) {
    f("name", &DynSpriteData::name);
    f("imageRect", &DynSpriteData::imageRect);
    f("uvRect", &DynSpriteData::uvRect);
}

void DynAtlas::Describe(engine::Fields& f) {
    f("m_Material", &DynAtlas::m_Material);
    f("mSprites", &DynAtlas::mSprites);
}

const DynSpriteData* DynAtlas::GetSprite(std::string_view name) const {
    const auto found =
        name.empty() ? mSprites.end() : std::ranges::find(mSprites, name, &DynSpriteData::name);
    // Points into mSprites, so the result is valid only until that list changes.
    if (found != mSprites.end()) return &*found;
    LogUtils::LogError("m_DynAtlasisnull,name:{0}", name);
    return nullptr;
}
