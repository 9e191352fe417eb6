#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "player/sound/ambient_type.h"

namespace game {

// The asset "Settings/AmbientSoundParameters": what is heard in which kind of place.
class AmbientSoundParameters : public Asset {
public:
    class Parameter {
    public:
        game::AmbientType AmbientType() const { return _ambientType; }
        // The path of an event.
        const std::string& SoundEvent() const { return _soundEvent; }
        // Whether the sound has an ending of its own, which its parameter "exit" begins. Otherwise it is cut
        // off.
        bool ExitByParameter() const { return _exitByParameter; }

        void VisitFields(FieldVisitor& visit);

    private:
        game::AmbientType _ambientType{};
        std::string _soundEvent;
        bool _exitByParameter = false;
    };

    // The first entry of that type; none when there is no such entry.
    const Parameter* GetSoundEvent(AmbientType type) const;

    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Parameter> _parameters;
};

}  // namespace game
