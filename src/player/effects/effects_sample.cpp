#include <cmath>

#include "core/world/main_camera.h"
#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/render/level_mesh.h"
#include "engine/render/light.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/sky.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_listener.h"
#include "player/effects/bullet_trace_emitter.h"
#include "player/effects/character_impacts_emitter.h"
#include "player/effects/effects_emitters.h"
#include "player/effects/muzzle_flash_emitter.h"
#include "player/effects/surface_impacts_emitter.h"
#include "player/effects/uv_effect_emitter.h"
#include "player/occlusion/occlusion_camera.h"
#include "player/view_mode.h"

namespace game {
namespace {

struct Panel {
    const char* material;
    SurfaceType surface;
};
constexpr Panel panels[] = {
    {"Ground", SurfaceType::Ground}, {"Plaster", SurfaceType::Plaster}, {"Concrete", SurfaceType::Concrete},
    {"Stone", SurfaceType::Brick},   {"Tile", SurfaceType::Tile},       {"Wood", SurfaceType::Wood},
    {"Metal", SurfaceType::Metal},   {"Crate", SurfaceType::Cardboard}, {"Paving", SurfaceType::Glass}};
constexpr float width = 1.3f;

// A wall of all surfaces, at which two guns fire from the left and from the right. Somebody in the middle is
// hit.
class Range : public Component {
public:
    void OnStart() override {
        const Ref<Light> sun = Object::MakeWith<Light>("Sun");
        sun->kind = LightKind::Sun;
        sun->intensity = 2;
        sun->colour = {1, 0.94f, 0.82f, 1};
        sun->GetObject().SetAngles({40, 30, 0});
        Object::MakeWith<Sky>("Sky");
        for (size_t i = 0; i < std::size(panels); ++i)
            MakeWall(panels[i].material, {PlaceOf(i), 0, 6}, {width, 3, 4});
        MakeWall("Paving", {0, -1.55f, 0}, {60, 0.1f, 60});

        const Ref<Camera> camera = Object::MakeWith<Camera>("Main Camera");
        camera->GetObject().SetTag("MainCamera");
        camera->GetObject().SetPosition({0, 0.4f, 0});
        camera->GetObject().Add<MainCamera>();
        camera->GetObject().Add<SoundListener>();
        camera->GetObject().Add<OcclusionCamera>();
        for (const char* bank : {"Game", "Weapons"}) Sound::LoadBank(bank);
        EffectsEmitters::Init(camera);
        MakeSheets();
        for (const float side : {-1.0f, 1.0f}) {
            muzzles.push_back(Object::Make("Muzzle"));
            muzzles.back()->SetPosition({side * 1.1f, -0.4f, 1.6f});
        }
    }

    void OnFrame() override {
        // The wall for five seconds, then the yard behind, where three grenades go off.
        const float time = std::fmod(Time::Now(), 12.5f);
        Camera::Main()->GetObject().SetAngles({0, time < 5 ? 0.0f : 180.0f, 0});
        const int grenade = int(time / 2.5f) - 2;
        if (grenade >= 0 && grenade != lastGrenade) {
            const char* const effects[] = {"Explosion", "Flashbang", "Smoke"};
            const Ref<Object> effect =
                Assets::Load<Object>(std::string("Effects/") + effects[grenade])->Clone();
            effect->SetPosition({float(grenade) * 6 - 6, -1.4f, -13});
            effect->SetAngles({-90, 0, 0});
            effect->Find<ParticleSystem>()->Play();
        }
        if (grenade < 0 && lastGrenade >= 0) sheets->Emit(0, {0, 1.2f, 3.5f}, {});
        lastGrenade = grenade;
        due -= Time::Delta();
        if (due > 0) return;
        due = 0.05f;
        const size_t panel = size_t(shots * 4) % std::size(panels);
        const float height = float(shots * 7 % 10) * 0.13f - 0.5f;
        const SurfaceHitMessage hit{{PlaceOf(panel) + float(shots * 3 % 7) * 0.12f - 0.4f, height, 4},
                                    -Vector3::Forward,
                                    panels[panel].surface};
        SurfaceImpactsEmitter::Instance()->Emit(WeaponId::AKR, {hit}, ViewMode::TPS, 1);
        const Ref<Object>& muzzle = muzzles[shots % 2];
        muzzle->LookAt(hit.point);
        MuzzleFlashEmitter::Instance()->Emit(
            shots % 4 < 2 ? MuzzleFlashType::PistolType1 : MuzzleFlashType::SniperType1, *muzzle, false);
        BulletTraceEmitter::Instance()->Emit(muzzle->Position(), hit.point, BulletTraceType::Rifle, true,
                                             false, 1);
        if (shots % 5 == 0) CharacterImpactsEmitter::Instance()->Emit({0, -0.6f, 2}, Vector3::Forward, false);
        ++shots;
    }

private:
    static float PlaceOf(size_t panel) { return (float(panel) - float(std::size(panels) - 1) / 2) * width; }
    static void MakeWall(const std::string& material, Vector3 position, Vector3 size) {
        const Ref<LevelMesh> mesh = MakeRef<LevelMesh>();
        mesh->SetBlocks({{position, size, {}, Colour{0.85f, 0.78f, 0.66f, 1}}});
        const Ref<Object> wall = Object::Make(material);
        wall->Add<MeshFilter>()->SetSharedMesh(mesh);
        wall->Add<MeshRenderer>()->SetSharedMaterial(Assets::Load<Material>("Levels/Materials/" + material));
    }

    // All particles, one after the other; smoke in a colour for the light from each side.
    void MakeSheets() {
        const Ref<Object> effect = Assets::Load<Object>("Effects/SheetSample")->Clone();
        effect->Find<MeshFilter>()->SetSharedMesh(UVTextureAnimator::MakeQuad());
        effect->SetActive(true);
        sheets = UVEffectEmitter::Create(effect->Find<UVEffect>(), 1);
        effect->SetActive(false);
        sheets->Emit(0, {0, 1.2f, 3.5f}, {});
    }

    Ref<UVEffectEmitter> sheets;
    std::vector<Ref<Object>> muzzles;
    float due = 0;
    int shots = 0;
    int lastGrenade = -1;
};

const Sample sample{"effects", "what shots leave on each surface, with flashes, tracers and their sounds",
                    [] { Object::MakeWith<Range>("Range"); }};

}  // namespace
}  // namespace game
