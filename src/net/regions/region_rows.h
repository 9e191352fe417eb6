#pragma once

#include <map>
#include <vector>

#include "net/regions/region_select_row.h"
#include "net/server_registry.h"
#include "room/ping.h"

namespace game {

// The list that both region screens show: one row for each server of the registry, in its order.
class RegionRows {
public:
    using Server = ServerRegistry::Server;

    // Makes the rows beside the template row, which is hidden. Without one there are no rows.
    void Build(const Action<Server>& select);

    struct Entry {
        Server server;
        Ref<RegionSelectRow> row;
    };
    const std::vector<Entry>& Entries() const { return rows; }

    // The colour of a ping: green below 130 ms, red from 250 ms on.
    const Colour& GetPingColor(int milliseconds) const;
    void ShowPing(const Entry& entry, int milliseconds) const;
    // Shows no pings, until something is measured.
    void ShowNoPings() const;

    // Visits the fields among those of the screen.
    void VisitFields(FieldVisitor& visit);

private:
    Ref<RegionSelectRow> _regionSelectRow;
    Colour _greenColor;
    Colour _yellowColor;
    Colour _redColor;
    std::vector<Entry> rows;
};

// Measurements under way or done, by server.
using RegionPings = std::map<ServerRegistry::Server, Ping>;

}  // namespace game
