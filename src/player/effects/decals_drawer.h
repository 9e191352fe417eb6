#pragma once

#include "engine/render/mesh_renderer.h"
#include "engine/text/format_text.h"
#include "player/effects/abstract_effects_emitter.h"
#include "player/effects/decal_mesh.h"
#include "player/effects/decals_parameters.h"

namespace game {

// Decals of one kind on the surfaces of the level, such as bullet holes, all drawn at once. There are as many
// as the effect detail of the video settings allows; the oldest ones make room.
//
//     class BulletImpactsDecalsDrawer : public DecalsDrawer<BulletImpactsDecalsDrawer> {};
template <class T>
class DecalsDrawer : public AbstractEffectsEmitter<T> {
public:
    // Called once.
    void Init(const DecalsParameters& parameters) {
        if (renderer) throw Exception("Already initialized");
        this->GetObject().template Add<MeshFilter>()->SetSharedMesh(decals.GetMesh());
        renderer = this->GetObject().template Add<MeshRenderer>();
        renderer->SetCastsShadows(false);
        renderer->SetReceivesShadows(false);
        renderer->SetSharedMaterial(parameters.DecalsMaterial());
        AbstractEffectsEmitter<T>::Init(parameters.EffectDetails());
    }

    // Makes pictures known, all of one texture, and returns the number of the first one.
    int Register(const std::vector<Ref<Sprite>>& newSprites) {
        const int first = int(sprites.size());
        sprites.insert(sprites.end(), newSprites.begin(), newSprites.end());
        for (const Ref<Sprite>& sprite : sprites) {
            if (sprite->GetTexture() != sprites[0]->GetTexture())
                throw Exception(FormatText("Multiple textures not supported, {0}!={1}. Different PackingTag?",
                                           sprites[0]->GetTexture()->Describe(),
                                           sprite->GetTexture()->Describe()));
        }
        if (first == 0 && !sprites.empty()) renderer->OwnMaterial()->SetMainTexture(sprites[0]->GetTexture());
        return first;
    }

    // The normal points out of the surface; width and height are in metres.
    void DrawDecal(Vector3 point, Vector3 normal, Vector2 size, int spriteIndex) {
        if (spriteIndex >= 0 && spriteIndex < int(sprites.size()))
            decals.Add(point, normal, size, *sprites[spriteIndex]);
    }
    void Clear() { decals.Clear(); }

    void OnLateFrame() override { decals.Update(); }

protected:
    void CreatePool(int poolSize) final { decals.Resize(poolSize); }
    void DestroyPool() final {}

private:
    DecalMesh decals;
    Ref<MeshRenderer> renderer;
    std::vector<Ref<Sprite>> sprites;
};

// Bullet holes.
class BulletImpactsDecalsDrawer : public DecalsDrawer<BulletImpactsDecalsDrawer> {};

}  // namespace game
