#include "ui/fields/search_field.h"

#include "ui/ui_test.h"

namespace game {
namespace {

class SearchFieldTest : public UiTest {
protected:
    SearchFieldTest() {
        search->ChangedHandler = [this] { searches += "[" + search->GetText() + "]"; };
    }
    std::string Take() { return std::exchange(searches, ""); }
    Ref<Object> Part(const char* name) const { return search->GetObject().FindDeep(name); }
    bool ClearsNext() const { return Part("CancelIcon")->IsActive() && !Part("SearchIcon")->IsActive(); }

    const Ref<SearchField> search = MakePart<SearchField>("SearchField");
    std::string searches;
};

TEST_F(SearchFieldTest, SearchesWhenTheEditingEnds) {
    EXPECT_FALSE(ClearsNext());
    Tap(*Part("Field"));
    TypeText("ann");
    EXPECT_EQ(Take(), "");
    PressKey(Key::Return);
    EXPECT_EQ(Take(), "[ann]");
    EXPECT_TRUE(ClearsNext());
    Tap(*Part("Button"));
    EXPECT_EQ(Take(), "[]");
    EXPECT_FALSE(ClearsNext());
    Tap(*Part("Button"));
    EXPECT_EQ(Take(), "[]");
}

TEST_F(SearchFieldTest, TheButtonSearchesForWhatIsBeingTyped) {
    Tap(*Part("Field"));
    TypeText("bob");
    Tap(*Part("Button"));
    EXPECT_EQ(Take(), "[bob]");
    EXPECT_TRUE(ClearsNext());
    Tap(*Part("Button"));
    EXPECT_EQ(Take(), "[]");
}

TEST_F(SearchFieldTest, TheCrossClearsWhatIsBeingEdited) {
    search->SetText("eve");
    Take();
    Tap(*Part("Field"));
    TypeText("n");
    Tap(*Part("Button"));
    EXPECT_EQ(search->GetText(), "");
    EXPECT_FALSE(ClearsNext());
}

TEST_F(SearchFieldTest, WrittenTextsAreSearchedForOnce) {
    search->SetText("eve");
    EXPECT_TRUE(ClearsNext());
    search->SetText("");
    EXPECT_FALSE(ClearsNext());
    EXPECT_EQ(Take(), "[eve][]");
}

}  // namespace
}  // namespace game
