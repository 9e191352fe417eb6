#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/assets/template_registry.h"

namespace game {

// Who keeps the players' objects, which are made for their skin and used again.
class IPlayerObjects {
public:
    virtual ~IPlayerObjects() = default;
    // The names under which the objects travel.
    virtual std::vector<std::string> GetIds() const = 0;
    virtual Ref<Object> Template() const = 0;
    virtual Ref<Object> GetFromPool(const std::string& id, Vector3 position, const Quaternion& rotation) = 0;
    virtual void ReturnToPool(const Ref<Object>& object) = 0;
};

// Where the networked objects of a match come from: players from their own pools, all else from the templates
// that are registered here.
class GameTemplatePool : public TemplateRegistry {
public:
    // Takes the players' objects, whose ids are all there by now.
    explicit GameTemplatePool(Ref<IPlayerObjects> players);

    Ref<Object> Instantiate(const std::string& name, Vector3 position, const Quaternion& rotation) override;
    void Destroy(const Ref<Object>& object) override;

private:
    Ref<IPlayerObjects> players;
    std::set<std::string> playerIds;
};

}  // namespace game
