#pragma once

// Ready for use: nothing in the game needs it yet.

#include "battle/Names.h"
#include "engine/objects/Component.h"

/// Offers what a place on the field gives back to whoever stands there.
class UIBattleRecoverInfo : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(const BattleTeamExport* controlTeam);
    void OnUpdateUI(bool bShow);
    /// The unit takes it: it casts the skill where it stands.
    void OnHandleRecover() const;

    engine::Ref<engine::Object> m_Root;
    BattleActorExport* m_RecoverActor = nullptr;
    const MobaSkillExport* m_MobaSkill = nullptr;

  private:
    bool m_bShow = false;
};
