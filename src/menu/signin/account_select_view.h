#pragma once

#include <vector>

#include "engine/widgets/control.h"
#include "menu/signin/credential_provider.h"
#include "ui/view.h"

namespace game {

// The button of one kind of account.
class CredentialTypeView : public View {
public:
    Action<> ClickHandler;

    CredentialType CredentialId() const { return _credentialId; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    CredentialType _credentialId = CredentialType::None;
};

// Lets the player choose with which kind of account to sign in.
class AccountSelectView : public View {
public:
    Action<CredentialType> ClickHandler;

    // Shows the buttons of these kinds, and no others.
    void Init(const std::vector<CredentialType>& kinds);
    // Shows the choice above the splash.
    void Show() override;
};

}  // namespace game
