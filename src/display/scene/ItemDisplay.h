#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "base/LogicVector3.h"
#include "display/Names.h"
#include "display/assets/GameComponentResPool.h"
#include "foundation/LogUtils.h"

namespace engine {
class Collider;
}

/// Something that lies on the field and is no unit. It stands on the root of its template, is shown
/// under a number for as long as the thing is there, and then waits in its pool.
class ItemDisplay : public NameRes {
  public:
    void Created() override;
    /// Puts it there and shows it.
    void AttachToItem(int iObjectID, int iResID, const LogicVector3& position);
    void DeAttachToItem();

    int GetObjectId() const { return m_iObjectID; }
    int GetResID() const { return m_iResID; }
    const LogicVector3& GetDropPos() const { return m_Position; }
    /// Its "e_top", or else the object itself.
    engine::Object* GetETop() const;
    bool IsVisible() const { return m_bLastVisable; }

  protected:
    /// What is drawn of it, and what can be tapped.
    void ShowRender(bool isShown);
    /// Shows or hides it where the view of the field has changed.
    void FollowView();

  private:
    std::vector<engine::Ref<engine::Renderer>> m_Renders;
    std::vector<engine::Ref<engine::Collider>> m_Colliders;
    int m_iObjectID = 0;  // 0 while it is in its pool
    int m_iResID = 0;
    LogicVector3 m_Position;
    bool m_bLastVisable = true;
};

/// Those of one kind that are shown, and the pool that they come from. All end with it.
template <class Display>
class ItemDisplays {
  public:
    ~ItemDisplays() { m_Pool.ReleaseAll(true); }

    void PreLoad(const std::string& path, int num) { m_Pool.Preload(path, num); }
    int GetFreeResNum(const std::string& path) const { return m_Pool.GetFreeNum(path); }

    /// None, and an error in the log, when its template is not there.
    Display* Alloc(const std::string& path) {
        Display* display = m_Pool.Get(path);
        if (display)
            m_Shown.emplace_back(display);
        else
            LogUtils::LogError("AllocActorinsisnull,path:{0}", path);
        return display;
    }
    /// The first one that fits; none when there is none.
    template <class Fits>
    Display* Find(Fits fits) const {
        const auto found = std::ranges::find_if(m_Shown, fits);
        return found == m_Shown.end() ? nullptr : found->Get();
    }
    Display* FindByID(int iObjectID) const {
        return Find([=](const Display* display) { return display->GetObjectId() == iObjectID; });
    }
    void Free(Display* display) {
        if (!display) return;
        std::erase(m_Shown, engine::Ref<Display>(display));
        display->DeAttachToItem();
        m_Pool.Recycle(display);
    }
    /// Which may end while they are updated.
    template <class Update>
    void ForEach(Update update) {
        for (size_t i = 0; i < m_Shown.size(); ++i) update(*m_Shown[i]);
    }

  private:
    GameComponentResPool<Display> m_Pool;
    std::vector<engine::Ref<Display>> m_Shown;  // in the order in which they came
};
