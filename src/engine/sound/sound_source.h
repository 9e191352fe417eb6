#pragma once

#include <memory>

#include "engine/objects/component.h"

namespace game {

class SoundClip;

// Plays a clip, which may be written to meanwhile.
class SoundSource : public Component {
public:
    const Ref<SoundClip>& Clip() const { return _clip; }
    void SetClip(const Ref<SoundClip>& value);
    bool IsLooping() const { return _loop; }
    void SetLooping(bool value);
    // 0: the same everywhere. 1: from where its object is.
    float SpatialBlend() const { return _spatialBlend; }
    void SetSpatialBlend(float value);
    // When its object becomes active.
    bool PlaysAtStart() const { return _playAtStart; }
    void SetPlaysAtStart(bool value) { _playAtStart = value; }

    void Play();
    // Playing starts from the beginning again after it.
    void Stop();
    bool IsPlaying() const;
    // In samples of one channel.
    int Position() const;
    void SetPosition(int sample);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<SoundClip> _clip;
    bool _loop = false;
    float _spatialBlend = 0;
    bool _playAtStart = true;

    std::shared_ptr<class ClipVoice> voice;
};

}  // namespace game
