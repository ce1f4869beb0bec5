// The page of one live event: its name, the panel of its kind, and at the foot what it is about and how long it runs.
// The home panel has one, which serves every event.
#pragma once
#include "engine/assets/AssetTable.h"
#include "events/EventPayloads.h"
#include "lobby/screens/home/HomeSubView.h"

class EventViewInfoSection;
class IEventPanel;
class Image;
class JButton;
class Text;

class EventView : public HomeSubView {
public:
    using Data = EventViewData;

    void Initialize(Data const& request, bool openedForFirstTime, Callback onCloseButton);
    void OnShown() override;
    void OnHidden() override;
    // The key does what the close button does, and nothing while that is off.
    bool HandleBackButton() override;
    void OnClosed() override;

    // For panels.
    void SetCloseButtonAction(Callback action);
    void ToggleInput(bool toggle);
    void CloseView() const { SafeInvoke(Callback(closeAction)); }
    std::shared_ptr<Template const> GetEventSpecificPrefab(std::string_view reference) const {
        return eventSpecificPrefabs->Get(reference);
    }
    std::shared_ptr<Sprite const> GetRewardIcon(std::string_view name) const { return rewardIcons->Get(name); }
    std::string LocationOpenedFromForLogging() const { return data.GetLoggingLocation(); }
    bool IsVedodovurEvent() const;

private:
    friend struct Describe<EventView>;

    void SetUpInfoSection();
    void SetUpBackground();
    void SetUpPanel(bool openedForFirstTime);
    IEventPanel* Panel() const;

    std::shared_ptr<SpriteDictionary const> rewardIcons;
    std::shared_ptr<PrefabDictionary const> eventSpecificPrefabs;
    Ref<Text> titleText;
    Ref<JButton> closeButton;
    Ref<JButton> infoButton;
    Ref<SceneObject> eventContainer;
    Ref<SceneObject> infoContainer;
    Ref<EventViewInfoSection> defaultInfoSection;
    Ref<SceneObject> dynamicEventBackground;
    Ref<Text> dynamicEventRibbonTitleText;
    Ref<Image> dynamicEventIcon;
    Ref<Image> dynamicEventGlow;

    Data data;
    Ref<EventViewInfoSection> infoSection;
    Ref<SceneObject> panelObject;
    Callback closeAction;
};
