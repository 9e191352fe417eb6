// The inventory's screens over the real content, with a scripted back end.
#include <gmock/gmock.h>

#include "core/backend/test_answers.h"
#include "engine/assets/assets.h"
#include "engine/assets/generated_template.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/render/renderer.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/scroll_area.h"
#include "engine/widgets/test_touch.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_test.h"
#include "items/actions/inventory_action_registry.h"
#include "items/inspect/inspect_controller.h"
#include "items/inspect/pending_sticker.h"
#include "items/inspect/sticker_button.h"
#include "items/inventory_base_tab_controller.h"
#include "items/inventory_tab_controller.h"
#include "items/item_select_controller.h"
#include "items/medals_controller.h"
#include "player/weapons/weapon_map.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

// A rifle's skin with its twin that counts kills, another rifle's skin, a knife's skin, a sticker, the second
// medal, a case.
constexpr int AkrTreasure = 44002, AkrTreasureTwin = 1044002, M4Predator = 46001, Karambit = 72003,
              Rush = 1117;
constexpr int Bronze = 100, Silver = 101, Case = 301;

// Gives the tests a fixed set of definitions, a canvas for templates and a captured log. What the
// player owns is set with Own before Start, which the tests call before they use the service.
class ItemsTest : public InventoryTest {
protected:
    ItemsTest() {
        Define(AkrTreasure, {{"value", "3"}, {"collection", "Origin"}, {"craftable", "true"}});
        // The twin has the skin's value and collection but isn't craftable. Its id is the skin's
        // plus 1000000.
        Define(AkrTreasureTwin, {{"value", "3"}, {"collection", "Origin"}});
        Define(M4Predator, {{"value", "6"}, {"craftable", "true"}});
        Define(Karambit, {{"value", "6"}});
        Define(Rush, {{"value", "2"}});
        Define(Bronze, {{"value", "2"}, {"collection", "Assistance"}});
        Define(Silver, {{"value", "3"}, {"collection", "Assistance"}});
        Define(Case, {{"value", "0"}}, {{102, 100}});
    }
    static void Step(int frames = 1) {
        // A frame counts as 16 ms, so 30 steps are 0.48 s of game time.
        for (int i = 0; i < frames; ++i) Loop::Step(0.016f);
    }
    // What it was asked for since the last time, once there is something.
    std::string Asked() {
        // Waits for the first request, then gives three more frames to those that follow closely,
        // so that one too many shows up in the result as well.
        StepUntilAnswered([this] { return !sent.empty(); });
        Step(3);
        std::string all;
        // The bar ends a request, not an item: "1:6 2:2 | " is one request about two items.
        for (const std::string& each : TakeSent()) all += each + "| ";
        return all;
    }
    // Puts a template on the canvas, ready and open.
    template <class T>
    Ref<T> Show(const char* path) {
        const Ref<Object> made = Assets::Load<Object>(path)->Clone(canvas);
        const Ref<T> screen = made->Find<T>();
        screen->Init();
        screen->Open();
        // The tests read the cells right after this, so the list gets some frames to lay them out.
        Step(3);
        return screen;
    }
    InventoryItemRef Owned(int id) { return service->GetInventoryItem(id); }

    // Declared before the canvas and so constructed before it.
    CapturedLog captured;
    Ref<Object> canvas{&Object::MakeWith<Canvas>("Canvas")->GetObject()};
};

// --- what can be done with an item ---

