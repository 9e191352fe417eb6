/*
 * Fills a single dialog that is cloned on first use and then reused. The button and the back key
 * both end in okAction, which the latest ShowError600() call has set.
 */
#include "ui/dialogs/emoji_dialog.h"

#include "core/assets/resource_loader.h"
#include "core/texts/localized_texts.h"
#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(EmojiDialog);

const Ref<EmojiDialog>& EmojiDialog::Instance() {
    if (!*instance) {
        const Ref<Object> made = ResourceLoader::Load<Object>("UI/EmojiDialog")->Clone();
        *instance = GetRequiredComponent<EmojiDialog>(*made);
    }
    return *instance;
}

void EmojiDialog::ShowError600(Action<> okAction) {
    const Ref<EmojiDialog>& dialog = Instance();
    // Replaces the action of an earlier call, which then no longer runs.
    dialog->okAction = std::move(okAction);
    dialog->_error600Image->SetActive(true);
    dialog->_titleText->SetText(LocalizedTexts::Common::Oops());
    dialog->_text->SetText(Term("RpcException/ServerOverloadedRpcException")());
}

void EmojiDialog::OnCreate() {
    _okButton->Clicked.Add(this, &EmojiDialog::OnButtonClick);
}

void EmojiDialog::OnRemoved() {
    // Clears the slot only if it still holds this object, so removing another EmojiDialog doesn't
    // make Instance() forget the current one.
    if (instance->Kept() == this) *instance = nullptr;
}

void EmojiDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_text));
    visit(FIELD(_error600Image));
    visit(FIELD(_okButton));
}

}  // namespace game
