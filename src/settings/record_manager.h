#pragma once

#include <memory>

#include "core/storage/prefs_json_store.h"
#include "engine/base/client.h"
#include "engine/base/error.h"

namespace game {

// The part of RecordManager that is the same for all records.
class RecordManagerBase : public RefTarget {
public:
    // Whether the last save has reached the store. The player has been told of one that hasn't.
    bool IsStored() const { return isStored; }

protected:
    // ArgumentNullException "settingsStorage" without a store.
    RecordManagerBase(const char* recordKey, std::shared_ptr<ISettingsStore> store);
    void ReportDamage(const std::exception& damage) const;

    // Tells every listener of a new record. One that fails costs a log line: the others hear of it all the
    // same, and it is stored.
    template <class... Args>
    static void Announce(const Event<Args...>& event, std::type_identity_t<Args>... args) {
        for (const Action<Args...>& listener : event.Listeners()) {
            try {
                listener(args...);
            } catch (const std::exception& failure) {
                ReportFailure(failure);
            }
        }
    }

    const std::shared_ptr<ISettingsStore> store;
    // Each device has settings of its own, also where the player's files follow them.
    const std::string key;
    bool isStored = true;

private:
    static void ReportFailure(const std::exception& failure);
    void OnSaveFailed(const std::string& failedKey);
};

// Keeps one record of settings: loads it, hands it out, stores it. There is one manager of each class, made
// on first use over the device's own store unless somebody has chosen a store before.
//
// A new Init drops the old manager with its listeners. What is damaged in a stored record reads as its
// default, and the stored text stays until the next save.
template <class Manager, class Record>
class RecordManager : public RecordManagerBase {
public:
    static const Ref<Manager>& Instance() {
        if (!*instance) Manager::Init();
        return *instance;
    }
    static void Init(std::shared_ptr<ISettingsStore> store) {
        *instance = MakeRef<Manager>(std::move(store));
    }
    static void Init() { Manager::Init(std::make_shared<PrefsJsonStore>()); }

    // What a device begins with.
    static std::shared_ptr<Record> CreateDefaultSettings() { return std::make_shared<Record>(); }

    // The current record itself, never none. A save may put another in its place: don't keep it.
    const std::shared_ptr<Record>& Settings() const { return settings; }

protected:
    RecordManager(const char* recordKey, std::shared_ptr<ISettingsStore> newStore)
        : RecordManagerBase(recordKey, std::move(newStore)), settings(Manager::CreateDefaultSettings()) {
        try {
            *settings = store->Load(key, *settings);
        } catch (const FormatException& damage) {
            ReportDamage(damage);
        }
    }

    void SetSettings(std::shared_ptr<Record> record) {
        if (!record) throw ArgumentNullException("settings");
        settings = std::move(record);
    }
    // Ends when the current record is stored, or the player has been told that it isn't.
    Routine Store() {
        isStored = true;
        return store->Save(key, *settings);
    }

private:
    static inline ClientLocal<Ref<Manager>> instance;

    std::shared_ptr<Record> settings;
};

}  // namespace game
