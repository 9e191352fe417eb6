#include "engine/sound/sound_voice.h"

#include <AL/al.h>
#include <AL/efx.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/maths/random.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_engine.h"

namespace game {

namespace {

// Below this share of its full loudness nobody hears a sound.
constexpr float silence = 0.001f;
// OpenAL's two speakers give less of what is behind. Who creeps up from there must be heard.
constexpr float behindOnesBack = 1.5f;
// Seconds in which a loop fades in, at most.
constexpr float longestFadeIn = 0.05f;
// How loud a sound must be for others to make way for it.
constexpr float leading = 0.4f;
// Seconds that a sound waits at most for its turn: a long frame and what the device mixes at once.
constexpr float longestWait = 0.06f;
// Air takes the high parts of what is far away: 3 dB at 5 kHz on 20 m.
constexpr float air = 3;
// Seconds after which walls before a sound that lasts are looked for again: its listener walks.
constexpr float lookAgain = 0.2f;

// Where OpenAL's listener, who looks along -z, has to hear it. OpenAL takes two speakers to stand 30 degrees
// to each side, and gives all that comes from further round to one of them alone. So a sound that comes from
// the side is put there, and the rest between: every direction sounds different, and no ear hears nothing.
Vector3 PlaceFor(const SoundDevice& device, Vector3 position, const SoundPlace& ears) {
    const Vector3 way = position - ears.position;
    const float right = Vector3::Dot(way, Vector3::Cross(ears.up, ears.forward));
    const float above = Vector3::Dot(way, ears.up);
    const float ahead = Vector3::Dot(way, ears.forward);
    if (device.HasDirections()) return {right, above, -ahead};
    const float angle = std::atan2(right, std::abs(ahead)) / 3;
    const float flat = std::hypot(right, ahead);
    return {flat * std::sin(angle), above, (ahead < 0 ? 1.0f : -1.0f) * flat * std::cos(angle)};
}

}  // namespace

SoundVoice::SoundVoice(std::shared_ptr<const SoundEventData> of)
    : data(std::move(of)), tracks(data->_layers.size()) {
    for (const SoundParameter& parameter : data->_parameters) parameters.push_back(parameter._value);
}

void SoundVoice::Start(std::shared_ptr<SoundDevice> on) {
    Cut();
    device = std::move(on);
    playing = true;
    hasBegun = false;
    untilLook = 0;
}

void SoundVoice::Stop() {
    playing = false;
    if (!device) return;
    device->Use();
    for (const Track& track : tracks) {
        if (!track.source) continue;
        alSourcef(track.source, AL_GAIN, 0);
        framesToEnd = 3;
    }
}

void SoundVoice::Cut() {
    playing = false;
    framesToEnd = 0;
    if (!device) return;
    device->Use();
    for (Track& track : tracks) End(track, Track::Waiting);
}

void SoundVoice::SetParameter(int index, float value) {
    if (index >= 0 && index < int(parameters.size())) parameters[index] = value;
}

void SoundVoice::SetPlace(const SoundPlace& value) {
    place = value;
    placed = true;
}

bool SoundVoice::Holds(const SoundLayer& layer) const {
    return std::all_of(layer._when.begin(), layer._when.end(), [this](const SoundCondition& condition) {
        const float value = condition.parameter < 0 ? 0 : parameters[condition.parameter];
        return value >= condition._from && value <= condition._to;
    });
}

float SoundVoice::Factor(const std::vector<SoundControl>& controls) const {
    float factor = 1;
    for (const SoundControl& control : controls) {
        if (control.parameter >= 0) factor *= control._curve(parameters[control.parameter]);
    }
    return factor;
}

bool SoundVoice::IsWaiting() const {
    return std::any_of(data->_layers.begin(), data->_layers.end(), [this](const SoundLayer& layer) {
        return layer._loop && Holds(layer) &&
               std::any_of(layer._clips.begin(), layer._clips.end(),
                           [](const auto& clip) { return clip && clip->IsBeingMade(); });
    });
}

float SoundVoice::Loudness() const {
    float loudest = 0;
    for (size_t i = 0; i < tracks.size(); ++i) {
        if (tracks[i].source && !data->_layers[i]._loop) loudest = std::max(loudest, tracks[i].loudness);
    }
    return loudest;
}

double SoundVoice::Turn() const {
    const double now = device->Time();
    const std::shared_ptr<SoundVoice> other = leader.lock();
    if (!other || other->device != device || !device->IsHeard()) return now;
    return std::clamp(other->heardFrom + apart, now, now + longestWait);
}

SoundVoice::Hearing SoundVoice::Hear(const SoundEngine& engine) const {
    Hearing hearing{.volume = data->_volume * Sound::Gain(data->_group)};
    if (data->_echoes) hearing.volume *= engine.Hearing();
    if (placed) {
        hearing.distance = Vector3::Distance(place.position, engine.ears.position);
        const float way = (hearing.distance - data->_near) / std::max(data->_far - data->_near, 0.01f);
        const float rest = 1 - std::clamp(way, 0.0f, 1.0f);
        hearing.volume *= rest * rest;
        hearing.at = PlaceFor(*device, place.position, engine.ears);
        hearing.isBehind = !device->HasDirections() && hearing.at.z > 0.3f * hearing.at.Length();
    }
    if (data->_yields) hearing.volume *= 1 - data->_yields(hearing.distance) * engine.Yielding();
    return hearing;
}

void SoundVoice::LookForWalls(float seconds, float distance, const SoundEngine& engine) {
    untilLook -= seconds;
    if (untilLook > 0) return;
    // What ends by itself stays as it began.
    untilLook = data->Lasts() ? lookAgain : std::numeric_limits<float>::infinity();
    isBehindWall = device->IsHeard() && placed && distance < data->_far && engine.isBehindWall &&
                   engine.isBehindWall(place.position, engine.ears.position);
}

void SoundVoice::Update(float seconds, SoundEngine& engine) {
    if (!playing) {
        if (framesToEnd > 0 && --framesToEnd == 0) Cut();
        return;
    }
    const Hearing hearing = Hear(engine);
    LookForWalls(seconds, hearing.distance, engine);
    if (!hasBegun) {
        hasBegun = true;
        heardFrom = Turn();
        if (data->_leads > 0 && hearing.volume > leading) engine.MakeWay(data->_leads);
    }

    const bool waits = IsWaiting();
    bool goesOn = false;
    for (size_t i = 0; i < tracks.size(); ++i) {
        const SoundLayer& layer = data->_layers[i];
        Track& track = tracks[i];
        const bool wanted = Holds(layer);
        const float far = layer._distance ? layer._distance(hearing.distance) : 1;
        track.loudness = hearing.volume * layer._volume * far * Factor(layer._volumes);
        if (track.state == Track::Sounding) {
            Continue(layer, track, wanted, hearing, seconds);
        } else if (!wanted) {
            track.state = Track::Waiting;
        } else {
            if (track.state == Track::Waiting) {
                track.state = Track::Due;
                track.delay = layer._delay;
            } else {
                track.delay -= seconds;
            }
            if (track.state == Track::Due && track.delay <= 0 && !waits) Begin(layer, track, hearing, engine);
        }
        goesOn |= track.state == Track::Due || track.state == Track::Sounding;
    }
    playing = goesOn;
}

void SoundVoice::Begin(const SoundLayer& layer, Track& track, const Hearing& hearing, SoundEngine& engine) {
    track.state = Track::Played;
    // What ends by itself before it could be heard leaves its place to others.
    if (layer._clips.empty() || (placed && !layer._loop && track.loudness < silence)) return;
    const Ref<SoundClip>& clip = layer._clips[Random::Range(0, int(layer._clips.size()))];
    if (!clip) return;
    track.buffer = clip->Upload(device);
    track.pitch = layer._pitch * (1 + Random::Range(-layer._spread, layer._spread));
    // Loops begin anywhere in their wave, and would click.
    track.fade = layer._loop && layer._fade >= longestFadeIn ? 0 : 1;
    alGetError();
    alGenSources(1, &track.source);
    // The device plays so many at once. The quietest one is missed least.
    while (alGetError() != AL_NO_ERROR) {
        track.source = 0;
        if (!engine.MakeRoom(*this, track.loudness)) return;
        alGenSources(1, &track.source);
    }
    const double wait = layer._loop ? 0 : heardFrom - device->Time();
    if (wait > 0.001) {
        const std::vector<float> nothing(size_t(wait * track.pitch * clip->Rate()) * clip->Channels());
        track.silence = std::make_shared<SoundBuffer>(device, nothing, clip->Channels(), clip->Rate());
        const unsigned both[] = {track.silence->Id(), track.buffer->Id()};
        alSourceQueueBuffers(track.source, 2, both);
    } else {
        alSourcei(track.source, AL_BUFFER, int(track.buffer->Id()));
    }
    alSourcei(track.source, AL_LOOPING, layer._loop);
    alSourcei(track.source, AL_SOURCE_RELATIVE, true);
    if (placed) alSourcef(track.source, AL_AIR_ABSORPTION_FACTOR, air);
    if (data->_echoes && device->Room())
        alSource3i(track.source, AL_AUXILIARY_SEND_FILTER, int(device->Room()), 0, AL_FILTER_NULL);
    Steer(layer, track, hearing);
    alSourcePlay(track.source);
    track.state = Track::Sounding;
}

void SoundVoice::Continue(const SoundLayer& layer, Track& track, bool wanted, const Hearing& hearing,
                          float seconds) {
    if (layer._loop) {
        const float fade = std::max(wanted ? std::min(layer._fade, longestFadeIn) : layer._fade, 0.001f);
        track.fade = std::clamp(track.fade + (wanted ? seconds : -seconds) / fade, 0.0f, 1.0f);
    }
    Steer(layer, track, hearing);
    int state = 0;
    alGetSourcei(track.source, AL_SOURCE_STATE, &state);
    if (state == AL_STOPPED || (track.fade <= 0 && !wanted))
        End(track, wanted ? Track::Played : Track::Waiting);
}

void SoundVoice::Steer(const SoundLayer& layer, Track& track, const Hearing& hearing) const {
    const float gain = track.loudness * track.fade * (hearing.isBehind ? behindOnesBack : 1);
    alSourcef(track.source, AL_GAIN, std::min(1.0f, gain));
    alSourcef(track.source, AL_PITCH, std::clamp(track.pitch * Factor(layer._pitches), 0.05f, 20.0f));
    if (!placed) return;
    alSource3f(track.source, AL_POSITION, hearing.at.x, hearing.at.y, hearing.at.z);
    const unsigned filter = isBehindWall       ? device->Muffler()
                            : hearing.isBehind ? device->BackFilter()
                                               : AL_FILTER_NULL;
    if (filter != std::exchange(track.filter, filter)) alSourcei(track.source, AL_DIRECT_FILTER, int(filter));
}

void SoundVoice::End(Track& track, Track::State next) {
    track.state = next;
    if (track.source) alDeleteSources(1, &track.source);
    track.source = track.filter = 0;
    track.buffer = nullptr;
    track.silence = nullptr;
}

}  // namespace game
