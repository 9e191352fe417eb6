/*
 * Keeps samples in fixed rows, one per number and one for the times, all sharing one count, and
 * sends them row by row with the times last. AddSample opens a column that SetValue then fills; a
 * column in use again still holds its old numbers until then.
 */
#include "player/aim/float_sample_channel.h"

#include <algorithm>
#include <cmath>

#include "core/log/tagged_logger.h"
#include "engine/base/error.h"

namespace game {

namespace {

bool AllEqual(std::span<const float> values) {
    // Compares with the first value, not with the neighbour, so a slow drift beyond the tolerance
    // still counts as movement.
    return std::ranges::none_of(values, [&](float value) { return std::abs(value - values[0]) > 1e-4f; });
}

}  // namespace

void FloatSampleChannel::AddSample(float time) {
    count = count < Capacity - 1 ? count + 1 : 1;
    times[count - 1] = time;
}

void FloatSampleChannel::SetValue(int channel, float value) {
    if (count == 0) {
        LoggerOf<FloatSampleChannel>().Error("Index can't be < 0. Clear buffer instead");
    } else if (channel >= int(values.size())) {
        LoggerOf<FloatSampleChannel>().Error("Index can't be > buffer length");
    } else if (channel >= 0) {
        values[channel][count - 1] = value;
    }
}

float FloatSampleChannel::GetValue(int sample, int channel) const {
    if (sample >= 0 && sample < count && channel >= 0 && channel < int(values.size()))
        return values[channel][sample];
    LoggerOf<FloatSampleChannel>().Error("Index out of range ");
    return 0;
}

void FloatSampleChannel::Serialize(RecordStream& stream) {
    int32_t length = count;
    stream(length);
    // Checked before the count is stored, since it sets how far the loops below write into the
    // fixed rows.
    if (length < 0 || length > Capacity) throw ArgumentOutOfRangeException("count");
    count = length;
    if (count == 0) return;
    for (Row& row : values) {
        const std::span<float> sent(row.data(), count);
        // Anything but 1 announces a list.
        uint8_t constant = !stream.IsReading() && AllEqual(sent);
        stream(constant);
        if (constant == 1) {
            stream(sent[0]);
            if (stream.IsReading()) std::ranges::fill(sent, sent[0]);
        } else {
            for (float& value : sent) stream(value);
        }
    }
    for (int i = 0; i < count; ++i) stream(times[i]);
}

}  // namespace game
