#pragma once

#include <cstdint>

#include "engine/base/task.h"
#include "engine/objects/fields.h"

namespace game {

// A sticker that is being given up for its place on a skin. When the answer is lost, nobody here knows
// whether it has been: the player's next session does, in this run of the game or a later one.
struct PendingSticker {
    // The numbers of the player's items.
    int32_t Skin = 0;
    int32_t Sticker = 0;
    int32_t Slot = 0;
    // What the slot shows with the sticker and without it: kinds of stickers, 0 for none.
    int32_t With = 0;
    int32_t Without = 0;

    void VisitFields(FieldVisitor& visit);

    // Keep the sticker on this device, which has room for one of each player, or forget it: that of the
    // player who is signed in.
    void Keep() const;
    static void Forget();
    // Puts the sticker on the skin when it is gone, and takes it off when it is still there. Without an
    // answer only the next session knows.
    static Task<> FinishKept();
};

}  // namespace game
