#pragma once

#include "social/friends/player_list_tab.h"
#include "ui/fields/search_field.h"

namespace game {

// Finds players by name or id. Asks for nobody before the player has entered something.
class FindFriendsTabController : public PlayerListTab<FindFriendsTabController> {
public:
    // Searches for the text of the field.
    void Reload();

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    int PageSize() const override { return 10; }
    Task<Friends> Request(int page, int size) override;

private:
    Ref<SearchField> _searchField;
};

}  // namespace game
