// Introduces a feature that has just opened and leads to it, or says why it is still closed.
#pragma once
#include "engine/assets/AssetTable.h"
#include "lobby/features/FeatureManager.h"
#include "ui/dialogs/GenericModal.h"

class Image;
class Text;

class LockedFeatureModal : public GenericModal {
public:
    using Data = LockedFeatureModalData;

    // `OnFeatureSubviewClosed` runs once: when the feature's screen closes, or this dialog if it leads to none.
    void Initialize(Data const& data, Callback closeAction = {});

private:
    friend struct Describe<LockedFeatureModal>;
    void GoToFeature(Data const& data, Callback const& closeAction);

    std::shared_ptr<SpriteDictionary const> featureTopIcons;
    std::shared_ptr<SpriteDictionary const> featureContentIcons;
    Ref<Text> title;
    Ref<Image> topIcon;
    Ref<Image> contentIcon;
    Ref<Text> unlockInfo;
    Ref<Text> contentInfo;
    Ref<JButton> goButton;
    Ref<JButton> closeButton;
    Ref<SceneObject> lockedPanel;
    Ref<SceneObject> comingSoonPanel;
};
