/*
 * Presses keys at set times: OnCreate reads them from the options into a queue, and OnFrame feeds
 * the front one to Input when its time has come.
 */
#include "devtools/scripted_keys.h"

#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/text/number_text.h"
#include "engine/text/split_text.h"
#include "engine/widgets/input.h"

namespace game {

static const Option keysOption{"keys", "SECOND KEY,...", "presses keys in a test match: \"8 escape, 9 m\""};

void ScriptedKeys::Begin() {
    Object::MakeWith<ScriptedKeys>("ScriptedKeys")->GetObject().SurviveSceneLoads();
}

void ScriptedKeys::OnCreate() {
    const std::optional<std::string> option = Options::Find("keys");
    if (!option) return;
    for (const std::string& part : SplitText(*option, ',')) {
        const std::string_view step = TrimText(part);
        const size_t blank = step.find(' ');
        const std::optional<float> second = ParseFloatInvariant(step.substr(0, blank));
        // "8" alone has a readable second but no key, so it is refused too.
        if (!second || blank == step.npos) throw ArgumentException("--keys: " + part);
        keys.emplace_back(*second, Input::KeyByName(step.substr(blank + 1)));
    }
}

void ScriptedKeys::OnFrame() {
    // Only the front is looked at, so the keys go in the order written, at most one a frame: in "9
    // m, 8 escape", escape waits for m.
    if (keys.empty() || Time::UnscaledNow() < keys.front().first) return;
    Input::FeedKey(keys.front().second, true);
    // Released in the same frame, so a key can't be held this way.
    Input::FeedKey(keys.front().second, false);
    keys.pop_front();
}

}  // namespace game
