#pragma once

#include <optional>

#include "social/lobby/lobby_member_view.h"
#include "ui/lists/pooled_item_list.h"
#include "ui/lists/view_pool.h"

namespace game {

class OrvexLobby;

// The places of a lobby: its owner, the other members, those who are invited, and the free ones. Whoever
// finds no place isn't shown.
class LobbyMembersView : public View {
public:
    void SetLobby(const OrvexLobby& lobby);
    void Clear();

    void Hide() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    ViewPool<LobbyMemberView>& Places();

    Ref<LobbyMemberView> _lobbyMemberTemplate;
    // The places, which are made when the lobby is shown for the first time.
    std::optional<ViewPool<LobbyMemberView>> places;
};

// Who watches the lobby's matches, and who is invited to.
class LobbySpectatorsView : public View {
public:
    void SetLobby(const OrvexLobby& lobby);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<LobbySpectatorView> _lobbySpectatorTemplate;
    std::optional<PooledItemList<LobbySpectatorView>> rows;
};

}  // namespace game
