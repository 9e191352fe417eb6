#include "engine/graphics/texture.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <string>

#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/gpu_texture.h"
#include "engine/graphics/packed_picture.h"
#include "engine/graphics/unpacked_picture.h"
#include "engine/maths/maths.h"

namespace game {

REGISTER_CLASS(Texture);

Ref<Texture> Texture::Make(int width, int height, bool alpha) {
    if (width < 1 || width > LongestSide) throw ArgumentOutOfRangeException("width", std::to_string(width));
    if (height < 1 || height > LongestSide)
        throw ArgumentOutOfRangeException("height", std::to_string(height));
    Ref<Texture> texture = MakeRef<Texture>();
    texture->Resize(width, height, alpha);
    return texture;
}

Ref<Texture> Texture::Decode(std::span<const uint8_t> file) {
    Ref<Texture> texture = MakeRef<Texture>();
    return texture->Load(file) ? texture : nullptr;
}

Ref<Texture> Texture::Open(const std::string& file) {
    std::optional<UnpackedPicture> head;
    if (const std::optional<PackedPicture> packed = PackedPicture::Open(file)) {
        head = {packed->width, packed->height, packed->kind == PackedPicture::Kind::Clear, {}};
    } else {
        const std::string bytes = Files::Read(file).value_or("");
        head = UnpackedPicture::ReadHead({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()},
                                         LongestSide);
    }
    if (!head) return nullptr;
    Ref<Texture> texture = MakeRef<Texture>();
    texture->width = head->width;
    texture->height = head->height;
    texture->alpha = head->alpha;
    texture->path = file;
    return texture;
}

Texture::~Texture() = default;

const std::vector<uint8_t>& Texture::Data() const {
    if (!pixels.empty() || path.empty()) return pixels;
    const std::string bytes = Files::Read(path).value_or("");
    const Ref<Texture> read = Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    if (read && read->width == width && read->height == height) {
        pixels = std::move(read->pixels);
    } else {
        Log::Error("Texture", path + " has no pixels that could be read");
        pixels.assign(size_t(width) * height * 4, 255);
    }
    return pixels;
}

std::vector<uint8_t>& Texture::Changeable() {
    Data();
    path.clear();
    return pixels;
}

void Texture::Release() {
    if (!path.empty()) pixels = {};
}

void Texture::Resize(int newWidth, int newHeight, bool withAlpha) {
    width = newWidth;
    height = newHeight;
    alpha = withAlpha;
    pixels.assign(size_t(width) * height * 4, 255);
    if (alpha) {
        for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 0;
    }
    Upload();
}

Colour Texture::Pixel(int x, int y) const {
    return Pixels(x, y, 1, 1)[0];
}
void Texture::SetPixel(int x, int y, const Colour& colour) {
    SetPixels(x, y, 1, 1, {&colour, 1});
}

void Texture::RequireInside(int x, int y, int columns, int rows) const {
    if (x >= 0 && y >= 0 && columns >= 0 && rows >= 0 && columns <= width - x && rows <= height - y) return;
    throw ArgumentOutOfRangeException("area", std::to_string(x) + ", " + std::to_string(y) + ", " +
                                                  std::to_string(columns) + " x " + std::to_string(rows));
}

std::vector<Colour> Texture::Pixels(int x, int y, int columns, int rows) const {
    RequireInside(x, y, columns, rows);
    const std::vector<uint8_t>& all = Data();
    std::vector<Colour> colours;
    colours.reserve(size_t(columns) * rows);
    for (int row = y; row < y + rows; ++row) {
        const uint8_t* from = &all[(size_t(row) * width + x) * 4];
        for (int i = 0; i < columns; ++i, from += 4)
            colours.push_back(Colour::FromBytes(from[0], from[1], from[2], from[3]));
    }
    return colours;
}

void Texture::SetPixels(int x, int y, int columns, int rows, std::span<const Colour> colours) {
    RequireInside(x, y, columns, rows);
    if (colours.size() < size_t(columns) * rows)
        throw ArgumentOutOfRangeException("colours", std::to_string(colours.size()));
    std::vector<uint8_t>& all = Changeable();
    const Colour* from = colours.data();
    for (int row = y; row < y + rows; ++row) {
        uint8_t* to = &all[(size_t(row) * width + x) * 4];
        for (int i = 0; i < columns; ++i, to += 4, ++from) {
            to[0] = Colour::ToByte(from->r);
            to[1] = Colour::ToByte(from->g);
            to[2] = Colour::ToByte(from->b);
            to[3] = alpha ? Colour::ToByte(from->a) : 255;
        }
    }
}

bool Texture::Load(std::span<const uint8_t> file, int longestSide) {
    std::optional<UnpackedPicture> picture = UnpackedPicture::Read(file, longestSide);
    if (!picture) return false;
    width = picture->width;
    height = picture->height;
    alpha = picture->alpha;
    path.clear();
    pixels = std::move(picture->pixels);
    Upload();
    return true;
}

void Texture::Take(Texture& other) {
    width = other.width;
    height = other.height;
    alpha = other.alpha;
    pixels = std::move(other.Changeable());
    path.clear();
    Upload();
}

void Texture::Rescale(int newWidth, int newHeight) {
    const Ref<Texture> result = Make(newWidth, newHeight, alpha);
    // Each new pixel is the mean of what it covers, or lies between its neighbours when the picture grows.
    struct Share {
        int index;
        float weight;
    };
    const auto shares = [](int from, int to) {
        std::vector<std::vector<Share>> all(to);
        const float scale = float(from) / float(to);
        const float reach = std::max(scale, 1.0f);
        for (int i = 0; i < to; ++i) {
            const float centre = (float(i) + 0.5f) * scale;
            float sum = 0;
            for (int j = ToInt(centre - reach) - 1; j <= ToInt(centre + reach) + 1; ++j) {
                const float distance = (float(j) + 0.5f - centre) / reach;
                const float weight = 1 - (distance < 0 ? -distance : distance);
                if (weight <= 0) continue;
                all[i].push_back({std::clamp(j, 0, from - 1), weight});
                sum += weight;
            }
            for (Share& share : all[i]) share.weight /= sum;
        }
        return all;
    };
    const std::vector<uint8_t>& all = Changeable();
    const auto columns = shares(width, newWidth);
    const auto rows = shares(height, newHeight);

    std::vector<float> narrowed(size_t(newWidth) * height * 4);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < newWidth; ++x) {
            float* to = &narrowed[(size_t(y) * newWidth + x) * 4];
            for (const Share& share : columns[x]) {
                const uint8_t* from = &all[(size_t(y) * width + share.index) * 4];
                for (int c = 0; c < 4; ++c) to[c] += share.weight * from[c];
            }
        }
    }
    for (int y = 0; y < newHeight; ++y) {
        for (int x = 0; x < newWidth; ++x) {
            float sum[4] = {};
            for (const Share& share : rows[y]) {
                const float* from = &narrowed[(size_t(share.index) * newWidth + x) * 4];
                for (int c = 0; c < 4; ++c) sum[c] += share.weight * from[c];
            }
            uint8_t* to = &result->pixels[(size_t(y) * newWidth + x) * 4];
            for (int c = 0; c < 4; ++c) to[c] = uint8_t(std::clamp(sum[c] + 0.5f, 0.0f, 255.0f));
        }
    }
    width = newWidth;
    height = newHeight;
    pixels = std::move(result->pixels);
    Upload();
}