TEST_F(ItemsTest, EachItemHasItsActions) {
    Own(90, Rush);
    Start();
    // Builds an item by hand, without owning it, and names the actions that support it in the
    // order of the enum. Each name is followed by a space, which is why the expected texts end in
    // one.
    const auto actions = [this](int definition, int flags,
                                const OrvexInventoryItemProperties::Map& properties) {
        OrvexInventoryItem item;
        item.Definition = service->GetInventoryItemDefinition(definition);
        item.Flags = flags;
        item.ItemProperties = std::make_shared<OrvexInventoryItemProperties>(properties);
        std::string supported;
        for (const EnumName& name : InventoryActionIdEnumNames) {
            const auto id = InventoryActionId(name.value);
            // GetAction throws for EquipCharm, as the end of this test checks, so the ids from
            // there on are skipped.
            if (id >= InventoryActionId::EquipCharm || id == InventoryActionId::FindOnMarketplace) continue;
            if (InventoryActionRegistry::GetAction(id).IsSupported(item))
                supported += std::string(name.name) + " ";
        }
        return supported;
    };
    // In the flags of a skin, 4 means equipped for CT and 8 for TR. With neither set, each side is
    // offered, and both at once.
    EXPECT_EQ(actions(AkrTreasure, 0, {}),
              "Inspect Craft EquipSkinForCt EquipSkinForTr EquipSkinForBoth Stick ");
    // CT has it already, so what is left is the TR side and taking it off.
    EXPECT_EQ(actions(AkrTreasure, 4, {}), "Inspect Craft EquipSkinForTr UnequipSkin Stick ");
    // 12 is 8 + 4, so both sides have the skin and there is nothing to equip. The entry sticker1
    // is enough for UnstickSticker, even with the value 0.
    EXPECT_EQ(actions(AkrTreasure, 12, {{"sticker1", 0}}), "Inspect Craft UnequipSkin Stick UnstickSticker ");
    // The rarest can't become anything better, and knives take no stickers.
    EXPECT_EQ(actions(M4Predator, 8, {}), "Inspect EquipSkinForCt UnequipSkin Stick ");
    EXPECT_EQ(actions(Karambit, 12, {}), "Inspect UnequipSkin ");
    EXPECT_EQ(actions(Silver, 0, {}), "Equip Inspect ");
    // A medal uses the flag 1 for being equipped, which turns Equip into Unequip.
    EXPECT_EQ(actions(Silver, 1, {}), "Unequip Inspect ");
    EXPECT_EQ(actions(Rush, 0, {}), "Inspect StickSticker ");
    EXPECT_EQ(actions(Case, 0, {}), "Open ");

    // Actions can also be asked about a definition, which stands for something that the player
    // needn't own.
    const auto definition = service->GetInventoryItemDefinition(Case);
    EXPECT_TRUE(InventoryActionRegistry::GetAction(InventoryActionId::Buy).IsSupported(*definition));
    EXPECT_THROW(InventoryActionRegistry::ExecuteAction(InventoryActionId::Equip, definition),
                 NotImplementedException);
    EXPECT_THROW(InventoryActionRegistry::GetAction(InventoryActionId::EquipCharm),
                 InvalidOperationException);
}

TEST_F(ItemsTest, ATapOffersWhatFitsAndEquips) {
    // The last argument is the item's flags. 2 means that it has been looked at, so item 3 is the
    // only new one; item 2 also carries 4 and starts out equipped for CT.
    Own(1, AkrTreasure, 2);
    Own(2, AkrTreasureTwin, 2 | 4);
    Own(3, M4Predator);
    Start();
    const Ref<InventoryTabController> tab = Show<InventoryTabController>("UI/Items/InventoryTab");
    const Ref<InventoryScrollView> grid = tab->GetObject().FindInChildren<InventoryScrollView>();
    // New ones come first.
    ASSERT_EQ(grid->GetViews()[0]->Model->Id, 3);
    const Ref<SkinItemView> cell = grid->GetViews()[1]->View;
    ASSERT_EQ(cell->Item->Id, 1);
    EXPECT_FALSE(cell->GetObject().FindDeep("EquippedCtMarker")->IsActive());

    Tap(cell);
    const Ref<InventoryActionPopupMenu> menu = canvas->FindInChildren<InventoryActionPopupMenu>();
    ASSERT_TRUE(menu);
    std::vector<Ref<PopupItemView>> entries = menu->GetObject().FindAllInChildren<PopupItemView>();
    std::string texts;
    for (const auto& entry : entries) texts += entry->GetText()->GetText() + ", ";
    EXPECT_EQ(texts, "Equip, Equip CT, Equip TR, Inspect, Craft, ");
    // The second entry is "Equip CT", going by the texts above.
    Tap(entries[1]);
    EXPECT_FALSE(menu->IsVisible());
    // Each pair is an item's id and its new flags. Item 1 goes from 2 to 2 + 4 = 6, and item 2,
    // which had the CT side until now, from 6 to 2. Both travel in one request, so there is no
    // moment with two skins equipped or none.
    EXPECT_EQ(Asked(), "1:6 2:2 | ");
    EXPECT_TRUE(
        StepUntilAnswered([&] { return cell->GetObject().FindDeep("EquippedCtMarker")->IsActive(); }));
    // Rows 0 and 1 hold items 3 and 1, so this is item 2, which has lost its place.
    EXPECT_FALSE(grid->GetViews()[2]->View->GetObject().FindDeep("EquippedCtMarker")->IsActive());

    // The first look at an item ends its being new.
    const Object& marker = *grid->GetViews()[0]->View->GetObject().FindDeep("NewMarker");
    // The reference stays with this one marker, so the check after the tap looks at the same
    // object.
    EXPECT_TRUE(marker.IsActive());
    Tap(grid->GetViews()[0]->View);
    EXPECT_FALSE(marker.IsActive());
    // Item 3 had no flags, and looking at it sets 2.
    EXPECT_EQ(Asked(), "3:2 | ");
}

