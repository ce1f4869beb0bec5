/*
 * Shows the prize that comes again after the last step, with a bar and a count of the points
 * towards it, and turns on the attention mark once there are enough for one.
 */
#include "events/battlepass/screens/panel/BattlePassProgressTrackRepeatingReward.h"

#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemDisplayWithText.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::BattlePassProgressTrackRepeatingReward> {
    using Self = View::BattlePassProgressTrackRepeatingReward;
    static constexpr std::string_view name = "BattlePassProgressTrackRepeatingReward";
    static constexpr FieldList fields{
        Member<&Self::reward>,   Member<&Self::attention>,   Member<&Self::fillProgress>,
        Member<&Self::progress>, Member<&Self::description>,
    };
};
template struct Registered<View::BattlePassProgressTrackRepeatingReward>;

void View::BattlePassProgressTrackRepeatingReward::Initialize(Model::ItemAmount const& item, int made, int perReward) {
    reward->Initialize(item.ItemReference, item.Amount > 1 ? TextFormatter::Cash(item.Amount) : "");
    RectTransform& fill = fillProgress->Transform();
    // The bar stops at full while the text goes on: 150 points at 100 each fill it, and the
    // fraction still gets 150 and 100. perReward must not be zero; the controller passes at least
    // 1.
    float const share = std::clamp(static_cast<float>(made) / static_cast<float>(perReward), 0.f, 1.f);
    fill.SetAnchors(fill.AnchorMin(), {share, fill.AnchorMax().y});
    fillProgress->SetActive(share > 0);
    progress->SetText(TextFormatter::Fraction(made, perReward));
    // An item that the store doesn't know leaves its name empty in the line.
    auto const row = ItemStore::Get(item.ItemReference);
    description->SetText(TranslationStore::Format("battle_pass.repeating_reward.line_2",
                                                  {row ? ItemNameHelper::GetItemName(*row) : "", perReward}));
    attention->SetActive(made >= perReward);
}
