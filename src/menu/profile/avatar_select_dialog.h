#pragma once

#include <memory>

#include "engine/widgets/control.h"
#include "menu/profile/gallery_avatar_picker.h"
#include "ui/dialogs/base_dialog.h"

namespace game {

// The pictures that the game brings along.
class AvatarFromLibraryDialog : public BaseDialog {
public:
    using BaseDialog::Show;
    // Shows the pictures. The callback runs with the tapped one, and with none when the dialog hides, in any
    // case.
    void Show(Action<Ref<Texture>> callback);
    void Hide() override;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // The parent of the buttons, each of which stands beside the raw image of its picture.
    Ref<Object> _avatarsContainer;
    Action<Ref<Texture>> callback;
};

// Lets the player choose an avatar, from the device's gallery or from the game's pictures.
class AvatarSelectDialog : public BaseDialog {
public:
    static constexpr int AvatarSize = 192;

    using BaseDialog::Show;
    // Shows the choice. The callback runs once, when the dialog hides: with the picture, brought to its size,
    // or with none.
    void Show(Action<Ref<Texture>> callback);
    void Hide() override;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnClose() override { SelectTexture(nullptr); }

private:
    void SelectTexture(Ref<Texture> texture);
    void LoadFromGallery();
    void ChooseFromLibrary();
    // Hides this dialog while the other one is seen.
    void OnLibraryVisibleChanged(bool visible) { GetObject().SetActive(!visible); }

    Ref<AvatarFromLibraryDialog> _libraryView;
    Ref<Button> _loadFromGallery;
    Ref<Button> _chooseFromLibrary;

    Action<Ref<Texture>> callback;
    Ref<Texture> selected;
    std::unique_ptr<IGalleryAvatarPicker> picker;
};

}  // namespace game
