#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "ui/fields/field.h"
#include "ui/fields/radio_button_group_template.h"
#include "ui/lists/copy_beside.h"

namespace game {

// Radio buttons: one for each value, of which the current value's is selected. Set the formatter, then the
// models, then the value.
template <class T>
class RadioButtonGroup : public Field<T> {
public:
    using Formatter = std::function<std::string(const T& model)>;

    // Sets how models that are set later are labelled. ArgumentNullException for none.
    void SetFormatter(Formatter newFormatter) {
        if (!newFormatter) throw ArgumentNullException("formatter");
        formatter = std::move(newFormatter);
    }

    const std::vector<T>& Models() const { return models; }
    // Makes new buttons, none of which is selected. The value stays.
    void SetModels(std::vector<T> newModels) {
        for (const Ref<RadioButtonGroupTemplate>& button : buttons)
            Object::Destroy(Ref<Object>(&button->GetObject()));
        buttons.clear();
        models = std::move(newModels);
        if (!formatter) InitFormatter();
        _prefab->Hide();
        for (const T& model : models) {
            const Ref<RadioButtonGroupTemplate> button = CopyBeside(_prefab, Ref<Object>(&this->GetObject()));
            button->SetText(formatter(model));
            button->SetSelected(false);
            button->ActionHandler = [this, model] { ApplyValue(model); };
            button->Show();
            buttons.push_back(button);
        }
    }

    void VisitFields(FieldVisitor& visit) override {
        Field<T>::VisitFields(visit);
        visit(FIELD(_prefab));
    }

protected:
    // ArgumentException, and nothing changed, for a value that is no model.
    void ApplyValue(T value) override {
        const auto found = std::find(models.begin(), models.end(), value);
        if (found == models.end()) throw ArgumentException(Field<T>::Describe(value) + " incorrect value");
        if (selectedButton) selectedButton->SetSelected(false);
        selectedButton = buttons[found - models.begin()];
        selectedButton->SetSelected(true);
        Field<T>::ApplyValue(value);
    }

    // Sets the formatter when the caller has set none: labels are the values' own texts.
    virtual void InitFormatter() { formatter = &Field<T>::Describe; }

private:
    Ref<RadioButtonGroupTemplate> _prefab;

    std::vector<T> models;
    std::vector<Ref<RadioButtonGroupTemplate>> buttons;
    Ref<RadioButtonGroupTemplate> selectedButton;
    Formatter formatter;
};

// A choice between two.
class BooleanButtonGroup : public RadioButtonGroup<bool> {};

}  // namespace game
