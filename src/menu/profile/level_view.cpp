/*
 * Shows a player's level with its icon and names, the XP reached, and a bar for the share of the
 * next level. OnCreate has to run before SetPlayer, since it reads the format from the text that
 * SetPlayer overwrites, and the width of the full bar.
 */
#include "menu/profile/level_view.h"

#include "backend/services/player/orvex_player.h"
#include "engine/text/format_text.h"
#include "profile/player_statistics.h"
#include "profile/profile_manager.h"

namespace game {

REGISTER_CLASS(LevelView);

void LevelView::OnCreate() {
    xpFormat = _xpText->GetText();
    fullWidth = RectPlacement::Of(*_progressImage->GetObject().Parent()).Width();
    _getVeteranMedalButton->GetObject().SetActive(false);
    _getVeteranMedalButton->Clicked.Add(this, &LevelView::OnMedalPressed);
}

void LevelView::OnMedalPressed() {
    // Once is enough.
    _getVeteranMedalButton->SetInteractable(false);
    GetVeteranMedalHandler();
}

void LevelView::SetPlayer(const OrvexPlayer& player, const OrvexPlayerStats& stats) {
    const ProfileManager& profile = *ProfileManager::Instance();
    const int level = PlayerStatistics::GetLevelId(stats);
    const Profile::LevelDefinition& definition = profile.GetLevel(level);
    _iconImage->SetSprite(definition.Icon());
    _iconImage->SetNativeSize();
    _levelIdText->SetText(ProfileManager::GetLevelIdText(level));
    _levelNameText->SetText(definition.Name());

    const int needed = profile.GetLevelUpXp(level);
    const int xp = PlayerStatistics::GetLevelXp(stats);
    _xpText->SetText(FormatText(xpFormat, xp, needed));
    // With 150 of 600 XP and a full width of 200, the bar becomes 50 wide.
    _progressImage->SetWidth(fullWidth * float(xp) / float(needed));
    // What follows asks the profile manager, not the player passed in, so it is right for the
    // local player only. For others the button and the layout are left as they were.
    if (!player.IsLocal()) return;
    _getVeteranMedalButton->GetObject().SetActive(profile.CanGetVeteranLevel());
    _progressLayout->SetActive(!profile.IsLastLevel());
}

void LevelView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_iconImage));
    visit(FIELD(_levelIdText));
    visit(FIELD(_levelNameText));
    visit(FIELD(_xpText));
    visit(FIELD(_progressImage));
    visit(FIELD(_progressLayout));
    visit(FIELD(_getVeteranMedalButton));
}

}  // namespace game
