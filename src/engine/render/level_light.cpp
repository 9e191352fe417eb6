#include "engine/render/level_light.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/base/task.h"
#include "engine/graphics/texture.h"
#include "engine/render/level_mesh.h"
#include "engine/render/light_probes.h"

namespace game {

namespace {

// The version of how the light is worked out and stored. What an older version has stored is no longer read.
constexpr uint64_t version = 19;
// Posts that are narrower cast no shadow here: texels are too wide for it, and it is drawn anew in each frame.
constexpr float narrowest = 0.25f;
// The width of the picture, in pixels of three bytes.
constexpr size_t pictureWidth = 1024;

// A checksum (FNV-1a, with whole numbers in place of bytes).
struct Sum {
    uint64_t value = 14695981039346656037u;

    void Add(uint64_t part) { value = (value ^ part) * 1099511628211u; }
    // As exact as the files are, so that nothing depends on how a platform reckons.
    void Add(float part) { Add(uint64_t(std::llround(double(part) * 10000))); }
    void Add(Vector3 part) {
        for (const float one : {part.x, part.y, part.z}) Add(one);
    }
    void Add(const std::vector<LevelMesh::Block>& blocks) {
        Add(uint64_t(blocks.size()));
        for (const LevelMesh::Block& block : blocks) {
            for (const Vector3 part : {block.position, block.size, block.angles}) Add(part);
            for (const float one : {block.top.x, block.top.y, block.lean.x, block.lean.y}) Add(one);
            for (const float one : {block.colour.r, block.colour.g, block.colour.b, block.colour.a}) Add(one);
        }
    }
    void Add(const std::vector<LevelMesh::Sheet>& sheets) {
        for (const LevelMesh::Sheet& sheet : sheets) {
            for (const Vector3 point : sheet.points) Add(point);
        }
    }
};

// A path below assets/; empty for meshes that no level has.
std::string FileOf(const LevelMesh& mesh) {
    return mesh.LightFile().empty() ? "" : Assets::Folder() + "/" + mesh.LightFile() + ".png";
}

// All bytes of the picture, three for each pixel. On any thread; empty when there is none.
std::string ReadPicture(const std::string& path) {
    const std::string file = Files::Read(path).value_or("");
    if (file.empty()) return "";
    const Ref<const Texture> picture =
        Texture::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    if (!picture) return "";
    const std::span<const uint8_t> pixels = picture->Bytes();
    std::string bytes(pixels.size() / 4 * 3, 0);
    for (size_t i = 0, to = 0; to < bytes.size(); ++i) {
        if (i % 4 != 3) bytes[to++] = char(pixels[i]);
    }
    return bytes;
}

// What a thread reads for whoever shows it soon.
struct Ahead {
    std::string file;
    Task<std::string> bytes;
};
constinit ClientLocal<Ahead> ahead;

}  // namespace

LevelLight::LevelLight(const Ref<LevelMesh>& mesh)
    : toSun(-(Quaternion::Euler(mesh->SunAngles()) * Vector3::Forward)) {
    for (const Ref<LevelMesh>& each : Assets::Loaded<LevelMesh>()) {
        if (each->LightFile() == mesh->LightFile()) meshes.push_back(each);
    }
    std::sort(meshes.begin(), meshes.end(),
              [](const Ref<LevelMesh>& a, const Ref<LevelMesh>& b) { return a->Name() < b->Name(); });
}

LevelLight::LevelLight(std::vector<Ref<LevelMesh>> all, Vector3 toSun)
    : meshes(std::move(all)), toSun(toSun) {}

std::string LevelLight::Header() const {
    Sum sum;
    sum.Add(version);
    for (const Ref<LevelMesh>& mesh : meshes) {
        sum.Add(mesh->SunAngles());
        sum.Add(mesh->Blocks());
        sum.Add(mesh->Sheets());
        sum.Add(mesh->Standing());
        sum.Add(mesh->Cores());
    }
    std::string header;
    for (int i = 0; i < 8; ++i) header += char(sum.value >> (i * 8));
    return header;
}

std::string LevelLight::File() const {
    return FileOf(*meshes[0]);
}

void LevelLight::ReadAhead(const LevelMesh& mesh) {
    const std::string file = FileOf(mesh);
    if (file.empty() || file == ahead->file) return;
    *ahead = {file, Task<std::string>::Run([file] { return ReadPicture(file); })};
}

std::string LevelLight::Stored() const {
    const std::string file = File();
    if (file.empty()) return "";
    const Ahead read = std::exchange(*ahead, {});
    const std::string bytes = read.file == file ? read.bytes.Result() : ReadPicture(file);
    return bytes.starts_with(Header()) ? bytes : "";
}

void LevelLight::SetSpace(LightProbes& probes) const {
    Box space{meshes[0]->Bounds().centre, {}};
    for (const Ref<LevelMesh>& mesh : meshes) {
        // Nobody comes to what is made of sheets alone, such as mountains.
        if (mesh->Blocks().empty()) continue;
        space.Include(mesh->Bounds().Minimum());
        space.Include(mesh->Bounds().Maximum());
    }
    probes.SetSpace(space.Minimum(), space.Maximum() + Vector3{0, 2, 0});
}

std::vector<LightRays::Lamp> LevelLight::Lamps() const {
    std::vector<LightRays::Lamp> lamps;
    for (const Ref<LevelMesh>& mesh : meshes) {
        for (const LevelMesh::Block& block : mesh->Blocks()) {
            if (!mesh->Shines() || block.colour.a > 0.5f) continue;
            // Bulbs on a string are many, and each gives little.
            const float size = std::min(block.size.Length() / 0.35f, 1.0f);
            lamps.push_back({block.position, block.colour, size * size});
        }
    }
    return lamps;
}

std::string LevelLight::WorkOut(LightProbes& probes) const {
    std::vector<SolidTree::Solid> solids;
    std::vector<SolidTree::Solid> standing;
    for (const Ref<LevelMesh>& mesh : meshes) {
        for (const LevelMesh::Block& block : mesh->Blocks()) solids.push_back(block.AsSolid());
        for (const LevelMesh::Block& block : mesh->Cores()) solids.push_back(block.AsSolid());
        for (const LevelMesh::Block& block : mesh->Standing()) {
            if (block.size.x < narrowest) continue;
            standing.push_back(block.AsSolid());
            standing.back().colour = {0.55f, 0.52f, 0.48f, 1};
        }
    }
    // What stands around darkens the ground that it stands on, but not itself.
    const SolidTree tree(solids);
    solids.insert(solids.end(), standing.begin(), standing.end());
    const SolidTree withStanding(std::move(solids));
    const LightRays rays(toSun, Lamps());
    std::string bytes = Header();
    for (const Ref<LevelMesh>& mesh : meshes) {
        const std::string seen = mesh->FindSeenSides(withStanding, rays);
        std::string_view rest = seen;
        mesh->Build(rest);
        bytes += seen;
    }
    for (const Ref<LevelMesh>& mesh : meshes) bytes += mesh->WorkOutLight(withStanding, rays);
    SetSpace(probes);
    return bytes + probes.WorkOut(tree, rays);
}

void LevelLight::Show(LightProbes& probes) {
    std::string bytes = Stored();
    if (bytes.empty()) {
        if (!File().empty())
            Log::Warning("LevelLight", File() + " is missing or old: content/build.py writes it");
        bytes = WorkOut(probes);
    }
    std::string_view rest = bytes;
    const auto take = [&](size_t count) {
        const std::string_view part = rest.substr(0, count);
        rest.remove_prefix(part.size());
        return part;
    };
    take(Header().size());
    for (const Ref<LevelMesh>& mesh : meshes) mesh->Build(rest);
    for (const Ref<LevelMesh>& mesh : meshes) mesh->SetLight(take(mesh->LightByteCount()));
    SetSpace(probes);
    probes.Show(take(probes.ByteCount()));
}

void LevelLight::Store() {
    LightProbes probes;
    std::string bytes = WorkOut(probes);
    const size_t rows = (bytes.size() + pictureWidth * 3 - 1) / (pictureWidth * 3);
    bytes.resize(rows * pictureWidth * 3);
    const Ref<Texture> picture = Texture::Make(int(pictureWidth), int(rows), false);
    for (size_t i = 0; i < bytes.size(); ++i) picture->Bytes()[i / 3 * 4 + i % 3] = uint8_t(bytes[i]);
    const std::vector<uint8_t> file = picture->EncodePng();
    Files::Write(File(), {reinterpret_cast<const char*>(file.data()), file.size()});
}

}  // namespace game
