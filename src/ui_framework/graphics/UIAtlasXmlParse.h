#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"

/// Reads the file that lists the pictures in each atlas. The build generates it.
///
///     <SpriteAtlasRoot>
///       <AtlasName Name="Assets/Res/UI/Atlas/Common_Atlas.spriteatlas">
///         <SpriteName Name="youjian_icon"/>
class UIAtlasXmlParse {
  public:
    /// Picture names by the path of their atlas.
    using AtlasSprites = MOBA::TMap<std::string, std::vector<std::string>>;

    /// Adds the file's entries to the map. Damaged entries are logged and left out.
    static void Deserialize(std::string_view bytes, AtlasSprites& atlasSpriteDic);
};
