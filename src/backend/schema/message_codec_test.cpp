/*
 * Checks Encode, Decode and FindField against bytes written out as hex. MakeMessage builds a
 * message from a type name and protobuf's text format, while ToHex and FromHex turn bytes into
 * pairs of digits and back. One table goes from message to bytes and back again, another feeds
 * Decode the bytes of other writers and compares the result with a message made from text. Further
 * tests cover negative zeros, texts that aren't UTF-8, refused input and the search for one field.
 */
#include "backend/schema/message_codec.h"

#include <gmock/gmock.h>
#include <google/protobuf/message.h>
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include <cmath>
#include <memory>

#include "backend/schema/common_message.pb.h"
#include "backend/schema/inventory_message.pb.h"
#include "backend/schema/player_message.pb.h"
#include "backend/schema/player_stats_message.pb.h"
#include "backend/schema/rpc_message.pb.h"
#include "backend/schema/tournaments_message.pb.h"
#include "engine/base/error.h"

namespace game::schema {
namespace {

using google::protobuf::Message;

// The type is given without "game.schema." and has to be linked into the test: "player.Player"
// finds game.schema.player.Player. The prototype belongs to the factory, so New makes a message
// that the caller owns.
std::unique_ptr<Message> MakeMessage(const std::string& type, const std::string& text) {
    const auto* descriptor =
        google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("game.schema." + type);
    std::unique_ptr<Message> message(
        google::protobuf::MessageFactory::generated_factory()->GetPrototype(descriptor)->New());
    // A text that doesn't parse marks the test as failed but doesn't end it; the text is printed
    // to show which one it was.
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, message.get())) << text;
    return message;
}

std::string ToHex(const std::string& bytes) {
    std::string hex;
    for (const char byte : bytes) {
        char digits[4];
        // Room for a space, two digits and the closing zero. Without the cast, a signed char of FF
        // would be widened and printed as FFFFFFFF.
        snprintf(digits, sizeof digits, hex.empty() ? "%02X" : " %02X", uint8_t(byte));
        hex += digits;
    }
    return hex;
}

std::string FromHex(const std::string& hex) {
    std::string bytes;
    // Steps over two digits and the space behind them. The last pair has no space, which does no
    // harm: for "0A 01" i is 0, 3 and then 6, past the size of 5.
    for (size_t i = 0; i < hex.size(); i += 3) bytes += char(std::stoi(hex.substr(i, 2), nullptr, 16));
    return bytes;
}

