#include "engine/graphics/device.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <deque>
#include <utility>
#include <vector>

#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/graphics/gpu_texture.h"
#include "engine/graphics/packed_picture.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/traffic.h"
#include "engine/graphics/unpacked_picture.h"

namespace game {

namespace {

constexpr GLenum maxAnisotropy = 0x84FE;

// Made here: a driver may compile a program for each kind of texture first, which takes longer than a start
// may.
void UploadMipMaps(const uint8_t* pixels, int width, int height) {
    std::vector<uint8_t> half;
    for (int level = 1; width > 1 || height > 1; ++level) {
        half = PackedPicture::Halve(pixels, width, height);
        pixels = half.data();
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    }
}

// The blocks of all copies, largest first. What is missing in a damaged file stays black.
void UploadPacked(const PackedPicture& picture, std::string blocks) {
    const bool isOpaque = picture.kind == PackedPicture::Kind::Opaque;
    const GLenum format = isOpaque ? GL_COMPRESSED_RGB8_ETC2 : GL_COMPRESSED_RGBA8_ETC2_EAC;
    size_t from = 0;
    for (int level = 0, width = picture.width, height = picture.height;; ++level) {
        const size_t count = picture.ByteCount(width, height);
        if (blocks.size() < from + count) blocks.resize(from + count);
        glCompressedTexImage2D(GL_TEXTURE_2D, level, format, width, height, 0, GLsizei(count), &blocks[from]);
        from += count;
        if (width == 1 && height == 1) break;
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
    }
    if (picture.kind != PackedPicture::Kind::Relief) return;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_ALPHA);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, GL_RED);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_GREEN);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_ONE);
}

// What is drawn in one go. It costs nothing until something is drawn, which shows by what is emptied or drawn
// with.
struct Pass {
    uint32_t frame = 0;
    int64_t pixels = 0;
    int colourBytes = 0;
    int depthBytes = 0;
    bool isUsed = false;
    bool fetchesColours = true;
    bool fetchesDepth = true;
    bool keepsDepth = true;

    void AddTo(Traffic& traffic) const {
        if (!isUsed) return;
        traffic.fetched += pixels * ((fetchesColours ? colourBytes : 0) + (fetchesDepth ? depthBytes : 0));
        traffic.written += pixels * (colourBytes + (keepsDepth ? depthBytes : 0));
    }
};

}  // namespace

struct Device::State {
    std::shared_ptr<bool> alive;
    Ref<Texture> white;
    Ref<RenderTarget> target;
    bool hasAnisotropy = false;
    bool hasSamples = false;
    Pass pass;
    Traffic traffic;
    Traffic lastTraffic;
    // Pictures that aren't known to be complete.
    std::deque<GLsync> pictures;
};

Device::State& Device::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

GpuTexture::GpuTexture(std::shared_ptr<bool> device) : device(std::move(device)) {
    glGenTextures(1, &name);
}

GpuTexture::~GpuTexture() {
    if (!*device) return;
    glDeleteTextures(1, &name);
    if (frame) glDeleteFramebuffers(1, &frame);
    if (depth) glDeleteRenderbuffers(1, &depth);
}

bool Device::IsPresent() {
    return Get().alive != nullptr;
}

std::shared_ptr<const bool> Device::Life() {
    return Get().alive;
}

void Device::Start() {
    State& state = Get();
    state.alive = std::make_shared<bool>(true);
    state.white = Texture::Make(1, 1, false);
    GLint count = 0;
    glGetIntegerv(GL_SAMPLES, &count);
    state.hasSamples = count > 1;
    glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    for (GLint i = 0; i < count; ++i) {
        const auto* name = reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, GLuint(i)));
        if (name && std::string_view(name) == "GL_EXT_texture_filter_anisotropic") state.hasAnisotropy = true;
    }
}

void Device::End() {
    State& state = Get();
    if (!state.alive) return;
    state.white = nullptr;
    state.target = nullptr;
    state.pictures.clear();
    // Textures that outlive the context have nothing to free there.
    *state.alive = false;
    state.alive = nullptr;
}

GpuTexture& Device::Prepare(Texture& texture) {
    const std::shared_ptr<bool>& alive = Get().alive;
    if (!texture.gpu || texture.gpu->device != alive) texture.gpu = std::make_shared<GpuTexture>(alive);
    GpuTexture& gpu = *texture.gpu;
    glBindTexture(GL_TEXTURE_2D, gpu.name);
    if (std::exchange(gpu.version, texture.version) != texture.version) Upload(texture);
    if (std::exchange(gpu.settingsVersion, texture.settingsVersion) != texture.settingsVersion)
        UploadSettings(texture);
    return gpu;
}

void Device::Upload(Texture& texture) {
    if (const auto packed = PackedPicture::Open(texture.path))
        return UploadPacked(*packed, PackedPicture::ReadBlocks(texture.path));
    GpuTexture& gpu = *texture.gpu;
    const uint8_t* pixels = texture.Data().empty() ? nullptr : texture.Data().data();
    const bool sameSize = gpu.width == texture.width && gpu.height == texture.height;
    const int from = std::clamp(texture.changedFrom, 0, texture.height),
              to = std::min(texture.changedTo, texture.height);
    if (sameSize && pixels) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, texture.width, std::max(to - from, 0), GL_RGBA,
                        GL_UNSIGNED_BYTE, pixels + size_t(from) * texture.width * 4);
    } else if (!sameSize) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.width, texture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     pixels);
        gpu.width = texture.width;
        gpu.height = texture.height;
    }
    texture.changedFrom = texture.changedTo = 0;
    if (texture.mipMaps) {
        pixels ? UploadMipMaps(pixels, texture.width, texture.height) : glGenerateMipmap(GL_TEXTURE_2D);
    }
    texture.Release();
}

