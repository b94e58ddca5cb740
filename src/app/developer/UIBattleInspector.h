#pragma once

#include "battle/Names.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/InputField.h"
#include "engine_core/Event.h"
#include "ui/battle/UIBattleTips.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

// What developers look at during a battle. Their templates stand in scenes that they make.

/// Tells what a unit of the player's side can do: he taps it on the field.
class UIBattleInspector : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);
    static std::string GetActorName(const BattleActorExport& actor);

    void ShowProperty(BattleActorExport* actor);
    /// How far it strikes first, then its attributes.
    std::string PropertyOf(int index) const;

    void Created() override;
    void Enabled() override;
    void Frame() override;

    engine::Ref<engine::Text> m_ActorNameText;
    engine::Ref<engine::Image> m_ActorIcon;
    engine::Ref<InfinityGridLayoutGroupNew> m_PropertyContent;  // each cell is a label

  private:
    BattleActorExport* m_DisplayedActor = nullptr;
};

/// How fast the battle runs, and how slow it once was.
class UIBattleProfile : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    /// Begins or ends a record of the frame rate.
    void StartFpsRecord();
    /// Shows the canvases of the other screens again, whoever hid them. The panel itself stays.
    void Close();
    void Record(int fps);
    void Frame() override;

    engine::Ref<engine::Text> m_DebugText, m_FpsText, m_FpsControlText;

  private:
    static std::string GetEffectStr();

    int m_LogicElaspedTimeMax = 0;   // ms, as the next three
    int m_LastLogicElaspedTime = 0;  // of the last step that took long
    int m_BattleDisplayElaspedTimeMax = 0;
    int m_DynGroundElaspedTimeMax = 0;
    bool m_RecordingFps = false;
    int m_LowestFps = 0, m_RecordFpsTimes = 0, m_TotalFps = 0;
};

/// A number with a smaller and a larger one beside it.
class UICameraTransEditor : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void OnSub() { Set(Value() - Step); }
    void OnAdd() { Set(Value() + Step); }
    void SetOrgValue(float value);
    void ResetValue() { Set(mOriginValue); }
    void Created() override;
    void FirstFrame() override;

    engine::Event<float> OnEdit;
    std::string Title;  // stands on the child of that name
    engine::Ref<engine::InputField> InputField;
    float Step = 1;

  private:
    /// 0 for what is no number.
    float Value() const;
    void Set(float value);

    float mOriginValue = 0;
};

/// Begins to fight battles by itself, with an account of its own.
class UIBattleAutoTestLogin : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    void OnClickStart();
    void Created() override;
    void Enabled() override;

    engine::Ref<engine::Text> m_ServerText;
    engine::Ref<engine::Button> m_StartBtn;
    engine::Ref<engine::InputField> m_InputField;   // the account
    engine::Ref<engine::InputField> m_InputField2;  // whom to invite; may stay empty
};

/// Warns of the first group of neutral monsters in view that is too strong. Only in local battles.
class UIFightValueChecker : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void FirstFrame() override;
    void LateFrame() override;
    void Destroyed() override;

    std::shared_ptr<engine::Template> m_UITipsProty;  // a UIAttackTips

  private:
    engine::Ref<UIAttackTips> m_Tips;
};
