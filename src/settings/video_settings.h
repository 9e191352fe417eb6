#pragma once

#include "engine/objects/fields.h"

namespace game {

enum class QualityLevel { Disabled = -1, VeryLow = 0, Low = 1, Medium = 2, High = 3, VeryHigh = 4 };
ENUM_NAMES(QualityLevel, {"Disabled", QualityLevel::Disabled}, {"VeryLow", QualityLevel::VeryLow},
           {"Low", QualityLevel::Low}, {"Medium", QualityLevel::Medium}, {"High", QualityLevel::High},
           {"VeryHigh", QualityLevel::VeryHigh});

// Samples for smooth edges (multisampling).
enum class AntiAliasingLevel { Disabled = 0, X2 = 2, X4 = 4, X8 = 8 };
ENUM_NAMES(AntiAliasingLevel, {"Disabled", AntiAliasingLevel::Disabled}, {"X2", AntiAliasingLevel::X2},
           {"X4", AntiAliasingLevel::X4}, {"X8", AntiAliasingLevel::X8});

// Anisotropic filtering, for surfaces seen at a slant.
enum class AnisoLevel { Disabled = 0, X2 = 1, X4 = 2, X8 = 3, X16 = 4 };
ENUM_NAMES(AnisoLevel, {"Disabled", AnisoLevel::Disabled}, {"X2", AnisoLevel::X2}, {"X4", AnisoLevel::X4},
           {"X8", AnisoLevel::X8}, {"X16", AnisoLevel::X16});

// How the 3D world is drawn on this device. The fields' names and order are those of the stored text.
struct VideoSettings {
    QualityLevel ShaderDetail = QualityLevel::VeryLow;
    QualityLevel ModelDetail = QualityLevel::VeryLow;
    QualityLevel TextureDetail = QualityLevel::VeryLow;
    QualityLevel EffectDetail = QualityLevel::VeryLow;
    // Scales the picture of a match.
    QualityLevel ScreenResolution = QualityLevel::VeryLow;
    AntiAliasingLevel AntiAliasing = AntiAliasingLevel::Disabled;
    AnisoLevel AnisoLevelValue = AnisoLevel::Disabled;
    bool PostProcessEnabled = false;
    int TargetFps = 60;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(ShaderDetail));
        visit(FIELD(ModelDetail));
        visit(FIELD(TextureDetail));
        visit(FIELD(EffectDetail));
        visit(FIELD(ScreenResolution));
        visit(FIELD(AntiAliasing));
        visit(FIELD(AnisoLevelValue));
        visit(FIELD(PostProcessEnabled));
        visit(FIELD(TargetFps));
    }
};

}  // namespace game
