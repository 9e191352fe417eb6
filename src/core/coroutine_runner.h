#pragma once

#include "core/singleton.h"

namespace game {

// Runs the routines of code that is no component, until the next scene load:
//
//     CoroutineRunner::Instance()->StartRoutine(FadeOut(image));
class CoroutineRunner : public LazySingleton<CoroutineRunner> {};

}  // namespace game
