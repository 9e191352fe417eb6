#pragma once

namespace game {

// Places in a ring buffer of so many samples, from 0 on. Each operation passes the end at most once.
struct RingIndex {
    // How many samples it is from one place forward to another. The same place again is a whole round away.
    static constexpr int Distance(int from, int to, int length) {
        return to > from ? to - from : to - from + length;
    }
    static constexpr int Advance(int position, int count, int length) {
        return position + count < length ? position + count : position + count - length;
    }
    static constexpr int StepBack(int position, int count, int length) {
        return position >= count ? position - count : position - count + length;
    }
};

}  // namespace game
