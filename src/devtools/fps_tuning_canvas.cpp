#include "devtools/fps_tuning_canvas.h"

#include "devtools/weapon_animation_tool.h"
#include "engine/widgets/button.h"
#include "engine/widgets/slider.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(FpsTuningCanvas);

void FpsTuningCanvas::OnCreate() {
    _nextButton->Clicked.Add(this, &FpsTuningCanvas::ShowNextClip);
}

void FpsTuningCanvas::SetTool(const Ref<WeaponAnimationTool>& value) {
    tool = value;
    nextClip = 0;
    ShowNextClip();
}

void FpsTuningCanvas::ShowNextClip() {
    const std::vector<WeaponAnimationClip>& clips = tool->WeaponAnimationParameters->animationClipList;
    if (clips.empty()) return;
    tool->currentAnimationClip = clips[nextClip++ % clips.size()];
    _clipText->SetText(tool->currentAnimationClip.targetAnimationStateName);
}

void FpsTuningCanvas::OnFrame() {
    if (!tool) return;
    tool->currentPlayback = _playbackSlider->Value();
    tool->Play();
}

void FpsTuningCanvas::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_clipText));
    visit(FIELD(_nextButton));
    visit(FIELD(_playbackSlider));
}

}  // namespace game
