/*
 * Fills a tip for one shop good as the window opens. The box is placed first, left of the world
 * position in the parameter and clamped at the window's left side; then the texts, background and
 * sprites are set. DescriptionOf chooses between the good's own text and the text of its first
 * effect. Without a parameter or a good, nothing is changed.
 */
#include "ui/battle/UIBattleItemTips.h"

#include <algorithm>

#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/perks/BattleEffect.h"
#include "engine/canvas/RectTransform.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "tables/battle/BattleShop.h"
#include "ui/battle/Hero.h"
#include "ui/lobby/equip/EquipTexts.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using MobaResDBMeta::BattleShopGoodsEffectType;
using MobaResDBMeta::BattleShopGoodsType;

void UIBattleItemTips::Bind(UIBinder& ui) {
    ui(m_TransContainer, "m_TransContainer");
    ui(m_ImgGoodBack, "m_TransContainer/dingwei/m_ImgGoodBack");
    ui(m_ImgItemIcon, "m_TransContainer/dingwei/m_ImgItemIcon");
    ui(m_TxtItemCount, "m_TransContainer/dingwei/m_TxtItemCount");
    ui(m_TxtItemName, "m_TransContainer/m_TxtItemName");
    ui(m_ImgItemBg, "m_TransContainer/m_ImgItemBg");
    ui(m_ImgSkillBg, "m_TransContainer/m_ImgSkillBg");
    ui(m_TxtDesc, "m_TransContainer/m_TxtDesc");
}

void UIBattleItemTips::OnOpen() {
    constexpr float kLeftOffset = 150, kEdge = 16;  // units of the canvas
    const auto* param = Param<UIBattleItemTipsParam>();
    if (!param || !param->goods) return;
    const BattleShopDescExport& goods = *param->goods;
    const float unit = Owner()->WorldScale().x;
    // The offset is in canvas units, so it is scaled first: at a world scale of 0.01, 150 units
    // become 1.5.
    m_TransContainer->SetPosition(param->worldPos - engine::Vec3(kLeftOffset * unit, 0, 0));
    engine::RectTransform& box = *m_TransContainer->Box();
    const engine::Vec2 position = box.AnchoredPosition();
    // A box 400 wide in a window 1920 wide gets 400 + 16 - 960 = -544 as its smallest x, so a
    // position of -700 moves to -544.
    const float leftmost = box.Size().x + kEdge - Box()->Size().x / 2;
    box.SetAnchoredPosition({std::max(position.x, leftmost), position.y});
    m_TxtDesc->SetText(DescriptionOf(goods));
    m_TxtItemName->SetText(goods.GetName());
    const bool isItem = goods.iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_ITEM;
    EngineUtils::SetActive(m_ImgItemBg, isItem);
    EngineUtils::SetActive(m_ImgSkillBg, !isItem);
    if (const BattleActorExport* hero = Hero())
        m_TxtItemCount->SetText(Format("×{0}", hero->GetHasBuyItemCount(goods.iItemID())));
    UISpriteUtils::SetBattleShopSkillSprite(m_ImgItemIcon, goods.iItemID());
    UISpriteUtils::SetBattleShopItemQualitySprite(m_ImgGoodBack, goods.iQuality());
}

std::string UIBattleItemTips::DescriptionOf(const BattleShopDescExport& goods) {
    const auto* effect = goods.GetItemEffects(0);
    if (!effect ||
        effect->chType() != BattleShopGoodsEffectType::BATTLE_ITEM_EFFECT_ATTACH_GEM_EFFECT)
        return goods.GetItemDesc();
    int id = effect->iParam1();
    // The id is passed as both arguments, so the lookup and the log use whatever this call leaves
    // in it.
    BattleEffect::GetReplaceEffectID(id, id);
    if (const std::string effectText = EquipTexts::EffectOf(id); !effectText.empty())
        return effectText;
    // A missing effect text is logged, and the good's own description is shown instead.
    LogUtils::LogError("battleEffectDesc is null :{0}", id);
    return goods.GetItemDesc();
}
