#include "matchdata/avatar_support.h"

#include <gtest/gtest.h>

#include "engine/graphics/sprite.h"
#include "matchdata/player_properties_extensions.h"
#include "room/test_room.h"

namespace game {
namespace {

std::vector<uint8_t> MakePicture(int size, const Colour& colour) {
    const Ref<Texture> texture = Texture::Make(size, size, false);
    texture->SetPixels(0, 0, size, size, std::vector<Colour>(size * size, colour));
    return texture->EncodePng();
}

class AvatarSupportTest : public testing::Test {
protected:
    Guest& Enter(const std::string& name) {
        Guest& guest = test.AddInRoom(name);
        guest.Do([](RoomClient& client) {
            client.Callbacks.Add(&PhotonNetworkExtension::Deliver);
            // It tells of each picture that is refused.
            Log::SetListener([](auto&&...) {});
        });
        return guest;
    }
    // The colour in the middle of a player's picture, as a guest sees it.
    Colour See(Guest& guest, const std::string& name) {
        return guest.Do([&](RoomClient& client) {
            for (const RoomPlayer& player : client.Players()) {
                if (player.Nickname() != name) continue;
                const Ref<Sprite> sprite = AvatarSupport::GetAvatar(player);
                return sprite->GetTexture()->Pixel(int(sprite->Area().x) + 48, 48);
            }
            return Colour::White;
        });
    }
    bool IsRed(const Colour& colour) { return colour.r > 0.8f && colour.g < 0.2f; }

    TestRoom test;
};

TEST_F(AvatarSupportTest, EverybodySeesThePicturesOfAll) {
    Guest& ann = Enter("ann");
    Guest& bob = Enter("bob");
    const auto publish = [](Guest& guest, const std::vector<uint8_t>& picture) {
        guest.Do([&](RoomClient&) { AvatarSupport::SetPlayerAvatar(picture); });
    };
    publish(ann, MakePicture(200, Colour{1, 0, 0}));
    test.Run(300);
    bob.Do([](RoomClient&) { AvatarSupport::Instance()->Init(2); });
    EXPECT_TRUE(IsRed(See(bob, "ann")));
    const Colour none = See(bob, "bob");
    EXPECT_FALSE(IsRed(none));

    // What is no picture changes nothing; the first one that is stays.
    publish(bob, {1, 2, 3});
    EXPECT_EQ(See(bob, "bob"), none);
    publish(bob, MakePicture(96, Colour{1, 0, 0}));
    EXPECT_TRUE(IsRed(See(bob, "bob")));
    publish(bob, MakePicture(96, Colour{0, 0, 1}));
    EXPECT_TRUE(IsRed(See(bob, "bob")));
}

TEST_F(AvatarSupportTest, UnfitPicturesOfOthersTakeNoPlace) {
    Guest& ann = Enter("ann");
    Guest& bob = Enter("bob");
    bob.Do([](RoomClient&) { AvatarSupport::Instance()->Init(2); });
    const Colour none = See(bob, "ann");
    const auto send = [&](RoomValue value) {
        ann.Do([&](RoomClient& client) { client.LocalPlayer().SetProperties({{"avatar", value}}); });
        test.Run(300);
    };
    send(MakePicture(97, Colour{1, 0, 0}));
    send(MakePicture(2000, Colour{1, 0, 0}));
    send(MakePicture(40, Colour{1, 0, 0}));
    send(RoomBytes{1, 2, 3});
    send(7);
    EXPECT_EQ(See(bob, "ann"), none);
    send(MakePicture(96, Colour{1, 0, 0}));
    EXPECT_TRUE(IsRed(See(bob, "ann")));
}

TEST_F(AvatarSupportTest, PlacesAreGivenBack) {
    Guest& bob = Enter("bob");
    bob.Do([](RoomClient&) { AvatarSupport::Instance()->Init(0); });
    // There is one place.
    for (const char* name : {"ann", "cat"}) {
        Guest& guest = Enter(name);
        guest.Do([](RoomClient&) { AvatarSupport::SetPlayerAvatar(MakePicture(96, Colour{1, 0, 0})); });
        test.Run(300);
    }
    EXPECT_TRUE(IsRed(See(bob, "ann")));
    EXPECT_FALSE(IsRed(See(bob, "cat")));
    test.guests[1]->Do([](RoomClient& client) { client.Disconnect(); });
    test.Run(300);
    test.guests[2]->Do([](RoomClient&) { AvatarSupport::SetPlayerAvatar(MakePicture(96, Colour{1, 0, 0})); });
    test.Run(300);
    EXPECT_TRUE(IsRed(See(bob, "cat")));
    EXPECT_THROW(bob.Do([](RoomClient&) { AvatarSupport::Instance()->Init(2); }), InvalidOperationException);
}

TEST_F(AvatarSupportTest, KnowsItsLimit) {
    Guest& bob = Enter("bob");
    EXPECT_THROW(bob.Do([](RoomClient&) { AvatarSupport::Instance()->Init(19); }), ArgumentException);
}

}  // namespace
}  // namespace game
