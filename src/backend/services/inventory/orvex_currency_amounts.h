#pragma once

#include <cstdint>
#include <map>

#include "engine/base/mutex.h"

namespace game {

// Amounts by currency. Any thread: the one that the inventory service shows changes with every deal.
class OrvexCurrencyAmounts {
public:
    OrvexCurrencyAmounts() = default;
    OrvexCurrencyAmounts(int32_t currencyId, float amount) : amounts{{currencyId, amount}} {}
    explicit OrvexCurrencyAmounts(std::map<int32_t, float> amounts) : amounts(std::move(amounts)) {}
    OrvexCurrencyAmounts(const OrvexCurrencyAmounts& other) : amounts(other.Amounts()) {}
    OrvexCurrencyAmounts& operator=(const OrvexCurrencyAmounts& other);

    void SetAmount(int32_t currencyId, float amount);
    // An absent currency counts as 0; the result may go below that.
    void AddAmount(int32_t currencyId, float amount);
    void SubtractAmount(int32_t currencyId, float amount) { AddAmount(currencyId, -amount); }

    // KeyNotFoundException for an absent currency.
    float GetAmount(int32_t currencyId) const;
    // Whether the currency is there, whatever its amount.
    bool HasCurrency(int32_t currencyId) const;
    bool HasValues() const;
    // A copy of all amounts.
    std::map<int32_t, float> Amounts() const;

private:
    mutable Mutex mutex;
    std::map<int32_t, float> amounts GUARDED_BY(mutex);
};

}  // namespace game
