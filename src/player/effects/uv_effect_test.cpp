#include <gtest/gtest.h>

#include "engine/assets/json_field_reader.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/render/mesh_renderer.h"
#include "player/effects/uv_effect_emitter.h"

namespace game {
namespace {

// The upper right one of four sheets, with 4 x 4 pictures of a tenth of a second each.
Ref<Object> MakeQuad(const std::string& name, const Ref<Object>& parent = nullptr) {
    const Ref<Object> quad = Object::Make(name, parent);
    quad->SetActive(false);
    quad->Add<MeshFilter>()->SetSharedMesh(UVTextureAnimator::MakeQuad());
    quad->Add<MeshRenderer>();
    const Ref<UVTextureAnimator> animator = quad->Add<UVTextureAnimator>();
    const Json fields = Json::Parse(
        R"({"_atlasSize": 2, "_atlasX": 0.5, "_atlasY": 1, "_rows": 4, "_columns": 4, "_duration": 1.6})");
    std::vector<const Json*> members;
    for (const Json& member : fields.items) members.push_back(&member);
    JsonFieldReader().Read(members, [&](FieldVisitor& visit) { animator->VisitFields(visit); });
    quad->SetActive(true);
    return quad;
}

Vector2 LowerLeft(const Object& quad) {
    return quad.Find<MeshFilter>()->SharedMesh()->Coordinates()[0];
}

class UVEffectTest : public testing::Test {
protected:
    // In frames that a float holds exactly.
    void Run(float seconds) {
        for (int i = 0; i < int(seconds * 64 + 0.5f); ++i) Loop::Step(1 / 64.0f);
    }

    Client client;
    Client::Scope scope{client};
};

TEST_F(UVEffectTest, ShowsOnePictureAfterTheOtherAndEnds) {
    Run(2);
    const Ref<Object> quad = MakeQuad("Quad");
    const Ref<UVTextureAnimator> animator = quad->Find<UVTextureAnimator>();
    const Ref<MeshRenderer> renderer = quad->Find<MeshRenderer>();
    EXPECT_FALSE(renderer->IsEnabled());
    animator->Play();
    EXPECT_TRUE(renderer->IsEnabled());
    EXPECT_EQ(LowerLeft(*quad), Vector2(0.5f, 0.875f));
    // The sixth picture: the second one of the second row.
    Run(0.546875f);
    animator->UpdateFrame();
    const std::vector<Vector2> cell = quad->Find<MeshFilter>()->SharedMesh()->Coordinates();
    EXPECT_EQ(cell,
              (std::vector<Vector2>{{0.625f, 0.75f}, {0.75f, 0.875f}, {0.75f, 0.75f}, {0.625f, 0.875f}}));
    Run(0.046875f);
    animator->UpdateFrame();
    EXPECT_EQ(LowerLeft(*quad), cell[0]);
    Run(1.25f);
    animator->UpdateFrame();
    EXPECT_FALSE(animator->IsPlaying() || renderer->IsEnabled());
}

TEST_F(UVEffectTest, DrawsAllCopiesAtOnce) {
    Run(2);
    const Ref<Object> root = Object::Make("Blast");
    MakeQuad("First", root);
    MakeQuad("Second", root);
    const Ref<UVEffect> effect = root->Add<UVEffect>();
    const Ref<UVEffectEmitter> emitter = UVEffectEmitter::Create(effect, 8);
    EXPECT_EQ(emitter->GetObject().Name(), "BlastEmitter");
    const Ref<Mesh> mesh = emitter->Find<MeshFilter>()->SharedMesh();
    EXPECT_EQ(mesh->Vertices().size(), 64);
    EXPECT_EQ(mesh->Triangles().size(), 96);
    // The second quad of the fourth copy.
    EXPECT_EQ(mesh->Triangles()[36 + 6 + 1], 28 + 1);

    emitter->Emit(3, {10, 0, 0}, {}, {true, false});
    EXPECT_TRUE(emitter->IsPlaying(3));
    EXPECT_EQ(mesh->Vertices()[24 + 1], Vector3(10.5f, 0.5f, 0));
    Run(0.125f);
    EXPECT_NE(mesh->Coordinates()[24], Vector2());
    EXPECT_EQ(mesh->Coordinates()[28], Vector2());
    Run(1.6f);
    EXPECT_FALSE(emitter->IsPlaying(3));
    EXPECT_EQ(mesh->Coordinates()[24], Vector2());
    EXPECT_THROW(UVEffectEmitter::Create(nullptr, 1), ArgumentNullException);
    EXPECT_THROW(UVEffectEmitter::Create(effect, 0), ArgumentException);
}

}  // namespace
}  // namespace game
