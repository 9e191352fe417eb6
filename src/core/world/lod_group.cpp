#include "core/world/lod_group.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "engine/base/error.h"
#include "engine/render/quality.h"

namespace game {

int LodGroup::LodCount() const {
    return _currentLayer < int(_layers.size()) ? int(_layers[_currentLayer]._lods.size()) : 0;
}

void LodGroup::CheckConfigured() const {
    if (!IsConfigured()) throw Exception("LodGroup " + GetObject().Name() + " not configured");
}

int LodGroup::LayerCount() const {
    CheckConfigured();
    return int(_layers.size());
}

void LodGroup::CalculateLod(float distance) {
    const int count = LodCount();
    for (int level = std::min(Quality::MaximumLod(), count - 1); level >= 0 && level < count; ++level) {
        if (distance < _layers[_currentLayer]._lods[level]._width * InvisibleDistance) return SetLod(level);
    }
}

void LodGroup::SetLod(int level) {
    level = std::min(level, LodCount() - 1);
    if (level < 0) return;
    ApplyLod(level);
    SetCurrentLevel(level);
}

void LodGroup::SetLayer(int layer) {
    const int count = LayerCount();
    if (layer < 0 || layer >= count) {
        LoggerOf<LodGroup>().Error(
            "Can't change layer to " + std::to_string(layer) + ", exists only " + std::to_string(count),
            *this);
        return;
    }
    _currentLayer = layer;
    SetLod(_currentLevel);
}

void LodGroup::RefreshLod() {
    if (_currentLevel < Quality::MaximumLod()) SetLod(Quality::MaximumLod());
}

void LodGroup::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_currentLayer));
    visit(FIELD(_currentLevel));
    visit(FIELD(_layers));
}

void LodGroup::OnValidate() {
    for (LodLayer& layer : _layers) {
        float widest = 0;
        for (Lod& lod : layer._lods) lod._width = widest = std::max(lod._width, widest);
    }
}

}  // namespace game
