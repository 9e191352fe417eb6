#pragma once

#include <initializer_list>
#include <optional>
#include <span>
#include <vector>

#include "engine/render/camera.h"
#include "engine/render/flat_pictures.h"
#include "engine/render/level_mesh.h"
#include "engine/render/light_probes.h"
#include "engine/render/matrix.h"
#include "engine/render/renderer.h"
#include "engine/render/shader_programs.h"

namespace game {

class Light;

// The scene's renderer: draws what the cameras of one client see, with frustum culling, a shadow map and
// instancing.
class ScenePainter {
public:
    static ScenePainter& Get();
    ScenePainter();
    ~ScenePainter();

    // Draws all cameras that draw on the screen, in their order.
    void DrawFrame();
    // Draws one camera, on its target.
    void Draw(Camera& camera);
    // Draws each of these renderers once, where nobody sees it, wherever it is and whether it is active or
    // not; with the materials, flat pictures. See Rehearsal.
    void Rehearse(const Camera& camera, const std::vector<Ref<Renderer>>& renderers,
                  const std::vector<Ref<Material>>& ofPictures = {});
    // Does the work of Material::DrawPicture.
    void DrawPicture(const Material& material, const Ref<Texture>& source, const Ref<RenderTarget>& target,
                     int pass);

    ShaderPrograms& Programs() { return programs; }

private:
    const DeviceLife device;

    // A renderer on a layer of the view. Shadows and picture share what it has worked out.
    struct Seen {
        Renderer* renderer;
        Ref<Material> material;
        Box bounds;
        // Nothing until ShapeOf is asked.
        Renderer::Shape shape;
    };
    // Something to draw, and what it is sorted by.
    struct Item {
        const ShaderProgram* program;
        Material* material;
        Mesh* mesh;
        const std::vector<Vector4>* bones;
        // How far the thing's far side is from the camera.
        float distance;
        // The lower, the earlier a solid thing is drawn.
        float order;
        // The thing's first row among all rows of the frame.
        int row;
    };
    // The constants of a view, as Common.glsl has them.
    struct Constants {
        Matrix viewProjection;
        Matrix sunMatrix;
        Vector4 eye;
        Vector4 sunDirection;
        Vector4 sunColour;
        Vector4 skyColour;
        Vector4 groundColour;
        Vector4 fogColour;
        Vector4 probesCorner;
        Vector4 probesScale;
        Vector4 lamps[8];
    };

    // Draws on the screen when the target is missing.
    void DrawOn(const Ref<RenderTarget>& target, Camera& camera);
    void ShowLevelLight();
    static std::vector<Seen> Look(const Camera& camera);
    static const Renderer::Shape& ShapeOf(Seen& seen, const Camera& camera);
    void MakeShadowMap();
    void DrawShadows(const Camera& camera, std::vector<Seen>& seen);
    void BeginGathering(const Camera& camera);
    void Gather(const Camera& camera, std::vector<Seen>& seen);
    // The device's state for solid things.
    static void BeginSolid();
    void DrawGathered(const Camera& camera);
    void AddMesh(std::vector<Item>& items, const Seen& seen, const Ref<Material>& material);
    void AddItem(std::vector<Item>& items, const Seen& seen, const ShaderProgram* program,
                 const Ref<Material>& material, Mesh& mesh);
    // Alike things one after the other, so that one draw call draws them all (instancing); the nearest first,
    // so that what they hide costs little.
    static void Group(std::vector<Item>& items);
    // Brings the rows into the order of these lists.
    void ArrangeRows(std::initializer_list<std::vector<Item>*> lists);
    void DrawItems(std::vector<Item>& items);
    // Draws the first one and those that are like it; returns how many.
    size_t DrawAlike(std::span<const Item> items);
    // Draws what is seen through and the flat pictures, the farthest first.
    void DrawClear();
    void UseMaterial(const ShaderProgram& with, const Material& material);
    static void SendValues(const ShaderProgram& to, const Material& material);
    void FillLamps(const Camera& camera, Vector3 eye);
    void SendConstants();
    void SendRows();
    void DrawSky(const Camera& camera);
    // Brings a scene that was drawn on a target to the screen, with smooth edges (post-process
    // anti-aliasing).
    void ShowSmoothed(const Ref<RenderTarget>& scene, const ShaderProgram& smooth);

    ShaderPrograms programs;
    LightProbes probes;
    const Light* sun = nullptr;
    // The level meshes whose light is shown.
    std::vector<Ref<LevelMesh>> litMeshes;
    // SceneList::changes when the level meshes were looked up.
    int knownChanges = -1;

    Constants constants;
    // Camera::HalfHeight of the camera that draws.
    float halfHeight = 1;
    // What it sees. Missing in a rehearsal, which draws something of everything.
    std::optional<Frustum> view;
    // The indices of the mesh that is drawn.
    std::vector<LevelMesh::Range> ranges;
    GLuint constantBuffer = 0;
    GLuint rowBuffer = 0;
    GLuint emptyArray = 0;
    GLuint shadowMap = 0;
    GLuint shadowTarget = 0;

    std::vector<Vector4> rows;
    std::vector<Item> solid;
    std::vector<Item> again;
    std::vector<Item> clear;
    FlatPictures pictures;
    // What the device draws with now.
    const ShaderProgram* program = nullptr;
    const Material* material = nullptr;
    Ref<Shader> shadowShader;
    Ref<Shader> skyShader;
    Ref<Shader> smoothShader;
    Ref<Material> plain;
};

}  // namespace game
