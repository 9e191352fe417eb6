/*
 * Fills a screen of three tabs with made-up data: friends with a chat, a grid of skins, and sales.
 * Each model is computed from its number, so a page has the same content whenever it is loaded.
 * The tabs for friends and sales are their own data sources: in OnInit they hand themselves to
 * their list and start a reload, then answer each request after a short wait. The skin grid gets
 * all its models at once.
 */
#include "ui/lists/lists_sample.h"

#include "core/routine_await_bridge.h"
#include "engine/assets/assets.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(FriendRowSample);
REGISTER_CLASS(FriendListSample);
REGISTER_CLASS(ChatLineSample);
REGISTER_CLASS(ChatListSample);
REGISTER_CLASS(FriendsSample);
REGISTER_CLASS(SkinCellSample);
REGISTER_CLASS(SkinGridSample);
REGISTER_CLASS(SkinsSample);
REGISTER_CLASS(SalePagesSample);
REGISTER_CLASS(SalesSample);
REGISTER_CLASS(ListsSample);
REGISTER_CLASS(RateFieldSample);

namespace {

constexpr int friendCount = 5000;
constexpr int skinCount = 3000;
constexpr int saleCount = 30;

constexpr const char* firstNames[] = {"Night", "Iron",   "Silent", "Lucky", "Red",
                                      "Frost", "Desert", "Old",    "Quick", "Blue"};
constexpr const char* lastNames[] = {"fall",  "fox",   "hawk", "wolf",  "shot", "bear",
                                     "storm", "ghost", "crow", "stone", "bit"};
constexpr const char* skinNames[] = {"Sandstorm", "Nebula",  "Carbon",     "Tiger",
                                     "Snowdrift", "Phantom", "Necromancer"};
constexpr const char* weapons[] = {"AKR",  "M4",  "AWM", "Deagle", "P90", "FAMAS",
                                   "M110", "USP", "MP7", "G22",    "M40"};
constexpr const char* lines[] = {
    "gg", "Play?", "That last round...", "Ready when you are", "On my way", "Who has the bomb?"};

template <size_t N>
std::string Pick(const char* const (&of)[N], int number) {
    // Wraps around, so the number may be larger than the table: 12 picks index 2 of the ten first
    // names.
    return of[size_t(number) % N];
}

SampleFriendRef MakeFriend(int number) {
    const auto made = std::make_shared<SampleFriend>();
    made->name = Pick(firstNames, number) + Pick(lastNames, number / 3);
    // Friend 100 would be called Nightfall again, like friend 0; below 100 no name comes twice.
    if (number >= 100) made->name += std::to_string(number);
    // Levels run from 1 to 90; friend 12 gets 1 + 444 % 90 = 85.
    made->level = 1 + number * 37 % 90;
    // Friend 12 has 12 messages, friend 50 has none. Those with an even index, and so the newest,
    // come from the friend.
    for (int i = 0; i < number % 50; ++i) {
        made->messages.push_back((i % 2 ? "You: " : made->name + ": ") + Pick(lines, number + i * 5));
    }
    return made;
}

// A routine that the tasks of the sales tab can await.
Routine Pause(float seconds) {
    co_yield Wait::Seconds(seconds);
}

}  // namespace

// --- friends ---

void FriendRowSample::Show(const SampleFriend& shown) {
    _name->SetText(shown.name);
    _status->SetText("Level " + std::to_string(shown.level));
}

void FriendRowSample::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_name));
    visit(FIELD(_status));
    visit(FIELD(_selected));
}

// Rows are reused for other friends, so the mark is set both ways here; otherwise it would stay on
// from the friend shown before.
void FriendListSample::UpdateRow(RowData& row) {
    row.View->Show(*row.Model);
    row.View->_selected->SetActive(row.Selected);
}

void ChatLineSample::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

void FriendsSample::OnInit() {
    _friends->ItemSelectedHandler = [this](const SampleFriendRef& chosen) {
        _chat->SetContent(chosen->messages);
    };
    _message->EditEnded.Add([this](const std::string& text) {
        if (text.empty()) return;
        // Index 0, as the newest message stands first.
        _chat->InsertContent("You: " + text, 0);
        _message->SetText("");
    });
    _friends->Init(Ref<IPagedDataSource<SampleFriendRef>>(this), 50);
    _friends->Reload();
}

void FriendsSample::LoadCount(Action<int> success, Failed) {
    success(friendCount);
}

void FriendsSample::LoadData(int page, int size, Action<const std::vector<SampleFriendRef>&> success,
                             Failed failed) {
    // Only page 2 gets as far as the exchange, so its first request fails and later ones are
    // answered.
    const bool fails = page == 2 && !std::exchange(hasFailed, true);
    BackendActionRunner::RunRoutine(Answer(page, size, success, failed, fails));
}

