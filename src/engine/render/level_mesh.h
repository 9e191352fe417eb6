#pragma once

#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/render/light_rays.h"
#include "engine/render/mesh.h"
#include "engine/render/solid_tree.h"

namespace game {

class Texture;
struct Frustum;

// The blocks of a level that are made of one material, as one mesh with a lightmap, which stands at the
// origin. Its light doesn't change, so it is worked out once, before it is first drawn.
class LevelMesh : public Mesh {
public:
    struct Block {
        // The middle.
        Vector3 position;
        Vector3 size{1, 1, 1};
        Vector3 angles;
        Colour colour = Colour::White;
        // How large its top is, for each metre of the bottom (x and z), and how far it stands beside it.
        Vector2 top{1, 1};
        Vector2 lean;
        // With a texture that fits each side: the lower left corner and the size of the part that is shown there.
        // Beyond 1 the texture begins anew.
        Vector2 partAt;
        Vector2 partSize{1, 1};

        SolidTree::Solid AsSolid() const;
        void VisitFields(FieldVisitor& visit);
    };
    // A free-form surface such as rock, snow or a bough, through the points of a lattice. Light passes it, so
    // there are cores in what is solid.
    struct Sheet {
        // Seen from the front, each row of points runs to the right, and the next one lies above it.
        std::vector<Vector3> points;
        int columns = 2;
        // One for all points, or one for each.
        std::vector<Colour> colours;
        // From 0, where it has facets, to 1, where light runs smoothly over it.
        float smooth = 1;
        // Each facet has the texture that lies on the whole level from its side or from above, so it goes on from
        // sheet to sheet. Otherwise it begins at the first point, and follows the others.
        bool runsOn = false;

        int Rows() const { return int(points.size()) / columns; }
        // A point and its normal; u and v go from 0 to 1, along the rows and from the first to the last one.
        Vector3 At(float u, float v) const { return Between(points, u, v); }
        Vector3 NormalAt(float u, float v) const { return Between(normals, u, v).Normalized(); }
        Vector3 Normal(int index) const { return normals[index]; }
        // How many metres each column is from the first one, and each row, on the average.
        std::vector<float> Across() const { return Lengths(1, columns); }
        std::vector<float> Upward() const { return Lengths(columns, Rows()); }
        void FindNormals();
        void VisitFields(FieldVisitor& visit);

    private:
        Vector3 Between(const std::vector<Vector3>& values, float u, float v) const;
        std::vector<float> Lengths(int step, int count) const;

        std::vector<Vector3> normals;
    };

    const std::vector<Block>& Blocks() const { return _blocks; }
    const std::vector<Sheet>& Sheets() const { return _sheets; }
    // Rough forms of things with meshes of their own that stand on this one, for their shade.
    const std::vector<Block>& Standing() const { return _standing; }
    // What is solid below sheets. It isn't drawn.
    const std::vector<Block>& Cores() const { return _cores; }
    void SetBlocks(std::vector<Block> blocks, std::vector<Sheet> sheets = {});
    // The lightmap. Red: how much of the sun arrives. Green: how much of the sky. Blue and alpha: what comes
    // from the surfaces around, as in LightShares. Missing until it is known.
    const Ref<Texture>& Light() const { return light; }

    // The picture with the light of the whole level, without its ending: all meshes of a level name the same
    // one. Empty for meshes that no level has.
    const std::string& LightFile() const { return _light; }
    // Whether blocks with a low alpha are lamps or lit panes.
    bool Shines() const { return _shines; }
    // The angles of the level's sun.
    Vector3 SunAngles() const { return _sun; }

    // Finds which sides of the blocks are seen among these solids, as bytes for Build.
    std::string FindSeenSides(const SolidTree& solids, const LightRays& rays) const;
    // Makes the triangles of the sides that are seen, and removes their bytes from the front.
    void Build(std::string_view& seen);
    // Works out the lightmap, as bytes that stay the same for the same solids.
    std::string WorkOutLight(const SolidTree& solids, const LightRays& rays) const;
    size_t LightByteCount() const { return size_t(lightWidth) * lightHeight * 4; }
    void SetLight(std::string_view bytes);

