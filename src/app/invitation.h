#pragma once

#include <string>

namespace game {

// The text that friends have to type to play on the servers of this computer: a line for each address under
// which its networks know it. The token stays out: such texts are copied into chats and pictures.
//
// Empty when the servers take connections of this computer only.
std::string InvitationText(const std::string& listenAddress, int backEndPort, int roomPort);

}  // namespace game
