#pragma once

#include "engine/widgets/canvas.h"
#include "items/shop/roulette_view.h"

namespace game {

// What lies around a roulette: all else fades while it runs, and what was won appears in the light of its
// rarity.
class RouletteStage : public View {
public:
    // Shows what was won for as long as it takes to see what it is; rare things stay longer.
    Routine ShowResult(ItemDefinitionRef result);
    bool IsShowingResult() const { return isShowingResult; }
    // Brings everything back to how it was before the first spin.
    void Reset();

    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void SetOthersAlpha(float alpha);
    // Shows one moment of the appearance: 0 when it begins, 1 when all stands still.
    void ShowMoment(float time);

    Ref<RouletteView> _rouletteView;
    Ref<CanvasGroup> _rouletteGroup;
    Ref<CanvasGroup> _othersGroup;
    // The group that leaves the screen; of no use meanwhile.
    Ref<CanvasGroup> _closeGroup;

    Ref<CanvasGroup> _resultGroup;
    Ref<RectPlacement> _resultCard;
    Ref<RawImage> _resultImage;
    Ref<Text> _resultNameText;
    // The lights in the colour of its rarity, each with an alpha of its own.
    std::vector<Ref<Graphic>> _lights;
    // Rays that turn all the time, each other one the other way.
    std::vector<Ref<RectPlacement>> _rays;
    // A flash that covers everything for a moment.
    Ref<Graphic> _flash;

    bool isShowingResult = false;
    bool wasPlaying = false;
};

}  // namespace game
