#pragma once

#include "core/log/analytics_events.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "inventory/skin_resource_paths.h"
#include "items/shop/roulette_stage.h"
#include "ui/close_button.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"
#include "ui/model_view.h"
#include "ui/sound/sound_manager.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The base of the screens on which a player opens something that they have: what may be in it, and a roulette
// that runs until the back end has answered, and then to what they got. Nobody can leave before that.
template <class T>
class OpeningController : public TabController<T> {
public:
    using Definitions = RouletteView::Items;

    void Init() override {
        if (this->IsInitialized()) return;
        TabController<T>::Init();
        contentsPool = std::make_unique<ViewPool<InventoryItemView>>(_setIncludeItemView, _setMaxItemsCount);
        _button->Clicked.Add(this, &OpeningController::OnButtonClick);
        _closeButton->CloseHandler = Action<>(this, &OpeningController::OnCloseClick);
    }
    bool IsFullScreen() const override { return true; }

    void VisitFields(FieldVisitor& visit) override {
        TabController<T>::VisitFields(visit);
        visit(FIELD(_setMaxItemsCount));
        visit(FIELD(_rouletteRandomCount));
        visit(FIELD(_titleText));
        visit(FIELD(_containerImage));
        visit(FIELD(_setIncludeItemView));
        visit(FIELD(_rouletteView));
        visit(FIELD(_rouletteStage));
        visit(FIELD(_button));
        visit(FIELD(_buttonText));
        visit(FIELD(_closeButton));
    }

protected:
    // The container that is opened.
    virtual const OrvexInventoryItemDefinition& Container() const = 0;
    // What the container may hold, in the order in which it is listed.
    virtual Definitions GetDefinitions() const = 0;
    // How often the roulette shows each of these.
    virtual std::vector<int32_t> GetValues() const = 0;
    virtual void OnButtonClick() = 0;
    // Called when the roulette begins to run to what the player got.
    virtual void OnReceived(const InventoryItemRef& received) = 0;
    // Called when what the player got has been shown.
    virtual void OnResultShown(const InventoryItemRef& received) = 0;

    // Overrides of both call their base.
    void OnOpen() override {
        Reset();
        _titleText->SetText(Container().DisplayName);
        ShowContainer();
        _button->SetInteractable(true);
        contentsPool->Reset();
        for (const ItemDefinitionRef& definition : GetDefinitions()) {
            if (!contentsPool->HasFree()) break;
            const Ref<InventoryItemView> cell = contentsPool->Get();
            cell->SetDefinition(*definition);
            cell->Model = definition;
        }
        contentsPool->HideUnused();
    }
    void OnClose() override {
        this->StopRoutine(std::exchange(resultRoutine, nullptr));
        ++visits;
        Reset();
    }

    bool IsBusy() const { return _rouletteView->IsPlaying() || _rouletteStage->IsShowingResult(); }
    // Opens the container. The request is made once the roulette runs.
    Task<> RunOpening(std::function<InventoryManager::Exchange()> request) {
        if (IsBusy()) co_return;
        _button->SetInteractable(false);
        // The player may be led elsewhere meanwhile, by a notice or a lost connection, and open something else.
        const auto isStillHere = [this, visit = visits] { return !this->IsMissing() && visit == visits; };
        std::exception_ptr failure;
        try {
            _rouletteView->PlayIdle(GetRouletteDefinitions());
            if (InventoryExtension::IsStickerPack(Container())) {
                SoundManager::Instance()->PlayStickerPackPopupOpen();
            } else {
                SoundManager::Instance()->PlayBoxPopupOpen();
            }
            const InventoryManager::Exchange opening = request();
            const std::shared_ptr<const OrvexInventoryResult> result = co_await opening;
            if (!result->HasItems()) throw Exception("There was nothing in it");
            if (isStillHere())
                resultRoutine = this->StartRoutine(PlayResultRoutine(result->InventoryItems.front()));
            co_return;
        } catch (...) {
            failure = std::current_exception();
        }
        if (!this->IsMissing()) {
            Dialogs::Message(LocalizedTexts::Inventory::OpenCaseError(),
                             BackendActionRunner::FailureText(failure), nullptr);
            if (isStillHere()) this->Close();
        }
        std::rethrow_exception(failure);
    }

    int _setMaxItemsCount = 20;
    int _rouletteRandomCount = 25;
    Ref<Text> _titleText;
    Ref<RawImage> _containerImage;
    Ref<InventoryItemView> _setIncludeItemView;
    Ref<RouletteView> _rouletteView;
    Ref<RouletteStage> _rouletteStage;
    Ref<Button> _button;
    Ref<Text> _buttonText;
    Ref<CloseButton> _closeButton;

    std::unique_ptr<ViewPool<InventoryItemView>> contentsPool;

private:
    // Shows the container as a model, where the scene has a stage for it.
    void ShowContainer() {
        InventoryManager& inventory = *InventoryManager::Instance();
        _containerImage->SetTexture(inventory.GetPreviewImage(Container()));
        if (const Ref<ModelView> stage = _containerImage->template Find<ModelView>()) {
            const Ref<InventoryItemDefinition> item = inventory.GetItemDefinition(Container().Id);
            stage->Show(Assets::Load<Object>(SkinResourcePaths::GetModelPath(*item)));
        }
    }
    Definitions GetRouletteDefinitions() const {
        return RouletteView::Draw(GetDefinitions(), GetValues(), _rouletteRandomCount);
    }
    Routine PlayResultRoutine(InventoryItemRef received) {
        OnReceived(received);
        co_yield _rouletteView->PlayResult(GetRouletteDefinitions(), received->Definition);
        co_yield _rouletteStage->ShowResult(received->Definition);
        OnResultShown(received);
    }
    void Reset() {
        _rouletteView->Stop();
        _rouletteStage->Reset();
    }
    void OnCloseClick() {
        if (!IsBusy()) this->Close();
    }

    RoutineHandle resultRoutine;
    // How often the screen has been closed.
    int visits = 0;
};

}  // namespace game
