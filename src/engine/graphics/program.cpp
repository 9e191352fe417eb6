#include "engine/graphics/program.h"

#include <GLES3/gl3.h>

#include "engine/base/error.h"

namespace game {

uint32_t MakeProgram(const std::string& vertexSource, const std::string& fragmentSource) {
    const GLuint program = glCreateProgram();
    char report[2000] = {};
    const auto fail = [&] {
        glDeleteProgram(program);
        throw NotSupportedException(std::string("The device can't use a shader: ") + report);
    };
    const auto attach = [&](GLenum stage, const std::string& text) {
        const char* source = text.c_str();
        const GLuint shader = glCreateShader(stage);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
        // Stays as long as the program.
        glDeleteShader(shader);
        GLint success = 0;
        glGetShaderiv(shader, GL_COMPILE_STATUS, &success);
        if (success) return;
        glGetShaderInfoLog(shader, sizeof(report), nullptr, report);
        fail();
    };
    attach(GL_VERTEX_SHADER, vertexSource);
    attach(GL_FRAGMENT_SHADER, fragmentSource);
    glLinkProgram(program);
    GLint success = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &success);
    if (success) return program;
    glGetProgramInfoLog(program, sizeof(report), nullptr, report);
    fail();
    return 0;
}

}  // namespace game
