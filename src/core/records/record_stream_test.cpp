#include "core/records/record_stream.h"

#include <gtest/gtest.h>

#include "core/records/transform_tr.h"
#include "engine/base/error.h"
#include "player/animation/mecanim_transition_info.h"
#include "player/guns/shot_message.h"
#include "player/hits/hit_info_message.h"
#include "player/weapons/weapon_input_flags.h"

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

TEST(RecordStream, RecordsHaveTheirExactBytes) {
    HitInfoMessage hit;
    hit.Origin = {1, 2, 3};
    hit.Impulse = -0.5f;
    hit.Damage = 100;
    hit.ArmorPenetration = 50;
    hit.Bone = BoneId::Hip;
    hit.Penetrated = true;
    const std::string head = "0000803f 00000040 00004040 00000000 00000000 00000000 000000bf ";
    EXPECT_EQ(WriteRecord(hit), Parse(head + "64 00004842 0c000000 01"));
    hit.Damage = -5;
    EXPECT_EQ(WriteRecord(hit), Parse(head + "fbfbffffff 00004842 0c000000 01"));
    EXPECT_EQ(ReadRecord<HitInfoMessage>(WriteRecord(hit)).Damage, -5);

    WeaponInputFlags flags;
    flags.Aim = flags.Inspect = true;
    EXPECT_EQ(WriteRecord(flags), Parse("00 01 00 00 01"));
    EXPECT_FALSE(ReadRecord<WeaponInputFlags>(Parse("02 01 00 00 01")).Fire);

    ShotMessage shot;
    shot.end = {0, 0, 1};
    shot.recoil = {{1, 2}, 3, 4, 5};
    const std::string way = "00000000 00000000 00000000 00000000 00000000 0000803f ";
    const std::string recoil = " 0000803f 00000040 00004040 00008040 0000a040";
    EXPECT_EQ(WriteRecord(shot), Parse(way + "0000" + recoil));
    shot.surfaceHits = {{{1, 0, 0}, {0, 1, 0}, SurfaceType::Brick}};
    const Bytes bytes =
        Parse(way + "0100 0000803f 00000000 00000000 00000000 0000803f 00000000 09000000" + recoil);
    EXPECT_EQ(WriteRecord(shot), bytes);
    const auto shots = ReadRecord<std::vector<ShotMessage>>(WriteRecord(std::vector{shot, shot}));
    ASSERT_EQ(shots.size(), 2u);
    EXPECT_EQ(WriteRecord(shots[1]), bytes);

    MecanimTransitionInfo transition{"Reload", 0.25f, 0, 9};
    EXPECT_EQ(WriteRecord(transition), Parse("0600 52656c6f6164 0000803e 00000000"));
    EXPECT_EQ(WriteRecord(TransformTRS()).size(), 36u);
}

TEST(RecordStream, ReadingReplacesAllOfAReusedRecord) {
    MecanimTransitionInfo read{"old", 1, 1, 9};
    const Bytes bytes = WriteRecord(MecanimTransitionInfo());
    RecordStream stream(bytes);
    stream(read);
    EXPECT_EQ(read.name, "");
    EXPECT_EQ(read.nameHashed, 0);
    std::vector<int32_t> numbers{1, 2, 3};
    const Bytes none = Parse("0000");
    RecordStream(none).Packed(numbers);
    EXPECT_TRUE(numbers.empty());
}

TEST(RecordStream, DamagedBytesAreRefused) {
    ShotMessage shot;
    shot.surfaceHits.resize(2);
    const Bytes whole = WriteRecord(shot);
    for (size_t size = 0; size < whole.size(); ++size) {
        const Bytes cut(whole.begin(), whole.begin() + size);
        EXPECT_THROW(ReadRecord<ShotMessage>(cut), ArgumentOutOfRangeException) << size;
    }
    EXPECT_THROW(ReadRecord<std::string>(Parse("ffff 41")), ArgumentOutOfRangeException);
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
