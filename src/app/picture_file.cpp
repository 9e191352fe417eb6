#include "app/picture_file.h"

#include <fstream>

#include "engine/base/error.h"

namespace game {

void WritePicture(const std::string& file, const std::vector<uint8_t>& bytes) {
    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    if (!out.flush()) throw Exception("Can't write " + file);
}

}  // namespace game
