// Packs a PNG file for the device: KIND SOURCE TARGET NOTE. The note ends the first line, and tells what it
// was made from.
#include <cstdio>

#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/graphics/packed_picture.h"
#include "engine/graphics/texture.h"

int main(int count, char** arguments) {
    using namespace game;
    Client client;
    const Client::Scope scope(client);
    const Ref<Texture> source = count == 5 ? Texture::Open(arguments[2]) : nullptr;
    if (!source) return std::puts("There is no such picture"), 1;
    const std::string head = std::string(arguments[1]) + " " + std::to_string(source->Width()) + " " +
                             std::to_string(source->Height()) + " " + arguments[4] + "\n";
    const std::optional<PackedPicture> picture = PackedPicture::ReadHead(head);
    if (!picture) return std::puts("It can't be packed like that"), 1;
    const std::span<const uint8_t> pixels = std::as_const(*source).Bytes();
    return Files::Write(arguments[3], head + picture->Pack({pixels.begin(), pixels.end()})) ? 0 : 1;
}
