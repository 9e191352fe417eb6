/*
 * Tests the asset store from outside: a test writes small files into a folder of its own, loads
 * them through Assets, and compares the fields and the exact text of the log. The classes at the
 * top cover the kinds of fields that a file can fill, among them nested values, enums, curves and
 * references to assets, objects and components. The fixture gives each test a fresh client, so
 * nothing loaded in one test is seen by the next. The last test goes without the fixture and reads
 * the program's own files.
 */
#include "engine/assets/assets.h"
#include "engine/assets/template_reader.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/assets/asset_files.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/maths/curve.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

enum class Side { Left = 1, Right = 2 };
ENUM_NAMES(Side, {"Left", Side::Left}, {"Right", Side::Right});

// A plain value inside an asset. The default of 7 shows that a field the file leaves out keeps its
// value.
struct Price {
    int coins = 7;
    std::string _note;
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(coins));
        visit(FIELD(_note));
    }
};

// Has a default that differs from what the files say wherever a test must tell "read" from "left
// alone". loadedAs is not visited, so no file can set it.
class Ware : public Asset {
public:
    std::string _title = "untitled";
    Side _side = Side::Right;
    uint8_t _level = 3;
    std::vector<Price> _prices;
    std::shared_ptr<Price> _shared;
    Curve _curve;
    Gradient _gradient;
    Colour _colour;
    Vector3 _size{1, 2, 3};
    Ref<Ware> _other;
    Ref<Object> _model;
    std::string loadedAs;

    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_title));
        visit(FIELD(_side));
        visit(FIELD(_level));
        visit(FIELD(_prices));
        visit(FIELD(_shared));
        visit(FIELD(_curve));
        visit(FIELD(_gradient));
        visit(FIELD(_colour));
        visit(FIELD(_size));
        visit(FIELD(_other));
        visit(FIELD(_model));
    }
    // Records name and title as they are at this moment; "Axe/Axe" proves that both were set
    // before the call.
    void OnLoad() override { loadedAs = Name() + "/" + _title; }
};
REGISTER_CLASS(Ware);

// Adds nothing; it is there to be found when a Ware is asked for, but not the other way round.
class SpecialWare : public Ware {};
REGISTER_CLASS(SpecialWare);

class Label : public Component {
public:
    std::string _text;
    float _size = 20;
    // Not visited either; counts the calls, so that a test can expect exactly one.
    int validated = 0;
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_text));
        visit(FIELD(_size));
    }
    void OnValidate() override { ++validated; }
};
REGISTER_CLASS(Label);

// Covers the ways to refer to something: a component or an object in the same tree, a list of
// them, a template, and an asset.
class Panel : public Component {
public:
    Ref<Label> _title;
    Ref<Object> _row;
    std::vector<Ref<Label>> _labels;
    Ref<Panel> _template;
    Ref<Ware> _ware;
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_title));
        visit(FIELD(_row));
        visit(FIELD(_labels));
        visit(FIELD(_template));
        visit(FIELD(_ware));
    }
};
REGISTER_CLASS(Panel);

// A picture file that gives two assets.
class Picture : public Asset {};
class Frame : public Asset {};
// Set up before main, as readers must be there before the first index. The function looks only at
// the file's name, so the tests can write empty files; one called Broken.pic stands for a file
// that can't be read.
[[maybe_unused]] const bool reader =
    Assets::AddReader(".pic", {&typeid(Picture), &typeid(Frame)}, [](const std::string& file) {
        if (file.ends_with("Broken.pic")) throw FormatException("no picture");
        return std::vector<Ref<RefTarget>>{MakeRef<Picture>(), MakeRef<Frame>()};
    });

class AssetsTest : public testing::Test {
protected:
    AssetsTest() {
        // An array and not a pointer to the literal, because mkdtemp writes the final name over
        // the X's.
        char name[] = "/tmp/assets-XXXXXX";
        folder = mkdtemp(name);
        // The body runs after all members are made, so the scope has made the client current, and
        // the folder is set for that one.
        Assets::SetFolder(folder);
    }
    ~AssetsTest() override { std::filesystem::remove_all(folder); }

    // Makes the folders above the file as well, and replaces a file that is there.
    void Write(const std::string& file, const std::string& content) {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file) << content;
    }

    // The order matters: scope needs the client, and members go in reverse, so the client is the
    // last of these three to end.
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    std::filesystem::path folder;
};

