#pragma once

#include "battle/Fwd.h"
#include "engine/animation/ClipBlender.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/InputField.h"
#include "engine_core/Event.h"
#include "ui/battle/UIBattleTips.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

// Developers' panels for a running battle. Their templates are in scenes that developers build.

/// Shows the attributes of a friendly unit that the player taps on the battlefield.
class UIBattleInspector : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);
    static std::string GetActorName(const BattleActorExport& actor);

    void ShowProperty(BattleActorExport* actor);
    /// Index 0 is the attack range; the others are attributes, by ResAttrType.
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

/// Shows the battle's frame rate and timings, with the longest times so far.
class UIBattleProfile : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    /// Starts or stops recording the frame rate.
    void StartFpsRecord();
    /// Shows the canvas layers of the other windows again. Does not close the panel itself.
    void Close();
    void Record(int fps);
    void Frame() override;

    engine::Ref<engine::Text> m_DebugText, m_FpsText, m_FpsControlText;

  private:
    static std::string GetEffectStr();

    int m_LogicElaspedTimeMax = 0;   // milliseconds, like the next three
    int m_LastLogicElaspedTime = 0;  // the last step that was slow
    int m_BattleDisplayElaspedTimeMax = 0;
    int m_DynGroundElaspedTimeMax = 0;
    bool m_RecordingFps = false;
    int m_LowestFps = 0, m_RecordFpsTimes = 0, m_TotalFps = 0;
};

/// A number field with buttons to decrease and increase it.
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
    std::string Title;  // shown on the child "Title"
    engine::Ref<engine::InputField> InputField;
    float Step = 1;
    /// For templates: the value of `receiver` to edit, such as field="Camera.fieldOfView".
    engine::Ref<engine::Object> receiver;
    engine::ClipField field;

  private:
    /// Returns 0 when the text is not a number.
    float Value() const;
    void Set(float value);
    void OnValueChanged();

    float mOriginValue = 0;
    engine::ClipTarget m_Edited;
};

/// Logs a test device in with a given account, to take part in battles that the server starts.
class UIBattleAutoTestLogin : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    void OnClickStart();
    void Created() override;
    void Enabled() override;

    engine::Ref<engine::Text> m_ServerText;
    engine::Ref<engine::Button> m_StartBtn;
    engine::Ref<engine::InputField> m_InputField;   // the account
    engine::Ref<engine::InputField> m_InputField2;  // a teammate's id; only changes the log
};

/// Shows a warning at the first living group of neutral monsters in view. Only in local battles.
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
