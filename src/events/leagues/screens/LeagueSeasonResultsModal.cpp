/*
 * Draws one season result and lets its reward fly on closing. ShowTiers chooses icons, arrows,
 * texts and colours by whether the player went up, down or neither. ShowRewards shows what was
 * granted and keeps the item that is to fly in rewardToAnimate. OnCloseButton goes by that field:
 * if it is set, the flight comes first and the dialog leaves when it is over, otherwise the dialog
 * leaves at once.
 */
#include "events/leagues/screens/LeagueSeasonResultsModal.h"

#include "core/flow/keys/RewardKeys.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<LeagueSeasonResultsModal> {
    using Base = GenericModal;
    using Self = LeagueSeasonResultsModal;
    static constexpr std::string_view name = "LeagueSeasonResultsModal";
    static constexpr FieldList fields{
        Member<&Self::previousTierSection>,
        Member<&Self::previousTierIcon>,
        Member<&Self::newTierIcon>,
        Member<&Self::upArrow>,
        Member<&Self::downArrow>,
        Member<&Self::newTierText>,
        Member<&Self::tierChangeText>,
        Member<&Self::resultText>,
        Member<&Self::promotedColor>,
        Member<&Self::unchangedColor>,
        Member<&Self::godRays>,
        Member<&Self::rewardSection>,
        Member<&Self::boxReward>,
        Member<&Self::nonBoxReward>,
        Member<&Self::tierIcons>,
    };
};
template struct Registered<LeagueSeasonResultsModal>;

void LeagueSeasonResultsModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this, onClose = data.CloseAction] { OnCloseButton(onClose); });
    ShowTiers(*data.RolloverData);
    ShowRewards(*data.RolloverData);
}

void LeagueSeasonResultsModal::ShowTiers(LeagueSeasonRolloverData const& result) {
    bool const up = result.WasPromoted();
    bool const down = result.WasDemoted();
    previousTierIcon->SetSprite(tierIcons->Get(result.PrevTier()->IconReference));
    newTierIcon->SetSprite(tierIcons->Get(result.NewTier()->IconReference));
    // When the tier hasn't changed, both icons would be the same, so only the new one is shown.
    previousTierSection->SetActive(up || down);
    upArrow->Owner().SetActive(up);
    downArrow->Owner().SetActive(down);
    godRays->SetActive(up);

    // Picks the last part of a text key by the outcome: for a promoted player the headline becomes
    // league_season_result_modal.tier_increase.
    auto const text = [&](char const* promoted, char const* demoted, char const* unchanged) {
        return std::string("league_season_result_modal.") + (up ? promoted : down ? demoted : unchanged);
    };
    newTierText->SetText(result.NewTier()->Name());
    tierChangeText->SetText(TranslationStore::GetText(text("tier_increase", "tier_decrease", "no_tier_change")));
    // A demotion shares the colour of an unchanged tier; only a promotion stands out.
    tierChangeText->SetTint(up ? promotedColor : unchangedColor);
    // Without participation there is no place to name, so this text takes no parameters.
    resultText->SetText(result.DidNotParticipate()
                            ? TranslationStore::GetText("league_season_result_modal.no_rank")
                            : TranslationStore::Format(text("result_promote", "result_demote", "result_no_change"),
                                                       {result.PrevTier()->Name(), result.PrevEndingRank}));
}

void LeagueSeasonResultsModal::ShowRewards(LeagueSeasonRolloverData const& result) {
    std::optional<Model::ItemAmount> box;
    // Cleared first, so that a result without rewards can't let an earlier one fly.
    rewardToAnimate.reset();
    if (auto const& granted = result.GrantedRewards) {
        if (!granted->GiftBoxRewards.empty()) {
            // Only the first kind of box is shown, with its number: three boxes under the first
            // reference give an amount of 3.
            auto const& [reference, boxes] = *granted->GiftBoxRewards.begin();
            box = Model::ItemAmount{reference, static_cast<int>(boxes.size())};
        }
        rewardToAnimate = granted->GrantedItems.GetBaseItemAmount(0);
    }
    // With neither a box nor an item the whole section goes; with one of them, show hides the
    // other's display.
    rewardSection->SetActive(box || rewardToAnimate);
    auto const show = [](ItemAmountDisplay& display, std::optional<Model::ItemAmount> const& reward) {
        display.Owner().SetActive(reward.has_value());
        if (reward)
            display.Initialize(*reward,
                               {.HideAmountTextForTypes = {},
                                .TextFormatter = [](std::int64_t count) { return TextFormatter::Count(count); },
                                .Type = ItemIconHelper::SINGLE});
    };
    show(*boxReward, box);
    show(*nonBoxReward, rewardToAnimate);
}

// Coins and gems fly to the top bar before the screen goes.
void LeagueSeasonResultsModal::OnCloseButton(Callback closeAction) {
    Callback const leave = [this, closeAction] { Dismiss(closeAction); };
    if (!rewardToAnimate) return leave();
    Model::ItemAmounts const reward(*rewardToAnimate);
    // Cleared before the flight starts, so that a second press on close leaves at once and doesn't
    // let the reward fly twice.
    rewardToAnimate.reset();
    // The dialog must stand until OnClose, because the flight is given the layout of a display
    // that belongs to it.
    EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                          {.GrantedRewards = GrantedRewards(reward),
                           .OnClose = leave,
                           .CurrencyLayoutRect = nonBoxReward->ItemLayoutRect().Owner(),
                           .SuppressPostRewardAnims = true});
}
