#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "app/picture_file.h"
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/base/error.h"
#include "engine/base/options.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "engine/render/draw_count.h"
#include "engine/render/light.h"
#include "engine/render/mesh_renderer.h"
#include "inventory/skin_resource_paths.h"
#include "modes/level_definition.h"

namespace game {
namespace {

// Draws the small pictures of things and places that screens show, and writes them below assets/. They are
// kept in the repository; run this again when content/build.py has changed the models:
//
//     ./run --sample pictures --offscreen --frames 1
//     ./run --sample level-pictures --offscreen --frames 1

// Drawn larger by this much, for smooth edges.
constexpr int smooth = 4;

void Write(const std::string& path, const std::vector<uint8_t>& bytes) {
    const std::filesystem::path file = Assets::Folder() + "/" + path;
    std::filesystem::create_directories(file.parent_path());
    WritePicture(file.string(), bytes);
}

Ref<Texture> Photograph(Camera& camera, int width, int height, bool alpha, int oversize = smooth) {
    const Ref<RenderTarget> target = RenderTarget::Take(width * oversize, height * oversize, true);
    camera.SetTarget(target);
    camera.Render();
    camera.SetTarget(nullptr);
    const Ref<Texture> picture = Texture::Make(target->Width(), target->Height(), alpha);
    target->Read(0, 0, target->Width(), target->Height(), *picture);
    target->GiveBack();
    for (int size = oversize / 2; size > 0; size /= 2) picture->Rescale(width * size, height * size);
    return picture;
}

// The folder that has a folder of this item; empty when there is none.
std::string FolderOf(const std::string& item) {
    for (const char* folder : {"Badges", "Cases", "Emblems", "Gifts", "StickerPack", "Stickers"}) {
        if (Assets::Exists(std::string("Inventory/") + folder + "/" + item + "/" + item)) {
            return std::string("Inventory/") + folder;
        }
    }
    return "";
}

// Puts the camera before a model so that it is as large as fits. The aspect is the picture's width by its
// height.
void Face(Camera& camera, const Object& model, float aspect) {
    const std::vector<Ref<MeshRenderer>> parts = model.FindAllInChildren<MeshRenderer>();
    Box space = parts[0]->Bounds();
    for (const Ref<MeshRenderer>& part : parts) {
        space.Include(part->Bounds().Minimum());
        space.Include(part->Bounds().Maximum());
    }
    camera.SetFieldOfView(12);
    const float fit = std::max(space.halfSize.y, space.halfSize.x / aspect) * 1.04f;
    const float distance = fit / std::tan(6 * DegreesToRadians) + space.halfSize.z;
    camera.GetObject().SetPosition(space.centre - Vector3::Forward * distance);
    camera.GetObject().SetAngles({});
}

// White lines where the picture changes.
Ref<Texture> Outline(const Texture& picture) {
    const Ref<Texture> lines = Texture::Make(picture.Width(), picture.Height(), true);
    // Both how bright it is and whether anything is there.
    const auto shade = [&](int x, int y) {
        const Colour pixel = picture.Pixel(x, y);
        return pixel.a * (0.8f + (pixel.r + pixel.g + pixel.b) / 2);
    };
    for (int y = 1; y < picture.Height() - 1; ++y) {
        for (int x = 1; x < picture.Width() - 1; ++x) {
            const float change =
                std::hypot(shade(x + 1, y) - shade(x - 1, y), shade(x, y + 1) - shade(x, y - 1));
            lines->SetPixel(x, y, Colour::White.WithAlpha(std::clamp(change * 2 - 0.15f, 0.0f, 1.0f)));
        }
    }
    return lines;
}

// From its left side.
void PhotographWeapon(Camera& camera, const std::string& path) {
    const Ref<Object> model = Assets::Load<Object>(path + "_Model")->Clone();
    model->SetPosition({});
    model->SetAngles({-6, -68, 0});
    Face(camera, *model, 2);
    Write(path + "_Preview.png", Photograph(camera, 640, 320, true)->EncodePng());

    // White, for the displays of a match: its lines, and its whole form.
    model->SetAngles({0, -90, 0});
    Face(camera, *model, 2);
    const Ref<Texture> lines = Outline(*Photograph(camera, 320, 160, true));
    lines->Rescale(160, 80);
    Write(path + "_Line.png", lines->EncodePng());
    const Ref<Texture> icon = Photograph(camera, 160, 80, true);
    for (int y = 0; y < icon->Height(); ++y) {
        for (int x = 0; x < icon->Width(); ++x) {
            icon->SetPixel(x, y, Colour::White.WithAlpha(icon->Pixel(x, y).a));
        }
    }
    Write(path + "_Icon.png", icon->EncodePng());
    Object::DestroyNow(model);
}

Ref<Texture> PhotographSkin(Camera& camera, const SkinDefinition& skin, int width) {
    const std::string weapon = ToText(skin.WeaponId());
    const Ref<Object> model = Assets::Load<Object>("Weapons/" + weapon + "/" + weapon + "_Model")->Clone();
    model->SetPosition({});
    model->SetAngles({-6, -68, 0});
    const Ref<Material> material = SkinResourcePaths::LoadPbrMaterial(skin);
    for (const Ref<MeshRenderer>& part : model->FindAllInChildren<MeshRenderer>()) {
        part->SetSharedMaterial(material);
    }
    Face(camera, *model, 2);
    const Ref<Texture> picture = Photograph(camera, width, width / 2, true);
    Object::DestroyNow(model);
    return picture;
}

// Medals, stickers, cases and so on have a model of their own; some have an icon in the picture of all icons
// as well.
void PhotographItems(Camera& camera) {
    const Ref<Texture> icons = Texture::Make(704, 704);
    for (const Ref<Object>& original : Assets::LoadAll<Object>("Inventory")) {
        const std::string folder = FolderOf(original->Name());
        if (folder.empty()) continue;
        const std::string path = folder + "/" + original->Name() + "/" + original->Name();
        const Ref<Object> model = original->Clone();
        model->SetPosition({});
        const bool isSolid = folder == "Inventory/Cases" || folder == "Inventory/Gifts";
        model->SetAngles({isSolid ? -14.0f : 0, isSolid ? -58.0f : -90, 0});
        Face(camera, *model, 1);
        const Ref<Texture> picture = Photograph(camera, 256, 256, true);
        if (folder != "Inventory/Emblems") Write(path + "_Preview.png", picture->EncodePng());
        if (const Ref<Sprite> icon = Assets::Load<Sprite>(path + "_Icon")) {
            const Rect area = icon->Area();
            picture->Rescale(int(area.width), int(area.height));
            icons->SetPixels(int(area.x), int(area.y), picture->Width(), picture->Height(),
                             picture->Pixels(0, 0, picture->Width(), picture->Height()));
        }
        Object::DestroyNow(model);
    }
    Write("Inventory/Icons.png", icons->EncodePng());
}

// From where its camera stands before a player has a place.
void PhotographLevel(Camera& camera, const LevelDefinition& level) {
    const std::vector<Ref<Object>> before = Scenes::Active().Roots();
    Assets::ReadScene(level.SceneName());
    for (const Ref<Object>& root : Scenes::Active().Roots()) {
        if (root->Tag() != "MainCamera") continue;
        camera.GetObject().SetPosition(root->Position());
        camera.GetObject().SetRotation(root->Rotation());
        root->SetActive(false);
    }
    const std::string path = "Levels/" + level.Name();
    Write(path + "/FullScreen.jpg", Photograph(camera, 1280, 720, false)->EncodeJpeg(85));
    Write(path + "/Preview.jpg", Photograph(camera, 384, 216, false)->EncodeJpeg(85));
    for (const Ref<Object>& root : Scenes::Active().Roots()) {
        if (std::find(before.begin(), before.end(), root) == before.end()) Object::DestroyNow(root);
    }
}

// What things are photographed in.
Ref<Light> MakeSun() {
    const Ref<Light> sun = Object::MakeWith<Light>("Sun");
    sun->kind = LightKind::Sun;
    sun->intensity = 2.2f;
    sun->GetObject().SetAngles({42, 28, 0});
    return sun;
}

void Show() {
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    camera->SetBackground(CameraBackground::Colour);
    const Ref<Light> sun = MakeSun();
    for (const Ref<Object>& model : Assets::LoadAll<Object>("Weapons")) {
        constexpr std::string_view ending = "_Model";
        if (!model->Name().ends_with(ending)) continue;
        const std::string item = model->Name().substr(0, model->Name().size() - ending.size());
        PhotographWeapon(*camera, "Weapons/" + item + "/" + item);
    }
    PhotographItems(*camera);
    for (const Ref<SkinDefinition>& skin : Assets::LoadAll<SkinDefinition>("Inventory/Definitions")) {
        if (&skin->Look() != skin.Get()) continue;
        Write(SkinResourcePaths::GetPreviewPath(*skin) + ".png",
              PhotographSkin(*camera, *skin, 512)->EncodePng());
    }
    Object::DestroyNow(Ref<Object>(&sun->GetObject()));
}

// The picture that dialogs show of the game, and what covers it while it loads.
void PhotographGroup(Camera& camera) {
    const Ref<Object> group = Assets::Load<Object>("Menu/Group")->Clone();
    // People take their weapons first.
    for (int i = 0; i < 30; ++i) Loop::Step(0.05f);
    camera.SetFieldOfView(36);
    camera.GetObject().SetPosition({0.35f, 1.4f, -3.5f});
    camera.GetObject().SetAngles({5, 0, 0});
    Write("BackEnd/banner.jpg", Photograph(camera, 1280, 720, false)->EncodeJpeg(85));
    Object::DestroyNow(group);
}

// The scene's own camera says from where.
Ref<Texture> PhotographScene(Camera& camera, const Object& scene, int width, int height, bool alpha) {
    const Ref<Object> shown = scene.Clone();
    for (int i = 0; i < 30; ++i) Loop::Step(0.05f);
    const Ref<Camera> own = shown->FindInChildren<Camera>();
    own->SetEnabled(false);
    camera.SetFieldOfView(own->FieldOfView());
    camera.GetObject().SetPosition(own->GetObject().Position());
    camera.GetObject().SetRotation(own->GetObject().Rotation());
    const Ref<Texture> picture = Photograph(camera, width, height, alpha);
    Object::DestroyNow(shown);
    return picture;
}

void ShowPosters() {
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    for (const Ref<Object>& poster : Assets::LoadAll<Object>("Menu/Posters"))
        Write("UI/Modes/" + poster->Name() + ".jpg",
              PhotographScene(*camera, *poster, 480, 720, false)->EncodeJpeg(85));
    camera->SetBackground(CameraBackground::Colour);
    for (const Ref<Object>& team : Assets::LoadAll<Object>("Menu/Winners"))
        Write("UI/Match/" + team->Name() + "Winners.png",
              PhotographScene(*camera, *team, 960, 912, true)->EncodePng());
}

void ShowLevels() {
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    camera->SetFieldOfView(58);
    for (const Ref<LevelDefinition>& level : Assets::LoadAll<LevelDefinition>("Levels"))
        PhotographLevel(*camera, *level);
    PhotographGroup(*camera);
}

// An armed person as a line with a plus describes them, in their pose. Null when something is missing there.
Ref<Object> PutPerson(std::istringstream& line) {
    std::string plus, path, weapon;
    Vector3 place;
    float yaw = 0, pace = 0;
    int state = 3;
    if (!(line >> plus >> path >> weapon >> place.x >> place.y >> place.z >> yaw)) return nullptr;
    line >> state >> pace;
    const Ref<Object> person = Assets::Load<Object>(path)->Clone();
    person->SetPosition(place);
    person->SetAngles({0, yaw, 0});
    const Ref<Animator> animator = person->Add<Animator>();
    animator->SetRig(Assets::Load<Rig>("Characters/Rig"));
    animator->SetStateMachine(Assets::Load<StateMachine>("Characters/StateMachine"));
    animator->SetInteger("WeaponNO", 44);
    animator->SetTrigger("TakeWeapon");
    animator->SetInteger("StateNo", state);
    animator->SetFloat("Vertical", pace);
    Assets::Load<Object>("Weapons/" + weapon + "/" + weapon + "_Model")
        ->Clone(person->FindDeep("BipBase R Hand"));
    for (int i = 0; i < 25; ++i) Loop::Step(0.05f);
    return person;
}

Ref<Texture> PhotographSkinLarge(const std::string& skin) {
    const Ref<Light> sun = MakeSun();
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    camera->SetBackground(CameraBackground::Colour);
    const Ref<Texture> picture =
        PhotographSkin(*camera, *Assets::Load<SkinDefinition>("Inventory/Definitions/" + skin), 1280);
    Object::DestroyNow(Ref<Object>(&camera->GetObject()));
    Object::DestroyNow(Ref<Object>(&sun->GetObject()));
    return picture;
}

// One picture for each line of a file, beside it and as large as the window: "NAME TEMPLATE X Y Z PITCH YAW [FIELD
// OF VIEW]". People and whatever else stands in the template have had a second to take their places. "+ TEMPLATE
// WEAPON X Y Z YAW [STATE [PACE]]" puts an armed person there for the pictures that follow, and "-" sends them all
// away. "= SKIN" is a large picture of a weapon with that skin, and sends all away as well.
//
//     + Characters/Ct/Blue AKR 3 0 -30.8 270
//     road Levels/Harbour/Town 0 1.7 -30 0 90
//     = AKRCarbon
void ShowViews() {
    const std::string file = Options::Find("views").value_or("views.txt");
    std::ifstream lines(file);
    if (!lines) throw ArgumentException("Can't read " + file);
    const std::filesystem::path folder = std::filesystem::path(file).parent_path();
    const auto write = [&](const std::string& name, const Texture& picture) {
        WritePicture((folder / (name + ".png")).string(), picture.EncodePng());
    };
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    Ref<Object> shown;
    std::string shownPath;
    std::vector<Ref<Object>> people;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string name, path;
        Vector3 place, angles;
        float fieldOfView = 58;
        if (line[0] == '-' || line[0] == '=') {
            for (const Ref<Object>& one : people) Object::DestroyNow(one);
            people.clear();
            if (line[0] == '-') continue;
            if (shown) Object::DestroyNow(shown);
            shownPath.clear();
            const std::string skin = line.substr(2);
            write(skin, *PhotographSkinLarge(skin));
            continue;
        }
        if (line[0] == '+') {
            if (const Ref<Object> person = PutPerson(words)) people.push_back(person);
            continue;
        }
        if (!(words >> name >> path >> place.x >> place.y >> place.z >> angles.x >> angles.y)) continue;
        words >> fieldOfView;
        if (path != shownPath) {
            if (shown) Object::DestroyNow(shown);
            shownPath = path;
            shown = Assets::Load<Object>(path)->Clone();
            for (int i = 0; i < 20; ++i) Loop::Step(0.05f);
        }
        camera->SetFieldOfView(fieldOfView);
        camera->GetObject().SetPosition(place);
        camera->GetObject().SetAngles(angles);
        // No frame has ended meanwhile, so it counts on.
        const DrawCount before = DrawCount::LastFrame();
        write(name, *Photograph(*camera, Screen::Width(), Screen::Height(), false, 1));
        const DrawCount drawn = DrawCount::LastFrame();
        std::printf("%s: %d triangles, %d calls\n", name.c_str(), drawn.triangles - before.triangles,
                    drawn.calls - before.calls);
    }
}

const Option viewsOption{"views", "FILE", "for the sample of that name: what to look at, and from where"};
const Sample views{"views", "takes pictures of levels and people, for a look before and after", &ShowViews};
const Sample sample{"pictures", "writes the pictures of weapons and items below assets/", &Show};
const Sample levels{"level-pictures", "writes the pictures of levels below assets/", &ShowLevels};

const Sample posters{"mode-pictures", "writes the pictures of modes and winning teams below assets/",
                     &ShowPosters};

}  // namespace
}  // namespace game
