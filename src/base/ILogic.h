#pragma once

namespace MOBA {

/// Base of pooled objects: skills, buffs, nodes, variables. The pool calls OnCreate once, after
/// construction, and OnDestory when the pool is cleaned. Between uses each class resets itself.
class ILogic {
  public:
    virtual ~ILogic() = default;
    virtual void OnCreate() = 0;
    virtual void OnDestory() = 0;

  protected:
    ILogic() = default;
};

}  // namespace MOBA
