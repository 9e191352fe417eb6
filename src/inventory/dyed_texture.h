#pragma once

#include "engine/graphics/texture.h"

namespace game {

// The pattern of a skin in colours of its own, so that hundreds of skins need a dozen pictures. Where the
// pattern is black it has the first colour; its red, green and blue say how much of the others there is. A
// motif may come with it, as large or half of that: how far from its edges each place is, as the picture's
// alpha.
class DyedTexture : public Texture {
public:
    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;

private:
    Ref<Texture> _pattern;
    Ref<Texture> _motif;
    std::vector<Colour> _colours;
};

}  // namespace game
