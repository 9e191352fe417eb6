#pragma once

#include <memory>

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "ui/lists/view_pool.h"

namespace game {

// The dot of one page.
class PaginationElement : public View {
public:
    Action<> ClickHandler;
    void SetSelected(bool selected) { _image->SetSprite(selected ? _selectedSprite : _defaultSprite); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnButtonClick() { ClickHandler(); }

    Ref<Image> _image;
    Ref<Button> _button;
    Ref<Sprite> _defaultSprite;
    Ref<Sprite> _selectedSprite;
};

// The dots under something that has pages.
class PaginationLayout : public View {
public:
    // Called with the page of a dot that was clicked, counted from 0.
    Action<int> PaginationHandler;

    // Pages beyond the largest number of dots have none.
    void Refresh(int pageCount, int currentPage);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void MakeDots();

    Ref<PaginationElement> _prefab;
    int _maxPageCount = 30;

    std::unique_ptr<ViewPool<PaginationElement>> dots;
};

}  // namespace game
