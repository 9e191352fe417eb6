/*
 * Shows one item as a model that can be turned, with its texts, collection, stickers and counter
 * of kills. The Open overloads store the selection, check that a model exists and open the tab;
 * OnOpen then picks a model, loads what is missing in a routine and ends in ShowModel. Models and
 * materials are kept by weapon or definition number, so a second look needs no loading. Skins of
 * one weapon share a model and differ in material, so OnClose has to take the stickers off it.
 * OnClose also restores the camera and the texture limit.
 */
#include "items/inspect/inspect_controller.h"

#include <algorithm>
#include <cmath>

#include "core/texts/localized_texts.h"
#include "core/world/transform_hierarchy_util.h"
#include "engine/graphics/screen.h"
#include "engine/physics/layers.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/render/model_bounds.h"
#include "engine/render/quality.h"
#include "engine/text/letter_case.h"
#include "hud/touch/aiming_area.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "inventory/skin_resource_paths.h"
#include "inventory/stat_track_controller.h"
#include "items/inspect/inspect_rotation.h"
#include "items/inspect/inventory_inspector.h"
#include "items/inspect/pending_sticker.h"
#include "items/inspect/sticker_button.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_sticker_manager.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(InspectController);

// What a model may take of the picture, in metres, while it is seen from its side; and what is seen at least.
static constexpr Vector2 modelSpace{1.5f, 0.72f};
// Leaves a margin of 0.07 m on either side of the longest model and 0.2 m above and below the
// tallest.
static constexpr Vector2 pictureSpace{1.64f, 1.12f};

// --- opening and closing ---

void InspectController::Init() {
    // A second run would add each handler again, and one click would count twice.
    if (IsInitialized()) return;
    TabController::Init();
    for (const Ref<StickerButton>& button : _stickerButtons) {
        button->GetButton()->Clicked.Add([this, button] { SelectStickerSlot(button); });
    }
    _stickButton->Clicked.Add(this, &InspectController::OnStickClick);
    _closeButton->CloseHandler = [this] { Close(); };
    if (!WeaponStickerManager::IsInitialized()) WeaponStickerManager::Init();
    _inspector->Initialize(_interactiveArea, _aimingArea, _camera, _background);
    statTrackController = InventoryManager::Instance()->CreateStatTrackController(Ref<Object>(&GetObject()));
    TransformHierarchyUtil::SetLayerRecursively(statTrackController->GetObject(), Layers::Inspect);
    _stickerMeshRenderer->GetObject().Parent()->SetActive(false);
    // The last run may have ended before it knew.
    PendingSticker::FinishKept();
}

// The other overloads store itemProperties first and then come here; OnClose clears them, so a
// bare definition opened afterwards has none.
void InspectController::Open(const ItemDefinitionRef& newDefinition) {
    if (!newDefinition) throw ArgumentNullException("definition");
    try {
        definition = newDefinition;
        localDefinition = InventoryManager::Instance()->GetItemDefinition(definition->Id);
        skinDefinition = Ref<SkinDefinition>(dynamic_cast<SkinDefinition*>(localDefinition.Get()));
        stickerDefinition = Ref<StickerDefinition>(dynamic_cast<StickerDefinition*>(localDefinition.Get()));
        // Checked before the tab opens, so that an item without a model ends in an exception
        // instead of an empty screen.
        RequireModel();
    } catch (...) {
        // Nothing of it is left for the next one.
        ClearSelection();
        throw;
    }
    Open();
    _stickerPanel->SetActive(false);
}

void InspectController::Open(const InventoryItemRef& item) {
    if (!item) throw ArgumentNullException("item");
    itemProperties = item->ItemProperties;
    Open(item->Definition);
}

void InspectController::Open(const OrvexMarketplaceRequest& request) {
    itemProperties = request.ItemProperties;
    Open(request.Definition);
}

void InspectController::Open(const InventoryItemRef& item, const InventoryItemRef& newStickerItem) {
    if (!item) throw ArgumentNullException("item");
    if (!newStickerItem) throw ArgumentNullException("stickerItem");
    // Looked up before a field is written, so a lookup that throws changes nothing here. The
    // fields are set before Open, so that they are there when the tab opens.
    const Ref<StickerDefinition> sticker =
        InventoryManager::Instance()->GetStickerDefinition(newStickerItem->Definition->Id);
    skinItem = item;
    stickerItem = newStickerItem;
    stickerToStick = sticker;
    Open(item);
    _stickerPanel->SetActive(true);
}

