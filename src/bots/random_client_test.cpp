#include <gtest/gtest.h>

#include <bit>
#include <cfloat>
#include <random>

#include "bots/brain.h"
#include "match/test_match.h"
#include "matchdata/reward_message.h"
#include "player/drops/weapon_drop_message.h"
#include "player/grenades/grenade_messages.h"
#include "player/replication/player_snapshot.h"
#include "player/weapons/weaponry_snapshot.h"

namespace game {
namespace {

// Values from what could be right to what nobody expects.
class RandomValues {
public:
    explicit RandomValues(uint32_t seed) : random(seed) {}

    bool Chance(int percent) { return Below(100) < percent; }
    int Below(int count) { return int(random() % unsigned(count)); }
    template <class T>
    const T& OneOf(const std::vector<T>& values) {
        return values[size_t(Below(int(values.size())))];
    }
    int32_t Int() {
        static const std::vector<int32_t> odd{-1, 100, 32767, 65536, INT32_MAX, INT32_MIN};
        if (!ids.empty() && Chance(50)) return OneOf(ids);
        return Chance(60) ? Below(12) : OneOf(odd);
    }
    float Float() {
        static const std::vector<float> odd{NAN,    INFINITY, -INFINITY, 1e30f,   -1e9f,
                                            1e-40f, FLT_MAX,  -FLT_MAX,  0x1p31f, 1};
        return Chance(40) ? float(Below(2000)) / 100 - 10 : OneOf(odd);
    }
    Vector3 Place() {
        return !places.empty() && Chance(70) ? OneOf(places) : Vector3{Float(), Float(), Float()};
    }
    Quaternion Rotation() { return {Float(), Float(), Float(), Float()}; }
    std::string Text() {
        static const std::vector<std::string> texts{"",        "Harbour",      "<size=1e9>x",
                                                    "{0}%s%n", "\xff\xfe\x80", "\n\n"};
        return Chance(20) ? std::string(size_t(Below(5000)), char(Below(256))) : OneOf(texts);
    }
    uint8_t Byte() { return uint8_t(Below(Chance(60) ? 4 : 256)); }
    WeaponId Weapon() {
        const std::span<const EnumName> names = EnumNamesOf(WeaponId());
        return WeaponId(names[size_t(Below(int(names.size())))].value);
    }
    // The bytes of a record, now and then with another number in the middle, or without their end.
    template <class T>
    RoomBytes Record(const T& record) {
        return Spoil(WriteRecord(record), 15);
    }
    RoomBytes Spoil(RoomBytes bytes, int percent) {
        if (bytes.size() < 4 || !Chance(percent)) return bytes;
        const size_t place = size_t(Below(int(bytes.size()) - 3));
        if (Chance(20)) bytes.resize(place);
        const uint32_t number = Chance(70) ? std::bit_cast<uint32_t>(Float()) : uint32_t(Int());
        for (size_t i = 0; place + i < bytes.size() && i < 4; ++i)
            bytes[place + i] = uint8_t(number >> (8 * i));
        return bytes;
    }
    // An argument or property: i is an int32, b a byte, t a truth, f a float, v a vector, q a rotation, s a
    // text, p a player, n nothing, and capitals are records.
    RoomValue Of(char kind) {
        switch (kind) {
            case 'i':
                return Int();
            case 'b':
                return Byte();
            case 't':
                return Chance(50);
            case 'f':
                return Float();
            case 'v':
                return Place();
            case 'q':
                return Rotation();
            case 's':
                return Text();
            case 'p':
                return RoomPlayerNumber{Below(6)};
            case 'R':
                return Record(RewardMessage{Int(), Int(), Int(), RewardType(Below(5)), Chance(50)});
            case 'H': {
                HitsMessage message{Place(), Place(), Weapon(), Int(), Int(), {}};
                for (int i = Below(4); i > 0; --i)
                    message.hits.push_back(
                        {Place(), Place(), Float(), Int(), Float(), BoneId(Byte()), Chance(50)});
                return Record(message);
            }
            case 'G':
                return Record(
                    GrenadeThrowMessage{Weapon(), Place(), Place(), ThrowType(Below(3)), Float(), Int()});
            case 'E':
                return Record(GrenadeDetonationMessage{{Int(), Int()}, {Place(), Place()}});
            case 'D':
                return Record(WeaponDropMessage{Weapon(), Int(), int16_t(Int()), Place(), Place(), Place(),
                                                Place(), Int(), int16_t(Int()), int16_t(Int())});
            case 'T':
                return Record(WeaponTakeMessage{Below(60), Int()});
            case 'W':
                return Record(WeaponDropStateMessage{
                    {{Weapon(), Place(), Place(), Place(), int16_t(Int()), int16_t(Int())}}});
            default:
                return nullptr;
        }
    }
    RoomValue Any() { return Of("ibtfvqspnRHGEDTW"[Below(16)]); }

