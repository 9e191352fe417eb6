#pragma once

#include <string>
#include <string_view>

#include "engine/objects/fields.h"

namespace game {

// JSON serialisation of a record's stored fields: compact, by their exact names, in their order. Enumerations
// are numbers. A shared record that isn't set is written like a new one.
//
//     const std::string text = ToJson(options);  // {"GameMode":"Defuse","Levels":["Province"]}
//     const PlayOptions same = FromJson<PlayOptions>(text);
template <class T>
std::string ToJson(const T& record);

// Members that the text leaves out, or whose values don't fit, keep what the constructor gave them; unknown
// ones are ignored. FormatException when the text is not a JSON object.
template <class T>
T FromJson(std::string_view text);

using VisitRecord = void (*)(void* record, FieldVisitor& visit);
std::string WriteJsonRecord(void* record, VisitRecord visitFields);
void ReadJsonRecord(std::string_view text, void* record, VisitRecord visitFields);

template <class T>
std::string ToJson(const T& record) {
    // The writer changes nothing.
    return WriteJsonRecord(const_cast<T*>(&record),
                           [](void* of, FieldVisitor& visit) { static_cast<T*>(of)->VisitFields(visit); });
}

template <class T>
T FromJson(std::string_view text) {
    T record;
    ReadJsonRecord(text, &record,
                   [](void* of, FieldVisitor& visit) { static_cast<T*>(of)->VisitFields(visit); });
    return record;
}

}  // namespace game
