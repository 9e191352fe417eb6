#include "engine/assets/generated_template.h"

#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

class Sign : public Component {
public:
    Ref<Object> _frame;
    bool hasLook = false;
    void VisitFields(FieldVisitor& visit) override { visit(FIELD(_frame)); }
};

class Knob : public Sign {
public:
    Ref<Sign> _caption;
    void VisitFields(FieldVisitor& visit) override {
        Sign::VisitFields(visit);
        visit(FIELD(_caption));
    }
};

class Shape : public Component {
public:
    virtual int Corners() const = 0;
};
class Triangle : public Shape {
public:
    int Corners() const override { return 3; }
};

class Drawing : public Asset {};
class FirstScreen;

struct Tab {
    Ref<Knob> _knob;
    int number = 0;
    std::vector<Tab> inner;
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_knob));
        visit(FIELD(number));
        visit(FIELD(inner));
    }
};

class Row : public Component {
public:
    Ref<FirstScreen> _screen;
    Ref<Sign> _title;
    void VisitFields(FieldVisitor& visit) override;
};

class FirstScreen : public Component {
public:
    Ref<Sign> _title;
    Ref<Knob> _closeButton;
    Ref<Shape> _shape;
    Ref<Drawing> _drawing;
    std::vector<Ref<Sign>> _lines;
    std::vector<Tab> _tabs;
    std::vector<int> _sizes;
    std::vector<Ref<Drawing>> _drawings;
    Ref<Row> _row;
    bool wasWhole = false;
    void VisitFields(FieldVisitor& visit) override {
        visit(FIELD(_row));
        visit(FIELD(_title));
        visit(FIELD(_closeButton));
        visit(FIELD(_shape));
        visit(FIELD(_drawing));
        visit(FIELD(_lines));
        visit(FIELD(_tabs));
        visit(FIELD(_sizes));
        visit(FIELD(_drawings));
    }
    void OnCreate() override { wasWhole = _title && _closeButton && _row; }
};
REGISTER_CLASS(FirstScreen);

void Row::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_screen));
    visit(FIELD(_title));
}

[[maybe_unused]] const bool look = GeneratedTemplate::Dress<Sign>([](Sign& sign) { sign.hasLook = true; });
[[maybe_unused]] const bool shape = GeneratedTemplate::Substitute<Shape, Triangle>();

class GeneratedTemplateTest : public testing::Test {
protected:
    static void ExpectWhole(const FirstScreen& screen) {
        EXPECT_TRUE(screen.wasWhole);
        EXPECT_EQ(screen._closeButton->GetObject().Name(), "CloseButton");
        EXPECT_TRUE(screen._closeButton->hasLook);
        EXPECT_TRUE(screen._closeButton->_caption);
        // Left to the one who dresses a Sign.
        EXPECT_FALSE(screen._closeButton->_frame);
        EXPECT_EQ(screen._shape->Corners(), 3);
        EXPECT_FALSE(screen._drawing);
        EXPECT_EQ(screen._sizes.size() + screen._drawings.size(), 0u);
        ASSERT_EQ(screen._tabs.size(), 3u);
        EXPECT_EQ(screen._tabs[1]._knob->GetObject().Name(), "Tabs2Knob");
        EXPECT_EQ(screen._row->_screen.Get(), &screen);
        EXPECT_NE(screen._row->_title, screen._title);
        EXPECT_EQ(screen._title->GetObject().Parent().Get(), &screen.GetObject());
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(GeneratedTemplateTest, EveryReferenceIsFilled) {
    const Ref<FirstScreen> screen = GeneratedTemplate::Make<FirstScreen>();
    ExpectWhole(*screen);
    ASSERT_EQ(screen->_lines.size(), 3u);
    EXPECT_EQ(screen->_lines[2]->GetObject().Name(), "Lines3");
}

TEST_F(GeneratedTemplateTest, AScreenWithoutAFileIsAScene) {
    const auto load = Scenes::LoadAdditive("FirstScreen");
    Loop::Step(0.01f);
    EXPECT_FALSE(load->HasFailed());
    ExpectWhole(*Scenes::FindComponent<FirstScreen>());
}

TEST_F(GeneratedTemplateTest, AFileIsBoundByNameAndCompleted) {
    const std::string folder = Files::Join(Files::TemporaryFolder(), "generated-template-test");
    Files::CreateFolder(folder + "/Scenes");
    Files::Write(folder + "/Scenes/Drawn.json",
                 R"([{"bind": true, "FirstScreen": {"_title": "Other"}, "children": [
        {"name": "Panel", "children": [{"name": "CloseButton", "Knob": {}}, {"name": "Lines1", "Sign": {}}, {"name": "Other", "Sign": {}}]}]}])");
    Assets::SetFolder(folder);
    Scenes::LoadAdditive("Drawn");
    Loop::Step(0.01f);
    const Ref<FirstScreen> screen = Scenes::FindComponent<FirstScreen>();
    EXPECT_EQ(screen->_title->GetObject().Name(), "Other");
    EXPECT_EQ(screen->_closeButton->GetObject().Parent()->Name(), "Panel");
    EXPECT_FALSE(screen->_closeButton->hasLook);
    EXPECT_EQ(screen->_lines.size(), 1u);
    // What was most likely misspelt is named, with its place.
    const std::string complaint = "Scenes/Drawn.json:1: FirstScreen (";
    EXPECT_EQ(log.Text().find("error [Assets] " + complaint), 0u) << log.Text();
    EXPECT_GT(log.Count("there is no object for _shape"), 0);
    EXPECT_TRUE(screen->_row->_title->hasLook);
}

REGISTER_CLASS(Sign);
REGISTER_CLASS(Knob);

}  // namespace
}  // namespace game
