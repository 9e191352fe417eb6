#pragma once

#include "engine/base/task.h"
#include "ui/dialogs/base_dialog.h"
#include "ui/dialogs/dialog.h"
#include "ui/dialogs/popup_menu.h"
#include "ui/fields/radio_button_group.h"
#include "ui/fields/search_field.h"
#include "ui/fields/value_sliders.h"
#include "ui/lists/pagination_layout.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The sample "ui": a small menu that has every widget and dialog of this folder, from "UI/Samples/Menu".

// One screen of the sample.
class SampleScreen : public TabControllerBase {
protected:
    void OnInit() override { GetObject().SetActive(false); }
    void OnOpen() override {}
    void OnClose() override {}
    void BecomeInstance() override {}
    void LeaveInstance() override {}
};

// Weapons by kind and name, with a menu for the chosen one.
class ArmourySample : public SampleScreen {
public:
    void VisitFields(FieldVisitor& visit) override;
    int RowCount() const;

    Ref<TabBar> _kinds;
    std::vector<Ref<SimpleTabButton>> _kindTabs;
    Ref<SearchField> _search;
    Ref<RectPlacement> _content;
    Ref<Object> _row;
    Ref<Image> _picture;
    Ref<Text> _name;
    Ref<Text> _kind;
    std::vector<Ref<Image>> _bars;
    Ref<PaginationLayout> _pages;
    Ref<Button> _equipButton;
    Ref<Button> _moreButton;
    Ref<PopupMenu> _menu;

protected:
    void OnInit() override;

private:
    void ShowList();
    void ShowWeapon(int index);
    void ShowMenu();

    int kind = 0;
    int shown = 0;
};

class OptionsSample : public SampleScreen {
public:
    void VisitFields(FieldVisitor& visit) override;

    Ref<FloatSlider> _sensitivity;
    Ref<FloatSlider> _volume;
    Ref<IntSlider> _rate;
    Ref<BooleanButtonGroup> _jump;

protected:
    void OnInit() override;
};

class DialogsSample : public SampleScreen {
public:
    void VisitFields(FieldVisitor& visit) override;
    int GetNotificationsCount() const override { return 3; }

    Ref<Button> _message;
    Ref<Button> _question;
    Ref<Button> _picture;
    Ref<Button> _choices;
    Ref<Button> _work;
    Ref<Button> _failure;
    Ref<Button> _overloaded;
    Ref<Button> _form;
    Ref<BaseDialog> _formDialog;
    Ref<Text> _answer;

protected:
    void OnInit() override;

private:
    Task<> Ask(Ref<Dialog> dialog);
    static Routine Work(bool fails);
};

// The parts that have no other place, on a screen that takes the place of another one.
class PartsSample : public SampleScreen {
public:
    void VisitFields(FieldVisitor& visit) override;

    Ref<TabBar> _tabs;
    std::vector<Ref<SimpleTabButton>> _tabButtons;
    std::vector<Ref<Object>> _pages;
    Ref<Button> _backButton;
    Ref<Button> _mainButton;
    Ref<Button> _dialogButton;
    Ref<BaseDialog> _dialog;

protected:
    void OnInit() override;
};

class MenuSample : public Component {
public:
    // Makes the sample on a canvas of its own.
    static Ref<MenuSample> Make();

    void OnStart() override;
    void VisitFields(FieldVisitor& visit) override;

    Ref<TabBar> _tabs;
    std::vector<Ref<SimpleTabButton>> _tabButtons;
    std::vector<Ref<SampleScreen>> _screens;
};

}  // namespace game