// A tag is the field number times eight plus the wire type: 0A is field 1 with a length, 10 is
// field 2 with a varint. 300 becomes AC 02: its low seven bits, 2C, with the top bit set because
// more follows, then 300 / 128 = 2. A negative int32 is widened to 64 bits first, so -1 takes ten
// bytes. A message that is set but empty still travels, as 32 00.
TEST(MessageCodecTest, WritesExactlyTheseBytes) {
    const struct {
        const char* type;
        const char* text;
        const char* hex;
    } cases[] = {
        {"common.Filter", "", ""},
        {"common.Filter", "name: 'ab' intValue: 3 comparison: EQUAL", "0A 02 61 62 10 03 28 02"},
        {"common.Filter", "intValue: -1", "10 FF FF FF FF FF FF FF FF FF 01"},
        {"common.PhotonGame", "customProperties { key: 'k' value: '' }", "22 03 0A 01 6B"},
        {"player.Player", "playerStatus {}", "32 00"},
        {"player.PlayerStatus", "onlineStatus: StateAway", "18 03"},
        {"clan.ClanMemberRole", "permissions: INVITE_MEMBER permissions: KICK_MEMBER_LESS", "2A 02 02 03"},
        {"currency.CurrencyAmount", "currencyId: 1 value: 2.5", "08 01 1D 00 00 20 40"},
        {"inventory.InventoryItem", "id: 5 itemDefinitionId: 300 quantity: 1", "08 05 10 AC 02 18 01"},
        {"inventory.InventoryItemProperty", "type: STRING stringValue: 'x'", "08 02 22 01 78"},
        {"inventory.ItemFlags", "flags { key: 7 value: 3 }", "0A 04 08 07 10 03"},
        {"inventory.ItemFlags", "flags { key: 7 value: 0 }", "0A 02 08 07"},
        {"marketplace.MarketplaceSettings",
         "commissionPercent: 0.1 minCommission: 0.01 currencyId: 102 enabled: true",
         "0D CD CC CC 3D 15 0A D7 23 3C 18 66 20 01"},
        {"marketplace.GetTradesArgs", "itemDefinitionIds: [1, 2, 300]", "0A 04 01 02 AC 02"},
        {"matchmaking.Lobby", "data { key: 'a' value: 'b' }", "3A 06 0A 01 61 12 01 62"},
        {"tournaments.Team", "players: '' players: 'a'", "1A 00 1A 01 61"},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(std::string(expected.type) + " " + expected.text);
        const auto message = MakeMessage(expected.type, expected.text);
        const std::string bytes = Encode(*message);
        EXPECT_EQ(ToHex(bytes), expected.hex);
        std::unique_ptr<Message> read(message->New());
        Decode(bytes, *read);
        // Compared as text, since the type is known only at run time and generated messages have
        // no operator==.
        EXPECT_EQ(read->DebugString(), message->DebugString());
    }
}

TEST(MessageCodecTest, LeavesOutNegativeZeros) {
    inventory::PlayerInventory inventory;
    auto* property = inventory.add_inventoryitems()->add_properties()->mutable_value();
    property->set_type(inventory::FLOAT);
    property->set_floatvalue(-0.0f);
    // Three nested lengths, 6, 4 and 2, and at the core only the type, 08 01. The float is gone
    // and the lengths around it don't count it.
    EXPECT_EQ(ToHex(Encode(inventory)), "12 06 32 04 12 02 08 01");
    // Encode must leave the message itself as it was, with the sign still on its zero.
    EXPECT_TRUE(std::signbit(property->floatvalue()));
    property->set_floatvalue(std::nanf(""));
    // NaN isn't zero and has to travel: a tag and four bytes on top of the 8 above make 13.
    EXPECT_EQ(Encode(inventory).size(), 13u);

    rpc::Double number;
    number.set_value(-0.0);
    EXPECT_EQ(Encode(number), "");
}

TEST(MessageCodecTest, SendsTextsAsUtf8) {
    player::Player player;
    // The literal is split because a hex escape swallows each hex digit after it, and "b" is one.
    // D0 opens a sequence of two bytes whose second never comes, so it turns into "?" like FF.
    player.set_name(
        "a\xFF"
        "b\xD0");
    auto* property =
        player.mutable_playerstatus()->mutable_playingame()->mutable_photongame()->add_customproperties();
    // These three bytes would be a surrogate, U+D800, which UTF-8 forbids, so three "?" come out.
    // The value below is a valid letter of two bytes and stays, which also shows that mending
    // reaches nested messages.
    property->set_key("\xED\xA0\x80");
    property->set_value("\xD0\x9F");
    EXPECT_EQ(ToHex(Encode(player)), "1A 04 61 3F 62 3F 32 0F 12 0D 22 0B 22 09 0A 03 3F 3F 3F 12 02 D0 9F");

    tournaments::Team team;
    team.add_players("a");
    team.add_players("\xFF");
    EXPECT_EQ(ToHex(Encode(team)), "1A 01 61 1A 01 3F");

    // A field of bytes isn't text, so the same FF passes unchanged.
    common::AvatarBinary avatar;
    avatar.set_avatar("\xFF\xD8");
    EXPECT_EQ(ToHex(Encode(avatar)), "12 02 FF D8");
}

