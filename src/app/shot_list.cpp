#include "app/shot_list.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

#include "app/picture_file.h"
#include "engine/base/error.h"
#include "engine/base/options.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/texture.h"

namespace game {

static const Option screenshotOption{"screenshot", "FILE", "writes the last frame as a PNG file"};
static const Option shotsOption{"shots", "FROM:TO:STEP,...",
                                "frames to write beside the screenshot, as FILE-NNNN.png"};

static constexpr int framesToBuildUp = 5;

ShotList::ShotList() : file(Options::Find("screenshot").value_or("")) {
    std::istringstream parts(Options::Find("shots").value_or(""));
    for (std::string part; std::getline(parts, part, ',');) {
        int from = 0, to = 0, step = 1;
        const int read = std::sscanf(part.c_str(), "%d:%d:%d", &from, &to, &step);
        if (read < 1 || step < 1) throw ArgumentException("Option --shots can't be " + part);
        if (read < 2) to = from;
        for (int frame = from; frame <= to; frame += step) frames.push_back(frame);
    }
    if (!frames.empty() && file.empty()) throw ArgumentException("Option --shots needs --screenshot");
}

bool ShotList::IsNear(int frame) const {
    return std::any_of(frames.begin(), frames.end(),
                       [&](int shot) { return shot >= frame && shot - frame <= framesToBuildUp; });
}

void ShotList::Write(int frame) const {
    if (std::find(frames.begin(), frames.end(), frame) == frames.end()) return;
    char name[16];
    std::snprintf(name, sizeof name, "-%04d.png", frame);
    WritePicture(file.substr(0, file.rfind(".png")) + name, Screen::Capture()->EncodePng());
}

void ShotList::WriteLast() const {
    if (HasLast()) WritePicture(file, Screen::Capture()->EncodePng());
}

}  // namespace game