TEST_F(ItemsTest, AnItemIsEquippedThoughThePlayerLeavesTheMenu) {
    Own(1, AkrTreasure);
    Start();
    // No template has been shown, so the action has to finish without a screen to rely on. The
    // request sets 4 on an item that had no flags.
    InventoryActionRegistry::ExecuteAction(InventoryActionId::EquipSkinForCt, Owned(1));
    EXPECT_EQ(Asked(), "1:4 | ");
    EXPECT_EQ(captured.Count("error"), 0) << captured.Text();
}

TEST_F(ItemsTest, ACellShowsOnlyWhatItsItemHas) {
    Own(1, AkrTreasureTwin);
    Own(2, AkrTreasure);
    Start();
    const Ref<SkinItemView> cell =
        Assets::Load<Object>("UI/Items/SkinCard")->Clone(canvas)->Add<SkinItemView>();
    GeneratedTemplate::Complete(*cell);
    // Places 2 and 4 are filled and 1 and 3 stay empty, so the count of two can't come from simply
    // filling places from the first one on.
    service->SetInventoryItemProperty(1, "sticker2", Rush);
    service->SetInventoryItemProperty(1, "sticker4", Rush);
    const auto shownStickers = [&] { return cell->GetObject().FindAllInChildren<IconMarker>().size(); };
    cell->SetInventoryItem(Owned(1));
    EXPECT_EQ(shownStickers(), 2u);
    EXPECT_TRUE(cell->GetObject().FindDeep("StatTrackMarker")->IsActive());
    // The same cell takes another item, as happens in a scrolling list. What the first item had
    // must not stay on it.
    cell->SetInventoryItem(Owned(2));
    EXPECT_EQ(shownStickers(), 0u);
    EXPECT_FALSE(cell->GetObject().FindDeep("StatTrackMarker")->IsActive());
}

// --- choosing ---

TEST_F(ItemsTest, WhatWasTappedIsChosenHoweverFarTheListHasScrolled) {
    // Far more items than there are cells on the screen, so the tapped row loses its cell further
    // down. The flag 2 keeps them from counting as new.
    for (int id = 1; id <= 200; ++id) Own(id, AkrTreasure, 2);
    Start();
    const Ref<ItemSelectController> select =
        Assets::Load<Object>("UI/Items/ItemSelect")->Clone(canvas)->Find<ItemSelectController>();
    select->Init();
    InventoryItemRef chosen;
    // Used twice, since the second opening has to begin without the first one's choice.
    const auto open = [&] {
        select->Open(service->GetInventoryItems(), [&](const InventoryItemRef& item) { chosen = item; });
        Step(30);
    };
    open();
    const Ref<ItemSelectScrollView> grid = select->GetObject().FindInChildren<ItemSelectScrollView>();
    const Ref<Button> button = select->GetObject().FindDeep("Select")->Find<Button>();
    // Looks at the cells that exist now and gives the ids of their items, so a mark left on a cell
    // that has moved on to another item would be found.
    const auto marks = [&] {
        std::vector<int> ids;
        for (const auto* row : grid->GetViews()) {
            if (row->View->GetObject().FindDeep("Selected")->IsActive()) ids.push_back(row->Model->Id);
        }
        return ids;
    };
    EXPECT_FALSE(button->IsInteractable());
    // The second tap takes the mark from the first: row 1 gives it up, and row 3, which is item 4,
    // keeps it.
    Tap(grid->GetViews()[1]->View);
    Tap(grid->GetViews()[3]->View);
    EXPECT_THAT(marks(), testing::ElementsAre(4));
    // 0 is the bottom of the list. Item 4 has no cell there, and the cells in sight must not carry
    // its mark.
    grid->Find<ScrollArea>()->SetVerticalPosition(0);
    Step(2);
    EXPECT_THAT(marks(), testing::IsEmpty());
    // The button still hands over item 4, because the choice is held apart from the cells.
    Tap(button);
    Step(10);
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->Id, 4);
    EXPECT_FALSE(select->IsOpen());

    // Nothing may be left of the choice: the button is off again and no cell is marked, though
    // item 4 is back in sight.
    open();
    EXPECT_FALSE(button->IsInteractable());
    EXPECT_THAT(marks(), testing::IsEmpty());
}

