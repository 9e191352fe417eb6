#pragma once

#include "settings/video_settings.h"
#include "ui/fields/radio_button_group.h"
#include "ui/fields/select_field.h"

namespace game {

// A choice of detail levels.
class QualityLvlField : public RadioButtonGroup<QualityLevel> {
public:
    // Offers the levels from one to the other. ArgumentException, and nothing changed, when they are in the
    // wrong order.
    void SetInterval(QualityLevel from, QualityLevel to);

protected:
    // The lowest and the highest level stand for their neighbours where they are not offered.
    void ApplyValue(QualityLevel value) override;
};

// A line of the video settings, with the name of what has that level.
class QualityLvlRow : public View {
public:
    const Ref<Text>& LabelText() const { return _labelText; }
    const Ref<QualityLvlField>& Field() const { return _field; }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _labelText;
    Ref<QualityLvlField> _field;
};

// A choice of the frame rate, in frames a second.
class TargetFpsField : public SelectField<int> {
protected:
    void ShowValue(const Ref<Text>& text, const Ref<Image>& image, const int& value) override;
};

class AnisoLevelField : public SelectField<AnisoLevel> {
protected:
    void ShowValue(const Ref<Text>& text, const Ref<Image>& image, const AnisoLevel& value) override;
};

class AntiAliasingLevelField : public SelectField<AntiAliasingLevel> {
protected:
    void ShowValue(const Ref<Text>& text, const Ref<Image>& image, const AntiAliasingLevel& value) override;
};

}  // namespace game
