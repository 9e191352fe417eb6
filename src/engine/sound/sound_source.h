#pragma once

#include <memory>

#include "engine/objects/component.h"

namespace game {

class ClipStream;
class SoundClip;

// Plays a clip from its object. The clip may be written to meanwhile: what lies up to a twentieth of a second
// ahead is taken already.
class SoundSource : public Component {
public:
    SoundSource();
    ~SoundSource() override;

    const Ref<SoundClip>& Clip() const { return _clip; }
    // Sets the clip, and stops what plays.
    void SetClip(const Ref<SoundClip>& value);
    void SetLooping(bool value) { _loop = value; }
    // 0: the same everywhere. 1: from where its object is.
    void SetSpatialBlend(float value) { _spatialBlend = value; }
    // Whether it begins to play when it is enabled on an active object.
    void SetPlaysAtStart(bool value) { _playAtStart = value; }

    // Plays from its position on; from the beginning when it plays already.
    void Play();
    // Stops, and goes back to the beginning.
    void Stop();
    bool IsPlaying() const;
    // The place in the clip, in samples of one channel.
    int Position() const;
    void SetPosition(int sample);

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<SoundClip> _clip;
    bool _loop = false;
    float _spatialBlend = 0;
    bool _playAtStart = true;

    int position = 0;
    // Only while it plays.
    std::unique_ptr<ClipStream> stream;
};

}  // namespace game
