#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/rpc/service.h"

namespace game {

// Kept for a back end of several nodes. There is one node, whose address is a setting, so this finds none and
// nothing makes it.
class OrvexDiscoveryService : public OrvexService<OrvexDiscoveryService> {
public:
    static constexpr const char* STATUS_OK = "passing";

    // What a directory of nodes answers.
    struct FieldNode {};
    struct FieldService {
        std::string ID;
        std::string Service;
        std::string Address;
        int32_t Port = 0;
    };
    struct FieldCheck {
        std::string Node;
        std::string CheckID;
        std::string Name;
        std::string Status;
        std::string ServiceID;
        std::string ServiceName;
    };
    struct FieldDiscovery {
        FieldNode Node;
        FieldService Service;
        std::vector<FieldCheck> Checks;
    };
    struct Response {
        std::vector<FieldDiscovery> Discovery;
    };

    void DiscoverNodes() {}
    std::optional<std::string> GetNodeURL() const { return std::nullopt; }

    void Load() override {}
};

}  // namespace game
