/*
 * Gathers the paths, name endings and scene names by which assets are found, as constants fixed at
 * compile time. Nothing here checks that an asset exists, so a wrong path shows only when
 * something loads it. Paths have forward slashes and no file ending. Each path is written out in
 * full, so a renamed folder has to be changed in its own constant and in every path that starts
 * with it.
 */
#pragma once

namespace game {

// Where assets lie; the classes behind the paths are named at their users.
struct ResourcePaths {
    // Folders of assets, and single assets.
    static constexpr const char* CharactersFolder = "Characters";
    static constexpr const char* ArmsFolder = "Arms";
    static constexpr const char* PlayerFolder = "Player";
    // The first part is the folder, the second the asset in it that has the same name.
    static constexpr const char* PlayerTemplatePath = "Player/Player";
    static constexpr const char* PlayerHitboxConfigPath = "Player/PlayerHitboxConfig";
    // The Tools folder has no constant of its own; its name stands only in the paths here.
    static constexpr const char* FpsTuningCanvasPath = "Tools/FpsTuningCanvas";
    static constexpr const char* AimTargetPath = "Tools/AimTarget";
    static constexpr const char* RecoilConfigCanvasPath = "Tools/RecoilConfigCanvas";
    static constexpr const char* GameModesFolder = "GameModes";
    static constexpr const char* LevelsFolder = "Levels";
    // Like Tools, the Ragdoll folder appears only within its two paths.
    static constexpr const char* RagdollTemplatePath = "Ragdoll/Ragdoll";
    static constexpr const char* RagdollParametersPath = "Ragdoll/RagdollParameters";
    static constexpr const char* WeaponsFolder = "Weapons";
    // ResourceLoader::LoadAll takes a folder like this and picks by class, so assets of different
    // classes can lie side by side in it.
    static constexpr const char* EffectsFolder = "Effects";
    static constexpr const char* SurfaceImpactParamsPath = "Effects/SurfaceImpactParams";
    static constexpr const char* CharacterImpactParamsPath = "Effects/CharacterImpactParams";
    static constexpr const char* MuzzleFlashParamsPath = "Effects/MuzzleFlashParams";
    static constexpr const char* BulletTraceParamsPath = "Effects/BulletTraceParams";
    // The only path here in the Parameters folder; the other parameter assets lie in the folder of
    // their subject or among the settings.
    static constexpr const char* WeaponDropParametersPath = "Parameters/WeaponDropParameters";
    static constexpr const char* UiFolder = "UI";
    static constexpr const char* DialogsTemplatePath = "UI/Dialogs";
    static constexpr const char* CanvasTemplatePath = "UI/Canvas";
    static constexpr const char* SceneObjectsFolder = "SceneObjects";
    static constexpr const char* AvatarsConfigPath = "SceneObjects/AvatarsConfig";
    static constexpr const char* CameraFolder = "Camera";
    static constexpr const char* FpsCameraPath = "Camera/FpsCamera";
    static constexpr const char* MainCameraPath = "Camera/MainCamera";
    static constexpr const char* PlayerDieEffectParametersPath = "Camera/PlayerDieEffectParameters";
    static constexpr const char* PlayerFocusEffectParametersPath = "Camera/PlayerFocusEffectParameters";
    static constexpr const char* ExplosionEffectParametersPath = "Camera/ExplosionEffectParameters";
    static constexpr const char* PlayerSpawnEffectParametersPath = "Camera/PlayerSpawnEffectParameters";
    static constexpr const char* HighlightEffectParametersPath = "Camera/HighlightEffectParameters";
    // LoadAll also searches below a folder, so a search here reaches skins, collections and badges
    // too. The three narrower folders keep a search to one kind.
    static constexpr const char* InventoryFolder = "Inventory";
    static constexpr const char* SkinsFolder = "Inventory/Skins";
    static constexpr const char* CollectionsFolder = "Inventory/Collections";
    static constexpr const char* BadgesFolder = "Inventory/Badges";
    // ResourceLoader::LoadSettings spells this folder's name out itself, so the two must change
    // together. It also needs each class that it looks for to have exactly one asset in this
    // folder or below.
    static constexpr const char* SettingsFolder = "Settings";
    static constexpr const char* ProfileSettingsPath = "Settings/ProfileSettings";
    static constexpr const char* AmbientSoundParametersPath = "Settings/AmbientSoundParameters";
    static constexpr const char* GameSoundSettingsPath = "Settings/GameSoundSettings";
    static constexpr const char* SoundSettingsPath = "Settings/SoundSettings";
    static constexpr const char* GrenadeManagerSettingsPath = "Settings/GrenadeManagerSettings";

    // Endings of a material's name, from the best quality to the fastest.
    static constexpr const char* PbrMaterialSuffix = "_PBR";
    // The underscore belongs to the ending, so it is joined straight to a name: "Wall" becomes
    // "Wall_BumpedSpecular".
    static constexpr const char* BumpedSpecularMaterialSuffix = "_BumpedSpecular";
    static constexpr const char* BumpedDiffuseMaterialSuffix = "_BumpedDiffuse";
    // No ending here is the tail of another: "Wall_BumpedDiffuse" does not end in "_Diffuse",
    // because of the underscore. A test for endings can thus go in any order.
    static constexpr const char* DiffuseMaterialSuffix = "_Diffuse";

    // Scenes that hold one screen each; see ScenePrefab.
    static constexpr const char* PlayControllerScene = "PlayController";
    static constexpr const char* ProfileControllerScene = "ProfileController";
    static constexpr const char* FriendsControllerScene = "FriendsController";
    static constexpr const char* InventoryControllerScene = "InventoryController";
    // SceneNames::InspectScene has the same value; a renamed scene must be changed in both.
    static constexpr const char* InspectScene = "Inspect";
    // The menu shows the clan from the scene "Clan" instead.
    static constexpr const char* ClanControllerScene = "ClanController";
    // The same word as SettingsFolder, but this one names a scene and that one a folder of assets,
    // so neither can stand in for the other.
    static constexpr const char* SettingsScene = "Settings";
    static constexpr const char* MessagesControllerScene = "MessagesController";
    // Not the same scene as SceneNames::MedalsScene, which is "Medals" and belongs to the match.
    static constexpr const char* MedalsControllerScene = "MedalsController";
};

}  // namespace game
