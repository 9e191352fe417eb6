#include <benchmark/benchmark.h>

#include <string>

#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/platform/window.h"
#include "engine/render/camera.h"
#include "engine/render/draw_count.h"
#include "engine/render/mesh_filter.h"

namespace game {
namespace {

// What others see of a weapon: the template's parts with the meshes that a match gives them in hands that
// aren't one's own. It draws the same as the holder's, with less detail.
void Hold(const char* weapon, const Ref<Object>& hand) {
    const std::string path = std::string("Weapons/") + weapon + "/" + weapon + "_Model";
    const Ref<Object> body = Assets::Load<Object>(path)->Clone(hand)->Child(0);
    const Ref<Object> seen = Assets::Load<Object>(path + "/L1_LOD0");
    body->Find<MeshFilter>()->SetSharedMesh(seen->Find<MeshFilter>()->SharedMesh());
    for (const Ref<Object>& part : seen->Children())
        body->FindChild(part->Name())
            ->Find<MeshFilter>()
            ->SetSharedMesh(part->Find<MeshFilter>()->SharedMesh());
}

// A look down the street of the town at ten armed people, of whom each has the level of detail that belongs to
// their distance, as in a match. Tells what the device has to draw, shadows included; a phone's frame has room
// for 130 calls and 150,000 triangles.
void MatchViewOfTen(benchmark::State& state) {
    Client client;
    const Client::Scope scope(client);
    Window window({.title = "", .width = 1280, .height = 720, .offscreen = true});
    Assets::Load<Object>("Levels/Sandstone/Town")->Clone();
    const char* const people[] = {"Characters/Ct/Blue", "Characters/Ct/Grey", "Characters/Tr/Sand",
                                  "Characters/Tr/Olive"};
    for (int i = 0; i < 10; ++i) {
        const Ref<Object> person = Assets::Load<Object>(people[i % 4])->Clone();
        person->SetPosition({float(i % 3) * 1.8f - 1.8f, 0, float(i) * 1.7f - 8});
        const Ref<Animator> animator = person->Add<Animator>();
        animator->SetRig(Assets::Load<Rig>("Characters/Rig"));
        animator->SetStateMachine(Assets::Load<StateMachine>("Characters/StateMachine"));
        animator->Play("Idle_AKR", 1);
        Hold("AKR", person->FindDeep("BipBase R Hand"));
    }
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    camera->GetObject().SetTag("MainCamera");
    camera->GetObject().SetPosition({0, 1.7f, -13});
    Loop::Step(0);
    for (auto _ : state) Loop::Step(1.0f / 60);
    state.counters["calls"] = DrawCount::LastFrame().calls;
    state.counters["triangles"] = DrawCount::LastFrame().triangles;
}
BENCHMARK(MatchViewOfTen)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
}  // namespace game
