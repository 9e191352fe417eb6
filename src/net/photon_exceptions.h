#pragma once

#include <cstdint>

#include "engine/base/error.h"
#include "room/room_client.h"

namespace game {

// How the operations of PhotonAsync fail.
class PhotonOperationException : public Exception {
public:
    explicit PhotonOperationException(std::string message = "") : Exception(std::move(message)) {}
};

// The room service can't be reached: there was no connection, or it was lost.
class PhotonConnectionFailedException : public PhotonOperationException {
public:
    // Remembers which server the room client is talking to at this moment.
    explicit PhotonConnectionFailedException(DisconnectCause cause)
        : serverAddress(RoomClient::Current().ServerAddress()),
          server(RoomClient::Current().Server()),
          cause(cause) {}

    const std::string& ServerAddress() const { return serverAddress; }
    RoomServer Server() const { return server; }
    DisconnectCause Cause() const { return cause; }

private:
    std::string serverAddress;
    RoomServer server;
    DisconnectCause cause;
};

class CreateRoomFailedException : public PhotonOperationException {
public:
    CreateRoomFailedException(int16_t returnCode, std::string returnMessage)
        : returnCode(returnCode), returnMessage(std::move(returnMessage)) {}

    // The service's answer, mostly a RoomCode.
    int16_t ReturnCode() const { return returnCode; }
    const std::string& ReturnMessage() const { return returnMessage; }

private:
    int16_t returnCode;
    std::string returnMessage;
};

// No room was entered. The message is "32760 (No room matches)".
class JoinRoomFailedException : public PhotonOperationException {
public:
    JoinRoomFailedException(int16_t returnCode, const std::string& returnMessage)
        : PhotonOperationException(std::to_string(returnCode) + " (" + returnMessage + ")"),
          returnCode(returnCode),
          returnMessage(returnMessage) {}

    // The service's answer, mostly a RoomCode.
    int16_t ReturnCode() const { return returnCode; }
    const std::string& ReturnMessage() const { return returnMessage; }

private:
    int16_t returnCode;
    std::string returnMessage;
};

// The room client refused a request: it was connected already, or not yet.
class PeerStateException : public PhotonOperationException {
public:
    PeerStateException(const char* operation, RoomPeerState peerState)
        : operation(operation), peerState(peerState) {}

    // The name of the request: "CreateRoom".
    const char* Operation() const { return operation; }
    RoomPeerState PeerState() const { return peerState; }

private:
    const char* operation;
    RoomPeerState peerState;
};

// There is no room to come back to, or the connection still stands.
class RejoinRefusedException : public PhotonOperationException {};

}  // namespace game
