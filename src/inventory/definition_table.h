#pragma once

#include <unordered_map>
#include <vector>

#include "engine/base/error.h"
#include "engine/text/format_text.h"
#include "inventory/item_definitions.h"

namespace game {

// The local definitions of one class, in their own order and by number.
template <class T>
class DefinitionTable {
public:
    // Takes the definitions of the class among all. DuplicateKeyException, and nothing is filled, when two
    // have one number.
    void Fill(const std::vector<Ref<InventoryItemDefinition>>& definitions, const char* kind) {
        DefinitionTable filled;
        filled.isFilled = true;
        for (const Ref<InventoryItemDefinition>& definition : definitions) {
            const Ref<T> fitting(dynamic_cast<T*>(definition.Get()));
            if (!fitting) continue;
            const auto [at, isNew] = filled.byId.emplace(fitting->NumId(), fitting);
            if (!isNew) {
                throw DuplicateKeyException(std::string("Duplicate ") + kind + "Id " + fitting->Name() +
                                            ", " + at->second->Name());
            }
            filled.all.push_back(fitting);
        }
        *this = std::move(filled);
    }
    bool IsFilled() const { return isFilled; }

    const std::vector<Ref<T>>& All() const { return all; }
    bool Has(int32_t id) const { return byId.count(id) > 0; }
    T* Find(int32_t id) const {
        const auto found = byId.find(id);
        return found == byId.end() ? nullptr : found->second.Get();
    }
    // The definition of a number. KeyNotFoundException with the message, which has a place for the number.
    const Ref<T>& Get(int32_t id, const char* message) const {
        const auto found = byId.find(id);
        if (found == byId.end()) throw KeyNotFoundException(FormatText(message, id));
        return found->second;
    }

private:
    bool isFilled = false;
    std::unordered_map<int32_t, Ref<T>> byId;
    std::vector<Ref<T>> all;
};

}  // namespace game
