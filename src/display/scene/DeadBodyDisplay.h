#pragma once

#include "display/scene/ItemDisplay.h"

/// What a dead unit leaves behind. It looks bright while the skill that can use it is ready.
class DeadBodyDisplay : public ItemDisplay {
  public:
    static void Describe(engine::Fields& f);

    void OnUpdate();

  private:
    void RefreshEfeectBySkill();

    int m_SkillId = 0;  // 0: none can
    engine::Ref<engine::Object> m_BrightGo, m_NormalGo;
};

/// Shown beside a body while it is brought back.
class DeadBodyEffectControl : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void Created() override { ShowReviveEffect(false); }
    void ShowReviveEffect(bool showRevive);

  private:
    engine::Ref<engine::Object> m_NormalEffect, m_ReviveEffect;
};

class BattleDeadBodyDisplayMgr {
  public:
    void OnUpdate() {
        m_Bodies.ForEach([](DeadBodyDisplay& body) { body.OnUpdate(); });
    }
    /// None when the template is not there.
    DeadBodyDisplay* AllocItemDisplay(const std::string& modePath, int iObjectID,
                                      const LogicVector3& position);
    void UnitItemDisplay(int iObectID) { m_Bodies.Free(GetBattleDeadBodyDisplay(iObectID)); }
    DeadBodyDisplay* GetBattleDeadBodyDisplay(int iObectID) const {
        return m_Bodies.FindByID(iObectID);
    }

  private:
    ItemDisplays<DeadBodyDisplay> m_Bodies;
};
