#include "hud/crosshair.h"

#include "core/log/tagged_logger.h"

namespace game {

REGISTER_CLASS(Crosshair);

void Crosshair::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_topAccuracyPanel));
    visit(FIELD(_bottomAccuracyPanel));
    visit(FIELD(_rightAccuracyPanel));
    visit(FIELD(_leftAccuracyPanel));
    visit(FIELD(_centerPoint));
}

std::array<Ref<Image>, 4> Crosshair::Lines() const {
    return {_topAccuracyPanel, _bottomAccuracyPanel, _rightAccuracyPanel, _leftAccuracyPanel};
}

void Crosshair::LayOutLine(Image& line) const {
    line.GetObject().SetActive(settings.LineEnabled);
    line.GetObject().SetLocalPosition({});
    RectPlacement& place = line.Placement();
    place.SetSize({settings.LineThickness, settings.LineLength});
    // The pivot stays in the middle, and the line begins that far from it.
    place.SetPivot({0.5f, settings.LineLength > 0 ? -settings.LineOffset / settings.LineLength : 0});
    line.GetObject().SetLocalPosition({});
}

void Crosshair::SetSettings(const CrosshairSettings& value) {
    settings = value;
    for (const Ref<Image>& line : Lines()) LayOutLine(*line);
    _centerPoint->GetObject().SetActive(settings.IsPointEnabled());
    _centerPoint->GetObject().SetLocalPosition({});
    _centerPoint->Placement().SetSize({settings.PointSize, settings.PointSize});

    Colour colour;
    if (!Colour::TryParse(settings.HexCode, colour))
        return LoggerOf<Crosshair>().Error("Can't parse " + settings.HexCode);
    for (const Ref<Image>& line : Lines()) line->SetColour(colour);
    _centerPoint->SetColour(colour);
}

void Crosshair::SetSpread(float spread) {
    for (const Ref<Image>& line : Lines()) line->GetObject().SetLocalPosition({0, spread, 0});
}

}  // namespace game
