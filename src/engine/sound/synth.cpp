#include "engine/sound/synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <optional>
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

// Sounds are worked out in blocks. Pitches and filters move slowly enough to stay as they are within one.
constexpr size_t blockSize = 16;
using Block = std::array<float, blockSize>;

// To a ten-thousandth, in a fraction of the time that std::sin takes.
float SineAt(float phase) {
    const float x = 0.25f - std::abs(std::abs(phase - 0.5f) - 0.25f);
    const float square = x * x * turn * turn;
    return std::copysign(x * turn * (1 - square / 6 * (1 - square / 20 * (1 - square / 42))), 0.5f - phase);
}

// Rounds off a jump from 1 to -1 at the start of a turn. Between samples it can't happen at once: what is too
// high for the rate would come back as pitches that nobody has played.
float Jump(float phase, float step) {
    const float after = std::max(0.0f, 1 - phase / step);
    const float before = std::max(0.0f, 1 + (phase - 1) / step);
    return before * before - after * after;
}

class Oscillator {
public:
    explicit Oscillator(double turns) : phase(PhaseOf(turns)) {}
    // The step is what a sample takes of a turn. Each sample is shaken by a part of a turn, of eight at most.
    Block Next(SynthWave wave, float step, const Block& shake) {
        const float first = float(phase >> 8) / (1 << 24) + 8;
        phase += PhaseOf(double(step) * blockSize);
        Block block;
        for (size_t i = 0; i < blockSize; ++i) {
            const float turns = first + float(int(i)) * step + shake[i];
            block[i] = turns - float(int(turns));
        }
        switch (wave) {
            case SynthWave::Triangle:
                for (float& value : block) value = 1 - 4 * std::abs(value - 0.5f);
                break;
            case SynthWave::Saw:
                for (float& value : block) value = 2 * value - 1 - Jump(value, step);
                break;
            case SynthWave::Square:
                for (float& value : block) {
                    const float half = value + (value < 0.5f ? 0.5f : -0.5f);
                    value = (value < 0.5f ? 1.0f : -1.0f) + Jump(value, step) - Jump(half, step);
                }
                break;
            default:
                for (float& value : block) value = SineAt(value);
        }
        return block;
    }

private:
    static uint32_t PhaseOf(double turns) { return uint32_t(int64_t(turns * 4294967296.0)); }

    // The moment within a turn, in 32 bits: the next turn begins by itself.
    uint32_t phase;
};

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

// A string that was plucked: what the finger did runs round in it, and loses its highs on the way.
class String {
public:
    String(float pitch, int rate, Noise noise) {
        // What is at 3 kHz lives for 0.16 s on each string, however often it runs round meanwhile.
        const float w = turn * 3000 / float(rate);
        const float loss = std::min(0.25f, 2 / (0.16f * pitch * w * w));
        damping = 0.5f - std::sqrt(0.25f - loss);
        const float period = std::max(3.0f, float(rate) / pitch - damping);
        // A turn takes whole samples and a rest, by which a filter delays it.
        const float rest = period - std::floor(period - 0.3f);
        tuning = (1 - rest) / (1 + rest);
        line.resize(size_t(period - 0.3f));
        for (size_t i = 0; i < line.size(); ++i)
            line[i] = (i * 5 < line.size() ? 1.2f : -0.3f) + 0.4f * noise.Next();
    }
    float Next() {
        const float out = line[at];
        const float damped = out + (last - out) * damping;
        last = out;
        const float tuned = tuning * (damped - lastTuned) + lastDamped;
        lastDamped = damped;
        lastTuned = tuned;
        line[at] = tuned;
        if (++at == line.size()) at = 0;
        return out;
    }

private:
    std::vector<float> line;
    size_t at = 0;
    float damping = 0, tuning = 0;
    float last = 0, lastDamped = 0, lastTuned = 0;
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

// How loud a note is, from one sample to the next.
class Envelope {
public:
    Envelope(const SynthTone& tone, float hold, float step)
        : attack(tone._attack), held(tone._attack + hold), decay(std::max(tone._decay, 0.001f)), step(step) {
        for (size_t i = 0; i < blockSize; ++i) falls[i] = Rest(float(i) * step);
    }
    Block From(float time) const {
        Block levels;
        if (time >= held) {
            const float first = Rest(time - held);
            for (size_t i = 0; i < blockSize; ++i) levels[i] = first * falls[i];
            return levels;
        }
        for (float& level : levels) {
            level = time < attack ? time / attack : time < held ? 1 : Rest(time - held);
            time += step;
        }
        return levels;
    }
    float Seconds() const { return held + decay; }

private:
    float Rest(float time) const { return std::exp(-6.9f * time / decay); }

