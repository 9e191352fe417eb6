#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <sstream>

#include "app/local_servers.h"
#include "app/press_list.h"
#include "app/shot_list.h"
#include "bots/bot_process.h"
#include "core/assets/scene_names.h"
#include "core/backend/backend_engine_bridge.h"
#include "core/log/frame_timing.h"
#include "core/log/start_timings.h"
#include "engine/assets/asset_files.h"
#include "engine/assets/assets.h"
#include "engine/assets/device_info.h"
#include "engine/assets/files.h"
#include "engine/assets/generated_template.h"
#include "engine/assets/local_store.h"
#include "engine/assets/template_reader.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/options.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/platform/frame_pace.h"
#include "engine/platform/window.h"
#include "engine/render/quality.h"
#include "engine/sound/sound.h"
#include "engine/text/number_text.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "room/room_client.h"
#include "ui/controller.h"

namespace game {
namespace {

const Option helpOption{"help", nullptr, "shows this"};
const Option offscreenOption{"offscreen", nullptr, "draws without any display"};
const Option fullscreenOption{"fullscreen", nullptr, "covers the whole display"};
const Option sizeOption{"size", "WIDTHxHEIGHT", "of the window in pixels; 1280x720 unless given"};
const Option insetsOption{"insets", "LEFT,TOP,RIGHT,BOTTOM",
                          "pixels that round corners and a camera hide, as on a phone"};
const Option assetsOption{"assets", "FOLDER", "reads everything that comes with the program there"};
const Option framesOption{"frames", "COUNT", "ends after this many frames of 1/60 s"};
const Option soundOption{"sound", "FILE", "writes what would be heard as a WAV file, without speakers"};
const Option dataOption{"data", "FOLDER",
                        "keeps settings and other files there, and has a back end of its own"};
const Option logOption{
    "log", "LEVEL",
    "shows what the client tells, from debug, info, warning or error on; warning unless given"};
const Option launchOption{"launch", "JSON", "what a tapped notification would tell"};
const Option sceneOption{"scene", "NAME", "begins with this scene"};
const Option screenOption{"screen", "NAME",
                          "shows one screen by itself, from its file below assets/UI or from its class"};
const Option sampleOption{"sample", "NAME",
                          "shows a sample in place of the game; NAME is one of those below"};

// A whole number above 0, or an ArgumentException.
int ReadCount(const std::string& option, const std::string& text) {
    const int value = ParseInt(text).value_or(0);
    if (value < 1) throw ArgumentException("Option --" + option + " can't be " + text);
    return value;
}

Window::Settings ReadWindowSettings() {
    Window::Settings settings{.title = "Shooter", .samples = Quality::Samples()};
    if (const std::optional<std::string> insets = Options::Find("insets")) {
        Window::Settings::Insets& to = settings.insets;
        if (std::sscanf(insets->c_str(), "%d,%d,%d,%d", &to.left, &to.top, &to.right, &to.bottom) != 4)
            throw ArgumentException("Option --insets can't be " + *insets);
    }
    settings.offscreen = Options::IsSet("offscreen");
    settings.fullscreen = Options::IsSet("fullscreen");
    if (const std::optional<std::string> size = Options::Find("size")) {
        const size_t x = size->find('x');
        if (x == std::string::npos) throw ArgumentException("Option --size can't be " + *size);
        settings.width = ReadCount("size", size->substr(0, x));
        settings.height = ReadCount("size", size->substr(x + 1));
    }
    return settings;
}

void PrepareDevice(const std::string& folder) {
    DeviceInfo::Detect(folder, Window::SystemCulture());
    DeviceInfo::Current().launchData = Options::Find("launch").value_or("");
    // Each player of this computer has their own.
    const std::string player = Options::Find("player").value_or("");
    if (player.find('/') != std::string::npos) throw ArgumentException("Option --player can't be " + player);
    LocalStore::SetFile(Files::Join(folder, player + "store.json"));
    const std::string cache = Files::Join(folder, "cache");
    if (Files::CreateFolder(cache)) Files::SetTemporaryFolder(cache);
}

void ShowScreen(const std::string& name) {
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<Object> root(&canvas->GetObject());
    const Ref<Image> back = Object::MakeWith<Image>("Back", root);
    back->Placement().FillParent();
    back->SetColour(Colour::FromBytes(0x1C, 0x25, 0x32));
    Ref<Object> shown;
    if (const Ref<Object> authored = Assets::Load<Object>("UI/" + name)) {
        shown = authored->Clone(root);
    } else {
        const ClassInfo* info = ClassInfo::Find(name);
        if (!info || !info->isComponent) throw ArgumentException("There is no screen " + name);
        shown = Ref<Object>(&GeneratedTemplate::Make(*info, root)->GetObject());
    }
    shown->SetActive(true);
    if (const Ref<UI::Controller> screen = shown->Find<UI::Controller>()) {
        screen->Init();
        screen->Open();
    }
}

void Present(Window& window) {
    window.Present();
    StartTimings::Reached("first picture");
}

void Begin(Window& window) {
    if (const std::optional<std::string> screen = Options::Find("screen")) return ShowScreen(*screen);
    if (const std::optional<std::string> name = Options::Find("sample")) {
        const Sample* sample = Sample::Find(*name);
        if (!sample) throw ArgumentException("There is no sample " + *name);
        return sample->show();
    }
    const std::string scene = Options::Find("scene").value_or(SceneNames::WelcomeScene);
    const std::shared_ptr<SceneOperation> load = Scenes::Load(scene);
    Loop::Step(0);
    if (load->HasFailed()) throw ArgumentException("There is no scene " + scene);
    // The player sees it while the next frame loads what follows.
    Present(window);
}

// Gives the system back what the menu's lists and the last match leave behind: by itself the C library does that
// for one thread only. It takes as long as a frame, so matches are left alone once they have begun.
class MemoryCare {
public:
    void Step(float seconds) {
        wait -= seconds;
        const Ref<GameController>& match = GameController::Instance();
        const bool isLoading = match && !match->GetCurrentState();
        // One match may follow the other without the menu.
        const bool isDue = isLoading ? !wasLoading : wait <= 0 && !GameManager::InGame();
        wasLoading = isLoading;
        if (!isDue) return;
        wait = 30;
#ifdef __GLIBC__
        malloc_trim(0);
#endif
    }

private:
    float wait = 30;
    bool wasLoading = false;
};

// Seconds between pictures that are drawn where nobody looks at the window.
float PictureInterval(const PressList& presses, const ShotList& shots, int frame, int framesLeft) {
    // A press may ask for a picture at any time.
    if (!presses.IsDone() || framesLeft < 0) return 0.25f;
    return framesLeft <= 5 || shots.IsNear(frame) ? 0 : 1e6f;
}

// Frame after frame, until the player leaves. With --frames or --screenshot it ends after so many frames of
// 1/60 s, and returns true.
bool Play(Window& window) {
    const ShotList shots;
    const std::optional<std::string> count = Options::Find("frames");
    int framesLeft = count ? ReadCount("frames", *count) : shots.HasLast() ? 60 : -1;
    const bool isCounted = framesLeft > 0;
    int frame = 0;
    PressList presses;
    // Servers don't hurry for the finger: until the last press, time is that of the clock.
    const bool isPressing = !presses.IsDone();
    // Nobody sees anything but the pictures that are written, and what these take from the frames before
    // them.
    const bool isHurried = Options::IsSet("offscreen") && isCounted && !isPressing;
    const bool isHidden = isHurried || (Options::IsSet("offscreen") && !Options::IsSet("timings"));
    FramePace pace;
    MemoryCare memory;
    while (framesLeft != 0 && !Loop::QuitRequested()) {
        const float seconds = isHurried ? 0 : pace.Next();
        // After the wait: the picture shows what the player has done until now.
        if (!window.Poll()) break;
        const FrameTiming timing;
        if (isHidden) Screen::SetPictureInterval(PictureInterval(presses, shots, frame, framesLeft));
        // A run of counted frames is the same each time.
        Loop::Step(isCounted && !isPressing ? 1.0f / 60 : seconds);
        if (!presses.IsDone()) {
            presses.Step(seconds);
        } else {
            shots.Write(++frame);
            if (framesLeft > 0 && --framesLeft == 0) shots.WriteLast();
        }
        Present(window);
        memory.Step(seconds);
    }
    Loop::Quit();
    return framesLeft == 0;
}

// Where settings and other files of this computer's players are kept.
std::string DataFolder() {
    const std::optional<std::string> folder = Options::Find("data");
    if (folder && folder->empty()) throw ArgumentException("Option --data needs the name of a folder");
    return folder ? *folder : Window::DataFolder();
}

void ChooseSoundDevice() {
    if (const std::optional<std::string> file = Options::Find("sound")) {
        Sound::Record(*file);
    } else if (!Options::IsSet("offscreen")) {
        Sound::UseSpeakers();
    }
}

// The client in its window. Returns the servers that it has started, which may have other players.
std::unique_ptr<LocalServers> RunGame() {
    const std::string folder = DataFolder();
    std::unique_ptr<LocalServers> servers;
    if (!Options::IsSet("sample")) servers = std::make_unique<LocalServers>(folder);
    PrepareDevice(folder);
    Window window(ReadWindowSettings());
    ChooseSoundDevice();
    RoomClient::Current().RunInLoop();
    Begin(window);
    // The player signs in some frames later.
    if (servers) {
        servers->WaitForStart();
        *BackendEngineBridge::KeptData = servers->KeptData();
    }
    // Whoever counts frames wants the end then.
    if (Play(window)) servers.reset();
    return servers;
}

// What this copy of the program comes with, such as "--server=play.example.org": an option in each line of a
// file beside the assets. The command line has the last word.
void ReadOptions(const std::vector<std::string>& commandLine) {
    Options::Read(commandLine);
    if (const std::optional<std::string> folder = Options::Find("assets")) AssetFiles::SetOwnFolder(*folder);
    std::istringstream file(Files::Read(Files::Join(Assets::Folder(), "Options.txt")).value_or(""));
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) {
        if (!line.empty()) lines.push_back(line);
    }
    Options::Read(lines);
    Options::Read(commandLine);
}

void ShowHelp() {
    std::printf("./run [OPTION ...]\n\n%s\nSamples:\n", Options::Help().c_str());
    for (const Sample* sample : Sample::All()) std::printf("  %-24s%s\n", sample->name, sample->help);
}

// All of this program's client, from the first option to the end. Leaves the servers that it has started.
std::unique_ptr<LocalServers> RunClient(const std::vector<std::string>& commandLine) {
    Client client;
    Client::Scope scope(client);
    ReadOptions(commandLine);
    if (Options::IsSet("help")) {
        ShowHelp();
        return nullptr;
    }
    // The log reads it with its first line, as do programs that this one starts.
    const std::optional<std::string> log = Options::Find("log");
    setenv("LOG_LEVEL", log.value_or("warning").c_str(), log.has_value());
    if (BotProcess::IsThis()) BotProcess::Run();
    if (!LocalServers::IsServerOnly()) return RunGame();
    LocalServers::Run(DataFolder());
    return nullptr;
}

}  // namespace
}  // namespace game

int main(int count, char** arguments) {
    using namespace game;
    TemplateReader::knowsAllClasses = true;
    const std::vector<std::string> options(arguments + 1, arguments + count);
    // Everybody on this computer can see how a program was called. Players may have secrets in their names.
    const auto hide = [](char* text) { std::fill_n(text, std::strlen(text), '*'); };
    for (int i = 1; i < count; ++i) {
        for (const std::string secret : {"--token", "--player"}) {
            if (arguments[i] == secret && i + 1 < count) hide(arguments[i + 1]);
            if (std::string_view(arguments[i]).starts_with(secret + "="))
                hide(arguments[i] + secret.size() + 1);
        }
    }
    try {
        if (const std::unique_ptr<LocalServers> servers = RunClient(options)) servers->WaitForOthers();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
