#include "hud/boards/statistics_texts.h"

#include "engine/animation/animator.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(StatisticsHeaderView);
REGISTER_CLASS(StatisticsScoreView);
REGISTER_CLASS(WinnerTextView);
REGISTER_CLASS(GaveUpTextView);
REGISTER_CLASS(StatisticsHighlightView);

void StatisticsHeaderView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_descriptionText));
    visit(FIELD(_gameModeLevelText));
}

void StatisticsHeaderView::OnCreate() {
    _descriptionText->SetText("");
    _gameModeLevelText->SetText("");
}

void StatisticsHeaderView::Init(const std::string& gameMode, const std::string& level) {
    _gameModeLevelText->SetText(gameMode + " | " + level);
}

void StatisticsHeaderView::SetDescription(const std::string& text) {
    _descriptionText->SetText(text);
}

void StatisticsScoreView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_scoreText));
    visit(FIELD(_activeColor));
    visit(FIELD(_inactiveColor));
}

void StatisticsScoreView::SetScore(const std::string& text) {
    _scoreText->SetText(text);
}

void StatisticsScoreView::SetActive(bool active) {
    _scoreText->SetColour(active ? _activeColor : _inactiveColor);
}

void WinnerTextView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_animator));
    visit(FIELD(_text));
}

void WinnerTextView::Show(const std::string& text, bool immediate) {
    Show();
    _text->SetText(text);
    _animator->SetEnabled(!immediate);
    if (immediate) {
        _text->SetEnabled(true);
    } else {
        _animator->SetTrigger("Show");
    }
}

void GaveUpTextView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

void GaveUpTextView::Show(const std::string& text) {
    Show();
    _text->SetText(text);
}

void StatisticsHighlightView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

void StatisticsHighlightView::SetText(const std::string& text) {
    _text->SetText(text);
}

}  // namespace game
