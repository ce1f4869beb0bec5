// The outcome of a match's mini challenge: the reward to claim, or what was missed.
#pragma once
#include "lobby/goals/challenges/MiniChallengeViewData.h"
#include "ui/dialogs/GenericModal.h"

class MiniChallengeEntry;
namespace View {
class ItemDisplay;
}

class MiniChallengeResultsModal : public GenericModal {
public:
    void Initialize(MiniChallengeResultsModalData const& data);

private:
    friend struct Describe<MiniChallengeResultsModal>;
    // Needs data.Granted to hold a value, since it is dereferenced without a test.
    void Claim(MiniChallengeResultsModalData const& data);

    Ref<SceneObject> mainContent;
    Ref<Text> titleText;
    Ref<JButton> claimButton;
    Ref<JButton> dismissButton;
    Ref<View::ItemDisplay> rewardDisplay;
    Ref<MiniChallengeEntry> miniChallengeEntry;
    // Active only when a reward was granted.
    std::vector<Ref<SceneObject>> topSectionGraphics;
    // The vertical anchored position of mainContent while topSectionGraphics are shown; the next
    // field is used when they are hidden.
    float contentYPosWithTopSection = 0;
    float contentYPosWithoutTopSection = 0;
};
