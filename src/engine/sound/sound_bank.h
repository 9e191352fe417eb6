#pragma once

#include <algorithm>

#include "engine/assets/asset.h"
#include "engine/maths/curve.h"
#include "engine/sound/sound_clip.h"

namespace game {

struct SoundParameter {
    std::string _name;
    // The value until it is set.
    float _value = 0;

    void VisitFields(FieldVisitor& visit);
};

// A condition that holds while the parameter lies within the range, both ends included.
struct SoundCondition {
    std::string _parameter;
    float _from = -1e9f;
    float _to = 1e9f;
    int parameter = -1;

    void VisitFields(FieldVisitor& visit);
};

// A factor that follows a parameter.
struct SoundControl {
    std::string _parameter;
    Curve _curve;
    int parameter = -1;

    void VisitFields(FieldVisitor& visit);
};

// One strand of an event: a clip that plays once, or round and round, while its conditions hold. What plays
// once is played to its end, and again when the conditions come to hold again.
struct SoundLayer {
    // The clips, of which one plays, chosen at random.
    std::vector<Ref<SoundClip>> _clips;
    bool _loop = false;
    float _volume = 1;
    float _pitch = 1;
    // The pitch varies by up to this share, up and down.
    float _spread = 0;
    // Seconds.
    float _delay = 0;
    // Seconds in which a loop fades out. It fades in within 50 ms.
    float _fade = 0.05f;
    std::vector<SoundCondition> _when;
    std::vector<SoundControl> _volumes;
    std::vector<SoundControl> _pitches;
    // A factor by the metres to the ears, beside the event's own fading: what is far away sounds different.
    Curve _distance;

    void VisitFields(FieldVisitor& visit);
};

// What an event plays. It has ended when none of its layers sounds any more.
struct SoundEventData {
    std::string _path;
    // The order is part of the data: code keeps their indices, also from one event to its twin.
    std::vector<SoundParameter> _parameters;
    std::vector<SoundLayer> _layers;
    float _volume = 1;
    // Metres: as loud as can be up to the near one, silent from the far one on.
    float _near = 1.5f;
    float _far = 40;
    // The volume group that it belongs to, beside the master bus.
    std::string _group;
    // Reverb: whether it happens where the ears are, whose surroundings give it back. Not for signals or
    // music.
    bool _echoes = false;
    // Ducking: seconds for which others make way for it, while it is near: one's own shots, and blasts.
    float _leads = 0;
    // How much of this sound is lost while another one leads, 0 to 1, by the metres to the ears.
    Curve _yields;

    void VisitFields(FieldVisitor& visit);
    int Find(std::string_view parameter) const;
    // Whether it goes on until it is told to end.
    bool Lasts() const { return std::ranges::any_of(_layers, &SoundLayer::_loop); }
};

// A sound bank: a file of events.
class SoundBank : public Asset {
public:
    std::vector<std::shared_ptr<SoundEventData>> _events;

    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;
};

}  // namespace game
