// Which prompts of a battle pass the players of a tier see, and how often.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// The hub of the settings: a tier names one such row, and each reference here leads to the row of
// one dialog. Dialogs can thus be combined freely for each tier, and tiers may share rows.
struct BattlePassEventDisplay {
    std::string Reference;
    // Leads straight to the prompt's conditions, not to BattlePassEventDisplayExtraPointsModal,
    // which its name suggests.
    std::string ExtraPointsModalSettingsReference;
    // Takes one step more than the extra points do: the row found here only names the conditions,
    // which stand in a row of their own.
    std::string PerksModalSettingsReference;
    std::string PointsLimitModalSettingReference;
    std::string PurchaseModalSettinngsReference; // spelled as the server does
    std::string ExtraBoxSlotPerkModalSettingsReference;
};

// Serves two dialogs, that for perks and that for extra points. The player's counters are kept
// apart for each, so both may name the same row without disturbing each other. With 50 points and
// 3 prompts, a showing at 70 points leaves 20 for the next one, and after the third no more points
// help.
struct BattlePassEventDisplayModalPromptByPointsEarned {
    std::string Reference;
    bool ShowModal = false;
    int PointsEarnedToShowModal = 0; // since the last time; 0 or less: no matter how many
    int MaxModalPrompt = 0;          // in one pass; 0 or less: no limit
};

struct BattlePassEventDisplayPerksModal {
    std::string Reference;
    // Without a row behind it the perks dialog does not open at all: lacking conditions count as a
    // no, not as no conditions.
    std::string ShowCriteriasReference;
    std::vector<std::string> RewardsDisplayedInPurchaseModalReference;
    std::vector<std::string> DescriptionsDisplayedInPurchaseModalReference;
};

// Meant for players without the premium track; once that is unlocked, the dialog stays shut
// whatever stands here.
struct BattlePassEventDisplayPointsLimitModal {
    std::string Reference;
    bool ShowPointsLimitModal = false;
    int MaxConsecutiveDaysShown = 0; // 0 or less: no limit
    // Matters only when MaxConsecutiveDaysShown is 1 or more, since without a limit on the days
    // there is no run to pause after. 0 means that the next showing may follow as soon as 24 hours
    // have passed.
    int CooldownDaysAfterMaxConsecutiveDaysShown = 0;
};

struct BattlePassEventDisplayPurchaseModal {
    std::string Reference;
    bool ShowPurchaseModal = false; // otherwise the purchase starts at once
    std::vector<std::string> RewardsDisplayedInPurchaseModalReference;
    std::vector<std::string> DescriptionsDisplayedInPurchaseModalReference;
};

// Both limits must agree before the dialog opens. With 2 triggers a day and every 3 matches, it
// opens after matches 1 and 4; after match 7 the daily limit holds it back, until 24 hours have
// passed since the first showing.
struct BattlePassEventDisplayExtraBoxSlotModal {
    std::string Reference;
    bool ShowExtraBoxSlotPerkModal = false;
    int MaxTriggersPerDay = 0;    // once is always allowed
    int CanShowEveryXMatches = 0; // below 2: after every match
};

// Known to the server only: the prompt goes by BattlePassEventDisplayModalPromptByPointsEarned.
struct BattlePassEventDisplayExtraPointsModal {
    std::string Reference;
    bool ShowExtraPointsModal = false;
    int PointsEarnedToShowPerksModal = 0;
    int MaxModalPrompt = 0;
};

}

template <> struct Describe<Model::BattlePassEventDisplay> {
    static constexpr std::string_view name = "BattlePassEventDisplay";
    // The names are those of the data and drop the "Reference" of the members. The type in To says
    // in which table the reference is looked up, so it has to fit the store that the code later
    // asks.
    static constexpr FieldList fields{
        Member<&Model::BattlePassEventDisplay::Reference>,
        Field{"extra_points_modal_settings", &Model::BattlePassEventDisplay::ExtraPointsModalSettingsReference,
              To<Model::BattlePassEventDisplayModalPromptByPointsEarned>},
        Field{"perks_modal_settings", &Model::BattlePassEventDisplay::PerksModalSettingsReference,
              To<Model::BattlePassEventDisplayPerksModal>},
        Field{"points_limit_modal_setting", &Model::BattlePassEventDisplay::PointsLimitModalSettingReference,
              To<Model::BattlePassEventDisplayPointsLimitModal>},
        Field{"purchase_modal_settinngs", &Model::BattlePassEventDisplay::PurchaseModalSettinngsReference,
              To<Model::BattlePassEventDisplayPurchaseModal>},
        Field{"extra_box_slot_perk_modal_settings",
              &Model::BattlePassEventDisplay::ExtraBoxSlotPerkModalSettingsReference,
              To<Model::BattlePassEventDisplayExtraBoxSlotModal>},
    };
};

