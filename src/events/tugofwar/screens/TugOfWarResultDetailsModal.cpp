/*
 * Shows the final standings of a tug of war, all of it drawn from the event inside the result that
 * is handed in.
 */
#include "events/tugofwar/screens/TugOfWarResultDetailsModal.h"

#include "events/collection/LiveCollectionEvent.h"
#include "events/tugofwar/screens/TugOfWarUserList.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TugOfWarResultDetailsModal> {
    using Self = TugOfWarResultDetailsModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "TugOfWarResultDetailsModal";
    static constexpr FieldList fields{Member<&Self::icon>, Member<&Self::userList>};
};
template struct Registered<TugOfWarResultDetailsModal>;

void TugOfWarResultDetailsModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
    icon->SetSprite(data.Result.Event->Icon());
    userList->Initialize(data.Result.Event);
    // Reads the scores through the event that the line before has stored in the list, so the two
    // can't change places.
    userList->UpdateScores();
}
