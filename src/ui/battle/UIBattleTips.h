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

/// Says which kind of message about kills is due: a new one every 3 s of game time. A new gank
/// extends the current one. It shows nothing itself, and nothing uses it yet.
class UIBattleKillEventSeq {
  public:
    /// False empties the queue and ignores new messages.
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

/// Announces the start of a battle. Meanwhile it hides the layers Mainmenu and Info.
class UIBattleReadyGo : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    void Frame() override;
    void Disabled() override;

  private:
    static void ShowLayers(bool isOn);

    engine::Ref<engine::Object> m_VSImg_CN, m_VSImg_EN;
    float m_fLeftTime = 0;  // seconds of game time
};

/// Pauses a battle until the player is ready. Nothing opens it yet.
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

/// A message that fades in and out in real time. Derived classes set its texts.
class UIBattleCommTips : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    void OnOpen() override;
    virtual void ShowMessage() {}
    /// Restarts the time for which the message is shown.
    void DlayTime();
    void Enabled() override { ResetShowEffect(); }
    void FixedStep() override;

    // Seconds; fWaitTime is the total time and includes the fades.
    float fInTime = 1, fOutTime = 1, fWaitTime = 5;

  private:
    struct InOutShow {
        double fBeiginTime = 0, fInAllTime = 0, fOutAllTime = 0, fEndTime = 0;
    };
    void ResetShowEffect();

    InOutShow m_InOutShow;
};

/// A warning above a group of neutral monsters.
class UIAttackTips : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(engine::Vec3 position);
    void Hide();
    void Created() override;
    void Enabled() override;

    engine::Ref<engine::Text> m_content;
};

/// One of the last ten seconds, as a picture. Call Show() every second to count down. Nothing opens
/// it yet.
class UIBattleTipsDownTime : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    void Created() override;
    void OnOpen() override { Show(10); }
    void Show(int time);

    engine::Ref<engine::Object> trans;  // its children are the pictures, from 10 down
};
