#pragma once

#include <functional>
#include <optional>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "market/trade/request_closed_notifier.h"
#include "ui/close_button.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The base of the screens that make a request: it sends the request and stays until the back end has told
// what became of it. Closing the screen doesn't take the request back.
template <class T>
class CreateRequestController : public TabController<T> {
public:
    void Init() override {
        TabController<T>::Init();
        _closeButton->CloseHandler = Action<>(this, &CreateRequestController::Close);
    }
    void VisitFields(FieldVisitor& visit) override {
        TabController<T>::VisitFields(visit);
        visit(FIELD(_closeButton));
        visit(FIELD(_waitResponseState));
    }

protected:
    // Overrides call their base.
    void OnOpen() override {
        SetWaitResponse(false);
        const Ref<OrvexMarketplaceService> market = OrvexMarketplaceService::Instance();
        market->PlayerRequestOpenedEvent.AddListener(this, &CreateRequestController::OnRequestOpened);
        market->PlayerRequestClosedEvent.AddListener(this, &CreateRequestController::OnRequestClosed);
    }
    void OnClose() override {
        ++attempt;
        _waitResponse = false;
        const Ref<OrvexMarketplaceService> market = OrvexMarketplaceService::Instance();
        if (!market) return;
        market->PlayerRequestOpenedEvent.RemoveListener(this, &CreateRequestController::OnRequestOpened);
        market->PlayerRequestClosedEvent.RemoveListener(this, &CreateRequestController::OnRequestClosed);
    }

    // The name of the screen for the log.
    virtual const char* LogTag() const = 0;
    TaggedLogger Logger() const { return TaggedLogger::Create(LogTag()); }
    // Whether a request that is listed has done what the player wanted.
    virtual bool ClosesWhenListed() const { return true; }
    // Locks what must not change while the request is under way. Overrides call their base.
    virtual void SetWaitResponse(bool waiting) {
        _waitResponse = waiting;
        _waitResponseState->SetActive(waiting);
    }

    // What the player is told in the next session after they have lost the line: nobody has heard what came
    // of the request. Empty when they have what they wanted.
    virtual std::string LostLineText() const {
        return BackendActionRunner::FailureText(std::make_exception_ptr(ConnectionFailedException()));
    }

    // Sends a request. The call gives the id of the new one.
    Task<> Send(std::function<Task<std::string>()> create) {
        SetWaitResponse(true);
        _requestId.clear();
        early.clear();
        const int sent = ++attempt;
        std::exception_ptr failure;
        std::string id;
        try {
            const Task<std::string> call = create();
            id = co_await call;
        } catch (...) {
            failure = std::current_exception();
        }
        if (this->IsMissing() || sent != attempt) co_return;
        if (failure) {
            OnFailed(failure);
            co_return;
        }
        Logger().Info("Requests created " + id);
        _requestId = id;
        for (const Outcome& outcome : std::exchange(early, {})) Hear(outcome);
    }

private:
    // What became of a request of the player; without `closed` it has been listed.
    struct Outcome {
        std::string requestId;
        std::optional<PlayerRequestClosedEventArgs> closed;
    };

    void OnRequestOpened(const PlayerRequestOpenedEventArgs& args) {
        Logger().Info("OnRequestOpened " + args.Request->RequestId);
        if (ClosesWhenListed()) Hear({args.Request->RequestId, std::nullopt});
    }
    void OnRequestClosed(const PlayerRequestClosedEventArgs& args) {
        Logger().Info("OnRequestClosed " + args.Request->RequestId);
        Hear({args.Request->RequestId, args});
    }
    void Hear(const Outcome& outcome) {
        if (!_waitResponse) return;
        if (_requestId.empty()) return early.push_back(outcome);
        if (_requestId != outcome.requestId) return;
        this->Close();
        if (outcome.closed) RequestClosedNotifier::Notify(*outcome.closed);
    }
    void OnFailed(const std::exception_ptr& failure) {
        try {
            std::rethrow_exception(failure);
        } catch (const ConnectionFailedException& lost) {
            Logger().Info(lost.what());
            EndInNextSession();
        } catch (...) {
            Logger().Error(failure);
            this->Close();
            RequestClosedNotifier::NotifyRefused(failure);
        }
    }

    Task<> EndInNextSession() {
        const int lost = attempt;
        while (!this->IsMissing() && !OrvexPlayerApi::Instance().IsConnectedAndReady())
            co_await BackendActionRunner::NextFrame();
        if (this->IsMissing() || lost != attempt) co_return;
        const std::string text = LostLineText();
        this->Close();
        if (!text.empty()) Dialogs::Message(LocalizedTexts::Common::Attention(), text, nullptr);
    }

    Ref<CloseButton> _closeButton;
    Ref<Object> _waitResponseState;

    bool _waitResponse = false;
    // The id of the request; empty until the call has given it.
    std::string _requestId;
    // What was told before the id was known.
    std::vector<Outcome> early;
    // The number of the attempt. Answers to an earlier one don't count.
    int attempt = 0;
};

}  // namespace game
