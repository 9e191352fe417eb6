#pragma once

#include <deque>
#include <memory>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "engine/sound/sound_device.h"

namespace game {

class SoundClip;

// Streams a clip to the device in small pieces, since it may be written to while it plays.
class ClipStream {
public:
    ClipStream(std::shared_ptr<SoundDevice> device, const Ref<SoundClip>& clip, int position);
    ~ClipStream();
    ClipStream(const ClipStream&) = delete;

    // Keeps the device fed. False when all has been played.
    bool Update(bool loop);
    // The sample that is heard now.
    int Position() const;
    // Where the clip is heard from; null for the same everywhere.
    void SetPlace(const Vector3* place, float volume);

private:
    struct Piece {
        int start;
        std::shared_ptr<SoundBuffer> buffer;
    };

    std::shared_ptr<SoundDevice> device;
    Ref<SoundClip> clip;
    unsigned source = 0;
    // Pieces that were given to the device and not yet taken back, in order.
    std::deque<Piece> pieces;
    int next;
};

}  // namespace game