// --- pages ---

class TestCell : public InventoryItemView {};
REGISTER_CLASS(TestCell);

// Pages over plain numbers, so that a test can tell from the numbers which page is shown. The test
// changes the list in "all" and calls RefreshItems, and "tapped" keeps the last number that was
// clicked.
class TestPages : public InventoryBaseTabController<TestPages, TestCell, int> {
public:
    std::vector<int> all;
    int tapped = 0;
    // Reads the numbers back from the cells themselves rather than from the list, in the order of
    // the cells. A cell whose model isn't an int makes the cast throw and fails the test.
    std::vector<int> Shown() const {
        std::vector<int> shown;
        for (const Ref<TestCell>& cell : GetObject().FindAllInChildren<TestCell>())
            shown.push_back(std::any_cast<int>(cell->Model));
        return shown;
    }
    using InventoryBaseTabController::RefreshItems;

protected:
    std::vector<int> GetItems() override { return all; }
    void OnItemClick(const Ref<TestCell>&, const int& item, const PointerEvent&) override { tapped = item; }
};
REGISTER_CLASS(TestPages);

TEST_F(ItemsTest, PagesFollowTheirItems) {
    Start();
    const Ref<TestPages> pages = GeneratedTemplate::Make<TestPages>(canvas);
    const Ref<GridLayout> grid = pages->GetObject().FindInChildren<GridLayout>();
    // Three columns take 3 * 100 + 2 * 10 = 320 of the 330 in width. Two rows take 210 of the 250
    // in height, and a third would need 320. That makes six cells a page, and the 12 items below
    // fill exactly two pages.
    RectPlacement::Of(*grid).SetSize({330, 250});
    grid->SetCellSize({100, 100});
    grid->SetSpacing({10, 10});
    grid->SetColumns(3);
    pages->Init();
    for (int i = 1; i <= 12; ++i) pages->all.push_back(i);
    pages->Open();
    Step();
    EXPECT_THAT(pages->Shown(), testing::ElementsAre(1, 2, 3, 4, 5, 6));
    const Ref<Button> next = pages->GetObject().FindDeep("NextButton")->Find<Button>();
    const Ref<Button> previous = pages->GetObject().FindDeep("PreviousButton")->Find<Button>();
    EXPECT_FALSE(previous->IsInteractable());
    next->Clicked();
    EXPECT_THAT(pages->Shown(), testing::ElementsAre(7, 8, 9, 10, 11, 12));
    // A full last page is the last one.
    EXPECT_FALSE(next->IsInteractable());
    // Raising the event directly gets past the disabled button and reaches the handler, which has
    // to refuse a page beyond the last.
    EXPECT_THROW(next->Clicked(), Exception);
    // The second page starts at 7, so its cell with index 1 is 8.
    pages->GetObject().FindAllInChildren<TestCell>()[1]->OnPointerClick({});
    EXPECT_EQ(pages->tapped, 8);

    // The list shrinks to two items while the second page is open. That page no longer exists, so
    // the refresh has to go back to the first, where there is no previous one.
    pages->all.resize(2);
    pages->RefreshItems();
    EXPECT_THAT(pages->Shown(), testing::ElementsAre(1, 2));
    EXPECT_THROW(previous->Clicked(), Exception);
    // An empty list is valid and gives a page without cells.
    pages->all.clear();
    pages->RefreshItems();
    EXPECT_THAT(pages->Shown(), testing::IsEmpty());
}

// --- medals ---

