#pragma once

#include <vector>

#include "ui_framework/UIIWindow.h"
#include "ui_framework/messages/UICommonFloatingInfo.h"

/// Flying coins and goods. Gold dropped in a battle is added when its coins land, or earlier if the
/// window closes.
class UICommonFloating : public UIIWindow {
  public:
    /// Can be called while the window is still loading.
    static void Float(const UCommonFloatingInfo& info);

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnHide() override;
    void Frame() override;

  private:
    struct PendingGold;
    struct Piece {
        engine::Ref<engine::Object> go;
        int gold = 0;
        double landsAt = 0;  // unscaled seconds
        bool hasLanded = false;
    };

    void FloatBattleObj(const UCommonFloatingInfo& info);
    void Launch(const UCommonFloatingInfo& info, engine::Object& original, engine::Vec3 start,
                int count);
    static void Land(Piece& piece);
    static void AddGold(int gold);

    engine::Ref<engine::Object> m_TransContainer, m_Gold, m_Prop, m_Skill;
    std::vector<Piece> m_Pieces;
};
