#pragma once

#include "engine/objects/component.h"

namespace game {

class Cloth;

// The wind on a flag. In the level it blows steadily, with gusts; on a back the cloth only follows its
// carrier. Winds are accelerations in the flag's own axes, in metres per second squared.
class FlagWaver : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void StartGust();

    Vector3 _constantWind;
    // The strongest gust: it blows to either side, but only up and along.
    Vector3 _randomWind;
    // Seconds from one gust to the next.
    float _randomIntervalMin = 0;
    float _randomIntervalMax = 0;

    float currentInterval = 0;
    float lastChangeTime = 0;
    Vector3 randomWindSample;
    Ref<Cloth> cloth;
};

}  // namespace game
