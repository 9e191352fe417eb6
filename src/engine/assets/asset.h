#pragma once

#include <string>

#include "engine/base/ref.h"
#include "engine/objects/fields.h"

namespace game {

// Read-only content that is found by path and shared by reference: parameters, sprites, textures, materials,
// clips. A parameter asset is a class with stored fields and REGISTER_CLASS; its files are made of those
// fields. Fields that a file leaves out keep the constructor's values.
class Asset : public RefTarget {
public:
    // The file's name without folder and extension. It is data: mode names and parts of other paths come from
    // it.
    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }
    // "name (Full.Type)".
    std::string Describe() const override;

    virtual void VisitFields(FieldVisitor& visit) {}
    // Called once, after the fields were read.
    virtual void OnLoad() {}

protected:
    // Copies the content of an asset, in classes that allow it.
    Asset& operator=(const Asset& other) {
        name = other.name;
        return *this;
    }

private:
    friend class Assets;
    std::string name;
};

}  // namespace game
