#pragma once

#include <string_view>

namespace game {

// Marks spans of work worth measuring. Nothing listens so far, and a mark costs nothing.
class ProfilerSampler {
public:
    static constexpr ProfilerSampler Create(std::string_view name) { return ProfilerSampler(name); }

    // Begins a sample that is named by a text or by what is worked on. Each is followed by one EndSample on
    // every way out.
    template <class T>
    void BeginSample(const T& sample) const {}
    void EndSample() const {}

    std::string_view Name() const { return name; }

private:
    constexpr explicit ProfilerSampler(std::string_view name) : name(name) {}
    std::string_view name;
};

}  // namespace game
