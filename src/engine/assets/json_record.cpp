#include "engine/assets/json_record.h"

#include "engine/assets/json_field_reader.h"
#include "engine/base/error.h"
#include "engine/maths/curve.h"
#include "engine/text/json.h"

namespace game {

namespace {

class JsonFieldWriter : public FieldVisitor {
public:
    std::string json;

    void Open(char bracket) {
        json += bracket;
        isFirst = true;
    }
    void Close(char bracket) {
        json += bracket;
        isFirst = false;
    }

private:
    void Begin(const char* name) {
        if (!std::exchange(isFirst, false)) json += ',';
        if (name) {
            AppendJsonText(json, name);
            json += ':';
        }
    }
    template <class... Numbers>
    void WriteNumbers(const char* name, const char* members, Numbers... numbers) {
        Begin(name);
        Open('{');
        (Visit(std::string(1, *members++).c_str(), numbers), ...);
        Close('}');
    }

    void Visit(const char* name, bool& field) override {
        Begin(name);
        json += field ? "true" : "false";
    }
    void Visit(const char* name, int64_t& field) override {
        Begin(name);
        json += std::to_string(field);
    }
    void Visit(const char* name, float& field) override {
        Begin(name);
        AppendJsonNumber(json, field);
    }
    void Visit(const char* name, double& field) override {
        Begin(name);
        AppendJsonNumber(json, field);
    }
    void Visit(const char* name, std::string& field) override {
        Begin(name);
        AppendJsonText(json, field);
    }
    void Visit(const char* name, Vector2& v) override { WriteNumbers(name, "xy", v.x, v.y); }
    void Visit(const char* name, Vector3& v) override { WriteNumbers(name, "xyz", v.x, v.y, v.z); }
    void Visit(const char* name, Quaternion& q) override { WriteNumbers(name, "xyzw", q.x, q.y, q.z, q.w); }
    void Visit(const char* name, Colour& c) override { WriteNumbers(name, "rgba", c.r, c.g, c.b, c.a); }
    void VisitEnum(const char* name, int64_t& field, std::span<const EnumName>) override {
        Visit(name, field);
    }
    bool BeginRecord(const char* name) override {
        Begin(name);
        Open('{');
        return true;
    }
    void EndRecord() override { Close('}'); }
    size_t BeginList(const char* name, size_t size) override {
        Begin(name);
        Open('[');
        return size;
    }
    void EndList() override { Close(']'); }
    Shared VisitShared(const char*) override { return Shared::Look; }

    bool isFirst = true;
};

}  // namespace

std::string WriteJsonRecord(void* record, VisitRecord visitFields) {
    JsonFieldWriter writer;
    writer.Open('{');
    visitFields(record, writer);
    writer.Close('}');
    return std::move(writer.json);
}

void ReadJsonRecord(std::string_view text, void* record, VisitRecord visitFields) {
    const Json json = Json::Parse(text);
    if (!json.Is(Json::Kind::Object)) throw FormatException("Not a JSON object");
    std::vector<const Json*> members;
    for (const Json& member : json.items) members.push_back(&member);
    JsonFieldReader().Read(members, [&](FieldVisitor& visit) { visitFields(record, visit); });
}

}  // namespace game
