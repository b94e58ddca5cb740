#pragma once

#include <cstdint>

namespace MOBA {

/// Base of battle actors, whose memory is used for one life after the other.
class Inst {
  public:
    int32_t mInsId = 0;  ///< the battle's id of the current life; 0 while pooled

    virtual ~Inst() = default;
    virtual bool IsVaild() const { return true; }
    int GetInsId() const { return mInsId; }
};

/// Remembers an actor across frames: invalid as soon as that life of the actor is over, even
/// when its memory lives again. Pools keep that memory for the whole battle, so asking is safe.
template <class T>
class InstHandle {
  public:
    T* ins = nullptr;

    InstHandle() = default;
    InstHandle(T* ins) : ins(ins), insId(ins ? ins->mInsId : 0) {}

    bool IsVaild() const { return ins && ins->IsVaild() && insId == ins->mInsId; }
    void SetInVaild() { *this = {}; }

    friend bool operator==(const InstHandle&, const InstHandle&) = default;

  private:
    int32_t insId = 0;
};

}  // namespace MOBA
