// The second chance after a miss: answer again, jump over the question, or let the miss stand. A free one can't be
// declined. Each opening ends with one decision.
#pragma once
#include "match/powerups/TryAgainLifelineModalData.h"
#include "ui/dialogs/GenericModal.h"

class TryAgainModalPowerupDisplay;

class TryAgainLifelineModal : public GenericModal {
public:
    using Data = TryAgainLifelineModalData;
    using PowerupUseData = LifelineUseData;

    void Initialize(Data const& data);
    // The dialog stays in sight while another modal is open over it.
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

protected:
    // Runs at each opening, so whatever UpdateView sets is renewed even when the same dialog
    // object is shown again.
    void BeforeShow() override { UpdateView(); }
    void OnShowComplete() override;
    void OnHideComplete() override;

    // A derived dialog can change the wording alone by overriding these three, and can draw on
    // ModalData, which is protected. The methods that take the decision are private and not
    // virtual.
    virtual std::string TitleString() const;
    virtual std::string InfoString() const;
    virtual void UpdateModalText();

    Data ModalData;

private:
    // Describe takes pointers to the private members below, which it could not name without this
    // friendship.
    friend struct Describe<TryAgainLifelineModal>;
    using UseKey = EventKey<PowerupUseData>;

    void UpdateView();
    void SetUpPowerupDisplay(TryAgainModalPowerupDisplay& display, bool enabled, std::string const& item, UseKey key);
    bool CanPurchase(Model::PowerUp const& powerUp) const;
    void Use(PowerupUseData const& decision, UseKey key);
    void Decline();

    Ref<Text> titleText;
    Ref<Text> infoText;
    Ref<TryAgainModalPowerupDisplay> extraLifePowerupDisplay;
    Ref<TryAgainModalPowerupDisplay> jumpQuestionPowerupDisplay;
    Ref<SceneObject> frame;
    bool decided = false;
};

template <> struct Describe<TryAgainLifelineModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "TryAgainLifelineModal";
    // Both displays are listed under names of their own, "extraLife" and "jumpQuestion". These
    // strings do not follow when a member is renamed.
    static constexpr FieldList fields{
        Member<&TryAgainLifelineModal::titleText>,
        Member<&TryAgainLifelineModal::infoText>,
        Field{"extraLife", &TryAgainLifelineModal::extraLifePowerupDisplay},
        Field{"jumpQuestion", &TryAgainLifelineModal::jumpQuestionPowerupDisplay},
        Member<&TryAgainLifelineModal::frame>,
    };
};
