/*
 * Builds a sample menu from a template and fills its screens with fixed data. MenuSample pairs
 * buttons with screens on a tab bar, and the screens connect their widgets in OnInit. In the
 * armoury the kind tabs and the search go straight to ShowList, which makes the rows anew from the
 * weapons table, while a click on a row goes through ShowWeapon first. The dialogs screen writes
 * down the player's answer once the wait for a dialog is over.
 */
#include "ui/ui_sample.h"

#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/objects/scene.h"
#include "engine/widgets/layout_part.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"
#include "ui/dialogs/emoji_dialog.h"
#include "ui/lists/scroll_view_row.h"
#include "ui/toast.h"

namespace game {

REGISTER_CLASS(ArmourySample);
REGISTER_CLASS(OptionsSample);
REGISTER_CLASS(DialogsSample);
REGISTER_CLASS(PartsSample);
REGISTER_CLASS(MenuSample);

namespace {

const Sample sample{"ui", "a menu with every widget and dialog", [] { MenuSample::Make(); }};

using Kinds = LocalizedTexts::WeaponCategories;
// SampleWeapon::kind is an index into this list and is also compared with the index of the chosen
// tab, so the tabs must stand in the same order. The AWM has kind 1, which gives SniperRifles.
constexpr const Term* kinds[] = {&Kinds::Rifles, &Kinds::SniperRifles, &Kinds::MachineGun, &Kinds::Pistols};

struct SampleWeapon {
    const char* name;
    int kind;
    int price;
    // Damage, rate of fire, control; 0 to 1.
    float values[3];
};
// The place in this table stands for the weapon in shown and in the click handlers of the rows; it
// also sets the order of the list.
constexpr SampleWeapon weapons[] = {
    {"AKR", 0, 2700, {0.78f, 0.66f, 0.42f}},  {"M4", 0, 3100, {0.66f, 0.72f, 0.64f}},
    {"FAMAS", 0, 2000, {0.58f, 0.8f, 0.5f}},  {"FnFal", 0, 3300, {0.84f, 0.5f, 0.38f}},
    {"AKR12", 0, 3000, {0.74f, 0.7f, 0.5f}},  {"M16", 0, 3000, {0.68f, 0.7f, 0.6f}},
    {"AWM", 1, 4750, {1, 0.12f, 0.3f}},       {"M40", 1, 2600, {0.8f, 0.2f, 0.45f}},
    {"M110", 1, 4200, {0.82f, 0.36f, 0.4f}},  {"MP7", 2, 1700, {0.42f, 0.9f, 0.7f}},
    {"P90", 2, 2350, {0.4f, 0.96f, 0.72f}},   {"UMP45", 2, 1200, {0.5f, 0.7f, 0.66f}},
    {"G22", 3, 200, {0.34f, 0.5f, 0.7f}},     {"P350", 3, 300, {0.4f, 0.46f, 0.6f}},
    {"Deagle", 3, 700, {0.76f, 0.26f, 0.3f}}, {"USP", 3, 200, {0.42f, 0.42f, 0.74f}},
};

Ref<Sprite> PictureOf(const SampleWeapon& weapon) {
    const std::string name = weapon.name;
    // The name comes twice in the path: "M4" gives "Weapons/M4/M4_Preview".
    return Assets::Load<Sprite>("Weapons/" + name + "/" + name + "_Preview");
}

// Filters a list in place of opening a screen.
class KindTab : public Component, public ITabController {
public:
    // Set before the tab is added to a bar, so that it is there when the bar opens its default
    // tab.
    Action<> Opened;
    bool IsFullScreen() const override { return false; }
    void Init() override {}
    void Open() override { Opened(); }
    // Nothing to do, since the next tab's Opened replaces what is shown.
    void Close() override {}
    void CanClose(Action<bool> answer) override { answer(true); }
    int GetNotificationsCount() const override { return 0; }
    bool IsCanvasGroupVisible() const override { return true; }
    void SetTabBar(const Ref<TabBar>&) override {}
};

}  // namespace

// --- weapons ---

void ArmourySample::OnInit() {
    SampleScreen::OnInit();
    // This row is only the pattern that ShowList clones. It has to be the first child of _content,
    // because ShowList removes all the others.
    _row->SetActive(false);
    _search->ChangedHandler = [this] { ShowList(); };
    _pages->PaginationHandler = [this](int page) { _pages->Refresh(5, page); };
    _equipButton->Clicked.Add(
        [this] { Dialogs::Message(_name->GetText(), "Ready for the next match.", nullptr); });
    _moreButton->Clicked.Add([this] { ShowMenu(); });
    // The chosen action takes the place of the weapon's kind on the screen until ShowWeapon writes
    // the kind again.
    _menu->ActionHandler = [this](const PopupMenuItemRef& item) { _kind->SetText(item->Text()); };
    for (size_t i = 0; i < _kindTabs.size(); ++i) {
        const Ref<KindTab> tab = _kindTabs[i]->GetObject().Add<KindTab>();
        // The index is captured by value, as the handler is called long after the loop has ended.
        tab->Opened = [this, i] {
            kind = int(i);
            ShowList();
        };
        _kinds->Add(_kindTabs[i], tab);
    }
    // This makes a first list with the kind held so far; the default tab then sets its own kind
    // and makes the list again.
    ShowWeapon(0);
    _kinds->SelectDefaultTab();
}

int ArmourySample::RowCount() const {
    // The pattern row is a child as well and doesn't count: with the six rifles listed there are 7
    // children, which gives 6.
    return _content->GetObject().ChildCount() - 1;
}

void ArmourySample::ShowList() {
    // Child 0, the pattern, stays. The rows go at once, so the child count sinks with each turn
    // and the loop below comes to an end.
    const Ref<Object> list(&_content->GetObject());
    while (list->ChildCount() > 1) Object::DestroyNow(list->Child(1));
    for (int i = 0; i < int(std::size(weapons)); ++i) {
        const SampleWeapon& weapon = weapons[i];
        const std::string wanted = _search->GetText();
        // A search text replaces the filter by kind and looks through all weapons: "AK" finds AKR
        // and AKR12 even while the pistols are chosen. Case counts, so "ak" finds none.
        if (wanted.empty() ? weapon.kind != kind
                           : std::string_view(weapon.name).find(wanted) == std::string_view::npos)
            continue;
        const Ref<Object> row = _row->Clone(list);
        row->FindDeep("Picture")->Find<Image>()->SetSprite(PictureOf(weapon));
        row->FindDeep("Name")->Find<Text>()->SetText(weapon.name);
        row->FindDeep("Price")->Find<Text>()->SetText("$ " + std::to_string(weapon.price));
        // Here i is the place in the table, not in the list, so the mark stays with its weapon
        // whatever the filter.
        row->FindDeep("Selected")->SetActive(i == shown);
        row->Find<ScrollViewRow>()->ClickHandler = [this, i](const PointerEvent&) { ShowWeapon(i); };
        // A clone of the inactive pattern has to be switched on, which happens once it has been
        // filled.
        row->SetActive(true);
    }
    LayoutPart::Rebuild(*_content);
}

// The index must be a place in weapons. It is stored first because ShowList, at the end, marks the
// row by it. Index 6 shows the AWM, with its bars at 1, 0.12 and 0.3.
void ArmourySample::ShowWeapon(int index) {
    shown = index;
    const SampleWeapon& weapon = weapons[index];
    _picture->SetSprite(PictureOf(weapon));
    _name->SetText(weapon.name);
    _kind->SetText((*kinds[weapon.kind])());
    // Each bar takes the value at its own index, so there may be three bars at most.
    for (size_t i = 0; i < _bars.size(); ++i) _bars[i]->SetFillAmount(weapon.values[i]);
    _pages->Refresh(5, 0);
    ShowList();
}

void ArmourySample::ShowMenu() {
    // The items are added at the first press only; without this check each press would add the
    // four again.
    if (_menu->Items().empty()) {
        for (const Term& text :
             {LocalizedTexts::Inventory::Inspect, LocalizedTexts::Marketplace::FindOnMarketplaceAction,
              LocalizedTexts::Marketplace::SellButton, LocalizedTexts::Inventory::StickSticker}) {
            _menu->AddItem(std::make_shared<PopupMenuItem>(text()));
        }
    }
    const auto corners = RectPlacement::Of(*_moreButton).WorldCorners();
    // Two opposite corners average to the middle of the button: (10, 20) and (50, 40) give (30,
    // 30).
    _menu->Show(((corners[0] + corners[2]) / 2).XY(), false);
}

void ArmourySample::VisitFields(FieldVisitor& visit) {
    SampleScreen::VisitFields(visit);
    visit(FIELD(_kinds));
    visit(FIELD(_kindTabs));
    visit(FIELD(_search));
    visit(FIELD(_content));
    visit(FIELD(_row));
    visit(FIELD(_picture));
    visit(FIELD(_name));
    visit(FIELD(_kind));
    visit(FIELD(_bars));
    visit(FIELD(_pages));
    visit(FIELD(_equipButton));
    visit(FIELD(_moreButton));
    visit(FIELD(_menu));
}

// --- options ---

void OptionsSample::OnInit() {
    // Sliders are given values once they have been created.
    _sensitivity->GetSlider()->SetRange(0.1f, 5);
    _sensitivity->SetValue(1.25f);
    _volume->SetValue(0.6f);
    _rate->GetSlider()->SetRange(4, 16);
    _rate->SetValue(10);
    // The models are plain bools, and this turns them into captions: true reads as the double tap,
    // false as the button.
    _jump->SetFormatter([](bool tap) {
        return tap ? LocalizedTexts::Common::DoubleTap() : LocalizedTexts::Common::Button();
    });
    _jump->SetModels({true, false});
    _jump->SetValue(true);
    SampleScreen::OnInit();
}

void OptionsSample::VisitFields(FieldVisitor& visit) {
    SampleScreen::VisitFields(visit);
    visit(FIELD(_sensitivity));
    visit(FIELD(_volume));
    visit(FIELD(_rate));
    visit(FIELD(_jump));
}

// --- dialogs ---

void DialogsSample::OnInit() {
    SampleScreen::OnInit();
    _message->Clicked.Add([] {
        Dialogs::Message("Season 3 is here", "New weapons, new ranks and a new town.", "Let's go", nullptr);
    });
    _question->Clicked.Add([this] {
        Ask(Dialogs::Confirm(LocalizedTexts::Dialogs::ExitGameConfirmation(),
                             "Your team plays on without you, and the match counts as lost."));
    });
    _picture->Clicked.Add([this] {
        Ask(Dialogs::Create("AWM is yours", Assets::Load<Sprite>("Weapons/AWM/AWM_Preview"), {Dialogs::Ok}));
    });
    _choices->Clicked.Add([this] {
        DialogButtons buttons;
        for (const char* name : {"Sandstone", "Province", "Rust"})
            buttons.push_back(std::make_shared<DialogButton>(name));
        // Ask reports the name of the pressed button, so a choice of "Rust" ends as "The answer
        // was: Rust".
        Ask(Dialogs::Create("Next map", "Which one shall it be?", buttons));
    });
    _work->Clicked.Add([] { BackendActionRunner::AsyncComplete(Work(false)); });
    _failure->Clicked.Add([] { BackendActionRunner::AsyncComplete(Work(true)); });
    _form->Clicked.Add([this] { _formDialog->Show(); });
    _overloaded->Clicked.Add([] {
        // The handler holds no reference to the dialog, so it looks for it in the scene when it is
        // called.
        EmojiDialog::ShowError600(
            [] { Object::Destroy(Ref<Object>(&Scenes::FindComponent<EmojiDialog>()->GetObject())); });
    });
}

// The click handler returns while this still waits. The dialog is taken by value so that the
// coroutine has a reference of its own after that.
Task<> DialogsSample::Ask(Ref<Dialog> dialog) {
    co_await dialog->ShowAndWait();
    _answer->SetText("The answer was: " + dialog.Kept()->ActionButton()->Name());
}

// Both kinds of work wait for 1.5 seconds first. The failure is thrown when the routine goes on
// after the wait, not by the call that makes it.
Routine DialogsSample::Work(bool fails) {
    co_yield Wait::Seconds(1.5f);
    if (fails) throw InvalidOperationException("This always fails");
}

void DialogsSample::VisitFields(FieldVisitor& visit) {
    SampleScreen::VisitFields(visit);
    visit(FIELD(_message));
    visit(FIELD(_question));
    visit(FIELD(_picture));
    visit(FIELD(_choices));
    visit(FIELD(_work));
    visit(FIELD(_failure));
    visit(FIELD(_overloaded));
    visit(FIELD(_form));
    visit(FIELD(_formDialog));
    visit(FIELD(_answer));
}

// --- parts ---

void PartsSample::OnInit() {
    SampleScreen::OnInit();
    for (size_t i = 0; i < _tabButtons.size(); ++i) {
        const Ref<KindTab> tab = _tabButtons[i]->GetObject().Add<KindTab>();
        tab->Opened = [this, i] {
            // Opening tab 1 switches page 1 on and the other pages off, so the tabs and pages must
            // be listed in the same order.
            for (size_t page = 0; page < _pages.size(); ++page) _pages[page]->SetActive(page == i);
        };
        _tabs->Add(_tabButtons[i], tab);
    }
    // Comes after the loop, as the default tab must have its handler by now; opening it also hides
    // the other pages.
    _tabs->SelectDefaultTab();
    // This is the bar of the whole menu, not the _tabs of this screen, so the button leads away to
    // the menu's default screen.
    _backButton->Clicked.Add([] { Scenes::FindComponent<MenuSample>()->_tabs->SelectDefaultTab(); });
    _mainButton->Clicked.Add([] { Toast::Tell("Your offer is on the market"); });
    _dialogButton->Clicked.Add([this] { _dialog->Show(); });
}

void PartsSample::VisitFields(FieldVisitor& visit) {
    SampleScreen::VisitFields(visit);
    visit(FIELD(_tabs));
    visit(FIELD(_tabButtons));
    visit(FIELD(_pages));
    visit(FIELD(_backButton));
    visit(FIELD(_mainButton));
    visit(FIELD(_dialogButton));
    visit(FIELD(_dialog));
}

// --- the whole ---

Ref<MenuSample> MenuSample::Make() {
    // Each call makes a new canvas with its own copy of the menu below it.
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    return Assets::Load<Object>("UI/Samples/Menu")
        ->Clone(Ref<Object>(&canvas->GetObject()))
        ->Find<MenuSample>();
}

void MenuSample::OnStart() {
    // Button i opens screen i, so _screens needs the order of _tabButtons and at least as many
    // entries. The default tab is selected only once all are on the bar.
    for (size_t i = 0; i < _tabButtons.size(); ++i) _tabs->Add(_tabButtons[i], _screens[i]);
    _tabs->SelectDefaultTab();
}

void MenuSample::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_tabs));
    visit(FIELD(_tabButtons));
    visit(FIELD(_screens));
}

}  // namespace game
