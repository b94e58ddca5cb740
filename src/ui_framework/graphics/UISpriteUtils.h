#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/Ref.h"

namespace engine {
class Image;
class Object;
}  // namespace engine

namespace MobaResDBMeta {
enum class CommonQualityType : int32_t;
enum class EquipType : int32_t;
enum class MoneyType : int32_t;
enum class ResSystemType : int32_t;
enum class SkillElementType : int32_t;
}  // namespace MobaResDBMeta

/// Sets the pictures of images, by path or by what they show. A picture that was shown before
/// appears at once, any other after a few frames; the latest request for an image wins. If there is
/// no picture, the image stays as it is.
///
/// Pictures are identified by file name, without the folder.
class UISpriteUtils {
  public:
    /// Reads which atlas holds which picture, and forgets the pictures shown before.
    static void OnInit();

    static void SetSprite(engine::Image* image, std::string_view spriteFullName);
    /// Makes the image show nothing, even if no picture follows.
    static void Clear(engine::Image* image);
    /// "youjian_icon" for "Assets/Res/UI/Raw/MailGuis/youjian_icon.png".
    static std::string_view GetSpriteName(std::string_view spritePath);
    /// The path of the atlas that contains the picture; empty if there is none.
    static std::string GetAtlasBySpriteName(std::string_view spriteName);

    // --- the icon of a row in a table, by its id ---
    static void SetSkillIconSprite(engine::Image* image, int skillId);
    static void SetTouXiangSprite(engine::Image* image, int touXiangId);  // a player's portrait
    static void SetTouXiangFrameSprite(engine::Image* image, int touXiangFrameId);
    static void SetBuffIconSprite(engine::Image* image, int buffId);
    static void SetGoodsIconSprite(engine::Image* image, int goodsId);
    static void SetEquipSprite(engine::Image* image, int equipId);
    static void SetBattleShopSkillSprite(engine::Image* image, int itemId);
    static void SetGemSprite(engine::Image* image, int gemId);
    static void SetHalidomSprite(engine::Image* image, int iHalidomID);
    static void SetReChargeSprite(engine::Image* image, int reChargeID);
    static void SetSkinCardSprite(engine::Image* image, int skinId);
    static void SetSkinShowSprite(engine::Image* image, int skinId);
    static void SetCollectionSprite(engine::Image* image, int collectionId);
    static void SetCollectionFeatureSprite(engine::Image* image, int collectionId);
    static void SetSystemUnLockSprite(engine::Image* image,
                                      MobaResDBMeta::ResSystemType systemType);
    static void SetMontySprite(engine::Image* image, MobaResDBMeta::MoneyType montyType);

    // --- frames, backgrounds and badges ---
    using Quality = MobaResDBMeta::CommonQualityType;
    using Equip = MobaResDBMeta::EquipType;
    static void SetSkillTagIcon(engine::Image* image, MobaResDBMeta::SkillElementType element);
    static void SetBattleShopItemQualitySprite(engine::Image* image, int quality);
    static void SetBattleShopItemBgQualitySprite(engine::Image* image, int quality);
    static void SetEquipedGemQualityFrame(engine::Image* image, Quality qualityType);
    static void SetEquipableGemQualityFrame(engine::Image* image, Quality qualityType);
    static void SetGemDescFrameSprite(engine::Image* image, Quality qualityType);
    static void SetGemOfEquipTypeSprite(engine::Image* image, Equip equipType);
    static void SetGemLabelEquipTypeSprite(engine::Image* image, Equip equipType);
    static void SetCollectionTitleBgSprite(engine::Image* image, Quality qualityType);
    static void SetCollectionIconBgSprite(engine::Image* image, Quality qualityType);
    static void SetMailSprite(engine::Image* image, bool bMailOpen);

    /// Lights `starLv` stars, each of which has a child "light". Beyond the last star it starts
    /// again in another colour. With `bVisiableFrame` unlit stars keep their frames.
    static void SetCollectionStar(const std::vector<engine::Ref<engine::Object>>& starArray,
                                  int starLv, bool bVisiableFrame);
};
