#include "menu/profile/short_profile_controller.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "profile/profile_manager.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(ShortProfileController);

static Ref<Dialog> MakeWaitDialog() {
    return Dialogs::Create(LocalizedTexts::Common::PleaseWait(), LocalizedTexts::Common::SavingChanges(), {});
}

// Tells why the back end keeps the old name or picture. The term is for a new one that breaks its rules.
static void TellFailure(const std::exception_ptr& failure, const Term& refused) {
    LoggerOf<ShortProfileController>().Error(failure);
    std::string text;
    try {
        std::rethrow_exception(failure);
    } catch (const ConstraintViolationRpcException&) {
        text = refused();
    } catch (...) {
        text = BackendActionRunner::FailureText(failure);
    }
    Dialogs::Message(LocalizedTexts::Common::Error(), text, nullptr);
}

void ShortProfileController::OnCreate() {
    _profileView->NameChangeHandler = {this, &ShortProfileController::OnNameTapped};
    _profileView->AvatarChangeEvent = {this, &ShortProfileController::OnAvatarTapped};
    _profileView->GetVeteranMedalEvent = [this] { GetVeteranMedalAsync(); };
}

void ShortProfileController::SetPlayer(std::shared_ptr<OrvexPlayer> newPlayer,
                                       std::shared_ptr<OrvexPlayerStats> newStats) {
    if (!newPlayer) throw ArgumentNullException("player");
    if (!newStats) throw ArgumentNullException("stats");
    player = std::move(newPlayer);
    stats = std::move(newStats);
    _profileView->SetPlayer(player, *stats, true);
}

void ShortProfileController::OnNameTapped() {
    _nameChangeDialog->SetName(OrvexPlayerService::Instance()->Player.Get()->Name);
    _nameChangeDialog->ActionHandler = [this] { SetNameAsync(_nameChangeDialog->Name()); };
    _nameChangeDialog->Show();
}

void ShortProfileController::OnAvatarTapped() {
    _avatarSelectDialog->Show([self = Ref(this)](Ref<Texture> picture) {
        LoggerOf<ShortProfileController>().Info(
            FormatText("Avatar selected ({0})", picture ? picture->Describe() : ""));
        if (self && picture) self->SetAvatarAsync(picture->EncodeJpeg());
    });
}

Task<> ShortProfileController::SetNameAsync(std::string newName) {
    if (newName.empty()) co_return;
    try {
        co_await BackendActionRunner::AsyncWithView(MakeWaitDialog(),
                                                    OrvexPlayerService::Instance()->SetName(newName));
        if (!IsMissing()) Refresh();
    } catch (const ConnectionFailedException&) {
        // The menu shows that by itself.
    } catch (...) {
        TellFailure(std::current_exception(), Term("Profile/NameRefused"));
    }
}

Task<> ShortProfileController::SetAvatarAsync(std::vector<uint8_t> avatar) {
    if (avatar.empty()) throw ArgumentNullException("avatar");
    LoggerOf<ShortProfileController>().Info(FormatText("SetAvatarAsync size {0}", avatar.size()));
    try {
        const auto file = std::make_shared<const std::vector<uint8_t>>(std::move(avatar));
        co_await BackendActionRunner::AsyncWithView(MakeWaitDialog(),
                                                    OrvexPlayerService::Instance()->SetAvatar(file));
        if (!IsMissing()) Refresh();
    } catch (const ConnectionFailedException& lost) {
        LoggerOf<ShortProfileController>().Info(lost.what());
    } catch (...) {
        TellFailure(std::current_exception(), Term("Profile/PictureRefused"));
    }
}

Task<> ShortProfileController::GetVeteranMedalAsync() {
    co_await BackendActionRunner::AsyncComplete(ProfileManager::Instance()->GetVeteranMedal());
    if (!IsMissing()) Refresh();
}

void ShortProfileController::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_profileView));
    visit(FIELD(_nameChangeDialog));
    visit(FIELD(_avatarSelectDialog));
}

}  // namespace game
