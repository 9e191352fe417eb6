#pragma once

#include "options/colours/ui_input_field.h"
#include "options/colours/zemly_singleton.h"

namespace game {

// Tab goes from one of its fields to the next, in the order in which they were registered, and from the last
// to the first. With nothing selected it goes on from the field that it left last.
class InputFieldsTabSwitcher : public ZemlySingleton<InputFieldsTabSwitcher> {
public:
    // Adds a field, once, however often it is called.
    void RegisterInputField(const Ref<UiInputField>& field);
    void UnregisterInputField(const Ref<UiInputField>& field);

    void OnFrame() override;

private:
    void CheckIfAnyInputIsSelected();
    void SelectNextInputField();

    std::vector<Ref<UiInputField>> inputFields;
    // The number of the selected field; -1 when the selected object is none of them.
    int selectedIndex = -1;
    // The object that was selected in the last frame: a field that hears of the key has gone on to its
    // neighbour on the canvas by now.
    Ref<Object> selected;
};

}  // namespace game
