#pragma once

#include "backend/rpc/remote/marketplace_remote_event_listener.h"
#include "backend/rpc/remote/marketplace_remote_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "engine/assets/assets.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/test_touch.h"
#include "inventory/inventory_test.h"

namespace game {

// The market's screens over a scripted back end. The player, "me", has 100 gold and the items 1 to 3, skins
// of a rifle; the marketplace keeps a twentieth, but 0.10 at least.
class MarketTest : public InventoryTest {
protected:
    static constexpr int Skin = 44003;

    MarketTest() {
        OrvexPlayerService::Instance()->Player = std::make_shared<OrvexPlayer>("me", "", "Me", "");
        Define(Skin, {{"value", "3"}, {"collection", "Furious"}});
        definitions.back().set_canbetraded(true);
        for (const int item : {1, 2, 3}) Own(item, Skin);
        market = Add<OrvexMarketplaceService>();
        Add<OrvexSettingsService>();
        backEnd.Answer(&MarketplaceRemoteService::GetMarketplaceSettings, [this] {
            schema::marketplace::MarketplaceSettings settings;
            settings.set_enabled(isEnabled);
            settings.set_currencyid(102);
            settings.set_commissionpercent(0.05f);
            settings.set_mincommission(0.1f);
            return settings;
        });
        backEnd.Answer(&MarketplaceRemoteService::GetPlayerOpenRequests,
                       [] { return std::vector<schema::marketplace::OpenRequest>(); });
        backEnd.Answer(&MarketplaceRemoteService::GetPlayerProcessingRequests,
                       [] { return std::vector<schema::marketplace::ProcessingRequest>(); });
        Start();
        market->Load();
        market->PostLoad();
        market->BindEvents();
    }

    // Makes a screen as the game has it, initialised.
    template <class T>
    Ref<T> Make(const char* path) {
        const Ref<T> screen = Assets::Load<Object>(path)->Clone(canvas)->Find<T>();
        if (captured.Count("error") > 0) ADD_FAILURE() << captured.Text();
        screen->Init();
        return screen;
    }
    Ref<Object> Find(const char* name) const { return canvas->FindDeep(name); }
    std::string TextOf(const char* name) const { return Find(name)->Find<Text>()->GetText(); }
    void Press(const char* name) {
        Loop::Step(0.016f);
        Tap(*Find(name));
    }
    // Types a text in place of what stands there.
    void Type(const char* name, const std::string& text) {
        const Ref<InputField> field = Find(name)->Find<InputField>();
        field->SetText(text);
        field->EditEnded(text);
    }

    static schema::marketplace::OpenRequest Sale(const std::string& id, float price,
                                                 const char* seller = "her") {
        schema::marketplace::OpenRequest sale;
        sale.set_id(id);
        sale.set_type(schema::marketplace::SALE_REQUEST);
        sale.set_itemdefinitionid(Skin);
        sale.set_price(price);
        sale.mutable_creator()->set_id(seller);
        return sale;
    }

    bool isEnabled = true;
    Ref<OrvexMarketplaceService> market;
    CapturedLog captured;
    const Ref<Object> canvas{&Object::MakeWith<Canvas>("Canvas")->GetObject()};
};

}  // namespace game
