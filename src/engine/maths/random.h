#pragma once

namespace game {

// The random numbers of the current client: others in each run, unless it is seeded. Main thread only.
class Random {
public:
    // 0 to 1, both included.
    static float Value() { return Range(0.0f, 1.0f); }
    // A number between two others, both ends included.
    static float Range(float low, float high);
    // The low end included, the high end excluded. An empty range gives the low end.
    static int Range(int low, int high);

    // Gives always the same numbers from here on, so that a recorded run can be repeated.
    static void Seed(unsigned seed);
};

}  // namespace game
