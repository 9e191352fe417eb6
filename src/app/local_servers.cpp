#include "app/local_servers.h"

#include <signal.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "app/invitation.h"
#include "bots/bot_process.h"
#include "bots/room_wishes.h"
#include "core/backend/backend_engine_bridge.h"
#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/error.h"
#include "engine/base/options.h"
#include "engine/platform/window.h"
#include "engine/text/number_text.h"
#include "localbackend/local_back_end.h"
#include "localbackend/secrets.h"
#include "net/photon_server_address.h"
#include "room/run_hub.h"

namespace game {

namespace {

const Option backendOption{"backend", nullptr, "runs only the servers: back end and rooms"};
const Option hubOption{"hub", nullptr, "runs only the rooms"};
const Option listenOption{"listen", "ADDRESS",
                          "where the servers take connections; this computer alone unless given"};
const Option serverOption{"server", "ADDRESS",
                          "plays on the servers there, in place of its own; ADDRESS:PORT for another port"};
const Option tokenOption{"token", "TEXT", "for test sign-in; servers take all tokens that begin with theirs"};
const Option botsOption{"bots", "COUNT",
                        "at most so many bots play along; 8 unless given, none in samples and with --hub"};
const Option playerOption{"player", "NAME", "is another player of this computer"};

// Short, since players find nobody to sign in to meanwhile.
constexpr std::chrono::milliseconds takeOverInterval{100};

// Unless another program still has it.
template <class Server, class Settings>
void TakeOver(std::unique_ptr<Server>& server, const Settings& settings) {
    if (server) return;
    try {
        server = std::make_unique<Server>(settings);
    } catch (const InvalidOperationException&) {
    }
}

// Made once for each user of this computer: their programs accept each other, wherever they keep their data.
std::string ReadToken() {
    const std::string file = Files::Join(Window::DataFolder(), "token");
    const std::string token = Files::ReadOrMake(file, NewSecret());
    if (token.empty()) throw InvalidOperationException("Can't read " + file);
    return token;
}

// Programs with data folders of their own have back ends of their own beside each other: the port tells them
// apart.
int PortFor(const std::string& folder) {
    if (!Options::IsSet("data")) return BackEndSettings().port;
    uint32_t sum = 2166136261u;
    for (const char letter : std::filesystem::absolute(folder).lexically_normal().string())
        sum = (sum ^ uint8_t(letter)) * 16777619u;
    return 20000 + int(sum % 10000);
}

int ReadBotCount() {
    // Mere rooms are for samples, which bring their own.
    const std::string count = Options::Find("bots").value_or(Options::IsSet("hub") ? "0" : "8");
    if (const std::optional<int> number = ParseInt(count)) return *number;
    throw ArgumentException("Option --bots can't be " + count);
}

BackendAddress ReadAddress(const std::string& text) {
    BackendAddress address;
    const size_t colon = text.rfind(':');
    address.Host = text.substr(0, colon);
    if (colon != std::string::npos) address.Port = ParseInt(text.substr(colon + 1)).value_or(0);
    if (address.Host.empty() || address.Port < 1 || address.Port > 65535)
        throw ArgumentException("Option --server can't be " + text);
    return address;
}

}  // namespace

LocalServers::LocalServers(const std::string& folder) {
    std::optional<std::string> token = Options::Find("token");
    // Rooms have no accounts: an application id made of the token keeps strangers out.
    if (token) PhotonServerAddress::AppId = HexDigits(HashOf("rooms " + token->substr(0, token->find('.'))));
    if (const std::optional<std::string> server = Options::Find("server")) {
        *BackendEngineBridge::Address = ReadAddress(*server);
    } else {
        if (!token) token = ReadToken();
        Start(folder, *token);
    }
    const std::optional<std::string> player = Options::Find("player");
    if (token) Options::Set("token", player ? *token + "." + *player : *token);
}

LocalServers::~LocalServers() {
    isEnding = true;
}

void LocalServers::Start(const std::string& folder, const std::string& token) {
    const bool isHub = Options::IsSet("hub"), isGame = !IsServerOnly();
    const bool isForFriends = Options::IsSet("listen") && !isHub;
    HubSettings rooms;
    rooms.hub.application = PhotonServerAddress::AppId;
    rooms.address = Options::Find("listen").value_or(rooms.address);
    BackEndSettings settings;
    settings.file = Files::Join(folder, "backend.db");
    if (!isHub) settings.content = Assets::Folder() + "/BackEnd";
    settings.testToken = token;
    settings.takesOutsideAccounts = !Options::IsSet("listen") || !Options::IsSet("token");
    settings.isPopulated = true;
    settings.address = rooms.address;
    const int bots = ReadBotCount();
    // Whoever takes connections everywhere is also here.
    const std::string here = rooms.address == "0.0.0.0" ? "127.0.0.1" : rooms.address;
    rooms.watch = [this, process = std::make_shared<BotProcess>(here, bots), bots](const RoomHub& hub) {
        people = CountPeople(hub);
        if (bots > 0) process->Watch(hub);
    };
    // Servers for other computers are found at the usual port.
    if (isGame) settings.port = PortFor(folder);
    BackendEngineBridge::Address->Port = settings.port;
    // Who listens everywhere is also found at the usual address of this computer.
    if (Options::IsSet("listen") && settings.address != "0.0.0.0")
        BackendEngineBridge::Address->Host = settings.address;
    start = std::async(std::launch::async, [=, this] {
        if (!isHub) {
            Files::CreateFolder(folder);
            backEnd = isGame ? BackgroundBackEnd::TryStart(settings)
                             : std::make_unique<BackgroundBackEnd>(settings);
        }
        hub = isGame ? BackgroundHub::TryStart(rooms) : std::make_unique<BackgroundHub>(rooms);
        if (backEnd) keptData = backEnd->KeptAs();
        if (isForFriends) TellFriends(settings, rooms);
        if (!hub || (!isHub && !backEnd))
            successor = std::async(std::launch::async, [=, this] { Succeed(settings, rooms); });
    });
}

void LocalServers::TellFriends(const BackEndSettings& settings, const HubSettings& rooms) const {
    const std::string text = backEnd && hub
                                 ? InvitationText(settings.address, settings.port, rooms.port)
                                 : "Another program on this computer has the servers already. Friends "
                                   "play there if it was started with --listen; if not, close it first.\n";
    std::fputs(text.c_str(), stderr);
}

void LocalServers::Succeed(const BackEndSettings& settings, const HubSettings& rooms) {
    while (!backEnd || !hub) {
        std::this_thread::sleep_for(takeOverInterval);
        if (isEnding) return;
        TakeOver(backEnd, settings);
        TakeOver(hub, rooms);
    }
    TellFriends(settings, rooms);
}

void LocalServers::WaitForStart() {
    if (start.valid()) start.get();
}

void LocalServers::WaitForOthers() {
    isEnding = true;
    successor = {};
    // The hub takes a moment to notice that this program's own player has left.
    for (int looks = 0; people > 0 || (backEnd && backEnd->ClientCount() > 0); ++looks) {
        if (looks == 5)
            std::fputs(
                "Others still play on the servers of this program. It ends after them, or with Ctrl+C.\n",
                stderr);
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
    }
}

bool LocalServers::IsServerOnly() {
    return Options::IsSet("backend") || Options::IsSet("hub");
}

void LocalServers::Run(const std::string& folder) {
    // Threads that start from here on leave these signals to sigwait.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    LocalServers servers(folder);
    servers.WaitForStart();
    int signal = 0;
    sigwait(&ends, &signal);
}

}  // namespace game