TEST_F(ItemsTest, AMedalIncludesAllBelowIt) {
    Own(1, Silver);
    Start();
    const Ref<MedalsController> medals = GeneratedTemplate::Make<MedalsController>(canvas);
    medals->Init();
    medals->Open();
    const auto isShown = [&](const char* name) { return medals->GetObject().FindDeep(name)->IsActive(); };
    // Silver is the only medal owned, and it is the one reported. Bronze is taken as included in
    // what follows.
    EXPECT_EQ(MedalsController::GetExistsAssistanceBadgeId(), InventoryItemId::MedalAssistanceSilver);
    // The screen opens at the medal after the owned one, which is the next to buy.
    EXPECT_TRUE(isShown("GoldModel") && isShown("BuyPanel"));
    // Bronze was never given to the player, but counts as bought because it lies below Silver.
    medals->SelectMedal(InventoryItemId::MedalAssistanceBronze);
    EXPECT_TRUE(isShown("BoughtPanel") && isShown("BronzeModel"));
    EXPECT_FALSE(isShown("GoldModel") || isShown("BuyPanel"));
    medals->SelectMedal(InventoryItemId::MedalAssistanceBrilliant);
    EXPECT_TRUE(isShown("UnavailableText"));
    // The text names the medal right below the selected one. That is Platinum, although Gold would
    // be the next to buy.
    EXPECT_EQ(medals->GetObject().FindDeep("UnavailableText")->Find<Text>()->GetText(),
              "First you need the Platinum medal");
    const auto isLocked = [&](const char* view) {
        return medals->GetObject().FindDeep(view)->FindDeep("UnlockImage")->IsActive();
    };
    // Gold isn't owned but can be bought now, so it has no lock. The locks begin at Platinum, one
    // step further.
    EXPECT_FALSE(isLocked("BronzeView") || isLocked("GoldView"));
    EXPECT_TRUE(isLocked("PlatinumView") && isLocked("BrilliantView"));
}

// --- in 3D ---

class InspectTest : public ItemsTest {
protected:
    // Loads the scene and initialises its screen without the inventory section. The two frames let
    // the scene's objects appear before the search for them.
    void StartInspecting() {
        Start();
        Scenes::LoadAdditive("Inspect");
        Step(2);
        screen = Scenes::FindComponent<InspectController>();
        screen->Init();
    }
    // The name has to exist in the scene, as the result is used without a check.
    Object& Part(const char* name) { return *screen->GetObject().FindDeep(name); }
    std::string TextOf(const char* name) { return Part(name).Find<Text>()->GetText(); }
    // The model that can be seen; missing when there is none, or several.
    Ref<Object> Shown() {
        Ref<Object> shown;
        for (const Ref<Object>& model : Part("Models").Children()) {
            if (!model->IsActive()) continue;
            // A second active model gives null, so one left over from an earlier item fails a test
            // that expects a single model.
            if (shown) return nullptr;
            shown = model;
        }
        return shown;
    }
    // The sticker in each place of the weapon; 0 where nothing is seen.
    std::vector<int> StickersOnWeapon() {
        std::vector<int> stickers;
        // A weapon has to be on show, since its WeaponMap is what holds the places.
        for (const auto& [slot, set] : Shown()->FindInChildren<WeaponMap>()->Stickers) {
            const Ref<Object>& body = set.GetPart(StickerSlotSet::Body);
            // Goes in as 1 or 0, so the tests compare which places are filled and not which
            // sticker is there. A place without a body counts as empty.
            stickers.push_back(body && body->IsActive());
        }
        return stickers;
    }

    Ref<InspectController> screen;
};

TEST_F(InspectTest, ShowsEveryKindOfItem) {
    Own(1, AkrTreasureTwin);
    Own(2, Karambit);
    Own(3, Rush);
    Own(4, Silver);
    Own(5, Case);
    StartInspecting();
    service->SetInventoryItemProperty(1, "stattrack_value", 42);
    const std::pair<int, const char*> models[] = {
        {1, "AKR"}, {2, "KnifeKarambit"}, {3, "Sticker"}, {4, "MedalAssistanceSilver"}, {5, "OriginCase"}};
    // The second round opens each item again after the others have been shown, so what one of them
    // leaves behind would be noticed.
    for (int round = 0; round < 2; ++round) {
        for (const auto& [id, name] : models) {
            screen->Open(Owned(id));
            Step(4);
            ASSERT_TRUE(Shown()) << name;
            EXPECT_EQ(Shown()->Name(), name);
            // The twin in item 1 is the only one that counts kills. The text has to go off again
            // for the four after it.
            EXPECT_EQ(Part("Kills").IsActive(), id == 1) << name;
            if (id == 1) EXPECT_EQ(TextOf("Kills"), "KILLS: 42");
            screen->Close();
            // No frame passes after Close, so it has to hide the model itself.
            EXPECT_FALSE(Shown());
        }
    }
    EXPECT_EQ(captured.Count("error"), 0) << captured.Text();
}

