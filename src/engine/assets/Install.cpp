/*
 * Connects the asset cache to the file formats and to the frame loop. InstallAssets() registers a
 * reader for each extension and has the waiting requests answered in the Answers phase. Each
 * reader turns bytes into a finished asset or returns null with an error; the atlas reader goes
 * back through Assets for its pictures and so shares them with other users.
 */
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/AtlasRequests.h"
#include "engine/assets/TemplateReader.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine/window/PictureCodec.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

AssetPtr ReadTemplate(const std::string& path, std::string bytes, std::string& error) {
    const std::vector<Object*> roots = TemplateReader::Read(path, bytes, error);
    if (roots.size() == 1) return std::make_shared<Template>(roots.front());
    // The reader's own error is kept. Without one, the file was a scene with no node or with
    // several, and those must be destroyed here because no Template owns them.
    if (error.empty()) error = Format("{0}: a template must be a single node", path);
    for (Object* root : roots) DestroyNow(root);
    return nullptr;
}

/// Reads a picture as a sprite. An optional file beside it, "x.png.sprite", sets its fields.
AssetPtr ReadPicture(const std::string& path, std::string bytes, std::string& error) {
    std::string reason;
    auto texture = DecodePicture(bytes, reason);
    if (!texture) {
        error = Format("{0}: {1}", path, reason);
        return nullptr;
    }
    auto sprite = Sprite::FromTexture(std::move(texture));
    sprite->name = Asset::NameOf(path);
    // Read after the name is set, so that the fields in this file have the last word. A missing
    // file is fine, but a damaged one makes the whole picture fail.
    const std::string beside = path + ".sprite";
    const auto text = TextAssets::Read(beside);
    if (text &&
        !TemplateReader::ReadRecordFile(ClassOf<Sprite>(), sprite.get(), beside, *text, error))
        return nullptr;
    return sprite;
}

/// Reads an atlas: one picture path per line.
AssetPtr ReadAtlas(const std::string& path, std::string bytes, std::string& error) {
    auto atlas = std::make_shared<Atlas>();
    int line = 0;
    for (std::string_view picture : Split(bytes, '\n')) {
        // Counts empty lines too, so that the number in an error message matches the file.
        ++line;
        if (picture.ends_with('\r')) picture.remove_suffix(1);
        if (picture.empty()) continue;
        std::string reason;
        auto sprite = Assets::LoadNow<Sprite>(picture, &reason);
        if (!sprite) {
            error = Format("{0}:{1}: {2}", path, line, reason);
            return nullptr;
        }
        atlas->sprites.push_back(std::move(sprite));
    }
    // Done here rather than by the requester, so that an atlas counts as loaded no matter who
    // asked for it.
    AtlasRequests::OnLoaded(Asset::NameOf(path), atlas);
    return atlas;
}

}  // namespace

void InstallAssets() {
    Assets::AddReader(".prefab", ReadTemplate);
    Assets::AddReader(".spriteatlas", ReadAtlas);
    for (const char* picture : {".png", ".svg"}) Assets::AddReader(picture, ReadPicture);
    Loop::Add(Phase::Answers, &Assets::DeliverAnswers);
}

}  // namespace engine
