#include "engine/sound/synth.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <sstream>

namespace game {

namespace {

constexpr float turn = 6.2831853f;

// Random noise that is the same on every machine.
class Noise {
public:
    explicit Noise(uint32_t seed) : state(seed * 747796405u + 2891336453u) {}
    float Next() {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return float(int32_t(state)) * (1.0f / 2147483648.0f);
    }

private:
    uint32_t state;
};

// Rounds off a jump from 1 to -1 at the start of a turn. Between samples it can't happen at once: what is too
// high for the rate would come back as pitches that nobody has played.
float Jump(float phase, float step) {
    if (phase < step) {
        const float after = phase / step;
        return 2 * after - after * after - 1;
    }
    if (phase > 1 - step) {
        const float before = (phase - 1) / step;
        return before * before + 2 * before + 1;
    }
    return 0;
}

// The step is what a sample takes of a turn.
float WaveAt(SynthWave wave, double turns, float step) {
    const float phase = float(turns - std::floor(turns));
    switch (wave) {
        case SynthWave::Triangle:
            return 1 - 4 * std::abs(phase - 0.5f);
        case SynthWave::Saw:
            return 2 * phase - 1 - Jump(phase, step);
        case SynthWave::Square:
            return phase < 0.5f ? 1 + Jump(phase, step) - Jump(phase + 0.5f, step)
                                : -1 + Jump(phase, step) - Jump(phase - 0.5f, step);
        default:
            return std::sin(turn * phase);
    }
}

// Follows a value with one pole; what it lags behind is the high part.
class Filter {
public:
    float Low(float value, float share) { return held += (value - held) * share; }
    float High(float value, float share) { return value - Low(value, share); }
    static float Share(float frequency, int rate) { return 1 - std::exp(-turn * frequency / float(rate)); }

private:
    float held = 0;
};

// Lets a band through, at its middle as loud as it came.
class Resonator {
public:
    void Set(float frequency, float resonance, int rate) {
        const float g = std::tan(turn / 2 * std::min(frequency / float(rate), 0.45f));
        damping = 1 / resonance;
        share = 1 / (1 + g * (g + damping));
        slope = g;
    }
    float Band(float value) {
        const float band = share * (first + slope * (value - second));
        const float low = second + slope * band;
        first = 2 * band - first;
        second = 2 * low - second;
        return band * damping;
    }

private:
    float damping = 1, share = 1, slope = 0;
    float first = 0, second = 0;
};

struct Note {
    // 0: the tone's own.
    float pitch = 0;
    float start = 0;
    float hold = 0;
    float accent = 1;
};

// "A3" is 220 Hz. 0 for what is no note.
float PitchOf(const std::string& name) {
    static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};
    if (name.size() < 2 || name[0] < 'A' || name[0] > 'G') return 0;
    const bool sharp = name[1] == '#';
    const int octave = name.back() - '0';
    return 440 * std::exp2(float(steps[name[0] - 'A'] + sharp - 9) / 12 + float(octave - 4));
}

std::vector<float> AccentsOf(const SynthTone& tone) {
    std::istringstream numbers(tone._accents);
    std::vector<float> accents{std::istream_iterator<float>(numbers), {}};
    if (accents.empty()) accents.push_back(1);
    return accents;
}

std::vector<Note> NotesOf(const SynthTone& tone, float length, bool repeats) {
    if (tone._notes.empty()) return {{0, tone._start, tone._hold}};
    const std::vector<float> accents = AccentsOf(tone);
    std::vector<std::string> pattern;
    std::istringstream words(tone._notes);
    for (std::string word; words >> word;) pattern.push_back(word);
    std::vector<Note> notes;
    size_t chord = 0;
    for (size_t i = 0; tone._beat > 0.01f && float(i) * tone._beat < length - 0.001f; ++i) {
        if (i >= pattern.size() && (!repeats || pattern.empty())) break;
        const std::string& word = pattern[i % pattern.size()];
        if (word == "-") {
            for (size_t j = notes.size() - chord; j < notes.size(); ++j) notes[j].hold += tone._beat;
            continue;
        }
        chord = 0;
        if (word == ".") continue;
        std::istringstream names(word);
        for (std::string name; std::getline(names, name, '+'); ++chord) {
            notes.push_back({PitchOf(name), tone._start + float(i) * tone._beat, tone._hold,
                             accents[i % accents.size()]});
        }
    }
    return notes;
}

// The ear is -1 for the left one, 1 for the right one, and 0 where there is only one.
void AddNote(const SynthTone& tone, const Note& note, int rate, uint32_t seed, int ear,
             std::vector<float>& samples) {
    const float volume = tone._volume * note.accent * std::sqrt(1 + float(ear) * tone._pan);
    // Each ear hears the beats of a choir at other moments.
    const float apart = ear > 0 ? 0.45f : 0;
    Noise noise(seed);
    Filter low[2];
    Filter high[2];
    Resonator resonator;
    const float pitch = note.pitch > 0 ? note.pitch : tone._pitch;
    const float glideTo = tone._pitchEnd > 0 ? tone._pitchEnd * pitch / tone._pitch : pitch;
    const float step = 1 / float(rate);
    const float highShare = Filter::Share(tone._highPass, rate);
    const size_t first = size_t(std::max(0.0f, note.start) * float(rate));
    const float end = tone._attack + note.hold + tone._decay;
    const bool glides = tone._pitchEnd > 0 || tone._lowPassEnd > 0;
    double phase = 0;
    float lowShare = 1;
    for (size_t i = 0; first + i < samples.size(); ++i) {
        const float time = float(i) * step;
        if (time > end) break;
        const float rest = time - tone._attack - note.hold;
        const float level = time < tone._attack ? time / tone._attack
                            : rest < 0          ? 1
                                                : std::exp(-6.9f * rest / std::max(tone._decay, 0.001f));
        const float glide = glides ? std::exp(-3 * time / std::max(tone._glide, 0.001f)) : 0;
        const float now = glideTo + (pitch - glideTo) * glide;
        phase += double(now) * step;

        float value;
        if (tone._wave == SynthWave::Noise) {
            value = noise.Next();
        } else {
            double shaken = phase;
            if (tone._shake > 0)
                shaken += tone._shake * level * WaveAt(SynthWave::Sine, phase * tone._ratio, 0);
            value = WaveAt(tone._wave, shaken, now * step);
            if (tone._detune > 0) {
                value = (value + WaveAt(tone._wave, shaken * (1 + tone._detune) + 0.3f + apart, now * step) +
                         WaveAt(tone._wave, shaken * (1 - tone._detune) + 0.7f - apart, now * step)) /
                        2;
            }
        }
        if (tone._lowPass > 0) {
            // Filters move slowly enough to be set now and then.
            if (i % 32 == 0) {
                const float to = tone._lowPassEnd > 0 ? tone._lowPassEnd : tone._lowPass;
                const float at = to + (tone._lowPass - to) * glide;
                if (tone._resonance > 0) {
                    resonator.Set(at, tone._resonance, rate);
                } else {
                    lowShare = Filter::Share(at, rate);
                }
            }
            value = tone._resonance > 0 ? resonator.Band(value)
                                        : low[1].Low(low[0].Low(value, lowShare), lowShare);
        }
        if (tone._highPass > 0) value = high[1].High(high[0].High(value, highShare), highShare);
        value *= level;
        if (tone._drive > 0) value = std::tanh(value * (1 + tone._drive));
        samples[first + i] += value * volume;
    }
}

// Echoes that run round and round in delays of uneven lengths, smeared by two more.
void AddRoom(const SynthRecipe& recipe, int ear, std::vector<float>& samples) {
    const std::vector<float> dry = samples;
    const float size = (0.3f + recipe._roomSize) * (ear > 0 ? 1.09f : 1);
    const float keep = 0.6f + 0.25f * recipe._roomSize;
    std::vector<float> wet(samples.size());
    for (const float delay : {0.0297f, 0.0371f, 0.0411f, 0.0437f}) {
        const size_t length = size_t(delay * size * 2 * float(recipe._rate)) + 1;
        std::vector<float> line(length);
        Filter damp;
        for (size_t i = 0; i < dry.size(); ++i) {
            float& held = line[i % length];
            wet[i] += held * 0.25f;
            held = dry[i] + damp.Low(held, 0.4f) * keep;
        }
    }
    for (const float delay : {0.005f, 0.0017f}) {
        const size_t length = size_t(delay * float(recipe._rate)) + 1;
        std::vector<float> line(length);
        for (size_t i = 0; i < wet.size(); ++i) {
            float& held = line[i % length];
            const float in = wet[i] + held * 0.7f;
            wet[i] = held - in * 0.7f;
            held = in;
        }
    }
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = dry[i] + wet[i] * recipe._room;
}

std::vector<float> SynthesizeFor(int ear, const SynthRecipe& recipe) {
    const int rate = std::clamp(recipe._rate, 8000, 48000);
    const float length = recipe.Seconds();
    const size_t count = size_t(length * float(rate));
    // A loop comes twice; the second time has the end of the first in it.
    std::vector<float> samples(recipe._loop ? count * 2 : count);
    uint32_t seed = 1;
    for (const SynthTone& tone : recipe._tones) {
        for (const Note& note : NotesOf(tone, length, recipe._loop))
            AddNote(tone, note, rate, ++seed, ear, samples);
    }
    for (size_t i = count; i < samples.size(); ++i) samples[i] += samples[i - count];
    if (recipe._room > 0) AddRoom(recipe, ear, samples);
    if (recipe._loop) samples.erase(samples.begin(), samples.begin() + count);
    return samples;
}

}  // namespace

