/*
 * Shows one dot for each page, marks the current one and reports clicks. The dots are made once,
 * each bound to its page number; as the pool hands them out in the same order after a reset, the
 * first dot stays page 0.
 */
#include "ui/lists/pagination_layout.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(PaginationElement);
REGISTER_CLASS(PaginationLayout);

void PaginationElement::OnCreate() {
    _button->Clicked.Add(this, &PaginationElement::OnButtonClick);
}

void PaginationElement::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_button));
    visit(FIELD(_defaultSprite));
    visit(FIELD(_selectedSprite));
}

void PaginationLayout::OnCreate() {
    if (!dots) MakeDots();
}

void PaginationLayout::MakeDots() {
    dots = std::make_unique<ViewPool<PaginationElement>>(_prefab, _maxPageCount);
    for (int page = 0; page < _maxPageCount; ++page) {
        dots->Get()->ClickHandler = [this, page] { PaginationHandler(page); };
    }
    dots->HideAll();
}

void PaginationLayout::Refresh(int pageCount, int currentPage) {
    // Screens are filled before they are seen.
    if (!dots) MakeDots();
    dots->Reset();
    // With 40 pages and 30 dots, page 35 has no dot, so none is marked.
    for (int page = 0; page < std::min(pageCount, _maxPageCount); ++page)
        dots->Get()->SetSelected(page == currentPage);
    dots->HideUnused();
}

void PaginationLayout::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_prefab));
    visit(FIELD(_maxPageCount));
}

}  // namespace game
