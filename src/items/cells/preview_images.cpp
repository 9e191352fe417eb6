/*
 * Keeps preview pictures by definition number and reads missing ones in small batches on another
 * thread. Find answers from the map, or queues the number and starts the reader if none runs;
 * ReadWanted drains the queue, stores each batch and then trims the map. The worker gets copies of
 * the paths and touches neither the map nor the queue.
 */
#include "items/cells/preview_images.h"

#include <algorithm>
#include <fstream>
#include <iterator>

#include "engine/assets/assets.h"
#include "engine/objects/loop.h"
#include "inventory/inventory_manager.h"
#include "inventory/skin_resource_paths.h"

namespace game {

// Read in one go: they have to be sent to the device within one frame.
static constexpr size_t batch = 5;
// The longest queue: pictures that wait any longer have left the screen.
static constexpr size_t longestQueue = 48;
static constexpr size_t keptPictures = 128;

static Ref<Texture> Read(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    const std::vector<char> bytes{std::istreambuf_iterator<char>(stream), {}};
    // An empty result is kept too: ReadWanted marks it as read, so a missing file isn't tried
    // again in each frame.
    const Ref<Texture> picture =
        Texture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    if (picture) picture->SetMipMaps(true);
    return picture;
}

bool PreviewImages::Find(int32_t definitionId, Ref<Texture>& picture) {
    auto found = pictures.find(definitionId);
    if (found == pictures.end()) {
        const Ref<InventoryItemDefinition> item =
            InventoryManager::Instance()->GetItemDefinition(definitionId);
        const std::string file = Assets::Folder() + "/" + SkinResourcePaths::GetPreviewPath(*item) + ".png";
        found = pictures.emplace(definitionId, Picture{file}).first;
    }
    Picture& known = found->second;
    known.lastFrame = Time::FrameCount();
    if (known.isRead) {
        picture = known.texture;
        return true;
    }
    // Asking again moves the number to the end, the place read first. When 49 wait, the first is
    // dropped; its entry stays in the map, so the next Find queues it again.
    std::erase(wanted, definitionId);
    wanted.push_back(definitionId);
    if (wanted.size() > longestQueue) wanted.erase(wanted.begin());
    if (!isReading) ReadWanted();
    return false;
}

Task<> PreviewImages::ReadWanted() {
    isReading = true;
    while (!wanted.empty()) {
        const size_t count = std::min(batch, wanted.size());
        // From 12 waiting, the last 5 are taken and 7 stay, in front of what Find adds during the
        // reading.
        const std::vector<int32_t> ids(wanted.end() - ptrdiff_t(count), wanted.end());
        wanted.resize(wanted.size() - count);
        std::vector<std::string> files;
        for (const int32_t id : ids) files.push_back(pictures.at(id).file);
        const auto reading = Task<std::vector<Ref<Texture>>>::Run([files] {
            std::vector<Ref<Texture>> textures;
            for (const std::string& file : files) textures.push_back(Read(file));
            return textures;
        });
        const std::vector<Ref<Texture>> textures = co_await reading;
        // This object may have ended during the wait; its members can't be touched then.
        if (IsMissing()) co_return;
        for (size_t i = 0; i < count; ++i) {
            Picture& read = pictures.at(ids[i]);
            read.texture = textures[i];
            read.isRead = true;
            // The picture was wanted again meanwhile.
            std::erase(wanted, ids[i]);
        }
        ForgetOldest();
    }
    isReading = false;
}

void PreviewImages::ForgetOldest() {
    while (pictures.size() > keptPictures) {
        // A copy of the key, since erasing destroys the element it came from.
        const int32_t oldest = std::ranges::min_element(pictures, {}, [](const auto& picture) {
                                   return picture.second.lastFrame;
                               })->first;
        std::erase(wanted, oldest);
        pictures.erase(oldest);
    }
}

}  // namespace game