    const float attack, held, decay, step;
    Block falls;
};

// A note within one block.
struct Moment {
    // Turns of its wave within a sample.
    float step;
    float lowPass;
    // Filter::Share of both filters.
    float lowShare, highShare;
    Block shake;
    Block levels;
};

// What one ear hears of a note.
class Ear {
public:
    // Hisses that begin elsewhere, and the oscillators of a choir, let two ears hear a note apart.
    Ear(uint32_t seed, double above, double below) : noise(seed), above(above), below(below) {}

    // The wave is what both have in common.
    Block Hear(const SynthTone& tone, const Moment& now, const Block& wave, int rate) {
        Block block = wave;
        if (tone._wave == SynthWave::Noise) {
            for (float& value : block) value = noise.Next();
        } else if (tone._detune > 0) {
            const Block higher = above.Next(tone._wave, now.step * (1 + tone._detune), now.shake);
            const Block lower = below.Next(tone._wave, now.step * (1 - tone._detune), now.shake);
            for (size_t i = 0; i < blockSize; ++i) block[i] = (block[i] + higher[i] + lower[i]) / 2;
        }
        if (tone._resonance > 0 && now.lowPass > 0) {
            resonator.Set(now.lowPass, tone._resonance, rate);
            for (float& value : block) value = resonator.Band(value);
        } else if (now.lowPass > 0) {
            for (float& value : block) value = low[1].Low(low[0].Low(value, now.lowShare), now.lowShare);
        }
        if (tone._highPass > 0) {
            for (float& value : block)
                value = high[1].High(high[0].High(value, now.highShare), now.highShare);
        }
        for (size_t i = 0; i < blockSize; ++i) block[i] *= now.levels[i];
        if (tone._drive > 0) {
            for (float& value : block) value = std::tanh(value * (1 + tone._drive));
        }
        return block;
    }

private:
    Noise noise;
    Oscillator above, below;
    Filter low[2], high[2];
    Resonator resonator;
};

// Adds it to samples of one or two channels. In loops it rings on at the start.
void AddNote(const SynthTone& tone, const Note& note, const SynthRecipe& recipe, uint32_t seed,
             std::vector<float>& samples) {
    const int rate = recipe.Rate();
    const float step = 1 / float(rate);
    const size_t channels = size_t(recipe.Channels());
    const float volume = tone._volume * note.accent;
    const float volumes[] = {volume * std::sqrt(channels == 2 ? 1 - tone._pan : 1),
                             volume * std::sqrt(1 + tone._pan)};
    // What is played with more force is also brighter.
    const float force = std::sqrt(note.accent);
    const float pitch = note.pitch > 0 ? note.pitch : tone._pitch;
    const float pitchEnd = tone._pitchEnd > 0 ? tone._pitchEnd * pitch / tone._pitch : pitch;
    const float lowPassEnd = tone._lowPassEnd > 0 ? tone._lowPassEnd : tone._lowPass;
    const Envelope envelope(tone, note.hold, step);

    std::optional<String> string;
    if (tone._wave == SynthWave::String) string.emplace(pitch, rate, Noise(seed));
    Oscillator oscillator(pitch * step), shaker(pitch * step * tone._ratio);
    Ear ears[] = {{seed, 0.3, 0.7}, {seed + 0x10000, 0.75, 0.25}};
    const bool isApart = channels == 2 && (tone._detune > 0 || tone._wave == SynthWave::Noise);

    // What sounds at once stays together.
    const float late = tone._loose * (1 + Noise(uint32_t(note.start * 1000)).Next());
    size_t at = size_t(std::max(0.0f, note.start + late) * float(rate)) * channels;
    Moment now{.highShare = Filter::Share(tone._highPass, rate)};
    for (float time = 0; time < envelope.Seconds(); time += step * blockSize) {
        const float glide = std::exp(-3 * time / std::max(tone._glide, 0.001f));
        now.step = (pitchEnd + (pitch - pitchEnd) * glide) * step;
        now.lowPass = (lowPassEnd + (tone._lowPass - lowPassEnd) * glide) * force;
        now.lowShare = Filter::Share(now.lowPass, rate);
        now.levels = envelope.From(time);
        if (tone._shake > 0) {
            now.shake = shaker.Next(SynthWave::Sine, now.step * tone._ratio, {});
            for (size_t i = 0; i < blockSize; ++i) now.shake[i] *= tone._shake * force * now.levels[i];
        }
        Block wave{};
        if (string) {
            for (float& value : wave) value = string->Next();
        } else if (tone._wave != SynthWave::Noise) {
            wave = oscillator.Next(tone._wave, now.step, now.shake);
        }
        const Block left = ears[0].Hear(tone, now, wave, rate);
        const Block right = isApart ? ears[1].Hear(tone, now, wave, rate) : left;
        for (size_t i = 0; i < blockSize; ++i) {
            if (at >= samples.size()) {
                if (!recipe._loop) return;
                at -= samples.size();
            }
            samples[at++] += left[i] * volumes[0];
            if (channels == 2) samples[at++] += right[i] * volumes[1];
        }
    }
}

// A delay that gives back what went in when it was last here.
class Delay {
public:
    Delay(float seconds, int rate) : line(size_t(seconds * float(rate)) + 1) {}
    float& Held() { return line[at]; }
    void Go() {
        if (++at == line.size()) at = 0;
    }

private:
    std::vector<float> line;
    size_t at = 0;
};

// Echoes that run round and round in delays of uneven lengths, smeared by shorter ones.
void AddRoom(const SynthRecipe& recipe, size_t ear, std::vector<float>& samples) {
    const int rate = recipe.Rate();
    const size_t channels = size_t(recipe.Channels());
    const float size = 2 * (0.3f + recipe._roomSize) * (ear > 0 ? 1.09f : 1);
    const float keep = 0.6f + 0.25f * recipe._roomSize;
    Delay rounds[] = {
        {0.0297f * size, rate}, {0.0371f * size, rate}, {0.0411f * size, rate}, {0.0437f * size, rate}};
    // Music asks for a finer hall, in which drums don't flutter and a bass doesn't boom.
    Delay smears[] = {{0.0223f, rate}, {0.0131f, rate}, {0.0083f, rate}, {0.005f, rate}, {0.0017f, rate}};
    const size_t firstSmear = recipe._wide ? 0 : 3;
    const float deepShare = recipe._wide ? Filter::Share(180, rate) : 0;
    Filter damps[4], deep;
    const auto answer = [&](float sample) {
        const float dry = deep.High(sample, deepShare);
        float wet = 0;
        for (size_t i = 0; i < 4; ++i) {
            float& held = rounds[i].Held();
            wet += held * 0.25f;
            held = dry + damps[i].Low(held, 0.4f) * keep;
            rounds[i].Go();
        }
        for (size_t i = firstSmear; i < std::size(smears); ++i) {
            float& held = smears[i].Held();
            const float in = wet + held * 0.7f;
            wet = held - in * 0.7f;
            held = in;
            smears[i].Go();
        }
        return wet;
    };
    // A loop begins in the echoes of its end.
    const size_t echoes = std::min(samples.size(), size_t(4 * rate) * channels);
    if (recipe._loop) {
        for (size_t i = samples.size() - echoes + ear; i < samples.size(); i += channels) answer(samples[i]);
    }
    for (size_t i = ear; i < samples.size(); i += channels) samples[i] += answer(samples[i]) * recipe._room;
}

}  // namespace

std::vector<float> Synthesize(const SynthRecipe& recipe) {
    const size_t channels = size_t(recipe.Channels());
    std::vector<float> samples(size_t(recipe.Seconds() * float(recipe.Rate())) * channels);
    uint32_t seed = 1;
    for (const SynthTone& tone : recipe._tones) {
        for (const Note& note : NotesOf(tone, recipe.Seconds(), recipe._loop))
            AddNote(tone, note, recipe, ++seed, samples);
    }
    for (size_t ear = 0; ear < channels && recipe._room > 0; ++ear) AddRoom(recipe, ear, samples);

    float loudest = 0;
    for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
    const float press = std::max(0.001f, recipe._press);
    for (float& sample : samples) {
        sample = loudest > 0 ? 0.95f * std::tanh(sample / loudest * press) / std::tanh(press) : 0;
    }
    // No click at the end of what is cut off there.
    if (!recipe._loop) {
        const size_t fade = std::min(samples.size() / channels, size_t(recipe.Rate()) / 200) * channels;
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
    visit(FIELD(_loose));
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
