#include "match/hint_controller.h"

#include "core/pools/random_pick.h"
#include "core/texts/localized_texts.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(HintController);

HintController::HintController()
    : hints{LocalizedTexts::Hints::HintCasesDropQuality(), LocalizedTexts::Hints::HintCasesRareSkins(),
            LocalizedTexts::Hints::HintControlsCustomization(),
            LocalizedTexts::Hints::HintStatisticsCollect(), LocalizedTexts::Hints::HintCraftSkins()} {}

void HintController::OnCreate() {
    _message->SetText(RandomPick::GetRandomElement(hints));
}

void HintController::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_message));
}

}  // namespace game
