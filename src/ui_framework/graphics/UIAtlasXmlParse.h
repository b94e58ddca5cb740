#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"

/// The file that says which atlas holds which pictures; the build writes it from the atlases.
///
///     <SpriteAtlasRoot>
///       <AtlasName Name="Assets/Res/UI/Atlas/Common_Atlas.spriteatlas">
///         <SpriteName Name="youjian_icon"/>
class UIAtlasXmlParse {
  public:
    /// Names of pictures by the path of their atlas.
    using AtlasSprites = MOBA::TMap<std::string, std::vector<std::string>>;

    /// Adds to what the map holds. Entries that are damaged are logged and left out.
    static void Deserialize(std::string_view bytes, AtlasSprites& atlasSpriteDic);
};
