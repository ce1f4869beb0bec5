// A panel without an introduction, and the base of most others.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/values/Describe.h"
#include "events/screens/page/IEventPanel.h"
#include "services/analytics/EventData.h"

class BasicEventPanel : public EventListeningBehaviour, public IEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override {}
    void OnHidden() override {}

protected:
    // Shows the info button when the event's kind has an info page.
    virtual void SetupInfo(JButton& infoButton, std::shared_ptr<IEvent> const& evnt, EventData optionalLogData = {});
    // The event has nothing more for the player: once he has read that in the texts KEY, it ends for him, and the page
    // closes.
    static void SayThatItIsOver(std::string const& key, Callback endEvent, std::string const& otherText = "");
};

template <> struct Describe<BasicEventPanel> {
    static constexpr std::string_view name = "BasicEventPanel";
    static constexpr FieldList<> fields{};
};
