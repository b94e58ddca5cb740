#pragma once

#include <string>

#include "engine/controls/InputField.h"
#include "ui/lobby/UILoginStep.h"

/// Creates a role for an account that has none on the chosen server. The player enters a name and
/// goes straight into the first stage.
class UILoginCreateRole : public UILoginStep {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    /// A tap creates a role with the random name.
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    // The player cannot choose these yet.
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
    std::string m_ConfirmedName;  // connecting can take so long that the player types another one
};
