#pragma once

#include <string>

namespace game {

class PhotonConnectionFailedException;

// What players are told when the rooms can't be reached, with what helps to find out why.
std::string DescribeConnectionFailure(const PhotonConnectionFailedException& failure);

}  // namespace game
