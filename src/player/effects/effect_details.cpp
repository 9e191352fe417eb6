#include "player/effects/effect_details.h"

#include "settings/video_settings_manager.h"

namespace game {

int EffectDetails::GetPoolSize(QualityLevel level) const {
    if (level >= QualityLevel::High) return _highDetailCount;
    switch (level) {
        case QualityLevel::Medium:
            return _mediumDetailCount;
        case QualityLevel::Low:
            return _lowDetailCount;
        case QualityLevel::VeryLow:
            return _veryLowDetailCount;
        default:
            return 0;
    }
}

int EffectDetails::GetPoolSize() const {
    return GetPoolSize(VideoSettingsManager::Instance()->EffectDetail());
}

void EffectDetails::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_highDetailCount));
    visit(FIELD(_mediumDetailCount));
    visit(FIELD(_lowDetailCount));
    visit(FIELD(_veryLowDetailCount));
}

}  // namespace game
