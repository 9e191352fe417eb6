#pragma once

#include <map>

#include "core/assets/scene_names.h"
#include "engine/objects/scene.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/mode_settings.h"
#include "matchdata/game_state_id.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"
#include "net/test_search.h"
#include "player/hits/hits_message.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"

namespace game {

// Whole clients that search for a match of a mode, load it and play it, without pictures and sound:
//
//     TestMatch match(GameModeNames::DeathMatch, {{"_deathMatchDuration", 20}});
//     match.Enter("ann");
//     match.Enter("bob");
//     match.Until([&] { return match.AllIn(GameStateId::Playing); });
class TestMatch : public TestRegion {
public:
    // How a client's match has ended.
    struct Exit {
        bool isFinished = false;
        std::string error;
    };

    // The settings replace those of the mode's controller, by the names of their fields.
    TestMatch(std::string mode, std::map<std::string, double> settings, const LinkWeather& weather = {},
              uint32_t seed = 1)
        : TestRegion(seed, weather), mode(std::move(mode)), settings(std::move(settings)) {
        // Frames as a cheap phone shows them.
        frameMilliseconds = 33;
    }
    ~TestMatch() {
        if (testing::Test::HasFailure()) std::fputs(complaints->c_str(), stderr);
    }

    // Brings a player into a match. Ends when the match is there for them; the choice of a team is open then.
    void Enter(const std::string& name) {
        Begin(name);
        EXPECT_TRUE(Until([&] { return StateOf(name) != GameStateId::None; }));
    }
    // Begins to bring a player into a match. Ends when it begins to load.
    void Begin(const std::string& name) {
        Guest& guest = AddPlayer(name);
        if (isAttacked) {
            guest.Do([&](RoomClient&) {
                Log::SetListener(
                    [name, all = complaints](LogLevel level, std::string_view, std::string_view text) {
                        if (level >= LogLevel::Warning) all->append(name).append(": ").append(text) += '\n';
                    });
            });
        }
        if (const auto found = prepare.find(name); found != prepare.end())
            guest.Do([&](RoomClient&) { found->second(); });
        names[name] = &guest;
        const auto findRoom = [&](RoomClient&) -> Task<> {
            modes.push_back(PrepareMode());
            if (!room.empty()) {
                JoinGameOptions options(room);
                options.NickName = name;
                co_return co_await PhotonMatchmaker::Join("test", options);
            }
            FindGameFilter filter(modes.back());
            filter.NickName = name;
            filter.SkipWaitForPlayers = true;
            if (!level.empty()) filter.Levels = {LevelDefinitions::GetLevel(level)};
            co_await PhotonMatchmaker::Find("test", filter);
        };
        const Task<> search = guest.Do(findRoom);
        EXPECT_TRUE(Succeeds(search));
        guest.Do([&](RoomClient&) {
            PlayerAttributes player;
            player.Nickname = name;
            player.IsBot = areBots;
            GameManager::InitGame(player, [this, name](bool isFinished, const std::string& error) {
                EXPECT_FALSE(exits.contains(name));
                exits[name] = {isFinished, error};
            });
        });
    }

    // Runs something on that player's client.
    template <class F>
    auto As(const std::string& name, F&& work) {
        Client::Scope scope(names.at(name)->client);
        return work();
    }
    uint8_t StateOf(const std::string& name) {
        return As(name, [] {
            const Ref<GameController>& match = GameController::Instance();
            const IGameState* state = match ? match->GetCurrentState() : nullptr;
            return state ? state->GetId() : GameStateId::None;
        });
    }
    // Whether everybody who has not left is in that state.
    bool AllIn(uint8_t state) {
        for (const auto& [name, guest] : names) {
            if (!exits.contains(name) && StateOf(name) != state) return false;
        }
        return true;
    }
    void ChangeTeam(const std::string& name, Team team) {
        As(name, [&] { GameController::Instance()->ChangeTeamTo(team); });
    }
    bool IsAlive(const std::string& name) {
        return As(name, [] { return GameController::Instance()->IsPlayerAlive(); });
    }
    RoomPlayer Find(const std::string& name) {
        for (const RoomPlayer& player : RoomClient::Current().Players()) {
            if (player.Nickname() == name) return player;
        }
        return nullptr;
    }
    // Hits somebody once, which leaves nobody alive, unless told otherwise. False when there is nobody to
    // shoot at.
    bool Shoot(const std::string& shooter, const std::string& victim, WeaponId weapon = WeaponId::AKR,
               int damage = 1000) {
        return As(shooter, [&] {
            const RoomPlayer player = Find(victim);
            const Ref<PlayerController> target =
                player ? PlayerManager::Instance()->GetController(player.Number()) : nullptr;
            const Ref<PlayerController>& self = PlayerManager::Instance()->Controller();
            if (!target || !self) return false;
            HitsMessage message;
            message.direction = {0, 0, 1};
            message.weaponId = weapon;
            message.hits.resize(1);
            message.hits[0].Damage = damage;
            message.hits[0].Bone = BoneId::Spine2;
            target->HitController()->StrictHit(message, self->HitController());
            return true;
        });
    }
    // Cuts a player's line for some seconds, and waits until they are in the room again.
    void LoseLine(const std::string& name) {
        const auto isInRoom = [&] { return As(name, [] { return RoomClient::Current().IsInRoom(); }); };
        network.Cut(name);
        EXPECT_TRUE(Until([&] { return !isInRoom(); }));
        network.Restore(name);
        EXPECT_TRUE(Until(isInRoom));
    }
    // Closes a player's game as the program ends: nothing of the client is left.
    void CloseWindow(const std::string& name) {
        As(name, &Loop::Quit);
        std::erase_if(guests, [&](const auto& guest) { return guest.get() == names.at(name); });
        names.erase(name);
    }
    std::string MasterName() {
        for (const auto& [name, guest] : names) {
            if (!exits.contains(name) &&
                guest->Do([](RoomClient& client) { return client.IsInRoom() && client.IsMaster(); }))
                return name;
        }
        return "";
    }

    // The level on which they play; any one unless told.
    std::string level;
    // The room that they join, as friends do; without a name they search.
    std::string room;
    bool areBots = false;
    // Clients complain of attacks. That is shown only when the test fails.
    bool isAttacked = false;
    // Runs what a client does before it searches.
    std::map<std::string, std::function<void()>> prepare;
    std::map<std::string, Guest*> names;
    std::map<std::string, Exit> exits;

private:
    Ref<GameMode> PrepareMode() const {
        const Ref<GameMode> loaded = GameModeUtils::Load(mode);
        ModeSettings::Change(*loaded, settings);
        return loaded;
    }

    const std::string mode;
    const std::map<std::string, double> settings;
    std::vector<Ref<GameMode>> modes;
    // The clients go on a little longer than this object.
    const std::shared_ptr<std::string> complaints = std::make_shared<std::string>();
};

}  // namespace game
