#include "engine/render/level_light.h"

#include <string>

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/render/level_mesh.h"
#include "engine/render/light_field.h"

namespace game {

namespace {

// Of how the light is worked out and stored. What an older version has kept is no longer read.
constexpr int version = 1;

std::string FileOf(const std::vector<SolidTree::Solid>& solids, Vector3 toSun) {
    std::string all(reinterpret_cast<const char*>(&toSun), sizeof(toSun));
    all.append(reinterpret_cast<const char*>(solids.data()), solids.size() * sizeof(solids[0]));
    return Files::Join(Files::TemporaryFolder(), "light-" + std::to_string(version) + "-" +
                                                     std::to_string(std::hash<std::string>()(all)));
}

}  // namespace

void LevelLight::Show(const std::vector<Ref<LevelMesh>>& meshes, Vector3 toSun, LightField& field) {
    std::vector<SolidTree::Solid> solids;
    std::vector<SolidTree::Solid> standing;
    Box space{meshes[0]->Bounds().centre, {}};
    for (const Ref<LevelMesh>& mesh : meshes) {
        space.Include(mesh->Bounds().Minimum());
        space.Include(mesh->Bounds().Maximum());
        for (const LevelMesh::Block& block : mesh->Blocks()) {
            solids.push_back(block.AsSolid());
        }
        for (const LevelMesh::Block& block : mesh->Standing()) standing.push_back(block.AsSolid());
    }
    // What stands around darkens the ground that it stands on, but not itself.
    const SolidTree tree(solids);
    solids.insert(solids.end(), standing.begin(), standing.end());
    const std::string file = FileOf(solids, toSun);
    const SolidTree withStanding(std::move(solids));
    field.SetSpace(space.Minimum(), space.Maximum() + Vector3{0, 2, 0});
    size_t size = field.ByteCount();
    for (const Ref<LevelMesh>& mesh : meshes) {
        if (!mesh->Light()) mesh->Build(withStanding);
        size += mesh->LightByteCount();
    }

    std::string light = Files::ReadCached(file).value_or("");
    // Levels of the game come with theirs.
    if (light.size() != size)
        light =
            Files::Read(Assets::Folder() + "/Levels/Light/" + file.substr(file.rfind('/') + 1)).value_or("");
    if (light.size() != size) {
        const LightRays rays(toSun);
        light.clear();
        for (const Ref<LevelMesh>& mesh : meshes) light += mesh->WorkOutLight(withStanding, rays);
        light += field.WorkOut(tree, rays);
        Files::WriteCached(file, light);
    }
    std::string_view rest = light;
    for (const Ref<LevelMesh>& mesh : meshes) {
        if (!mesh->Light()) mesh->SetLight(rest.substr(0, mesh->LightByteCount()));
        rest.remove_prefix(mesh->LightByteCount());
    }
    field.Show(rest);
}

}  // namespace game
