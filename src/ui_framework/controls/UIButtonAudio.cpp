/*
 * Plays one fixed effect per tap, and stays silent while Ins() returns null.
 */
#include "ui_framework/controls/UIButtonAudio.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"

void UIButtonAudio::PointerClick(engine::PointerEvent&) {
    if (AudioMgr* audio = AudioMgr::Ins())
        audio->PlayAudio(AudioPath::SurePath, AudioMgr::AudioType::AUDIO_EFFECT);
}
