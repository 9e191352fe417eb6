#pragma once

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/ref.h"

namespace game {

// Misuse of the back-end client itself.
class OrvexException : public Exception {
public:
    using Exception::Exception;
};

// One part of the back end as the game sees it: friends, inventory, lobbies. It lives as long as the API that
// made it and is loaded anew for every session:
//
//     Load, PostLoad, BindEvents   after each connect, in the order of the services;
//                                  all Loads run at the same time
//     UnbindEvents, Unload         when the session has ended, also when it ended during the loading
class Service : public RefTarget {
public:
    virtual void BindEvents() {}
    // Fetches the state with remote calls, on a worker thread of its own. No event arrives meanwhile.
    virtual void Load() = 0;
    virtual void PostLoad() {}
    virtual void UnbindEvents() {}
    // Makes no remote call, connects nothing and waits for nothing.
    virtual void Unload() {}
    // Called at the end of the API.
    virtual void Destroy() = 0;
};

// Base of every service: a client has one of each class.
//
//     class OrvexAdsService : public OrvexService<OrvexAdsService> { ... };
//     OrvexAdsService::Instance()->GetAdsDefinition();
template <class T>
class OrvexService : public Service {
public:
    // The service made last; missing before that and after Destroy.
    static Ref<T> Instance() { return Ref<T>(static_cast<T*>(instance->OrNull())); }

    void Destroy() override {
        MarkMissing();
        if (instance->Kept() == this) *instance = nullptr;
    }

protected:
    OrvexService() { *instance = this; }
    ~OrvexService() override {
        if (instance->Kept() == this) *instance = nullptr;
    }

private:
    static inline ClientLocal<Ref<OrvexService>> instance;
};

}  // namespace game
