#pragma once

#include <cstdint>

namespace MOBA {

/// Base of battle actors. They are pooled: one object serves many units, one after another.
class Inst {
  public:
    int32_t mInsId = 0;  ///< id of the current unit, unique in the battle; 0 while pooled

    virtual ~Inst() = default;
    virtual bool IsVaild() const { return true; }
    int GetInsId() const { return mInsId; }
};

/// Refers to a unit across frames. Becomes invalid when the unit is gone, even if its object is
/// reused. Pools keep the objects for the whole battle, so IsVaild() is always safe.
template <class T>
class InstHandle {
  public:
    T* ins = nullptr;

    InstHandle() = default;
    InstHandle(T* ins) : ins(ins), insId(ins ? ins->mInsId : 0) {}

    bool IsVaild() const { return ins && ins->IsVaild() && insId == ins->mInsId; }
    /// Returns the unit, dead or alive; null when it is gone.
    T* Get() const { return IsVaild() ? ins : nullptr; }
    bool IsALive() const { return IsVaild() && ins->IsALive(); }
    void SetInVaild() { *this = {}; }

    friend bool operator==(const InstHandle&, const InstHandle&) = default;

  private:
    int32_t insId = 0;
};

}  // namespace MOBA
