#include "settings/record_manager.h"

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/device_info.h"
#include "ui/dialogs/dialogs.h"

namespace game {

static const TaggedLogger settingsLogger = TaggedLogger::Create("SettingsManager");

RecordManagerBase::RecordManagerBase(const char* recordKey, std::shared_ptr<ISettingsStore> newStore)
    : store(std::move(newStore)), key(std::string(recordKey) + "_" + DeviceInfo::Current().identifier) {
    if (!store) throw ArgumentNullException("settingsStorage");
    store->SaveFailed.Add(this, &RecordManagerBase::OnSaveFailed);
}

void RecordManagerBase::ReportDamage(const std::exception& damage) const {
    settingsLogger.Error("The stored " + key + " is damaged, the defaults hold: " + damage.what());
}

void RecordManagerBase::ReportFailure(const std::exception& failure) {
    settingsLogger.Error(failure);
}

void RecordManagerBase::OnSaveFailed(const std::string& failedKey) {
    if (failedKey != key) return;
    isStored = false;
    Dialogs::Message(LocalizedTexts::Common::Error(), LocalizedTexts::Dialogs::RequestFailed(), nullptr);
}

}  // namespace game
