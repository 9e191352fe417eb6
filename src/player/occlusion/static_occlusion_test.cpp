#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/render/mesh_renderer.h"
#include "player/occlusion/static_occlusion_camera.h"

namespace game {
namespace {

// Two rooms in a row along x, "A" from 0 to 10 and "B" from 9 to 19, with a door between them from 8 to 11;
// beyond, "C" lies over the last metre of B. Each has one thing that is drawn, and there is one more that
// nobody names.
class StaticOcclusionTest : public testing::Test {
protected:
    template <class TVolume, class TBox>
    Ref<TVolume> Add(const std::string& name, float from, float to) {
        const Ref<TVolume> volume = Object::MakeWith<TVolume>(name);
        const Ref<Object> box =
            &Object::MakeWith<TBox>("Box", Ref<Object>(&volume->GetObject()))->GetObject();
        box->SetPosition({(from + to) / 2, 0, 0});
        box->SetLocalScale({to - from, 4, 4});
        // It is what it is, however it is turned.
        box->SetAngles({0, 40, 0});
        renderers.push_back(Object::MakeWith<MeshRenderer>(name));
        return volume;
    }
    // Sets a stored list, as a template would.
    template <class T>
    static void Set(Component& component, const char* field, const std::vector<Ref<T>>& value) {
        struct Setter : FieldVisitor {
            bool TakeWhole(const char* name, void* place, Assign) override {
                if (std::string_view(name ? name : "") == field)
                    *static_cast<std::vector<Ref<T>>*>(place) = *value;
                return true;
            }
            const char* field;
            const std::vector<Ref<T>>* value;
        } setter;
        setter.field = field;
        setter.value = &value;
        component.VisitFields(setter);
    }
    void SetUp() override {
        // It comes first in the scene.
        const auto c = Add<StaticOcclusionArea, StaticOcclusionAreaBox>("C", 18, 30);
        const auto a = Add<StaticOcclusionArea, StaticOcclusionAreaBox>("A", 0, 10);
        const auto b = Add<StaticOcclusionArea, StaticOcclusionAreaBox>("B", 9, 19);
        const auto door = Add<StaticOcclusionPortal, StaticOcclusionPortalBox>("Door", 8, 11);
        renderers.push_back(Object::MakeWith<MeshRenderer>("Sky"));
        Set<MeshRenderer>(*c, "_meshRenderers", {renderers[0]});
        Set<MeshRenderer>(*a, "_meshRenderers", {nullptr, renderers[1]});
        // Without a list it shows what is below it.
        renderers[2]->GetObject().SetParent(&b->GetObject());
        Set<MeshRenderer>(*door, "_meshRenderers", {renderers[3], renderers[1]});
        Set<StaticOcclusionArea>(*door, "_areas", {a, b});
    }
    // Moves there, and tells what is drawn.
    std::string At(float x) {
        if (!camera) camera = Object::MakeWith<StaticOcclusionCamera>("Camera");
        camera->GetObject().SetPosition({x, 0, 0});
        Loop::Step(0.016f);
        std::string shown;
        for (const Ref<MeshRenderer>& renderer : renderers) {
            if (renderer->IsEnabled()) shown += renderer->GetObject().Name() + " ";
        }
        return shown;
    }

    Client client;
    Client::Scope scope{client};
    std::vector<Ref<MeshRenderer>> renderers;
    Ref<StaticOcclusionCamera> camera;
};

TEST_F(StaticOcclusionTest, ShowsWhatIsSeenFromThere) {
    const std::pair<float, const char*> steps[] = {
        {-5, "C A B Door Sky "},  // it has been nowhere yet
        {2, "A Sky "},
        {8.5f, "A Door Sky "},
        {9.5f, "A Door Sky "},     // in both rooms: still in the first one
        {10.5f, "A B Door Sky "},  // in the second one; from the door one sees the first one, too
        {9.5f, "A B Door Sky "},
        {12, "B Sky "},
        {18.5f, "B Sky "},
        {19.5f, "C Sky "},
        {50, "Sky "},
        {18.5f, "C Sky "},  // from nowhere: the first in the scene
    };
    for (const auto& [x, shown] : steps) EXPECT_EQ(At(x), shown) << "at " << x;
}

TEST(StaticOcclusion, DoesNothingWithoutAreas) {
    Client client;
    Client::Scope scope(client);
    const Ref<MeshRenderer> renderer = Object::MakeWith<MeshRenderer>("Wall");
    const Ref<StaticOcclusionCamera> camera = Object::MakeWith<StaticOcclusionCamera>("Camera");
    Loop::Step(0.016f);
    EXPECT_FALSE(camera->IsEnabled());
    EXPECT_TRUE(renderer->IsEnabled());
}

}  // namespace
}  // namespace game
