/*
 * Fills a section that advertises a guest's event with the guest's icon and the event's texts and
 * pictures, and opens the event's page from its button.
 */
#include "events/guests/screens/LimitedExpertEventSection.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/EventPayloads.h"
#include "events/collection/LiveCollectionEvent.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::LimitedExpertEventSection> {
    using Self = View::LimitedExpertEventSection;
    static constexpr std::string_view name = "LimitedExpertEventSection";
    static constexpr FieldList fields{
        Member<&Self::expertInstantiator>, Member<&Self::eventIcon>,       Member<&Self::ground>,
        Member<&Self::titleText>,          Member<&Self::descriptionText>, Member<&Self::actionButton>,
    };
};
template struct Registered<View::LimitedExpertEventSection>;

namespace View {

void LimitedExpertEventSection::Initialize(ExpertStore::Row const& expert, std::shared_ptr<IEvent> const& event) {
    ItemIconHelper::Instance().SetIcon(*expertInstantiator, ItemIconDescriptor(expert->Reference));
    titleText->SetText(event->Name());
    descriptionText->SetText(event->Description());
    eventIcon->SetSprite(event->Icon());
    // The event must be a collection event, as the conversion is used without a check. If it has
    // no banner image, the ground keeps the sprite it already has.
    if (auto const own = event->AsCollectionEvent()->GetAsset<Sprite>("EventBannerImage")) ground->SetSprite(own);
    // The action shares ownership of the event, so it is still there when the button is pressed.
    actionButton->SetAction([event] {
        EventManager::Trigger(
            EventKeys::ShowEventView,
            {.Evnt = event, .LocationOpenedFrom = EventViewData::LocationContext::LimitedExpertSection});
    });
}

}
