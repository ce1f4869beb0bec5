// The ad theatre: goals that are reached by watching ads. Each ad counts for the goal it was watched for, and for the
// bonus above them all.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "lobby/goals/PlayerGoal.h"

class AdTheatreGoalEntry;

namespace View {

class AdTheatreView;

class AdTheatreViewController : public Component {
public:
    static constexpr char const* AdsPlacementKey = "ad_theatre";
    static constexpr char const* AdTheatreLocationReference = "ad_theatre";

    // Whether the home panel has a button for it.
    static bool IsOpen();

    // Before the page is shown.
    void InitializeView(Callback close, Callback info, Callback shop);
    void UpdateAndDisplay();

private:
    friend struct Describe<AdTheatreViewController>;
    using Goal = PlayerGoalStore::Goal;

    void OnShown();
    void DisplayMetaGoal();
    TimeSpan TimeUntilRenewal();
    void DisplayGoals();
    void InitializeGoal(AdTheatreGoalEntry& entry, Goal const& goal);
    void AfterWatch(std::string const& playerGoalReference);
    void ClaimRewardAndLog(std::string const& playerGoalReference, std::string const& eventName, SceneObject& source,
                           Callback onClose);

    Ref<AdTheatreView> viewInstance;
    bool expiryHandled = false;
};

}
