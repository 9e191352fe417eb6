#pragma once

#include <memory>
#include <string>
#include <vector>

namespace game {

// One button of a dialog: its label. Callers tell buttons apart by identity, not by label.
class DialogButton {
public:
    explicit DialogButton(std::string name) : name(std::move(name)) {}
    virtual ~DialogButton() = default;

    // Read when the button is added to a dialog.
    virtual std::string Name() const { return name; }

protected:
    // For buttons that find their label when it is read.
    DialogButton() = default;

private:
    std::string name;
};

using DialogButtonRef = std::shared_ptr<const DialogButton>;
using DialogButtons = std::vector<DialogButtonRef>;

}  // namespace game
