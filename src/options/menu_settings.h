#pragma once

#include <string>

#include "engine/assets/asset.h"

namespace game {

// The addresses and ids that the menu needs from outside. One asset, "Settings/MenuSettings".
class MenuSettings : public Asset {
public:
    static Ref<MenuSettings> Load();

    // The page where the current version of the game can be had.
    const std::string& UpdatePageUrl() const { return _updatePageUrl; }
    const std::string& PrivacyPolicyUrl() const { return _privacyPolicyUrl; }
    // The page where players of the game talk with each other.
    const std::string& CommunityGroupUrl() const { return _communityGroupUrl; }
    const std::string& VkUrl() const { return _vkUrl; }
    const std::string& FacebookUrl() const { return _facebookUrl; }
    const std::string& TwitterUrl() const { return _twitterUrl; }
    const std::string& DiscordUrl() const { return _discordUrl; }
    // The back end's client id at Google's sign-in.
    const std::string& GoogleWebClientId() const { return _googleWebClientId; }

    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _updatePageUrl;
    std::string _privacyPolicyUrl;
    std::string _communityGroupUrl;
    std::string _vkUrl;
    std::string _facebookUrl;
    std::string _twitterUrl;
    std::string _discordUrl;
    std::string _googleWebClientId;
};

}  // namespace game
