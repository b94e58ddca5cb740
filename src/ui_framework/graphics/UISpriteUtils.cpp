/*
 * Puts pictures on images by path and loads them on demand. The helpers for icons and frames turn
 * a table id or an enum value into a path and pass it to SetSprite, which uses a cached sprite at
 * once or starts a load. While a load runs, the cache remembers the latest path wanted by each
 * image, so a late answer cannot replace a newer choice. OnInit fills the map from picture names
 * to atlases; a picture that is not in it is loaded from its own path.
 */
#include "ui_framework/graphics/UISpriteUtils.h"

#include <span>
#include <string>
#include <unordered_map>

#include "codec/ResourceMgrExport.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/drawing/Texture.h"
#include "foundation/LogContext.h"
#include "foundation/LogUtils.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Skills.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Items.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Relics.h"
#include "tables/lobby/PlayerLooks.h"
#include "tables/lobby/Systems.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/graphics/UIAtlasXmlParse.h"

using engine::Image;
using std::string;
using std::string_view;

namespace {

/// Lives as long as the process.
struct SpriteCache {
    // The keys here and in `loaded` have neither folder nor extension, so picture names must be
    // unique across folders.
    std::unordered_map<string, string> atlasOf;  // by the name of the picture
    std::unordered_map<string, std::shared_ptr<engine::Sprite>> loaded;
    /// The pictures that images are still waiting for.
    std::unordered_map<engine::Ref<Image>, string> pending;
};

// The cache is allocated once and not freed, so load callbacks that arrive while the process exits
// still find it.
SpriteCache& Cache() {
    static auto* const cache = new SpriteCache;
    return *cache;
}

std::shared_ptr<engine::Sprite> PictureIn(const engine::AssetPtr& asset, string_view name) {
    // The name matters only for an atlas. A sprite is used as it is, a texture is wrapped in a new
    // sprite, and any other asset gives null.
    if (const auto atlas = engine::AssetAs<engine::Atlas>(asset)) return atlas->Find(name);
    if (const auto sprite = engine::AssetAs<engine::Sprite>(asset)) return sprite;
    const auto texture = engine::AssetAs<engine::Texture>(asset);
    return texture ? engine::Sprite::FromTexture(texture) : nullptr;
}

void ReportFailure(string_view path) {
    LogUtils::LogError("UISpriteUtils. SetSprite is fail spriteName:", path);
}

/// Returns whether the image still waits for this picture, and ends the wait if so.
bool RemovePending(const engine::Ref<Image>& image, const string& path) {
    // The path is compared as well as the image. If an image asked for A and then for B, the
    // arrival of A finds B here and must leave that wait in place.
    const auto pending = Cache().pending.find(image);
    if (pending == Cache().pending.end() || pending->second != path) return false;
    Cache().pending.erase(pending);
    return true;
}

/// `asset` is the picture or an atlas that holds it.
void OnLoaded(const engine::Ref<Image>& image, const string& path, const engine::AssetPtr& asset) {
    const string name(UISpriteUtils::GetSpriteName(path));
    const auto sprite = PictureIn(asset, name);
    // The wait ends before the check for a sprite, so a failed load does not leave an entry
    // behind.
    const bool isPending = RemovePending(image, path);
    if (!sprite) return ReportFailure(path);
    // The sprite is cached even if the image has moved on to another picture, which makes the next
    // request for it immediate. If two loads of one picture overlap, the first sprite is kept.
    Cache().loaded.try_emplace(name, sprite);
    if (isPending && image) image->SetSprite(sprite);
}

/// An image without a sprite would be drawn as a white rectangle.
void ClearIfWhite(Image* image) {
    if (image && !image->GetSprite()) UISpriteUtils::Clear(image);
}

// The getter selects the table: Row is deduced from it, so passing &ResGemDescExport::GetGemIcon
// looks the id up among the gems. If the row is missing, an image that already has a sprite keeps
// it.
template <class Row>
void SetIconOf(Image* image, int id, const string& (Row::*icon)() const) {
    const GameDataMgr* tables = GameDataMgr::Instance();
    const Row* row = tables ? tables->GetGameData<Row>(id) : nullptr;
    if (!row) return ClearIfWhite(image);  // the server may be newer than this client
    UISpriteUtils::SetSprite(image, (row->*icon)());
}

/// Sets one of several pictures whose paths differ in one place. Empty names have no picture.
template <class Kind>
void SetSpriteVariant(Image* image, string_view path, std::span<const string_view> names,
                      Kind kind) {
    // A negative value becomes a huge index, so the one range check below covers it. Values
    // outside the list leave the image unchanged, as empty names do.
    const auto index = static_cast<size_t>(kind);
    if (index < names.size() && !names[index].empty())
        UISpriteUtils::SetSprite(image, engine::Format(path, names[index]));
}

// These lists are indexed by the value of the enum, so their order must follow it. Element 1 gives
// Sv_jiaobiao_huo.png, while 0 and 2 have no picture.
constexpr string_view kElements[] = {"", "huo", "", "bing", "guang", "an", "dian"};
// The file number is not the index: there is no "01", so value 1 gives "02" and value 6 gives
// "07".
constexpr string_view kQualities[] = {"00", "02", "03", "04", "05", "06", "07"};
constexpr string_view kEquipKinds[] = {"00", "01", "02", "03", "04", "05"};
// Values 3 and 4 are swapped here compared with kEquipKinds: 3 gives "04" and 4 gives "03".
constexpr string_view kEquipLabels[] = {"00", "01", "02", "04", "03", "05", "06"};
// Titles and icons number their files differently. Value 2 is title "2" but icon "1", and value 3
// is title "1" but icon "2".
constexpr string_view kCollectionTitles[] = {"", "", "2", "1", "3", "4"};
constexpr string_view kCollectionIcons[] = {"", "", "1", "2", "3", "4"};

}  // namespace

