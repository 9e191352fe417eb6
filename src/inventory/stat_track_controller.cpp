#include "inventory/stat_track_controller.h"

#include "engine/base/error.h"
#include "engine/render/mesh_filter.h"
#include "engine/text/format_text.h"

namespace game {

REGISTER_CLASS(StatTrackController);

static constexpr int corners = 4;
static constexpr int modulus = 1000000;

void StatTrackController::Initialize() {
    if (mesh) return;
    const Ref<Mesh>& own = _displayMeshFilter->OwnMesh();
    uv = own->Coordinates();
    if (uv.size() != Numbers * corners) {
        throw Exception(
            FormatText("Expected {0} coordinates, actual is {1}", Numbers * corners, int(uv.size())));
    }
    baseQuadUv.assign(uv.begin(), uv.begin() + corners);
    digitStep = uv[corners] - uv[0];
    mesh = own;
    ShowDigits(0);
}

void StatTrackController::SetValue(int newValue) {
    Initialize();
    if (newValue == value) return;
    ShowDigits(newValue);
    value = newValue;
}

void StatTrackController::ShowDigits(int shown) {
    shown %= modulus;
    for (int digit = 0, divisor = modulus / 10; digit < Numbers; ++digit, divisor /= 10) {
        const Vector2 offset = digitStep * float(shown / divisor);
        shown %= divisor;
        for (int corner = 0; corner < corners; ++corner) {
            uv[size_t(digit * corners + corner)] = baseQuadUv[size_t(corner)] + offset;
        }
    }
    mesh->SetCoordinates(uv);
}

void StatTrackController::SetUnknownState(bool unknown) {
    _displayMeshFilter->GetObject().SetActive(!unknown);
}

void StatTrackController::BindTo(const Ref<Object>& weapon, const TransformTR& place) {
    GetObject().SetParent(weapon);
    GetObject().SetLocalPosition(place.pos);
    GetObject().SetLocalAngles(place.rot);
    GetObject().SetActive(true);
    SetUnknownState(false);
}

void StatTrackController::Unbind(const Ref<Object>& parent) {
    GetObject().SetParent(parent);
    GetObject().SetActive(false);
}

void StatTrackController::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_displayMeshFilter));
}

}  // namespace game
