/*
 * Keeps one JSON record for each player in the local store, and settles the skin's slot by it
 * later. Keep writes it before the exchange, Forget drops it after a certain failure, and
 * FinishKept compares it with the inventory, corrects the slot and deletes it.
 */
#include "items/inspect/pending_sticker.h"

#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/log/tagged_logger.h"
#include "engine/assets/json_record.h"
#include "engine/assets/local_store.h"
#include "inventory/inventory_extension.h"

namespace game {

static std::string KeyOfPlayer() {
    return "sticker " + OrvexPlayerService::Instance()->Player.Get()->Id;
}

void PendingSticker::VisitFields(FieldVisitor& visit) {
    visit(FIELD(Skin));
    visit(FIELD(Sticker));
    visit(FIELD(Slot));
    visit(FIELD(With));
    visit(FIELD(Without));
}

// Replaces an earlier record of the same player. The flush writes it out before the exchange
// begins.
void PendingSticker::Keep() const {
    LocalStore::SetText(KeyOfPlayer(), ToJson(*this));
    LocalStore::Flush();
}

static void DeleteKept(const std::string& key) {
    LocalStore::Delete(key);
    LocalStore::Flush();
}

void PendingSticker::Forget() {
    DeleteKept(KeyOfPlayer());
}

Task<> PendingSticker::FinishKept() {
    // Both are taken before the wait, since another player may be signed in after it.
    const std::string key = KeyOfPlayer(), text = LocalStore::GetText(key);
    if (text.empty()) co_return;
    try {
        const auto kept = FromJson<PendingSticker>(text);
        const Ref<OrvexInventoryService> service = OrvexInventoryService::Instance();
        // Without the skin there is nothing to settle, and the record is just deleted.
        if (service->IsInventoryItemExists(kept.Skin)) {
            const bool isGone = !service->IsInventoryItemExists(kept.Sticker);
            // With 7 and Without 0, a sticker that is gone turns a slot of 0 into 7, and one that
            // is still there turns 7 into 0.
            const int32_t wrong = isGone ? kept.Without : kept.With,
                          right = isGone ? kept.With : kept.Without;
            // Otherwise the slot has been changed since.
            if (InventoryExtension::GetSticker(*service->GetInventoryItem(kept.Skin)->ItemProperties,
                                               kept.Slot) == wrong) {
                service->SetInventoryItemProperty(kept.Skin, InventoryExtension::StickerProperty(kept.Slot),
                                                  right);
            }
            // Runs even when the slot was right already, as StickSelectedSlot has set it
            // beforehand.
            const Task<> update = service->UpdateChangedProperties();
            co_await update;
        }
    } catch (const std::exception& failure) {
        // The next session tries again.
        LoggerOf<PendingSticker>().Error(failure);
        co_return;
    }
    // The player may have given up another sticker meanwhile.
    if (LocalStore::GetText(key) == text) DeleteKept(key);
}

}  // namespace game
