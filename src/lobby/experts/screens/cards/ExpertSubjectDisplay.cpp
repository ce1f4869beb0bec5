/*
 * Shows how strong an expert is in one subject, as filled stars over the places it can reach.
 * Initialize sets the subject, colours and present stars, and must come before
 * AnimateStarsToNextLevel, which reads the same expert and subject. That method starts LandStars,
 * a routine that brings the added stars in one after another. Tapping the icon opens a short-lived
 * popup with the subject's name.
 */
#include "lobby/experts/screens/cards/ExpertSubjectDisplay.h"

#include "lobby/experts/PlayerExpertStore.h"
#include "match/questions/SubjectNames.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<View::ExpertSubjectDisplay> {
    using Self = View::ExpertSubjectDisplay;
    static constexpr std::string_view name = "ExpertSubjectDisplay";
    static constexpr FieldList fields{
        Field{"sprites", &Self::subjectSprites},
        Field{"colors", &Self::subjectColors},
        Member<&Self::subjectImage>,
        Member<&Self::filledStars>,
        Member<&Self::unfilledStars>,
        Member<&Self::starAnimator>,
        Member<&Self::animatedStar>,
        Member<&Self::subjectIconButton>,
        Member<&Self::subjectNamePopup>,
        Member<&Self::subjectNameText>,
        Member<&Self::subjectLabel, Optional>,
        Member<&Self::starReplacementText, Optional>,
    };
};
template struct Registered<View::ExpertSubjectDisplay>;

namespace View {

void ExpertSubjectDisplay::Initialize(std::shared_ptr<Model::Expert const> shown,
                                      Model::Question::SubjectType shownSubject, SubjectDisplayOptionsData options) {
    expert = std::move(shown);
    subject = shownSubject;
    starAnimator->Owner().SetActive(false);
    subjectNamePopup->SetActive(false);

    auto const owned = PlayerExpertStore::Get(expert->Reference);
    int const most = expert->GetMaxSubjectStat(subject);
    // An expert not yet owned is shown with the stars of the starting level.
    int const current = expert->GetSubjectStat(subject, owned ? owned->Level : Model::PlayerExpert::STARTING_LEVEL);
    // A subject in which the expert can never have stars is hidden, unless the options ask for
    // words in its place.
    Owner().SetActive(most > 0 || options.ShowTextOnNoStars);

    subjectImage->SetSprite(subjectSprites->Get(NameOf(subject)));
    TintStarsAndLabel(subjectColors->Get(NameOf(subject)));
    if (subjectLabel) subjectLabel->SetText(EnumExtensions::DisplayString(subject));

    ShowStars(current, most);
    if (starReplacementText) starReplacementText->Owner().SetActive(false);
    // The present stars are tested, not the most possible: an expert with 0 now and 3 later also
    // loses its empty places to the words.
    if (current == 0 && options.ShowTextOnNoStars)
        ReplaceStarsWithText(TranslationStore::GetText("use_expert_modal.no_expertise"));

    subjectNameText->SetText(EnumExtensions::DisplayString(subject));
    subjectIconButton->SetInteractable(options.PressToShowSubjectName);
    subjectImage->SetTappable(options.PressToShowSubjectName);
    subjectIconButton->SetAction([this] { ShowSubjectName(); });
}

void ExpertSubjectDisplay::InitializeAll(std::vector<Ref<ExpertSubjectDisplay>> const& displays,
                                         std::shared_ptr<Model::Expert const> const& expert,
                                         SubjectDisplayOptionsData options) {
    for (std::size_t i = 0; i < displays.size(); ++i)
        displays[i]->Initialize(expert, static_cast<Model::Question::SubjectType>(i + 1), options);
}

void ExpertSubjectDisplay::ShowStars(int filled, int places) {
    for (std::size_t i = 0; i < unfilledStars.size(); ++i) {
        // With 2 filled and 4 places, places 0 to 3 are shown and stars 0 and 1 lie over them.
        // There must be a filled star for each unfilled one, or at() throws.
        unfilledStars[i]->Owner().SetActive(std::cmp_less(i, places));
        filledStars.at(i)->Owner().SetActive(std::cmp_less(i, filled));
    }
}

void ExpertSubjectDisplay::ShowSubjectName() {
    subjectNamePopup->SetActive(true);
    // Without this, a second tap would be cut short by the first tap's timer; now each tap gives
    // the full 3 seconds.
    Waiting::Cancel(popupEnd);
    popupEnd = Waiting::After(*this, 3, [this] { subjectNamePopup->SetActive(false); });
}

// Closed here so that the popup isn't still open when the display comes back.
void ExpertSubjectDisplay::OnDisable() { subjectNamePopup->SetActive(false); }

// Returns how many stars are added, before they have landed: going from 1 to 3 returns 2. On an
// inactive display the callback runs before the return, so it can't rely on the result.
int ExpertSubjectDisplay::AnimateStarsToNextLevel(int level, int nextLevel, float delay, Callback onComplete) {
    if (!Owner().ActiveInHierarchy()) {
        SafeInvoke(onComplete);
        return 0;
    }
    int const previous = expert->GetSubjectStat(subject, level);
    int const target = expert->GetSubjectStat(subject, nextLevel);
    StartRoutine(LandStars(previous, target, delay, std::move(onComplete)));
    return target - previous;
}

// The parameters are taken by value because the routine outlives the call that starts it.
Routine ExpertSubjectDisplay::LandStars(int from, int to, float delay, Callback onComplete) {
    // The star at index from is the first new one: from 1 to 3 lands indexes 1 and 2. When there
    // are none, the completion below is still called.
    for (int i = from; i < to && std::cmp_less(i, filledStars.size()); ++i) {
        Ref<SceneObject> const star = filledStars[static_cast<std::size_t>(i)]->Owner();
        starAnimator->Transform().SetPosition(star->Transform().Position());
        // The real star stays hidden while the animated one plays in its place, and they change
        // over after the delay. The delay is spent on each star, so 2 stars at 0.3 take 0.6
        // seconds.
        star->SetActive(false);
        starAnimator->Owner().SetActive(true);
        starAnimator->SetTrigger("StarEnterTrigger");
        SoundManager::PlaySound("star");
        co_await Seconds(delay);
        star->SetActive(true);
        starAnimator->Owner().SetActive(false);
    }
    SafeInvoke(onComplete);
}

void ExpertSubjectDisplay::ReplaceStarsWithText(std::string_view text) {
    ShowStars(0, 0);
    // The replacement text is optional; a display without it just shows no stars.
    if (!starReplacementText) return;
    starReplacementText->SetText(text);
    starReplacementText->Owner().SetActive(true);
}

void ExpertSubjectDisplay::TintStarsAndLabel(Color color) {
    for (Ref<Image> const& star : filledStars) star->SetTint(color);
    // The animated star has the same tint as the filled ones, so the change from one to the other
    // keeps its colour.
    animatedStar->SetTint(color);
    if (subjectLabel) subjectLabel->SetTint(color);
}

}
