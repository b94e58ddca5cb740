#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>

#include "engine/framework/FrameworkComponent.h"

namespace engine {

class ProcedureComponent;

/// One step of the launch, from the program's start into the game.
class Procedure {
  public:
    virtual ~Procedure() = default;
    virtual void Enter() {}
    virtual void Update() {}  // every frame
    virtual void Leave() {}

  protected:
    /// Switches to another procedure after the current or next Update(). Callable at any time.
    template <class Next>
    void ChangeTo();
    ProcedureComponent& Machine() const { return *m_Machine; }

  private:
    friend class ProcedureComponent;
    ProcedureComponent* m_Machine = nullptr;
};

/// Runs one procedure at a time. Each is created when first entered, and then kept.
class ProcedureComponent : public FrameworkComponent {
  public:
    template <class First>
    void Begin() {
        ChangeTo<First>();
        Change();
    }

    /// Passes values from one procedure to the next.
    void SetData(std::string_view name, int64_t value) { m_Data[std::string(name)] = value; }
    int64_t TakeData(std::string_view name);  // 0 when there is none

    /// Called at the start of a frame.
    void Update();

  private:
    friend class Procedure;
    template <class Next>
    void ChangeTo() {
        std::unique_ptr<Procedure>& next = m_Procedures[typeid(Next)];
        if (!next) next = std::make_unique<Next>();
        m_Next = next.get();
    }
    void Change();

    std::map<std::type_index, std::unique_ptr<Procedure>> m_Procedures;
    std::map<std::string, int64_t, std::less<>> m_Data;
    Procedure* m_Current = nullptr;
    Procedure* m_Next = nullptr;
};

template <class Next>
void Procedure::ChangeTo() {
    m_Machine->ChangeTo<Next>();
}

}  // namespace engine