TEST_F(AssetsTest, ReadsParameterAssets) {
    Write("Theme.json", R"({"accent": "#FF0000", "big": 40})");
    Write("Wares/Axe.json", R"({
        // the one that everybody has
        "Ware": {
            "_title": "Axe", "_side": "Left", "_prices": [{"coins": 1}, {"_note": "$5"}], "_shared": {"coins": 2},
            "_curve": [[0, 1], [2, 3]], "_gradient": [[0, "#000"], [1, "$accent"]], "_colour": "$accent", "_size": "$big",
            "_other": "Wares/Saw"
        }
    })");
    // Saw takes its fields from Axe and refers to it, while Axe refers to Saw. Loading Axe thus
    // reaches Saw, and from there Axe again, before the first file is done.
    Write("Wares/Saw.json", R"({"template": "Wares/Axe", "Ware": {"_title": "Saw", "_other": "Wares/Axe"}})");

    const Ref<Ware> axe = Assets::Load<Ware>("Wares/Axe");
    EXPECT_EQ(log.Text(), "");
    EXPECT_EQ(axe->loadedAs, "Axe/Axe");
    EXPECT_EQ(axe->_side, Side::Left);
    EXPECT_EQ(axe->_level, 3);
    ASSERT_EQ(axe->_prices.size(), 2u);
    EXPECT_EQ(axe->_prices[0].coins, 1);
    EXPECT_EQ(axe->_prices[1].coins, 7);
    // In a text the dollar sign is no theme value, unlike in _colour and _size.
    EXPECT_EQ(axe->_prices[1]._note, "$5");
    EXPECT_EQ(axe->_shared->coins, 2);
    // Halfway between the keys (0, 1) and (2, 3).
    EXPECT_FLOAT_EQ(axe->_curve(1), 2);
    // Halfway from black to the theme's red.
    EXPECT_EQ(axe->_gradient(0.5f), (Colour{0.5f, 0, 0, 1}));
    EXPECT_EQ(axe->_colour, (Colour{1, 0, 0, 1}));
    // One number fills all three parts of a vector.
    EXPECT_EQ(axe->_size, (Vector3{40, 40, 40}));
    EXPECT_EQ(axe->_other->_title, "Saw");
    // Saw doesn't name a side, so it has the one of its template and not the default, Right.
    EXPECT_EQ(axe->_other->_side, Side::Left);
    EXPECT_EQ(axe->_other->_other, axe);
    EXPECT_EQ(Assets::Load<Ware>("Wares/Axe"), axe);
}

TEST_F(AssetsTest, AnAssetMayReferToTheOneThatItsFieldsComeFrom) {
    Write("Axe.json", R"({"Ware": {"_title": "Axe", "_side": "Left", "_size": [1, 1, 1], "_level": 9}})");
    Write("Saw.json", R"({"template": "Axe", "Ware": {"_title": "Saw", "_side": "Right", "_other": "Axe"}})");
    // Here _other comes first: Axe is loaded in the middle of reading Hammer, which still needs
    // Axe's content for _size and _level. That content must stay until the outer file is done. Saw
    // has the reference last.
    Write("Hammer.json", R"({"template": "Axe", "Ware": {"_other": "Axe", "_title": "Hammer"}})");
    for (const char* name : {"Saw", "Hammer"}) {
        // Forgets what the round before loaded; otherwise Axe would be there already, and the
        // second order would go untested.
        Assets::SetFolder(folder);
        const Ref<Ware> ware = Assets::Load<Ware>(name);
        EXPECT_EQ(ware->_title, name);
        EXPECT_EQ(ware->_level, 9);
        EXPECT_EQ(ware->_size, Vector3::One);
        EXPECT_EQ(ware->_other->_title, "Axe");
    }
}

