#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/error.h"

namespace game {

// Whether a field that holds a message is unset: it reads as the one default instance of its type then.
template <class TP>
bool IsAbsent(const TP& bean) {
    return &bean == &TP::default_instance();
}

// Converts between a message of the back end (TP) and the model that the game works with (TO).
//
// Both lists convert in order. An absent sequence (an empty optional, as remote calls give it for null) fails
// with ArgumentNullException "beans".
template <class TP, class TO>
class MessageMapper {
public:
    virtual ~MessageMapper() = default;

    virtual std::shared_ptr<TO> ToOriginal(const TP& bean) const = 0;
    // Not every model is sent.
    virtual TP ToProto(const TO& bean) const { throw NotSupportedException("ToProto"); }

    // Any range of messages: a repeated field, a vector.
    template <class Beans>
    std::vector<std::shared_ptr<TO>> ToOriginalList(const Beans& beans) const {
        std::vector<std::shared_ptr<TO>> originals;
        originals.reserve(beans.size());
        for (const TP& bean : beans) originals.push_back(ToOriginal(bean));
        return originals;
    }
    template <class Beans>
    std::vector<std::shared_ptr<TO>> ToOriginalList(const std::optional<Beans>& beans) const {
        if (!beans) throw ArgumentNullException("beans");
        return ToOriginalList(*beans);
    }

    std::vector<TP> ToProtoList(const std::vector<std::shared_ptr<TO>>& beans) const {
        std::vector<TP> protos;
        protos.reserve(beans.size());
        for (const std::shared_ptr<TO>& bean : beans) protos.push_back(ToProto(*bean));
        return protos;
    }
};

}  // namespace game
