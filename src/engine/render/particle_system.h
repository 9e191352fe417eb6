#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/maths/curve.h"
#include "engine/render/flat_pictures.h"
#include "engine/render/renderer.h"

namespace game {

// A particle system: many small pictures that fly from its object, as smoke, sparks or flashes. Systems on
// objects below it play along. The object's scale enlarges new particles and their speed. While it is at rest
// it is disabled, and costs nothing.
class ParticleSystem : public Renderer {
public:
    // Play, Stop and Clear also reach the systems on objects below.
    void Play();
    // Ends the emission; what is in the air lives on.
    void Stop();
    // Takes away all particles as well.
    void Clear();
    // Finds the wall between two places; if there is none, the nearest one around the second place.
    using WallFinder = std::function<std::optional<FlatPictures::Plane>(Vector3 from, Vector3 to)>;
    // Has soft particles stop at walls and fade before them, also those of the systems below.
    void SetWalls(const WallFinder& finder);
    // Whether it emits or still has particles. Tells of this system alone.
    bool IsPlaying() const { return isEmitting || !particles.empty(); }

    Box Bounds() const override;
    void AddPictures(const Camera& camera, FlatPictures& pictures) const override;
    void OnCreate() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // A value for each new particle, anywhere between two.
    struct Range {
        float from = 1;
        float to = 1;
        void VisitFields(FieldVisitor& visit);
    };
    struct Particle {
        Vector3 place;
        Vector3 velocity;
        float age = 0;
        float life = 1;
        float size = 1;
        float turn = 0;
        float spin = 0;
        int picture = 0;
        FlatPictures::Plane wall;
    };
    void Emit(int count);
    void FindWall(Particle& particle) const;

    bool _playsAtStart = true;
    bool _loops = false;
    // Seconds of emission.
    float _duration = 1;
    // Particles at once when it starts, and in each second while it emits.
    int _burst = 0;
    float _rate = 10;
    int _maximum = 100;
    Range _life;
    Range _speed;
    Range _size;
    // Degrees: the angle at the start, and the turning in each second.
    Range _turn{0, 360};
    Range _spin{0, 0};
    // Degrees around the forward axis within which they fly, and the radius in which they start.
    float _spread = 25;
    // Share of that opening, from its middle on, into which none fly: almost 1 makes a ring.
    float _hollow = 0;
    float _radius = 0;
    float _gravity = 0;
    // Share of the speed that is lost each second.
    float _drag = 0;
    // Size and colour over a particle's life.
    Curve _growth;
    Gradient _colours;
    // How far each is drawn out along its flight, in seconds of it.
    float _stretch = 0;
    // They turn as the object does, in place of facing the eye, and are seen from behind it: shadows on the
    // ground, when it looks down.
    bool _lies = false;
    // Particles move along with the object.
    bool _isLocal = false;
    // The texture has so many pictures in each row and column, numbered from the top left. Each particle
    // shows one of so many, from the first on.
    int _columns = 1;
    int _picture = 0;
    int _variants = 1;
    // See FlatPictures::Look. The surface is where the object stands, and faces along its forward axis.
    float _glow = 0;
    bool _relief = false;
    float _softness = 0;
    float _depth = 0;

    WallFinder findWall;
    std::vector<Particle> particles;
    bool isEmitting = false;
    float time = 0;
    float due = 0;
    uint32_t random = 1;
};

}  // namespace game
