/*
 * Works out which medal the player can get next, lets them look through the ladder and shows the
 * panel that fits the selected one. OnOpen derives nextMedalId from the player's badges and then
 * selects a medal; a click on a view enters at SelectMedal too, and both end in Refresh. Refresh
 * reads the owned medals anew each time, but nextMedalId keeps its value until the next OnOpen.
 */
#include "items/medals_controller.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "engine/base/error.h"
#include "engine/text/format_text.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"

namespace game {

REGISTER_CLASS(MedalsController);

static constexpr InventoryItemId Bronze = InventoryItemId::MedalAssistanceBronze;
static constexpr InventoryItemId Brilliant = InventoryItemId::MedalAssistanceBrilliant;

// Relies on the five medals having consecutive ids in ladder order: Beside(Bronze, 2) is gold. It
// checks no range, so callers must stay on the ladder.
static InventoryItemId Beside(InventoryItemId medal, int steps) {
    return InventoryItemId(int32_t(medal) + steps);
}

void MedalsController::OnCreate() {
    for (const Ref<MedalItemView>& view :
         {_bronzeView, _silverView, _goldView, _platinumView, _brilliantView}) {
        // The view sends its own _id, which therefore has to match its place in this list, because
        // Refresh pairs views with medals by position.
        view->ClickHandler = {this, &MedalsController::SelectMedal};
    }
}

InventoryItemId MedalsController::GetExistsAssistanceBadgeId() {
    OrvexInventoryItems badges = InventoryManager::Instance()->GetBadgeInventoryItems();
    // Without this, a badge of another collection with a higher skin value could be taken for the
    // highest medal.
    std::erase_if(badges, [](const auto& badge) {
        return InventoryExtension::GetCollection(*badge->Definition) != CollectionId::Assistance;
    });
    // For an empty range max_element returns end(), which is turned into None below.
    const auto highest = std::ranges::max_element(
        badges, {}, [](const auto& badge) { return InventoryExtension::GetSkinValue(*badge->Definition); });
    return highest == badges.end() ? InventoryItemId::None : InventoryItemId((*highest)->Definition->Id);
}

std::string MedalsController::GetMedalName(InventoryItemId id) {
    static constexpr Term names[] = {Term("Items/MedalBronze"), Term("Items/MedalSilver"),
                                     Term("Items/MedalGold"), Term("Items/MedalPlatinum"),
                                     Term("Items/MedalBrilliant")};
    // Has to come before the lookup, since the distance from Bronze is used as an index from 0 to
    // 4.
    if (id < Bronze || id > Brilliant) throw ArgumentOutOfRangeException("id", ToText(id));
    return names[int32_t(id) - int32_t(Bronze)]();
}

void MedalsController::OnOpen() {
    const InventoryItemId highest = GetExistsAssistanceBadgeId();
    // With no medal the next is bronze, with gold it is platinum, and with brilliant there is
    // none. Brilliant is singled out because one step further would leave the ladder.
    nextMedalId = highest == InventoryItemId::None ? Bronze
                  : highest == Brilliant           ? InventoryItemId::None
                                                   : Beside(highest, 1);
    SelectMedal(nextMedalId == InventoryItemId::None ? Brilliant : nextMedalId);
}

void MedalsController::SelectMedal(InventoryItemId id) {
    selectedMedalId = id;
    Refresh();
}

void MedalsController::Refresh() {
    const InventoryManager& inventory = *InventoryManager::Instance();
    const struct {
        const Ref<MedalItemView>& view;
        const Ref<Object>& model;
    } medals[] = {{_bronzeView, _bronzeModel},
                  {_silverView, _silverModel},
                  {_goldView, _goldModel},
                  {_platinumView, _platinumModel},
                  {_brilliantView, _brilliantModel}};
    // How many of them they have, from the lowest up: each one includes all below it.
    int owned = int(std::size(medals));
    while (owned > 0 && !inventory.HasInventoryItem(Beside(Bronze, owned - 1))) --owned;
    // With silver as the highest, owned is 2: bronze and silver are bought, gold at i == 2 is
    // unlocked, and platinum and brilliant show the lock.
    for (int i = 0; i < int(std::size(medals)); ++i) {
        const bool selected = selectedMedalId == Beside(Bronze, i);
        medals[i].view->SetState(i < owned, i <= owned, selected);
        medals[i].model->SetActive(selected);
    }

    _buyPanel->SetActive(selectedMedalId == nextMedalId);
    const bool hasAll = nextMedalId == InventoryItemId::None;
    // None is no place on the ladder, so hasAll is ruled out before the ids are compared by order.
    const bool unavailable = !hasAll && nextMedalId < selectedMedalId;
    _unavailableText->GetObject().SetActive(unavailable);
    if (unavailable) {
        // Names the medal just below the selected one, not the next to be had: if gold is next and
        // brilliant is selected, the text names platinum. The selected medal is above nextMedalId
        // here, so there is one below it.
        _unavailableText->SetText(
            FormatText(LocalizedTexts::Medals::Unavailable(), GetMedalName(Beside(selectedMedalId, -1))));
    }
    _boughtPanel->SetActive(hasAll || selectedMedalId < nextMedalId);
}

void MedalsController::VisitFields(FieldVisitor& visit) {
    PopupTabController::VisitFields(visit);
    visit(FIELD(_bronzeView));
    visit(FIELD(_silverView));
    visit(FIELD(_goldView));
    visit(FIELD(_platinumView));
    visit(FIELD(_brilliantView));
    visit(FIELD(_bronzeModel));
    visit(FIELD(_silverModel));
    visit(FIELD(_goldModel));
    visit(FIELD(_platinumModel));
    visit(FIELD(_brilliantModel));
    visit(FIELD(_buyPanel));
    visit(FIELD(_unavailableText));
    visit(FIELD(_boughtPanel));
}

}  // namespace game
