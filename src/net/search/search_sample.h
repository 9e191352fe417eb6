#pragma once

#include "net/search/matchmaking_helper.h"

namespace game {

// The sample "search": "./run --sample search" in two windows brings both players into one room.
class SearchSample : public Component, public IGameController {
public:
    // Makes the sample in the main scene.
    static void Make();

    uint8_t MaxPlayers() const override { return 4; }

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Task<> Search();

    Ref<Button> _playButton;
    Ref<Button> _leaveButton;
    Ref<Text> _text;
    Ref<SearchGameHud> _searchGameHud;
    std::string message;
};

}  // namespace game