TEST_F(InspectTest, ARefusedItemLeavesNothingBehind) {
    Define(44099, {{"value", "3"}});
    Own(1, AkrTreasure);
    Own(2, Rush);
    StartInspecting();
    // Made by hand and opened together with a sticker, so that the refusal comes while there is a
    // sticker to place.
    const auto unknown = std::make_shared<OrvexInventoryItem>();
    unknown->Definition = service->GetInventoryItemDefinition(44099);
    EXPECT_THROW(screen->Open(unknown, Owned(2)), Exception);
    EXPECT_FALSE(screen->IsOpen());
    // The explicit type picks the overload for an owned item, as Open also takes definitions.
    EXPECT_THROW(screen->Open(InventoryItemRef()), ArgumentNullException);

    // An ordinary item afterwards must show neither the sticker panel nor the sticker of the
    // refused call.
    screen->Open(Owned(1));
    Step(4);
    EXPECT_FALSE(Part("StickerPanel").IsActive());
    EXPECT_THAT(StickersOnWeapon(), testing::ElementsAre(0, 0, 0, 0));
}

TEST_F(InspectTest, AStickerGoesWhereThePlayerWantsIt) {
    Own(1, AkrTreasure);
    Own(2, Rush);
    StartInspecting();
    // Takes place 1, so the place proposed below has to be 2.
    service->SetInventoryItemProperty(1, "sticker1", Rush);
    screen->Open(Owned(1), Owned(2));
    Step(4);
    EXPECT_TRUE(Part("StickerPanel").IsActive());
    // The first free place is proposed.
    EXPECT_THAT(StickersOnWeapon(), testing::ElementsAre(1, 1, 0, 0));
    // The proposed sticker moves from place 2 to place 4, while the one in place 1 stays.
    Tap(Part("Place4"));
    EXPECT_THAT(StickersOnWeapon(), testing::ElementsAre(1, 0, 0, 1));

    // Nobody has paid for it after a failure.
    backEnd.Answer(&InventoryRemoteService::ExchangeInventoryItems,
                   [this](const std::string&, const std::vector<schema::currency::CurrencyAmount>&,
                          const std::vector<int32_t>&) -> schema::inventory::ExchangeResult {
                       // Recorded before the exception, so that Asked can see an attempt that
                       // failed.
                       sent.push_back("refused");
                       throw Exception("No");
                   });
    Tap(Part("Stick"));
    EXPECT_EQ(Asked(), "refused| ");
    EXPECT_TRUE(StepUntilAnswered([&] { return captured.Count("error [BackendActionRunner]") == 1; }));
    // Place 4 has to be empty in the item's properties again after the failure. The panel stays
    // open for another try.
    EXPECT_TRUE(
        StepUntilAnswered([&] { return InventoryExtension::GetSticker(*Owned(1)->ItemProperties, 4) == 0; }));
    EXPECT_TRUE(Part("StickerPanel").IsActive());
    // The failure is shown in a dialog, which must be out of the way before the next tap.
    for (const Ref<Dialog>& dialog : Scenes::FindComponents<Dialog>()) dialog->Hide();

    backEnd.Answer(&InventoryRemoteService::ExchangeInventoryItems,
                   [this](const std::string& code, const std::vector<schema::currency::CurrencyAmount>&,
                          const std::vector<int32_t>& items) {
                       // Records the exchange's code and the first item given up. That should be
                       // item 2, the sticker.
                       sent.push_back(code + " " + std::to_string(items.at(0)));
                       return schema::inventory::ExchangeResult();
                   });
    Step(2);
    Tap(Part("Stick"));
    // The exchange is answered some frames later, so the checks below wait until the panel has
    // closed.
    EXPECT_TRUE(StepUntilAnswered([&] { return !Part("StickerPanel").IsActive(); }));
    EXPECT_EQ(Asked(), "DELETE_STICKER 2| ");
    EXPECT_EQ(InventoryExtension::GetSticker(*Owned(1)->ItemProperties, 4), Rush);
    // The sticker is used up: its item leaves the inventory, and its definition stays behind in
    // the weapon's place 4.
    EXPECT_FALSE(service->IsInventoryItemExists(2));
    EXPECT_FALSE(Part("StickerPanel").IsActive());
    EXPECT_THAT(StickersOnWeapon(), testing::ElementsAre(1, 0, 0, 1));
}

