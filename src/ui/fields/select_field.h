#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/fields/field.h"

namespace game {

// One of several values, chosen by stepping through them with two arrows, round and round.
template <class T>
class SelectField : public Field<T> {
public:
    // The values in stepping order. To be set before the first value.
    std::vector<T> Models;

    const Ref<Image>& GetImage() const { return _image; }
    void SelectPrevious() { SelectAt(selectedIndex - 1); }
    void SelectNext() { SelectAt(selectedIndex + 1); }

    // Overrides call their base first.
    void OnCreate() override {
        _leftButton->Clicked.Add(this, &SelectField::SelectPrevious);
        _rightButton->Clicked.Add(this, &SelectField::SelectNext);
    }
    void VisitFields(FieldVisitor& visit) override {
        Field<T>::VisitFields(visit);
        visit(FIELD(_leftButton));
        visit(FIELD(_rightButton));
        visit(FIELD(_image));
        visit(FIELD(_text));
    }

protected:
    // A value that is no model is stored, reported and shown all the same; then it throws an Exception.
    void ApplyValue(T value) override {
        Field<T>::ApplyValue(value);
        ShowValue(_text, _image, value);
        selectedIndex = -1;
        for (size_t i = 0; i < Models.size(); ++i) {
            if (Models[i] == this->GetValue()) selectedIndex = int(i);
        }
        if (selectedIndex < 0) throw Exception("Invalid value " + Field<T>::Describe(this->GetValue()));
    }

    virtual void ShowValue(const Ref<Text>& text, const Ref<Image>& image, const T& value) = 0;

private:
    void SelectAt(int index) {
        const int count = int(Models.size());
        if (count == 0) return;
        // A copy: whoever hears of it may set other models.
        const T model = Models[index < 0 ? count - 1 : index >= count ? 0 : index];
        this->ApplyValue(model);
    }

    Ref<Button> _leftButton;
    Ref<Button> _rightButton;
    Ref<Image> _image;
    Ref<Text> _text;

    // The index of the value among the models; -1 while it is none of them.
    int selectedIndex = -1;
};

}  // namespace game
