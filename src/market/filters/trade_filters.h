#pragma once

#include "engine/base/ref.h"
#include "inventory/collection_id.h"
#include "inventory/skin_value.h"
#include "market/filters/marketplace_filter.h"

namespace game {

class CollectionDefinition;
class WeaponParameters;

// What trades can be filtered by. All but the name are made once, by the filter screen.

class InventoryTypeFilter : public MarketplaceFilter {
public:
    explicit InventoryTypeFilter(Ref<game::WeaponParameters> weapon);
    ~InventoryTypeFilter() override;
    const Ref<game::WeaponParameters>& WeaponParameters() const { return weaponParameters; }

    // Whether it is a skin of this weapon.
    bool Matches(const OrvexInventoryItemDefinition& definition) const override;
    std::string GetDisplayText() const override;

private:
    const Ref<game::WeaponParameters> weaponParameters;
};

class SkinValueFilter : public MarketplaceFilter {
public:
    explicit SkinValueFilter(SkinValue value) : skinValue(value) {}
    bool Matches(const OrvexInventoryItemDefinition& definition) const override;
    std::string GetDisplayText() const override;

private:
    const SkinValue skinValue;
};

class CollectionFilter : public MarketplaceFilter {
public:
    explicit CollectionFilter(CollectionId id) : collectionId(id) {}
    // The collection's definition; missing when the client has none.
    Ref<CollectionDefinition> GetCollectionDefinition() const;

    bool Matches(const OrvexInventoryItemDefinition& definition) const override;
    std::string GetDisplayText() const override;

private:
    const CollectionId collectionId;
};

enum class InventoryCategory : int32_t { Default = 0, StatTrack = 1 };

// Lets through skins that count kills, or all else.
class InventoryCategoryFilter : public MarketplaceFilter {
public:
    explicit InventoryCategoryFilter(InventoryCategory category) : category(category) {}
    // Throws ArgumentOutOfRangeException for a category that isn't one.
    bool Matches(const OrvexInventoryItemDefinition& definition) const override;
    std::string GetDisplayText() const override;

private:
    const InventoryCategory category;
};

// Finds a text anywhere in the name, in any case.
class NameFilter : public MarketplaceFilter {
public:
    explicit NameFilter(std::string text) : text(std::move(text)) {}
    bool Matches(const OrvexInventoryItemDefinition& definition) const override;
    std::string GetDisplayText() const override;

private:
    const std::string text;
};

}  // namespace game
