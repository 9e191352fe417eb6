#pragma once

namespace game {

// Whether two models of a list stand for the same thing: the same object, or equal ones if their class can
// tell.
template <class T>
bool SameModel(const T& a, const T& b) {
    if (a == b) return true;
    if constexpr (requires { bool(a) && bool(*a == *b); }) {
        return a && b && *a == *b;
    } else {
        return false;
    }
}

}  // namespace game
