/*
 * Keeps a weapon's list of clips and poses character and weapon at a chosen moment of one. Each
 * change of the list is handed to the weapon's controller again. Play sets the legs first, then
 * the weapon, then the character's arms, all at the same moment of the clip.
 */
#include "devtools/weapon_animation_tool.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/objects/loop.h"
#include "player/weapons/weapon_animation_controller.h"

namespace game {

REGISTER_CLASS(WeaponAnimationTool);

// What the legs do meanwhile.
static constexpr const char* baseStateName = "Walking";

void WeaponAnimationTool::AddNewClip(WeaponAnimationClip clip) {
    // Hashes that came with the clip are dropped, so each one matches the name at the same index.
    clip.sourceAnimationStateNameHashList.clear();
    for (const std::string& name : clip.sourceAnimationStateNameList)
        clip.sourceAnimationStateNameHashList.push_back(NameHash(name).value);
    clip.targetAnimationStateNameHash = NameHash(clip.targetAnimationStateName).value;
    WeaponAnimationParameters->animationClipList.push_back(std::move(clip));
    weaponAnimationController->SetAnimationParameters(WeaponAnimationParameters);
}

void WeaponAnimationTool::RemoveClip(const std::string& name) {
    std::vector<WeaponAnimationClip>& clips = WeaponAnimationParameters->animationClipList;
    const auto found = std::ranges::find(clips, name, &WeaponAnimationClip::targetAnimationStateName);
    if (found == clips.end()) return;
    // The shown clip is a copy, so it has to be emptied separately; Play then does nothing.
    if (currentAnimationClip.targetAnimationStateName == name) currentAnimationClip = {};
    clips.erase(found);
    weaponAnimationController->SetAnimationParameters(WeaponAnimationParameters);
}

void WeaponAnimationTool::Play() {
    // Guards the first entry, which is the source state that is shown.
    if (currentAnimationClip.sourceAnimationStateNameHashList.empty()) return;
    const NameHash state = currentAnimationClip.sourceAnimationStateNameHashList[0];
    // The legs stand half way through their state, without movement in either direction.
    characterAnimator->Play(baseStateName, 0, 0.5f);
    characterAnimator->SetFloat("Horizontal", 0);
    characterAnimator->SetFloat("Vertical", 0);
    characterAnimator->Advance(0);
    weaponAnimationController->SetAnimationParameters(WeaponAnimationParameters);
    weaponAnimationController->Play(state, currentPlayback, true, Time::Delta(), Time::Now(), true);
    characterAnimator->Play(state, 1, currentPlayback);
    // Advancing by 0 shows the new pose without letting time pass. With currentPlayback at 0.25
    // the state stands at a quarter.
    characterAnimator->Advance(0);
}

}  // namespace game
