#pragma once

#include "core/singleton.h"
#include "engine/base/event.h"
#include "engine/text/enum_names.h"

namespace game {

// The sounds that widgets make.
enum class InterfaceSound { Click, Close, ClickTab, ClickSideTab };
ENUM_NAMES(InterfaceSound, {"Click", InterfaceSound::Click}, {"Close", InterfaceSound::Close},
           {"ClickTab", InterfaceSound::ClickTab}, {"ClickSideTab", InterfaceSound::ClickSideTab});

// Where widgets ask for their sounds. Whoever plays them listens.
class SoundManager : public LazySingleton<SoundManager> {
public:
    Event<InterfaceSound> Requested;

    void PlayClick() { Requested(InterfaceSound::Click); }
    void PlayClose() { Requested(InterfaceSound::Close); }
    void PlayClickTab() { Requested(InterfaceSound::ClickTab); }
    void PlayClickSideTab() { Requested(InterfaceSound::ClickSideTab); }
};

}  // namespace game