void InspectController::ClearSelection() {
    definition = nullptr;
    localDefinition = nullptr;
    skinDefinition = nullptr;
    stickerDefinition = nullptr;
    itemProperties = nullptr;
    stickerToStick = nullptr;
}

void InspectController::OnOpen() {
    menuCamera = Camera::Main();
    if (menuCamera) menuCamera->SetEnabled(false);
    // Whatever the settings say: nothing else is drawn meanwhile.
    textureLimit = Quality::TextureLimit();
    Quality::SetTextureLimit(0);
    hasMusic = SoundManager::Instance()->IsInMenu();
    if (hasMusic) SoundManager::Instance()->PlayInspectMusic();
    ShowTexts();
    ShowCollection();
    _inspector->Open();
    if (skinDefinition) {
        // A weapon's model is made at once when it isn't kept yet, so its map of parts is there
        // for ShowStatTrack even while the material still loads.
        currentModel = FindWeaponModel(skinDefinition->WeaponId());
        if (itemProperties && !WeaponIdExtensions::IsKnife(skinDefinition->WeaponId())) PrepareStickers();
    } else if (stickerDefinition) {
        currentModel = {{_stickerMeshRenderer}, _stickerMeshRenderer->GetObject().Parent(), nullptr};
    } else if (const auto known = itemModels.find(definition->Id); known != itemModels.end()) {
        currentModel = known->second;
    }
    // A skin or a sticker has its model by now but may lack the material; another item needs only
    // its model. So a skin without its material is loaded first, though its root is set, and a
    // badge seen before is shown right away.
    const bool hasMaterial = materials.contains(definition->Id);
    if (hasMaterial || (currentModel.root && !skinDefinition && !stickerDefinition)) {
        ShowModel();
    } else {
        StartRoutine(LoadModel());
    }
    ShowStatTrack();
}

void InspectController::OnClose() {
    Quality::SetTextureLimit(textureLimit);
    // The game may be ending.
    if (hasMusic && SoundManager::IsInitialized()) SoundManager::Instance()->StopInspectMusic();
    if (menuCamera) menuCamera->SetEnabled(true);
    statTrackController->Unbind(Ref<Object>(&GetObject()));
    // The scene may be ending.
    if (currentModel.weaponMap && WeaponStickerManager::IsInitialized())
        WeaponStickerManager::Instance()->UnStick(*currentModel.weaponMap);
    // The model is only hidden, as it will be shown again; emptying currentModel doesn't take it
    // out of the maps.
    if (currentModel.root) currentModel.root->SetActive(false);
    currentModel = {};
    _inspectRotation->RotateTransform = nullptr;
    ClearSelection();
    // LoadModel would go on with a cleared definition, and the demo of the counter would run on.
    StopAllRoutines();
}

// --- texts and pictures ---

void InspectController::ShowTexts() {
    const InventoryManager& inventory = *InventoryManager::Instance();
    Colour glow = inventory.GetItemColor(*definition);
    // Only the tint changes; the glow keeps the transparency it already has.
    glow.a = _glowColorImage->GetColour().a;
    _glowColorImage->SetColour(glow);
    _nameText->SetText(inventory.GetDisplayNameWithTags(*definition));
    _valueText->SetText(ToUpper(ToText(InventoryExtension::GetSkinValue(*definition))));
    _valueText->SetColour(inventory.GetItemColor(*definition));
}

void InspectController::ShowCollection() {
    const Ref<CollectionDefinition> collection =
        InventoryManager::Instance()->GetCollectionDefinition(InventoryExtension::GetCollection(*definition));
    _collectionNameText->SetText(collection ? collection->DisplayName() : "");
    if (!collection) return;
    _collectionIconImage->SetSprite(collection->Image());
    // A collection seen for the first time makes an empty entry here, which is filled by loading;
    // later looks reuse it.
    Ref<Texture>& background = collectionBackgrounds[collection->CollectionId()];
    if (!background) background = CollectionPaths::LoadBackground(*collection);
    _collectionBackgroundImage->SetTexture(background);
}

