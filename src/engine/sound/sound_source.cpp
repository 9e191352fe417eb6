#include "engine/sound/sound_source.h"

#include <algorithm>

#include "engine/sound/clip_stream.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_engine.h"

namespace game {

REGISTER_CLASS(SoundSource);

namespace {

// Metres to which a source with a place is heard.
constexpr float reach = 40;

}  // namespace

SoundSource::SoundSource() = default;
SoundSource::~SoundSource() = default;

void SoundSource::SetClip(const Ref<SoundClip>& value) {
    Stop();
    _clip = value;
}

void SoundSource::Play() {
    if (!IsRunning() || !_clip) return;
    _clip->Finish();
    if (_clip->Length() == 0) return;
    if (stream) position = 0;
    stream = std::make_unique<ClipStream>(SoundEngine::Get().Device(), _clip, position);
    OnLateFrame();
}

void SoundSource::Stop() {
    stream = nullptr;
    position = 0;
}

bool SoundSource::IsPlaying() const {
    return stream != nullptr;
}
int SoundSource::Position() const {
    return stream ? stream->Position() : position;
}

void SoundSource::SetPosition(int sample) {
    position = std::clamp(sample, 0, _clip ? std::max(0, _clip->Length() - 1) : 0);
    if (!stream) return;
    stream = std::make_unique<ClipStream>(SoundEngine::Get().Device(), _clip, position);
    OnLateFrame();
}

void SoundSource::OnEnabled() {
    if (_playAtStart) Play();
}

void SoundSource::OnLateFrame() {
    if (!stream) return;
    if (_spatialBlend > 0) {
        const Vector3 place = GetObject().Position();
        const float way = Vector3::Distance(place, SoundEngine::Get().ears.position) / reach;
        const float rest = 1 - std::clamp(way, 0.0f, 1.0f);
        stream->SetPlace(&place, 1 - _spatialBlend * (1 - rest * rest));
    } else {
        stream->SetPlace(nullptr, 1);
    }
    if (!stream->Update(_loop)) Stop();
}

void SoundSource::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_clip));
    visit(FIELD(_loop));
    visit(FIELD(_spatialBlend));
    visit(FIELD(_playAtStart));
}

}  // namespace game
