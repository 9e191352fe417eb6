#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/maths/colour.h"

namespace game {

// A picture to draw with: 8 bits for each of red, green, blue and alpha, rows from the bottom up. It is plain
// data that works without any screen; the device fetches it when it is first drawn. Main thread only.
class Texture : public Asset {
public:
    // No device shows a larger one.
    static constexpr int LongestSide = 8192;

    // White and, if it has alpha, transparent.
    static Ref<Texture> Make(int width, int height, bool alpha = true);
    // Makes a texture from the bytes of a PNG or JPEG file. Missing when they can't be read.
    static Ref<Texture> Decode(std::span<const uint8_t> file);
    // A PNG or JPEG file of which only the size is read: the picture is there while somebody needs it, and
    // has left the memory once the device has it. Missing when the file holds none.
    static Ref<Texture> Open(const std::string& file);

    Texture() = default;
    ~Texture() override;

    int Width() const { return width; }
    int Height() const { return height; }
    bool HasAlpha() const { return alpha; }

    // --- the picture as data; changes show after Upload ---

    Colour Pixel(int x, int y) const;
    void SetPixel(int x, int y, const Colour& colour);
    // A rectangle of it, row by row from the bottom. ArgumentOutOfRangeException when it isn't inside.
    std::vector<Colour> Pixels(int x, int y, int columns, int rows) const;
    void SetPixels(int x, int y, int columns, int rows, std::span<const Colour> colours);
    // The whole picture, four bytes for each pixel.
    std::span<uint8_t> Bytes() { return Changeable(); }
    std::span<const uint8_t> Bytes() const { return Data(); }
    void Upload() { UploadRows(0, height); }
    void UploadRows(int first, int count);

    // Takes the picture and size of a PNG or JPEG file. False, and nothing changed, when the bytes can't be
    // read or a side is longer than that: a small file can hold a huge picture.
    bool Load(std::span<const uint8_t> file, int longestSide = LongestSide);
    // Takes over the picture of another one, which is of no use after.
    void Take(Texture& other);
    // Scales the picture to another size, smoothed; the aspect isn't kept.
    void Rescale(int newWidth, int newHeight);
    std::vector<uint8_t> EncodeJpeg(int quality = 75) const;
    std::vector<uint8_t> EncodePng() const;

    // --- how it is drawn ---

    // Smooths between pixels; on unless it was switched off.
    void SetSmooth(bool value);
    // Mipmaps: smaller copies for drawing at a distance. Off for textures that code makes, on for picture
    // files.
    void SetMipMaps(bool value);
    // Anisotropic filtering, for surfaces seen at a slant: 1 (none), 2, 4, 8 or 16.
    void SetAnisotropy(int level);
    // Repeats beyond its borders, in place of going on with the border's colour.
    void SetRepeating(bool value);

    // How many of the largest copies of all such textures the 3D scene leaves out: each halves the detail. 0
    // by default.
    static int MipLimit();
    static void SetMipLimit(int count);

    // Ends a texture that code made; every reference reads as missing from then on.
    void Destroy();

protected:
    void Resize(int newWidth, int newHeight, bool withAlpha);

private:
    friend class Device;
    friend class RenderTarget;
    void RequireInside(int x, int y, int columns, int rows) const;
    // The whole picture; read from the file if need be.
    const std::vector<uint8_t>& Data() const;
    // The pixels to be changed: from now on the picture is another one than its file's.
    std::vector<uint8_t>& Changeable();
    // Frees the pixels, once the device has them.
    void Release();
    // The pixels as image files have them, the top row first.
    std::vector<uint8_t> TopDown(int channels) const;

    int width = 0;
    int height = 0;
    bool alpha = true;
    bool smooth = true;
    bool mipMaps = false;
    bool repeating = false;
    int anisotropy = 1;
    // Empty until they are needed, if there is a file.
    mutable std::vector<uint8_t> pixels;
    std::string path;
    // Raised by each change; the device compares them with what it has.
    int version = 1;
    int settingsVersion = 1;
    // Which rows have changed since the device last looked.
    int changedFrom = 0;
    int changedTo = 0;
    std::shared_ptr<struct GpuTexture> gpu;
};

}  // namespace game
