// Shows the chosen one of several options; a tap opens the list of all.
//
//     <Dropdown caption="#caption" list="#list" rows="#list.rows" row="controls/DropdownRow"/>
//
// The template of a row has a `Button` and a `Text`, and an `Image` named "icon" where options have pictures.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/controls/Control.h"
#include "engine/frame/Event.h"

class Template;
class Text;

class Dropdown : public Control, public IClickListener {
public:
    struct Option {
        std::string text;
        std::shared_ptr<Sprite const> icon;
    };

    std::vector<Option> const& Options() const { return options; }
    void SetOptions(std::vector<Option> to);
    void InsertOption(std::size_t at, Option option);

    int Value() const { return value; }
    // Kept among the options; a change is told to the listeners, also when it comes from code.
    void SetValue(int to);
    void SetValueQuietly(int to);
    Event<int>& Changed() { return changed; }

    void SetRow(std::shared_ptr<Template const> to) { row = std::move(to); }
    void Open();
    void Close();
    // For the back key; false when no list was open.
    static bool CloseOpenList();

    void OnPointerClick(PointerEvent const& event) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Describe<Dropdown>;
    void ShowCaption();
    void AddRow(int index);
    void AddCurtain();

    Ref<Text> caption;
    Ref<SceneObject> list; // hidden while it is closed
    Ref<SceneObject> rows; // where the rows go
    std::shared_ptr<Template const> row;
    std::vector<std::string> texts; // the options that the template gives

    std::vector<Option> options;
    int value = 0;
    Event<int> changed;
    Ref<SceneObject> curtain; // behind the open list; a tap on it closes the list
};
