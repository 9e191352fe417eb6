#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "room/local_network.h"
#include "room/room_calls.h"
#include "room/room_client.h"
#include "room/room_hub.h"
#include "room/room_objects.h"

namespace game {

// A networked object for tests: writes down what happens to it.
class Toy : public Component, public RoomListener, public RoomCallTarget, public RoomStreamer {
public:
    // Everything that this client's toys were told, in order.
    static inline ClientLocal<std::string> Story;

    void OnObjectInstantiated(const RoomMessageInfo& info) override {
        *Story += "+" + std::to_string(info.view->Id()) + " ";
    }
    const RoomCalls& Calls() const override {
        static const RoomCalls calls{{"Say", &Toy::Say, RoomSender::Anybody},
                                     {"Give", &Toy::Give, RoomSender::Anybody},
                                     {"SayOfMine", &Toy::Say, RoomSender::Owner},
                                     {"GiveMine", &Toy::Give, RoomSender::OwnerOfFirst},
                                     {"SayAsMaster", &Toy::Say, RoomSender::Master}};
        return calls;
    }
    void Say(const std::string& text, const RoomMessageInfo& info) {
        *Story += (info.sender ? std::to_string(info.sender.Number()) : "?") + ":" + text + " ";
        lastCall = info.timestamp;
    }
    void Give(int32_t number, const RoomPlayer& to) {
        *Story += "give" + std::to_string(number) + (to ? to.Nickname() : "nobody") + " ";
    }
    void OnRoomStream(RoomStream& stream, const RoomMessageInfo& info) override {
        if (stream.IsWriting()) {
            stream.Write(++state);
            if (!ballast.empty()) stream.WriteBytes(ballast);
        } else {
            const auto next = stream.Read().As<int32_t>();
            if (next < state) ++statesBack;
            state = next;
            ++statesRead;
        }
    }

    RoomView& View() { return *Find<RoomView>(); }

    int32_t state = 0;
    int statesRead = 0;
    // How many were older than the one before.
    int statesBack = 0;
    // Makes its states larger.
    RoomBytes ballast;
    uint32_t lastCall = 0;
};

// Makes toys of any name; "None" is never there. Returned toys are told so and used again.
class ToyPool : public RoomObjectPool {
public:
    Ref<Object> Instantiate(const std::string& name, Vector3 position, const Quaternion&) override {
        if (name == "None") return nullptr;
        Ref<Object> object;
        if (free.empty()) {
            object = Object::Make(name);
            const Ref<Toy> toy = object->Add<Toy>();
            object->Add<RoomView>()->SetObserved({toy});
        } else {
            object = free.back();
            free.pop_back();
            object->SetActive(true);
        }
        object->SetPosition(position);
        return object;
    }
    void Destroy(const Ref<Object>& object) override {
        *Toy::Story += "-" + std::to_string(object->Find<RoomView>()->Id()) + " ";
        object->SetActive(false);
        free.push_back(object);
    }

private:
    std::vector<Ref<Object>> free;
};

// A client of its own, with everything that the service tells it.
struct Guest {
    Guest(LocalNetwork& network, const std::string& name) : name(name) {
        Client::Scope scope(client);
        RoomClient& room = RoomClient::Current();
        room.SetLocalNetwork(&network, name);
        room.SetNickname(name);
        room.SetUserId(name + "-id");
        room.Objects().SetPool(std::make_shared<ToyPool>());
        room.Callbacks.Add([this](RoomCallback callback, const RoomArguments& arguments) {
            told += ToText(callback);
            if (!arguments.empty()) {
                if (const auto* player = std::any_cast<RoomPlayer>(&arguments[0]))
                    told += "(" + player->Nickname() + ")";
                if (const auto* code = std::any_cast<int16_t>(&arguments[0]))
                    told += "(" + std::to_string(*code) + ")";
                if (const auto* cause = std::any_cast<DisconnectCause>(&arguments[0]))
                    told += "(" + ToText(*cause) + ")";
            }
            told += " ";
            if (onCallback) onCallback(callback);
        });
        room.RunInLoop();
    }

    // Runs something as this client.
    template <class F>
    auto Do(F&& work) {
        Client::Scope scope(client);
        return work(RoomClient::Current());
    }
    bool Has(std::string_view text) const { return told.find(text) != told.npos; }
    std::string Story() {
        return Do([](RoomClient&) { return *Toy::Story; });
    }
    // The first toy of an id, missing when it is gone.
    Ref<Toy> FindToy(int id) {
        return Do([&](RoomClient& room) {
            const Ref<RoomView> view = room.Objects().Find(id);
            return view ? view->Find<Toy>() : nullptr;
        });
    }

    std::string name;
    std::string told;
    std::function<void(RoomCallback)> onCallback;
    Client client;
};

// Clients around one hub, on one virtual clock.
class TestRoom {
public:
    explicit TestRoom(uint32_t seed = 1, const LinkWeather& weather = {}) : network(seed) {
        network.SetWeather(weather);
        network.Open("hub", hub);
    }

    Guest& Add(const std::string& name) {
        return *guests.emplace_back(std::make_unique<Guest>(network, name));
    }
    Guest& AddConnected(const std::string& name) {
        Guest& guest = Add(name);
        guest.Do([](RoomClient& room) { room.Connect("local:hub", 5055, "", "1.0"); });
        Until([&] { return guest.Has("ConnectedToMaster"); });
        return guest;
    }
    // Adds a client in the one room there is; the first one makes it.
    Guest& AddInRoom(const std::string& name) {
        Guest& guest = AddConnected(name);
        guest.Do([this](RoomClient& room) { room.JoinOrCreateRoom("Defuse_1", options); });
        Until([&] { return guest.Has("JoinedRoom"); });
        return guest;
    }

    // Runs one frame of every client.
    void Frame() {
        network.Advance(frameMilliseconds);
        for (const auto& guest : guests)
            guest->Do([this](RoomClient&) { Loop::Step(float(frameMilliseconds) / 1000); });
    }
    void Run(uint32_t milliseconds) {
        for (uint32_t end = network.Now() + milliseconds; int32_t(end - network.Now()) > 0;) Frame();
    }
    // False when it didn't happen within a minute.
    bool Until(const std::function<bool()>& condition) {
        for (const uint32_t end = network.Now() + 60'000; int32_t(end - network.Now()) > 0;) {
            if (condition()) return true;
            Frame();
        }
        return false;
    }

    uint32_t frameMilliseconds = 16;
    RoomOptions options;
    LocalNetwork network;
    RoomHub hub;
    std::vector<std::unique_ptr<Guest>> guests;
};

}  // namespace game