// --- pictures by path ---

void UISpriteUtils::OnInit() {
    // This also forgets the waits. A load still under way from before will add its sprite to the
    // cache but no longer set it on its image.
    Cache() = {};
    UIAtlasXmlParse::AtlasSprites atlases;
    constexpr char kAtlases[] = "Assets/Res/data/UI/SpriteAtalasMap.xml";
    if (const auto bytes = ResourceMgrExport::Instance().GetResBytes(kAtlases)) {
        const LogContext reading(kAtlases);
        UIAtlasXmlParse::Deserialize(*bytes, atlases);
    } else {
        LogUtils::LogError("UIAtlasXmlParse prefab不存在！！");
    }
    // The first atlas that claims a name keeps it; a later duplicate is only logged.
    for (const auto [atlas, sprites] : atlases)
        for (const string& name : sprites)
            if (!Cache().atlasOf.try_emplace(name, atlas).second)
                LogUtils::LogError("有重复SpriteName,请检查！！！ spriteName:", name);
    // The atlas with the pictures for texts is handed to the text system and does not enter the
    // cache.
    engine::Assets::Load("Assets/Res/UI/Atlas/Texts.spriteatlas",
                         [](const string&, const engine::AssetPtr& atlas, float, const std::any&) {
                             engine::SetTextPictures(engine::AssetAs<engine::Atlas>(atlas));
                         });
}

string_view UISpriteUtils::GetSpriteName(string_view spritePath) {
    // "Assets/Res/UI/Raw/MailGuis/youjian_icon.png" becomes "youjian_icon". Without a dot, rfind
    // returns npos and substr keeps the whole text; without a slash, npos + 1 wraps to 0 and
    // nothing is cut off in front.
    spritePath = spritePath.substr(0, spritePath.rfind('.'));
    return spritePath.substr(spritePath.rfind('/') + 1);
}

// An empty result means that the picture is in no known atlas, and SetSprite then loads the path
// itself.
string UISpriteUtils::GetAtlasBySpriteName(string_view spriteName) {
    const auto atlas = Cache().atlasOf.find(string(spriteName));
    return atlas == Cache().atlasOf.end() ? string() : atlas->second;
}

void UISpriteUtils::SetSprite(Image* image, string_view spriteFullName) {
    if (!image || spriteFullName.empty()) return;
    // The path is copied because the load callbacks need it after the caller's view may have
    // ended.
    const string path(spriteFullName), name(GetSpriteName(path));
    if (const auto loaded = Cache().loaded.find(name); loaded != Cache().loaded.end()) {
        // An earlier request of this image may still be loading. Without ending its wait, the
        // older picture would replace this one on arrival.
        Cache().pending.erase(image);
        image->SetSprite(loaded->second);
        return;
    }
    ClearIfWhite(image);
    // This must follow ClearIfWhite, because Clear erases the image's wait. It must also precede
    // the load, so that a callback that runs at once finds the entry.
    Cache().pending[image] = path;
    const auto onLoaded = [image = engine::Ref<Image>(image), path](
                              const string&, const engine::AssetPtr& asset, float,
                              const std::any&) { OnLoaded(image, path, asset); };
    // A failure takes the same way as a success, but without an asset, so OnLoaded ends the wait
    // and logs the path in one place.
    const auto onFailed = [image = engine::Ref<Image>(image), path](
                              const string&, engine::LoadStatus, const string&, const std::any&) {
        OnLoaded(image, path, nullptr);
    };
    const string atlas = GetAtlasBySpriteName(name);
    // Even when an atlas is loaded, the callbacks keep the picture's own path. It identifies the
    // wait and names the picture to take out of the atlas.
    engine::Assets::Load(atlas.empty() ? path : atlas, onLoaded, onFailed);
}

