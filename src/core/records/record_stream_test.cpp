#include "core/records/record_stream.h"

#include <gtest/gtest.h>

#include "engine/base/error.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;

Bytes Parse(std::string_view hex) {
    Bytes bytes;
    for (size_t i = 0; i + 1 < hex.size(); i += hex[i] == ' ' ? 1 : 2) {
        if (hex[i] != ' ') bytes.push_back(uint8_t(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16)));
    }
    return bytes;
}

TEST(RecordStream, PackedNumbersTakeAsManyBytesAsTheyNeed) {
    const struct {
        int32_t value;
        const char* bytes;
    } cases[] = {
        {0, "00"},
        {240, "f0"},
        {241, "f1 01"},
        {2287, "f8 ff"},
        {2288, "f9 00 00"},
        {67823, "f9 ff ff"},
        {67824, "fa f0 08 01"},
        {16777215, "fa ff ff ff"},
        {16777216, "fb 00 00 00 01"},
        {-5, "fb fb ff ff ff"},
    };
    for (const auto& [value, bytes] : cases) {
        int32_t number = value;
        RecordStream writer;
        writer.Packed(number);
        EXPECT_EQ(writer.Bytes(), Parse(bytes)) << value;
        RecordStream reader(writer.Bytes());
        reader.Packed(number = 7);
        EXPECT_EQ(number, value);
    }
    // Every lead byte above 250 is followed by four.
    int32_t number = 0;
    const Bytes odd = Parse("ff 01 00 00 00");
    RecordStream(odd).Packed(number);
    EXPECT_EQ(number, 1);
}

TEST(RecordStream, WhatDoesNotFitIsNotWritten) {
    EXPECT_EQ(WriteRecord(std::string(32767, 'a')).size(), 32769u);
    try {
        WriteRecord(std::string(32768, 'a'));
        FAIL();
    } catch (const ArgumentOutOfRangeException& failure) {
        EXPECT_EQ(failure.Message(), "Serialize(string) too long: 32768");
    }
    EXPECT_THROW(WriteRecord(std::vector<uint8_t>(65536)), ArgumentOutOfRangeException);
}

TEST(RecordStream, ThePaddedFormAlwaysHasSomeSpare) {
    const size_t cases[][2] = {{0, 64},   {63, 64},   {64, 96},   {95, 96},
                               {96, 144}, {324, 486}, {485, 486}, {486, 729}};
    for (const auto& [size, padded] : cases) {
        RecordStream stream;
        uint8_t byte = 1;
        for (size_t i = 0; i < size; ++i) stream(byte);
        const Bytes bytes = stream.PaddedBytes();
        EXPECT_EQ(bytes.size(), padded);
        EXPECT_EQ(std::count(bytes.begin(), bytes.end(), 1), long(size));
    }
}

}  // namespace
}  // namespace game
