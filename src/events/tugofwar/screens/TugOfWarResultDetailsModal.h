// The final table of the player's team.
#pragma once
#include "events/tugofwar/TugOfWarRewards.h"
#include "ui/dialogs/GenericModal.h"

class Image;
class TugOfWarUserList;

struct TugOfWarResultDetailsModalData {
    // Only its event is read here, for the icon and for the table.
    Model::TugOfWarRewardData Result;
    // Handed to Dismiss when the player leaves by the close or the back button.
    Callback OnClose;
};

class TugOfWarResultDetailsModal : public GenericModal {
public:
    using Data = TugOfWarResultDetailsModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<TugOfWarResultDetailsModal>;

    Ref<Image> icon;
    Ref<TugOfWarUserList> userList;
};
