/*
 * Turns the bytes of a picture file into a texture, and a texture into a packed file. The first
 * bytes choose the path: packed files go to the texture as they are, still compressed, while a png
 * or svg is decoded by SDL_image, converted to RGBA and copied row by row. Anything without a
 * known signature is tried as an svg. Sizes are checked before the decoder runs, so that it does
 * not allocate memory for a huge picture. A failed step leaves its reason in `error`; if that is
 * empty, SDL's own message is used.
 */
#include "engine/window/PictureCodec.h"

#include <SDL_image.h>
#include <lz4hc.h>

#include <algorithm>
#include <cstring>
#include <pugixml.hpp>
#include <sstream>
#include <string_view>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

using SdlSurface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
using Stream = std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>;

constexpr std::string_view kPngSignature = "\x89PNG\r\n\x1a\n";

constexpr std::string_view kPackedSignature = "texture\n";
/// Follows kPackedSignature. After it come the pixels: rows from the top, packed with LZ4.
///
/// To change this format, also rename the files ("x.texture"). Clients of several versions receive
/// the same updates: with a new name, they use their own pictures instead of unreadable ones.
struct PackedSize {
    // Copied to and from the file as it lies in memory, thus in the byte order of the machine.
    int32_t width, height;
};
// 8 bytes of signature and 8 of size: the pixels begin at byte 16.
constexpr size_t kPackedPixelsAt = kPackedSignature.size() + sizeof(PackedSize);
/// Not LZ4HC_CLEVEL_MIN: since LZ4 1.10, that packs less tightly.
constexpr int kPackingLevel = 3;

// 16,777,216 pixels, which take 64 MiB at 4 bytes each.
constexpr int64_t kMaxPixels = 4096 * 4096;

SdlSurface Owned(SDL_Surface* surface) {
    return {surface, &SDL_FreeSurface};
}

// The stream reads from `bytes` without copying them, so they must outlive it.
Stream StreamOf(const std::string& bytes) {
    return {SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), &SDL_RWclose};
}

// Divides, as the product of two 32-bit numbers from a file could overflow. With a height of 4096,
// the largest width is 16,777,216 / 4096 = 4096. Zero is ruled out before the division.
bool IsTooLarge(int64_t width, int64_t height) {
    return width <= 0 || height <= 0 || width > kMaxPixels / height;
}

// Reads four bytes, the highest first: 0, 0, 1, 0 gives 256. Without the cast, bytes from 128
// would be negative where char is signed. `at` must not lie beyond the end, or substr() throws.
int64_t NumberAt(std::string_view png, size_t at) {
    int64_t number = 0;
    for (const char byte : png.substr(at, 4)) number = number << 8 | static_cast<uint8_t>(byte);
    return number;
}

std::shared_ptr<Texture> Packed(const std::string& bytes, std::string& error) {
    if (bytes.size() <= kPackedPixelsAt) {
        error = "the picture is cut short";
        return nullptr;
    }
    PackedSize size;
    // Copied rather than cast, as the bytes in a string need not be aligned for an int32_t.
    std::memcpy(&size, &bytes[kPackedSignature.size()], sizeof size);
    if (IsTooLarge(size.width, size.height) || bytes.size() > LZ4_MAX_INPUT_SIZE) {
        error = "the picture is too large";
        return nullptr;
    }
    return std::make_shared<Texture>(size.width, size.height, bytes.substr(kPackedPixelsAt));
}

// In a png, the signature (8 bytes) and the length and type of the first chunk (4 each) come
// before the width, hence 16. Files too short for this header are left to the library to reject.
// `error` must be empty on entry.
SDL_Surface* DecodePng(const std::string& bytes, std::string& error) {
    constexpr size_t kWidthAt = 16, kHeightAt = 20, kHeader = 24;
    if (bytes.size() >= kHeader &&
        IsTooLarge(NumberAt(bytes, kWidthAt), NumberAt(bytes, kHeightAt)))
        error = "the picture is too large";
    return error.empty() ? IMG_LoadPNG_RW(StreamOf(bytes).get()) : nullptr;
}

