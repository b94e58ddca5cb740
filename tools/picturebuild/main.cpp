/*
 * Turns drawings into packed textures, with a second, larger texture for those in the folder of
 * figures. Main reads each drawing once and hands its bytes to Draw; for the second texture,
 * Enlarge first changes the size stated in the drawing's text. A drawing that fails is reported
 * and the rest are still built, but the exit code becomes 1.
 */
#include <filesystem>
#include <iostream>
#include <optional>
#include <pugixml.hpp>
#include <sstream>

#include "Arguments.h"
#include "engine/drawing/Texture.h"
#include "engine/window/PictureCodec.h"
#include "engine_core/Files.h"
#include "recordgen/Text.h"

namespace {

constexpr char kHelp[] =
    "picturebuild CONTENT OUTPUT DRAWING.svg...: draws the pictures of the client\n";

/// Figures are small in battle, where more pixels would only flicker. Lobby pages that show a large
/// figure use a second picture of it, three times as large.
constexpr std::string_view kFigures = "Assets/Res/Model/Raw/";
constexpr int kEnlargement = 3;

// Changes only the width and height of the root element: 40 by 60 becomes 120 by 180. In SVG the
// shapes grow along only if the drawing has a viewBox. Sizes are read as whole numbers, so a
// fraction is dropped.
std::string Enlarge(const std::string& drawing) {
    pugi::xml_document document;
    document.load_buffer(drawing.data(), drawing.size());
    for (const char* length : {"width", "height"}) {
        pugi::xml_attribute pixels = document.document_element().attribute(length);
        pixels = pixels.as_int() * kEnlargement;
    }
    std::ostringstream text;
    document.save(text, "", pugi::format_raw);
    return text.str();
}

/// Draws a picture file. On failure prints the reason and returns false.
bool Draw(const std::filesystem::path& drawing, const std::optional<std::string>& bytes,
          const std::filesystem::path& picture) {
    // Printed as it stands when the file gave no bytes, since nothing is decoded then.
    std::string error = "it cannot be read";
    const auto drawn = bytes ? engine::DecodePicture(*bytes, error, INT64_MAX) : nullptr;
    if (drawn)
        WriteChanged(picture.string(), engine::PackPicture(*drawn));
    else
        std::cerr << drawing.string() << ": " << error << "\n";
    return drawn != nullptr;
}

}  // namespace

int main(int count, char** arguments) {
    if (PrintHelpIfAsked(count, arguments, kHelp)) return 0;
    if (count < 3) {
        std::cerr << kHelp;
        return 1;
    }
    const std::filesystem::path content = arguments[1], output = arguments[2];
    bool hasSucceeded = true;
    for (int i = 3; i < count; ++i) {
        const std::filesystem::path drawing = content / arguments[i];
        const auto bytes = engine::Files::Read(drawing.string());
        // Drops ".svg" so that the endings can be appended: "a.svg" becomes "a.texture" and, for a
        // figure, "a_near.texture".
        const std::filesystem::path picture = (output / arguments[i]).replace_extension();
        // Unlike &&, this operator always evaluates Draw, so an earlier failure does not skip
        // later pictures.
        hasSucceeded &= Draw(drawing, bytes, picture.string() + ".texture");
        if (bytes && std::string_view(arguments[i]).starts_with(kFigures))
            hasSucceeded &= Draw(drawing, Enlarge(*bytes), picture.string() + "_near.texture");
    }
    return hasSucceeded ? 0 : 1;
}