    // Some of its indices, one after the other.
    struct Range {
        int begin = 0;
        int end = 0;
    };
    // Puts those into the list that are worth drawing for a camera there, which shows so much at a distance of 1
    // from the middle to the upper border. The others lie outside of its view, if that is given, or belong to
    // sides of blocks that are no larger than a pixel or two from there (level of detail).
    void ListRanges(std::vector<Range>& ranges, Vector3 eye, float halfHeight, const Frustum* view) const;

    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;

private:
    // One side of a block, and its place in the light texture.
    struct Side {
        Vector3 corner;
        Vector3 across;
        Vector3 up;
        // How much further the last corner lies than on a side with four right angles.
        Vector3 skew;
        Vector3 normal;
        Colour colour;
        Vector2 partAt;
        Vector2 partSize;
        // Whether it is painted on what lies below it, as its block has no thickness.
        bool isPainted = false;
        // Bits for the left, right, lower and upper edge: whether it sticks out and is worn; then whether it is
        // a crease, where another surface meets this one.
        int edges = 0;
        int x = 0;
        int y = 0;
        int columns = 0;
        int rows = 0;
        // The number of its first vertex.
        int32_t first = 0;
        // A whole sheet is lit as one side.
        const Sheet* sheet = nullptr;

        // A point of the side; u and v go from 0 to 1.
        Vector3 At(float u, float v) const {
            return sheet ? sheet->At(u, v) : corner + across * u + up * v + skew * (u * v);
        }
        Vector3 NormalAt(float u, float v) const { return sheet ? sheet->NormalAt(u, v) : normal; }
        Vector3 Right() const { return (across + skew / 2).Normalized(); }
        Vector3 Upward() const { return Vector3::Cross(Right(), normal); }
        bool IsHidden(const SolidTree& solids) const;
        int FindEdges(const SolidTree& solids) const;
        // Whether some of it lies in the sun and some in the shade.
        bool HasShadowBorder(const SolidTree& solids, const LightRays& rays) const;
        // How far a corner is from each of the four edges.
        Carriers Distances(float u, float v) const;
        // From how far it is seen by a camera whose half height is 1.
        float Reach() const;
    };
    // Sides that are seen from about as far. The farther they are seen, the earlier their triangles come.
    struct Step {
        int number = 0;
        float reach = 0;
        Box box;
        // Where the triangles of the step end.
        int indices = 0;
    };
    // Sides that lie near each other, so that a part of a large mesh can be drawn.
    struct Cell {
        Box box;
        std::vector<Step> steps;
        int begin = 0;
    };
    // Fills in a side of a block by its number, 0 to 5. False for one that ends in a ridge or a point.
    static bool MakeSide(const Block& block, int number, Side& side);
    // The three steps of Build: which sides are seen, where each lies in the lightmap, and two triangles for
    // each.
    void ReadSides(std::string_view& seen);
    void PackLight();
    void MakeTriangles();
    // All triangles, cell by cell, those of the largest sides first.
    std::vector<int32_t> ArrangeTriangles();
    // Makes a cell of these sides, or several when they are many and far apart.
    void AddCells(std::span<int32_t> numbers, std::vector<int32_t>& triangles);

    // A row of a side's texels, and the number of one among all texels of the lightmap.
    using SideRow = std::pair<const Side*, int>;
    size_t TexelOf(const Side& side, int row, int column) const {
        return size_t(side.y + row) * lightWidth + side.x + column;
    }
    // The steps of WorkOutLight, in level_lightmap.cpp. First the light at each texel without the sun; with a
    // sky below 0 it lies within something, where there is none.
    std::vector<LightShares> FindLight(const std::vector<SideRow>& rows, const SolidTree& solids,
                                       const LightRays& rays) const;
    // Gives texels without light some of their neighbours'.
    void SpreadLight(const std::vector<SideRow>& rows, std::vector<LightShares>& places) const;
    // Write the bytes: that light, smoothed, and beside it where the sun falls.
    void WriteLight(const std::vector<SideRow>& rows, const std::vector<LightShares>& places,
                    std::string& texels) const;
    void WriteSun(const SolidTree& solids, const LightRays& rays, std::string& texels) const;

    std::vector<Block> _blocks;
    std::vector<Sheet> _sheets;
    std::vector<Block> _standing;
    std::vector<Block> _cores;
    // Repeats of the texture in a metre.
    float _density = 0.5f;
    // Shows the whole texture once on each side instead.
    bool _fits = false;
    // Its material is seen from both sides, so what has no thickness needs only one.
    bool _bothSides = false;
    bool _shines = false;
    std::string _light;
    Vector3 _sun;
    std::vector<Side> sides;
    std::vector<Cell> cells;
    int lightWidth = 0;
    int lightHeight = 0;
    Ref<Texture> light;
};

}  // namespace game
