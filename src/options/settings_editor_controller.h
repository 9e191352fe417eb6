#pragma once

#include "engine/widgets/control.h"
#include "options/settings_tab_controller.h"
#include "ui/close_button.h"

namespace game {

// The base of editors that open over the whole screen with one value, and hand back an edited copy.
//
//     editor->ValueChangedHandler.Add(this, &Tab::OnEdited);
//     editor->Open(value);
template <class T, class TM>
class SettingsEditorController : public SettingsTabController<T> {
public:
    // Raised with the value that the player has chosen.
    Event<const TM&> ValueChangedHandler;

    void Init() override {
        if (this->IsInitialized()) return;
        SettingsTabController<T>::Init();
        _closeButton->CloseHandler = Action<>(this, &SettingsEditorController::TryClose);
        _resetButton->Clicked.Add(this, &SettingsEditorController::RevertChanges);
        _selectButton->Clicked.Add(this, &SettingsEditorController::Commit);
    }
    // Opens the editor. On an open one it replaces the value, no more.
    void Open(const TM& model) {
        _initial = CloneModel(model);
        _edited = CloneModel(model);
        this->GetObject().SetAsLastSibling();
        UI::Controller::Open();
    }
    void Open() override { throw NotImplementedException("An editor needs a value"); }

    // Hands the value over; nothing is stored here.
    void Apply(Action<> callback) override {
        Commit();
        callback();
    }
    void ResetDefaults() override { throw NotImplementedException("An editor has no defaults"); }
    bool IsFullScreen() const override { return true; }

    void VisitFields(FieldVisitor& visit) override {
        SettingsTabController<T>::VisitFields(visit);
        visit(FIELD(_closeButton));
        visit(FIELD(_resetButton));
        visit(FIELD(_selectButton));
    }

protected:
    // An independent copy.
    virtual TM CloneModel(const TM& model) = 0;
    // Shows the edited value in the widgets.
    virtual void RefreshView() = 0;

    Routine ApplyInternal() override { co_return; }
    bool IsStored() const override { return true; }
    void SetDirty(bool dirty) override {
        SettingsTabController<T>::SetDirty(dirty);
        _selectButton->SetInteractable(dirty);
        _resetButton->SetInteractable(dirty);
    }

    // The value that the editor was opened with, and the one that the player changes.
    TM _initial;
    TM _edited;

private:
    void RevertChanges() {
        _edited = CloneModel(_initial);
        RefreshView();
        SetDirty(false);
    }
    void Commit() {
        ValueChangedHandler(_edited);
        this->Close();
    }
    void TryClose() { this->CanClose({this, &SettingsEditorController::OnCloseAnswer}); }
    void OnCloseAnswer(bool canClose) {
        if (canClose) this->Close();
    }

    Ref<CloseButton> _closeButton;
    Ref<Button> _resetButton;
    Ref<Button> _selectButton;
};

}  // namespace game
