#pragma once

#include "engine/assets/asset.h"
#include "engine/objects/component.h"
#include "engine/text/enum_names.h"

namespace game {

class Camera;
class Material;
class RawImage;
class RenderTarget;
class Shader;
class Texture;

enum class BlurType { StandardGauss, SgxGauss };
ENUM_NAMES(BlurType, {"StandardGauss", BlurType::StandardGauss}, {"SgxGauss", BlurType::SgxGauss});

// How a background is blurred.
class BlurProfile : public Asset {
public:
    // Pass 0 shrinks, 1 and 2 blur.
    const Ref<Shader>& BlurShader() const { return _blurShader; }
    // The blur works on a picture that is smaller by this power of two.
    int Downsample() const { return _downsample; }
    float BlurSize() const { return _blurSize; }
    int BlurIterations() const { return _blurIterations; }
    // Kept with the asset; one blur serves both.
    game::BlurType BlurType() const { return _blurType; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Shader> _blurShader;
    int _downsample = 0;
    float _blurSize = 0;
    int _blurIterations = 0;
    game::BlurType _blurType = game::BlurType::StandardGauss;
};

// The one small texture into which all blur images draw. It is there while anybody uses it, and stays on the
// device: to read it, the game would wait until all is drawn.
struct SharedBlurTexture {
    // A quarter of the screen's size as it is when the texture is made.
    static const Ref<RenderTarget>& Acquire();
    static void Release();
};

// The background of a screen: a blurred picture of what was seen when the screen opened. All blur images show
// the picture that was blurred last.
class BlurImage : public Component {
public:
    // The image's own profile counts before the given one. ArgumentNullException when there is neither.
    virtual void Init(const Ref<Camera>& camera, bool blurNow, const Ref<BlurProfile>& profile);
    // Takes a new picture: of the camera at once, or of the whole screen at the end of the frame.
    virtual void Blur();
    // Gives the shared texture back; done by itself when the image is destroyed.
    void Release();

    void VisitFields(FieldVisitor& visit) override;
    void OnRemoved() override;

private:
    void RenderCameraBlur();
    void CaptureScreenBlur();
    Routine WaitEndOfFrame();
    // Blurs a picture of the texture's size into the shared texture and shows that.
    void Show(const Ref<Texture>& picture);
    void BlurPasses(const Ref<Texture>& source, const Ref<RenderTarget>& destination) const;

    Ref<BlurProfile> _blurProfile;
    // The whole screen with its interface, or what the camera alone sees.
    bool _blurUi = true;
    Ref<Camera> camera;
    Ref<RawImage> rawImage;
    Ref<Material> material;
    Ref<RenderTarget> texture;
};

}  // namespace game