// Works on its own copies of the arguments, so nothing of the tab is touched after the wait. With
// 50 to a page, page 99 holds friends 4950 to 4999 and is full; page 100 is empty, which marks the
// end.
Routine FriendsSample::Answer(int page, int size, Action<const std::vector<SampleFriendRef>&> success,
                              Failed failed, bool fails) {
    co_yield Wait::Seconds(0.3f);
    if (fails) {
        failed(std::make_exception_ptr(InvalidOperationException("This fails once")));
        co_return;
    }
    std::vector<SampleFriendRef> friends;
    for (int i = page * size; i < std::min((page + 1) * size, friendCount); ++i)
        friends.push_back(MakeFriend(i));
    success(friends);
}

void FriendsSample::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_friends));
    visit(FIELD(_chat));
    visit(FIELD(_message));
}

// --- skins ---

void SkinCellSample::Show(int skin, std::string detail) {
    // Skin 25 becomes "Deagle Phantom": 25 % 11 = 3 for the weapon, 12 % 7 = 5 for the name.
    const std::string weapon = Pick(weapons, skin);
    _picture->SetSprite(Assets::Load<Sprite>("Weapons/" + weapon + "/" + weapon + "_Preview"));
    _name->SetText(weapon + " " + Pick(skinNames, skin / 2));
    _detail->SetText(std::move(detail));
}

void SkinCellSample::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_picture));
    visit(FIELD(_name));
    visit(FIELD(_detail));
    visit(FIELD(_selected));
}

void SkinGridSample::UpdateRow(RowData& row) {
    // Models count from 0, the numbers on the cells from 1.
    row.View->Show(row.Model, "No. " + std::to_string(row.Model + 1));
    row.View->_selected->SetActive(row.Selected);
}

void SkinsSample::OnInit() {
    std::vector<int> skins;
    for (int i = 0; i < skinCount; ++i) skins.push_back(i);
    _skins->Init();
    _skins->SetContent(std::move(skins));
}

void SkinsSample::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_skins));
}

// --- sales ---

void SalePagesSample::ShowCell(const Ref<SkinCellSample>& cell, const int& skin) {
    // Prices run from 3 to 92: skin 10 costs 130 % 90 + 3 = 43.
    cell->Show(skin, std::to_string(skin * 13 % 90 + 3) + " G");
}

void SalePagesSample::OnCellSelected(const Ref<SkinCellSample>& cell, const int&, const PointerEvent&) {
    // Takes both texts from the cell, so the question names the price that the player sees.
    Dialogs::Message(cell->_name->GetText(), "Yours for " + cell->_detail->GetText() + "?", nullptr);
}

void SalesSample::OnInit() {
    _sales->Init(Ref<IAsyncPagedDataSource<int>>(this));
    _sales->Reload();
}

Task<int> SalesSample::LoadCount() {
    co_await Pause(0.2f);
    co_return saleCount;
}

Task<std::vector<int>> SalesSample::LoadData(int page, int size) {
    co_await Pause(0.5f);
    std::vector<int> sales;
    // A page that would start at 30 or later comes back empty.
    for (int i = page * size; i < std::min((page + 1) * size, saleCount); ++i) sales.push_back(i);
    co_return sales;
}

void SalesSample::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_sales));
}

// --- the screen ---

void ListsSample::OnInit() {
    _tabs->Add(_friendsTab, _friends);
    _tabs->Add(_skinsTab, _skins);
    _tabs->Add(_salesTab, _sales);
    SampleScreen::OnInit();
}

void ListsSample::OnOpen() {
    // A tab that was chosen earlier stays when the screen is opened again.
    if (!_tabs->CurrentController()) _tabs->SelectDefaultTab();
}

void ListsSample::VisitFields(FieldVisitor& visit) {
    SampleScreen::VisitFields(visit);
    visit(FIELD(_tabs));
    visit(FIELD(_friendsTab));
    visit(FIELD(_friends));
    visit(FIELD(_skinsTab));
    visit(FIELD(_skins));
    visit(FIELD(_salesTab));
    visit(FIELD(_sales));
}

void RateFieldSample::OnCreate() {
    SelectField::OnCreate();
    // The choices are set before the value, which is one of them.
    Models = {30, 60, 90, 120};
    SetValue(60);
}

void RateFieldSample::ShowValue(const Ref<Text>& text, const Ref<Image>&, const int& value) {
    text->SetText(std::to_string(value));
}

}  // namespace game
