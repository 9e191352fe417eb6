#include <gtest/gtest.h>

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/render/shape_builder.h"

namespace game {
namespace {

// A solid is closed and turned outward when its triangles enclose its volume, clockwise seen from outside.
float Volume(const Mesh& mesh) {
    float volume = 0;
    const std::vector<Vector3>& at = mesh.Vertices();
    const std::vector<int32_t>& corner = mesh.Triangles();
    for (size_t i = 0; i < corner.size(); i += 3) {
        volume += Vector3::Dot(at[corner[i]], Vector3::Cross(at[corner[i + 1]], at[corner[i + 2]])) / 6;
    }
    return volume;
}

TEST(ShapedMeshTest, SolidsAreClosedAndFaceOutward) {
    ShapePart block;
    block.size = {1, 2, 3};
    block.position = {5, 0, 0};
    ShapePart plate;
    plate.form = ShapeForm::Plate;
    plate.size = {0.5f, 0, 0};
    // An L, which a fan of triangles would get wrong.
    plate.outline = {{0, 0}, {2, 0}, {2, 1}, {1, 1}, {1, 3}, {0, 3}};
    // A handle, too thin for round corners at its ends.
    ShapePart handle = plate;
    handle.outline = {{0, 0}, {3, 0}, {3, 1}, {2.88f, 1}, {2.88f, 0.12f}, {0.12f, 0.12f}, {0.12f, 1}, {0, 1}};
    ShapePart tube;
    tube.form = ShapeForm::Tube;
    tube.rings.resize(2);
    tube.rings[0].half = tube.rings[1].half = {1, 1};
    tube.rings[1].centre.z = 2;
    tube.sides = 32;
    tube.angles = {0, 90, 0};
    // A quarter of a ring, whose sections turn with it.
    ShapePart bend = tube;
    bend.rings.clear();
    for (float turn = 0; turn <= 90; turn += 5) {
        const Vector3 way = Quaternion::Euler({0, turn, 0}) * Vector3{0, 0, 1};
        ShapePart::Ring& ring = bend.rings.emplace_back();
        ring.centre = {2 - 2 * way.z, 0, 2 * way.x};
        ring.half = {1, 1};
        ring.angles = {0, turn, 0};
    }
    // A square post whose rings name their corners, with places between them that are left out from afar.
    ShapePart post;
    post.form = ShapeForm::Tube;
    for (const float z : {0.0f, 3.0f}) {
        post.rings.emplace_back().points = {{1, 1, z},   {0, 1, z},  {-1, 1, z}, {-1, 0, z},
                                            {-1, -1, z}, {0, -1, z}, {1, -1, z}, {1, 0, z}};
    }
    struct Case {
        ShapePart part;
        float volume;
        float bevelled;
    };
    for (const Case& c : {Case{block, 6, 5.97f},
                          {plate, 2, 1.975f},
                          {handle, 0.286f, 0.261f},
                          {post, 12, 12},
                          {tube, 6.24f, 6.24f},
                          {bend, 9.79f, 9.79f}}) {
        for (const float bevel : {0.0f, 0.05f}) {
            ShapePart part = c.part;
            part.bevel = bevel;
            ShapeBuilder builder(nullptr, 0);
            builder.Add(part);
            Mesh mesh;
            builder.Finish(mesh);
            EXPECT_NEAR(Volume(mesh), bevel > 0 ? c.bevelled : c.volume, 0.01f) << ToText(part.form);
            // Normals look the same way as the triangles.
            for (size_t i = 0; i < mesh.Triangles().size(); i += 3) {
                const int32_t* corner = &mesh.Triangles()[i];
                const Vector3 a = mesh.Vertices()[corner[0]];
                const Vector3 face =
                    Vector3::Cross(mesh.Vertices()[corner[1]] - a, mesh.Vertices()[corner[2]] - a);
                for (int k = 0; k < 3; ++k) EXPECT_GE(Vector3::Dot(face, mesh.Normals()[corner[k]]), -1e-6f);
            }
        }
    }
}

TEST(ShapedMeshTest, TexturesAreNeverDrawnOutAroundPipes) {
    for (const Vector3 angles : {Vector3{0, 0, 0}, Vector3{-90, 0, 0}}) {
        ShapePart pipe;
        pipe.form = ShapeForm::Tube;
        pipe.position = {0.3f, 0.2f, -0.4f};
        pipe.angles = angles;
        pipe.rings.resize(2);
        pipe.rings[0].half = pipe.rings[1].half = {0.05f, 0.05f};
        pipe.rings[1].centre.z = 0.3f;
        pipe.sides = 16;
        pipe.capped = false;
        ShapeBuilder builder(nullptr, -1);
        builder.Add(pipe);
        Mesh mesh;
        builder.Finish(mesh);
        // Two repeats a metre, as on flat sides.
        for (size_t i = 0; i < mesh.Triangles().size(); i += 3) {
            for (int k = 0; k < 3; ++k) {
                const int32_t a = mesh.Triangles()[i + k], b = mesh.Triangles()[i + (k + 1) % 3];
                const float away = Vector3::Distance(mesh.Vertices()[a], mesh.Vertices()[b]);
                EXPECT_LE((mesh.Coordinates()[a] - mesh.Coordinates()[b]).Length(), 2.05f * away);
            }
        }
    }
}

// How many pieces hang together.
int Pieces(const Mesh& mesh) {
    std::vector<int32_t> joined(mesh.Vertices().size());
    for (size_t i = 0; i < joined.size(); ++i) joined[i] = int32_t(i);
    const auto top = [&](int32_t i) {
        while (joined[i] != i) i = joined[i];
        return i;
    };
    for (size_t i = 0; i < mesh.Triangles().size(); ++i) {
        joined[top(mesh.Triangles()[i])] = top(mesh.Triangles()[i / 3 * 3]);
    }
    int pieces = 0;
    for (size_t i = 0; i < joined.size(); ++i) pieces += joined[i] == int32_t(i);
    return pieces;
}

TEST(ShapedMeshTest, FleshHasOneSkinThatBendsWithItsBones) {
    Client client;
    const Client::Scope scope(client);
    const Ref<Rig> rig = MakeRef<Rig>();
    for (const char* name : {"Palm", "Finger"}) rig->bones.emplace_back().name = name;
    ShapePart flesh;
    flesh.form = ShapeForm::Flesh;
    flesh.size = {0.1f, 0.1f, 0.1f};
    flesh.bevel = 0.02f;
    // A palm with a finger that goes on from it, and another finger close beside that one.
    const auto add = [&](Vector3 from, Vector3 to, const char* bone, int group) {
        ShapePart::Rod& rod = flesh.rods.emplace_back();
        rod.from = from, rod.to = to, rod.bone = bone, rod.group = group;
        rod.radius = {0.5f, 0.5f};
    };
    const auto build = [&](Mesh& mesh) {
        ShapeBuilder builder(rig.OrNull(), 0);
        builder.Add(flesh);
        builder.Finish(mesh);
    };
    add({0, 0, 0}, {0, 0, 2}, "Palm", 0);
    Mesh one;
    build(one);
    EXPECT_NEAR(Volume(one), 2.094f, 0.05f);
    add({0, 0, 2}, {0, 0, 4}, "Finger", 1);
    Mesh mesh;
    build(mesh);
    EXPECT_NEAR(Volume(mesh), 3.665f, 0.1f);
    EXPECT_EQ(Pieces(mesh), 1);
    for (size_t i = 0; i < mesh.Vertices().size(); ++i) {
        const Mesh::Carriers& carried = mesh.CarriedBy()[i];
        int finger = 0, all = 0;
        for (size_t k = 0; k < carried.bones.size(); ++k) {
            all += carried.shares[k];
            if (carried.bones[k] == 1) finger += carried.shares[k];
        }
        EXPECT_EQ(all, 255);
        const float along = mesh.Vertices()[i].z;
        if (along < 1) EXPECT_LT(finger, 10) << along;
        if (along > 3) EXPECT_GT(finger, 245) << along;
        if (std::abs(along - 2) < 0.01f) EXPECT_NEAR(finger, 128, 20);
    }
    // Fingers that nearly touch stay apart.
    add({1.15f, 0, 2}, {1.15f, 0, 4}, "Finger", 2);
    Mesh two;
    build(two);
    EXPECT_EQ(Pieces(two), 2);
}

TEST(ShapedMeshTest, ShadowsAreLeanerAndAsLarge) {
    Client client;
    const Client::Scope scope(client);
    for (const char* path : {"Characters/Ct/Blue_Mesh", "Weapons/AKR/AKR_Model/Body", "Props/Palm"}) {
        const Ref<Mesh> mesh = Assets::Load<Mesh>(path);
        const Mesh& caster = mesh->ShadowCaster();
        EXPECT_LT(caster.Triangles().size(), mesh->Triangles().size() * 2 / 3) << path;
        // The shadow bends with the same bones.
        EXPECT_EQ(caster.CarriedBy().empty(), mesh->CarriedBy().empty()) << path;
        const Vector3 lost = mesh->Bounds().halfSize - caster.Bounds().halfSize;
        EXPECT_LT(std::max({lost.x, lost.y, lost.z}), 0.1f) << path;
    }
}

// Sleeves and pouches have their own place in the picture of clothes; beyond it lies something else.
TEST(ShapedMeshTest, ShowsAPartOfTheTextureToItsBorders) {
    ShapePart pouch;
    pouch.size = {0.2f, 0.3f, 0.1f};
    pouch.bevel = 0.02f;
    ShapePart panel;
    panel.form = ShapeForm::Plate;
    panel.size = {0.05f, 0, 0};
    panel.outline = {{-1, -1}, {1, -1}, {0.5f, 1}, {-0.5f, 1}};
    ShapePart sleeve;
    sleeve.form = ShapeForm::Tube;
    sleeve.rings.resize(3);
    for (int i = 0; i < 3; ++i) {
        sleeve.rings[i].half = {0.05f, 0.06f + 0.01f * i};
        sleeve.rings[i].centre.z = 0.2f * i;
    }
    sleeve.capped = false;
    for (ShapePart part : {pouch, panel, sleeve}) {
        part.position = {3, -2, 1};
        part.angles = {20, 70, -15};
        part.partAt = {0.25f, 0.125f};
        part.partSize = {0.5f, 0.25f};
        ShapeBuilder builder(nullptr, 0);
        builder.Add(part);
        Mesh mesh;
        builder.Finish(mesh);
        Vector2 low{1000, 1000}, high;
        for (const Vector2 at : mesh.Coordinates()) {
            low = {std::min(low.x, at.x), std::min(low.y, at.y)};
            high = {std::max(high.x, at.x), std::max(high.y, at.y)};
        }
        EXPECT_NEAR(low.x, 64.25f, 0.001f) << ToText(part.form);
        EXPECT_NEAR(low.y, 0.125f, 0.001f) << ToText(part.form);
        EXPECT_NEAR(high.x, 64.75f, 0.001f) << ToText(part.form);
        EXPECT_NEAR(high.y, 0.375f, 0.001f) << ToText(part.form);
    }
}

}  // namespace
}  // namespace game
