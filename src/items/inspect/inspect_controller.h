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
    // What only its camera shows.
    static constexpr int Layer = 17;

    using TabController::Open;
    // A kind of item, without stickers, and with a counter that runs for show.
    void Open(const ItemDefinitionRef& definition);
    // One that the player owns.
    void Open(const InventoryItemRef& item);
    // One that somebody sells.
    void Open(const OrvexMarketplaceRequest& request);
    // A skin of the player's, to put one of their stickers on it.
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
        // These get the item's material.
        std::vector<Ref<Renderer>> renderers;
        // Shown, hidden and turned as a whole.
        Ref<Object> root;
        // Of weapons only.
        Ref<WeaponMap> weaponMap;
    };

    // --- what is shown ---

    void ClearSelection();
    void ShowTexts();
    void ShowCollection();

    // --- its model: made when it is wanted for the first time, and kept ---

    // Throws when there is none for what is selected.
    void RequireModel() const;
    InspectModel& FindWeaponModel(WeaponId weapon);
    // A copy of the template about whose middle it turns, as large as the picture allows; hidden.
    InspectModel MakeModel(const Object& model, const std::string& name);
    // Prepares what is selected, and shows it.
    Routine LoadModel();
    // Narrow screens see from further away.
    void FitCamera();
    void ShowModel();

    // --- the counter of kills ---

    void ShowStatTrack();
    Routine RunStatTrackDemo();

    // --- stickers: on the weapon, on their buttons, and the one that is being put on ---

    void PrepareStickers();
    // Each place as the item has it, but for the one of this number.
    void RefreshStickerButtons(int exceptIndex);
    // What the weapon shows in that place; 0 for nothing.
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
    // Holds the models.
    Ref<Object> _models;

    std::map<WeaponId, InspectModel> weaponModels;
    // By the number of the definition: of what has a model of its own, and of skins and stickers.
    std::map<int32_t, InspectModel> itemModels;
    std::map<int32_t, Ref<Material>> materials;
    std::map<CollectionId, Ref<Texture>> collectionBackgrounds;
    Ref<StatTrackController> statTrackController;
    // What the menu is seen with, which is hidden meanwhile.
    Ref<Camera> menuCamera;
    // As the settings want it for everything else.
    int textureLimit = 0;
    bool hasMusic = false;

    ItemDefinitionRef definition;
    // The client's own, of the same number.
    Ref<InventoryItemDefinition> localDefinition;
    // One of these two, for a skin or a sticker.
    Ref<SkinDefinition> skinDefinition;
    Ref<StickerDefinition> stickerDefinition;
    // None for a kind of item.
    std::shared_ptr<OrvexInventoryItemProperties> itemProperties;
    InspectModel currentModel;

    InventoryItemRef skinItem;
    InventoryItemRef stickerItem;
    // Missing unless one is being put on.
    Ref<StickerDefinition> stickerToStick;
    int selectedStickerIndex = 0;
};

}  // namespace game
