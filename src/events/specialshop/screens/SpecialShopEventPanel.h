// The page of a special shop event, and the dialog that names its bonus.
#pragma once
#include "events/screens/page/BasicEventPanel.h"
#include "events/specialshop/SpecialShopPayloads.h"
#include "ui/dialogs/GenericModal.h"

class Image;
class Text;

namespace View {

// Sets up nothing but the info button on top of what BasicEventPanel brings.
class SpecialShopEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
};

}

// Opened with ShowGoButton false, it only informs and closes.
class SpecialShopEventInfoModal : public GenericModal {
public:
    using Data = SpecialShopEventInfoModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<SpecialShopEventInfoModal>;

    Ref<Text> iconText;
    // Names the same range of percentages as iconText.
    Ref<Text> descriptionWithBonuses;
    Ref<JButton> goButton;
    // Each gets the same sprite, the icon of the event.
    std::vector<Ref<Image>> icons;
};
