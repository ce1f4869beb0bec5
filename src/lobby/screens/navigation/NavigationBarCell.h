// One cell of a navigation bar: icon, label and badge. The selected one is wider and stands out.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"
#include "ui/buttons/NotificationBadge.h"

class Animator;
class Image;
class JButton;
class LayoutElement;
struct Sprite;
class Text;

class NavigationBarCell : public Component {
public:
    // Limit for the number of a status. Text that is set directly is not capped.
    static constexpr int MAX_NOTIFICATIONS = 99;
    // Shown when a status has a notification but its Number is below 1.
    static constexpr char const* DEFAULT_NOTIFICATION_STRING = "!";

    void Initialize(std::string const& label, std::shared_ptr<Sprite const> const& unselected,
                    std::shared_ptr<Sprite const> const& selected, bool visible, Callback onClick);
    void Select();
    void Deselect() { ShowSelected(false); }

    void SetNotification(NotificationStatus const& status);
    void SetNotification(std::string const& badgeText);
    void HideNotification();

private:
    friend struct Describe<NavigationBarCell>;
    // Sets the look for either state without the animator, so it can be repeated with the same
    // value.
    void ShowSelected(bool selected);

    Ref<JButton> button;
    // May be missing. The two background sprites then have no use.
    Ref<Image> background;
    std::shared_ptr<Sprite const> unselectedBgSprite;
    std::shared_ptr<Sprite const> selectedBgSprite;
    Ref<Image> unselectedIcon;
    Ref<Image> selectedIcon;
    Ref<Text> text;
    bool toggleName = false; // the label shows only while the cell is selected
    // Active while the cell is not selected. The parts in showOnSelect are the opposite.
    std::vector<Ref<SceneObject>> hideOnSelect;
    std::vector<Ref<SceneObject>> showOnSelect;
    Ref<Animator> cellAnimator;
    // May be missing, and then selecting leaves the width alone.
    Ref<LayoutElement> layoutEntry;
    Ref<SceneObject> notification;
    Ref<Text> notificationText;
};
