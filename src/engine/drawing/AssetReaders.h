#pragma once

#include <string>

#include "engine/assets/Asset.h"

namespace engine {

// Readers for Assets::AddReader.

/// <material shader="Effect_Mid/Additive" texture="Assets/.../glow.png" colour="#ff8000">
///   <keyword>MASK_ON</keyword>
///   <number name="_Brightness" value="2"/>
///   <vector name="_UVTile" value="0 0 0.5 0.5"/>
///   <picture name="_MaskTex" value="Assets/.../ray.png"/>
/// </material>
AssetPtr ReadMaterial(const std::string& path, std::string bytes, std::string& error);

/// Reads a mesh in the ".obj" format: corners, texture coordinates and faces.
AssetPtr ReadMesh(const std::string& path, std::string bytes, std::string& error);

}  // namespace engine
