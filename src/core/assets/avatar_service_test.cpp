#include "core/assets/avatar_service.h"

#include <gtest/gtest.h>

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_player_api.h"
#include "engine/base/main_queue.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

class AvatarServiceTest : public testing::Test {
protected:
    AvatarServiceTest() {
        OrvexPlayerApi::Init("game", "1.0", Platform::Android, [this](OrvexPlayerApi& api) {
            files = api.AddService<OrvexAvatarService>(api.ClientService(), testing::TempDir());
        });
    }

    void Listen() {
        AvatarService::Instance()->AvatarsLoadedEvent.Add(
            [this](const std::map<std::string, Ref<Texture>>& textures) {
                heard += "(";
                for (const auto& [id, texture] : textures) {
                    heard += id + std::to_string(texture->Width()) + " ";
                }
                heard += ")";
            });
    }
    // What is heard of a batch with these players.
    std::string Raise(std::vector<std::shared_ptr<OrvexPlayer>> players,
                      std::exception_ptr failure = nullptr) {
        files->AvatarsLoadedEvent.Invoke({std::move(players), failure});
        client.Queue().Run();
        return std::exchange(heard, "");
    }
    static std::shared_ptr<OrvexPlayer> Player(const std::string& avatarId,
                                               const std::vector<uint8_t>& file) {
        return std::make_shared<OrvexPlayer>("1", "", "", avatarId,
                                             std::make_shared<const std::vector<uint8_t>>(file));
    }

    Client client;
    Client::Scope scope{client};
    Ref<OrvexAvatarService> files;
    std::string heard;
};

TEST_F(AvatarServiceTest, EachBatchBecomesTextures) {
    Listen();
    const auto a = Player("a", Texture::Make(3, 2)->EncodeJpeg()), b = Player("b", {1, 2, 3});
    const auto huge = Player("c", Texture::Make(513, 1)->EncodePng()),
               none = std::make_shared<OrvexPlayer>("2", "", "", "d");
    EXPECT_EQ(Raise({a}), "");
    AvatarService::Instance()->LoadAvatar(a, OrvexCacheMode::Use);
    AvatarService::Instance()->LoadAvatar(b, OrvexCacheMode::Use);
    EXPECT_EQ(Raise({a, a, b, huge, none}), "(a3 b1 c1 )");
    EXPECT_EQ(Raise({none}), "()");
    EXPECT_EQ(Raise({a}, std::make_exception_ptr(Exception("lost"))), "");

    // The next scene has an instance of its own.
    Scenes::SetReader([](const std::string&) { return true; });
    Scenes::Load("next");
    Loop::Step(0.01f);
    EXPECT_EQ(Raise({a}), "");
    Listen();
    AvatarService::Instance()->LoadAvatar(a, OrvexCacheMode::Use);
    EXPECT_EQ(Raise({a}), "(a3 )");
}

}  // namespace
}  // namespace game
