#pragma once

#include "engine/base/event.h"
#include "engine/text/format_text.h"
#include "ui/view.h"

namespace game {

// The base of widgets that edit one value. Every value that is applied is reported, also when it is the same
// again.
template <class T>
class Field : public View {
public:
    using ValueChangedCallback = Action<T>;
    ValueChangedCallback ValueChangedHandler;

    // The value that was applied last; T's default until then.
    virtual T GetValue() const { return value; }
    virtual void SetValue(T newValue) { ApplyValue(newValue); }

protected:
    // Overrides show the value, and call their base to store and report it.
    virtual void ApplyValue(T newValue) {
        value = newValue;
        ValueChangedHandler(newValue);
    }

    // A value's own text, for labels and messages.
    static std::string Describe(const T& value) {
        if constexpr (requires { TextArgument(value); }) {
            return FormatText("{0}", value);
        } else {
            return value->Describe();
        }
    }

private:
    T value{};
};

}  // namespace game
