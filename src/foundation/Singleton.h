#pragma once

#include <utility>

/// The one T of the process, made when it is first asked for and never destroyed: at the very end
/// managers still call each other. T derives from Singleton<T>. Main thread only.
template <class T>
class Singleton {
  public:
    static T& Inst() {
        if (!_inst) _inst = new T;
        return *_inst;
    }
    /// For tests: the next call makes a new one.
    static void ResetInst() { delete std::exchange(_inst, nullptr); }

    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

  protected:
    Singleton() = default;
    ~Singleton() = default;

  private:
    static inline T* _inst = nullptr;
};
