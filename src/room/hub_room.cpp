#include "room/hub_room.h"

#include <algorithm>
#include <random>

#include "room/hub_limits.h"
#include "room/room_hub.h"

namespace game {

namespace {

uint64_t MakeKey() {
    std::random_device random;
    const uint64_t key = uint64_t(random()) << 32 | random();
    return key ? key : 1;
}

uint8_t FindByte(const RoomTable& table, const char* key) {
    const RoomValue* value = table.Find(key);
    return value && value->Is<uint8_t>() ? value->As<uint8_t>() : 0;
}

// The player's connection has no say in the room any more.
void Detach(HubPlayer& player) {
    if (!player.user) return;
    player.allowance = player.user->allowance;
    player.user->room = nullptr;
    player.user->player = nullptr;
    player.user = nullptr;
}

bool Contains(const std::vector<std::string>& texts, const std::string& text) {
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

}  // namespace

HubRoom::HubRoom(std::string game, std::string name, RoomLobby lobby, RoomOptions options,
                 size_t& memoryOfAll)
    : game(std::move(game)),
      name(std::move(name)),
      lobby(std::move(lobby)),
      options(std::move(options)),
      memoryOfAll(memoryOfAll) {
    // Its name, those of what it lists, and of whom it expects: as much as they may take.
    constexpr size_t names = (1 + maxListedProperties + maxPlaces) * (sizeof(std::string) + maxName);
    CountMemory(sizeof(*this) + names + this->options.properties.Memory(), 0);
}

HubRoom::~HubRoom() {
    CountMemory(0, memory);
    for (const auto& player : players) {
        if (player->user) player->user->dropped = true;
        Detach(*player);
    }
}

void HubRoom::CountMemory(size_t added, size_t removed) {
    memory += added - removed;
    memoryOfAll += added - removed;
}

size_t HubRoom::MemoryByPlayer() const {
    const auto active = std::ranges::count_if(players, [](const auto& player) { return player->user; });
    return memory / size_t(std::max<ptrdiff_t>(active, 1));
}

const RoomValue* HubRoom::FindListed(std::string_view key) const {
    const bool isListed = std::ranges::find(options.listedProperties, key) != options.listedProperties.end();
    return isListed ? options.properties.Find(key) : nullptr;
}

// --- players ---

bool HubRoom::HasPlace(const HubUser& user, const std::vector<std::string>& expected,
                       RoomCode& refusal) const {
    const int places = options.maxPlayers ? std::min<int>(options.maxPlayers, maxPlaces) : maxPlaces;
    const auto isKeptFor = [&](const std::string& id) {
        return id != user.userId && std::none_of(players.begin(), players.end(),
                                                 [&](const auto& player) { return player->userId == id; });
    };
    int taken = int(players.size()) + 1;
    taken += int(std::count_if(expectedUsers.begin(), expectedUsers.end(), isKeptFor));
    refusal = RoomCode::RoomFull;
    const auto recent = recentEntries.find(user.address);
    const bool comesTooOften = recent != recentEntries.end() && recent->second >= entriesByPlace * places;
    if (taken > places || comesTooOften) return false;
    taken += int(std::count_if(expected.begin(), expected.end(), [&](const std::string& id) {
        return isKeptFor(id) && !Contains(expectedUsers, id);
    }));
    refusal = RoomCode::SlotError;
    return taken <= places;
}

void HubRoom::WritePlayer(RoomWriter& message, const HubPlayer& player) const {
    message.Int(player.number);
    message.Bool(player.user != nullptr);
    message.Text(options.publishUserIds ? player.userId : std::string());
    message.Table(player.properties);
}

void HubRoom::Enter(HubUser& user, RoomTable properties, const std::vector<std::string>& expected,
                    bool created) {
    auto added = std::make_unique<HubPlayer>();
    HubPlayer& player = *added;
    player.number = ++lastNumber;
    ++recentEntries[user.address];
    player.key = MakeKey();
    player.userId = user.userId;
    player.properties = std::move(properties);
    CountMemory(sizeof(player) + player.properties.Memory(), 0);
    player.user = &user;
    players.push_back(std::move(added));
    for (const std::string& id : expected) {
        if (!Contains(expectedUsers, id)) expectedUsers.push_back(id);
    }
    user.room = this;
    user.player = &player;

    RoomMessage entered(ToClient::PlayerEntered);
    WritePlayer(entered, player);
    Broadcast(entered, &player);
    if (!expected.empty()) {
        RoomMessage message(ToClient::ExpectedUsers);
        message.Texts(expectedUsers);
        Broadcast(message, &player);
    }
    if (master == 0) master = player.number;
    SendRoom(player, created);
}

void HubRoom::SendRoom(HubPlayer& player, bool created) {
    RoomMessage message(ToClient::Joined);
    message.Bool(created);
    message.Int(player.number);
    message.Fixed(player.key);
    message.Text(name);
    message.Byte(options.maxPlayers);
    message.Bool(options.isVisible);
    message.Bool(options.playerTimeToLive != 0);
    message.Texts(expectedUsers);
    message.Int(master);
    message.Int(lastRoomObject);
    message.Table(options.properties);
    message.Number(uint32_t(players.size()));
    for (const auto& other : players) WritePlayer(message, *other);
    message.Number(uint32_t(stored.size()));
    player.user->Spend(entryCost);
    player.user->Send(message);
    for (const Stored& entry : stored) player.user->Send(entry.message);
}

HubPlayer* HubRoom::FindPlayer(int32_t number) {
    for (const auto& player : players) {
        if (player->number == number) return player.get();
    }
    return nullptr;
}

HubPlayer* HubRoom::FindByKey(uint64_t key) {
    for (const auto& player : players) {
        if (key != 0 && player->key == key) return player.get();
    }
    return nullptr;
}

void HubRoom::Return(HubUser& user, HubPlayer& player) {
    if (player.user) {
        // The old connection is dead or about to be.
        player.user->dropped = true;
        Detach(player);
    }
    // Nobody gains by a new connection.
    user.allowance = std::min(user.allowance, player.allowance);
    player.user = &user;
    user.room = this;
    user.player = &player;
    // Also to those who haven't missed them: they are new to what isn't stored here.
    RoomMessage message(ToClient::PlayerActivity);
    message.Int(player.number);
    message.Bool(true);
    Broadcast(message, &player);
    if (master == 0) master = player.number;
    SendRoom(player, false);
}

int32_t HubRoom::NextMaster(const HubPlayer& leaving) const {
    for (const auto& player : players) {
        if (player->user && player.get() != &leaving) return player->number;
    }
    return 0;
}

void HubRoom::SetMaster(int32_t number) {
    if (master == number) return;
    master = number;
    RoomMessage message(ToClient::MasterSwitched);
    message.Int(number);
    message.Int(lastRoomObject);
    Broadcast(message);
}

void HubRoom::Deactivate(HubPlayer& player, uint32_t now) {
    if (options.playerTimeToLive == 0) return Remove(player);
    Detach(player);
    player.inactiveSince = now;
    // First the new master, so that they can act on what follows.
    if (master == player.number) SetMaster(NextMaster(player));
    RoomMessage message(ToClient::PlayerActivity);
    message.Int(player.number);
    message.Bool(false);
    Broadcast(message);
}

void HubRoom::Remove(HubPlayer& player) {
    Detach(player);
    if (master == player.number) SetMaster(NextMaster(player));
    const int32_t number = player.number;
    const int32_t first = number * viewIdsPerPlayer;
    for (auto next = objects.lower_bound(first);
         next != objects.end() && next->first < first + viewIdsPerPlayer; next = objects.lower_bound(first)) {
        DestroyObject(next->first);
    }
    CountMemory(0, sizeof(player) + player.properties.Memory());
    std::erase_if(players, [&](const auto& other) { return other->number == number; });
    RoomMessage message(ToClient::PlayerLeft);
    message.Int(number);
    Broadcast(message);
}

void HubRoom::Broadcast(std::span<const uint8_t> message, const HubPlayer* except) {
    for (const auto& player : players) {
        if (player->user && player.get() != except) player->user->Send(message);
    }
}

void HubRoom::Tell(HubPlayer& sender, bool isAllowed, std::span<const uint8_t> truth) {
    if (isAllowed) return Broadcast(truth);
    sender.user->Answer(truth);
}

bool HubRoom::Step(uint32_t now, int64_t refill) {
    if (now - lastForgotten >= entryInterval) {
        for (auto& [address, count] : recentEntries) --count;
        std::erase_if(recentEntries, [](const auto& entries) { return entries.second == 0; });
        lastForgotten = now;
    }
    for (size_t i = players.size(); i-- > 0;) {
        HubPlayer& player = *players[i];
        if (player.user) continue;
        player.allowance += refill;
        if (now - player.inactiveSince >= options.playerTimeToLive) Remove(player);
    }
    if (!players.empty()) {
        emptySince.reset();
        return true;
    }
    if (!emptySince) emptySince = now;
    return now - *emptySince < options.emptyRoomTimeToLive;
}

// --- what players do ---

bool HubRoom::Handle(HubPlayer& sender, ToHub kind, RoomReader& message, uint32_t now) {
    // Of the room's properties others get only what the master writes, who has much to say at the end of a match.
    if (kind != ToHub::SetRoomProperties) sender.user->Spend(relayedCost * message.Left());
    if (sender.user->dropped) return true;
    switch (kind) {
        case ToHub::SetRoomProperties: {
            const uint32_t write = message.Number();
            const RoomTable changes = message.Table();
            return message.Done() && SetProperties(sender, nullptr, sender.number == master, write, changes);
        }
        case ToHub::SetPlayerProperties: {
            const uint32_t write = message.Number();
            HubPlayer* target = FindPlayer(message.Int());
            const RoomTable changes = message.PlayerTable();
            if (!message.Done()) return false;
            // The player may just have left.
            if (!target) return true;
            return SetProperties(sender, target, target == &sender || sender.number == master, write,
                                 changes);
        }
        case ToHub::SetVisible: {
            const bool visible = message.Bool();
            if (!message.Done()) return false;
            // One without properties is no match yet: whoever finds it may hide it.
            const bool isAllowed = sender.number == master || options.properties.IsEmpty();
            if (isAllowed) options.isVisible = visible;
            RoomMessage changed(ToClient::Visible);
            changed.Bool(options.isVisible);
            Tell(sender, isAllowed, changed);
            return true;
        }
        case ToHub::ClearExpectedUsers: {
            if (!message.Done()) return false;
            const bool isAllowed = sender.number == master;
            if (isAllowed) expectedUsers.clear();
            RoomMessage changed(ToClient::ExpectedUsers);
            changed.Texts(expectedUsers);
            Tell(sender, isAllowed, changed);
            return true;
        }
        case ToHub::SetMaster: {
            const HubPlayer* next = FindPlayer(message.Int());
            if (!message.Done()) return false;
            if (sender.number == master && next && next->user) SetMaster(next->number);
            return true;
        }
        case ToHub::SetGroups: {
            const auto leave = message.Bytes();
            const auto join = message.Bytes();
            if (!message.Done()) return false;
            for (uint8_t group : leave) sender.groups.reset(group);
            for (uint8_t group : join) sender.groups.set(group);
            return true;
        }
        case ToHub::Instantiate:
            return Instantiate(sender, message, now);
        case ToHub::Destroy: {
            const int32_t view = message.Int();
            if (!message.Done()) return false;
            if (!objects.contains(view)) return true;
            if (!MayControl(sender, view)) {
                // Somebody else's, or the master's who has just handed over. The sender's copy is gone
                // already: they get it again, with all that was said to it.
                for (const Stored& entry : stored) {
                    if (entry.view == view) sender.user->Answer(entry.message);
                }
                return true;
            }
            DestroyObject(view);
            RoomMessage destroyed(ToClient::Destroyed);
            destroyed.Int(view);
            Broadcast(destroyed, &sender);
            return true;
        }
        case ToHub::Call:
            return Call(sender, message, now);
        case ToHub::RaiseEvent: {
            const uint8_t code = message.Byte();
            const RoomValue content = message.Value();
            if (!message.Done()) return false;
            RaiseEvent(sender.number, code, content, &sender);
            return true;
        }
        default:
            return false;
    }
}

bool HubRoom::SetProperties(HubPlayer& sender, HubPlayer* target, bool allowed, uint32_t write,
                            const RoomTable& changes) {
    RoomTable& table = target ? target->properties : options.properties;
    const auto writeHead = [&](RoomMessage& message) {
        if (target) message.Int(target->number);
    };
    const ToClient kind = target ? ToClient::PlayerProperties : ToClient::RoomProperties;

    RoomMessage done(ToClient::WriteDone);
    done.Number(write);
    sender.user->Send(done);

    const size_t size = table.Memory();
    size_t nextSize = size;
    int count = table.Size();
    for (const RoomEntry& change : changes) {
        if (const RoomEntry* kept = table.FindEntry(change.key)) {
            nextSize -= kept->Memory();
            --count;
        }
        if (change.value.IsNone()) continue;
        nextSize += change.Memory();
        ++count;
    }
    const bool fits =
        count <= int(maxRoomEntries) && nextSize <= (target ? maxPlayerProperties : maxRoomProperties);
    if (!allowed || !fits) {
        // A master who has just lost the role, mostly. They have changed their copy already: it gets the true
        // values back.
        RoomTable truth;
        for (const RoomEntry& change : changes) {
            const RoomEntry* kept = table.FindEntry(change.key);
            truth.Set(change.key, kept ? kept->value : RoomValue());
        }
        RoomMessage correction(kind);
        writeHead(correction);
        correction.Table(truth);
        sender.user->Answer(correction);
        return fits;
    }
    table.Merge(changes);
    CountMemory(nextSize, size);

    RoomMessage changed(kind);
    writeHead(changed);
    changed.Table(changes);
    Broadcast(changed, &sender);
    return true;
}

void HubRoom::RaiseEvent(int32_t sender, uint8_t code, const RoomValue& content, const HubPlayer* except) {
    RoomMessage message(ToClient::EventRaised);
    message.Int(sender);
    message.Byte(code);
    message.Value(content);
    Broadcast(message, except);
}

// --- networked objects ---

bool HubRoom::MayControl(const HubPlayer& player, int32_t view) const {
    if (view <= 0) return false;
    const int32_t owner = view / viewIdsPerPlayer;
    return player.number == (owner == 0 ? master : owner);
}

bool HubRoom::MayMakeMore(const HubPlayer& player) const {
    const int32_t first = player.number * viewIdsPerPlayer;
    const auto own = objects.lower_bound(first);
    return std::distance(own, objects.lower_bound(first + viewIdsPerPlayer)) < maxPlayerObjects;
}

void HubRoom::Store(int32_t view, HubPlayer& sender, std::vector<uint8_t> message) {
    CountMemory(sizeof(Stored) + message.size(), 0);
    sender.storedBytes += message.size();
    stored.push_back({view, sender.number, std::move(message)});
}

void HubRoom::DestroyObject(int32_t view) {
    objects.erase(view);
    // What was said to the object goes with it: it must not reach the one that takes its place.
    std::erase_if(stored, [&](const Stored& entry) {
        if (entry.view != view) return false;
        CountMemory(0, sizeof(Stored) + entry.message.size());
        if (HubPlayer* sender = FindPlayer(entry.sender)) sender->storedBytes -= entry.message.size();
        return true;
    });
}

bool HubRoom::Instantiate(HubPlayer& sender, RoomReader& message, uint32_t now) {
    RoomMessage created(ToClient::Instantiated);
    created.Fixed(now);
    created.Int(sender.number);
    const int32_t view = message.Int();
    const std::string_view name = message.Text(maxName);
    const Vector3 position = message.Vector();
    const Quaternion rotation = message.Rotation();
    const std::span<const uint8_t> data = message.Rest();
    if (!message.Ok() || name.empty() || !RoomReader(data).AreValues(maxArguments)) return false;

    const bool isRoomObject = view > 0 && view < viewIdsPerPlayer;
    // The sender was master when they sent this. The message that they aren't any more takes their object
    // back.
    if (isRoomObject && sender.number != master) return true;
    const bool isTaken = objects.contains(view) || (isRoomObject && !IsLaterRoomId(view, lastRoomObject));
    if (!MayControl(sender, view) || isTaken) return false;
    if (sender.storedBytes >= maxStoredBySender || (!isRoomObject && !MayMakeMore(sender))) {
        RoomMessage refused(ToClient::Destroyed);
        refused.Int(view);
        sender.user->Send(refused);
        return true;
    }
    objects[view];
    if (isRoomObject) lastRoomObject = view;
    created.Int(view);
    created.Text(name);
    created.Vector(position);
    created.Rotation(rotation);
    created.Raw(data);
    Broadcast(created, &sender);
    Store(view, sender, std::move(created.Content()));
    return true;
}

bool HubRoom::Call(HubPlayer& sender, RoomReader& message, uint32_t now) {
    const int32_t view = message.Int();
    const bool isBuffered = message.Bool();
    const std::string_view name = message.Text(maxName);
    const std::span<const uint8_t> arguments = message.Rest();
    if (!message.Ok() || name.empty() || !RoomReader(arguments).AreValues(maxArguments)) return false;
    // The object was destroyed while the call was on its way.
    if (!objects.contains(view)) return true;
    // Nobody hears it then, so that all still have the same.
    if (isBuffered && sender.storedBytes >= maxStoredBySender) return true;

    RoomMessage called(sender.number == master ? ToClient::CalledByMaster : ToClient::Called);
    called.Fixed(now);
    called.Int(sender.number);
    called.Byte(FindByte(sender.properties, teamKey));
    called.Byte(FindByte(options.properties, gameStateKey));
    called.Bool(isBuffered);
    called.Int(view);
    called.Text(name);
    called.Raw(arguments);
    Broadcast(called);
    if (isBuffered) Store(view, sender, std::move(called.Content()));
    return true;
}

void HubRoom::RelayState(HubPlayer& sender, int32_t view, uint8_t group, uint32_t count,
                         std::span<const uint8_t> values, uint32_t now) {
    const auto object = objects.find(view);
    if (!MayControl(sender, view) || object == objects.end()) return;
    // One that a newer one has overtaken on the way here.
    LiveObject& about = object->second;
    if (about.speaker == sender.number && int32_t(count - about.lastState) <= 0) return;
    // Others tell by its time which one is newer, so two that have come in one step need different ones.
    constexpr int32_t latest = RoomHub::stepMs - 1;
    about = {sender.number, count, now + uint32_t(std::clamp(int32_t(about.time + 1 - now), 0, latest))};
    for (const auto& player : players) {
        if (!player->user || player->user->dropped || player.get() == &sender) continue;
        if (group != 0 && !player->groups[group]) continue;
        RoomWriter state = player->user->outbox.AddState(*player->user->link, values.size() + 8);
        state.Number(uint32_t(view));
        state.Short(uint16_t(about.time));
        state.Bytes(values);
    }
}

}  // namespace game
