/*
 * Fields of the video settings that turn enum values and numbers into the text the player picks
 * from. QualityLvlField offers a run of levels as radio buttons and labels them through
 * FormatLevel, and QualityLvlRow puts such a field next to a label. The select fields write the
 * text for a single value in ShowValue, where anisotropy and anti-aliasing share FormatFactor.
 */
#include "options/video_fields.h"

#include "core/texts/localized_texts.h"

namespace game {

REGISTER_CLASS(QualityLvlField);
REGISTER_CLASS(QualityLvlRow);
REGISTER_CLASS(TargetFpsField);
REGISTER_CLASS(AnisoLevelField);
REGISTER_CLASS(AntiAliasingLevelField);

static std::string FormatLevel(QualityLevel level) {
    switch (level) {
        case QualityLevel::VeryLow:
            return LocalizedTexts::Settings::VeryLow();
        case QualityLevel::Low:
            return LocalizedTexts::Settings::Low();
        case QualityLevel::Medium:
            return LocalizedTexts::Settings::Medium();
        case QualityLevel::High:
            return LocalizedTexts::Settings::High();
        case QualityLevel::VeryHigh:
            return LocalizedTexts::Settings::VeryHigh();
        case QualityLevel::Disabled:
            return LocalizedTexts::Settings::Disabled();
    }
    // Reached only by a number that matches none of the cases, such as one cast from an int.
    throw ArgumentException(std::to_string(int(level)) + " not supported");
}

void QualityLvlField::SetInterval(QualityLevel from, QualityLevel to) {
    if (to < from) throw ArgumentException("From can't be more To");
    SetFormatter(&FormatLevel);
    std::vector<QualityLevel> levels;
    // Both ends are included, so equal ends offer a single level. Counting through int relies on
    // the levels having consecutive, ascending numbers.
    for (int level = int(from); level <= int(to); ++level) levels.push_back(QualityLevel(level));
    SetModels(std::move(levels));
}

void QualityLvlField::ApplyValue(QualityLevel value) {
    // A level that is offered passes unchanged. With Low to High on offer, VeryLow becomes Low and
    // VeryHigh becomes High; other levels that aren't offered reach the base class as they are.
    if (std::find(Models().begin(), Models().end(), value) == Models().end()) {
        if (value == QualityLevel::VeryLow) value = QualityLevel::Low;
        if (value == QualityLevel::VeryHigh) value = QualityLevel::High;
    }
    RadioButtonGroup::ApplyValue(value);
}

void QualityLvlRow::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_labelText));
    visit(FIELD(_field));
}

void TargetFpsField::ShowValue(const Ref<Text>& text, const Ref<Image>&, const int& value) {
    text->SetText(std::to_string(value));
}

// "2X" for a level that is named X2. ArgumentOutOfRangeException for a number that is no level.
template <class Level>
static std::string FormatFactor(Level level) {
    // Has to come before the check of the name, which would reject Disabled for not starting with
    // X.
    if (level == Level::Disabled) return LocalizedTexts::VideoSettings::AnisoLevelNone();
    const std::string name = ToText(level);
    if (!name.starts_with('X')) throw ArgumentOutOfRangeException("value", std::to_string(int(level)));
    return name.substr(1) + "X";
}

void AnisoLevelField::ShowValue(const Ref<Text>& text, const Ref<Image>&, const AnisoLevel& value) {
    text->SetText(FormatFactor(value));
}

void AntiAliasingLevelField::ShowValue(const Ref<Text>& text, const Ref<Image>&,
                                       const AntiAliasingLevel& value) {
    text->SetText(FormatFactor(value));
}

}  // namespace game
