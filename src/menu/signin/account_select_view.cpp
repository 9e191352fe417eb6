#include "menu/signin/account_select_view.h"

#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(CredentialTypeView);
REGISTER_CLASS(AccountSelectView);

void CredentialTypeView::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add([this] { ClickHandler(); });
}

void CredentialTypeView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_credentialId));
}

void AccountSelectView::Init(const std::vector<CredentialType>& kinds) {
    for (const Ref<CredentialTypeView>& view : GetObject().FindAllInChildren<CredentialTypeView>(true)) {
        const CredentialType kind = view->CredentialId();
        view->GetObject().SetActive(std::find(kinds.begin(), kinds.end(), kind) != kinds.end());
        view->ClickHandler = [self = Ref(this), kind] {
            if (self) self->ClickHandler(kind);
        };
    }
}

void AccountSelectView::Show() {
    View::Show();
    GetObject().SetAsLastSibling();
}

}  // namespace game
