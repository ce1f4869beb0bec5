/*
 * Draws the first active card at the start and again after each StampCardUpdated. The help button
 * raises the info modal's event. When the card's time is over, the view calls RenewAllExpired,
 * which raises StampCardUpdated after a renewal and so brings the panel back to Refresh.
 */
#include "shop/stamps/screens/StampCardPanel.h"

#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/stamps/StampCardScheduler.h"
#include "shop/stamps/screens/StampCardController.h"
#include "shop/stamps/screens/StampCardInfoModal.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::StampCardPanel> {
    static constexpr std::string_view name = "StampCardPanel";
    static constexpr FieldList fields{
        Member<&View::StampCardPanel::stampCardContainer>,
        Member<&View::StampCardPanel::stampCard>,
    };
};
template struct Registered<View::StampCardPanel>;

void View::StampCardPanel::Start() {
    Listen(EventKeys::StampCardUpdated, [this] { Refresh(); });
    Refresh();
}

void View::StampCardPanel::Refresh() {
    auto const card = Model::PlayerStampCardStore::FirstActive();
    stampCardContainer->SetActive(card.has_value());
    if (card)
        stampCard->ShowCurrentProgress(*card, EventManager::Action(EventKeys::ShowStampCardInfoModal),
                                       Model::StampCardScheduler::RenewAllExpired);
}
