#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/fields.h"
#include "engine/text/json.h"

namespace game {

// Reads stored fields from JSON values. What these leave out, or get wrong, stays as it is.
class JsonFieldReader : public FieldVisitor {
public:
    bool IsReadingFile() const override { return true; }
    // Members are named after the fields. The walk is a call of VisitFields.
    void Read(const std::vector<const Json*>& members, const std::function<void(FieldVisitor&)>& walk);

protected:
    // A value is wrong, or no field wants it.
    virtual void Complain(const Json& at, const std::string& problem) {}
    // What a value stands for, such as a named colour; the value itself, mostly.
    virtual const Json& Resolve(const Json& value) { return value; }
    virtual void ReadReference(const Json& value, const ReferenceField& field) {}

private:
    bool TakeWhole(const char* name, void* field, Assign assign) override;
    void Visit(const char* name, bool& field) override;
    void Visit(const char* name, int64_t& field) override;
    void Visit(const char* name, float& field) override;
    void Visit(const char* name, double& field) override;
    void Visit(const char* name, std::string& field) override;
    void Visit(const char* name, Vector2& field) override;
    void Visit(const char* name, Vector3& field) override;
    void Visit(const char* name, Quaternion& field) override;
    void Visit(const char* name, Sides& field) override;
    void Visit(const char* name, Colour& field) override;
    void Visit(const char* name, Curve& field) override;
    void Visit(const char* name, Gradient& field) override;
    void VisitEnum(const char* name, int64_t& field, std::span<const EnumName> names) override;
    void VisitReference(const char* name, const ReferenceField& field) override;
    void RefuseNumber(int64_t value) override;
    bool BeginRecord(const char* name) override;
    void EndRecord() override { Close(); }
    size_t BeginList(const char* name, size_t size) override;
    void EndList() override { Close(); }
    Shared VisitShared(const char* name) override;

    // The value of the field that is visited, or null with a complaint when it doesn't fit.
    const Json* Take(const char* name, bool (*fits)(const Json& value), const char* needed);
    const Json& Take(const char* name);
    void Open(const Json& value);
    void Close();
    // Reads numbers from a list, an object with these members, or one number for all.
    bool ReadNumbers(const Json& value, const char* members, float* numbers);
    bool ReadColour(const Json& value, Colour& colour);

    struct Level {
        size_t begin;
        size_t next;
    };
    // The values in all records and lists that are open, innermost last. Null once used.
    std::vector<const Json*> values;
    std::vector<Level> levels;
    const Json* current = nullptr;
};

}  // namespace game
