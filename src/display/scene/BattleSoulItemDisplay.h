#pragma once

// Not used by the game yet.

#include "display/Fwd.h"
#include "display/scene/ItemDisplay.h"

/// An item that a unit has collected. It follows the unit and shows the number.
class BattleSoulItemDisplay : public ItemDisplay {
  public:
    void AttachToItem(SoulCharacterType type, int num, const LogicVector3& position,
                      const BattleActorExport* endActor);
    SoulCharacterType GetSoulCharacterType() const { return m_SoulCharacterType; }
    void OnUpdate();

  private:
    void PlayEffect(int num);

    SoulCharacterType m_SoulCharacterType{};
    engine::Ref<engine::Object> m_TarTransform;  // the anchor on the unit
};

/// Shows at most one item of each kind.
class BattleSoulItemDisplayMgr {
  public:
    BattleSoulItemDisplayMgr();
    ~BattleSoulItemDisplayMgr();
    static BattleSoulItemDisplayMgr* getInstance() { return m_Inst; }

    void OnUpdate() {
        m_Items.ForEach([](BattleSoulItemDisplay& item) { item.OnUpdate(); });
    }
    /// Shows an item on `picker`, and replaces the one of the same kind. Returns null without a
    /// template.
    BattleSoulItemDisplay* AllocItemDisplay(SoulCharacterType type, int num,
                                            const LogicVector3& position,
                                            const BattleActorExport* picker);
    void UnitItemDisplay(SoulCharacterType type) { m_Items.Free(Find(type)); }

  private:
    BattleSoulItemDisplay* Find(SoulCharacterType type) const;

    static inline BattleSoulItemDisplayMgr* m_Inst = nullptr;
    ItemDisplays<BattleSoulItemDisplay> m_Items;
};
