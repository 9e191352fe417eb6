#include "core/world/skinned_mesh_lod_group.h"

#include <gtest/gtest.h>

#include "core/pools/trash.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/render/quality.h"
#include "engine/render/skinned_mesh_renderer.h"

namespace game {
namespace {

// Fills the fields of a group as its template would: the widths of each layer, and one object for each level.
class TemplateFields : public FieldVisitor {
public:
    std::vector<std::vector<float>> widths;
    std::vector<Ref<Object>> objects;

protected:
    size_t BeginList(const char* name, size_t size) override {
        const std::string_view list = name ? name : "";
        next = 0;
        if (list == "_layers") return widths.size();
        if (list == "_lods") return widths[layer++].size();
        return objects.size();
    }
    void Visit(const char* name, float& width) override { width = widths[layer - 1][next++]; }
    void VisitReference(const char* name, const ReferenceField& field) override {
        Object& object = *objects[next++];
        if (!field.Set(&object)) field.Set(object.Find<SkinnedMeshRenderer>().Get());
    }

private:
    size_t layer = 0;
    size_t next = 0;
};

class TestLodGroup : public LodGroup {
public:
    std::string applied;
    void Fill(std::vector<std::vector<float>> widths) {
        TemplateFields fields;
        fields.widths = std::move(widths);
        VisitFields(fields);
        OnValidate();
    }

protected:
    void ApplyLod(int level) override {
        applied += std::to_string(CurrentLevel()) + ">" + std::to_string(level) + " ";
    }
};

class LodGroupTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<TestLodGroup> group = Object::MakeWith<TestLodGroup>("soldier");
};

TEST_F(LodGroupTest, DistanceAndSettingsChooseTheLevel) {
    group->Fill({{0.2f, 0.5f, 1}});
    const std::pair<float, int> cases[] = {{5, 0}, {20, 1}, {30, 2}, {60, 2}, {10, 1}};
    for (const auto& [distance, level] : cases) {
        group->CalculateLod(distance);
        EXPECT_EQ(group->CurrentLevel(), level) << distance;
    }
    Quality::SetMaximumLod(2);
    group->CalculateLod(0);
    EXPECT_EQ(group->CurrentLevel(), 2);
    group->SetLod(0);
    Quality::SetMaximumLod(1);
    group->RefreshLod();
    EXPECT_EQ(group->CurrentLevel(), 1);
    group->SetLod(7);
    group->RefreshLod();
    EXPECT_EQ(group->CurrentLevel(), 2);
}

TEST_F(LodGroupTest, LayersHaveTheirOwnLevels) {
    EXPECT_THROW(group->SetLayer(0), Exception);
    group->SetLod(0);
    group->Fill({{0.5f, 0.3f, 0.8f}, {1}, {}});
    group->CalculateLod(20);
    // The second width was raised to the first.
    EXPECT_EQ(group->CurrentLevel(), 0);
    group->SetLod(2);
    group->SetLayer(1);
    EXPECT_EQ(group->CurrentLevel(), 0);
    group->SetLayer(3);
    EXPECT_EQ(log.Count("error [LodGroup] Can't change layer to 3, exists only 3 @ soldier"), 1);
    EXPECT_EQ(group->applied, "0>0 0>2 2>0 ");
    group->SetLayer(2);
    group->CalculateLod(1);
    EXPECT_EQ(group->applied, "0>0 0>2 2>0 ");
}

// A body with three levels of detail, which isn't active yet.
class BodyLodsTest : public LodGroupTest {
protected:
    BodyLodsTest() {
        body->SetActive(false);
        lods = body->Add<SkinnedMeshLodGroup>();
        fields.widths = {{0.2f, 0.5f, 1}};
        for (const char* name : {"LOD0", "LOD1", "LOD2"}) {
            fields.objects.push_back(Object::Make(name, body));
            fields.objects.back()->Add<SkinnedMeshRenderer>();
        }
        lods->VisitFields(fields);
    }

    const Ref<Object> body = Object::Make("body");
    Ref<SkinnedMeshLodGroup> lods;
    TemplateFields fields;
};

TEST_F(BodyLodsTest, OnlyTheCurrentLevelIsThere) {
    Quality::SetMaximumLod(1);
    body->SetActive(true);
    EXPECT_EQ(body->Children(), std::vector{fields.objects[1]});
    EXPECT_TRUE(fields.objects[1]->IsActive());

    lods->SetMeshRenderesEnabled(false);
    lods->SetLod(2);
    EXPECT_EQ(body->Children(), std::vector{fields.objects[2]});
    EXPECT_FALSE(lods->GetSkinnedMeshRenderer()->IsEnabled());
    EXPECT_EQ(fields.objects[0]->Parent(), Ref<Object>(&Trash::Instance()->GetObject()));
    EXPECT_EQ(log.Text(), "");
}

TEST_F(BodyLodsTest, SightsBringDetailNearer) {
    body->SetActive(true);
    const Ref<Camera> camera = Object::MakeWith<Camera>("eyes");
    camera->GetObject().SetTag("MainCamera");
    const auto levelAt = [&](float distance, float fieldOfView) {
        camera->GetObject().SetPosition({0, 0, -distance});
        camera->SetFieldOfView(fieldOfView);
        Loop::Step(0.02f);
        return lods->CurrentLevel();
    };
    EXPECT_EQ(levelAt(5, 60), 0);
    EXPECT_EQ(levelAt(15, 60), 1);
    EXPECT_EQ(levelAt(40, 60), 2);
    EXPECT_EQ(levelAt(40, 10), 0);
    // Nobody changes to and fro at a border.
    EXPECT_EQ(levelAt(9.8f, 60), 0);
    EXPECT_EQ(levelAt(10.2f, 60), 0);
}

}  // namespace
}  // namespace game
