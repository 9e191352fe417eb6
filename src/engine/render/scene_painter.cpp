#include "engine/render/scene_painter.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/graphics/device.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/render/level_light.h"
#include "engine/render/level_mesh.h"
#include "engine/render/light.h"
#include "engine/render/mesh_buffers.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/quality.h"
#include "engine/render/scene_list.h"
#include "engine/render/sky.h"

namespace game {

namespace {

Vector4 With(Vector3 v, float w) {
    return {v.x, v.y, v.z, w};
}
// Colours of data are as the screen shows them; the shaders reckon with light.
Vector4 Light4(const Colour& c, float strength, float w = 0) {
    return {c.r * c.r * strength, c.g * c.g * strength, c.b * c.b * strength, w};
}

// Half the side of the ground around the camera on which figures have shadows.
constexpr float shadowReach = 18;
// Texels along a side of the shadow map.
constexpr int shadowSize = 1024;
constexpr int rowsOfOne = 3;
// Placement.glsl has room for 48 bones.
constexpr size_t mostBoneRows = 48 * rowsOfOne;

const Sky& CurrentSky() {
    static const Sky plain;
    const std::vector<Sky*>& skies = SceneList::Get().skies;
    return skies.empty() ? plain : *skies.back();
}

}  // namespace

ScenePainter& ScenePainter::Get() {
    static constinit ClientLocal<std::unique_ptr<ScenePainter>> painter;
    // A new context starts from nothing.
    if (!*painter || (*painter)->device.IsOver()) *painter = std::make_unique<ScenePainter>();
    return **painter;
}

ScenePainter::ScenePainter() {
    glGenBuffers(1, &constantBuffer);
    glGenBuffers(1, &rowBuffer);
    glGenVertexArrays(1, &emptyArray);
    probes.Clear();
    plain = MakeRef<Material>();
    shadowShader = Assets::Load<Shader>("Shaders/Shadow");
    skyShader = Assets::Load<Shader>("Shaders/Sky");
    smoothShader = Assets::Load<Shader>("Shaders/Smooth");
}

ScenePainter::~ScenePainter() {
    if (device.IsOver()) return;
    glDeleteBuffers(1, &constantBuffer);
    glDeleteBuffers(1, &rowBuffer);
    glDeleteVertexArrays(1, &emptyArray);
    glDeleteFramebuffers(1, &shadowTarget);
    glDeleteTextures(1, &shadowMap);
}

void ScenePainter::DrawFrame() {
    SceneList::Get().drawn = {};
    std::vector<Camera*> cameras;
    for (Camera* camera : SceneList::Get().cameras) {
        if (camera->Target()) continue;
        // A camera with a background covers all that came before.
        if (camera->Background() != CameraBackground::Picture) cameras.clear();
        cameras.push_back(camera);
    }
    if (cameras.empty()) return;
    programs.SetSimple(!Quality::HasFineSurfaces());
    // What others have drawn before can only be on the screen.
    const float scale = Quality::SceneScale();
    const bool isApart = cameras[0]->Background() != CameraBackground::Picture &&
                         (scale < 1 || (Quality::HasFineSurfaces() && !Screen::IsSmooth()));
    const ShaderProgram* const smooth = isApart ? programs.Find(smoothShader, {}, "") : nullptr;
    const auto scaled = [scale](int pixels) { return std::max(int(float(pixels) * scale), 1); };
    const Ref<RenderTarget> scene =
        smooth ? RenderTarget::Take(scaled(Screen::Width()), scaled(Screen::Height()), true) : nullptr;
    for (Camera* camera : cameras) DrawOn(scene, *camera);
    if (!scene) return;
    Device::ForgetDepth();
    ShowSmoothed(scene, *smooth);
    scene->GiveBack();
}

void ScenePainter::ShowSmoothed(const Ref<RenderTarget>& scene, const ShaderProgram& smooth) {
    Screen::Begin();
    Device::Bind(scene, 0);
    glUseProgram(smooth.Name());
    glBindVertexArray(emptyArray);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glBindVertexArray(0);
}

void ScenePainter::Draw(Camera& camera) {
    programs.SetSimple(!Quality::HasFineSurfaces());
    DrawOn(camera.Target(), camera);
    Device::ForgetDepth();
}

void ScenePainter::DrawOn(const Ref<RenderTarget>& target, Camera& camera) {
    camera.PreRender();
    BeginSolid();
    sun = nullptr;
    for (const Light* light : SceneList::Get().lights) {
        // A model in the interface has a sun of its own.
        if (light->kind == LightKind::Sun && (light->layerMask & camera.LayerMask())) sun = light;
    }
    ShowLevelLight();

    const Object& eye = camera.GetObject();
    halfHeight = camera.HalfHeight();
    const Matrix projection =
        Matrix::Perspective(halfHeight * camera.Aspect(), halfHeight, camera.NearPlane(), camera.FarPlane());
    constants.viewProjection = projection * Matrix::Into(eye.Position(), eye.Rotation());
    const Vector3 toSun = sun ? -sun->GetObject().Forward() : Vector3{0.4f, 0.8f, 0.4f}.Normalized();
    // A camera that draws over another one finds that one's shadows.
    const bool isOver = camera.Background() == CameraBackground::Picture;
    constants.eye = With(eye.Position(), isOver ? 1 : 0);
    constants.sunDirection = With(toSun, isOver ? constants.sunDirection.w : 0);
    constants.sunColour = sun ? Light4(sun->colour, sun->intensity) : Vector4{1.6f, 1.5f, 1.3f, 0};
    const Sky& sky = CurrentSky();
    constants.skyColour = Light4(sky.sky, 1);
    constants.groundColour = Light4(sky.ground, 1);
    constants.fogColour = Light4(sky.haze, 1, sky.density);
    constants.probesCorner = With(probes.Corner(), 0);
    constants.probesScale = {1 / probes.Size().x, 1 / probes.Size().y, 1 / probes.Size().z, 0};
    FillLamps(camera, eye.Position());

    std::vector<Seen> seen = Look(camera);
    DrawShadows(camera, seen);
    target ? Device::DrawTo(target) : Screen::Begin();

    Gather(camera, seen);
    DrawGathered(camera);
}

void ScenePainter::BeginSolid() {
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glDisable(GL_BLEND);
    glDepthMask(true);
}

void ScenePainter::DrawGathered(const Camera& camera) {
    SendConstants();
    SendRows();
    glActiveTexture(GL_TEXTURE2);
    glBindTexture(GL_TEXTURE_3D, probes.Texture());
    glActiveTexture(GL_TEXTURE3);
    glBindTexture(GL_TEXTURE_2D, shadowMap);

    const bool isOver = camera.Background() == CameraBackground::Picture;
    const Colour& colour = camera.BackgroundColour();
    glClearColor(colour.r, colour.g, colour.b, colour.a);
    // The sky covers everything, but a phone's device would fetch what was there before.
    Device::Clear(!isOver);
    DrawItems(solid);
    if (camera.Background() == CameraBackground::Sky) DrawSky(camera);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_BLEND);
    // A picture that is shown later must not let through what lies below it.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawItems(again);
    glDepthMask(false);
    glDisable(GL_CULL_FACE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawClear();
    glDepthMask(true);
    glDepthFunc(GL_LESS);
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(0);
    glActiveTexture(GL_TEXTURE0);
}

void ScenePainter::ShowLevelLight() {
    if (std::exchange(knownChanges, SceneList::Get().changes) == SceneList::Get().changes) return;
    std::vector<Ref<LevelMesh>> meshes;
    for (Renderer* renderer : SceneList::Get().renderers.Items()) {
        const MeshRenderer* shown = dynamic_cast<MeshRenderer*>(renderer);
        const Ref<Mesh> mesh = shown ? shown->ShownMesh() : nullptr;
        if (LevelMesh* level = dynamic_cast<LevelMesh*>(mesh.OrNull())) {
            if (std::find(meshes.begin(), meshes.end(), level) == meshes.end()) meshes.emplace_back(level);
        }
    }
    const bool isLevel = !meshes.empty() && !meshes[0]->LightFile().empty();
    // Parts of a level come into sight and leave it; its light is that of the whole.
    const bool isKnown = isLevel && !litMeshes.empty() && litMeshes[0]->LightFile() == meshes[0]->LightFile();
    if (isKnown || meshes == litMeshes) return;
    litMeshes = meshes;
    if (meshes.empty()) {
        probes.Clear();
    } else if (isLevel) {
        LevelLight(meshes[0]).Show(probes);
    } else {
        LevelLight(meshes, sun ? -sun->GetObject().Forward() : Vector3::Up).Show(probes);
    }
}

void ScenePainter::FillLamps(const Camera& camera, Vector3 eye) {
    std::vector<const Light*> lamps;
    for (const Light* light : SceneList::Get().lights) {
        if (light->kind == LightKind::Point && light->intensity > 0 &&
            (light->layerMask & camera.LayerMask()))
            lamps.push_back(light);
    }
    const auto distance = [&](const Light* light) {
        return Vector3::Distance(light->GetObject().Position(), eye);
    };
    std::sort(lamps.begin(), lamps.end(),
              [&](const Light* a, const Light* b) { return distance(a) < distance(b); });
    for (size_t i = 0; i < 4; ++i) {
        constants.lamps[i * 2] = constants.lamps[i * 2 + 1] = {};
        if (i >= lamps.size()) continue;
        constants.lamps[i * 2] = With(lamps[i]->GetObject().Position(), lamps[i]->range);
        constants.lamps[i * 2 + 1] = Light4(lamps[i]->colour, lamps[i]->intensity);
    }
}

void ScenePainter::SendConstants() {
    glBindBuffer(GL_UNIFORM_BUFFER, constantBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(constants), &constants, GL_DYNAMIC_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, constantBuffer);
}

void ScenePainter::SendRows() {
    glBindBuffer(GL_ARRAY_BUFFER, rowBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(rows.size() * sizeof(Vector4)), rows.data(), GL_STREAM_DRAW);
}

std::vector<ScenePainter::Seen> ScenePainter::Look(const Camera& camera) {
    std::vector<Seen> seen;
    seen.reserve(SceneList::Get().renderers.Items().size());
    for (Renderer* renderer : SceneList::Get().renderers.Items()) {
        if (!(camera.LayerMask() >> renderer->GetObject().Layer() & 1)) continue;
        if (const Ref<Material> material = renderer->SharedMaterial())
            seen.push_back({renderer, material, renderer->Bounds(), {}});
    }
    return seen;
}

const Renderer::Shape& ScenePainter::ShapeOf(Seen& seen, const Camera& camera) {
    if (!seen.shape.mesh) seen.shape = seen.renderer->ShapeFor(camera);
    return seen.shape;
}

void ScenePainter::AddItem(std::vector<Item>& items, const Seen& seen, const ShaderProgram* with,
                           const Ref<Material>& material, Mesh& mesh) {
    if (!with) return;
    const Object& object = seen.renderer->GetObject();
    const Renderer::Shape& shape = seen.shape;
    const Vector3 eye{constants.eye.x, constants.eye.y, constants.eye.z};
    const float middle = Vector3::Distance(seen.bounds.centre, eye);
    const float reach = seen.bounds.halfSize.Length();
    // What is large is more often behind what is small: so the fewest pixels are drawn in vain.
    const float order = middle + reach * 0.3f;
    items.push_back({with, material.Get(), &mesh, shape.bones, middle + reach, order, int(rows.size())});
    const Matrix m =
        shape.isInWorld ? Matrix() : Matrix::Of(object.Position(), object.Rotation(), object.Scale());
    for (int row = 0; row < rowsOfOne; ++row) rows.push_back(m.Row(row));
}

void ScenePainter::Group(std::vector<Item>& items) {
    const auto kind = [](const Item& item) { return std::tie(item.program, item.material, item.mesh); };
    std::sort(items.begin(), items.end(), [&](const Item& a, const Item& b) {
        return std::tuple(kind(a), a.order) < std::tuple(kind(b), b.order);
    });
    // All of a kind count as near as the nearest.
    for (size_t i = 1; i < items.size(); ++i) {
        if (kind(items[i]) == kind(items[i - 1])) items[i].order = items[i - 1].order;
    }
    std::stable_sort(items.begin(), items.end(), [&](const Item& a, const Item& b) {
        return std::tuple(a.order, kind(a)) < std::tuple(b.order, kind(b));
    });
}

void ScenePainter::ArrangeRows(std::initializer_list<std::vector<Item>*> lists) {
    std::vector<Vector4> sorted;
    sorted.reserve(rows.size());
    for (std::vector<Item>* items : lists) {
        for (Item& item : *items) {
            const auto from = rows.begin() + item.row;
            item.row = int(sorted.size());
            sorted.insert(sorted.end(), from, from + rowsOfOne);
        }
    }
    rows = std::move(sorted);
}

void ScenePainter::BeginGathering(const Camera& camera) {
    rows.clear();
    solid.clear();
    again.clear();
    clear.clear();
    view.reset();
    pictures.Begin(camera.GetObject().Position(),
                   {constants.sunDirection.x, constants.sunDirection.y, constants.sunDirection.z});
}

void ScenePainter::AddMesh(std::vector<Item>& items, const Seen& seen, const Ref<Material>& material) {
    const Renderer::Shape& shape = seen.shape;
    if (!shape.mesh) return;
    const LevelMesh* level = dynamic_cast<LevelMesh*>(shape.mesh.Get());
    const char* extra = shape.bones ? "SKINNED" : level && level->Light() ? "BAKED" : "";
    AddItem(items, seen, programs.Find(material->GetShader(), material->Features(), extra), material,
            *shape.mesh);
}

void ScenePainter::Rehearse(const Camera& camera, const std::vector<Ref<Renderer>>& renderers,
                            const std::vector<Ref<Material>>& ofPictures) {
    programs.SetSimple(!Quality::HasFineSurfaces());
    // Nobody stands in the level yet who could have a shadow.
    programs.Find(shadowShader, {}, "SKINNED");
    BeginGathering(camera);
    for (const Ref<Material>& material : ofPictures)
        pictures.Add({material.Get()}, {}, {}, {}, Colour::Clear);
    for (const Ref<Renderer>& renderer : renderers) {
        const Ref<Material> material = renderer->SharedMaterial();
        if (!material) continue;
        const Seen seen{renderer.Get(), material, {}, renderer->ShapeFor(camera)};
        AddMesh(material->IsClear() ? clear : solid, seen, material);
        // What consists of pictures has none yet.
        if (!seen.shape.mesh && material->IsClear())
            pictures.Add({material.Get()}, {}, {}, {}, Colour::Clear);
    }
    pictures.Send();
    ArrangeRows({&solid, &again, &clear});
    const Ref<RenderTarget> target = RenderTarget::Take(1, 1, true);
    Device::DrawTo(target);
    BeginSolid();
    DrawGathered(camera);
    target->GiveBack();
}

void ScenePainter::Gather(const Camera& camera, std::vector<Seen>& seen) {
    BeginGathering(camera);
    view = camera.GetFrustum();
    const auto add = [&](std::vector<Item>& items, Seen& each, const Ref<Material>& material) {
        ShapeOf(each, camera);
        // What is too small from afar has nothing left to draw.
        if (each.shape.mesh && each.shape.mesh->Vertices().empty()) return;
        AddMesh(items, each, material);
    };
    for (Seen& each : seen) {
        if (!view->Touches(each.bounds)) continue;
        add(each.material->IsClear() ? clear : solid, each, each.material);
        if (each.material->IsClear()) each.renderer->AddPictures(camera, pictures);
    }
    pictures.Send();
    for (const auto& list : camera.DrawLists()) {
        for (const DrawList::Entry& entry : list->entries) {
            if (!entry.renderer || !entry.material) continue;
            Renderer* const renderer = entry.renderer.Get();
            auto known = std::find_if(seen.begin(), seen.end(),
                                      [&](const Seen& each) { return each.renderer == renderer; });
            if (known == seen.end())
                known = seen.insert(known, {renderer, entry.material, renderer->Bounds(), {}});
            add(again, *known, entry.material);
        }
    }
    Group(solid);
    std::sort(clear.begin(), clear.end(), [](const Item& a, const Item& b) {
        return std::tie(b.distance, a.row) < std::tie(a.distance, b.row);
    });
    ArrangeRows({&solid, &again, &clear});
}

void ScenePainter::SendValues(const ShaderProgram& to, const Material& material) {
    const Colour& tint = material.Tint();
    glUniform4f(to.tint, tint.r, tint.g, tint.b, tint.a);
    material.EachValue([&](const std::string& name, Vector4 value) {
        glUniform4f(to.Find(name.c_str()), value.x, value.y, value.z, value.w);
    });
}

void ScenePainter::UseMaterial(const ShaderProgram& with, const Material& next) {
    if (program == &with && material == &next) return;
    if (program != &with) glUseProgram(with.Name());
    program = &with;
    material = &next;
    Device::Bind(next.MainTexture(), 0);
    SendValues(with, next);
}

void ScenePainter::DrawItems(std::vector<Item>& items) {
    program = nullptr;
    for (size_t i = 0; i < items.size();) {
        const bool hasBothSides = items[i].material->HasBothSides();
        if (hasBothSides) glDisable(GL_CULL_FACE);
        i += DrawAlike(std::span(items).subspan(i));
        if (hasBothSides) glEnable(GL_CULL_FACE);
    }
}

size_t ScenePainter::DrawAlike(std::span<const Item> items) {
    const Item& item = items[0];
    size_t count = 1;
    while (!item.bones && count < items.size() && items[count].mesh == item.mesh &&
           items[count].material == item.material && items[count].program == item.program) {
        ++count;
    }
    const MeshBuffers& buffers = MeshBuffers::Of(*item.mesh);
    const LevelMesh* level = dynamic_cast<LevelMesh*>(item.mesh);
    ranges = {{0, buffers.IndexCount()}};
    if (level) {
        const Vector3 eye{constants.eye.x, constants.eye.y, constants.eye.z};
        level->ListRanges(ranges, eye, halfHeight, view ? &*view : nullptr);
    }
    if (ranges.empty()) return count;
    UseMaterial(*item.program, *item.material);
    if (level && level->Light()) Device::Bind(level->Light(), 1);
    glBindVertexArray(buffers.Array());
    if (item.bones)
        glUniform4fv(program->bones, GLsizei(std::min(item.bones->size(), mostBoneRows)),
                     &(*item.bones)[0].x);
    // Bones don't need the rows, but drivers may read whatever is enabled.
    glBindBuffer(GL_ARRAY_BUFFER, rowBuffer);
    for (int row = 0; row < rowsOfOne; ++row) {
        const size_t offset = size_t(item.row + row) * sizeof(Vector4);
        glVertexAttribPointer(GLuint(7 + row), 4, GL_FLOAT, false, rowsOfOne * sizeof(Vector4),
                              reinterpret_cast<const void*>(offset));
    }
    DrawCount& drawn = SceneList::Get().drawn;
    for (const LevelMesh::Range range : ranges) {
        glDrawElementsInstanced(GL_TRIANGLES, range.end - range.begin, GL_UNSIGNED_INT,
                                reinterpret_cast<const void*>(size_t(range.begin) * sizeof(uint32_t)),
                                GLsizei(count));
        ++drawn.calls;
        drawn.triangles += (range.end - range.begin) / 3 * int(count);
    }
    return count;
}

void ScenePainter::DrawClear() {
    program = nullptr;
    const auto drawPictures = [this](float beyond) {
        for (FlatPictures::Run run = pictures.Next(beyond); run.count > 0; run = pictures.Next(beyond)) {
            const Material& look = *run.material;
            const ShaderProgram* found = programs.Find(look.GetShader(), look.Features(), "FLAT");
            if (!found) continue;
            UseMaterial(*found, look);
            pictures.Draw(run);
            ++SceneList::Get().drawn.calls;
            SceneList::Get().drawn.triangles += run.count * 2;
        }
    };
    for (size_t i = 0; i < clear.size();) {
        drawPictures(clear[i].distance);
        i += DrawAlike(std::span(clear).subspan(i));
    }
    drawPictures(0);
}

void ScenePainter::MakeShadowMap() {
    glGenTextures(1, &shadowMap);
    glGenFramebuffers(1, &shadowTarget);
    glActiveTexture(GL_TEXTURE3);
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    // Steps of a millimetre are enough, and half the traffic.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, shadowSize, shadowSize, 0, GL_DEPTH_COMPONENT,
                 GL_UNSIGNED_SHORT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowTarget);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);
}

