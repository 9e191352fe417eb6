/*
 * Makes dialogs as copies of a prefab that a host object holds. The host is cloned from a template
 * on first use and kept in a ClientLocal slot until it is removed. The Create overloads and
 * Confirm() return a dialog that is still hidden, while Message(), Ask() and Wait() build on them
 * and also show it. Buttons are told apart by pointer, which is how Ask() turns a press into its
 * result.
 */
#include "ui/dialogs/dialogs.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/texts/localized_texts.h"
#include "core/world/component_extensions.h"
#include "ui/lists/copy_beside.h"

namespace game {

REGISTER_CLASS(Dialogs);

namespace {

// Holds the term rather than its text, so Name() gives the wording of the moment it is called. The
// static buttons below can therefore be made once and still follow a change of language.
class TermButton : public DialogButton {
public:
    explicit TermButton(const Term& term) : term(term) {}
    std::string Name() const override { return term(); }

private:
    Term term;
};

}  // namespace

const DialogButtonRef Dialogs::Ok = std::make_shared<TermButton>(LocalizedTexts::Common::Ok);
const DialogButtonRef Dialogs::Cancel = std::make_shared<TermButton>(LocalizedTexts::Common::Cancel);

const Ref<Dialogs>& Dialogs::Instance() {
    // The slot is empty before the first request and again after OnRemoved(), so either way the
    // next caller gets a new host.
    if (!*instance) {
        const Ref<Object> host = ResourceLoader::Load<Object>(ResourcePaths::DialogsTemplatePath)->Clone();
        *instance = GetRequiredComponent<Dialogs>(*host);
    }
    return *instance;
}

Ref<Dialog> Dialogs::Create() {
    const Ref<Dialogs>& host = Instance();
    const Ref<Dialog> made = CopyBeside(host->_dialogPrefab, Ref<Object>(&host->GetObject()));
    // Creates its parts.
    made->GetObject().SetActive(true);
    // Off again before anybody fills it, because callers of Create() count on a hidden dialog.
    made->GetObject().SetActive(false);
    return made;
}

Ref<Dialog> Dialogs::Create(const std::string& title, const std::string& text, const DialogButtons& buttons) {
    const Ref<Dialog> dialog = Create();
    dialog->SetTitle(title);
    dialog->SetContentText(text);
    dialog->AddButtons(buttons);
    return dialog;
}

Ref<Dialog> Dialogs::Create(const std::string& title, const Ref<Sprite>& sprite,
                            const DialogButtons& buttons) {
    const Ref<Dialog> dialog = Create();
    dialog->SetTitle(title);
    dialog->SetContentSprite(sprite);
    dialog->AddButtons(buttons);
    return dialog;
}

Ref<Dialog> Dialogs::Confirm(const std::string& title, const std::string& message) {
    return Create(title, message, {Ok, Cancel});
}

Task<bool> Dialogs::Ask(const std::string& title, const std::string& text) {
    // Captured by value, since this function returns long before a button is pressed and a
    // reference to the local would dangle.
    const TaskSource<bool> answer;
    // Compares pointers, not labels: any button but the shared Ok object gives false.
    Confirm(title, text)->Show([answer](const DialogButtonRef& button) { answer.SetResult(button == Ok); });
    return answer.GetTask();
}

Ref<Dialog> Dialogs::Message(const std::string& title, const std::string& message, Action<> okAction) {
    // The term becomes a plain string here, so this label keeps the language of the call.
    return Message(title, message, LocalizedTexts::Common::Ok(), std::move(okAction));
}

Ref<Dialog> Dialogs::Message(const std::string& title, const std::string& message,
                             const std::string& buttonText, Action<> okAction) {
    const Ref<Dialog> dialog = Create(title, message, {std::make_shared<DialogButton>(buttonText)});
    dialog->Show([okAction = std::move(okAction)](const DialogButtonRef&) { okAction(); });
    return dialog;
}

Ref<Dialog> Dialogs::Wait(const std::string& title, const std::string& message) {
    // Without buttons, the returned reference is what the caller needs to hide the dialog later.
    const Ref<Dialog> dialog = Create(title, message, {});
    dialog->Show();
    return dialog;
}

void Dialogs::OnCreate() {
    // Copies of the prefab start inactive for this reason, and Create() has to switch them on
    // once.
    _dialogPrefab->GetObject().SetActive(false);
}

void Dialogs::OnRemoved() {
    *instance = nullptr;
}

void Dialogs::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_dialogPrefab));
}

}  // namespace game
