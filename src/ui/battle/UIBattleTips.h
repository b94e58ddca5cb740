#pragma once

#include <deque>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

// Short messages during a battle.

enum class UIBattleKillEventSeqType : int32_t {
    NONE = 0,
    GANK = 1,
    COMMONEVENT = 2,
    SIGNAEVENT = 3
};

struct UIBattleKillEventSeqInfo {
    UIBattleKillEventSeqType type;
    std::any data;
};

/// Lets news of kills come 3 s of game time apart. News of a gank prolongs the gank that is shown.
class UIBattleKillEventSeq {
  public:
    /// Off: what waits is dropped, and nothing is taken.
    void SetVisable(bool visiable);
    void AddEventSeq(UIBattleKillEventSeqType type, std::any obj);
    void Update();
    void Play(UIBattleKillEventSeqType type);
    UIBattleKillEventSeqType GetCurSeqType() const { return m_CurSeqType; }

  private:
    std::deque<UIBattleKillEventSeqInfo> m_EventList;
    UIBattleKillEventSeqType m_CurSeqType = UIBattleKillEventSeqType::NONE;
    double m_LastPlayTime = 0;
    bool m_enable = true;
};

/// Says that it begins, over a field without anything else.
class UIBattleReadyGo : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    void Frame() override;
    void Disabled() override;

  private:
    static void ShowLayers(bool isOn);

    engine::Ref<engine::Object> m_VSImg_CN, m_VSImg_EN;
    float m_fLeftTime = 0;  // seconds of the game
};

/// Holds a battle until the player is ready.
class UIBattleWelcome : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    void Disabled() override;

  private:
    engine::Ref<engine::Object> m_BtnStartBattle;
};

/// Warns of a boss, for 4 s of game time or until the battle is decided.
class UIBattleBroadcast : public UIIWindow {
  public:
    void OnOpen() override;
    void Frame() override;

  private:
    float m_CurAniTime = 0;
};

/// A message that fades in and out in real time. Who derives from it writes its texts.
class UIBattleCommTips : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    void OnOpen() override;
    virtual void ShowMessage() {}
    /// It stays as long as if it had just come.
    void DlayTime();
    void Enabled() override { ResetShowEffect(); }
    void FixedStep() override;

    // Seconds; the whole time counts fading, too.
    float fInTime = 1, fOutTime = 1, fWaitTime = 5;

  private:
    struct InOutShow {
        double fBeiginTime = 0, fInAllTime = 0, fOutAllTime = 0, fEndTime = 0;
    };
    void ResetShowEffect();

    InOutShow m_InOutShow;
};

/// Stands where an attack would go badly.
class UIAttackTips : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(engine::Vec3 position);
    void Hide();
    void Created() override;
    void Enabled() override;

    engine::Ref<engine::Text> m_content;
};

/// Counts the last ten seconds down, a picture for each.
class UIBattleTipsDownTime : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;
    void OnOpen() override { Show(10); }
    void Show(int time);

    engine::Ref<engine::Object> trans;  // the pictures: 10 first
};
