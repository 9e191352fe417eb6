#pragma once

#include "ui/tabs/tab_controller.h"

namespace game {

// The clan screen, as yet a picture of what is to come.
class ClanController : public TabController<ClanController> {
protected:
    void OnOpen() override {}
    void OnClose() override {}
};

}  // namespace game
