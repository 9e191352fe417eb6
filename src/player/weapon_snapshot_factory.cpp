/*
 * Keeps one table that ties each weapon type to its snapshot class, interpolator class, parameters
 * class and controller class. Each public function looks up a row, by type or by the class of the
 * parameters, and uses one column of it. Where no row fits, the two functions that must deliver an
 * object or a class throw, while the other two answer with null or None.
 */
#include "player/weapon_snapshot_factory.h"

#include "engine/base/error.h"
#include "engine/objects/class_info.h"
#include "player/bomb/bomb_controller.h"
#include "player/bomb/defuse_kit_controller.h"
#include "player/grenades/grenade_controller.h"
#include "player/grenades/grenade_snapshot.h"
#include "player/guns/gun_controller.h"
#include "player/knife/knife_controller.h"
#include "player/knife/knife_snapshot.h"
#include "weapons/bomb_parameters.h"
#include "weapons/defuse_kit_parameters.h"
#include "weapons/gun_parameters.h"

namespace game {

namespace {

using SharedInterpolator = std::shared_ptr<WeaponSnapshotInterpolator>;

// One row of the table. The classes are held as function pointers and type descriptions, so rows
// for unrelated classes have the same layout.
struct Kind {
    WeaponType type;
    std::shared_ptr<WeaponSnapshot> (*makeSnapshot)();
    SharedInterpolator (*getInterpolator)(const SharedInterpolator& current);
    const std::type_info* parameters;
    const ClassInfo* controller;
};

template <class T>
std::shared_ptr<WeaponSnapshot> Make() {
    return std::make_shared<T>();
}

// Keeps the current interpolator if it is of class T, and with it whatever it has stored. A null
// pointer fails the cast as well, so the first call and a change of weapon type both give a new
// one.
template <class T>
SharedInterpolator Reuse(const SharedInterpolator& current) {
    return dynamic_cast<const T*>(current.get()) ? current : std::make_shared<T>();
}
// A kit is never in hand.
template <>
SharedInterpolator Reuse<void>(const SharedInterpolator&) {
    return nullptr;
}

template <class TSnapshot, class TInterpolator, class TParameters, class TController>
Kind KindOf(WeaponType type) {
    return {type, &Make<TSnapshot>, &Reuse<TInterpolator>, &typeid(TParameters),
            &ClassInfo::Of<TController>()};
}

std::span<const Kind> Kinds() {
    // Built at the first call and kept until the program ends, so the span and the row pointers
    // that Find hands out stay valid.
    static const std::vector<Kind> kinds{
        KindOf<GunSnapshot, GunSnapshotInterpolator, GunParameters, GunController>(WeaponType::Gun),
        KindOf<GrenadeSnapshot, GrenadeSnapshotInterpolator, GrenadeParameters, GrenadeController>(
            WeaponType::Grenade),
        KindOf<KnifeSnapshot, KnifeSnapshotInterpolator, KnifeParameters, KnifeController>(WeaponType::Knife),
        KindOf<BombSnapshot, BombSnapshotInterpolator, BombParameters, BombController>(WeaponType::Bomb),
        KindOf<DefuseKitSnapshot, void, DefuseKitParameters, DefuseKitController>(WeaponType::DefuseKit)};
    return kinds;
}

const Kind* Find(WeaponType type) {
    for (const Kind& kind : Kinds()) {
        if (kind.type == type) return &kind;
    }
    return nullptr;
}

const Kind* Find(const WeaponParameters& parameters) {
    for (const Kind& kind : Kinds()) {
        // For a class with virtual functions, typeid gives the class of the object itself, not
        // that of the reference. The match is exact: a class derived from GunParameters would need
        // a row of its own.
        if (*kind.parameters == typeid(parameters)) return &kind;
    }
    return nullptr;
}

}  // namespace

std::shared_ptr<WeaponSnapshot> WeaponSnapshotFactory::CreateSnapshot(WeaponType type) {
    if (const Kind* kind = Find(type)) return kind->makeSnapshot();
    throw Exception(ToText(type) + " snapshot not found");
}

std::shared_ptr<WeaponSnapshotInterpolator> WeaponSnapshotFactory::GetInterpolator(
    WeaponType type, const std::shared_ptr<WeaponSnapshotInterpolator>& current) {
    const Kind* kind = Find(type);
    // Null has two causes: a type without a row, such as None, and the kit, whose row has no
    // interpolator.
    return kind ? kind->getInterpolator(current) : nullptr;
}

WeaponType WeaponSnapshotFactory::GetWeaponType(const WeaponParameters& parameters) {
    const Kind* kind = Find(parameters);
    return kind ? kind->type : WeaponType::None;
}

const ClassInfo& WeaponSnapshotFactory::GetControllerType(const WeaponParameters& parameters) {
    if (const Kind* kind = Find(parameters)) return *kind->controller;
    throw KeyNotFoundException("No controller for " + parameters.Describe());
}

}  // namespace game
