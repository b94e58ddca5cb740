#pragma once

#include <string>
#include <vector>

#include "display/Names.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

enum class RecordStapType : int32_t {
    ChangeCamera = 0,
    RecoverCamera = 1,
    Anima = 2,
    LockCamra = 3,
    FollowCamra = 4
};
const engine::EnumNames& NamesOf(RecordStapType);

/// Directs a battle like a film: at frames that its scene names it switches cameras, plays their
/// clips, and has them look at units or go along with them.
class CameraRecord : public engine::Component {
  public:
    struct RecordStap {
        static void Describe(engine::Fields& f);
        RecordStapType Typ = RecordStapType::ChangeCamera;
        int WaitFrament = 0;      // frame of the battle
        int DurationFrament = 0;  // how long a camera looks or follows
        std::string Para1;        // the clip
        engine::Ref<engine::Object> Obj;
        int ActorId = 0;  // object id of a unit
    };

    static void Describe(engine::Fields& f);
    /// None in scenes without one.
    static CameraRecord* Ins() { return ins; }

    /// Plays the steps of the battle's present frame, once.
    void OnFixedUpdate();
    void Play(const RecordStap& stap);
    static int GetCurFrament();
    /// For events of clips.
    void Hade();

    void FirstFrame() override;
    void LateFrame() override;

    std::vector<RecordStap> lstRecordStap;
    RecordStapType type = RecordStapType::ChangeCamera;
    engine::Ref<engine::Object> obj;

  private:
    /// Its unit, while the step lasts.
    static const BattleActorExport* UnitOf(const RecordStap& stap, RecordStapType kind);

    static inline engine::Ref<CameraRecord> ins;

    int m_LastFrament = -1;
    RecordStap m_StapLockCamera, m_StapFollowCamera;
    engine::Vec3 m_vPos;              // what is looked at, slowed down
    engine::Vec3 m_vFollowPos;        // the unit's, slowed down
    engine::Vec3 m_vFollowPosDvalue;  // from the unit to the camera
};
