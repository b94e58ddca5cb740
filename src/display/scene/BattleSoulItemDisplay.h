#pragma once

// Ready for use: nothing in the game needs it yet.

#include "display/Names.h"
#include "display/scene/ItemDisplay.h"

/// What a unit has won for itself: it goes along with the unit and shows how many there are.
class BattleSoulItemDisplay : public ItemDisplay {
  public:
    void AttachToItem(SoulCharacterType type, int num, const LogicVector3& position,
                      const BattleActorExport* endActor);
    SoulCharacterType GetSoulCharacterType() const { return m_SoulCharacterType; }
    void OnUpdate();

  private:
    void PlayEffect(int num);

    SoulCharacterType m_SoulCharacterType{};
    engine::Ref<engine::Object> m_TarTransform;  // the place on the unit
};

/// At most one of each kind.
class BattleSoulItemDisplayMgr {
  public:
    BattleSoulItemDisplayMgr();
    ~BattleSoulItemDisplayMgr();
    static BattleSoulItemDisplayMgr* getInstance() { return m_Inst; }

    void OnUpdate() {
        m_Items.ForEach([](BattleSoulItemDisplay& item) { item.OnUpdate(); });
    }
    /// One that is shown already shows the new number. None when the template is not there.
    BattleSoulItemDisplay* AllocItemDisplay(SoulCharacterType type, int num,
                                            const LogicVector3& position,
                                            const BattleActorExport* picker);
    void UnitItemDisplay(SoulCharacterType type) { m_Items.Free(Find(type)); }

  private:
    BattleSoulItemDisplay* Find(SoulCharacterType type) const;

    static inline BattleSoulItemDisplayMgr* m_Inst = nullptr;
    ItemDisplays<BattleSoulItemDisplay> m_Items;
};
