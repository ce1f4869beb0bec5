/*
 * Dresses a gift box by looking up its sprites by name. The record's image name plus a suffix
 * gives the lid and the body, while the emblem is either a fixed picture or one that depends on a
 * stage.
 */
#include "events/giftboxes/screens/Box.h"

#include "core/scene/ImageElementExtensions.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "ui/ScreenKit.h"

template <> struct Describe<Box> {
    static constexpr std::string_view name = "Box";
    static constexpr FieldList fields{
        Member<&Box::boxImagesDictionary>,
        Member<&Box::boxTopImage>,
        Member<&Box::boxBottomImage>,
        Member<&Box::boxTopperImage>,
    };
};
template struct Registered<Box>;

void Box::Initialize(std::string const& giftBoxReference, std::string const& stageReference) {
    auto box = GiftBoxStore::Get(giftBoxReference);
    // Taking the first record needs a store that holds at least one box.
    if (!box) box = GiftBoxStore::All().at(0);
    boxTopImage->SetSprite(boxImagesDictionary->Get(box->BoxImage + "_top"));
    boxBottomImage->SetSprite(boxImagesDictionary->Get(box->BoxImage + "_bottom"));
    auto const topper =
        box->TopperImage == "Stage" ? StageTopper(stageReference) : boxImagesDictionary->Get(box->TopperImage);
    ImageExtensions::SetSpriteHideIfNull(*boxTopperImage, topper);
}

std::shared_ptr<Sprite const> Box::StageTopper(std::string const& stageReference) const {
    auto stage = StageStore::Get(stageReference);
    if (auto const room = stage ? stage->ThemedEvent() : nullptr)
        if (auto const topper = room->GetAsset<Sprite>("BoxTop")) return topper;
    // A themed event's own emblem has already won above. A stage outside the campaign is swapped
    // for the last one unlocked, whose reference is the picture's key.
    if (!stage || !stage->IsCampaignStage) stage = StageUnlockHelper::GetUserLastUnlockedStage();
    return stage ? boxImagesDictionary->Get(stage->Reference) : nullptr;
}