void UISpriteUtils::Clear(Image* image) {
    // All cleared images share this one sprite of a single pixel.
    static const auto emptySprite =
        engine::Sprite::FromTexture(std::make_shared<engine::Texture>(1, 1));
    if (!image) return;
    // Ending the wait keeps a load that is still running from bringing a picture back after the
    // image was cleared.
    Cache().pending.erase(image);
    image->SetSprite(emptySprite);
}

// --- icons from tables ---

void UISpriteUtils::SetSkillIconSprite(Image* image, int skillId) {
    SetIconOf(image, skillId, &ResSkillDisplayDescExport::GetIcon_Name);
}
void UISpriteUtils::SetTouXiangSprite(Image* image, int touXiangId) {
    SetIconOf(image, touXiangId, &ResSystemPlayerIconDescExport::GetIcon);
}
void UISpriteUtils::SetTouXiangFrameSprite(Image* image, int touXiangFrameId) {
    SetIconOf(image, touXiangFrameId, &ResSystemHeadFrameDescExport::GetIcon);
}
void UISpriteUtils::SetBuffIconSprite(Image* image, int buffId) {
    SetIconOf(image, buffId, &ResBuffDisplayDescExport::GetIconName);
}
void UISpriteUtils::SetGoodsIconSprite(Image* image, int goodsId) {
    SetIconOf(image, goodsId, &ResSystemItemDescExport::GetIcon);
}
void UISpriteUtils::SetEquipSprite(Image* image, int equipId) {
    SetIconOf(image, equipId, &ResEquipDescExport::GetEquipIcon);
}
void UISpriteUtils::SetBattleShopSkillSprite(Image* image, int itemId) {
    SetIconOf(image, itemId, &BattleShopDescExport::GetIcon);
}
void UISpriteUtils::SetGemSprite(Image* image, int gemId) {
    SetIconOf(image, gemId, &ResGemDescExport::GetGemIcon);
}
void UISpriteUtils::SetHalidomSprite(Image* image, int iHalidomID) {
    SetIconOf(image, iHalidomID, &ResHalidomUpgradeDescExport::GetHalidomIcon);
}
void UISpriteUtils::SetReChargeSprite(Image* image, int reChargeID) {
    SetIconOf(image, reChargeID, &ResRechargeDescExport::GetIconPath);
}
void UISpriteUtils::SetSkinCardSprite(Image* image, int skinId) {
    SetIconOf(image, skinId, &ResSystemHeroSkinDescExport::GetCardPath);
}
// Reads the same row as SetSkinCardSprite, but another column of it.
void UISpriteUtils::SetSkinShowSprite(Image* image, int skinId) {
    SetIconOf(image, skinId, &ResSystemHeroSkinDescExport::GetShowModePath);
}
void UISpriteUtils::SetCollectionSprite(Image* image, int collectionId) {
    SetIconOf(image, collectionId, &ResCollectionBaseDescExport::GetIcon);
}
void UISpriteUtils::SetCollectionFeatureSprite(Image* image, int collectionId) {
    SetIconOf(image, collectionId, &ResCollectionBaseDescExport::GetFeatureIcon);
}
// The number of the system type serves as the row id of the table.
void UISpriteUtils::SetSystemUnLockSprite(Image* image, MobaResDBMeta::ResSystemType systemType) {
    SetIconOf(image, static_cast<int>(systemType),
              &ResGuideUnLockSystemDescExport::GetUnLockDisplay);
}

/// Uses the icon of the first item that represents the currency.
void UISpriteUtils::SetMontySprite(Image* image, MobaResDBMeta::MoneyType montyType) {
    // Without this check, NONE would match the first item whose relation is NONE and show its
    // icon. The image stays as it is.
    if (montyType == MobaResDBMeta::MoneyType::MONEYTYPE_NONE || !GameDataMgr::Instance()) return;
    // There is no index by currency, so each call walks the item table until the first match.
    for (const auto* item : GameDataMgr::Instance()->GetGameDataList<ResSystemItemDescExport>())
        if (item->iItemRelationID() == montyType) return SetSprite(image, item->GetIcon());
    ClearIfWhite(image);
}

