#include "engine/render/material.h"

#include <algorithm>

#include "engine/base/error.h"
#include "engine/graphics/texture.h"

namespace game {

REGISTER_CLASS(Material);

Ref<Material> Material::Make(const Ref<Shader>& shader) {
    if (!shader || !shader->IsSupported()) throw ArgumentException("Shader is missing or not supported.");
    const Ref<Material> material = MakeRef<Material>();
    material->shader = shader;
    return material;
}

Ref<Material> Material::Copy() const {
    const Ref<Material> copy = MakeRef<Material>();
    *copy = *this;
    return copy;
}

Vector4 Material::GetVector(std::string_view name) const {
    const auto found =
        std::find_if(values.begin(), values.end(), [&](const Value& value) { return value.name == name; });
    return found == values.end() ? Vector4() : Vector4{found->x, found->y, found->z, found->w};
}

void Material::SetVector(std::string_view name, Vector4 value) {
    const auto found =
        std::find_if(values.begin(), values.end(), [&](const Value& other) { return other.name == name; });
    Value& target = found == values.end() ? values.emplace_back() : *found;
    target = {std::string(name), value.x, value.y, value.z, value.w};
}

void Material::Value::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(x));
    visit(FIELD(y));
    visit(FIELD(z));
    visit(FIELD(w));
}

void Material::VisitFields(FieldVisitor& visit) {
    visit(FIELD(shader));
    visit(FIELD(texture));
    visit(FIELD(tint));
    visit(FIELD(clear));
    visit(FIELD(bothSides));
    visit(FIELD(repeats));
    visit(FIELD(values));
    visit(FIELD(features));
}

void Material::OnLoad() {
    if (texture && repeats) texture->SetRepeating(true);
}

}  // namespace game
