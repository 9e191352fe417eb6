#include "localbackend/local_back_end.h"

#include "engine/base/log.h"
#include "localbackend/back_end.h"
#include "localbackend/layout.h"
#include "localbackend/marketplace.h"
#include "localbackend/population.h"
#include "localbackend/services.h"

namespace game {

struct BackEndServer {
    explicit BackEndServer(const BackEndSettings& settings, const std::string& damage = "")
        // The address first: who has it has the file as well.
        : frames(settings.address, settings.port),
          data(OpenData(settings.file, keptAs, damage)),
          backEnd(frames, *data) {
        AddPlayers(backEnd);
        AddAccounts(backEnd, settings);
        AddFiles(backEnd);
        AddGameSettings(backEnd, settings.content);
        AddStatistics(backEnd, settings.content);
        AddFriends(backEnd);
        AddLobbies(backEnd);
        AddChats(backEnd);
        inventory = std::make_unique<Inventory>(backEnd, settings.content);
        AddClans(backEnd, *inventory);
        marketplace = std::make_unique<Marketplace>(backEnd, *inventory);
        RemoveDamagedRecords(*data);
        if (settings.isPopulated) Populate(backEnd, *inventory, *marketplace, settings.content);
        Log::Info("BackEnd",
                  "Takes connections at " + settings.address + ":" + std::to_string(frames.Port()));
    }
    void Run(const std::atomic<bool>& isEnding) { frames.Run(backEnd, isEnding); }

    FrameServer frames;
    std::string keptAs;
    std::unique_ptr<Database> data;
    BackEnd backEnd;
    std::unique_ptr<Inventory> inventory;
    std::unique_ptr<Marketplace> marketplace;
};

static std::unique_ptr<BackEndServer> MakeServer(const BackEndSettings& settings) {
    try {
        return std::make_unique<BackEndServer>(settings);
    } catch (const DamagedFileException& damage) {
        // Some damage shows only when the file is used.
        return std::make_unique<BackEndServer>(settings, "is damaged, " + damage.Message());
    }
}

BackgroundBackEnd::BackgroundBackEnd(const BackEndSettings& settings)
    : server(MakeServer(settings)), thread([this] { server->Run(isEnding); }) {}

BackgroundBackEnd::~BackgroundBackEnd() {
    isEnding = true;
    server->frames.Wake();
    thread.join();
}

std::unique_ptr<BackgroundBackEnd> BackgroundBackEnd::TryStart(const BackEndSettings& settings) {
    try {
        return std::make_unique<BackgroundBackEnd>(settings);
    } catch (const AddressTakenException& error) {
        Log::Info("BackEnd", error.Message());
        return nullptr;
    }
}

int BackgroundBackEnd::Port() const {
    return server->frames.Port();
}

const std::string& BackgroundBackEnd::KeptAs() const {
    return server->keptAs;
}

int BackgroundBackEnd::ClientCount() const {
    return server->frames.ConnectionCount();
}

}  // namespace game
