#pragma once

namespace MOBA {

/// What a pool makes: skills, buffs, nodes, variables. The pool calls OnCreate once, right after
/// construction, and OnDestory when it is cleaned. Between uses each class resets itself.
class ILogic {
  public:
    virtual ~ILogic() = default;
    virtual void OnCreate() = 0;
    virtual void OnDestory() = 0;

  protected:
    ILogic() = default;
};

}  // namespace MOBA
