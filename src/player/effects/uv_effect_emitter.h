#pragma once

#include "engine/maths/quaternion.h"
#include "player/effects/uv_effect.h"

namespace game {

class Mesh;

// A fixed number of copies of one effect, all drawn at once with one material. Who uses it says which copy
// plays; one that still plays begins anew at its new place.
class UVEffectEmitter : public Component {
public:
    // Makes copies of an active template. ArgumentNullException "effect"; ArgumentException "count must be
    // more 0".
    static Ref<UVEffectEmitter> Create(const Ref<UVEffect>& effect, int count);

    // Plays a copy at a place. Copies are counted from 0.
    void Emit(int index, Vector3 position, const Quaternion& rotation, const std::vector<bool>& mask = {});
    bool IsPlaying(int index) const { return effects.at(index)->IsPlaying(); }

    void OnFrame() override;

private:
    void Init(const Ref<UVEffect>& effect, int count);
    int FirstVertex(int index) const { return index * verticesPerEffect; }

    int verticesPerEffect = 0;
    std::vector<Ref<UVEffect>> effects;
    // The mesh of all copies together; positions are in the world.
    Ref<Mesh> mesh;
    std::vector<Vector2> uvBuffer;
    std::vector<Vector3> vertexBuffer;
};

}  // namespace game
