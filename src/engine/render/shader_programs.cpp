#include "engine/render/shader_programs.h"

#include <utility>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/program.h"

namespace game {

namespace {

// Units of the samplers that shaders of the scene may have.
constexpr struct {
    const char* name;
    int unit;
} samplers[] = {{"MainTexture", 0}, {"BakedLight", 1}, {"LightProbes", 2}, {"SunMap", 3}};

std::string SourceOf(const Shader& shader, const char* stage, const std::vector<std::string>& features) {
    std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
    text += std::string("#define ") + stage + "\n";
    for (const std::string& feature : features) text += "#define " + feature + "\n";
    return text + "#line 1\n" + shader.Source();
}

}  // namespace

std::unique_ptr<ShaderProgram> ShaderProgram::Compile(const Shader& shader,
                                                      const std::vector<std::string>& features) {
    auto program = std::make_unique<ShaderProgram>();
    try {
        program->name =
            MakeProgram(SourceOf(shader, "VERTEX", features), SourceOf(shader, "FRAGMENT", features));
    } catch (const NotSupportedException& error) {
        Log::Error("Shader", shader.Name() + ": " + error.Message());
        return nullptr;
    }
    glUseProgram(program->name);
    for (const auto& sampler : samplers) glUniform1i(program->Find(sampler.name), sampler.unit);
    const GLuint frame = glGetUniformBlockIndex(program->name, "Frame");
    if (frame != GL_INVALID_INDEX) glUniformBlockBinding(program->name, frame, 0);
    program->tint = program->Find("Tint");
    program->bones = program->Find("Bones");
    return program;
}

ShaderProgram::~ShaderProgram() {
    if (!device.IsOver()) glDeleteProgram(name);
}

void ShaderPrograms::SetSimple(bool value) {
    if (std::exchange(isSimple, value) != value) programs.clear();
}

const ShaderProgram* ShaderPrograms::Find(const Ref<Shader>& shader, const std::vector<std::string>& features,
                                          const char* extra) {
    if (!shader) return nullptr;
    for (const Known& known : programs) {
        if (known.shader == shader && known.extra == extra && known.features == features)
            return known.program.get();
    }
    std::vector<std::string> all = features;
    if (*extra) all.push_back(extra);
    if (isSimple) all.push_back("SIMPLE");
    programs.push_back({shader, features, extra, ShaderProgram::Compile(*shader, all)});
    return programs.back().program.get();
}

}  // namespace game
