// Divides a level into what is drawn at once and areas from which it is seen; content/sight.py runs it.
//
// It reads lines; places, sizes and angles are three numbers each:
//     space CORNER CORNER                   where players can be
//     sun ANGLES
//     block KIND PLACE SIZE ANGLES TOP LEAN what is drawn at once is of one kind; for the last two, two numbers
//                                           each, see SolidTree::Solid
//     core KIND ...                         like a block, but isn't drawn
//     sheet KIND CORNER CORNER TRIANGLES
//     prop MESH PLACE TURN SCALE SHADOW     the last is 1 when it casts one
// and writes:
//     parts NUMBER ...                      the part of each block, sheet and prop, in their order
//     area PART ...                         what is seen from there; the first area sees all, and names none
//     box CORNER CORNER                     one of those that the last area consists of
#include <algorithm>
#include <cstdio>
#include <iostream>
#include <sstream>
#include <string>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/render/bounds.h"
#include "engine/render/mesh.h"
#include "sight/level_division.h"

namespace game {
namespace {

std::istream& operator>>(std::istream& in, Vector3& v) {
    return in >> v.x >> v.y >> v.z;
}

// A thing and where its shadow may fall, down to the floor.
Box WithShadow(const Box& box, Vector3 sunlight, float floor) {
    const Vector3 way = sunlight * ((box.Maximum().y - floor) / -sunlight.y);
    return BoxAround(box, {box.centre + way, box.halfSize});
}

void Print(const Box& box) {
    const Vector3 low = box.Minimum(), high = box.Maximum();
    std::printf("\nbox %.3f %.3f %.3f %.3f %.3f %.3f", low.x, low.y, low.z, high.x, high.y, high.z);
}

void Run() {
    std::vector<SolidTree::Solid> solids;
    std::vector<LevelDivision::Thing> things;
    Box space;
    Vector3 sunlight = -Vector3::Up;
    for (std::string line; std::getline(std::cin, line);) {
        std::istringstream words(line);
        std::string what;
        words >> what;
        if (what == "space") {
            Vector3 low, high;
            words >> low >> high;
            space = {(low + high) / 2, (high - low) / 2};
        } else if (what == "sun") {
            Vector3 angles;
            words >> angles;
            sunlight = Quaternion::Euler(angles) * Vector3::Forward;
        } else if (what == "block" || what == "core") {
            int kind = 0;
            Vector3 place, size, angles;
            SolidTree::Solid solid;
            words >> kind >> place >> size >> angles >> solid.top.x >> solid.top.y >> solid.lean.x >>
                solid.lean.y;
            solid = {place, size / 2, Quaternion::Euler(angles), solid.top, solid.lean};
            solids.push_back(solid);
            if (what == "core") continue;
            // A block has twelve triangles, of which two or more lie on something. What has no thickness
            // lies on a wall or the floor.
            const bool isFlat = std::min({solid.half.x, solid.half.y, solid.half.z}) == 0;
            things.push_back({solid.Bounds(), isFlat ? 2 : 10, kind});
        } else if (what == "sheet") {
            int kind = 0, triangles = 0;
            Vector3 low, high;
            words >> kind >> low >> high >> triangles;
            things.push_back({{(low + high) / 2, (high - low) / 2}, triangles, kind});
        } else if (what == "prop") {
            std::string path;
            Vector3 place;
            float turn = 0, scale = 1;
            bool hasShadow = false;
            words >> path >> place >> turn >> scale >> hasShadow;
            const Ref<Mesh> mesh = Assets::Load<Mesh>(path);
            const Quaternion rotation = Quaternion::Euler({0, turn, 0});
            const Box box{place + rotation * (mesh->Bounds().centre * scale),
                          TurnedReach(mesh->Bounds().halfSize * scale, rotation)};
            things.push_back({hasShadow ? WithShadow(box, sunlight, space.Minimum().y) : box,
                              int(mesh->Triangles().size()) / 3});
        }
        if (!words) throw std::runtime_error("Can't read " + line);
    }
    const LevelDivision division(solids, std::move(things), space);
    std::printf("parts");
    for (const int part : division.Parts()) std::printf(" %d", part);
    std::printf("\narea");
    for (const Box& box : division.Rest()) Print(box);
    for (const LevelDivision::Area& area : division.Areas()) {
        std::printf("\narea");
        for (const int part : area.parts) std::printf(" %d", part);
        for (const Box& box : area.boxes) Print(box);
    }
    std::printf("\n");
}

}  // namespace
}  // namespace game

int main() {
    game::Client client;
    const game::Client::Scope scope(client);
    game::Run();
    return 0;
}
