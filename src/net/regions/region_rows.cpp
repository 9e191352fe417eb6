#include "net/regions/region_rows.h"

namespace game {

void RegionRows::Build(const Action<Server>& select) {
    if (!_regionSelectRow) return;
    const Object& prefab = _regionSelectRow->GetObject();
    for (const Server& server : ServerRegistry::GetServers()) {
        const Ref<RegionSelectRow> row = prefab.Clone(prefab.Parent())->Find<RegionSelectRow>();
        row->RegionNameText()->SetText(ServerRegistry::GetRegionDisplayName(*server));
        row->ActionHandler = [select, server] { select(server); };
        rows.push_back({server, row});
    }
    _regionSelectRow->GetObject().SetActive(false);
}

const Colour& RegionRows::GetPingColor(int milliseconds) const {
    return milliseconds < 130 ? _greenColor : milliseconds < 250 ? _yellowColor : _redColor;
}

void RegionRows::ShowPing(const Entry& entry, int milliseconds) const {
    const Ref<Text>& text = entry.row->PingText();
    if (!text) return;
    text->SetColour(GetPingColor(milliseconds));
    text->SetText(std::to_string(milliseconds));
}

void RegionRows::ShowNoPings() const {
    for (const Entry& entry : rows) {
        entry.row->PingText()->SetText("-");
        entry.row->PingText()->SetColour(_redColor);
    }
}

void RegionRows::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_regionSelectRow));
    visit(FIELD(_greenColor));
    visit(FIELD(_yellowColor));
    visit(FIELD(_redColor));
}

}  // namespace game
