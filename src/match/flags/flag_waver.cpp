#include "match/flags/flag_waver.h"

#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "engine/physics/cloth.h"

namespace game {

REGISTER_CLASS(FlagWaver);

static constexpr Vector3 carriedWind{0, 3, 0};

void FlagWaver::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_constantWind));
    visit(FIELD(_randomWind));
    visit(FIELD(_randomIntervalMin));
    visit(FIELD(_randomIntervalMax));
}

void FlagWaver::OnStart() {
    cloth = GetObject().FindInChildren<Cloth>(true);
    StartGust();
}

void FlagWaver::StartGust() {
    lastChangeTime = Time::Now();
    currentInterval = Random::Range(_randomIntervalMin, _randomIntervalMax);
    randomWindSample = {Random::Range(-_randomWind.x, _randomWind.x), Random::Range(0.0f, _randomWind.y),
                        Random::Range(0.0f, _randomWind.z)};
}

void FlagWaver::OnFrame() {
    if (GetObject().Parent()) {
        cloth->SetRandomAcceleration(carriedWind);
        cloth->SetExternalAcceleration(carriedWind);
        return;
    }
    if (Time::Now() - lastChangeTime > currentInterval) StartGust();
    cloth->SetRandomAcceleration({});
    cloth->SetExternalAcceleration(GetObject().DirectionToWorld(_constantWind + randomWindSample));
}

}  // namespace game
