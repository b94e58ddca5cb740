#pragma once

#include <string>
#include <vector>

#include "base/TMap.h"
#include "engine/assets/Asset.h"

/// The file that says which atlas holds which pictures:
///
///     <SpriteAtlasRoot>
///       <AtlasName Name="Assets/Res/UI/Atlas/Common_Atlas.spriteatlas">
///         <SpriteName Name="youjian_icon"/>
class UIAtlasXmlParse {
  public:
    /// Names of pictures by the path of their atlas.
    using AtlasSprites = MOBA::TMap<std::string, std::vector<std::string>>;

    /// Adds to what the map holds. Entries that are damaged are logged and left out.
    static void Deserialize(const engine::AssetPtr& prefab, AtlasSprites& atlasSpriteDic);
    /// False when the file cannot be written.
    static bool Serializable(const std::string& path, const AtlasSprites& atlasSpriteDic);
};
