#pragma once

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <span>
#include <utility>
#include <vector>

namespace game {

// What tests measure of sounds that nobody listens to.

inline float Energy(std::span<const float> samples) {
    double sum = 0;
    for (const float sample : samples) sum += double(sample) * sample;
    return float(sum);
}

inline float Decibels(float energy) {
    return 10 * std::log10(energy + 1e-9f);
}

// The samples as ears weigh them (K-weighting): 4 dB more of what is high, as a head gives it.
inline std::vector<float> WeighedByEars(std::span<const float> heard, int rate) {
    const float turn = 2 * 3.1415927f * 1500 / float(rate);
    const float gain = std::pow(10.0f, 4.0f / 40);
    const float alpha = std::sin(turn) / 1.4142f * std::sqrt(gain);
    const float c = std::cos(turn), s = 2 * alpha;
    const float a0 = (gain + 1) - (gain - 1) * c + s;
    const float b[] = {gain * ((gain + 1) + (gain - 1) * c + s) / a0,
                       -2 * gain * ((gain - 1) + (gain + 1) * c) / a0,
                       gain * ((gain + 1) + (gain - 1) * c - s) / a0};
    const float a[] = {2 * ((gain - 1) - (gain + 1) * c) / a0, ((gain + 1) - (gain - 1) * c - s) / a0};
    std::vector<float> samples(heard.begin(), heard.end());
    float in[2] = {}, out[2] = {};
    for (float& sample : samples) {
        const float now = b[0] * sample + b[1] * in[0] + b[2] * in[1] - a[0] * out[0] - a[1] * out[1];
        in[1] = std::exchange(in[0], sample);
        out[1] = std::exchange(out[0], now);
        sample = now;
    }
    return samples;
}

// The loudest stretch of so many seconds, in LUFS.
inline float LoudestPart(std::span<const float> heard, int rate, float seconds) {
    const std::vector<float> samples = WeighedByEars(heard, rate);
    const size_t window = size_t(float(rate) * seconds);
    float loudest = 0;
    for (size_t from = 0; from == 0 || from + window <= samples.size(); from += window / 10) {
        const size_t end = std::min(samples.size(), from + window);
        loudest = std::max(loudest, Energy({samples.data() + from, end - from}));
    }
    return Decibels(loudest / float(window)) - 0.7f;
}

}  // namespace game
