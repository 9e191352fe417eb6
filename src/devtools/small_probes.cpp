/*
 * Registers two small components and a sample that makes both. One steps its own routine once a
 * frame and logs how far it has come, the other sets up the ads manager. WaitForTask lets a
 * routine wait for a task by yielding until it has completed.
 */
#include "devtools/small_probes.h"

#include "core/ads/video_ads_manager.h"
#include "engine/base/options.h"

namespace game {

REGISTER_CLASS(CoroutintTest);
REGISTER_CLASS(VideoAdsTesting);

void CoroutintTest::OnStart() {
    _routine = OuterRoutine();
}

void CoroutintTest::OnFrame() {
    if (_routine && !_routine.Step()) _routine = {};
}

Routine CoroutintTest::OuterRoutine() {
    // Four passes, i from 0 to 3, each with a yield; the one between Finish1 and Finish2 is the
    // fifth.
    for (int i = 0; i <= 3; ++i) {
        LoggerOf<CoroutintTest>().Info("GEt NUm : " + std::to_string(i));
        co_yield InnerRoutine();
    }
    LoggerOf<CoroutintTest>().Info("Finish1");
    co_yield nullptr;
    LoggerOf<CoroutintTest>().Info("Finish2");
}

Routine CoroutintTest::InnerRoutine() {
    for (int i = 0; i <= 3; ++i) {
        LoggerOf<CoroutintTest>().Info("GEt NUm SUB : " + std::to_string(i));
        co_yield nullptr;
    }
}

void VideoAdsTesting::OnCreate() {
    VideoAdsManager::Init();
}

Routine TaskWaiter::WaitForTask(Task<> task) {
    while (!task.IsCompleted()) co_yield nullptr;
    // Result is called for what it throws: after a failure the waiting routine ends as it does
    // after a success.
    try {
        task.Result();
    } catch (const CanceledException&) {
    } catch (const std::exception& failure) {
        LoggerOf<CoroutintTest>().Error(failure);
    }
}

static const Sample sample{"steps", "a routine that is stepped by hand, in the log", [] {
                               Object::MakeWith<CoroutintTest>("CoroutintTest");
                               Object::MakeWith<VideoAdsTesting>("VideoAdsTesting");
                           }};

}  // namespace game
