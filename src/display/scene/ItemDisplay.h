#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "base/LogicVector3.h"
#include "display/Fwd.h"
#include "display/assets/GameComponentResPool.h"
#include "foundation/LogUtils.h"

namespace engine {
class Collider;
}

/// Displays an object on the battlefield that is not a unit. It sits on the root of its template,
/// has the object's id while that exists, and then returns to its pool.
class ItemDisplay : public NameRes {
  public:
    void Created() override;
    /// Places and shows the item.
    void AttachToItem(int iObjectID, int iResID, const LogicVector3& position);
    void DeAttachToItem();

    int GetObjectId() const { return m_iObjectID; }
    int GetResID() const { return m_iResID; }
    const LogicVector3& GetDropPos() const { return m_Position; }
    /// Returns its anchor "e_top", or else the object itself.
    engine::Object* GetETop() const;
    bool IsVisible() const { return m_bLastVisable; }

  protected:
    /// Shows or hides its renderers and colliders.
    void ShowRender(bool isShown);
    /// Updates its visibility when the view of the battlefield has changed.
    void FollowView();

  private:
    std::vector<engine::Ref<engine::Renderer>> m_Renders;
    std::vector<engine::Ref<engine::Collider>> m_Colliders;
    int m_iObjectID = 0;  // 0 while in the pool
    int m_iResID = 0;
    LogicVector3 m_Position;
    bool m_bLastVisable = true;
};

/// The visible items of one kind and their pool. Destroys them all at the end.
template <class Display>
class ItemDisplays {
  public:
    ~ItemDisplays() { m_Pool.ReleaseAll(true); }

    void PreLoad(const std::string& path, int num) { m_Pool.Preload(path, num); }
    int GetFreeResNum(const std::string& path) const { return m_Pool.GetFreeNum(path); }

    /// Returns null, and logs an error, when the template is missing.
    Display* Alloc(const std::string& path) {
        Display* display = m_Pool.Get(path);
        if (display)
            m_Shown.emplace_back(display);
        else
            LogUtils::LogError("AllocActorinsisnull,path:{0}", path);
        return display;
    }
    /// Returns the first match, or null.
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
    /// Items may be freed during the update.
    template <class Update>
    void ForEach(Update update) {
        for (size_t i = 0; i < m_Shown.size(); ++i) update(*m_Shown[i]);
    }

  private:
    GameComponentResPool<Display> m_Pool;
    std::vector<engine::Ref<Display>> m_Shown;  // in the order of adding
};
