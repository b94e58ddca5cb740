#pragma once

/// Reserved for input that no screen handles; there is none yet.
class InputMgr {
  public:
    void OnCreate() {}
    void OnInit() {}
    void OnUpdate() {}
};
