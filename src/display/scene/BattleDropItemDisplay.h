#pragma once

// Not used by the game yet.

#include <memory>

#include "display/effects/RunTimeFlowDisplayUtils.h"
#include "display/scene/ItemDisplay.h"

class BattleDropItemHeadInfoDisplay;

/// An item that units can pick up. It flies to the unit that takes it.
class BattleDropItemDisplay : public ItemDisplay {
  public:
    void OnInit(BattleDropItemHeadInfoDisplay* info) { m_HeadInfo = info; }
    BattleDropItemHeadInfoDisplay* GetHeadInfo() const { return m_HeadInfo; }

    /// Flies to a unit, where it disappears.
    void OnPlayEffect(BattleActorExport* endActor);
    /// Flies to a position, where it stays.
    void OnPlayEffect(engine::Vec3 endPos);
    /// Returns true on reaching the unit.
    bool OnUpdate(float elaspedTime);

  private:
    void StartFlight();
    bool FindAnchor();

    static constexpr float m_FlySpeed = 30;  // metres per second

    engine::Ref<BattleDropItemHeadInfoDisplay> m_HeadInfo;
    std::shared_ptr<BattleActorExport> m_EndActor;  // null: flies to a position
    engine::Vec3 m_StartPos;
    POS_ROT_INFO m_PosInfoEnd;
    float m_TimeCounter = 0, mFlyTime = 0;  // seconds
    bool m_CanFly = false;
};

class BattleDropItemDisplayMgr {
  public:
    BattleDropItemDisplayMgr();
    ~BattleDropItemDisplayMgr();
    static BattleDropItemDisplayMgr* getInstance() { return m_Inst; }

    void OnUpdate(float elaspedTime);
    /// Returns null when the template is missing.
    BattleDropItemDisplay* AllocItemDisplay(const std::string& modePath, int iObjectID, int iResID,
                                            const LogicVector3& position);
    void OnPlayEffect(int iObectID, BattleActorExport* actor);
    void UnitItemDisplay(int iObectID) { m_Items.Free(GetBattleDropItemDisplay(iObectID)); }
    BattleDropItemDisplay* GetBattleDropItemDisplay(int iObectID) const {
        return m_Items.FindByID(iObectID);
    }

  private:
    static inline BattleDropItemDisplayMgr* m_Inst = nullptr;
    ItemDisplays<BattleDropItemDisplay> m_Items;
};

/// The label over an item, on a canvas.
class BattleDropItemHeadInfoDisplay : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(int iObjectID);
    void SetVisable(bool visable);
    void DeAttachToItem();
    void LateFrame() override;

  private:
    engine::Vec3 caculateHeadInfoOffset() const;

    engine::Ref<engine::Object> m_bk, m_TimerObj;
    engine::Ref<BattleDropItemDisplay> m_battleDropItemDisplay;
    engine::Vec3 mOffset;
    bool m_bVisable = true;
};