    // What there is in the match.
    std::vector<int32_t> ids;
    std::vector<Vector3> places;

private:
    std::mt19937 random;
};

// What the calls take, as RandomValues::Of has it.
const std::map<std::string_view, std::string_view> signatures{{"CallbackViaServer", ""},
                                                              {"OnRewardViaServer", "R"},
                                                              {"SendToAllViaServer", "s"},
                                                              {"SendToTeamViaServer", "s"},
                                                              {"VoteNextLevelViaServer", "s"},
                                                              {"StopVotingViaServer", ""},
                                                              {"LevelUpViaServer", "i"},
                                                              {"LevelDownViaServer", "i"},
                                                              {"InitSpawnViaServer", ""},
                                                              {"PickupFlagViaServer", "biv"},
                                                              {"CaptureTheFlagViaServer", "ib"},
                                                              {"ReturnFlagViaServer", "b"},
                                                              {"ThrowFlagViaServer", "ibv"},
                                                              {"ThrowFlagImmediatelyViaServer", "ibv"},
                                                              {"TryBeSantaViaServer", "i"},
                                                              {"SantaClauseDiedViaServer", "ivqv"},
                                                              {"SpawnSantaClauseHatViaServer", "v"},
                                                              {"HealthViaServer", "iii"},
                                                              {"HitViaServer", "Hpii"},
                                                              {"SetInitBomberIsMeViaServer", "ivv"},
                                                              {"PlantBombViaServer", "ivf"},
                                                              {"StartDefuseViaServer", "iif"},
                                                              {"BreakDefuseViaServer", "i"},
                                                              {"FixInactiveBomberViaServer", "ivv"},
                                                              {"DoneViaServer", "tif"},
                                                              {"InstantiateViaServer", "iittf"},
                                                              {"DieViaServer", ""},
                                                              {"CancelUntouchableViaServer", ""},
                                                              {"BuryViaServer", ""},
                                                              {"EnemySpottedViaServer", "p"},
                                                              {"EnemyLostViaServer", "p"},
                                                              {"WeaponSpottedViaServer", "ibv"},
                                                              {"WeaponLostViaServer", "i"},
                                                              {"ObjectSpottedViaServer", "s"},
                                                              {"ObjectLostViaServer", "s"},
                                                              {"ThrowGrenadeViaServer", "G"},
                                                              {"DetonateViaServer", "E"},
                                                              {"DropViaServer", "D"},
                                                              {"DropImmediatelyViaServer", "D"},
                                                              {"TakeViaServer", "T"},
                                                              {"GenerateViaServer", "W"}};

// Tells states that are nearly those of its player.
class SpoiledState : public Component, public RoomStreamer {
public:
    void OnRoomStream(RoomStream& stream, const RoomMessageInfo&) override {
        const PlayerSnapshot& state = Find<PlayerController>()->GetSnapshot();
        if (!stream.IsWriting() || !state.weaponry->CurrentWeaponSnapshot) return;
        stream.Write(0);
        stream.Write(++serial);
        stream.Write(values->Float());
        stream.WriteBytes(values->Spoil(values->Spoil(WriteRecord(state), 50), 50));
    }