template <> struct Describe<Model::BattlePassEventDisplayModalPromptByPointsEarned> {
    using Row = Model::BattlePassEventDisplayModalPromptByPointsEarned;
    static constexpr std::string_view name = "BattlePassEventDisplayModalPromptByPointsEarned";
    // No names are written out here: they come from the members, so renaming a member also changes
    // the field that is read.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::ShowModal>,
        Member<&Row::PointsEarnedToShowModal>,
        Member<&Row::MaxModalPrompt>,
    };
};

template <> struct Describe<Model::BattlePassEventDisplayPerksModal> {
    using Row = Model::BattlePassEventDisplayPerksModal;
    static constexpr std::string_view name = "BattlePassEventDisplayPerksModal";
    // The show_criterias entry ties this dialog to the same kind of row that
    // extra_points_modal_settings uses, which is why one check can serve both.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"show_criterias", &Row::ShowCriteriasReference,
              To<Model::BattlePassEventDisplayModalPromptByPointsEarned>},
        Field{"rewards_displayed_in_purchase_modal", &Row::RewardsDisplayedInPurchaseModalReference, To<Model::Item>},
        Field{"descriptions_displayed_in_purchase_modal", &Row::DescriptionsDisplayedInPurchaseModalReference,
              To<Model::Translation>},
    };
};

template <> struct Describe<Model::BattlePassEventDisplayPointsLimitModal> {
    using Row = Model::BattlePassEventDisplayPointsLimitModal;
    static constexpr std::string_view name = "BattlePassEventDisplayPointsLimitModal";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::ShowPointsLimitModal>,
        Member<&Row::MaxConsecutiveDaysShown>,
        Member<&Row::CooldownDaysAfterMaxConsecutiveDaysShown>,
    };
};

template <> struct Describe<Model::BattlePassEventDisplayPurchaseModal> {
    using Row = Model::BattlePassEventDisplayPurchaseModal;
    static constexpr std::string_view name = "BattlePassEventDisplayPurchaseModal";
    // The two lists have the same names and targets as those of the perks dialog, but belong to
    // this row; a change to one does not show in the other.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::ShowPurchaseModal>,
        Field{"rewards_displayed_in_purchase_modal", &Row::RewardsDisplayedInPurchaseModalReference, To<Model::Item>},
        Field{"descriptions_displayed_in_purchase_modal", &Row::DescriptionsDisplayedInPurchaseModalReference,
              To<Model::Translation>},
    };
};

template <> struct Describe<Model::BattlePassEventDisplayExtraBoxSlotModal> {
    using Row = Model::BattlePassEventDisplayExtraBoxSlotModal;
    static constexpr std::string_view name = "BattlePassEventDisplayExtraBoxSlotModal";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::ShowExtraBoxSlotPerkModal>,
        Member<&Row::MaxTriggersPerDay>,
        Member<&Row::CanShowEveryXMatches>,
    };
};

template <> struct Describe<Model::BattlePassEventDisplayExtraPointsModal> {
    using Row = Model::BattlePassEventDisplayExtraPointsModal;
    static constexpr std::string_view name = "BattlePassEventDisplayExtraPointsModal";
    // The last field needs its name written out, as it says "perk" where the member does not. No
    // reference in BattlePassEventDisplay leads to this type.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::ShowExtraPointsModal>,
        Member<&Row::PointsEarnedToShowPerksModal>,
        Field{"max_perk_modal_prompt", &Row::MaxModalPrompt},
    };
};

// Each kind of row gets a store type of its own, so a reference is looked up only among rows of
// its kind and the same reference may occur in several tables.
struct BattlePassEventDisplayStore : ReferenceStore<Model::BattlePassEventDisplay> {};
// Asked with the reference from ShowCriteriasReference when the perks dialog is checked, and again
// once it was shown, to learn the threshold.
struct BattlePassEventDisplayModalPromptByPointsEarnedStore
    : ReferenceStore<Model::BattlePassEventDisplayModalPromptByPointsEarned> {};
struct BattlePassEventDisplayPerksModalStore : ReferenceStore<Model::BattlePassEventDisplayPerksModal> {};
struct BattlePassEventDisplayPointsLimitModalStore : ReferenceStore<Model::BattlePassEventDisplayPointsLimitModal> {};
struct BattlePassEventDisplayPurchaseModalStore : ReferenceStore<Model::BattlePassEventDisplayPurchaseModal> {};
struct BattlePassEventDisplayExtraBoxSlotModalStore : ReferenceStore<Model::BattlePassEventDisplayExtraBoxSlotModal> {};
