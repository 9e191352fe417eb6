#pragma once

#include "engine/base/log.h"
#include "options/settings_tab.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/fields/field.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The base of the tabs of the settings screen: what the player changes stays in its fields until it is
// applied. A tab opens clean, and asks before it is left with changes.
template <class T>
class SettingsTabController : public TabController<T>, public ISettingsTab {
public:
    bool IsDirty() const { return _isDirty; }

    void Apply() override { Apply(nullptr); }
    // Applies the changes behind a wait dialog, which goes in any case. Calls back once everything is stored;
    // otherwise the player has been told, and the tab stays dirty.
    virtual void Apply(Action<> callback) { ApplyAsync(std::move(callback)); }
    // Answers whether the tab may be closed. Never answers when the player wants their changes applied and
    // that fails.
    void CanClose(Action<bool> answer) override {
        if (!_isDirty) return answer(true);
        const auto apply = [self = Ref(this), answer] {
            if (self) self->Apply([answer] { answer(true); });
        };
        AskToApplyChanges(apply, answer);
    }

protected:
    // Overrides call their base first, then show the current record.
    void OnOpen() override { SetDirty(false); }

    // Takes the values from the fields and saves them.
    virtual Routine ApplyInternal() = 0;
    // Whether ApplyInternal's save has reached the store.
    virtual bool IsStored() const = 0;

    virtual void MarkDirty() { SetDirty(true); }
    virtual void SetDirty(bool dirty) {
        _isDirty = dirty;
        DirtyChangedEvent(dirty);
    }

    // Shows a stored value, or the default if the field doesn't offer that one, and listens from then on.
    template <class V>
    void ShowStored(Field<V>& field, const std::type_identity_t<V>& stored,
                    const std::type_identity_t<V>& standard) {
        try {
            field.SetValue(stored);
        } catch (const Exception& notOffered) {
            Log::Warning("Settings", notOffered.Message());
            field.SetValue(standard);
        }
        field.ValueChangedHandler = [this](const V&) { MarkDirty(); };
    }
    // A listener for toggles.
    void OnFieldChanged(bool) { MarkDirty(); }

private:
    Task<> ApplyAsync(Action<> callback) {
        isApplied = false;
        co_await BackendActionRunner::AsyncComplete(ApplyRoutine());
        if (isApplied && !this->IsMissing()) callback();
    }
    Routine ApplyRoutine() {
        // The dialog is seen before the work begins.
        co_yield nullptr;
        co_yield ApplyInternal();
        isApplied = IsStored();
        SetDirty(!isApplied);
    }

    bool _isDirty = false;
    bool isApplied = false;
};

}  // namespace game
