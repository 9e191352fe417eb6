#include "engine/assets/json_field_reader.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/maths/curve.h"
#include "engine/maths/maths.h"

namespace game {

namespace {

const Json nothing;

bool IsBool(const Json& value) {
    return value.Is(Json::Kind::Bool);
}
bool IsInteger(const Json& value) {
    return value.Is(Json::Kind::Integer);
}
// A greater one would be read as infinite.
bool IsNumber(const Json& value) {
    return value.IsNumber() && std::isfinite(float(value.number));
}
bool IsText(const Json& value) {
    return value.Is(Json::Kind::Text);
}
bool IsList(const Json& value) {
    return value.Is(Json::Kind::List);
}
bool IsObject(const Json& value) {
    return value.Is(Json::Kind::Object);
}
bool IsAnything(const Json&) {
    return true;
}

}  // namespace

void JsonFieldReader::Read(const std::vector<const Json*>& members,
                           const std::function<void(FieldVisitor&)>& walk) {
    levels.push_back({values.size(), values.size()});
    values.insert(values.end(), members.begin(), members.end());
    walk(*this);
    Close();
}

void JsonFieldReader::Open(const Json& value) {
    levels.push_back({values.size(), values.size()});
    for (const Json& item : value.items) values.push_back(&item);
}

void JsonFieldReader::Close() {
    for (size_t i = levels.back().begin; i < values.size(); ++i) {
        if (values[i]) Complain(*values[i], "there is no such field, or it is given twice");
    }
    values.resize(levels.back().begin);
    levels.pop_back();
}

bool JsonFieldReader::TakeWhole(const char* name, void*, Assign) {
    // Files mostly have the fields' own order, so the search begins behind the last one found.
    Level& level = levels.back();
    const size_t count = values.size() - level.begin;
    for (size_t i = 0; i < count; ++i) {
        const size_t at = level.begin + (level.next - level.begin + i) % count;
        if (!values[at] || values[at]->name != name) continue;
        current = std::exchange(values[at], nullptr);
        level.next = at + 1;
        return false;
    }
    return true;
}

const Json& JsonFieldReader::Take(const char* name) {
    if (!name) {
        Level& level = levels.back();
        current = level.next < values.size() ? std::exchange(values[level.next++], nullptr) : &nothing;
    }
    return Resolve(*current);
}

const Json* JsonFieldReader::Take(const char* name, bool (*fits)(const Json& value), const char* needed) {
    const Json& value = Take(name);
    if (value.Is(Json::Kind::Null)) return nullptr;
    if (fits(value)) return &value;
    Complain(*current, std::string("must be ") + needed + ", not " + value.Describe());
    return nullptr;
}

void JsonFieldReader::Visit(const char* name, bool& field) {
    if (const Json* value = Take(name, IsBool, "true or false")) field = value->boolean;
}

void JsonFieldReader::Visit(const char* name, int64_t& field) {
    if (const Json* value = Take(name, IsInteger, "a whole number")) field = value->integer;
}

void JsonFieldReader::RefuseNumber(int64_t value) {
    Complain(*current, std::to_string(value) + " is out of range");
}

void JsonFieldReader::Visit(const char* name, float& field) {
    if (const Json* value = Take(name, IsNumber, "a number")) field = float(value->number);
}

void JsonFieldReader::Visit(const char* name, double& field) {
    if (const Json* value = Take(name, IsNumber, "a number")) field = value->number;
}

void JsonFieldReader::Visit(const char* name, std::string& field) {
    if (const Json* value = Take(name, IsText, "a text")) field = value->text;
}

bool JsonFieldReader::ReadNumbers(const Json& value, const char* members, float* numbers) {
    const size_t count = std::strlen(members);
    for (size_t i = 0; i < count; ++i) {
        const Json* number = &value;
        if (value.Is(Json::Kind::List)) {
            if (value.items.size() != count) return false;
            number = &Resolve(value.items[i]);
        } else if (value.Is(Json::Kind::Object)) {
            number = value.Find({members + i, 1});
        }
        if (!number || !IsNumber(*number)) return false;
        numbers[i] = float(number->number);
    }
    return true;
}

void JsonFieldReader::Visit(const char* name, Vector2& field) {
    const Json* value = Take(name, IsAnything, "");
    float n[2];
    if (!value) return;
    if (!ReadNumbers(*value, "xy", n)) return Complain(*current, "must be [x, y]");
    field = {n[0], n[1]};
}

void JsonFieldReader::Visit(const char* name, Vector3& field) {
    const Json* value = Take(name, IsAnything, "");
    float n[3];
    if (!value) return;
    if (!ReadNumbers(*value, "xyz", n)) return Complain(*current, "must be [x, y, z]");
    field = {n[0], n[1], n[2]};
}

void JsonFieldReader::Visit(const char* name, Quaternion& field) {
    const Json* value = Take(name, IsAnything, "");
    float n[4];
    if (!value) return;
    if (value->Is(Json::Kind::Object) && ReadNumbers(*value, "xyzw", n)) {
        field = {n[0], n[1], n[2], n[3]};
    } else if (value->Is(Json::Kind::List) && ReadNumbers(*value, "xyz", n)) {
        field = Quaternion::Euler(n[0], n[1], n[2]);
    } else {
        Complain(*current, "must be [x, y, z], in degrees");
    }
}

void JsonFieldReader::Visit(const char* name, Sides& field) {
    const Json* value = Take(name, IsAnything, "");
    float n[4];
    if (!value) return;
    if (!ReadNumbers(*value, "ltrb", n)) return Complain(*current, "must be [left, top, right, bottom]");
    field = {n[0], n[1], n[2], n[3]};
}

bool JsonFieldReader::ReadColour(const Json& value, Colour& colour) {
    if (value.Is(Json::Kind::Text)) return Colour::TryParse(value.text, colour);
    float n[4] = {0, 0, 0, 1};
    const bool opaque = value.Is(Json::Kind::List) && value.items.size() == 3;
    if (value.IsNumber() || !ReadNumbers(value, opaque ? "rgb" : "rgba", n)) return false;
    colour = {n[0], n[1], n[2], n[3]};
    return true;
}

void JsonFieldReader::Visit(const char* name, Colour& field) {
    const Json* value = Take(name, IsAnything, "");
    if (value && !ReadColour(*value, field)) Complain(*current, "must be a colour such as \"#FF8000\"");
}

void JsonFieldReader::Visit(const char* name, Curve& field) {
    const Json* value = Take(name, IsList, "a list of keys");
    if (!value) return;
    std::vector<Curve::Key> keys;
    std::vector<Curve::Point> points;
    for (const Json& item : value->items) {
        float n[4];
        const size_t count = item.items.size();
        if (!item.Is(Json::Kind::List) || !(count == 2 || count == 4) ||
            !ReadNumbers(item, count == 2 ? "tv" : "tvbb", n)) {
            return Complain(item, "a key is [time, value] or [time, value, slope before, slope behind]");
        }
        if (count == 2) points.push_back({n[0], n[1]});
        if (count == 4) keys.push_back({n[0], n[1], n[2], n[3]});
    }
    if (!keys.empty() && !points.empty()) return Complain(*value, "all keys have slopes, or none");
    field = keys.empty() ? Curve::Linear(points) : Curve(std::move(keys));
}

void JsonFieldReader::Visit(const char* name, Gradient& field) {
    const Json* value = Take(name, IsList, "a list of keys");
    if (!value) return;
    Gradient gradient;
    for (const Json& item : value->items) {
        Gradient::Key key;
        if (item.items.size() != 2 || !IsNumber(item.items[0]) ||
            !ReadColour(Resolve(item.items[1]), key.colour)) {
            return Complain(item, "a key is [time, \"#FF8000\"]");
        }
        key.time = float(item.items[0].number);
        gradient.keys.push_back(key);
    }
    field = std::move(gradient);
}

void JsonFieldReader::VisitEnum(const char* name, int64_t& field, std::span<const EnumName> names) {
    const Json& value = Take(name);
    if (value.Is(Json::Kind::Null)) return;
    std::optional<int64_t> result;
    if (value.Is(Json::Kind::Integer)) {
        const auto isIt = [&](const EnumName& entry) { return entry.value == value.integer; };
        if (names.empty() || std::any_of(names.begin(), names.end(), isIt)) result = value.integer;
    }
    if (value.Is(Json::Kind::Text)) result = EnumFromText(names, value.text, false);
    if (result) {
        field = *result;
        return;
    }
    std::string all;
    for (const EnumName& entry : names) all += (all.empty() ? "" : ", ") + std::string(entry.name);
    Complain(*current, value.Describe() + " is none of: " + all);
}

void JsonFieldReader::VisitReference(const char* name, const ReferenceField& field) {
    const Json& value = Take(name);
    if (value.Is(Json::Kind::Null)) {
        field.Set(nullptr);
    } else {
        ReadReference(value, field);
    }
}

bool JsonFieldReader::BeginRecord(const char* name) {
    const Json* value = Take(name, IsObject, "an object");
    if (value) Open(*value);
    return value != nullptr;
}

size_t JsonFieldReader::BeginList(const char* name, size_t size) {
    const Json* value = Take(name, IsList, "a list");
    Open(value ? *value : nothing);
    return value ? value->items.size() : size;
}

FieldVisitor::Shared JsonFieldReader::VisitShared(const char* name) {
    if (name) return current->Is(Json::Kind::Null) ? Shared::Skip : Shared::Renew;
    // An element: null is passed over, anything else is taken when the record is walked.
    const size_t next = levels.back().next;
    if (next < values.size() && !values[next]->Is(Json::Kind::Null)) return Shared::Renew;
    Take(nullptr);
    return Shared::Skip;
}

}  // namespace game
