#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/shader_programs.h"

namespace game {
namespace {

class SceneTest : public testing::Test {
protected:
    // A coloured triangle two metres before the camera that fills the picture.
    Ref<MeshRenderer> Show(const Colour& colour, float distance = 2) {
        const Ref<Mesh> mesh = MakeRef<Mesh>();
        mesh->SetVertices({{-9, -9, 0}, {0, 9, 0}, {9, -9, 0}});
        mesh->SetTriangles({0, 1, 2, 5, 6, 7});
        mesh->RecalculateBounds();
        const Ref<Material> material = Material::Make(Assets::Load<Shader>("Shaders/Effect"));
        material->SetTint(colour);
        const Ref<MeshRenderer> renderer = Object::MakeWith<MeshRenderer>("Triangle");
        renderer->GetObject().Add<MeshFilter>()->SetSharedMesh(mesh);
        renderer->SetSharedMaterial(material);
        renderer->GetObject().SetPosition({0, 0, distance});
        return renderer;
    }
    Colour Middle() {
        Loop::Step(0.01f);
        return Screen::Capture()->Pixel(16, 16);
    }

    Client client;
    Client::Scope scope{client};
    TestWindow window{32, 32};
    CapturedLog log;
    Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
};

TEST_F(SceneTest, CamerasShowTheirLayersFromTheFront) {
    const Ref<MeshRenderer> red = Show({1, 0, 0, 1});
    EXPECT_GT(Middle().r, 0.6f);
    EXPECT_LT(Middle().b, 0.3f);
    red->GetObject().SetAngles({0, 180, 0});
    EXPECT_GT(Middle().b, 0.3f);
    red->GetObject().SetAngles({});
    red->GetObject().SetLayer(8);
    camera->SetLayerMask(~256);
    EXPECT_GT(Middle().b, 0.3f);

    // A camera for that layer draws over what is nearer in the other one.
    Show({0, 1, 0, 1}, 1);
    const Ref<Camera> second = Object::MakeWith<Camera>("Second");
    second->SetLayerMask(256);
    second->SetOrder(1);
    second->SetBackground(CameraBackground::Picture);
    EXPECT_GT(Middle().r, 0.6f);
    second->SetEnabled(false);
    EXPECT_GT(Middle().g, 0.6f);
    EXPECT_EQ(log.Text(), "");
}

// What a shader gets wrong with some choice of features isn't drawn at all.
TEST_F(SceneTest, TheDeviceUnderstandsTheShadersOfAllMaterials) {
    const std::vector<Ref<Material>> materials = Assets::LoadAll<Material>("");
    EXPECT_GT(materials.size(), 20u);
    ShaderPrograms programs;
    for (const bool isSimple : {false, true}) {
        programs.SetSimple(isSimple);
        for (const Ref<Material>& material : materials) {
            const std::string shader = material->GetShader()->Name();
            std::vector<const char*> extras;
            if (shader == "Standard") extras = {"", "SKINNED", "BAKED"};
            if (shader == "Effect") extras = {"", "FLAT"};
            for (const char* extra : extras) {
                EXPECT_TRUE(programs.Find(material->GetShader(), material->Features(), extra))
                    << material->Describe() << " " << extra << (isSimple ? " SIMPLE" : "");
            }
        }
    }
}

TEST_F(SceneTest, LampsThatAreOffTakeNoPlaceFromOneThatIsOn) {
    const Ref<MeshRenderer> wall = Show(Colour::White);
    wall->SetSharedMaterial(Material::Make(Assets::Load<Shader>("Shaders/Standard")));
    wall->Find<MeshFilter>()->OwnMesh()->RecalculateNormals();
    const Ref<Light> lit = Object::MakeWith<Light>("Lit");
    lit->colour = {1, 0, 0, 1};
    lit->GetObject().SetPosition({0, 0, -1});
    const float alone = Middle().r;
    for (int i = 0; i < 4; ++i) Object::MakeWith<Light>("Off")->intensity = 0;
    EXPECT_EQ(Middle().r, alone);
    lit->intensity = 0;
    EXPECT_LT(Middle().r, alone - 0.05f);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(SceneTest, ANewContextShowsTheSame) {
    const Ref<MeshRenderer> red = Show({1, 0, 0, 1});
    EXPECT_GT(Middle().r, 0.6f);
    Device::End();
    Middle();
    Device::Start();
    EXPECT_GT(Middle().r, 0.6f);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(SceneTest, ACameraRendersOnceIntoATargetThatCanBeBlurredAndRead) {
    const Ref<MeshRenderer> red = Show({1, 0, 0, 1});
    const Ref<RenderTarget> target = RenderTarget::Take(16, 16, true);
    camera->SetTarget(target);
    camera->Render();
    camera->SetTarget(nullptr);
    red->SetEnabled(false);

    const Ref<Material> blur = Material::Make(Assets::Load<Shader>("Shaders/Blur"));
    blur->SetVector("_Parameter", {2, 2, 0, 0});
    Ref<RenderTarget> from = target;
    for (const int pass : {0, 1, 2}) {
        const Ref<RenderTarget> next = RenderTarget::Take(8, 8, false);
        blur->DrawPicture(from, next, pass);
        from->GiveBack();
        from = next;
    }
    const Ref<Texture> read = Texture::Make(8, 8, false);
    from->Read(0, 0, 8, 8, *read);
    EXPECT_GT(read->Pixel(4, 4).r, 0.6f);
    EXPECT_LT(read->Pixel(4, 4).b, 0.3f);
    EXPECT_EQ(log.Text(), "");
}

}  // namespace
}  // namespace game
