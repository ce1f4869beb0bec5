// The cup and the name of a league tier, in a profile or beside an account.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"
#include "events/leagues/LeagueDisplayData.h"

class Image;
class Text;
struct SpriteName;

namespace View {

class LeaguesIconDisplay : public Component {
public:
    void Initialize(bool show);
    // None stands for the lowest tier.
    void UpdateDisplay(LeaguesHelper::Tier tier);

private:
    friend struct Describe<LeaguesIconDisplay>;

    std::shared_ptr<AssetTable<SpriteName> const> leagueTierIcons;
    Ref<Image> leagueTierImage;
    Ref<Text> leagueTierName;
};

}