void Device::UploadSettings(const Texture& texture) {
    const GLint far = texture.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, far);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, texture.mipMaps ? GL_LINEAR_MIPMAP_LINEAR : far);
    const GLint beyond = texture.repeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, beyond);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, beyond);
    if (Get().hasAnisotropy) glTexParameterf(GL_TEXTURE_2D, maxAnisotropy, float(texture.anisotropy));
}

void Device::Bind(const Ref<Texture>& texture, int unit, int mipLimit) {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    Texture* shown = texture.OrNull();
    if (!shown || shown->width == 0) shown = Get().white.Get();
    GpuTexture& gpu = Prepare(*shown);
    State& state = Get();
    state.pass.isUsed = true;
    if (gpu.frame) state.traffic.fetched += int64_t(shown->width) * shown->height * 4;
    if (!shown->mipMaps || gpu.mipLimit == mipLimit) return;
    gpu.mipLimit = mipLimit;
    glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MIN_LOD, float(mipLimit));
}

Task<> Device::ReadAhead(Ref<Texture> texture) {
    const auto isNeeded = [](const Ref<Texture>& picture) {
        const bool isHere = picture && picture->gpu && picture->gpu->version == picture->version;
        return picture && !isHere && !picture->path.empty() && picture->pixels.empty();
    };
    if (!IsPresent() || !isNeeded(texture) || PackedPicture::Open(texture->path)) co_return;
    // Shared, since it is large.
    using Picture = std::shared_ptr<std::optional<UnpackedPicture>>;
    const Picture shared = co_await Task<Picture>::Run([path = texture->path] {
        const std::string bytes = Files::Read(path).value_or("");
        return std::make_shared<std::optional<UnpackedPicture>>(UnpackedPicture::Read(
            {reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, Texture::LongestSide));
    });
    std::optional<UnpackedPicture>& read = *shared;
    // The texture may have been drawn meanwhile.
    if (read && isNeeded(texture) && read->width == texture->width && read->height == texture->height)
        texture->pixels = std::move(read->pixels);
}

void Device::Forget(Texture& texture) {
    texture.gpu = nullptr;
}

void Device::DrawTo(const Ref<RenderTarget>& target) {
    Get().target = target;
    if (!target) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        BeginPass(0, Screen::Width(), Screen::Height(), 4, 4);
        return;
    }
    glActiveTexture(GL_TEXTURE0);
    GpuTexture& gpu = Prepare(*target);
    if (!gpu.frame) {
        glGenFramebuffers(1, &gpu.frame);
        glBindFramebuffer(GL_FRAMEBUFFER, gpu.frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, gpu.name, 0);
        if (target->HasDepth()) {
            glGenRenderbuffers(1, &gpu.depth);
            glBindRenderbuffer(GL_RENDERBUFFER, gpu.depth);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, target->Width(), target->Height());
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, gpu.depth);
        }
    } else {
        glBindFramebuffer(GL_FRAMEBUFFER, gpu.frame);
    }
    BeginPass(gpu.frame, target->Width(), target->Height(), 4, target->HasDepth() ? 4 : 0);
}

const Ref<RenderTarget>& Device::Target() {
    return Get().target;
}

void Device::DrawTo(uint32_t depthFrame, int side) {
    glBindFramebuffer(GL_FRAMEBUFFER, depthFrame);
    BeginPass(depthFrame, side, side, 0, 2);
}

void Device::BeginPass(uint32_t frame, int width, int height, int colourBytes, int depthBytes) {
    glViewport(0, 0, width, height);
    State& state = Get();
    if (state.pass.frame == frame && state.pass.pixels > 0) return;
    state.pass.AddTo(state.traffic);
    state.pass = {frame, int64_t(width) * height, colourBytes, depthBytes};
}

void Device::Clear(bool withColours) {
    glClear(withColours ? GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT : GL_DEPTH_BUFFER_BIT);
    Pass& pass = Get().pass;
    if (!pass.isUsed) {
        pass.fetchesDepth = false;
        pass.fetchesColours = !withColours;
    }
    pass.isUsed = true;
}

void Device::Overwrite() {
    const GLenum colours = GL_COLOR_ATTACHMENT0;
    glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &colours);
    Get().pass.fetchesColours = false;
}

void Device::EndFrame() {
    State& state = Get();
    state.pass.AddTo(state.traffic);
    state.pass = {};
    state.lastTraffic = std::exchange(state.traffic, {});
}

void Device::AwaitPictures(int most) {
    constexpr GLuint64 longest = 100'000'000;  // nanoseconds
    std::deque<GLsync>& pictures = Get().pictures;
    pictures.push_back(glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    for (; int(pictures.size()) > most; pictures.pop_front()) {
        glClientWaitSync(pictures.front(), GL_SYNC_FLUSH_COMMANDS_BIT, longest);
        glDeleteSync(pictures.front());
    }
}

Traffic Traffic::LastFrame() {
    return Device::Get().lastTraffic;
}

void Device::ForgetDepth() {
    const GLenum depth = Get().target ? GL_DEPTH_ATTACHMENT : GL_DEPTH;
    glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &depth);
    Get().pass.keepsDepth = false;
}

bool Device::HasSamples() {
    return Get().hasSamples;
}

}  // namespace game
