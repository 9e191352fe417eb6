#pragma once

#include <map>
#include <vector>

#include "backend/services/marketplace/orvex_marketplace_request.h"
#include "engine/base/task.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "inventory/collection_id.h"
#include "inventory/item_definitions.h"
#include "items/item_refs.h"
#include "ui/close_button.h"
#include "ui/tabs/tab_controller.h"

namespace game {

class AimingArea;
class Camera;
class InspectRotation;
class InventoryInspector;
class Material;
class Renderer;
class StatTrackController;
class StickerButton;
class WeaponMap;

// Shows one item in 3D, to be turned by finger: a skin on its weapon, a sticker, a badge, or whatever else
// has a model. It stands in a scene of its own, "Inspect", and the menu is hidden while it is open.
//
//     InspectController::Instance()->Open(item);
//
// Open throws ArgumentNullException for a missing argument, KeyNotFoundException for what the client doesn't
// know, and Exception for what there is no model of; the screen stays closed then. On an open screen it shows
// the new item only after the screen has been closed.
class InspectController : public TabController<InspectController> {
public:
    using TabController::Open;
    // Shows a kind of item, without stickers, and with a counter that runs for show.
    void Open(const ItemDefinitionRef& definition);
    // Shows an item that the player owns.
    void Open(const InventoryItemRef& item);
    // Shows an item that somebody sells.
    void Open(const OrvexMarketplaceRequest& request);
    // Shows a skin of the player's, to put one of their stickers on it.
    void Open(const InventoryItemRef& item, const InventoryItemRef& stickerItem);

    // Reads beforehand what the item looks like, so that it is there as soon as it is opened.
    Routine Prepare(ItemDefinitionRef definition);

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    struct InspectModel {
        // The renderers that get the item's material.
        std::vector<Ref<Renderer>> renderers;
        // The model's root, which is shown, hidden and turned as a whole.
        Ref<Object> root;
        // The parts of a weapon's model; missing for anything else.
        Ref<WeaponMap> weaponMap;
    };

    // --- what is shown ---

    void ClearSelection();
    void ShowTexts();
    void ShowCollection();

    // --- its model: made when it is wanted for the first time, and kept ---

    // Throws when there is no model of what is selected.
    void RequireModel() const;
    InspectModel& FindWeaponModel(WeaponId weapon);
    // Makes a copy of the template about whose middle it turns, as large as the picture allows; hidden.
    InspectModel MakeModel(const Object& model, const std::string& name);
    // Prepares what is selected, and shows it.
    Routine LoadModel();
    // Moves the camera: narrow screens see from further away.
    void FitCamera();
    void ShowModel();

    // --- the counter of kills ---

    void ShowStatTrack();
    Routine RunStatTrackDemo();

    // --- stickers: on the weapon, on their buttons, and the one that is being put on ---

    void PrepareStickers();
    // Shows each place for stickers as the item has it, but for the one of this number.
    void RefreshStickerButtons(int exceptIndex);
    // Shows a sticker in a place of the weapon; 0 for nothing.
    void ShowStickerOnWeapon(int index, int stickerId);
    void SelectStickerSlot(const Ref<StickerButton>& button);
    void OnStickClick() { StickSelectedSlot(); }
    Task<> StickSelectedSlot();
    const Ref<StickerButton>& FindStickerButton(int index) const;

    std::vector<Ref<StickerButton>> _stickerButtons;
    Ref<Object> _stickerPanel;
    Ref<Button> _stickButton;
    Ref<Image> _glowColorImage;
    Ref<Text> _nameText;
    Ref<Text> _valueText;
    Ref<Image> _collectionIconImage;
    Ref<RawImage> _collectionBackgroundImage;
    Ref<Text> _collectionNameText;
    Ref<CloseButton> _closeButton;
    Ref<InspectRotation> _inspectRotation;
    Ref<InventoryInspector> _inspector;
    Ref<Camera> _camera;
    Ref<AimingArea> _aimingArea;
    Ref<RectPlacement> _interactiveArea;
    Ref<RectPlacement> _background;
    Ref<Text> _statTrackValue;
    Ref<Object> _statTrackDescription;
    Ref<Renderer> _stickerMeshRenderer;
    // The parent of the models.
    Ref<Object> _models;

    std::map<WeaponId, InspectModel> weaponModels;
    // The models by the number of the definition: of what has a model of its own, and of skins and stickers.
    std::map<int32_t, InspectModel> itemModels;
    std::map<int32_t, Ref<Material>> materials;
    std::map<CollectionId, Ref<Texture>> collectionBackgrounds;
    Ref<StatTrackController> statTrackController;
    // The camera of the menu, which is off meanwhile.
    Ref<Camera> menuCamera;
    // As the settings want it for everything else.
    int textureLimit = 0;
    bool hasMusic = false;

    ItemDefinitionRef definition;
    // The client's own definition of the same number.
    Ref<InventoryItemDefinition> localDefinition;
    // The definition of a skin or of a sticker; one of these two.
    Ref<SkinDefinition> skinDefinition;
    Ref<StickerDefinition> stickerDefinition;
    // The item's properties; none for a kind of item.
    std::shared_ptr<OrvexInventoryItemProperties> itemProperties;
    InspectModel currentModel;

    InventoryItemRef skinItem;
    InventoryItemRef stickerItem;
    // The sticker that is being put on; missing when there is none.
    Ref<StickerDefinition> stickerToStick;
    int selectedStickerIndex = 0;
};

}  // namespace game
