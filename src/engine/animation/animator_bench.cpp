/*
 * Measures how long Animator::Advance takes for ten figures that share one rig and one state
 * machine. The clips, layers and object trees are built before the timed loop, and each iteration
 * advances all ten figures by a sixtieth of a second.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/animator.h"
#include "engine/base/client.h"

namespace game {
namespace {

// Ten people of 50 bones, each running while the arms reload.
void AnimateTenCharacters(benchmark::State& state) {
    Client client;
    const Client::Scope scope(client);
    constexpr int bones = 50;
    const auto name = [](int bone) { return "Bone" + std::to_string(bone); };

    const Ref<Rig> rig = MakeRef<Rig>();
    const Ref<StateMachine> machine = MakeRef<StateMachine>();
    // The bones form a binary tree: bone 5 hangs on bone 2, since (5 - 1) / 2 is 2.
    for (int i = 0; i < bones; ++i)
        rig->bones.push_back({name(i), i ? name((i - 1) / 2) : "", {0, 0.1f, 0}, {}});
    for (const char* layerName : {"Body", "Weapon"}) {
        const Ref<AnimationClip> clip = MakeRef<AnimationClip>();
        clip->loops = true;
        for (int i = 0; i < bones; ++i) {
            AnimationClip::Bone& track = clip->bones.emplace_back();
            track.name = name(i);
            for (int frame = 0; frame < 16; ++frame) track.angles.push_back({float(frame), float(i), 0});
        }
        clip->OnLoad();
        // Neither layer names nodes, so both move all 50 bones and the second replaces what the
        // first gave.
        StateMachine::Layer& layer = machine->layers.emplace_back();
        layer.name = layerName;
        layer.states.emplace_back().name = "Move";
        layer.states.back().motion.clip = clip;
    }
    std::vector<Ref<Animator>> animators;
    for (int i = 0; i < 10; ++i) {
        std::vector<Ref<Object>> objects{Object::Make("Character")};
        for (const Rig::Bone& bone : rig->bones) {
            // objects[0] is the figure itself, so bone n is objects[n + 1]. This needs parents to
            // come before their children in the rig.
            const int parent = bone.parent.empty() ? 0 : rig->Find(bone.parent) + 1;
            objects.push_back(Object::Make(bone.name, objects[parent]));
        }
        animators.push_back(objects[0]->Add<Animator>());
        animators.back()->SetRig(rig);
        animators.back()->SetStateMachine(machine);
    }
    for (auto _ : state) {
        for (const Ref<Animator>& animator : animators) animator->Advance(1.0f / 60);
    }
}
BENCHMARK(AnimateTenCharacters)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
