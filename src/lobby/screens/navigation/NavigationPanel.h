// One tab of a navigation bar: the page itself, and the icon, label and badge that its cell shows. A TweenAnimator on
// the same object plays its way in and out.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/values/Describe.h"
#include "ui/buttons/NotificationBadge.h"

struct Sprite;

class NavigationPanel : public EventListeningBehaviour {
public:
    int PanelIndex = 0;

    std::string const& PanelName() const { return panelName; }
    std::string const& PanelNameTranslationKey() const { return panelNameTranslationKey; }
    std::string const& UIEventName() const { return uiEventName; }
    std::shared_ptr<Sprite const> const& UnselectedIcon() const { return unselectedIcon; }
    std::shared_ptr<Sprite const> const& SelectedIcon() const { return selectedIcon ? selectedIcon : unselectedIcon; }

    void InitializePanel(std::function<void(int)> notificationUpdate);
    // The panel says that its badge has changed.
    void UpdateNotifications();

    // A panel that is not visible when the bar is built gets no cell.
    virtual bool Visible() const { return true; }
    virtual NotificationStatus Notification() const = 0;
    virtual void OnShow(bool playAnimation);
    virtual void OnHide(bool playAnimation, Callback onComplete);

private:
    friend struct Describe<NavigationPanel>;

    std::shared_ptr<Sprite const> unselectedIcon;
    std::shared_ptr<Sprite const> selectedIcon;
    std::string panelName;
    std::string panelNameTranslationKey;
    std::string uiEventName;
    std::function<void(int)> onNotificationUpdate;
};

template <> struct Describe<NavigationPanel> {
    static constexpr std::string_view name = "NavigationPanel";
    static constexpr FieldList fields{
        Member<&NavigationPanel::unselectedIcon>, Member<&NavigationPanel::selectedIcon>,
        Member<&NavigationPanel::panelName>,      Member<&NavigationPanel::panelNameTranslationKey>,
        Member<&NavigationPanel::uiEventName>,
    };
};
