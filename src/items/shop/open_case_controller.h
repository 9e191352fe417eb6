#pragma once

#include "items/shop/opening_controller.h"
#include "ui/graphics_color_set.h"

namespace game {

// What a case, a box or a sticker pack may hold. The player opens one that they have, or goes on to buy one.
class OpenCaseController : public OpeningController<OpenCaseController> {
public:
    using TabController::Open;
    // Opens the screen with an item that the player may open. ArgumentNullException for none, as below.
    void Open(const InventoryItemRef& item);
    // Opens the screen to look at a kind of container, and perhaps buy it.
    void Open(const ItemDefinitionRef& itemDefinition);
    void Init() override;
    // Reads the pictures of what a container may hold, for a player who is about to open it. Nothing happens
    // for other items.
    static void Prepare(const OrvexInventoryItemDefinition& container);

    // How often the roulette shows an item among the others. What the player gets is up to the back end.
    static int GetRouletteWeight(const OrvexInventoryItemDefinition& definition);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    const OrvexInventoryItemDefinition& Container() const override;
    Definitions GetDefinitions() const override { return ContentsOf(Container()); }
    std::vector<int32_t> GetValues() const override;
    virtual void RefreshEmblem();
    void OnButtonClick() override;
    void OnReceived(const InventoryItemRef& received) override;
    void OnResultShown(const InventoryItemRef& received) override;

private:
    static Definitions ContentsOf(const OrvexInventoryItemDefinition& container);
    // Whether a container is a case; the others are boxes.
    static bool IsCaseLike(const OrvexInventoryItemDefinition& container);
    void BindContentCells();
    void OnContentClick(const PointerEvent& event, const std::any& model);
    Task<> OpenCase();
    void OpenBuyScreen();

    Ref<Image> _collectionEmblemImage;
    GraphicsColorSet _colorGraphics;
    Ref<Sprite> _caseButtonSprite;
    Ref<Sprite> _boxButtonSprite;

    // The player's own container; none while they only look.
    InventoryItemRef item;
    ItemDefinitionRef definition;
};

}  // namespace game
