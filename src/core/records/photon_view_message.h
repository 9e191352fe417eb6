#pragma once

#include <string>

#include "core/records/record_stream.h"

namespace game {

// A player's number with the id of one of their networked objects. It never travels: it has no bytes.
class PhotonViewMessage {
public:
    PhotonViewMessage() = default;
    PhotonViewMessage(int id, int viewId) : id(id), viewId(viewId) {}

    int Id() const { return id; }
    int ViewId() const { return viewId; }
    bool IsLocal() const;

    void Serialize(RecordStream&) {}
    bool operator==(const PhotonViewMessage&) const = default;
    int GetHashCode() const { return int(uint32_t(id) * 397u ^ uint32_t(viewId)); }
    // "Id: 2, ViewId: 2001"
    std::string ToString() const;

private:
    int id = 0;
    int viewId = 0;
};

}  // namespace game
