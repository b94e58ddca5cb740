#pragma once

/// Has its turn among the managers, for input that no screen handles. So far there is none.
class InputMgr {
  public:
    void OnCreate() {}
    void OnInit() {}
    void OnUpdate() {}
};
