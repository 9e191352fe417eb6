// Works out the light of the levels in the named folders below assets/, and writes it beside them.
#include <cstdio>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/render/level_light.h"
#include "engine/render/level_mesh.h"

int main(int count, char** folders) {
    using namespace game;
    Client client;
    const Client::Scope scope(client);
    for (int i = 1; i < count; ++i) {
        const std::vector<Ref<LevelMesh>> meshes = Assets::LoadAll<LevelMesh>(folders[i]);
        if (meshes.empty()) return std::printf("There is no level in %s\n", folders[i]), 1;
        LevelLight(meshes[0]).Store();
    }
    return 0;
}