// Lines of a list are like files beside it.
TEST_F(AssetsTest, ReadsLists) {
    Write("Wares/Plain.json", R"({"Ware": {"_size": [1, 1, 1]}})");
    Write("Wares/Tools.list",
          "Axes/Axe {\"template\": \"Wares/Plain\", \"Ware\": {\"_title\": \"Axe\"}}\n"
          "\n"
          "Saw {\"Ware\": {\"_other\": \"Wares/Axes/Axe\", \"_tooth\": 1}}");
    const Ref<Ware> saw = Assets::Load<Ware>("Wares/Saw");
    EXPECT_EQ(saw->loadedAs, "Saw/untitled");
    EXPECT_EQ(saw->_other->loadedAs, "Axe/Axe");
    EXPECT_EQ(saw->_other->_size, Vector3(1, 1, 1));
    EXPECT_EQ(log.Count("Wares/Tools.list:3"), 1);
    EXPECT_EQ(Assets::LoadAll<Ware>("Wares").size(), 3u);
    // Unloaded assets can be read again.
    Assets::Unload(saw);
    // The test still holds the old asset, so this one is read anew beside it.
    EXPECT_EQ(Assets::Load<Ware>("Wares/Saw")->Name(), "Saw");
}

TEST_F(AssetsTest, ReadsObjectTemplates) {
    Write("UI/Line.json",
          R"({"Label": {"_text": "line", "_size": 9}, "children": [{"name": "Icon", "Label": {}}]})");
    // "/UI/Window" with a slash looks in the assets, while names without one look in the tree.
    // "Title#2" is the second Label on Title. The child made from UI/Line has no name of its own
    // and is found as "Line".
    Write("UI/Window.json", R"({
        "active": false, "layer": 5, "tag": "menu", "position": [1, 2, 3], "angles": [0, 90, 0], "scale": 2,
        "Panel": {"_title": "Title", "_row": "Body/Line", "_labels": ["Icon", "Title#2"], "_template": "/UI/Window", "_ware": "Wares/Axe"},
        "children": [
            {"name": "Body", "children": [{"template": "UI/Line", "children": [{"name": "Icon", "Label": {"_text": "icon"}}, {"name": "More"}]}]},
            {"name": "Title", "Label": {"_text": "one"}, "Label#2": {"_text": "two", "enabled": false}}
        ]
    })");
    Write("Wares/Axe.json", R"({"Ware": {"_model": "/UI/Window"}})");

    const Ref<Object> window = Assets::Load<Object>("UI/Window");
    EXPECT_EQ(log.Text(), "");
    ASSERT_TRUE(window);
    EXPECT_EQ(window->Name(), "Window");
    EXPECT_FALSE(window->IsActiveSelf());
    EXPECT_EQ(window->Layer(), 5);
    EXPECT_EQ(window->Tag(), "menu");
    EXPECT_EQ(window->LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_NEAR(window->LocalAngles().y, 90, 0.001);
    EXPECT_EQ(window->LocalScale(), (Vector3{2, 2, 2}));

    const Ref<Panel> panel = window->Find<Panel>();
    EXPECT_EQ(panel->_title->_text, "one");
    EXPECT_EQ(panel->_title->validated, 1);
    EXPECT_EQ(panel->_row, window->FindChild("Body/Line"));
    // From the template, as Window.json changes only the text of Icon.
    EXPECT_EQ(panel->_row->Find<Label>()->_size, 9);
    // Icon is merged with the template's child of that name; only More is added.
    EXPECT_EQ(panel->_row->ChildCount(), 2);
    ASSERT_EQ(panel->_labels.size(), 2u);
    EXPECT_EQ(panel->_labels[0]->_text, "icon");
    EXPECT_EQ(panel->_labels[1]->_text, "two");
    EXPECT_FALSE(panel->_labels[1]->IsEnabled());
    // The window refers to itself as a template while it is being read, and gets the very same
    // component, not a copy.
    EXPECT_EQ(panel->_template, panel);
    EXPECT_EQ(panel->_ware->_model, window);
    // A component on the root can be asked for by the path of its template.
    EXPECT_EQ(Assets::Load<Panel>("UI/Window"), panel);
}

