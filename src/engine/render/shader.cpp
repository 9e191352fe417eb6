#include <fstream>
#include <sstream>

#include "engine/assets/assets.h"
#include "engine/base/error.h"
#include "engine/graphics/device.h"
#include "engine/render/material.h"
#include "engine/render/scene_painter.h"

namespace game {

namespace {

// The text of a file with the files that it includes from its own folder.
std::string ReadSource(const std::string& file, int depth = 0) {
    std::ifstream stream(file);
    if (!stream || depth > 4) throw FormatException(file + " can't be read");
    std::string text;
    for (std::string line; std::getline(stream, line);) {
        constexpr std::string_view include = "#include \"";
        if (line.starts_with(include)) {
            const std::string name = line.substr(include.size(), line.rfind('"') - include.size());
            text += ReadSource(file.substr(0, file.rfind('/') + 1) + name + ".glsl", depth + 1);
        } else {
            text += line + "\n";
        }
    }
    return text;
}

[[maybe_unused]] const bool reader = Assets::AddReader(
    ".glsl", {&typeid(Shader)},
    [](const std::string& file) { return std::vector<Ref<RefTarget>>{Shader::Open(file)}; });

}  // namespace

Ref<Shader> Shader::Open(const std::string& file) {
    const Ref<Shader> shader = MakeRef<Shader>();
    shader->source = ReadSource(file);
    return shader;
}

bool Shader::IsSupported() const {
    if (!Device::IsPresent()) return true;
    const Ref<Shader> self(const_cast<Shader*>(this));
    return ScenePainter::Get().Programs().Find(self, {}, "PASS 0") != nullptr;
}

}  // namespace game
