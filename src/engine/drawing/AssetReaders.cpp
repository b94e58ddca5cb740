/*
 * Turns the bytes of material and mesh files into objects. ReadMaterial has TemplateReader fill a
 * MaterialFile through its described fields, then copies the result into a new Material. ReadMesh
 * hands each line to a MeshReader, which collects positions and texture coordinates and builds
 * vertices from them once a face refers to them, so a face can only use what earlier lines have
 * defined. Both return null on failure.
 */
#include "engine/drawing/AssetReaders.h"

#include <map>
#include <optional>

#include "engine/assets/TemplateReader.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Classes.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"

namespace engine {
namespace {

template <class Value>
struct Named {
    static void Describe(Fields& f) {
        f("name", &Named::name);
        f("value", &Named::value);
    }
    std::string name;
    // The braces make a number start at zero and a texture at null, rather than undefined.
    Value value{};
};

struct MaterialFile {
    static void Describe(Fields& f) {
        f("shader", &MaterialFile::shader);
        f("queue", &MaterialFile::queue);
        f("texture", &MaterialFile::texture);
        f("textureOffset", &MaterialFile::textureOffset);
        f("textureScale", &MaterialFile::textureScale);
        f("colour", &MaterialFile::colour);
        f("keyword", &MaterialFile::keywords);
        f("number", &MaterialFile::numbers);
        f("vector", &MaterialFile::vectors);
        f("picture", &MaterialFile::pictures);
    }
    // Shader and queue start out as those of a default Material, so the defaults are kept in one
    // place.
    std::string shader = Material().shader;
    int queue = Material().queue;
    std::shared_ptr<Texture> texture;
    Vec2 textureOffset, textureScale{1, 1};
    Colour colour;
    std::vector<std::string> keywords;
    std::vector<Named<float>> numbers;
    std::vector<Named<Vec4>> vectors;
    std::vector<Named<std::shared_ptr<Texture>>> pictures;
};

/// Reads a mesh line by line. Each word of a face has the index of a position and, optionally, that
/// of texture coordinates: "3/7/1".
class MeshReader {
  public:
    explicit MeshReader(Mesh& mesh) : m_Mesh(mesh) {}

    /// False when the line is damaged. Other kinds of lines are ignored.
    bool ParseLine(std::string_view line) {
        std::vector<std::string_view> words;
        // Repeated spaces yield empty words, which are dropped, as is a carriage return that
        // stands alone. A line with nothing else counts as intact.
        for (const std::string_view word : Split(line, ' '))
            if (!word.empty() && word != "\r") words.push_back(word);
        if (words.empty()) return true;
        if (words[0] == "v") return ParseNumbers(words, m_Positions);
        if (words[0] == "vt") return ParseNumbers(words, m_UVs);
        return words[0] != "f" || ParseFace(words);
    }

  private:
    template <class Vector>
    static bool ParseNumbers(const std::vector<std::string_view>& words,
                             std::vector<Vector>& into) {
        // The number of floats follows from the type's size: 3 for Vec3, 2 for Vec2. This holds
        // only while these types contain nothing but floats.
        constexpr size_t kCount = sizeof(Vector) / sizeof(float);
        float numbers[3] = {};
        // The first word is the keyword, so a position needs at least four words. Surplus words
        // are ignored: "vt 0.5 0.5 0" is read as two numbers.
        if (words.size() <= kCount) return false;
        for (size_t i = 0; i < kCount; ++i) {
            const auto number = ParseFloat(words[i + 1]);
            if (!number) return false;
            numbers[i] = *number;
        }
        // For texture coordinates the third number is still 0 and is lost in the conversion to
        // Vec2.
        into.push_back(Vec3(numbers[0], numbers[1], numbers[2]));
        return true;
    }

