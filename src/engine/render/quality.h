#pragma once

namespace game {

// How much of the 3D scene the device can show. The video settings write it; whoever loads or chooses detail
// reads it.
class Quality {
public:
    // The most detailed level that models show: 0 is all detail, higher is less.
    static int MaximumLod();
    static void SetMaximumLod(int level);

    // How many times the pictures of surfaces are halved before they are shown: Texture's limit.
    static int TextureLimit();
    static void SetTextureLimit(int halvings);

    // Samples for smooth edges (multisampling): 0, 2, 4 or 8. A window takes them when it is made, which is
    // before the player's settings are there: the next start finds them in the local store.
    static int Samples();
    static void SetSamples(int count);

    // Whether surfaces have relief (bump mapping) and soft shadows; slow devices do without.
    static bool HasFineSurfaces();
    static void SetFineSurfaces(bool value);

    // The render scale: pixels of the scene along each side for one of the screen, 1 at most. The interface
    // has them all.
    static float SceneScale();
    static void SetSceneScale(float value);

private:
    struct State;
    static State& Get();
};

}  // namespace game
