/*
 * Moves the editing on to the next registered field when Tab goes down. The index of the field to
 * leave comes from the object that OnFrame remembered one frame earlier. An object that is no
 * registered field gives -1, and then Tab does nothing.
 */
#include "options/colours/input_fields_tab_switcher.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(InputFieldsTabSwitcher);

void InputFieldsTabSwitcher::RegisterInputField(const Ref<UiInputField>& field) {
    if (std::find(inputFields.begin(), inputFields.end(), field) == inputFields.end())
        inputFields.push_back(field);
}

void InputFieldsTabSwitcher::UnregisterInputField(const Ref<UiInputField>& field) {
    std::erase(inputFields, field);
}

void InputFieldsTabSwitcher::OnFrame() {
    if (Input::WentDown(Key::Tab)) {
        CheckIfAnyInputIsSelected();
        SelectNextInputField();
    }
    // Must stay below the Tab check, which would otherwise see this frame's selection.
    selected = Selection::Current();
}

void InputFieldsTabSwitcher::CheckIfAnyInputIsSelected() {
    // Keeps the old index, so that Tab can go on from there.
    if (!selected) return;
    const auto found = std::find_if(inputFields.begin(), inputFields.end(),
                                    [&](const auto& field) { return selected == &field->GetObject(); });
    selectedIndex = found == inputFields.end() ? -1 : int(found - inputFields.begin());
}

void InputFieldsTabSwitcher::SelectNextInputField() {
    // Fields may have left since.
    if (selectedIndex < 0 || selectedIndex >= int(inputFields.size())) return;
    inputFields[size_t(selectedIndex)]->EndEditing();
    // Of three fields, index 2 leads to 0.
    selectedIndex = (selectedIndex + 1) % int(inputFields.size());
    inputFields[size_t(selectedIndex)]->StartEditing();
}

}  // namespace game
