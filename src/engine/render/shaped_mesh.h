#pragma once

#include <vector>

#include "engine/animation/rig.h"
#include "engine/render/mesh.h"

namespace game {

enum class ShapeForm { Block, Plate, Tube, Flesh };
ENUM_NAMES(ShapeForm, {"Block", ShapeForm::Block}, {"Plate", ShapeForm::Plate}, {"Tube", ShapeForm::Tube},
           {"Flesh", ShapeForm::Flesh});

// One solid of a shaped mesh. Lengths are in metres.
struct ShapePart {
    // One cross-section of a tube, across the z axis unless it is turned, as those of a bent finger are.
    struct Ring {
        Vector3 centre;
        Vector2 half;
        Vector3 angles;
        // The bone that the ring follows; a share of it may follow another one.
        std::string bone;
        std::string other;
        float share = 0;
        // Its places one by one, for what no ellipse resembles, such as a face. All rings of a tube have as many.
        std::vector<Vector3> points;
        // Of each place, where that isn't the part's.
        std::vector<Colour> colours;
        // How much cloth gathers here; materials of bodies draw folds by it.
        float gather = 0;

        void VisitFields(FieldVisitor& visit);
    };

    // What fills out flesh: a bone with its muscle, thicker at one end or as thick throughout.
    struct Rod {
        Vector3 from;
        Vector3 to;
        // At both ends.
        Vector2 radius;
        // The bone that it follows. Skin between two rods follows both.
        std::string bone;
        // Rods run into those of their own group, such as a finger, and into those of group 0, the palm.
        int group = 0;
        // What the skin around it looks like.
        Colour colour = Colour::White;
        float pattern = 0;
        float polish = 0;

        void VisitFields(FieldVisitor& visit);
    };

    ShapeForm form = ShapeForm::Block;
    Vector3 position;
    Vector3 angles;
    Colour colour = Colour::White;
    // How much of the material's texture shows on it.
    float pattern = 0;
    // With a material that has SEWN: the lower left corner and the size of the part of the texture that is shown once,
    // all over the solid as seen from its broader side, or on each half of a tube, from the first ring down to the
    // last. Without a size the texture repeats.
    Vector2 partAt;
    Vector2 partSize;
    // How much the surface is bare metal, and how much it mirrors, 0 to 1.
    float metal = 0;
    float polish = 0;
    // The bone that it follows, in a mesh with a rig.
    std::string bone;
    // The least detailed level that still has it.
    int lastLevel = 3;

    // Block: its whole size. Plate: its thickness along x. Flesh: how far apart the skin's corners are.
    Vector3 size{1, 1, 1};
    // How far its edges are cut, which also makes them look round. Flesh: how softly rods run into each other.
    float bevel = 0;
    // Plate: the corners seen from the right side, (z, y), in either direction around.
    std::vector<Vector2> outline;
    // Tube: its sides, and how square it is: 0 is round, 1 a box.
    std::vector<Ring> rings;
    int sides = 8;
    float square = 0;
    // Whether the ends are closed.
    bool capped = true;
    // Flesh: what lies below its one skin.
    std::vector<Rod> rods;

    void VisitFields(FieldVisitor& visit);
};

// A procedural mesh, built from a few solids when it is first seen: weapons, bodies, props. Their files are small
// and can be read.
//
//     {"ShapedMesh": {"parts": [
//         {"form": "Block", "size": [0.04, 0.06, 0.2], "bevel": 0.004, "colour": "#30343A"}]}}
class ShapedMesh : public Mesh {
public:
    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;
    // This mesh without edges and small parts; made when it is first asked for.
    Mesh& ShadowCaster() override;

private:
    void Make() override;
    void Build(Mesh& mesh, int level) const;

    // Another shaped mesh whose parts are in this one too.
    struct Piece {
        Ref<ShapedMesh> mesh;
        Vector3 position;

        void VisitFields(FieldVisitor& visit);
    };

    std::vector<Piece> _pieces;
    std::vector<ShapePart> _parts;
    // Whose bones the parts name.
    Ref<Rig> _rig;
    // 0 has all detail; each further one leaves out more. -1 is for what players hold before their eyes: tubes are
    // rounder.
    int _level = 0;
    Ref<Mesh> shadowCaster;
};

}  // namespace game