std::vector<float> Synthesize(const SynthRecipe& recipe) {
    std::vector<float> samples = SynthesizeFor(recipe._wide ? -1 : 0, recipe);
    if (recipe._wide) {
        const std::vector<float> right = SynthesizeFor(1, recipe);
        std::vector<float> both;
        both.reserve(samples.size() * 2);
        for (size_t i = 0; i < samples.size(); ++i) both.insert(both.end(), {samples[i], right[i]});
        samples = std::move(both);
    }

    float loudest = 0;
    for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
    const float press = std::max(0.001f, recipe._press);
    for (float& sample : samples) {
        sample = loudest > 0 ? 0.95f * std::tanh(sample / loudest * press) / std::tanh(press) : 0;
    }
    // No click at the end of what is cut off there.
    if (!recipe._loop) {
        const size_t channels = size_t(recipe.Channels());
        const size_t fade = std::min(samples.size() / channels, size_t(recipe._rate) / 200) * channels;
        for (size_t i = 0; i < fade; ++i)
            samples[samples.size() - 1 - i] *= float(i / channels * channels) / float(fade);
    }
    return samples;
}

void SynthTone::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_wave));
    visit(FIELD(_volume));
    visit(FIELD(_start));
    visit(FIELD(_attack));
    visit(FIELD(_hold));
    visit(FIELD(_decay));
    visit(FIELD(_pitch));
    visit(FIELD(_pitchEnd));
    visit(FIELD(_glide));
    visit(FIELD(_ratio));
    visit(FIELD(_shake));
    visit(FIELD(_detune));
    visit(FIELD(_lowPass));
    visit(FIELD(_lowPassEnd));
    visit(FIELD(_highPass));
    visit(FIELD(_resonance));
    visit(FIELD(_drive));
    visit(FIELD(_pan));
    visit(FIELD(_notes));
    visit(FIELD(_beat));
    visit(FIELD(_accents));
}

void SynthRecipe::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_length));
    visit(FIELD(_rate));
    visit(FIELD(_loop));
    visit(FIELD(_room));
    visit(FIELD(_roomSize));
    visit(FIELD(_press));
    visit(FIELD(_wide));
    visit(FIELD(_tones));
}

}  // namespace game
