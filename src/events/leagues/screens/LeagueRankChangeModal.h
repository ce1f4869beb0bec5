// The player's league as a list: after a match his row climbs to its new place, at the season's end it shows the
// result.
#pragma once
#include "engine/assets/AssetTable.h"
#include "events/leagues/LeaguePayloads.h"
#include "ui/dialogs/GenericModal.h"

class Image;
class ScrollList;
class Text;
struct SpriteName;
namespace View {
class SimpleClock;
}

class LeagueRankChangeModal : public GenericModal {
public:
    using Data = LeagueRankChangeModalData;
    static constexpr float ANIM_DELAY = 1;
    static constexpr float DELAY_AFTER_ANIM = 2.5f;

    void Initialize(Data const& data);
    bool HideWhenOtherModalShowsOnTop() const override { return false; }
    // While the row climbs, the key does nothing.
    bool HandleBackButton() override { return GenericModal::HandleBackButton() || !isFinalResult; }

protected:
    void BeforeShow() override;

private:
    friend struct Describe<LeagueRankChangeModal>;
    void StartRankChangeAnimation();

    Ref<Image> leagueIcon;
    Ref<Text> title;
    Ref<ScrollList> scrollList;
    std::shared_ptr<AssetTable<SpriteName> const> leagueIcons;
    Ref<View::SimpleClock> timer;
    Ref<SceneObject> timerSection;
    Ref<JButton> closeButton;

    Callback closeAction;
    bool isFinalResult = false;
    bool animated = false;
    int prevRank = 0;
    int newRank = 0;
    int startIndex = 0;
    int endIndex = 0;
};
