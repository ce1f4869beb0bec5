#include "events/rivals/screens/RivalEventBounty.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::RivalEventBounty> {
    using Self = View::RivalEventBounty;
    static constexpr std::string_view name = "RivalEventBounty";
    static constexpr FieldList fields{
        Member<&Self::costDisplay>,       Member<&Self::rewardDisplay>, Member<&Self::fullsizeSelectButton>,
        Member<&Self::confirmButton>,     Member<&Self::rivalryTitle>,  Member<&Self::selectedBackground>,
        Member<&Self::defaultBackground>,
    };
};
template struct Registered<View::RivalEventBounty>;

namespace View {

void RivalEventBounty::Initialize(RivalEventHelper::GeneratedBounty const& bounty) {
    Bounty = bounty;
    ItemAmountDisplay::Properties const inFull{.HideAmountTextForTypes = {}, .TextFormatter = TextFormatter::Commas};
    costDisplay->Initialize(bounty.Cost, inFull);
    rewardDisplay->Initialize(bounty.Reward, inFull);
    confirmButton->ItemAmountLabel()->Initialize(bounty.Cost, inFull);
    // With the matches that the opponent is going to play.
    rivalryTitle->SetText(
        TranslationStore::Format("rivals_event.bounty_title", {bounty.BountyLevel, bounty.TargetGames}));
    Select(false);
    fullsizeSelectButton->SetAction([this] {
        Select(true);
        EventManager::Trigger(EventKeys::RivalBountySelected, Ref(this));
    });
    confirmButton->SetAction([this] {
        EventManager::Trigger(EventKeys::RivalBountyConfirmed, Ref(this));
        Select(false);
    });
    Listen(EventKeys::RivalBountySelected, [this](Ref<RivalEventBounty> const& selected) {
        if (selected.Get() != this) Select(false);
    });
}

void RivalEventBounty::Select(bool on) {
    selectedBackground->SetActive(on);
    defaultBackground->SetActive(!on);
    confirmButton->SetActive(on);
    costDisplay->SetActive(!on);
    fullsizeSelectButton->SetActive(!on);
}

}
