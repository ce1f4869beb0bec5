// The ladder of all leagues. The player's step up or down is drawn as a line that fills or empties.
#pragma once
#include "engine/values/Color.h"
#include "events/leagues/LeaguePayloads.h"
#include "ui/dialogs/GenericModal.h"

class Image;

// One rung: a cup, and the line that leads to it from the rung below.
class LeaguesTierIconsWithLines : public Component {
public:
    static constexpr float POP_SCALE = 1.25f;

    void UpdateTier(bool reached);
    // The segments follow one another and take the whole time together. A line that empties begins at its far end.
    void AnimateLines(bool promotion, float animationTime, float delay);
    void AnimateIconActivation(float popTime, float delay);

private:
    friend struct Describe<LeaguesTierIconsWithLines>;
    struct LineAnimInfo {
        Ref<SceneObject> Segment;
        bool Horizontal = false;
        float Length = 0;
    };

    Color tierColorDisabled;
    Ref<Image> tierIcon;
    Ref<SceneObject> disabledLines;
    Ref<SceneObject> enabledLines;
    Ref<SceneObject> godRay; // of a tier just reached
};

class LeaguesAllTiersModal : public GenericModal {
public:
    using Data = LeaguesAllTiersModalData;
    static constexpr float ANIM_DELAY = 0.5f;
    static constexpr float FILL_ANIM_TIME = 1;
    static constexpr float POP_ANIM_TIME = 0.15f;
    static constexpr float POP_ANIM_DELAY = 0.3f;

    void Initialize(Data const& data);

protected:
    void BeforeShow() override;

private:
    friend struct Describe<LeaguesAllTiersModal>;
    LeaguesTierIconsWithLines& Tier(int index) const;

    std::vector<Ref<LeaguesTierIconsWithLines>> tierList; // by the index of the tier
    int previousTier = 0;
    int currentTier = 0;
};

// What leagues are about.
class LeaguesInfoModal : public GenericModal {
public:
    void Initialize() {
        SetCloseAndBackButtonAction([this] { Dismiss(); });
    }
};
