#include "engine/graphics/unpacked_picture.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <memory>
#include <string_view>

namespace game {

namespace {

using Bytes = std::span<const uint8_t>;

bool Fits(const UnpackedPicture& picture, int longestSide) {
    const auto fits = [longestSide](int side) { return side >= 1 && side <= longestSide; };
    return fits(picture.width) && fits(picture.height);
}

// The PNG file with only those chunks that pixels are made of: its texts and colour profiles can be small in
// the file and fill gigabytes unpacked.
std::vector<uint8_t> KeepPixels(Bytes file) {
    constexpr size_t signature = 8, aroundData = 12;
    constexpr std::string_view kept[] = {"IHDR", "PLTE", "tRNS", "IDAT", "IEND"};
    std::vector<uint8_t> pixels(file.begin(), file.begin() + std::min(signature, file.size()));
    for (Bytes rest = file.subspan(pixels.size()); rest.size() >= aroundData;) {
        const size_t length = size_t(rest[0]) << 24 | rest[1] << 16 | rest[2] << 8 | rest[3];
        if (length > rest.size() - aroundData) break;
        const std::string_view name(reinterpret_cast<const char*>(&rest[4]), 4);
        const Bytes chunk = rest.first(length + aroundData);
        if (std::ranges::count(kept, name)) pixels.insert(pixels.end(), chunk.begin(), chunk.end());
        rest = rest.subspan(chunk.size());
    }
    return pixels;
}

std::optional<UnpackedPicture> ReadPng(Bytes file, int longestSide, bool withPixels) {
    const std::vector<uint8_t> bytes = KeepPixels(file);
    png_image image{.version = PNG_IMAGE_VERSION};
    const std::unique_ptr<png_image, decltype(&png_image_free)> end(&image, &png_image_free);
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return {};
    UnpackedPicture picture{
        int(image.width), int(image.height), (image.format & PNG_FORMAT_FLAG_ALPHA) != 0, {}};
    if (!Fits(picture, longestSide)) return {};
    if (!withPixels) return picture;
    image.format = PNG_FORMAT_RGBA;
    image.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    picture.pixels.resize(PNG_IMAGE_SIZE(image));
    // With a negative length of a row the lowest one comes first.
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), -picture.width * 4, nullptr))
        return {};
    return picture;
}

std::optional<UnpackedPicture> ReadJpeg(Bytes file, int longestSide, bool withPixels) {
    const std::unique_ptr<void, decltype(&tjDestroy)> reader(tjInitDecompress(), &tjDestroy);
    UnpackedPicture picture;
    int sampling, colours;
    if (!reader || tjDecompressHeader3(reader.get(), file.data(), file.size(), &picture.width,
                                       &picture.height, &sampling, &colours) != 0)
        return {};
    if (!Fits(picture, longestSide)) return {};
    if (!withPixels) return picture;
    picture.pixels.resize(size_t(picture.width) * picture.height * 4);
    // A small file can ask for thousands of passes over the picture.
    constexpr int flags = TJFLAG_BOTTOMUP | TJFLAG_STOPONWARNING | TJFLAG_LIMITSCANS;
    if (tjDecompress2(reader.get(), file.data(), file.size(), picture.pixels.data(), picture.width, 0,
                      picture.height, TJPF_RGBA, flags) != 0)
        return {};
    return picture;
}

std::optional<UnpackedPicture> ReadAny(Bytes file, int longestSide, bool withPixels) {
    const bool isJpeg = file.size() > 2 && file[0] == 0xFF && file[1] == 0xD8;
    return (isJpeg ? ReadJpeg : ReadPng)(file, longestSide, withPixels);
}

}  // namespace

std::optional<UnpackedPicture> UnpackedPicture::Read(Bytes file, int longestSide) {
    return ReadAny(file, longestSide, true);
}

std::optional<UnpackedPicture> UnpackedPicture::ReadHead(Bytes file, int longestSide) {
    return ReadAny(file, longestSide, false);
}

}  // namespace game
