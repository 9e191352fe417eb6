#pragma once

#include <vector>

#include "engine/base/ref.h"

namespace game {

// Garbage collection for assets: finds the groups that nothing refers to but themselves, each other and one
// reference of the caller's to each. An object template counts with its whole tree. Returns their indices.
std::vector<size_t> FindUnusedAssets(const std::vector<std::vector<Ref<RefTarget>>>& groups);

// Whether an asset holds a reference to any other.
bool RefersToAny(RefTarget& asset);

// Clears the references that an asset holds, so that two that refer to each other don't stay.
void ReleaseReferences(RefTarget& asset);

}  // namespace game
