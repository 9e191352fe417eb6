#include "hud/who_kill_view.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "hud/player_view.h"
#include "inventory/inventory_manager.h"
#include "inventory/item_definitions.h"
#include "matchdata/stat_track_player_properties.h"
#include "player/hits/hit_event_args.h"
#include "player/weapons/weapon_asset_names.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(WhoKillView);
REGISTER_CLASS(ScreenshotView);

void WhoKillView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_weaponPreview));
    visit(FIELD(_weaponText));
    visit(FIELD(_colorPanel));
    visit(FIELD(_statTrackMarker));
    visit(FIELD(_statTrackValue));
    visit(FIELD(_defaultColor));
    visit(FIELD(_playerView));
    visit(FIELD(_damageTakenText));
    visit(FIELD(_damageGivenText));
}

void WhoKillView::Show(const HitEventArgs& kill, int takenDamage, int givenDamage) {
    Show();
    _playerView->Show(kill.Shooter);
    const Ref<SkinDefinition>& skin = kill.SkinDefinition;
    _weaponPreview->SetTexture(WeaponAssetNames::GetPreviewImage(*kill.WeaponParameters, skin));
    _weaponText->SetText(WeaponAssetNames::GetDisplayName(*kill.WeaponParameters, skin));
    const Ref<InventoryManager>& inventory = InventoryManager::Instance();
    _colorPanel->SetColour(skin ? inventory->GetItemColor(skin->Id()) : _defaultColor);
    // A weapon that was picked up counts for its owner.
    const bool counts =
        skin && kill.WeaponOwnerId == kill.Shooter.Number() && inventory->IsStatTrack(skin->NumId());
    _statTrackMarker->SetActive(counts);
    _statTrackValue->GetObject().SetActive(counts);
    if (counts) {
        _statTrackValue->SetText(
            std::to_string(StatTrackPlayerProperties::GetStatTrackValue(kill.Shooter, skin->NumId())));
    }
    _damageTakenText->SetText(std::to_string(takenDamage));
    _damageGivenText->SetText(std::to_string(givenDamage));
}

void ScreenshotView::OnCreate() {
    rawImage = GetRequiredComponent<RawImage>(*this);
}

}  // namespace game