void ScenePainter::DrawShadows(const Camera& camera, std::vector<Seen>& seen) {
    if (!shadowMap) MakeShadowMap();
    if (!sun || camera.Background() == CameraBackground::Picture) return;

    const Quaternion facing = sun->GetObject().Rotation();
    Vector3 centre = camera.GetObject().Position() + camera.GetObject().Forward() * (shadowReach * 0.7f);
    // In whole texels, so that the borders don't crawl when the camera moves.
    const float texel = 2 * shadowReach / float(shadowSize);
    Vector3 turned = facing.Inverse() * centre;
    turned = {std::floor(turned.x / texel) * texel, std::floor(turned.y / texel) * texel, turned.z};
    centre = facing * turned;
    constexpr float depth = 40;
    constants.sunMatrix = Matrix::Parallel({shadowReach, shadowReach, depth}) * Matrix::Into(centre, facing);
    constants.sunDirection.w = 1;

    rows.clear();
    solid.clear();
    for (Seen& each : seen) {
        if (!each.renderer->CastsShadows() || each.material->IsClear()) continue;
        const Vector3 at = facing.Inverse() * (each.bounds.centre - centre);
        const float reach = shadowReach + each.bounds.halfSize.Length();
        if (std::abs(at.x) > reach || std::abs(at.y) > reach || std::abs(at.z) > depth) continue;
        const Renderer::Shape& shape = ShapeOf(each, camera);
        if (!shape.mesh || dynamic_cast<LevelMesh*>(shape.mesh.Get())) continue;
        AddItem(solid, each, programs.Find(shadowShader, {}, shape.bones ? "SKINNED" : ""), plain,
                shape.mesh->ShadowCaster());
    }
    Group(solid);
    ArrangeRows({&solid});
    SendConstants();
    SendRows();
    Device::DrawTo(shadowTarget, shadowSize);
    Device::Clear(false);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    DrawItems(solid);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void ScenePainter::DrawSky(const Camera& camera) {
    const ShaderProgram* found = programs.Find(skyShader, {}, "");
    if (!found) return;
    // From a corner of the picture to the direction in which it lies.
    const Object& eye = camera.GetObject();
    const float up = camera.HalfHeight();
    const Vector3 x = eye.Right() * (up * camera.Aspect());
    const Vector3 y = eye.Up() * up;
    const Vector3 z = eye.Forward();
    const Matrix fromScreen{{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, 0, 0, 0, 1}};
    glUseProgram(found->Name());
    glUniformMatrix4fv(found->Find("FromScreen"), 1, false, fromScreen.m);
    const Sky& sky = CurrentSky();
    const Vector4 hills = Light4(sky.hillColour, 1, sky.hills);
    const Vector4 sea = Light4(sky.sea, 1, sky.clouds ? 1 : 0);
    Device::Bind(sky.clouds, 0);
    glUniform4f(found->Find("Hills"), hills.x, hills.y, hills.z, hills.w);
    glUniform4f(found->Find("Sea"), sea.x, sea.y, sea.z, sea.w);
    glUniform1f(found->Find("Seconds"), Time::Now());
    glDepthFunc(GL_LEQUAL);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(emptyArray);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glEnable(GL_CULL_FACE);
    ++SceneList::Get().drawn.calls;
    ++SceneList::Get().drawn.triangles;
}

void ScenePainter::DrawPicture(const Material& material, const Ref<Texture>& source,
                               const Ref<RenderTarget>& target, int pass) {
    const std::string define = "PASS " + std::to_string(pass);
    const ShaderProgram* found = programs.Find(material.GetShader(), material.Features(), define.c_str());
    if (!found) return;
    Device::DrawTo(target);
    if (target) Device::Overwrite();
    Device::Bind(source, 0);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glUseProgram(found->Name());
    SendValues(*found, material);
    glBindVertexArray(emptyArray);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Device::DrawTo(nullptr);
}

void Material::DrawPicture(const Ref<Texture>& source, const Ref<RenderTarget>& target, int pass) const {
    if (Device::IsPresent()) ScenePainter::Get().DrawPicture(*this, source, target, pass);
}

DrawCount DrawCount::LastFrame() {
    return SceneList::Get().drawn;
}

}  // namespace game
