/*
 * Keeps amounts by currency behind one mutex, which each method holds for its whole access to the
 * map. What leaves is a value or a copy, never a reference into the map.
 */
#include "backend/services/inventory/orvex_currency_amounts.h"

#include <string>

#include "engine/base/error.h"

namespace game {

OrvexCurrencyAmounts& OrvexCurrencyAmounts::operator=(const OrvexCurrencyAmounts& other) {
    // Copied before the own mutex is taken, so the two locks are never held together. Two threads
    // that assign a to b and b to a can't block each other, and self-assignment works.
    std::map<int32_t, float> copy = other.Amounts();
    const Lock lock(mutex);
    amounts = std::move(copy);
    return *this;
}

void OrvexCurrencyAmounts::SetAmount(int32_t currencyId, float amount) {
    const Lock lock(mutex);
    amounts[currencyId] = amount;
}

void OrvexCurrencyAmounts::AddAmount(int32_t currencyId, float amount) {
    const Lock lock(mutex);
    amounts[currencyId] += amount;
}

float OrvexCurrencyAmounts::GetAmount(int32_t currencyId) const {
    const Lock lock(mutex);
    const auto found = amounts.find(currencyId);
    if (found == amounts.end()) throw KeyNotFoundException("No currency " + std::to_string(currencyId));
    return found->second;
}

bool OrvexCurrencyAmounts::HasCurrency(int32_t currencyId) const {
    const Lock lock(mutex);
    return amounts.contains(currencyId);
}

bool OrvexCurrencyAmounts::HasValues() const {
    const Lock lock(mutex);
    // Counts entries, not amounts: a currency with an amount of 0 is a value too.
    return !amounts.empty();
}

std::map<int32_t, float> OrvexCurrencyAmounts::Amounts() const {
    const Lock lock(mutex);
    return amounts;
}

}  // namespace game
