#pragma once

#include "inventory/collection_id.h"
#include "items/shop_tab_controller.h"

namespace game {

// Collections that are sold whole. A tap shows what is in one, and its button to buy it.
class PacksTabController : public TabController<PacksTabController> {
public:
    struct Pack {
        CollectionId collectionId = CollectionId::None;
        Ref<ShopItemView> shopItemView;
        // The price in gold.
        int32_t price = 0;
        void VisitFields(FieldVisitor& visit);
    };

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override {}
    void OnClose() override {}

private:
    std::vector<Pack> _packs;
};

}  // namespace game
