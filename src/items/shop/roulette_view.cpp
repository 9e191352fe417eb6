#include "items/shop/roulette_view.h"

#include <numeric>

#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(RouletteView);

void RouletteView::OnCreate() {
    defaultImageColor = _itemPrefab->GetImage()->GetColour();
    defaultColor = _itemPrefab->GetColor();
    _itemPrefab->SetName("");
    cells[0] = _itemPrefab;
    const Ref<Object> strip(&_layoutTransform->GetObject());
    for (int i = 1; i < CellCount; ++i)
        cells[i] = _itemPrefab->GetObject().Clone(strip)->Find<InventoryItemView>();
    SetX(0);
}

void RouletteView::PlayIdle(Items newItems) {
    if (newItems.empty()) throw IndexOutOfRangeException("A roulette needs items");
    items = std::move(newItems);
    cycleTime = Random::Range(_cycleMinTime, _cycleMaxTime);
    distance = (std::abs(_startX) + std::abs(_endX)) * float(items.size() - 1);
    isIdle = true;
    isPlaying = true;
    // The cells come in from the right.
    firstIndex = 1 - CellCount;
    RefreshCells();
}

Routine RouletteView::PlayResult(Items next, ItemDefinitionRef result) {
    if (next.size() < MinimumItems) throw IndexOutOfRangeException("A roulette's result needs more items");
    if (!result) throw ArgumentNullException("result");
    items = BuildResultStrip(next);
    items[items.size() - MinimumItems] = std::move(result);
    firstIndex = 1 - CellCount;
    isIdle = false;
    if (GetX() <= _borderEndX) SetX(_borderEndX);
    travelled = 0;
    elapsed = 0;
    RefreshCells();
    while (isPlaying) co_yield nullptr;
}

RouletteView::Items RouletteView::BuildResultStrip(const Items& next) const {
    Items strip;
    for (int i = 0; i < CellCount && !items.empty(); ++i) {
        if (firstIndex + i >= 0) strip.push_back(ItemOf(firstIndex + i));
    }
    strip.insert(strip.end(), next.begin(), next.end());
    strip.resize(next.size());
    return strip;
}

void RouletteView::Stop() {
    for (const Ref<InventoryItemView>& cell : cells) {
        cell->GetImage()->SetColour(defaultImageColor);
        cell->SetPreview(nullptr);
        cell->SetColor(defaultColor);
        cell->SetName("");
    }
    SetX(0);
    isPlaying = false;
}

void RouletteView::OnFrame() {
    if (isPlaying) Advance();
}

void RouletteView::Advance() {
    if (!isIdle && elapsed > cycleTime) {
        isPlaying = false;
        return;
    }
    float x = GetX() - GetStep();
    while (x < _endX) {
        SoundManager::Instance()->PlayCheek();
        if (++firstIndex == int(items.size())) firstIndex = 0;
        x += _startX - _endX;
        RefreshCells();
    }
    SetX(x);
}

float RouletteView::GetStep() {
    if (isIdle) return TravelledAfter(Time::Delta());
    elapsed += Time::Delta();
    const float now = std::min(TravelledAfter(std::min(elapsed, cycleTime)), distance);
    return now - std::exchange(travelled, now);
}

float RouletteView::TravelledAfter(float seconds) const {
    return distance - distance * _speedCurve(seconds / cycleTime);
}

void RouletteView::RefreshCells() {
    for (int i = 0; i < CellCount; ++i) {
        if (firstIndex + i < 0) continue;
        cells[i]->SetDefinition(*ItemOf(firstIndex + i));
        cells[i]->GetImage()->SetColour(Colour::White);
    }
}

void RouletteView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_layoutTransform));
    visit(FIELD(_itemPrefab));
    visit(FIELD(_speedCurve));
    visit(FIELD(_startX));
    visit(FIELD(_endX));
    visit(FIELD(_borderEndX));
    visit(FIELD(_cycleMinTime));
    visit(FIELD(_cycleMaxTime));
}

RouletteView::Items RouletteView::Draw(const Items& from, const std::vector<int32_t>& weights, int count) {
    const int64_t total = std::accumulate(weights.begin(), weights.end(), int64_t(0));
    Items strip;
    for (int i = 0; i < count; ++i) {
        const int drawn = Random::Range(0, int(std::clamp<int64_t>(total, 1, INT32_MAX)));
        int64_t sum = 0;
        for (size_t at = 0; at < from.size(); ++at) {
            sum += at < weights.size() ? weights[at] : 1;
            if (sum <= drawn) continue;
            strip.push_back(from[at]);
            break;
        }
    }
    // Weights that belong to nothing leave gaps.
    for (size_t i = 0; !strip.empty() && int(strip.size()) < count; ++i)
        strip.push_back(ItemDefinitionRef(strip[i]));
    return strip;
}

}  // namespace game