TEST_F(AssetsTest, AMistakeCostsOneLineWithItsPlace) {
    TemplateReader::knowsAllClasses = true;
    const struct {
        const char* line;
        const char* message;
    } cases[] = {
        {R"("Panle": {})", "Panle: there is no such class"},
        {R"("colour": 1)", "colour: there is no such field, or it is given twice"},
        {R"("layer": "UI")", "layer: must be a whole number, not \"UI\""},
        {R"("Label": {"_tekst": ""})", "_tekst: there is no such field, or it is given twice"},
        {R"("Label": {"_text": 5})", "_text: must be a text, not 5"},
        {R"("Label": {"_size": "$huge"})", "_size: the theme has no $huge"},
        {R"("Label": {}, "Label": {})", "Label: is given twice; call the second one Label#2"},
        {R"("Panel": {"_title": "Nobody"})", "_title: there is no object \"Nobody\""},
        {R"("Panel": {"_title": "Twin"})", "_title: \"Twin\" could be several objects"},
        {R"("Panel": {"_title": "Body"})", "_title: there is no Label on \"Body\""},
        {R"("Panel": {"_row": "/Nowhere"})", "_row: there is no Object \"/Nowhere\" in the assets"},
        {R"("Panel": {"_ware": "Broken"})", "_ware: there is no Ware \"Broken\" in the assets"},
        {R"("template": "Broken")", "template: the template contains itself"},
        {R"("children": [{"name": "Body/Nobody"}], "layer": 1)",
         "name: there is no such object in the template"},
        {R"("template": "Nowhere")", "template: there is no template \"Nowhere\""},
    };
    // The faulty line is always the second one of the file, between a good name and good children.
    // So the place in the message is known, and the object and its children must be there in spite
    // of the mistake.
    for (const auto& each : cases) {
        Write("Broken.json", std::string("{\"name\": \"Good\",\n") + each.line + R"(,
            "children": [{"name": "Body", "children": [{"name": "Twin"}, {"name": "Twin"}]}]})");
        // The file has the same path each time; without this the object of the case before would
        // come back.
        Assets::SetFolder(folder);
        log.Clear();
        const Ref<Object> object = Assets::Load<Object>("Broken");
        ASSERT_TRUE(object);
        EXPECT_TRUE(object->FindChild("Body/Twin"));
        const std::string text = log.Text();
        EXPECT_TRUE(text.starts_with("error [Assets] Broken.json:2: ")) << text;
        EXPECT_TRUE(text.ends_with(std::string(": ") + each.message + "\n")) << text;
        EXPECT_EQ(std::count(text.begin(), text.end(), '\n'), 1) << text;
    }
    // A syntax error, unlike the mistakes above, leaves nothing to make an object from.
    Write("Broken.json", "{\n\n]");
    Assets::SetFolder(folder);
    log.Clear();
    EXPECT_FALSE(Assets::Load<Object>("Broken"));
    EXPECT_TRUE(log.Text().starts_with("error [Assets] Broken.json:3: syntax error")) << log.Text();
}

TEST_F(AssetsTest, TheIndexKnowsPathsAndClasses) {
    Write("Wares/Axe.json", R"({"Ware": {}})");
    Write("Wares/Old/Saw.json", R"({"SpecialWare": {}})");
    Write("Wares/Line.json", R"({"Label": {}})");
    // Shares the path Wares/Axe with the .json file, so a load must choose by class.
    Write("Wares/Axe.pic", "");
    Write("Wares/Broken.pic", "");
    Write("Secret.json", R"({"Ware": {}})");
    const auto names = [](const auto& all) {
        std::string text;
        for (const auto& one : all) text += one->Name() + " ";
        return text;
    };
    EXPECT_EQ(names(Assets::LoadAll<Ware>("Wares")), "Axe Saw ");
    EXPECT_EQ(names(Assets::LoadAll<SpecialWare>("Wares")), "Saw ");
    EXPECT_EQ(names(Assets::LoadAll<Object>("Wares")), "Line ");
    EXPECT_EQ(Assets::LoadAll<Ware>("Nowhere").size(), 0u);
    // Looking for wares and objects has not opened the pictures, as their reader names only other
    // classes. That is also why Broken.pic has left no line in the log yet.
    EXPECT_EQ(Assets::Loaded<Picture>().size(), 0u);
    EXPECT_EQ(Assets::Load<Frame>("Wares/Axe")->Name(), "Axe");
    // Loading the Frame made the Picture of the same file, too.
    EXPECT_EQ(names(Assets::Loaded<Picture>()), "Axe ");
    EXPECT_EQ(log.Text(), "");
    EXPECT_FALSE(Assets::Load<Picture>("Wares/Broken"));
    EXPECT_EQ(log.Text(), "error [Assets] Wares/Broken.pic: no picture\n");
    // A path is only compared with those in the index and never resolved. Folders, endings and
    // ".." therefore find nothing, even where such a file exists.
    for (const char* path : {"", "Wares", "Wares/../Secret", "Wares/Axe.json", "../etc/passwd"}) {
        EXPECT_FALSE(Assets::Exists(path));
        EXPECT_FALSE(Assets::Load<Ware>(path));
    }

    const auto request = Assets::LoadAsync<Ware>("Wares/Axe");
    const auto none = Assets::LoadAsync<Ware>("Nowhere");
    // The load waits in the client's queue until the next step of the loop. A path that doesn't
    // exist gets done as well, just without an asset.
    EXPECT_FALSE(request->IsDone());
    Loop::Step(0.01f);
    EXPECT_TRUE(request->IsDone() && none->IsDone());
    EXPECT_EQ(request->Asset(), Assets::Load<Ware>("Wares/Axe"));
    EXPECT_FALSE(none->Asset());
}

