#include "match/mode_settings.h"

#include <algorithm>

#include "match/game_controller.h"

namespace game {

namespace {

class Setter : public FieldVisitor {
public:
    explicit Setter(const std::map<std::string, double>& values) : values(values) {}

private:
    template <class T>
    void Set(const char* name, T& field) {
        if (const auto found = values.find(name ? name : ""); found != values.end()) field = T(found->second);
    }
    void Visit(const char* name, float& field) override { Set(name, field); }
    void Visit(const char* name, int64_t& field) override { Set(name, field); }
    size_t BeginList(const char* name, size_t size) override {
        size_t length = size;
        Set(name, length);
        return std::min(length, size);
    }

    const std::map<std::string, double>& values;
};

}  // namespace

void ModeSettings::Change(const GameMode& mode, const std::map<std::string, double>& settings) {
    Setter setter(settings);
    dynamic_cast<GameController&>(*mode.Controller()).VisitFields(setter);
}

}  // namespace game