// --- the model ---

void InspectController::RequireModel() const {
    // Stickers are shown on the mesh of _stickerMeshRenderer and need no model.
    if (stickerDefinition) return;
    if (skinDefinition) {
        const WeaponId weapon = skinDefinition->WeaponId();
        if (!Assets::Exists(WeaponAssetNames::GetPath(weapon) + "_Model"))
            throw Exception(FormatText("Weapon {0} is not inspectable", weapon));
    } else if (!Assets::Exists(SkinResourcePaths::GetModelPath(*localDefinition))) {
        const char* message = dynamic_cast<BadgeDefinition*>(localDefinition.Get())
                                  ? "Badge {0} is not inspectable"
                                  : "Item {0} is not inspectable";
        throw Exception(FormatText(message, localDefinition->Id()));
    }
}

InspectController::InspectModel& InspectController::FindWeaponModel(WeaponId weapon) {
    const auto known = weaponModels.find(weapon);
    if (known != weaponModels.end()) return known->second;
    // The body with its parts; what is above it works in a hand only.
    InspectModel model = MakeModel(*WeaponAssetNames::LoadWeaponModel(weapon)->Child(0), ToText(weapon));
    // The map sits on the first renderer's object, so the model of a weapon needs at least one
    // renderer.
    model.weaponMap = model.renderers[0]->GetObject().Add<WeaponMap>();
    model.weaponMap->FindParts();
    return weaponModels[weapon] = std::move(model);
}

// Clones the model under a new root, moves its centre to the root, so that it turns about its
// middle, and scales the root to fit modelSpace. The bounds are taken before this scale is set.
// The root stays inactive until ShowModel.
InspectController::InspectModel InspectController::MakeModel(const Object& model, const std::string& name) {
    const Ref<Object> root = Object::Make(name, _models);
    root->SetActive(false);
    const Ref<Object> body = model.Clone(root);
    TransformHierarchyUtil::SetLayerRecursively(*root, Layers::Inspect);
    const Box space = BoundsOf(*body);
    body->SetLocalPosition(body->LocalPosition() - (space.centre - root->Position()));
    // The longer of x and z counts as the length. A model 1 m long and 0.2 m high has half sizes
    // 0.5 and 0.1: 0.5 * min(1.5 / 0.5, 0.72 / 0.1) = 1.5, which makes it 1.5 m long and 0.3 m
    // high.
    const float longest = std::max(space.halfSize.x, space.halfSize.z);
    const float scale = 0.5f * std::min(modelSpace.x / longest, modelSpace.y / space.halfSize.y);
    root->SetLocalScale(Vector3::One * scale);
    InspectModel made{body->FindAllInChildren<Renderer>(true), root, nullptr};
    // The models are too small for the sun's shadows.
    for (const Ref<Renderer>& renderer : made.renderers) renderer->SetCastsShadows(false);
    return made;
}

// Loads what ShowModel needs for one definition and keeps it by number; ends at once when it is
// there already. The parameter is taken by value, so the routine holds its own reference across
// frames.
Routine InspectController::Prepare(ItemDefinitionRef wanted) {
    const int32_t id = wanted->Id;
    const Ref<InventoryItemDefinition> item = InventoryManager::Instance()->GetItemDefinition(id);
    const auto* skin = dynamic_cast<const SkinDefinition*>(item.Get());
    const auto* sticker = dynamic_cast<const StickerDefinition*>(item.Get());
    // Skins and stickers are materials; anything else is a model of its own.
    const bool isWhole = !skin && !sticker;
    if (isWhole ? itemModels.contains(id) : materials.contains(id)) co_return;
    const std::string path = skin      ? SkinResourcePaths::GetPbrMaterialPath(*skin)
                             : sticker ? SkinResourcePaths::GetStickerMaterialPath(*sticker)
                                       : SkinResourcePaths::GetModelPath(*item);
    const std::shared_ptr<AssetRequest> load =
        isWhole ? ResourceLoader::LoadAsync<Object>(path) : ResourceLoader::LoadAsync<Material>(path);
    co_yield Wait::Until([load] { return load->IsDone(); });
    if (!load->Asset()) throw Exception("Resource not found " + path);
    if (isWhole) {
        itemModels[id] = MakeModel(dynamic_cast<Object&>(*load->Asset()), item->Name());
    } else {
        materials[id] = Ref<Material>(&dynamic_cast<Material&>(*load->Asset()));
    }
    if (skin) FindWeaponModel(skin->WeaponId());
}