TEST_F(AssetsTest, UnloadsWhatNobodyRefersTo) {
    // A and B refer to each other, so counting references alone would never free them; B also
    // holds the template T.
    Write("A.json", R"({"Ware": {"_other": "B"}})");
    Write("B.json", R"({"Ware": {"_other": "A", "_model": "/T"}})");
    Write("T.json",
          R"({"Panel": {"_title": "Line"}, "children": [{"name": "Line", "Label": {"_text": "hi"}}]})");
    Ref<Ware> a = Assets::Load<Ware>("A");
    // Our reference to A keeps B through A, and T through B.
    Assets::UnloadUnused();
    EXPECT_EQ(Assets::Loaded<Ware>().size(), 2u);
    EXPECT_EQ(Assets::Loaded<Object>().size(), 1u);
    // The last reference is one into the tree.
    Ref<Label> label = a->_other->_model->Find<Panel>()->_title;
    a = nullptr;
    Assets::UnloadUnused();
    // The circle is gone, but T stays: the label is a part of its tree, and a reference to any
    // part keeps the whole.
    EXPECT_EQ(Assets::Loaded<Ware>().size(), 0u);
    EXPECT_EQ(label->_text, "hi");
    label = nullptr;
    Assets::UnloadUnused();
    EXPECT_EQ(Assets::Loaded<Object>().size(), 0u);
    // The tree has left the scene of templates, too, and not just the index.
    EXPECT_EQ(Scenes::Templates().Roots().size(), 0u);

    a = Assets::Load<Ware>("A");
    Assets::Unload(a);
    // The second call finds no entry with this asset and does nothing.
    Assets::Unload(a);
    EXPECT_EQ(a->Name(), "A");
    EXPECT_NE(Assets::Load<Ware>("A"), a);
}

TEST_F(AssetsTest, ScenesAreFilesOfRootObjects) {
    // Canvas refers to a root that comes after it in the file.
    Write("Scenes/Menu.json",
          R"([{"name": "Canvas", "Panel": {"_title": "Line"}}, {"name": "Line", "Label": {"_text": "hi"}}])");
    const auto load = Scenes::LoadAdditive("Menu");
    const auto missing = Scenes::LoadAdditive("Nowhere");
    Loop::Step(0.01f);
    EXPECT_FALSE(load->HasFailed());
    EXPECT_TRUE(missing->HasFailed());
    ASSERT_TRUE(Scenes::Find("Menu"));
    EXPECT_EQ(Scenes::Find("Menu")->Roots().size(), 2u);
    const Ref<Panel> panel = Scenes::FindComponent<Panel>();
    // Objects of a scene run, while those of a template never do.
    EXPECT_TRUE(panel->IsRunning());
    EXPECT_EQ(panel->_title->_text, "hi");
}

// Has no client or folder of its own: it needs the program's real assets, with a Theme.json among
// them.
TEST(AssetFilesTest, AreReadOnceForAllClients) {
    const std::shared_ptr<AssetFiles> first = AssetFiles::Own();
    const std::shared_ptr<AssetFiles> second = AssetFiles::Own();
    EXPECT_EQ(first, second);
    const auto theme = std::find_if(first->All().begin(), first->All().end(),
                                    [](const AssetFiles::File& file) { return file.name == "Theme.json"; });
    ASSERT_NE(theme, first->All().end());
    const std::shared_ptr<const Json> said = first->Parse(*theme);
    ASSERT_TRUE(said);
    // Compares pointers, not content: the file must not have been parsed twice.
    EXPECT_EQ(second->Parse(*theme), said);
}

}  // namespace
}  // namespace game
