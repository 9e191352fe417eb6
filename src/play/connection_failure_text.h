#pragma once

#include <string>

namespace game {

class PhotonConnectionFailedException;

// What players are told when the rooms can't be reached. What helps to find out why goes to the log.
std::string DescribeConnectionFailure(const PhotonConnectionFailedException& failure);

}  // namespace game
