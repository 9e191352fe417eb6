#include "settings/fps_counter.h"

#include <numeric>

#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "settings/game_settings_manager.h"

namespace game {

REGISTER_CLASS(FpsCounter);

void FpsCounter::OnCreate() {
    GameSettingsManager::Instance()->SettingsChanged.Add(this, &FpsCounter::ApplySettings);
    ApplySettings(GameSettingsManager::Instance()->Settings());
}

void FpsCounter::ApplySettings(const std::shared_ptr<GameSettings>& settings) {
    GetObject().SetActive(settings->IsFpsCounterEnabled);
    _text->GetObject().SetActive(IsEnabled());
}

void FpsCounter::OnFrame() {
    // The first frame may have taken no time.
    if (Time::UnscaledDelta() <= 0) return;
    // A delta such as 1/60 isn't exact: its rate may lie a trace below the whole number.
    samples[next] = ToInt(1 / Time::UnscaledDelta() + 0.01f);
    next = (next + 1) % samples.size();
    const int64_t average =
        std::accumulate(samples.begin(), samples.end(), int64_t(0)) / int64_t(samples.size());
    _text->SetText(std::to_string(average));
    _text->SetColour(average > 44 ? _greenColor : average > 24 ? _yellowColor : _redColor);
}

void FpsCounter::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_text));
    visit(FIELD(_greenColor));
    visit(FIELD(_yellowColor));
    visit(FIELD(_redColor));
}

}  // namespace game
