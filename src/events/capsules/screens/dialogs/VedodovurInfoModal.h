// About a capsule machine: how many capsules the player has, what all of them bring, and what is still inside with the
// odds of each.
#pragma once
#include "events/capsules/CapsulePayloads.h"
#include "ui/dialogs/GenericModal.h"

// These types are only named in Ref fields here, so declarations will do. Code that calls their
// methods needs the full headers.
class GenericCarousel;
class Text;
class VedodovurNumItemsCollectedDisplay;
namespace Utilities {
class PrefabInstantiator;
}

// Keeps no copy of its data: Initialize hands everything on to the pages, so changed numbers show
// only after another call.
class VedodovurInfoModal : public GenericModal {
public:
    using Data = VedodovurInfoModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<VedodovurInfoModal>;
    void SetUpSections(Data const& data);

    // Owns the making and clearing of the pages; the carousel is then given the objects it made.
    Ref<Utilities::MultiPrefabInstantiator> carouselContentInstantiator;
    Ref<GenericCarousel> carousel;
};

// The page on progress and the completion reward. It doesn't know its dialog and can close it only
// through the callback it is given.
class VedodovurInfoModalInfoSection : public Component {
public:
    void Initialize(std::string const& machineOrEventName, int numCapsulesRemaining, int numCapsulesTotal,
                    std::optional<Model::ItemAmountWithData> const& completionReward, Callback close);

private:
    friend struct Describe<VedodovurInfoModalInfoSection>;
    Ref<JButton> closeButton;
    Ref<Utilities::PrefabInstantiator> completionRewardContainer;
    // Visible only when there is a completion reward.
    Ref<SceneObject> collectionCompleteRewardBlurb;
    Ref<Text> titleText;
    Ref<VedodovurNumItemsCollectedDisplay> numItemsCollectedDisplay;
};

class VedodovurInfoModalOddsSection : public Component {
public:
    using Sections = std::vector<VedodovurSeeAllViewSectionData>;
    // The sections are read during the call and not kept.
    void Initialize(std::string const& machineOrEventName, Sections const& sections, Callback close);

private:
    friend struct Describe<VedodovurInfoModalOddsSection>;
    void SetUpColumnHeaders(Sections const& sections);

    Ref<Utilities::MultiPrefabInstantiator> oddsElementsInstantiator;
    // Both headers depend on all sections together, so they are worked out once for the page and
    // not by the elements.
    Ref<SceneObject> quantityColumnHeader;
    Ref<SceneObject> oddsColumnHeader;
    Ref<JButton> closeButton;
    Ref<Text> titleText;
};

// One type of item, with a row for each item or rarity.
class VedodovurInfoModalOddsSectionElement : public Component {
public:
    void Initialize(VedodovurSeeAllViewSectionData const& section);

private:
    friend struct Describe<VedodovurInfoModalOddsSectionElement>;
    Ref<Utilities::MultiPrefabInstantiator> rowsInstantiator;
    // Switched off when the section has no total odds; oddsText is then left as it was.
    Ref<SceneObject> oddsColumnHeader;
    Ref<SceneObject> quantityColumnHeader;
    Ref<SceneObject> rowsSectionContainer;
    Ref<Text> titleText;
    Ref<Text> oddsText;
    Ref<Text> quantityText;
};

class VedodovurInfoModalOddsSectionElementRow : public Component {
public:
    void Initialize(VedodovurSeeAllViewRowData const& row);

private:
    // Lets the description in the source file name the private fields below.
    friend struct Describe<VedodovurInfoModalOddsSectionElementRow>;
    Ref<SceneObject> oddsColumn;
    Ref<Text> titleText;
    Ref<Text> oddsText;
    Ref<Text> quantityText;
};