    RandomValues* values = nullptr;

private:
    int32_t serial = 0;
};

// Mallory's client plays, and says anything at any moment.
class RandomClient : public testing::TestWithParam<const char*> {
protected:
    RandomClient() { match.network.Open("hub", patientHub); }
    void Enter(const std::string& name) {
        match.prepare[name] = [name] {
            Object::MakeWith<Brain>("Brain")->GetObject().SurviveSceneLoads();
            if (name == "mallory") return Log::SetListener([](auto...) {});
            // What others say may fail where it arrives, but nothing that goes on in each frame.
            Log::SetListener([name](LogLevel, std::string_view tag, std::string_view text) {
                if (tag != "RoomObjects" && text.starts_with("Unhandled"))
                    ADD_FAILURE() << name << " [" << tag << "] " << text;
            });
        };
        match.Begin(name);
    }
    void Attack() {
        RoomClient& client = RoomClient::Current();
        if (!client.IsInRoom()) return;
        std::vector<Ref<RoomView>> views;
        values.ids.clear();
        values.places.clear();
        for (int id = 1; id < 5000; id += id % 1000 < 40 ? 1 : 960) {
            const Ref<RoomView> view = client.Objects().Find(id);
            if (!view) continue;
            views.push_back(view);
            values.places.push_back(view->GetObject().Position());
            // Most of what she says of others is refused at once.
            values.ids.insert(values.ids.end(), view->IsMine() ? 5 : 1, id);
            if (view->IsMine() && view->Find<PlayerController>() && !view->Find<SpoiledState>()) {
                const Ref<SpoiledState> state = view->GetObject().Add<SpoiledState>();
                state->values = &values;
                view->SetObserved({state});
            }
        }
        if (views.empty()) return;
        for (int i = values.Below(6); i > 0; --i) Call(*values.OneOf(views));
        if (values.Chance(10)) SpoilProperties(values.OneOf(client.Players()));
        if (values.Chance(2)) client.RaiseEvent(values.Byte(), values.Any());
    }
    void Call(RoomView& view) {
        std::vector<const RoomCalls::Entry*> calls;
        for (const Ref<RoomCallTarget>& target : view.GetObject().FindAll<RoomCallTarget>()) {
            for (const RoomCalls::Entry& call : target->Calls().Entries()) calls.push_back(&call);
        }
        if (calls.empty()) return;
        const RoomCalls::Entry& call = *values.OneOf(calls);
        // She shall live for a while.
        if (call.name == "DieViaServer" && values.Chance(90)) return;
        RoomList arguments;
        for (const char kind : signatures.at(call.name))
            arguments.push_back(values.Chance(98) ? values.Of(kind) : values.Any());
        call.isBuffered ? view.CallBuffered(call.name, arguments) : view.Call(call.name, arguments);
    }
    // Her own copy stays as it is, or she would be the first to fall over it.
    void SpoilProperties(const RoomPlayer& player) {
        const RoomTable before = player.Properties();
        RoomTable changes;
        for (const RoomEntry& entry : before) {
            if (values.Chance(20)) changes.Set(entry.key, values.Chance(50) ? values.Int() : values.Any());
        }
        try {
            player.SetProperties(changes);
        } catch (const std::exception&) {
        }
        player.LocalProperties() = before;
    }

    // Others than always with --gtest_random_seed=1 and on.
    const uint32_t seed = uint32_t(GTEST_FLAG_GET(random_seed));
    RandomValues values{seed};
    TestMatch match{GetParam(),
                    {{"_warmupDuration", 1},
                     {"_warmupTime", 1},
                     {"_startingDuration", 1},
                     {"_deathMatchDuration", 25},
                     {"_roundsCount", 1},
                     {"_roundRunningTime", 25},
                     {"_respawnTime", 1},
                     {"_untouchableDuration", 0.1}},
                    {},
                    seed};
    // Another one would send her away for saying so much.
    RoomHub patientHub{{.bytesPerSecond = 1'000'000}};
};

TEST_P(RandomClient, StopsNobody) {
    SCOPED_TRACE(seed);
    match.level = "Harbour";
    // Bots take a team by themselves.
    match.areBots = true;
    for (const char* name : {"ann", "bob", "mallory"}) Enter(name);
    const auto isOver = [&] { return match.StateOf("ann") >= GameStateId::Winners; };
    for (int i = 0; i < 1800 && !isOver(); ++i) {
        match.As("mallory", [&] { Attack(); });
        match.Frame();
    }
    // An arms race ends with its last weapon, which may take long.
    if (std::string(GetParam()) != "ArmsRace") EXPECT_TRUE(isOver());
    for (const char* name : {"ann", "bob"})
        EXPECT_FALSE(match.exits.contains(name)) << match.exits[name].error;
}

INSTANTIATE_TEST_SUITE_P(Modes, RandomClient,
                         testing::Values("DeathMatch", "Defuse", "CaptureTheFlag", "SantaClaus", "ArmsRace"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace game
