#include "menu/event/event_panel.h"

#include <algorithm>

#include "backend/services/inventory/orvex_inventory_service.h"
#include "core/log/tagged_logger.h"
#include "modes/game_mode.h"
#include "profile/event_profile_manager.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(EventPanel);

static bool HasGoldPass() {
    return std::ranges::any_of(OrvexInventoryService::Instance()->GetInventoryItems(), [](const auto& item) {
        return item->Definition->Id == int(InventoryItemId::TwoYearsEventGoldPass);
    });
}

void EventPanel::OnCreate() {
    _openButton->Clicked.Add(this, &EventPanel::OpenDialog);
    _dialog->RampageHandler = [this] { PlayHandler(GameModeNames::Rampage); };
    _dialog->SniperDuelHandler = [this] { PlayHandler(GameModeNames::SniperDuel); };
    _dialog->CaptureTheFlagHandler = [this] { PlayHandler(GameModeNames::CaptureTheFlag); };
}

void EventPanel::Refresh() {
    try {
        if (!EventProfileManager::IsInitialized()) EventProfileManager::Init();
    } catch (const std::exception& failure) {
        LoggerOf<EventPanel>().Error(failure);
    }
    const EventProfileManager& event = *EventProfileManager::Instance();
    SetVisible(event.IsEventActive());
    _daysLeft->SetDaysLeft(event.GetDaysLeft());
}

void EventPanel::OpenDialog() {
    const EventProfileManager& event = *EventProfileManager::Instance();
    const int steps = int(event.GetFreePassItems().size());
    _dialog->Show();
    if (!freeItems) {
        freeItems.emplace(_freeItem, steps);
        goldItems.emplace(_goldItem, steps);
        _progress->Init(steps, event.GetPlayerScore());
    }
    ShowProgress();
}

void EventPanel::ShowProgress() {
    const EventProfileManager& event = *EventProfileManager::Instance();
    const int steps = int(event.GetFreePassItems().size());
    const bool hasGoldPass = HasGoldPass();
    _state->SetState(event.GetPlayerScore(), hasGoldPass);
    _progress->Refresh(steps, event.GetPlayerScore());
    freeItems->Reset();
    goldItems->Reset();
    for (int i = 0; i < steps; ++i) {
        const Ref<EventGiveItemView> free = freeItems->Get(), gold = goldItems->Get();
        free->SetItem(event.GetFreePassItems()[i], event.GetFreePassState(i), false);
        gold->SetItem(event.GetGoldPassItems().at(i), event.GetGoldPassState(i), !hasGoldPass);
        free->GetHandler = gold->GetHandler = [this](const EventGiveItem& item) { Take(item); };
    }
}

Task<> EventPanel::Take(EventGiveItem item) {
    const auto claim = BackendActionRunner::AsyncComplete(EventProfileManager::Instance()->OpenItem(item));
    co_await claim;
    if (!IsMissing()) ShowProgress();
}

void EventPanel::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_openButton));
    visit(FIELD(_daysLeft));
    visit(FIELD(_dialog));
    visit(FIELD(_state));
    visit(FIELD(_progress));
    visit(FIELD(_freeItem));
    visit(FIELD(_goldItem));
}

}  // namespace game
