#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/objects/fields.h"

namespace game {

enum class SynthWave { Sine, Triangle, Saw, Square, Noise, String };
ENUM_NAMES(SynthWave, {"Sine", SynthWave::Sine}, {"Triangle", SynthWave::Triangle}, {"Saw", SynthWave::Saw},
           {"Square", SynthWave::Square}, {"Noise", SynthWave::Noise}, {"String", SynthWave::String});

// One voice of a synthesised sound. Times are seconds, pitches and filters hertz; 0 leaves a filter out.
struct SynthTone {
    SynthWave _wave = SynthWave::Sine;
    float _volume = 1;
    float _start = 0;
    // The envelope: it rises, stays, and dies away. The decay is the time until a thousandth is left.
    float _attack = 0.001f;
    float _hold = 0;
    float _decay = 0.2f;
    // Glides to the end pitch, if there is one; most of the way within the glide time.
    float _pitch = 440;
    float _pitchEnd = 0;
    float _glide = 0.05f;
    // Frequency modulation: a second sine of this share of the pitch shakes it, for bells and metal. The
    // shake dies away with the sound.
    float _ratio = 0;
    float _shake = 0;
    // Two more oscillators beside it, this share of the pitch off.
    float _detune = 0;
    float _lowPass = 0;
    float _lowPassEnd = 0;
    float _highPass = 0;
    // Above 0 only a band around the low pass is left, so many times narrower than its pitch: what a barrel,
    // a box or a mouth makes of a noise.
    float _resonance = 0;
    // Above 0 it is pushed into saturation.
    float _drive = 0;
    // -1 left to 1 right, in a wide sound.
    float _pan = 0;

    // Played as a pattern, in loops again and again: notes "A3", chords "A3+C4+E4", "x" for the pitch above,
    // "." for a rest and "-" to hold on, each one beat long.
    std::string _notes;
    float _beat = 0.25f;
    // Nobody plays all of them at the very moment: they come so many seconds late on average.
    float _loose = 0;
    // How loud each beat is, again and again: "1 0.4 0.7 0.4".
    std::string _accents;

    void VisitFields(FieldVisitor& visit);
};

// The recipe of a synthesised sound.
struct SynthRecipe {
    // Counts up when equal recipes come to give other samples: those that devices have kept are made anew.
    static constexpr int Version = 4;

    float _length = 0.5f;
    int _rate = 32000;
    // The end runs on into the start.
    bool _loop = false;
    // Reverb: how much of the room round it is heard, 0 to 1, and how large that is.
    float _room = 0;
    float _roomSize = 0.3f;
    // Compression: above 0 what is quiet is lifted towards the loudest, and blows get their weight.
    float _press = 0;
    // Two channels: voices stand beside each other, in a room that is heard with both ears. For music.
    bool _wide = false;
    std::vector<SynthTone> _tones;

    int Channels() const { return _wide ? 2 : 1; }
    int Rate() const { return std::clamp(_rate, 8000, 48000); }
    float Seconds() const { return std::clamp(_length, 0.01f, 120.0f); }
    void VisitFields(FieldVisitor& visit);
};

// Works out the samples, left and right in turn in a wide sound, the loudest near 1. Equal recipes give equal
// samples.
std::vector<float> Synthesize(const SynthRecipe& recipe);

}  // namespace game
