#pragma once

#include <vector>

#include "engine/maths/maths.h"
#include "engine/objects/component.h"

namespace game {

class MeshRenderer;
class StaticOcclusionPortal;

// A box in the world, from its object's position and scale at Init; neither rotation nor parents count.
class StaticOcclusionBox : public Component {
public:
    void Init();
    const Box& Bounds() const { return bounds; }

private:
    Box bounds;
};
class StaticOcclusionAreaBox : public StaticOcclusionBox {};
class StaticOcclusionPortalBox : public StaticOcclusionBox {};

// What areas and portals have in common: boxes on and below their object, and the renderers that are drawn
// while somebody looks out of one of them.
class StaticOcclusionVolume : public Component {
public:
    // Whether a place is in that one box; in none for a number that no box has.
    bool Contains(Vector3 position, int boxIndex) const;
    // Whether a place is in any box. The index becomes that of the first one, or -1.
    bool Contains(Vector3 position, int* boxIndex) const;
    const std::vector<Ref<MeshRenderer>>& MeshRenderers() const { return _meshRenderers; }
    void VisitFields(FieldVisitor& visit) override;

protected:
    // Takes the boxes, and leaves out renderers that are missing.
    template <class TBox>
    void InitWith() {
        const std::vector<Ref<TBox>> found = GetObject().FindAllInChildren<TBox>();
        Init({found.begin(), found.end()});
    }

    std::vector<Ref<MeshRenderer>> _meshRenderers;

private:
    void Init(std::vector<Ref<StaticOcclusionBox>> found);

    std::vector<Ref<StaticOcclusionBox>> _boxes;
};

class StaticOcclusionPortal;

// A part of a level from which only some of it can be seen.
class StaticOcclusionArea : public StaticOcclusionVolume {
public:
    // Called after all portals, which it gets. Shows its renderers; without a list of its own these are all
    // on and below its object.
    void Init(const std::vector<Ref<StaticOcclusionPortal>>& allPortals);
    // The portals that the area shares with others.
    const std::vector<Ref<StaticOcclusionPortal>>& Portals() const { return portals; }

private:
    std::vector<Ref<StaticOcclusionPortal>> portals;
};

// A passage between areas. From here one sees more than from the area alone.
class StaticOcclusionPortal : public StaticOcclusionVolume {
public:
    void Init() { InitWith<StaticOcclusionPortalBox>(); }
    // Who leaves one of them by this portal is looked for in these first, in their order.
    const std::vector<Ref<StaticOcclusionArea>>& Areas() const { return _areas; }
    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Ref<StaticOcclusionArea>> _areas;
};

}  // namespace game