// Numbers of a packed list may also come one by one, each with its own tag. A message that comes
// twice is merged, not replaced. A field whose wire type doesn't fit its declaration is dropped
// like an unknown one: after 28 07, the text in 2A 01 61 leaves timeInGame at 7. An enumerator
// without a name keeps its number.
TEST(MessageCodecTest, ReadsWhatOtherWritersMaySend) {
    const struct {
        const char* what;
        const char* type;
        const char* hex;
        const char* text;
    } cases[] = {
        {"numbers one by one", "marketplace.GetTradesArgs", "08 01 08 02", "itemDefinitionIds: [1, 2]"},
        {"an unknown field", "player.Player", "0A 01 61 4A 01 62 50 05", "id: 'a'"},
        {"an unknown field inside", "player.Player", "32 04 18 01 20 07",
         "playerStatus { onlineStatus: StateOnline }"},
        {"an unknown field inside one of several", "inventory.PlayerInventory",
         "12 02 08 04 12 04 08 05 78 01", "inventoryItems { id: 4 } inventoryItems { id: 5 }"},
        {"a known field of another kind", "player.Player", "28 07 2A 01 61", "timeInGame: 7"},
        {"a message in two halves", "player.Player", "32 03 0A 01 61 32 02 18 03",
         "playerStatus { playerId: 'a' onlineStatus: StateAway }"},
        {"an enumerator of a newer server", "player.PlayerStatus", "18 09", "onlineStatus: 9"},
        {"a text that isn't UTF-8", "friends.PlayerFriend", "0A 05 1A 03 61 FF 62 10 03",
         "player { name: 'a?b' } relationshipStatus: Friend"},
    };
    for (const auto& sent : cases) {
        SCOPED_TRACE(sent.what);
        const auto expected = MakeMessage(sent.type, sent.text);
        std::unique_ptr<Message> read(expected->New());
        Decode(FromHex(sent.hex), *read);
        EXPECT_EQ(read->DebugString(), expected->DebugString());
        // Shows that dropped fields don't travel on: of 0A 01 61 4A 01 62 50 05 only 0A 01 61 is
        // written again.
        EXPECT_EQ(ToHex(Encode(*read)), ToHex(Encode(*expected)));
    }
}

TEST(MessageCodecTest, RefusesWhatIsNoMessage) {
    // In order: a length of 5 with one byte left, a varint without an end, field number 0, a
    // length of 4294967295, a nested message that is cut short, and a text to be mended followed
    // by a lone tag. The last one shows that mending doesn't hide other damage.
    for (const char* hex :
         {"0A 05 61", "28 FF", "00", "0A FF FF FF FF 0F", "32 03 1A 05 61", "1A 01 FF 28"}) {
        EXPECT_THROW(Decode<player::Player>(FromHex(hex)), FormatException) << hex;
    }
}

// A field that is there but empty gives "", which differs from none. A varint field gives none
// even if its number fits, and so do broken bytes, where Decode would throw. 0F is field 1 with
// wire type 7, which doesn't exist, so the search ends before the intact field behind it.
TEST(MessageCodecTest, FindsAFieldWithoutTheRest) {
    const struct {
        const char* hex;
        int number;
        std::optional<std::string> content;
    } cases[] = {
        {"0A 01 61 12 02 62 63", 2, "bc"}, {"08 05 12 00", 2, ""},
        {"0A 01 61", 2, std::nullopt},     {"08 05", 1, std::nullopt},
        {"0A 05 61", 1, std::nullopt},     {"0A FF FF FF FF 0F 61", 1, std::nullopt},
        {"0F 0A 01 61", 1, std::nullopt},  {"", 1, std::nullopt},
    };
    for (const auto& message : cases) {
        // The content found is a view into these bytes, so they have to live until it is compared.
        const std::string bytes = FromHex(message.hex);
        EXPECT_EQ(FindField(bytes, message.number), message.content) << message.hex;
    }
}

}  // namespace
}  // namespace game::schema