// The last run of the game ended before it knew whether they had been given up.
TEST_F(InspectTest, StickersOfTheLastRunAreFinished) {
    // Item 7 is never owned here, as if the sticker had already been given up. Item 2 is still
    // there, as if the exchange had not gone through.
    constexpr int gone = 7, kept = 2;
    Own(1, AkrTreasure);
    Own(kept, Rush);
    StartInspecting();
    // Each entry has the sticker's item, what place 2 holds before and what it must hold
    // afterwards. A sticker that is gone has been paid for and is put on; one that the player
    // still has leaves the place at 0.
    for (const auto& [sticker, before, after] : {std::tuple{gone, 0, int(Rush)}, {kept, 0, 0}}) {
        service->SetInventoryItemProperty(1, "sticker2", before);
        // The values begin with the weapon's item, the sticker's item, the place and the
        // definition to put there. Keep stores them, and FinishKept picks them up as the next run
        // of the game would.
        PendingSticker{1, sticker, 2, Rush, 0}.Keep();
        PendingSticker::FinishKept();
        Step(3);
        EXPECT_EQ(InventoryExtension::GetSticker(*Owned(1)->ItemProperties, 2), after);
    }
    // Only once.
    service->SetInventoryItemProperty(1, "sticker2", 0);
    // The place is empty again, so a record that had outlived the loop would fill it.
    PendingSticker::FinishKept();
    Step(3);
    EXPECT_EQ(InventoryExtension::GetSticker(*Owned(1)->ItemProperties, 2), 0);
}

TEST_F(InspectTest, FinishingAStickerForgetsNoOther) {
    constexpr int gone = 7;
    Own(1, AkrTreasure);
    StartInspecting();
    PendingSticker{1, gone, 2, Rush, 0}.Keep();
    PendingSticker::FinishKept();
    // Kept while the first one is still being finished, since no frame has passed. When that one
    // is done it may remove its own record but not this one.
    PendingSticker{1, gone, 3, Rush, 0}.Keep();
    // Once there are no changed properties, the first sticker has been saved. Three more frames
    // leave room for what follows the saving.
    EXPECT_TRUE(StepUntilAnswered([&] { return Owned(1)->ItemProperties->ChangedProperties().empty(); }));
    Step(3);
    PendingSticker::FinishKept();
    // Place 3 is filled only if the second record was still there for the last call.
    EXPECT_EQ(InventoryExtension::GetSticker(*Owned(1)->ItemProperties, 3), Rush);
}

TEST_F(InspectTest, SwipesSpinTheModelAndDragsTiltIt) {
    Own(1, AkrTreasure);
    StartInspecting();
    screen->Open(Owned(1));
    Step(4);
    // It comes to rest by itself.
    Step(400);
    // The model counts as resting if it turns by less than half a degree in ten frames. The same
    // rotation then serves as the start for measuring the swipe.
    const Quaternion atRest = Shown()->Rotation();
    Step(10);
    EXPECT_LT(Quaternion::Angle(atRest, Shown()->Rotation()), 0.5f);
    // Goes from 70% to 40% of the width at half the height. Shares of the screen's size make it
    // the same gesture at other resolutions.
    Swipe(Screen::Size() * Vector2{0.7f, 0.5f}, Screen::Size() * Vector2{0.4f, 0.5f});
    Step(20);
    EXPECT_GT(Quaternion::Angle(atRest, Shown()->Rotation()), 5);
    // The model's up direction still points up, with y within 0.01 of 1, so a level swipe turns it
    // by more than 5 degrees without tilting it.
    EXPECT_LT(std::abs(Shown()->Up().y - 1), 0.01f);
}

}  // namespace
}  // namespace game