Routine InspectController::LoadModel() {
    co_yield Prepare(definition);
    // Only now is there a model for an item that is neither skin nor sticker; those two got theirs
    // in OnOpen.
    if (!skinDefinition && !stickerDefinition) currentModel = itemModels.at(definition->Id);
    ShowModel();
}

void InspectController::FitCamera() {
    const float aspect = float(Screen::Width()) / float(Screen::Height());
    // The view must hold pictureSpace both ways. At 16:9 the width needs 1.64 / 1.78 = 0.92 m of
    // height, so 1.12 m decides; at 4:3 it needs 1.23 m, and that decides.
    const float height = std::max(pictureSpace.y, pictureSpace.x / aspect);
    const float distance = Vector3::Distance(_camera->GetObject().Position(), _models->Position());
    // Half the height over the distance is the tangent of half the angle: 1.12 m seen from 2 m
    // gives atan(0.28), about 15.6 degrees, so 31.3 in all.
    _camera->SetFieldOfView(2 * std::atan(height / 2 / distance) * RadiansToDegrees);
}

void InspectController::ShowModel() {
    FitCamera();
    const auto material = materials.find(definition->Id);
    if (material != materials.end()) {
        // The model may still wear the material of another skin of this weapon. An item with a
        // model of its own has no entry in materials and keeps what it came with.
        for (const Ref<Renderer>& renderer : currentModel.renderers)
            renderer->SetSharedMaterial(material->second);
    }
    // Back to the side view, since a kept model may still be turned the way it was left.
    currentModel.root->SetLocalAngles({0, 90, 0});
    currentModel.root->SetActive(true);
    _inspectRotation->RotateTransform = currentModel.root;
    _inspector->Inspect(currentModel.root);
}

// --- the counter of kills ---

void InspectController::ShowStatTrack() {
    const bool isStatTrack = skinDefinition && InventoryManager::Instance()->IsStatTrack(definition->Id);
    // The number needs the properties of a particular item; a bare definition gets the running
    // demo instead.
    _statTrackValue->GetObject().SetActive(isStatTrack && itemProperties);
    _statTrackDescription->SetActive(isStatTrack);
    if (!isStatTrack) return;
    const WeaponMap& map = *currentModel.weaponMap;
    if (!map.StatTrackPoint()) throw Exception("Can't set StatTrack, StatTrack point not found");
    statTrackController->BindTo(Ref<Object>(&map.GetObject()), *map.StatTrackPoint());
    if (!itemProperties) {
        StartRoutine(RunStatTrackDemo());
        return;
    }
    const int32_t value = InventoryExtension::GetStatTrackValue(*itemProperties);
    _statTrackValue->SetText(FormatText(Term("Inventory/StatTrackKills")(), value));
    statTrackController->SetValue(value);
}

Routine InspectController::RunStatTrackDemo() {
    // Counts up by one at each step, with 999999 followed by 0. It has no end of its own while the
    // counter exists: StopAllRoutines in OnClose stops it.
    for (int value = 0; statTrackController; value = (value + 1) % 1000000) {
        statTrackController->SetValue(value);
        co_yield Wait::Seconds(0.01f);
    }
}

void InspectController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_stickerButtons));
    visit(FIELD(_stickerPanel));
    visit(FIELD(_stickButton));
    visit(FIELD(_glowColorImage));
    visit(FIELD(_nameText));
    visit(FIELD(_valueText));
    visit(FIELD(_collectionIconImage));
    visit(FIELD(_collectionBackgroundImage));
    visit(FIELD(_collectionNameText));
    visit(FIELD(_closeButton));
    visit(FIELD(_inspectRotation));
    visit(FIELD(_inspector));
    visit(FIELD(_camera));
    visit(FIELD(_aimingArea));
    visit(FIELD(_interactiveArea));
    visit(FIELD(_background));
    visit(FIELD(_statTrackValue));
    visit(FIELD(_statTrackDescription));
    visit(FIELD(_stickerMeshRenderer));
    visit(FIELD(_models));
}

}  // namespace game