    bool ParseFace(const std::vector<std::string_view>& words) {
        std::vector<uint32_t> corners;
        for (size_t i = 1; i < words.size(); ++i) {
            const auto corner = Corner(words[i]);
            if (!corner) return false;
            corners.push_back(*corner);
        }
        // Splits the face into a fan around its first corner: corners 0, 1, 2, 3 give the
        // triangles 0, 1, 2 and 0, 2, 3. This suits convex faces. Fewer than three corners add no
        // triangle and count as damage.
        for (size_t i = 2; i < corners.size(); ++i)
            m_Mesh.indices.insert(m_Mesh.indices.end(), {corners[0], corners[i - 1], corners[i]});
        return corners.size() >= 3;
    }

    // Returns the index of the vertex for one word of a face, adding the vertex if needed. Corners
    // with the same pair of indices share a vertex, while a position used with two different
    // texture coordinates is stored twice. In "3/7/1" the pair is 2 and 6, counted from 0, and the
    // last part is ignored.
    std::optional<uint32_t> Corner(std::string_view word) {
        const auto parts = Split(word, '/');
        const auto position = Index(parts[0], m_Positions.size());
        const bool hasUV = parts.size() > 1 && !parts[1].empty();
        const auto uv = hasUV ? Index(parts[1], m_UVs.size()) : size_t{0};
        if (!position || !uv) return std::nullopt;
        const auto found = m_Corners.find({*position, *uv});
        if (found != m_Corners.end()) return found->second;
        const auto corner = static_cast<uint32_t>(m_Mesh.positions.size());
        m_Corners[{*position, *uv}] = corner;
        m_Mesh.positions.push_back(m_Positions[*position]);
        // Added even without texture coordinates, so that both lists keep the same length and one
        // index fits both.
        m_Mesh.uvs.push_back(hasUV ? m_UVs[*uv] : Vec2());
        return corner;
    }

    /// Converts an index of the file, which counts from 1 or, backwards, from -1.
    static std::optional<size_t> Index(std::string_view text, size_t count) {
        const auto number = ParseInt(text);
        const auto end = static_cast<int64_t>(count);
        // With 8 entries, 1 and -8 give 0, while 8 and -1 give 7; 0, 9 and -9 are refused.
        // Negative numbers count back from the entries read so far, not from the end of the file.
        if (!number || *number == 0 || *number > end || *number < -end) return std::nullopt;
        return static_cast<size_t>(*number > 0 ? *number - 1 : end + *number);
    }

    Mesh& m_Mesh;
    std::vector<Vec3> m_Positions;
    std::vector<Vec2> m_UVs;
    // From the indices of position and texture coordinates, counted from 0, to the vertex in the
    // mesh.
    std::map<std::pair<size_t, size_t>, uint32_t> m_Corners;
};

}  // namespace

AssetPtr ReadMaterial(const std::string& path, std::string bytes, std::string& error) {
    MaterialFile file;
    if (!TemplateReader::ReadRecordFile(ClassOf<MaterialFile>(), &file, path, bytes, error))
        return nullptr;
    auto material = std::make_shared<Material>(file.shader);
    material->queue = file.queue;
    material->textureOffset = file.textureOffset;
    material->textureScale = file.textureScale;
    material->SetMainTexture(file.texture);
    material->Set("_Color", file.colour);
    material->SetKeywords(file.keywords);
    for (const auto& number : file.numbers) material->Set(number.name, number.value);
    for (const auto& vector : file.vectors) material->Set(vector.name, vector.value);
    for (const auto& picture : file.pictures) material->Set(picture.name, picture.value);
    return material;
}

AssetPtr ReadMesh(const std::string& path, std::string bytes, std::string& error) {
    auto mesh = std::make_shared<Mesh>();
    MeshReader reader(*mesh);
    int line = 0;
    // The pieces are views into the bytes, which this function owns until it returns.
    for (const std::string_view text : Split(bytes, '\n')) {
        ++line;
        if (reader.ParseLine(text)) continue;
        // The first damaged line ends the reading, and the partly filled mesh is discarded.
        error = Format("{0}:{1}: the line is damaged", path, line);
        return nullptr;
    }
    // Done once at the end, as the bounds depend on all vertices.
    mesh->MeasureBounds();
    return mesh;
}

}  // namespace engine
