#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/error.h"
#include "engine/maths/vector.h"

namespace game {

class EventNotFoundException : public Exception {
public:
    explicit EventNotFoundException(std::string_view path);
};

// Where a sound comes from, and where the ears are. Velocities shift the pitch.
struct SoundPlace {
    Vector3 position;
    Vector3 forward = Vector3::Forward;
    Vector3 up = Vector3::Up;
    Vector3 velocity;
};

class SoundInstance;

// A sound of the loaded banks, found by its path: "event:/weapons/shot". A plain value, made once and kept; it stays
// valid when its bank is unloaded and loaded again.
class SoundEvent {
public:
    // An unset one. Instances of it are empty.
    SoundEvent() = default;
    // EventNotFoundException when no loaded bank has it.
    explicit SoundEvent(std::string_view path);

    explicit operator bool() const { return data != nullptr; }
    const std::string& Path() const;
    // In milliseconds; 0 for what has no end of its own.
    int Length() const;
    // 0 for an unknown name: setting it then changes the first parameter.
    int ParameterIndex(std::string_view name) const;
    SoundInstance Make() const;

private:
    friend class SoundInstance;
    friend class SoundEngine;
    std::shared_ptr<const struct SoundEventData> data;
};

// One playing of an event. Copies mean the same playing. Operations on an empty or ended one do nothing.
//
//     SoundInstance shot = event.Make();
//     shot.SetPlace({muzzle});
//     shot.Start();
//     shot.Release();
class SoundInstance {
public:
    SoundInstance() = default;
    explicit SoundInstance(std::string_view path) : SoundInstance(SoundEvent(path).Make()) {}

    void Start();
    // At once, without a fade.
    void Stop();
    // Nobody will start it again: it plays to its own end and then frees itself. It can still be steered and stopped.
    void Release();
    bool IsPlaying() const;

    // Before or after the start. Unknown names and indices do nothing.
    void SetParameter(int index, float value);
    void SetParameter(std::string_view name, float value);
    // Without a place the sound comes from nowhere, at full volume. May be set every frame.
    void SetPlace(const SoundPlace& place);

    explicit operator bool() const { return voice != nullptr; }

private:
    friend class SoundEvent;
    std::shared_ptr<class SoundVoice> voice;
};

}  // namespace game
