#include <zlib.h>

#include <filesystem>
#include <iostream>
#include <optional>
#include <pugixml.hpp>
#include <sstream>

#include "engine/core/Files.h"
#include "engine/drawing/Texture.h"
#include "engine/window/Pictures.h"
#include "recordgen/Text.h"

namespace {

void AddNumber(std::string& bytes, size_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
}

void AddChunk(std::string& file, const std::string& name, const std::string& content) {
    const std::string bytes = name + content;
    AddNumber(file, content.size());
    file += bytes;
    AddNumber(file, crc32(0, reinterpret_cast<const Bytef*>(bytes.data()),
                          static_cast<uInt>(bytes.size())));
}

std::string Packed(const std::string& bytes) {
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
              reinterpret_cast<const Bytef*>(bytes.data()), bytes.size(), Z_BEST_SPEED);
    packed.resize(size);
    return packed;
}

/// A PNG file that is read as fast as can be: its rows are not filtered, and packed lightly.
std::string PngOf(const engine::Texture& picture) {
    const auto width = static_cast<size_t>(picture.Width());
    const auto height = static_cast<size_t>(picture.Height());
    std::string rows;
    for (size_t y = 0; y < height; ++y) {
        rows += '\0';
        rows.append(reinterpret_cast<const char*>(&picture.Pixels()[y * width]), width * 4);
    }
    std::string header;
    AddNumber(header, width);
    AddNumber(header, height);
    header += {8, 6, 0, 0, 0};  // eight bits a channel, RGBA

    std::string file = "\x89PNG\r\n\x1a\n";
    AddChunk(file, "IHDR", header);
    AddChunk(file, "IDAT", Packed(rows));
    AddChunk(file, "IEND", "");
    return file;
}

/// Figures are small in battle, where more pixels would only flicker. Pages of the lobby that one
/// of them fills have it three times as large, in a picture of its own.
constexpr std::string_view kFigures = "Assets/Res/Model/Raw/";
constexpr int kNearer = 3;

std::string Nearer(const std::string& drawing) {
    pugi::xml_document document;
    document.load_buffer(drawing.data(), drawing.size());
    for (const char* length : {"width", "height"}) {
        pugi::xml_attribute pixels = document.document_element().attribute(length);
        pixels = pixels.as_int() * kNearer;
    }
    std::ostringstream text;
    document.save(text, "", pugi::format_raw);
    return text.str();
}

/// False when it cannot be drawn; the reason goes to the console.
bool Draw(const std::filesystem::path& drawing, const std::optional<std::string>& bytes,
          const std::filesystem::path& picture) {
    std::string error = "it cannot be read";
    const auto drawn = bytes ? engine::DecodePicture(*bytes, error, INT64_MAX) : nullptr;
    if (drawn)
        WriteChanged(picture.string(), PngOf(*drawn));
    else
        std::cerr << drawing.string() << ": " << error << "\n";
    return drawn != nullptr;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "picturebuild CONTENT OUTPUT DRAWING.svg...: draws pictures as PNG files\n";
        return 1;
    }
    const std::filesystem::path content = arguments[1], output = arguments[2];
    bool isSound = true;
    for (int i = 3; i < count; ++i) {
        const std::filesystem::path drawing = content / arguments[i];
        const auto bytes = engine::Files::Read(drawing.string());
        const std::filesystem::path picture = (output / arguments[i]).replace_extension();
        isSound &= Draw(drawing, bytes, picture.string() + ".png");
        if (bytes && std::string_view(arguments[i]).starts_with(kFigures))
            isSound &= Draw(drawing, Nearer(*bytes), picture.string() + "_near.png");
    }
    return isSound ? 0 : 1;
}