// --- frames, backgrounds and badges ---

void UISpriteUtils::SetSkillTagIcon(Image* image, MobaResDBMeta::SkillElementType element) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/SkillView/Sv_jiaobiao_{0}.png", kElements, element);
}
// The quality goes into the file name as it is, without a list of variants or a range check, so 3
// gives BattleGUis_shop_jinengdi3.png. A number without a file ends as a logged load failure.
void UISpriteUtils::SetBattleShopItemQualitySprite(Image* image, int quality) {
    SetSprite(image,
              engine::Format("Assets/Res/UI/Raw/Common/BattleGUis_shop_jinengdi{0}.png", quality));
}
void UISpriteUtils::SetBattleShopItemBgQualitySprite(Image* image, int quality) {
    SetSprite(image,
              engine::Format("Assets/Res/UI/Raw/Battle/BattleGUis_shop_mobandi{0}.png", quality));
}
void UISpriteUtils::SetEquipedGemQualityFrame(Image* image, Quality qualityType) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/Inventory/Inv_zhuangbei_baoshi{0}.png", kQualities,
                     qualityType);
}
void UISpriteUtils::SetEquipableGemQualityFrame(Image* image, Quality qualityType) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/Common/Inv_baoshi_di{0}.png", kQualities,
                     qualityType);
}
void UISpriteUtils::SetGemDescFrameSprite(Image* image, Quality qualityType) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/Inventory/Inv_tip_baoshidi_{0}.png", kQualities,
                     qualityType);
}
void UISpriteUtils::SetGemOfEquipTypeSprite(Image* image, Equip equipType) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/Inventory/Inv_zhuangbei_buwei{0}.png", kEquipKinds,
                     equipType);
}
// Takes the same enum as SetGemOfEquipTypeSprite but its own list, as the two sets of files are
// numbered differently.
void UISpriteUtils::SetGemLabelEquipTypeSprite(Image* image, Equip equipType) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/Inventory/Inv_jianying_icon{0}.png", kEquipLabels,
                     equipType);
}
void UISpriteUtils::SetCollectionTitleBgSprite(Image* image, Quality qualityType) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/CollectionGuis/CollectionGuis_pinzhi_biaoti{0}.png",
                     kCollectionTitles, qualityType);
}
void UISpriteUtils::SetCollectionIconBgSprite(Image* image, Quality qualityType) {
    SetSpriteVariant(image, "Assets/Res/UI/Raw/CollectionGuis/CollectionGuis_pinzhi_shu{0}.png",
                     kCollectionIcons, qualityType);
}
void UISpriteUtils::SetMailSprite(Image* image, bool bMailOpen) {
    SetSprite(image, bMailOpen ? "Assets/Res/UI/Raw/MailGuis/youjian_icon2.png"
                               : "Assets/Res/UI/Raw/MailGuis/youjian_icon.png");
}

// Shows a level on a row of stars that can be filled twice, the second time with another picture.
// With 5 stars, level 5 lights all of them with the first picture, and level 7 lights only two,
// with the second. Beyond level 10 all five stay lit, since the loop ends at the last star. The
// entries of the array must be set, as each is used without a check.
void UISpriteUtils::SetCollectionStar(const std::vector<engine::Ref<engine::Object>>& starArray,
                                      int starLv, bool bVisiableFrame) {
    const auto count = static_cast<int>(starArray.size());
    const bool isSecondRound = starLv > count;
    const int lit = isSecondRound ? starLv - count : starLv;
    for (int i = 0; i < count; ++i) {
        engine::Object* light = starArray[i]->Child("light");
        // With visible frames only the light inside a star is switched, so unlit stars remain as
        // empty frames. Otherwise the whole star is shown or hidden.
        EngineUtils::SetActive(bVisiableFrame ? light : starArray[i].Get(), i < lit);
        // Unlit stars need no picture, and a star without a "light" child has no image to set it
        // on.
        if (i >= lit || !light) continue;
        SetSprite(light->Get<Image>(),
                  isSecondRound
                      ? "Assets/Res/UI/Raw/CollectionGuis/CollectionGuis_star_light2.png"
                      : "Assets/Res/UI/Raw/CollectionGuis/CollectionGuis_star_light1.png");
    }
}
