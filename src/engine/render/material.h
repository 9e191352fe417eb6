#pragma once

#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/maths/colour.h"
#include "engine/maths/vector.h"

namespace game {

class RenderTarget;
class Texture;

// A shader: how surfaces are drawn, in one or several passes.
//
// The file is GLSL for both sides; VERTEX or FRAGMENT, PASS and the names of the material's features are
// defined.
class Shader : public Asset {
public:
    // Reads a shader from a file, and the files that it includes from its folder. FormatException when it
    // can't be read.
    static Ref<Shader> Open(const std::string& file);

    // Whether the device could compile it. True while there is no device that could tell.
    bool IsSupported() const;
    const std::string& Source() const { return source; }

private:
    std::string source;
};

// A material: a shader with its values. Shared by all that refer to it; copy it for values of one's own.
class Material : public Asset {
public:
    // ArgumentException "Shader is missing or not supported." if it is.
    static Ref<Material> Make(const Ref<Shader>& shader);
    Ref<Material> Copy() const;

    const Ref<Shader>& GetShader() const { return shader; }
    const Ref<Texture>& MainTexture() const { return texture; }
    void SetMainTexture(const Ref<Texture>& value) { texture = value; }
    const Colour& Tint() const { return tint; }
    void SetTint(const Colour& value) { tint = value; }
    // A value that the shader declares as a vec4 of that name: "_Parameter".
    Vector4 GetVector(std::string_view name) const;
    void SetVector(std::string_view name, Vector4 value);

    // Draws a whole picture into a target through one pass of the shader. Nothing without a device.
    void DrawPicture(const Ref<Texture>& source, const Ref<RenderTarget>& target, int pass) const;

    // Whether what lies behind it is seen through it (transparency).
    bool IsClear() const { return clear; }
    // Whether surfaces are seen from behind as well, as leaves and cloth are.
    bool HasBothSides() const { return bothSides; }
    const std::vector<std::string>& Features() const { return features; }
    template <class F>
    void EachValue(F&& visit) const {
        for (const Value& value : values) visit(value.name, Vector4{value.x, value.y, value.z, value.w});
    }

    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;

private:
    struct Value {
        std::string name;
        float x = 0;
        float y = 0;
        float z = 0;
        float w = 0;

        void VisitFields(FieldVisitor& visit);
    };

    Ref<Shader> shader;
    Ref<Texture> texture;
    Colour tint = Colour::White;
    bool clear = false;
    bool bothSides = false;
    // Whether the texture goes on beyond its borders.
    bool repeats = false;
    std::vector<Value> values;
    // Defined for the shader: "SHINY".
    std::vector<std::string> features;
};

}  // namespace game
