#include "core/world/component_extensions.h"

namespace game {

RequiredComponentException::RequiredComponentException(const RefTarget* searched,
                                                       const std::type_info& required)
    : InvalidOperationException((searched ? searched->Describe() : "") + " not define require component " +
                                FullTypeName(required)) {}

}  // namespace game
