#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/error.h"
#include "room/lobby_filter.h"
#include "room/room_wire.h"

namespace game {
namespace {

TEST(RoomValueTest, TypesAreKeptExactly) {
    const RoomTable table{{"kills", 3}, {"team", uint8_t(2)}, {"none", nullptr}};
    EXPECT_EQ(table.Get("kills", 0), 3);
    EXPECT_EQ(table.Get("absent", 7), 7);
    EXPECT_FALSE(table.Has("none"));
    EXPECT_THROW(table.Get("team", 0), InvalidCastException);
    EXPECT_NE(RoomTable({{255, 1}}), RoomTable({{uint8_t(255), 1}}));
}

TEST(RoomValueTest, EverythingSurvivesTheWire) {
    const RoomValue values[] = {
        nullptr,
        true,
        uint8_t(200),
        -1,
        INT32_MIN,
        1.5f,
        -2.25,
        "текст",
        RoomBytes{0, 255},
        RoomBytes{},
        RoomInts{1, -1, 1000000},
        Vector3{1, 2, 3},
        Quaternion{0, 1, 0, 0},
        RoomPlayerNumber{4},
        RoomList{1, nullptr, RoomList{"deep"}},
        RoomTable{{"FinalPlayers", RoomTable{{7, RoomTable{{uint8_t(253), "id"}}}}}, {"b", 1}, {"a", 2}}};
    for (const RoomValue& value : values) {
        std::vector<uint8_t> bytes;
        RoomWriter(bytes).Value(value);
        RoomReader reader(bytes);
        EXPECT_EQ(reader.Value(), value) << value.TypeName();
        EXPECT_TRUE(reader.Done());
        EXPECT_TRUE(RoomReader(bytes).AreValues(1));
        bytes.pop_back();
        EXPECT_FALSE(RoomReader(bytes).AreValues(1) && !bytes.empty()) << "cut short: " << value.TypeName();
    }
}

TEST(RoomValueTest, BadValuesAreRefused) {
    std::vector<uint8_t> deep;
    for (int i = 0; i < 100; ++i) deep.insert(deep.end(), {11, 1});
    deep.push_back(0);
    std::vector<uint8_t> notANumber;
    RoomWriter(notANumber).Value(std::nanf(""));
    std::vector<uint8_t> tooLong;
    RoomWriter(tooLong).Value(RoomList(maxRoomValues + 1));
    std::vector<uint8_t> tooMany;
    RoomWriter(tooMany).Value(RoomList(100, RoomList(maxMessageValues / 100)));
    const std::vector<uint8_t> cases[] = {
        {99},                               // no such type
        {9, 0xFF, 0xFF, 0xFF, 0xFF, 0x0F},  // four thousand million numbers in no bytes
        {10, 0xFF, 0x7F},                   // a table of 16383 entries
        {7, 2, 0xC3, 0x28},                 // no UTF-8
        {7, 3, 0xED, 0xA0, 0x80},           // half a character
        {4, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF},  // a number without end
        deep,
        notANumber,
        tooLong,
        tooMany};
    for (const std::vector<uint8_t>& bytes : cases) {
        RoomReader reader(bytes);
        reader.Value();
        EXPECT_FALSE(reader.Ok());
        EXPECT_FALSE(RoomReader(bytes).AreValues(1)) << "both ways of reading agree";
    }
}

TEST(LobbyFilterTest, KnowsItsGrammar) {
    const RoomTable room{{"C0", "Defuse"}, {"C1", "A"}, {"C2", uint8_t(19)}, {"C3", 1}};
    const auto find = [&](std::string_view key) { return room.Find(key); };
    struct Case {
        const char* text;
        int matches;  // -1: no filter at all
    };
    const Case cases[] = {{"", 1},
                          {"C0=\"Defuse\" AND C2<=19 AND C1 IN ('A','B') AND C3=1", 1},
                          {"C0=\"defuse\"", 0},
                          {"C2<=18", 0},
                          {"C1 IN ('B')", 0},
                          {"C4=1", 0},
                          {"C0=19", 0},
                          {"C2=\"19\"", 0},
                          {"C0=\"Defuse", -1},
                          {"C0=\"Defuse\" AND", -1},
                          {"C1 IN ()", -1},
                          {"C2>=1", -1},
                          {"a=1 AND a=1 AND a=1 AND a=1 AND a=1 AND a=1 AND a=1 AND a=1 AND a=1", -1},
                          {"C2<=99999999999999999999", -1},
                          {"1=1; DROP TABLE rooms", -1}};
    for (const Case& test : cases) {
        const std::optional<LobbyFilter> filter = LobbyFilter::Parse(test.text);
        EXPECT_EQ(filter ? int(filter->Matches(find)) : -1, test.matches) << test.text;
    }
}

}  // namespace
}  // namespace game
