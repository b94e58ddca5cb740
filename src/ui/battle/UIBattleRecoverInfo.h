#pragma once

// Ready for use: nothing in the game needs it yet.

#include "battle/Fwd.h"
#include "engine/objects/Component.h"

/// Offers a unit the recovery skill of the place where it stands.
class UIBattleRecoverInfo : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(const BattleTeamExport* controlTeam);
    void OnUpdateUI(bool bShow);
    /// Makes the unit cast the recovery skill.
    void OnHandleRecover() const;

    engine::Ref<engine::Object> m_Root;
    BattleActorExport* m_RecoverActor = nullptr;
    const MobaSkillExport* m_MobaSkill = nullptr;

  private:
    bool m_bShow = false;
};
