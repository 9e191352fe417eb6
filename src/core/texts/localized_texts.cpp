#include "core/texts/localized_texts.h"

#include "engine/assets/localization.h"
#include "engine/base/log.h"

namespace game {

std::string Term::operator()() const {
    const std::optional<std::string> text = Localization::Find(key);
    if (!text) Log::Warning("Term", std::string("There is no text for ") + key);
    return text.value_or("");
}

}  // namespace game
