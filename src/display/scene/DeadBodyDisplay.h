#pragma once

#include "display/scene/ItemDisplay.h"

/// The body of a dead unit. It is bright while the skill that can use it is ready.
class DeadBodyDisplay : public ItemDisplay {
  public:
    static void Describe(engine::Fields& f);

    void OnUpdate();

  private:
    void RefreshEfeectBySkill();

    int m_SkillId = 0;  // 0: no skill can use it
    engine::Ref<engine::Object> m_BrightGo, m_NormalGo;
};

/// Shows an effect on a body while it is being revived.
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
    /// Returns null when the template is missing.
    DeadBodyDisplay* AllocItemDisplay(const std::string& modePath, int iObjectID,
                                      const LogicVector3& position);
    void UnitItemDisplay(int iObectID) { m_Bodies.Free(GetBattleDeadBodyDisplay(iObectID)); }
    DeadBodyDisplay* GetBattleDeadBodyDisplay(int iObectID) const {
        return m_Bodies.FindByID(iObectID);
    }

  private:
    ItemDisplays<DeadBodyDisplay> m_Bodies;
};
