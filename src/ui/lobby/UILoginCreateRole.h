#pragma once

#include "engine/controls/InputField.h"
#include "ui/lobby/UILoginStep.h"

/// For an account without a role on the chosen server: the player gives himself a name, and goes
/// straight into the first stage.
class UILoginCreateRole : public UILoginStep {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    bool AsksPrice() const override { return true; }  // a role, under a name nobody has read yet

  private:
    // Nobody is asked yet.
    static constexpr int NationalID = 1;
    static constexpr int m_Gender = 1;

    void OnClickBtnRandomRole();
    void OnClickBtnCreateRole();
    void OnClickBtnQuit();
    void OnConnectLogicSucc() override;
    void OnLoginSucc(const proto::S2cLoginRsp& rsp) override;
    void OnLoginFailed(const proto::S2cLoginRsp& rsp) override;

    engine::Ref<engine::InputField> m_InputCreateRole;
    engine::Ref<engine::Object> m_BtnRandomRole, m_BtnCreateRole, m_BtnQuit;
};
