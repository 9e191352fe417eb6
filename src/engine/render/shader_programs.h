#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/render/gl.h"
#include "engine/render/material.h"

namespace game {

// A shader as the device runs it, with one choice of features.
class ShaderProgram {
public:
    // None when the device doesn't understand it; that costs one line in the log.
    static std::unique_ptr<ShaderProgram> Compile(const Shader& shader,
                                                  const std::vector<std::string>& features);
    ~ShaderProgram();

    GLuint Name() const { return name; }
    GLint tint = -1;
    GLint bones = -1;
    // The location of a uniform; -1 when the shader has none of that name.
    GLint Find(const char* uniform) const { return glGetUniformLocation(name, uniform); }

private:
    const DeviceLife device;
    GLuint name = 0;
};

// The programs of one client.
class ShaderPrograms {
public:
    // The program of a shader with these features, compiled at the first call; null when it can't be had.
    const ShaderProgram* Find(const Ref<Shader>& shader, const std::vector<std::string>& features,
                              const char* extra);
    // Chooses programs for slow devices from now on, or the full ones.
    void SetSimple(bool value);

private:
    struct Known {
        Ref<Shader> shader;
        std::vector<std::string> features;
        std::string extra;
        std::unique_ptr<ShaderProgram> program;
    };
    // A few dozen at most, looked up for each thing that is drawn.
    std::vector<Known> programs;
    bool isSimple = false;
};

}  // namespace game
