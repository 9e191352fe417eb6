// Feeds the readers of what strangers send with bytes that libFuzzer makes up; the first one chooses the
// reader. It ends with the input that broke one, which becomes a case in the tests beside that reader:
//
//     cmake/build.sh fuzz && python3 src/fuzz/inputs.py build/inputs
//     build/fuzz/src/fuzz_readers build/inputs -max_total_time=600
#include <cstdlib>
#include <span>
#include <string_view>

#include "backend/rpc/binary_value_message.h"
#include "backend/rpc/frame_reader.h"
#include "backend/rpc/rpc_value.h"
#include "backend/schema/message_codec.h"
#include "backend/schema/rpc_message.pb.h"
#include "engine/graphics/font.h"
#include "engine/graphics/unpacked_picture.h"
#include "engine/text/json.h"
#include "engine/widgets/text_layout.h"
#include "room/lobby_filter.h"
#include "room/room_protocol.h"
#include "room/test_room.h"

namespace game {
namespace {

using Bytes = std::span<const uint8_t>;

std::string_view AsText(Bytes bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

void ReadPicture(Bytes bytes) {
    UnpackedPicture::Read(bytes, 512);
}

// Names, messages and whatever else players write is drawn with its marks.
void ReadText(Bytes bytes) {
    TextLayout layout;
    layout.Read(AsText(bytes), 30, true);
    layout.Place(*Font::Default(), 300, 1);
}

void ReadJson(Bytes bytes) {
    Json::Parse(AsText(bytes));
}

void ReadFilter(Bytes bytes) {
    const RoomTable room{{"C0", "Defuse"}, {"C2", uint8_t(4)}};
    if (const auto filter = LobbyFilter::Parse(AsText(bytes)))
        filter->Matches([&](std::string_view key) { return room.Find(key); });
}

// Frames with requests, as the back end takes them.
void ReadRequests(Bytes bytes) {
    FrameReader frames;
    while (!bytes.empty()) {
        const FrameReader::Space space = frames.FreeSpace();
        const size_t size = std::min(space.size, bytes.size());
        std::copy_n(bytes.data(), size, space.data);
        frames.Add(size);
        bytes = bytes.subspan(size);
        while (const auto body = frames.Next()) {
            schema::rpc::RpcRequest request;
            schema::Decode(*body, request);
            for (schema::rpc::BinaryValue& param : *request.mutable_params()) {
                const BinaryValue value = FromMessage(param);
                RpcValue<std::vector<std::string>>::Decode(value);
            }
        }
    }
}

// Packets to the hub, which passes on what it takes for sound.
void ReadPackets(Bytes bytes) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    ann.Do(
        [](RoomClient& client) { client.Objects().InstantiateForRoom("Flag", Vector3::Zero, Quaternion()); });
    const std::unique_ptr<RoomLink> mallory = room.network.Connect("hub", "mallory");
    room.Run(20);
    RoomMessage login(ToHub::Login);
    login.Byte(roomProtocolVersion);
    for (const char* text : {"", "1.0", "mallory-id"}) login.Text(text);
    RoomMessage join(ToHub::JoinRoom);
    join.Text("Defuse_1");
    join.Texts({});
    join.Table({});
    join.Fixed(uint64_t(0));
    std::vector<uint8_t> packet;
    RoomWriter writer(packet);
    writer.Bytes(login);
    writer.Bytes(join);
    mallory->Send(packet, true);
    for (RoomReader reader(bytes); !reader.AtEnd();) {
        const bool isReliable = reader.Byte() & 1;
        mallory->Send(reader.Bytes(), isReliable);
    }
    room.Run(100);
    if (!ann.Do([](RoomClient& client) { return client.IsInRoom(); })) std::abort();
}

constexpr void (*readers[])(Bytes) = {&ReadPicture, &ReadText,     &ReadJson,
                                      &ReadFilter,  &ReadRequests, &ReadPackets};

}  // namespace
}  // namespace game

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace game;
    static Client client;
    static const Client::Scope scope(client);
    Log::SetListener([](LogLevel, std::string_view, std::string_view) {});
    if (size == 0) return 0;
    try {
        readers[data[0] % std::size(readers)]({data + 1, size - 1});
    } catch (const std::exception&) {
        // That is how most of them refuse.
    }
    return 0;
}
