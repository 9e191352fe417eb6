#include "player/camera/player_focus_effect.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/world/component_extensions.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/widgets/image.h"
#include "player/angle_math.h"
#include "player/camera/free_view.h"

namespace game {

void PlayerFocusEffectParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(CharacterForwardOffset));
    visit(FIELD(CharacterHeightOffset));
    visit(FIELD(DistancingCurve));
    visit(FIELD(CameraLocalAnglesCorrectingCurve));
    visit(FIELD(DurationCurve));
    visit(FIELD(SoundEvent));
}

void PlayerFocusEffect::OnCreate() {
    parameters =
        ResourceLoader::Load<PlayerFocusEffectParameters>(ResourcePaths::PlayerFocusEffectParametersPath);
    pivot = Object::Make("OnCharacterFocusCameraHelper");
    camera = GetRequiredComponent<Camera>(*this);
    if (!parameters->SoundEvent.empty()) sound = SoundEvent(parameters->SoundEvent);
}

void PlayerFocusEffect::OnRemoved() {
    if (picture) picture->GiveBack();
}

Routine PlayerFocusEffect::PlayEffect(Ref<Object> characterTransform, Ref<RawImage> screenshotBackground) {
    if (!characterTransform) throw ArgumentNullException("characterTransform");
    if (!screenshotBackground) throw ArgumentNullException("screenshotBackground");
    image = screenshotBackground;
    Object& view = GetObject();
    const Vector3 start = view.Position();
    pivot->SetPosition(start);
    pivot->LookAt(characterTransform->Position());
    view.SetParent(pivot, true);
    const Vector3 startAngles = view.LocalAngles();
    const float duration = parameters->DurationCurve((characterTransform->Position() - start).Length());
    SoundInstance instance = sound.Make();
    instance.Start();
    instance.Release();

    Vector3 side = (start - characterTransform->Position()).Normalized();
    Vector3 face;
    const auto findPlace = [&] {
        const float distance = parameters->CharacterForwardOffset;
        face = characterTransform->Position() + Vector3::Up * parameters->CharacterHeightOffset;
        side = FreeView::FindWay(face, side, distance);
        return FreeView::StopBeforeWall(face, face + side * distance);
    };
    const float startTime = Time::Now();
    for (float elapsed = 0; elapsed <= duration && characterTransform; elapsed = Time::Now() - startTime) {
        const float part = duration > 0 ? elapsed / duration : 1;
        pivot->SetPosition(Vector3::Lerp(start, findPlace(), parameters->DistancingCurve(part)));
        const Vector3 look = (face - pivot->Position()).Normalized();
        if (look != Vector3::Zero)
            pivot->SetRotation(
                Quaternion::Lerp(pivot->Rotation(), Quaternion::LookRotation(look), 15 * Time::Delta()));
        view.SetLocalAngles(
            AngleMath::LerpAngles(startAngles, {}, parameters->CameraLocalAnglesCorrectingCurve(part)));
        co_yield nullptr;
    }
    // They walk on meanwhile, and the camera turns after them. The picture that stays has them in the middle.
    if (characterTransform) {
        pivot->SetPosition(findPlace());
        pivot->LookAt(face);
        view.SetLocalAngles({});
    }
    TakePicture();
}

void PlayerFocusEffect::TakePicture() {
    // The picture stays on the device: to read it, the game would wait until all is drawn.
    if (picture) picture->GiveBack();
    picture = RenderTarget::Take(Screen::Width(), Screen::Height(), true);
    camera->SetTarget(picture);
    camera->Render();
    camera->SetTarget(nullptr);
    image->SetTexture(picture);
    image->GetObject().SetActive(true);
    image->SetEnabled(true);
}

void PlayerFocusEffect::FinishFocusing() {
    if (image) image->GetObject().SetActive(false);
}

REGISTER_CLASS(PlayerFocusEffectParameters);
REGISTER_CLASS(PlayerFocusEffect);

}  // namespace game
