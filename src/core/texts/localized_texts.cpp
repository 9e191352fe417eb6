#include "core/texts/localized_texts.h"

#include "engine/assets/localization.h"

namespace game {

std::string Term::operator()() const {
    return Localization::Find(key).value_or("");
}

}  // namespace game
