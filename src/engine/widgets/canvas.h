#pragma once

#include "engine/objects/component.h"
#include "engine/widgets/rect_placement.h"

namespace game {

class Graphic;

// A surface over the whole screen on which the widgets below its object are drawn and touched. Canvas units
// are pixels of a screen that is 1080 high.
//
// A canvas inside another one is an ordinary rectangle there: it is only found as the nearest canvas.
class Canvas : public Component {
public:
    // The nearest canvas upward from a widget; missing when there is none.
    static Ref<Canvas> Of(const Object& object);

    // Later orders are drawn above earlier ones, and are touched first.
    int Order() const { return order; }
    void SetOrder(int value);
    // How its size follows a wide screen: 1 is 1080 high, 0 is 1920 wide. A tablet's is 1920 wide in any
    // case.
    void SetMatchHeight(float value);

    // The canvas's rectangle, in canvas units.
    RectPlacement& Placement() const { return RectPlacement::Of(*this); }
    // Pixels of one canvas unit.
    float UnitsToPixels() const;

    // The topmost pointer target under a point of the screen, over all canvases. Missing when there is none.
    static Ref<Graphic> HitTest(Vector2 pixels);

    void VisitFields(FieldVisitor& visit) override;
    void OnAdded() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnValidate() override;

private:
    friend class CanvasList;
    bool IsRoot() const;
    void FitScreen();

    int order = 0;
    float matchHeight = 1;
};

// Fades and switches all widgets on its object and below it.
class CanvasGroup : public Component {
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float value);
    // Whether the alpha is more than about 0.
    bool IsVisible() const;
    // Whether taps end here; if not, they go through to what lies below.
    bool BlocksPointer() const { return blocksPointer; }
    void SetBlocksPointer(bool value);
    // Whether its controls react; if not, they look disabled.
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool value);
    // Whether the groups above count neither for this one nor for what is below it.
    bool IgnoresParentGroups() const { return ignoreParentGroups; }
    void SetIgnoresParentGroups(bool value);

    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnValidate() override;

private:
    float alpha = 1;
    bool blocksPointer = true;
    bool interactable = true;
    bool ignoreParentGroups = false;
};

// Cuts off what the widgets below its object draw outside its rectangle; they can't be touched there either.
class Mask : public Component {
public:
    // Rounded corners, in canvas units; half the size and more gives a circle.
    float CornerRadius() const { return cornerRadius; }
    void SetCornerRadius(float value);

    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnValidate() override;

private:
    float cornerRadius = 0;
};

}  // namespace game
