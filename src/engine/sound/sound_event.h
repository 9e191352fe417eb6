#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/error.h"
#include "engine/maths/vector.h"

namespace game {

class SoundInstance;
class SoundVoice;
struct SoundEventData;

class EventNotFoundException : public Exception {
public:
    explicit EventNotFoundException(std::string_view path);
};

// Where a sound comes from, and where the ears are.
struct SoundPlace {
    Vector3 position;
    Vector3 forward = Vector3::Forward;
    Vector3 up = Vector3::Up;
    Vector3 velocity = Vector3::Zero;
};

// A sound of the loaded banks, found by its path: "event:/Game/Steps/Land". A plain value, to be found once
// and kept; it goes on to play when its bank has been unloaded.
class SoundEvent {
public:
    // An unset one, whose instances are empty.
    SoundEvent() = default;
    // EventNotFoundException when no loaded bank has it.
    explicit SoundEvent(std::string_view path);

    explicit operator bool() const { return data != nullptr; }
    // The duration in milliseconds; 0 for what goes on until it is told to end.
    int Length() const;
    // 0 for an unknown name: setting it then changes the first parameter.
    int ParameterIndex(std::string_view name) const;
    SoundInstance Make() const;

    struct Setting {
        int parameter;
        float value;
    };
    // Plays the event to its own end and forgets it.
    void PlayOnce(std::initializer_list<Setting> settings = {}) const;
    void PlayOnceAt(const SoundPlace& place, std::initializer_list<Setting> settings = {}) const;

private:
    std::shared_ptr<const SoundEventData> data;
};

// One playing of an event. Copies mean the same one. Operations on an empty or ended one do nothing.
//
//     SoundInstance burst = event.Make();
//     burst.SetPlace({muzzle});
//     burst.Start();
class SoundInstance {
public:
    SoundInstance() = default;
    explicit SoundInstance(std::string_view path) : SoundInstance(SoundEvent(path).Make()) {}
    explicit operator bool() const { return voice != nullptr; }

    // Begins to play: heard from this frame on. Again from the beginning when it plays already.
    void Start();
    // Ends the sound at once, without a fade.
    void Stop();
    // Lets go of a sound that nobody will start again: it plays to its own end and is then forgotten. Until
    // then it can still be steered.
    void Release() { released = true; }
    bool IsPlaying() const;
    // Before the start: it is heard so many seconds after another began, as exactly as the device can. Frames
    // are too coarse for the rhythm of a gun.
    void Follow(const SoundInstance& other, float seconds);

    // Sets a parameter, before or after the start. Unknown names and indices do nothing.
    void SetParameter(int index, float value);
    void SetParameter(std::string_view name, float value);
    // Where it is heard from; without a place it is heard the same everywhere. May be set every frame.
    void SetPlace(const SoundPlace& place);

private:
    friend class SoundEvent;
    std::shared_ptr<SoundVoice> voice;
    bool released = false;
};

}  // namespace game
