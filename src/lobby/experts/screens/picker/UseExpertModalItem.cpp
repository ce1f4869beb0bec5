/*
 * Fills one row with an expert, the odds he seems to give and the time until he can be used.
 * Refresh does the whole setup and settles the response that a tap will send. UpdateDisplay
 * redraws just what hangs on his being ready, and reads expert, so Refresh has to come first. It
 * runs again when an expert is used and when the countdown finds the wait over.
 */
#include "lobby/experts/screens/picker/UseExpertModalItem.h"

#include "core/flow/keys/MatchKeys.h"
#include "lobby/experts/PlayerExpert.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/experts/screens/cards/ExpertSubjectDisplay.h"
#include "lobby/experts/screens/cards/ExpertTimerIconDisplay.h"
#include "lobby/experts/screens/picker/UseExpertModal.h"
#include "match/powerups/PowerUps.h"
#include "ui/ScreenKit.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::UseExpertModalItem> {
    using Self = View::UseExpertModalItem;
    static constexpr std::string_view name = "UseExpertModalItem";
    static constexpr FieldList fields{
        Field{"faces", &Self::chanceFaces},
        Field{"glows", &Self::chanceGlows},
        Member<&Self::card>,
        Field{"subject", &Self::subjectDisplay},
        Member<&Self::nameText>,
        Member<&Self::button>,
        Member<&Self::overlay>,
        Member<&Self::speedUpIcon>,
        Member<&Self::timerSection>,
        Member<&Self::clock>,
        Member<&Self::timerIcon>,
        Member<&Self::glow>,
        Field{"face", &Self::chanceFace},
    };
};
template struct Registered<View::UseExpertModalItem>;

namespace View {
namespace {
// Keys into the tables of the row: Face for chanceFaces, Glow for chanceGlows.
struct ChanceLook {
    std::string_view Face;
    std::string_view Glow;
};
// By the emotion.
constexpr ChanceLook ChanceLooks[]{{"happy", "likely"}, {"neutral", "neutral"}, {"sad", "unlikely"}};
}

void UseExpertModalItem::Refresh(ExpertWithExpertiseData const& data, Model::Question::SubjectType subject,
                                 Game::ActiveQuestion const& question, int totalQuestions) {
    using namespace Game::PowerUps;
    expert = data.PlayerExpert;
    nameText->SetText(expert->Expert()->Name());

    // An expert who surely knows gets a correct answer and a happy face outright; for others
    // GetExpertResponse decides. It is made once and then shared, so the face on show and the
    // answer given belong to the same response.
    auto const response = std::make_shared<ExpertResponse>(
        data.Guaranteed ? ExpertResponse{expert, ExpertResponseType::CORRECT, ExpertResponseEmotion::HAPPY}
                        : GetExpertResponse(expert, question, totalQuestions));
    // The emotion serves as an index, so the entries of ChanceLooks must keep the order of the
    // enum, and a new emotion needs an entry there or the read goes past the end.
    ChanceLook const& look = ChanceLooks[static_cast<int>(response->Emotion)];
    chanceFace->SetSprite(chanceFaces->Get(look.Face));
    glow->SetTint(chanceGlows->Get(look.Glow));

    card->Initialize(
        expert->Expert(), 0, {},
        {.ShowCornerLevel = true, .GreyOutUnowned = true, .ShowMaxLevelBar = true, .ShowSliderStates = true});
    subjectDisplay->Initialize(expert->Expert(), subject, {.ShowTextOnNoStars = true});
    if (data.Guaranteed) subjectDisplay->ReplaceStarsWithText(TranslationStore::GetText("expert_guaranteed"));
    UpdateDisplay();

    // Rows are reused, so a countdown may still run for the expert shown before. It starts again
    // only if the new one has to wait.
    clock->StopTicking();
    if (!expert->CanUse()) {
        clock->Initialize([this] { return CheckCooldown(); });
        clock->StartTicking();
    }
    // The action holds its own share of the response, which therefore lives as long as the action
    // does.
    button->SetAction([response] { EventManager::Trigger(EventKeys::QuestionUseExpert, response); });
    Listen(EventKeys::QuestionUseExpert, [this](auto const&) { UpdateDisplay(); });
}

void UseExpertModalItem::UpdateDisplay() {
    bool const ready = expert->CanUse();
    // While he can't be used, the overlay and the timer take the place of his subject, face and
    // glow, and the button takes no taps.
    overlay->SetActive(!ready);
    button->SetInteractable(ready);
    subjectDisplay->Owner().SetActive(ready);
    chanceFace->Owner().SetActive(ready);
    glow->Owner().SetActive(ready);
    speedUpIcon->SetActive(RestIsShortened());

    timerSection->SetActive(!ready);
    // Sets the time at once, without waiting for the clock to ask CheckCooldown.
    clock->SetText(expert->RemainingTimeUntilCanUse().AfterDiscount);
    expert->IsOnMission() ? timerIcon->InitializeAsExperditionsTimer() : timerIcon->InitializeAsExpertTimer();
}

// The rest that runs, or else the one that would begin now.
bool UseExpertModalItem::RestIsShortened() const {
    // A mission is no rest, so the icon stays off whatever discount a rest would have.
    if (expert->IsOnMission()) return false;
    return expert->CanUseForPowerUp() ? expert->EligibleForTimeDiscount()
                                      : expert->RemainingTimeForPowerUp().IsDiscounted();
}

// Tells the clock how much time is left. Once he can be used, it stops the clock, redraws the row
// so that the button works again, and answers zero.
TimeSpan UseExpertModalItem::CheckCooldown() {
    if (!expert->CanUse()) return expert->RemainingTimeUntilCanUse().AfterDiscount;
    clock->StopTicking();
    UpdateDisplay();
    return {};
}

}
