#pragma once

#include <exception>
#include <memory>
#include <string_view>

#include "room/room_options.h"

namespace game {

struct OrvexInventoryItemDefinition;
struct OrvexInventoryResult;

// Marks the points at which product events happen. Nothing is attached to them: they take anything, none
// included, and neither send nor store nor log.
struct AnalyticsEvents {
    using Definition = std::shared_ptr<const OrvexInventoryItemDefinition>;
    using Drop = std::shared_ptr<const OrvexInventoryResult>;

    // What an awaited operation of the room service or the back end threw; cancellation is no failure.
    static void ReportError(const std::exception_ptr& failure) {}
    // The name of the failure's class.
    static void ReportStartupError(std::string_view failure) {}
    static void ReportBackendError(std::string_view failure) {}

    static void ReportCaseOpened(const Definition& opened, const Definition& received) {}
    static void ReportGiftOpened(const Definition& opened, const Definition& received) {}
    static void ReportCraft(const Definition& crafted) {}

    static void ReportBonusDrop(const Drop& drop) {}
    static void ReportInGameDrop(const Drop& drop) {}
    static void ReportLevelUpDrop(const Drop& drop) {}
    static void ReportGoodGameDrop(const Drop& drop) {}

    static void ReportGameDisconnect(DisconnectCause cause) {}
};

}  // namespace game
