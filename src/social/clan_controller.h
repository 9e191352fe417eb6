#pragma once

#include "ui/tabs/tab_controller.h"

namespace game {

// A picture of what is to come.
class ClanController : public TabController<ClanController> {
protected:
    void OnOpen() override {}
    void OnClose() override {}
};

}  // namespace game
