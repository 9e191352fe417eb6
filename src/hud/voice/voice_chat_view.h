#pragma once

#include <memory>

#include "engine/maths/colour.h"
#include "ui/lists/view_pool.h"

namespace game {

class Image;
class TextView;

// Who is speaking now: the first few names, in the colours of their teams, and a sign while there is anybody.
class VoiceChatView : public View {
public:
    // Reads the voice manager; nothing changes until the next call.
    void Refresh();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    int32_t _maxItemsCount = 4;
    Ref<Image> _image;
    Ref<TextView> _prefab;
    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    std::unique_ptr<ViewPool<TextView>> lines;
};

}  // namespace game