std::vector<uint8_t> Texture::TopDown(int channels) const {
    const std::vector<uint8_t>& all = Data();
    std::vector<uint8_t> bytes;
    bytes.reserve(size_t(width) * height * channels);
    for (int y = height - 1; y >= 0; --y) {
        const uint8_t* from = &all[size_t(y) * width * 4];
        for (int x = 0; x < width; ++x, from += 4) bytes.insert(bytes.end(), from, from + channels);
    }
    return bytes;
}

std::vector<uint8_t> Texture::EncodeJpeg(int quality) const {
    if (Data().empty()) return {};
    const std::unique_ptr<void, decltype(&tjDestroy)> writer(tjInitCompress(), &tjDestroy);
    std::vector<uint8_t> file(tjBufSize(width, height, TJSAMP_420));
    uint8_t* to = file.data();
    unsigned long size = file.size();
    if (tjCompress2(writer.get(), Data().data(), width, 0, height, TJPF_RGBX, &to, &size, TJSAMP_420, quality,
                    TJFLAG_BOTTOMUP | TJFLAG_NOREALLOC) != 0)
        return {};
    file.resize(size);
    return file;
}

std::vector<uint8_t> Texture::EncodePng() const {
    if (Data().empty()) return {};
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = uint32_t(width),
                    .height = uint32_t(height),
                    .format = uint32_t(alpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB)};
    std::vector<uint8_t> file(PNG_IMAGE_PNG_SIZE_MAX(image));
    png_alloc_size_t size = file.size();
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, TopDown(alpha ? 4 : 3).data(), 0, nullptr))
        return {};
    file.resize(size);
    return file;
}

void Texture::UploadRows(int first, int count) {
    changedFrom = changedTo > changedFrom ? std::min(changedFrom, first) : first;
    changedTo = std::max(changedTo, first + count);
    ++version;
}

void Texture::SetSmooth(bool value) {
    smooth = value;
    ++settingsVersion;
}
void Texture::SetMipMaps(bool value) {
    if (mipMaps == value) return;
    mipMaps = value;
    Upload();
}
void Texture::SetAnisotropy(int level) {
    anisotropy = level;
    ++settingsVersion;
}
void Texture::SetRepeating(bool value) {
    repeating = value;
    ++settingsVersion;
}

namespace {

struct Detail {
    int mipLimit = 0;
};
constinit ClientLocal<Detail> detail;

}  // namespace

int Texture::MipLimit() {
    return detail->mipLimit;
}
void Texture::SetMipLimit(int count) {
    detail->mipLimit = std::max(count, 0);
}

void Texture::Destroy() {
    MarkMissing();
    pixels = {};
    gpu = nullptr;
}

}  // namespace game