/// Rewrites a drawing so that the svg library reads it correctly. The library would draw shapes in
/// comments, skip tags like "<stop/>", and read past the end of a gradient with a single stop.
std::string NormaliseSvg(const pugi::xml_document& document) {
    // The nodes are selected before the loop, so the twins are not doubled again. Stops a, b
    // become a, a, b, b, which looks the same, as twins share position and colour.
    for (const pugi::xpath_node& found : document.select_nodes("//stop")) {
        pugi::xml_node twin = found.parent().insert_child_before("stop", found.node());
        for (const pugi::xml_attribute& one : found.node().attributes()) twin.append_copy(one);
    }
    std::ostringstream text;
    // The parser drops comments by default, so they are absent from the saved text.
    document.save(text, "");
    return text.str();
}

// The order of the checks matters: width and height must be known to be positive before the
// division by their product. Counting '<' also counts closing tags and comments, so it is at least
// the number of elements. At 1000 x 1000 pixels, the default limit of 300,000,000 allows 300 of
// them. A missing width or height reads as 0 and is refused.
SDL_Surface* RenderSvg(const std::string& bytes, int64_t maxPainted, std::string& error) {
    pugi::xml_document document;
    const bool isDrawing = document.load_buffer(bytes.data(), bytes.size()) &&
                           document.document_element().name() == std::string_view("svg");
    const pugi::xml_node top = document.document_element();
    const int width = top.attribute("width").as_int(), height = top.attribute("height").as_int();
    const std::string normalised = isDrawing ? NormaliseSvg(document) : "";
    if (!isDrawing)
        error = "this is not a picture";
    else if (width <= 0 || height <= 0)
        error = "a drawing needs a width and a height in pixels";
    else if (IsTooLarge(width, height))
        error = "the picture is too large";
    else if (std::ranges::count(bytes, '<') > maxPainted / (int64_t{width} * height))
        error = "it takes too long to draw: use a png instead";
    else if (normalised.find("dasharray") != normalised.npos)
        error = "dashes are not supported, as a line could have any number of them";
    if (!error.empty()) return nullptr;
    const Stream stream = StreamOf(normalised);
    // With a given size, the picture cannot become larger, whatever the drawing says.
    return IMG_LoadSizedSVG_RW(stream.get(), width, height);
}

}  // namespace

std::shared_ptr<Texture> DecodePicture(const std::string& bytes, std::string& error,
                                       int64_t maxPainted) {
    error.clear();
    if (bytes.starts_with(kPackedSignature)) return Packed(bytes, error);
    SdlSurface surface =
        Owned(bytes.starts_with(kPngSignature) ? DecodePng(bytes, error)
                                               : RenderSvg(bytes, maxPainted, error));
    // The old surface is freed after the new one is made. If the conversion fails, the null result
    // is reported below like a failed decoding.
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface = Owned(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) {
        if (error.empty()) error = SDL_GetError();
        return nullptr;
    }
    const auto width = static_cast<size_t>(surface->w), height = static_cast<size_t>(surface->h);
    std::vector<uint32_t> pixels;
    pixels.reserve(width * height + 1);  // the capacity that Texture needs
    const auto* row = static_cast<const uint32_t*>(surface->pixels);
    // A row in the surface can be longer than the picture is wide: with a width of 3 and a pitch
    // of 16 bytes, 3 pixels are copied but the pointer moves by 4.
    for (size_t y = 0; y < height; ++y, row += surface->pitch / sizeof(uint32_t))
        pixels.insert(pixels.end(), row, row + width);
    return std::make_shared<Texture>(surface->w, surface->h, std::move(pixels));
}

// Writes signature, size and pixels in the order in which Packed() reads them. The buffer has
// LZ4's upper bound for this length, so even pixels that do not compress fit; just the part that
// was used goes into the file.
std::string PackPicture(const Texture& picture) {
    const auto pixels = std::as_bytes(picture.Pixels());
    const auto length = static_cast<int>(pixels.size());
    std::string packed(static_cast<size_t>(LZ4_compressBound(length)), '\0');
    const int packedLength =
        LZ4_compress_HC(reinterpret_cast<const char*>(pixels.data()), packed.data(), length,
                        static_cast<int>(packed.size()), kPackingLevel);
    const PackedSize size{picture.Width(), picture.Height()};
    std::string bytes(kPackedSignature);
    bytes.append(reinterpret_cast<const char*>(&size), sizeof size);
    return bytes.append(packed, 0, static_cast<size_t>(packedLength));
}

}  // namespace engine
