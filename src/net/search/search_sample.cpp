/*
 * Builds a small scene in which several windows can find each other through a hub on this
 * computer. PLAY runs a search through MatchmakingHelper, LEAVE disconnects. OnFrame derives the
 * text and both buttons from the current room anew in each frame, so the search itself only has to
 * leave a message when it fails.
 */
#include "net/search/search_sample.h"

#include <random>

#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/widgets/canvas.h"
#include "net/photon_async.h"
#include "net/photon_server_address.h"
#include "room/run_hub.h"

namespace game {

REGISTER_CLASS(SearchSample);

namespace {

const Sample sample{"search", "finds a match with others who run it", [] { SearchSample::Make(); }};

// Rooms for everybody who runs the sample on this computer.
struct SampleHub {
    std::unique_ptr<BackgroundHub> hub = BackgroundHub::TryStart();
};
constinit ClientLocal<SampleHub> hub;

}  // namespace

// The regions are set before the scene is cloned. Only "fra" leads to the room server; "tok" has a
// name that cannot be resolved, which shows a region without an answer.
void SearchSample::Make() {
    *hub;
    const std::string address = PhotonServerAddress::Address();
    ServerRegistry::SetServers(
        {std::make_shared<PhotonServer>("fra", "Europe", address, address),
         std::make_shared<PhotonServer>("tok", "Japan", "nowhere.invalid", "nowhere.invalid")});
    const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
    Assets::Load<Object>("UI/Samples/Search")->Clone(canvas);
}

void SearchSample::OnCreate() {
    message = "Nobody is here yet. Press PLAY in two windows.";
    _playButton->Clicked.Add([this] { Search(); });
    _leaveButton->Clicked.Add([] { PhotonAsync::Disconnect(); });
}

void SearchSample::OnFrame() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    // A room that exists while the search still runs does not count as playing yet.
    const bool isPlaying = room && !PhotonMatchmaker::IsSearching();
    std::string text = isPlaying ? room->Name() : message;
    if (isPlaying) {
        for (const RoomPlayer& player : room->Players())
            text += "\n" + player.Nickname() + (player.IsInactive() ? " (away)" : "");
    }
    _text->SetText(text);
    _playButton->SetInteractable(!isPlaying);
    _leaveButton->SetInteractable(isPlaying);
}

Task<> SearchSample::Search() {
    const Ref<MatchmakingHelper> helper = Find<MatchmakingHelper>();
    // The click handler drops the task, so failures are turned into the message here; OnFrame
    // shows it while no room is played in.
    try {
        FindGameFilter filter(Assets::Load<GameMode>("UI/Samples/Defuse"));
        // The remainder gives a number from 0 to 999, to tell the windows' players apart; two may
        // still draw the same one.
        filter.NickName = "Player " + std::to_string(std::random_device()() % 1000);
        co_await helper->Find(filter);
        // There is no match to load.
        RoomClient::Current().SetQueueRunning(true);
        // After a success the helper leaves the view open for a match to cover, and here none is
        // loaded.
        _searchGameHud->Hide();
    } catch (const std::exception& failure) {
        message = DescribeFailure(failure);
    }
}

void SearchSample::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_playButton));
    visit(FIELD(_leaveButton));
    visit(FIELD(_text));
    visit(FIELD(_searchGameHud));
}

}  // namespace game
