#pragma once

#include <map>
#include <vector>

#include "core/singleton.h"
#include "engine/base/task.h"
#include "engine/graphics/texture.h"

namespace game {

// The pictures of items in lists. They are read on another thread, those wanted last first, so that a list
// scrolls smoothly however many of its items it has never shown. No more are kept than a few screens have.
class PreviewImages : public LazySingleton<PreviewImages> {
public:
    // Finds a picture by the number of a definition. False while it is being read: ask again in the next
    // frame. A picture that isn't there is found as a missing one. Exception when the client doesn't know the
    // definition.
    bool Find(int32_t definitionId, Ref<Texture>& picture);

private:
    struct Picture {
        std::string file;
        Ref<Texture> texture;
        bool isRead = false;
        int lastFrame = 0;
    };

    Task<> ReadWanted();
    void ForgetOldest();

    std::map<int32_t, Picture> pictures;
    // The definitions that were asked for, the newest at the end.
    std::vector<int32_t> wanted;
    bool isReading = false;
};

}  // namespace game
