#pragma once

#include "engine/base/client.h"
#include "engine/base/task.h"
#include "ui/dialogs/dialog.h"

namespace game {

// Where modal dialogs come from. Each request makes a new one above those that are open; they close
// independently.
//
//     Dialogs::Message(title, text, nullptr);
class Dialogs : public Component {
public:
    // The usual buttons, labelled in the language of the moment in which a dialog gets them.
    static const DialogButtonRef Ok;
    static const DialogButtonRef Cancel;

    // Makes a hidden dialog, for the caller to fill and show.
    static Ref<Dialog> Create();
    static Ref<Dialog> Create(const std::string& title, const std::string& text,
                              const DialogButtons& buttons);
    static Ref<Dialog> Create(const std::string& title, const Ref<Sprite>& sprite,
                              const DialogButtons& buttons);
    // Makes a hidden dialog with Ok and Cancel.
    static Ref<Dialog> Confirm(const std::string& title, const std::string& message);

    // Shows a message with one button that hides it; the action may be none. The button is not Dialogs::Ok.
    static Ref<Dialog> Message(const std::string& title, const std::string& message, Action<> okAction);
    static Ref<Dialog> Message(const std::string& title, const std::string& message,
                               const std::string& buttonText, Action<> okAction);
    // Asks with OK and Cancel: `if (co_await Dialogs::Ask(title, text)) ...`. True for OK.
    static Task<bool> Ask(const std::string& title, const std::string& text);
    // Shows that something is under way, until the caller hides the dialog.
    static Ref<Dialog> Wait(const std::string& title, const std::string& message);

    void OnCreate() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // The host of this scene's dialogs, made on first use from "UI/Dialogs".
    static const Ref<Dialogs>& Instance();
    static inline ClientLocal<Ref<Dialogs>> instance;

    Ref<Dialog> _dialogPrefab;
};

}  // namespace game
