#pragma once

#include <memory>
#include <utility>

namespace MOBA {

/// Owns a part of a battle or of a unit, like std::unique_ptr. There are fifty kinds of parts, and
/// the compiler would instantiate std::unique_ptr for each of them in every source that sees them.
template <class T>
class UniquePtr {
  public:
    UniquePtr() = default;
    template <class Made>
    explicit UniquePtr(std::unique_ptr<Made> part) : m_Part(part.release()) {}
    UniquePtr(const UniquePtr&) = delete;
    ~UniquePtr() { Delete(m_Part); }

    UniquePtr& operator=(const UniquePtr&) = delete;
    template <class Made>
    UniquePtr& operator=(std::unique_ptr<Made> part) {
        Delete(std::exchange(m_Part, part.release()));
        return *this;
    }
    void reset() { Delete(std::exchange(m_Part, nullptr)); }

    T* get() const { return m_Part; }
    T* operator->() const { return m_Part; }
    T& operator*() const { return *m_Part; }
    explicit operator bool() const { return m_Part; }

  private:
    static void Delete(T* part) {
        static_assert(sizeof(T) > 0, "only declared here, so its destructor would not run");
        delete part;
    }

    T* m_Part = nullptr;
};

}  // namespace MOBA
