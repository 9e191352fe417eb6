#pragma once

#include <array>
#include <span>
#include <vector>

#include "core/records/record_stream.h"

namespace game {

// A few numbers over time, as they were between two messages: a sample a frame, each with its time. A number
// that hardly moved travels once.
class FloatSampleChannel {
public:
    static constexpr int Capacity = 20;

    // The width is how many numbers a sample has. It doesn't travel: both sides must agree on it.
    explicit FloatSampleChannel(int width) : values(width) {}

    int Count() const { return count; }
    // Begins the next sample. Behind the 19th it starts again with that one alone.
    void AddSample(float time);
    // Sets a number of the newest sample; each must be set anew.
    void SetValue(int channel, float value);
    // A number of a sample; 0 and a line in the log where there is none.
    float GetValue(int sample, int channel) const;
    void Clear() { count = 0; }

    // The times of all samples, oldest first; valid until the next change.
    std::span<const float> GetTimes() const { return {times.data(), size_t(count)}; }
    std::span<const float> GetValues(int channel) const { return {values[channel].data(), size_t(count)}; }

    // Throws, and changes nothing, when a count of more than 20 is read.
    void Serialize(RecordStream& stream);

private:
    using Row = std::array<float, Capacity>;

    std::vector<Row> values;
    Row times{};
    int count = 0;
};

}  // namespace game
