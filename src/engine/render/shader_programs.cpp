#include "engine/render/shader_programs.h"

#include "engine/base/log.h"

namespace game {

namespace {

// Units of the samplers that shaders of the scene may have.
constexpr struct {
    const char* name;
    int unit;
} samplers[] = {{"MainTexture", 0}, {"BakedLight", 1}, {"LightField", 2}, {"SunMap", 3}};

GLuint CompileStage(const Shader& shader, GLenum stage, const std::vector<std::string>& features) {
    std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
    text += stage == GL_VERTEX_SHADER ? "#define VERTEX\n" : "#define FRAGMENT\n";
    for (const std::string& feature : features) text += "#define " + feature + "\n";
    text += "#line 1\n" + shader.Source();
    const char* source = text.c_str();
    const GLuint name = glCreateShader(stage);
    glShaderSource(name, 1, &source, nullptr);
    glCompileShader(name);
    GLint success = 0;
    glGetShaderiv(name, GL_COMPILE_STATUS, &success);
    if (success) return name;
    char report[2000] = {};
    glGetShaderInfoLog(name, sizeof(report), nullptr, report);
    Log::Error("Shader", shader.Name() + ": " + report);
    glDeleteShader(name);
    return 0;
}

}  // namespace

std::unique_ptr<ShaderProgram> ShaderProgram::Compile(const Shader& shader, const std::vector<std::string>& features) {
    const GLuint vertex = CompileStage(shader, GL_VERTEX_SHADER, features);
    const GLuint fragment = CompileStage(shader, GL_FRAGMENT_SHADER, features);
    auto program = std::make_unique<ShaderProgram>();
    if (vertex && fragment) {
        program->name = glCreateProgram();
        glAttachShader(program->name, vertex);
        glAttachShader(program->name, fragment);
        glLinkProgram(program->name);
    }
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint success = 0;
    if (program->name) glGetProgramiv(program->name, GL_LINK_STATUS, &success);
    if (!success) {
        if (program->name) Log::Error("Shader", shader.Name() + " can't be linked");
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

const ShaderProgram* ShaderPrograms::Find(const Ref<Shader>& shader, const std::vector<std::string>& features,
                                          const char* extra) {
    if (!shader) return nullptr;
    std::vector<std::string> all = features;
    if (*extra) all.push_back(extra);
    std::string key = std::to_string(reinterpret_cast<uintptr_t>(shader.Get()));
    for (const std::string& feature : all) key += " " + feature;
    auto found = programs.find(key);
    if (found == programs.end()) found = programs.emplace(key, ShaderProgram::Compile(*shader, all)).first;
    return found->second.get();
}

}  // namespace game
