#include "backend/rpc/orvex_api.h"

#include <thread>

#include "backend/rpc/call_together.h"
#include "backend/rpc/client_service.h"
#include "backend/rpc/connection_error.h"
#include "backend/rpc/logger.h"
#include "engine/base/mutex.h"

namespace game {

using std::chrono::milliseconds;

namespace {

// Counts the work that is under way. Shared, because the last of it ends when nobody needs the API any more.
struct RunningWork {
    Mutex mutex;
    Condition ended;
    int count GUARDED_BY(mutex) = 0;

    void Add(int difference) {
        const Lock lock(mutex);
        count += difference;
        if (count == 0) ended.WakeAll();
    }
    bool WaitForEnd(milliseconds longest) {
        const Condition::Time end = std::chrono::steady_clock::now() + longest;
        Lock lock(mutex);
        while (count > 0 && std::chrono::steady_clock::now() < end) ended.WaitUntil(lock, end);
        return count == 0;
    }
};

// While it lives, what the back end pushes waits.
class HeldEvents {
public:
    explicit HeldEvents(ClientService& client) : client(client) { client.SetProcessEvents(false); }
    ~HeldEvents() { client.SetProcessEvents(true); }

private:
    ClientService& client;
};

}  // namespace

struct OrvexApi::Session {
    // Held from connecting to the last step of loading, so that only one thread opens a session.
    Mutex opening;
    // Held while the services are loaded or unloaded. A lost link makes the remote calls of the loading fail
    // first, so that whoever wants to unload gets it soon.
    Mutex loading;
    std::atomic<bool> isReady{false};
    // How often the session was ended on purpose: an attempt to open one that began before ends as well.
    std::atomic<int> endings{0};
    std::atomic<bool> isClosed{false};
    const std::shared_ptr<RunningWork> work = std::make_shared<RunningWork>();

    // Started and stopped under `loading`.
    std::thread jobThread;
    Mutex jobsMutex;
    std::vector<Action<>> jobs GUARDED_BY(jobsMutex);
    bool jobsEnd GUARDED_BY(jobsMutex) = false;
    Condition jobsChanged;
};

OrvexApi::OrvexApi(const std::string& gameId)
    : gameId(gameId),
      clientService(std::make_unique<game::ClientService>()),
      session(std::make_unique<Session>()) {
    clientService->Settings.RequestTimeout = 120000;
    clientService->ConnectionFailed.Add([this] { OnConnectionFailedEvent(); });
}

OrvexApi::~OrvexApi() = default;

bool OrvexApi::IsConnectedAndReady() const {
    return session->isReady && clientService->State() == ConnectionState::Connected;
}

Task<> OrvexApi::ReconnectAsync() {
    return Async([this, attempt = BeginAttempt()] { Reconnect(attempt); });
}

void OrvexApi::Disconnect() {
    ++session->endings;
    clientService->Disconnect();
    const std::exception_ptr failure = UnloadServices();
    Logger::Debug("Logout successfully!");
    if (failure) std::rethrow_exception(failure);
}

void OrvexApi::DisconnectImmediate() {
    ++session->endings;
    clientService->Disconnect();
    OnConnectionFailedEvent();
    Logger::Debug("DisconnectImmediate successfully!");
}

bool OrvexApi::OnConnectionFailedEvent() {
    Logger::Debug("OnConnectionFailedEvent");
    Logger::Debug("Unloading services");
    const Lock lock(session->loading);
    const bool wasReady = session->isReady;
    if (const std::exception_ptr failure = UnloadServices(lock)) Logger::Exception(failure);
    return wasReady;
}

void OrvexApi::AddEventListener(const std::shared_ptr<RpcEventListener>& listener) {
    clientService->AddEventListener(listener);
}

void OrvexApi::RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener) {
    clientService->RemoveEventListener(listener);
}

std::shared_ptr<void> OrvexApi::BeginWork() {
    session->work->Add(1);
    return {nullptr, [work = session->work](void*) { work->Add(-1); }};
}

OrvexApi::Attempt OrvexApi::BeginAttempt() const {
    return {session->endings, IsConnectedAndReady()};
}

void OrvexApi::Open(const Attempt& attempt, bool authenticate) {
    const Lock onlyOne(session->opening);
    ThrowIfOver(attempt);
    // Somebody else has reconnected meanwhile.
    if (!authenticate && !attempt.wasReady && IsConnectedAndReady()) return;
    // The back end soon cuts off whom it has refused: the connection of such an attempt may end during this one.
    if (!session->isReady) clientService->Disconnect();
    Connect(attempt);
    // The back end may push as soon as it knows the player, when there are no listeners yet.
    const HeldEvents held(*clientService);
    if (authenticate) Auth();
    Handshake();
    LoadServices();
}

