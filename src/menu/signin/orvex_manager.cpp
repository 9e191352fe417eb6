#include "menu/signin/orvex_manager.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/rpc_error.h"
#include "core/backend/backend_engine_bridge.h"
#include "core/log/analytics_events.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/base/options.h"
#include "engine/platform/web_page.h"
#include "engine/text/format_text.h"
#include "options/menu_settings.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(OrvexManager);

using DialogTexts = LocalizedTexts::Dialogs;

namespace {

constexpr Term noStorage{"Auth/NoStorage"};
constexpr Term nobodyAnswers{"Auth/NobodyAnswers"};
constexpr Term otherToken{"Auth/OtherToken"}, otherTokenHere{"Auth/OtherTokenHere"};
constexpr Term otherDevice{"Auth/OtherDevice"}, sameName{"Auth/SameName"};

// Whoever names the servers may have mistyped them.
std::string NoConnectionText() {
    const std::optional<std::string> server = Options::Find("server");
    return server ? FormatText(nobodyAnswers(), *server) : DialogTexts::CheckInternetConnection();
}

std::string WrongTokenText() {
    const std::optional<std::string> server = Options::Find("server");
    // Without one, somebody else on this computer has started servers before this game could.
    return server ? FormatText(otherToken(), *server) : otherTokenHere();
}

std::string ReplacedText() {
    const std::optional<std::string> player = Options::Find("player");
    // What follows the dot is a secret.
    return player ? FormatText(sameName(), player->substr(0, player->find('.'))) : otherDevice();
}

// What exactly went wrong is for the log; it comes in no language.
std::string OtherFailureText(const std::exception& failure) {
    if (dynamic_cast<const AuthenticationFailedRpcException*>(&failure)) return WrongTokenText();
    const auto* refused = dynamic_cast<const InternalRpcException*>(&failure);
    return refused && refused->GetBoolParameter("noStorage") ? noStorage()
                                                             : LocalizedTexts::Auth::ConnectionError();
}

}  // namespace

void OrvexManager::OnCreate() {
    if (!OrvexPlayerApi::IsInitialized()) BackendEngineBridge::Init();
    OrvexPlayerApi::Instance().ConnectionFailedEvent.AddListener(this, &OrvexManager::OnConnectionFailed);
    *instance = this;
}

void OrvexManager::OnRemoved() {
    if (OrvexPlayerApi::IsInitialized()) {
        OrvexPlayerApi::Instance().ConnectionFailedEvent.RemoveListener(this,
                                                                        &OrvexManager::OnConnectionFailed);
    }
    *instance = nullptr;
}

void OrvexManager::SignIn() {
    const OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    if (api.IsReplaced()) {
        // In a match, which has ended with that.
        TellReplaced();
    } else if (!api.IsAuthenticated()) {
        RequestCredentialAndSignIn();
    } else if (api.IsConnectedAndReady()) {
        RaiseConnected();
    } else {
        Reconnect();
    }
}

void OrvexManager::RequestCredentialAndSignIn() {
    _accountManager->SignIn([self = Ref(this)](std::shared_ptr<ICredential> credential) {
        if (self) self->SignInWithCredential(std::move(credential));
    });
}

void OrvexManager::RequestNewCredentialAndSignIn() {
    _accountManager->SignInNew([self = Ref(this)](std::shared_ptr<ICredential> credential) {
        if (self) self->SignInWithCredential(std::move(credential));
    });
}

Task<> OrvexManager::SignInWithCredential(std::shared_ptr<ICredential> credential) {
    _splashScreen->SetProgress(DialogTexts::LoadingPlayerProfile());
    std::exception_ptr failure;
    try {
        const Task<> signIn = OrvexPlayerApi::Instance().SignInAsync(std::move(credential));
        co_await signIn;
    } catch (...) {
        failure = std::current_exception();
    }
    if (IsMissing()) co_return;
    if (failure) {
        TellSignInFailure(failure);
    } else {
        RaiseConnected();
    }
}

