#pragma once

#include "ui/tabs/tab_controller.h"

namespace game {

// The menu's screens that are still to be built. Each tells the player so in its template, and moves to files
// of its own when its work begins.
template <class T>
class ComingScreen : public TabController<T> {
protected:
    void OnOpen() override {}
    void OnClose() override {}
};

class ClanController : public ComingScreen<ClanController> {};
class FriendsController : public ComingScreen<FriendsController> {};
class MessagesController : public ComingScreen<MessagesController> {};

}  // namespace game
