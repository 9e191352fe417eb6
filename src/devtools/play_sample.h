#pragma once

#include <map>
#include <string>

#include "engine/base/task.h"
#include "engine/objects/component.h"

namespace game {

class Button;
class Text;

// Stands in for the menu: searches for a match, enters it, and tells how it ended.
class PlaySample : public Component {
public:
    void OnStart() override;
    void VisitFields(FieldVisitor& visit) override;

    // The settings of the option --settings, by the names of the mode's fields.
    static std::map<std::string, double> ReadSettings();

private:
    Task<> Play();

    Ref<Text> _text;
    Ref<Button> _playButton;
};

}  // namespace game