void OrvexManager::TellSignInFailure(const std::exception_ptr& failure) {
    // Signs in with the same account again, or lets the player choose one.
    const Action<> again(this, &OrvexManager::RequestCredentialAndSignIn);
    const Action<> anew(this, &OrvexManager::RequestNewCredentialAndSignIn);
    const auto tellGoogleFailure = [&](const std::exception& refused) {
        LoggerOf<OrvexManager>().Info(DescribeFailure(refused));
        Dialogs::Message(DialogTexts::ConnectionFailed(), LocalizedTexts::Auth::GooglePlayerServerError(),
                         anew);
        AnalyticsEvents::ReportBackendError(ShortTypeName(typeid(refused)));
    };
    try {
        std::rethrow_exception(failure);
    } catch (const ConnectionFailedException& lost) {
        LoggerOf<OrvexManager>().Info(DescribeFailure(lost));
        Dialogs::Message(DialogTexts::ConnectionFailed(), NoConnectionText(), again);
    } catch (const GoogleBadRequestRpcException& refused) {
        tellGoogleFailure(refused);
    } catch (const GoogleInvalidCodeRpcException& refused) {
        tellGoogleFailure(refused);
        throw;
    } catch (const GoogleCodeAlreadyRedeemedRpcException& refused) {
        tellGoogleFailure(refused);
        throw;
    } catch (const PlayerIsBannedRpcException& ban) {
        const std::string text =
            LocalizedTexts::Auth::YouAccountIsBanned() + " \nreason: " + ban.GetReason().value_or("") +
            ", banCode: " + ban.GetBanCode().value_or("") + " \nid: " + ban.GetUid().value_or("");
        Dialogs::Message(LocalizedTexts::Common::Error(), text, again);
    } catch (const WrongVersionRpcException&) {
        Dialogs::Message(LocalizedTexts::Common::Attention(), DialogTexts::UpdateIsAvailable(),
                         LocalizedTexts::Common::Download(),
                         [] { WebPage::Open(MenuSettings::Load()->UpdatePageUrl()); });
    } catch (const std::exception& other) {
        LoggerOf<OrvexManager>().Error(other);
        Dialogs::Message(LocalizedTexts::Common::Error(), OtherFailureText(other), anew);
        AnalyticsEvents::ReportBackendError(ShortTypeName(typeid(other)));
        throw;
    }
}

void OrvexManager::OnConnectionFailed() {
    ConnectionFailedEvent();
    Reconnect();
}

Task<> OrvexManager::Reconnect() {
    std::optional<std::string> failure;
    try {
        const Ref<Dialog> wait =
            Dialogs::Create(DialogTexts::ConnectionHasBeenLost(), DialogTexts::TryingToReconnect(), {});
        const Task<> reconnect =
            BackendActionRunner::AsyncWithView(wait, OrvexPlayerApi::Instance().ReconnectAsync());
        co_await reconnect;
    } catch (const ConnectionFailedException&) {
        failure = NoConnectionText();
    } catch (const TicketExpiredRpcException&) {
        if (!IsMissing()) TellReplaced();
        co_return;
    } catch (const std::exception& other) {
        LoggerOf<OrvexManager>().Error(other);
        failure = LocalizedTexts::Auth::ConnectionError();
    }
    if (IsMissing()) co_return;
    if (!failure) co_return RaiseReconnected();
    // The back end may have refused the session itself: then this signs in anew.
    Dialogs::Message(DialogTexts::ConnectionHasBeenLost(), *failure, Action<>(this, &OrvexManager::SignIn));
}

void OrvexManager::TellReplaced() {
    Dialogs::Message(DialogTexts::ConnectionHasBeenLost(), ReplacedText(),
                     Action<>(this, &OrvexManager::RequestCredentialAndSignIn));
}

Task<> OrvexManager::SignOut() {
    _accountManager->SignOut();
    const Task<> logout = OrvexPlayerApi::Instance().LogoutAsync();
    co_await logout;
    if (!IsMissing()) DisonnectedEvent();
}

void OrvexManager::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_splashScreen));
    visit(FIELD(_accountManager));
}

}  // namespace game
