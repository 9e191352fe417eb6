#include "menu/ad_view.h"

#include "core/log/tagged_logger.h"
#include "engine/assets/localization.h"
#include "engine/platform/web_page.h"
#include "engine/text/base64.h"

namespace game {

REGISTER_CLASS(AdView);

void AdsDefinition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(imageBase64));
    visit(FIELD(description));
    visit(FIELD(title));
    visit(FIELD(seconds));
    visit(FIELD(url));
    visit(FIELD(openText));
    visit(FIELD(isFirstStart));
}

// The back end doesn't know the player's language, but may name a text of the game.
static std::string Translated(const std::string& text) {
    return Localization::Find(text).value_or(text);
}

void AdView::OnCreate() {
    _closeButton->CloseHandler = Action<>(this, &AdView::Hide);
    _openButton->Clicked.Add([this] {
        // Some are only there to be read.
        if (!definition.url.empty()) WebPage::Open(definition.url);
        Hide();
    });
}

void AdView::Show(const AdsDefinition& newDefinition) {
    View::Hide();
    definition = newDefinition;
    if (definition.title.empty() && definition.description.empty() && definition.imageBase64.empty()) return;
    secondsLeft = definition.seconds;
    // A lost connection may have left it open; it follows this banner.
    if (definition.isFirstStart) _onFirstStartDialog->Hide();
    _descriptionText->SetText(Translated(definition.description));
    _titleText->SetText(Translated(definition.title));
    _openButton->GetText()->SetText(Translated(definition.openText));
    ShowPicture();
    View::Show();
}

void AdView::ShowPicture() {
    const std::optional<std::vector<uint8_t>> file = DecodeBase64(definition.imageBase64);
    const Ref<Texture> picture = file && !file->empty() ? Texture::Decode(*file) : nullptr;
    // The banner does without it.
    if (!picture) LoggerOf<AdView>().Warning("The ad has no picture that can be read");
    _bannerImage->GetObject().SetActive(bool(picture));
    _bannerImage->SetSprite(picture ? Sprite::Make(picture) : nullptr);
}

Routine AdView::CountDown() {
    _closeButton->Hide();
    _timerText->SetEnabled(true);
    for (; secondsLeft > 0; --secondsLeft) {
        _timerText->SetText(std::to_string(secondsLeft));
        co_yield Wait::Seconds(1);
    }
    _timerText->SetEnabled(false);
    _closeButton->Show();
}

void AdView::Hide() {
    // The button and the back key may both close it.
    if (!IsVisible()) return;
    View::Hide();
    if (definition.isFirstStart) _onFirstStartDialog->Show();
}

void AdView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_descriptionText));
    visit(FIELD(_titleText));
    visit(FIELD(_timerText));
    visit(FIELD(_bannerImage));
    visit(FIELD(_openButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_onFirstStartDialog));
}

}  // namespace game
