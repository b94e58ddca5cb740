#pragma once

#include <utility>

/// Creates the single instance of T on first use. It is never destroyed, because managers still
/// call each other during shutdown. T derives from Singleton<T>. Main thread only.
template <class T>
class Singleton {
  public:
    static T& Inst() {
        if (!_inst) _inst = new T;
        return *_inst;
    }
    /// For tests: the next call of Inst() creates a new instance.
    static void ResetInst() { delete std::exchange(_inst, nullptr); }

    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

  protected:
    Singleton() = default;
    ~Singleton() = default;

  private:
    static inline T* _inst = nullptr;
};
