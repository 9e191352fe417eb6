#pragma once

#include "engine/maths/colour.h"
#include "ui/view.h"

namespace game {

class Animator;
class Text;

// The scoreboard's header: what is played, where, and what the match is waiting for.
class StatisticsHeaderView : public View {
public:
    void Init(const std::string& gameMode, const std::string& level);
    void SetDescription(const std::string& text);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _descriptionText;
    Ref<Text> _gameModeLevelText;
};

// The score of a team.
class StatisticsScoreView : public View {
public:
    void SetScore(const std::string& text);
    // Shows the score if the mode counts it.
    void SetActive(bool active);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _scoreText;
    Colour _activeColor = Colour::White;
    Colour _inactiveColor = Colour::White;
};

// Tells that a team has won.
class WinnerTextView : public View {
public:
    using View::Show;
    // Shows the text at once, or with the animator's "Show".
    void Show(const std::string& text, bool immediate);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Animator> _animator;
    Ref<Text> _text;
};

// Tells that a team has given up.
class GaveUpTextView : public View {
public:
    using View::Show;
    void Show(const std::string& text);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
};

class StatisticsHighlightView : public View {
public:
    void SetText(const std::string& text);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
};

}  // namespace game
