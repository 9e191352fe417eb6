/*
 * Lets the player pick an avatar through two dialogs. The choice dialog starts either the gallery
 * picker or the library dialog, and both deliver to SelectTexture, which stores the rescaled
 * picture and hides the choice dialog. Its Hide then hands the stored picture, or none, to the
 * caller.
 */
#include "menu/profile/avatar_select_dialog.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/widgets/image.h"

namespace game {

REGISTER_CLASS(AvatarFromLibraryDialog);
REGISTER_CLASS(AvatarSelectDialog);

// --- the game's pictures ---

void AvatarFromLibraryDialog::OnCreate() {
    BaseDialog::OnCreate();
    for (const Ref<Button>& button : _avatarsContainer->FindAllInChildren<Button>()) {
        const Ref<RawImage> picture = GetRequiredComponent<RawImage>(*button);
        button->Clicked.Add([this, picture] {
            // A tap makes two calls: the picture here, then null from Hide. The receiver has to
            // hold on to the first, and the order must stay.
            callback(picture->GetTexture());
            Hide();
        });
    }
}

void AvatarFromLibraryDialog::Show(Action<Ref<Texture>> newCallback) {
    if (!newCallback) throw ArgumentNullException("callback");
    callback = std::move(newCallback);
    BaseDialog::Show();
}

void AvatarFromLibraryDialog::Hide() {
    BaseDialog::Hide();
    callback(nullptr);
}

void AvatarFromLibraryDialog::VisitFields(FieldVisitor& visit) {
    BaseDialog::VisitFields(visit);
    visit(FIELD(_avatarsContainer));
}

// --- the choice ---

void AvatarSelectDialog::OnCreate() {
    BaseDialog::OnCreate();
    _loadFromGallery->Clicked.Add(this, &AvatarSelectDialog::LoadFromGallery);
    _chooseFromLibrary->Clicked.Add(this, &AvatarSelectDialog::ChooseFromLibrary);
    // Hidden before the listener is attached, so that this first hiding doesn't reach
    // OnLibraryVisibleChanged.
    _libraryView->Hide();
    _libraryView->VisibleChanged.Add(this, &AvatarSelectDialog::OnLibraryVisibleChanged);
    picker = std::make_unique<GalleryAvatarPicker>();
}

void AvatarSelectDialog::Show(Action<Ref<Texture>> newCallback) {
    if (!newCallback) throw ArgumentNullException("callback");
    callback = std::move(newCallback);
    BaseDialog::Show();
    // Without a gallery there is nothing to choose between.
    if (!*GalleryAvatarPicker::Gallery) ChooseFromLibrary();
}

void AvatarSelectDialog::Hide() {
    // The callback leaves its field before it runs, so a further Hide, such as the one that
    // follows the library's closing null, doesn't find it again.
    const Action<Ref<Texture>> report = std::exchange(callback, nullptr);
    // Emptying the field keeps this picture from being reported after the next Show.
    report(std::exchange(selected, nullptr));
    BaseDialog::Hide();
}

void AvatarSelectDialog::LoadFromGallery() {
    LoggerOf<AvatarSelectDialog>().Info("Open the gallery");
    picker->PickupFromGallery({this, &AvatarSelectDialog::SelectTexture});
}

void AvatarSelectDialog::ChooseFromLibrary() {
    _libraryView->Show({this, &AvatarSelectDialog::SelectTexture});
}

// Gallery, library and OnClose all end here. Null means that nothing was chosen, and closes the
// dialog just the same.
void AvatarSelectDialog::SelectTexture(Ref<Texture> texture) {
    if (texture) {
        LoggerOf<AvatarSelectDialog>().Info("Avatar successfully selected");
        texture->Rescale(AvatarSize, AvatarSize);
        selected = texture;
    } else {
        LoggerOf<AvatarSelectDialog>().Info("Avatar selection canceled");
    }
    Hide();
}

void AvatarSelectDialog::VisitFields(FieldVisitor& visit) {
    BaseDialog::VisitFields(visit);
    visit(FIELD(_libraryView));
    visit(FIELD(_loadFromGallery));
    visit(FIELD(_chooseFromLibrary));
}

}  // namespace game
