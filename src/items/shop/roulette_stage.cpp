#include "items/shop/roulette_stage.h"

#include "engine/objects/loop.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(RouletteStage);

namespace {

constexpr float appearSeconds = 0.55f;
constexpr float fadeSeconds = 0.3f;
constexpr float degreesPerSecond = 14;

// Beyond 1 and back.
float Overshoot(float time) {
    const float left = 1 - time;
    return 1 - left * left * (2.7f * left - 1.7f);
}

}  // namespace

Routine RouletteStage::ShowResult(ItemDefinitionRef result) {
    InventoryManager& inventory = *InventoryManager::Instance();
    _resultImage->SetTexture(inventory.GetPreviewImage(*result));
    _resultNameText->SetText(inventory.GetDisplayNameWithTags(*result));
    const Colour colour = inventory.GetItemColor(*result);
    for (const Ref<Graphic>& light : _lights) light->SetColour(colour.WithAlpha(light->GetColour().a));
    _resultGroup->GetObject().SetActive(true);
    isShowingResult = true;
    SoundManager::Instance()->PlayCaseOpenResult();
    for (float time = 0; time < 1; time += Time::Delta() / appearSeconds) {
        ShowMoment(time);
        co_yield nullptr;
    }
    ShowMoment(1);
    co_yield Wait::Seconds(0.9f + 0.2f * float(InventoryExtension::GetSkinValue(*result)));
    isShowingResult = false;
}

void RouletteStage::ShowMoment(float time) {
    _resultGroup->SetAlpha(std::min(1.0f, time * 4));
    const float scale = 0.6f + 0.4f * Overshoot(time);
    _resultCard->GetObject().SetLocalScale({scale, scale, 1});
    _flash->SetColour(_flash->GetColour().WithAlpha(0.85f * (1 - time) * (1 - time)));
}

void RouletteStage::Reset() {
    isShowingResult = false;
    _resultGroup->GetObject().SetActive(false);
    _closeGroup->SetAlpha(1);
    SetOthersAlpha(1);
}

void RouletteStage::SetOthersAlpha(float alpha) {
    // What can't be seen costs nothing.
    _othersGroup->GetObject().SetActive(alpha > 0);
    _othersGroup->SetAlpha(alpha);
    _othersGroup->SetBlocksPointer(alpha == 1);
    _rouletteGroup->SetAlpha(1 - alpha);
}

void RouletteStage::OnFrame() {
    const float step = Time::Delta() / fadeSeconds;
    const auto fade = [step](float alpha, bool isSeen) {
        return std::clamp(alpha + (isSeen ? step : -step), 0.0f, 1.0f);
    };
    const bool isResultSeen = _resultGroup->GetObject().IsActiveSelf();
    // In the frame in which it stops the result is yet to come.
    const bool isPlaying = _rouletteView->IsPlaying();
    const bool hasJustPlayed = std::exchange(wasPlaying, isPlaying) || isPlaying;
    SetOthersAlpha(fade(_othersGroup->Alpha(), !hasJustPlayed && !isResultSeen));
    _closeGroup->SetAlpha(fade(_closeGroup->Alpha(), !hasJustPlayed && !isShowingResult));
    if (!isResultSeen) return;
    float turn = degreesPerSecond * Time::Delta();
    for (const Ref<RectPlacement>& rays : _rays) {
        rays->GetObject().SetLocalRotation(rays->GetObject().LocalRotation() *
                                           Quaternion::Euler({0, 0, turn}));
        turn = -turn;
    }
}

void RouletteStage::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_rouletteView));
    visit(FIELD(_rouletteGroup));
    visit(FIELD(_othersGroup));
    visit(FIELD(_closeGroup));
    visit(FIELD(_resultGroup));
    visit(FIELD(_resultCard));
    visit(FIELD(_resultImage));
    visit(FIELD(_resultNameText));
    visit(FIELD(_lights));
    visit(FIELD(_rays));
    visit(FIELD(_flash));
}

}  // namespace game