bool OrvexApi::IsOver(const Attempt& attempt) const {
    return session->endings != attempt.endings || session->isClosed;
}

void OrvexApi::ThrowIfOver(const Attempt& attempt) const {
    if (IsOver(attempt)) throw ConnectionFailedException("Disconnected while connecting");
}

void OrvexApi::Connect(const Attempt& attempt) {
    try {
        clientService->Connect(Dns, Port);
    } catch (const ConnectionFailedException&) {
        ThrowIfOver(attempt);
        clientService->Connect(Ip, Port);
    }
    // Whoever has ended the session may not have found this connection yet.
    if (IsOver(attempt)) clientService->Disconnect();
    ThrowIfOver(attempt);
    Logger::Debug("Connected successfully!");
}

void OrvexApi::LoadServices() {
    const Lock lock(session->loading);
    std::vector<Task<>> loads;
    for (const Ref<Service>& service : services) loads.push_back(Async([service] { service->Load(); }));
    WaitForAll(loads);
    for (const Ref<Service>& service : services) service->PostLoad();
    for (const Ref<Service>& service : services) service->BindEvents();
    StartJobs();
    session->isReady = true;
    if (clientService->State() == ConnectionState::Connected) return;
    // Whoever unloads the services of a lost link may have done so before there was anything to unload.
    if (const std::exception_ptr failure = UnloadServices(lock)) Logger::Exception(failure);
    throw ConnectionFailedException();
}

std::exception_ptr OrvexApi::UnloadServices() {
    const Lock lock(session->loading);
    return UnloadServices(lock);
}

std::exception_ptr OrvexApi::UnloadServices(const Lock<std::mutex>&) {
    const HeldEvents held(*clientService);
    std::exception_ptr first;
    const auto visitAll = [&](void (Service::*step)()) {
        for (const Ref<Service>& service : services) {
            try {
                (service.Get()->*step)();
            } catch (...) {
                if (first) Logger::CurrentException();
                if (!first) first = std::current_exception();
            }
        }
    };
    visitAll(&Service::UnbindEvents);
    visitAll(&Service::Unload);
    StopJobs();
    session->isReady = false;
    return first;
}

void OrvexApi::AddJob(Action<> job) {
    const Lock lock(session->jobsMutex);
    std::vector<Action<>>& jobs = session->jobs;
    if (std::find(jobs.begin(), jobs.end(), job) == jobs.end()) jobs.push_back(std::move(job));
}

void OrvexApi::StartJobs() {
    if (session->jobThread.joinable()) throw OrvexException("Job already running");
    {
        const Lock lock(session->jobsMutex);
        session->jobsEnd = false;
    }
    session->jobThread = std::thread([this, client = &Client::Current()] {
        Client::Scope scope(client);
        RunJobs();
    });
}

void OrvexApi::StopJobs() {
    if (!session->jobThread.joinable()) return;
    {
        const Lock lock(session->jobsMutex);
        session->jobsEnd = true;
        session->jobsChanged.WakeAll();
    }
    session->jobThread.join();
}

void OrvexApi::RunJobs() {
    Lock lock(session->jobsMutex);
    for (;;) {
        const Condition::Time next = std::chrono::steady_clock::now() + milliseconds(JobIntervalMilliseconds);
        while (!session->jobsEnd && std::chrono::steady_clock::now() < next)
            session->jobsChanged.WaitUntil(lock, next);
        if (session->jobsEnd) return;
        const std::vector<Action<>> jobs = session->jobs;
        lock.Release();
        for (const Action<>& job : jobs) {
            try {
                job();
            } catch (...) {
                Logger::CurrentException();
            }
        }
        lock.Take();
    }
}

void OrvexApi::Close() {
    session->isClosed = true;
    // Without a connection all that runs ends by itself; an attempt to connect may begin just now.
    do {
        clientService->Disconnect();
        const Lock lock(session->loading);
        StopJobs();
    } while (!session->work->WaitForEnd(milliseconds(10)));
    {
        const Lock lock(session->jobsMutex);
        session->jobs.clear();
    }
    for (const Ref<Service>& service : services) service->Destroy();
    services.clear();
}

}  // namespace game
