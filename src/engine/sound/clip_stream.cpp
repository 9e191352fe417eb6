#include "engine/sound/clip_stream.h"

#include <AL/al.h>

#include <algorithm>

#include "engine/sound/sound_clip.h"

namespace game {

namespace {

constexpr size_t piecesAhead = 3;
constexpr int piecesPerSecond = 60;

}  // namespace

ClipStream::ClipStream(std::shared_ptr<SoundDevice> on, const Ref<SoundClip>& what, int position)
    : device(std::move(on)), clip(what), next(position) {
    device->Use();
    alGenSources(1, &source);
}

ClipStream::~ClipStream() {
    device->Use();
    alDeleteSources(1, &source);
}

bool ClipStream::Update(bool loop) {
    device->Use();
    int done = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &done);
    for (; done > 0 && !pieces.empty(); --done) {
        unsigned id;
        alSourceUnqueueBuffers(source, 1, &id);
        pieces.pop_front();
    }
    const int length = clip->Length();
    while (pieces.size() < piecesAhead && (loop || next < length)) {
        const int count = std::min(clip->Rate() / piecesPerSecond, loop ? length : length - next);
        std::vector<float> samples(size_t(count) * clip->Channels());
        clip->Read(samples, next);
        auto buffer = std::make_shared<SoundBuffer>(device, samples, clip->Channels(), clip->Rate());
        const unsigned id = buffer->Id();
        alSourceQueueBuffers(source, 1, &id);
        pieces.push_back({next, std::move(buffer)});
        next = loop ? (next + count) % length : next + count;
    }
    if (pieces.empty()) return false;
    // A source also stops when a frame took longer than what lay ahead.
    int state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING) alSourcePlay(source);
    return true;
}

int ClipStream::Position() const {
    device->Use();
    int within = 0;
    alGetSourcei(source, AL_SAMPLE_OFFSET, &within);
    return pieces.empty() ? next % clip->Length() : (pieces.front().start + within) % clip->Length();
}

void ClipStream::SetPlace(const Vector3* place, float volume) {
    device->Use();
    const Vector3 at = place ? *place : Vector3();
    alSourcei(source, AL_SOURCE_RELATIVE, !place);
    alSource3f(source, AL_POSITION, at.x, at.y, -at.z);
    alSourcef(source, AL_GAIN, volume);
}

}  // namespace game
