/*
 * Fills a full-screen panel with two texts and one or two gift boxes, and keeps it up until a tap.
 * The tap leads from Show to Hide, which fades the panel, hands control back to the caller and
 * then switches the panel off.
 */
#include "match/screens/versus/BasicPvPResultPanel.h"

#include "ui/ScreenKit.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<BasicPvPResultPanel> {
    using Self = BasicPvPResultPanel;
    static constexpr std::string_view name = "BasicPvPResultPanel";
    static constexpr FieldList fields{
        Field{"primaryBox", &Self::primaryBoxHolder},
        Field{"secondaryBox", &Self::secondaryBoxHolder},
        Field{"background", &Self::backgroundGroup},
        Member<&Self::fullScreenButton>,
        Field{"info", &Self::infoText},
        Field{"tip", &Self::tipText},
    };
};
template struct Registered<BasicPvPResultPanel>;

void BasicPvPResultPanel::Show(std::string const& info, std::string const& tip,
                               ProgressViewGiftBoxInitializer const& primary,
                               std::optional<ProgressViewGiftBoxInitializer> const& secondary, Callback onClosed) {
    infoText->SetText(info);
    tipText->SetText(tip);
    primaryBoxHolder->InstantiateNewGiftBox(primary);
    // The second place is switched on or off at each call, because the panel is used again and may
    // still be set up for two boxes from the last time.
    secondaryBoxHolder->Owner().SetActive(secondary.has_value());
    if (secondary) secondaryBoxHolder->InstantiateNewGiftBox(*secondary);
    Owner().SetActive(true);
    fullScreenButton->SetActive(true);
    fullScreenButton->SetAction([this, onClosed = std::move(onClosed)] { Hide(onClosed); });
}

void BasicPvPResultPanel::Hide(Callback onComplete) {
    // The button goes first, so a second tap during the fade cannot start another fade and call
    // back twice.
    fullScreenButton->SetActive(false);
    TweenHelper::Alpha(*backgroundGroup, 0, 1, 0.5f)->SetOnComplete([this, onComplete = std::move(onComplete)] {
        // The callback runs before the panel is switched off, so the caller can still take the
        // boxes from their holders.
        SafeInvoke(onComplete);
        Owner().SetActive(false);
    });
}
