/*
 * Ranks the player's experts for one question and lists them in rows that are filled over several
 * frames. The constructor of Data rates and sorts them, Initialize keeps a copy and hides the old
 * rows, and BeforeShow starts the filling. Initialize has to come before the first show, since the
 * loading reads data without a check. The counter filled carries the progress from frame to frame.
 * A tap in a row triggers QuestionUseExpert, on which the dialog closes itself.
 */
#include "lobby/experts/screens/picker/UseExpertModal.h"

#include "core/flow/keys/MatchKeys.h"
#include "lobby/experts/PlayerExpert.h"
#include "lobby/experts/screens/picker/UseExpertModalItem.h"
#include "match/screens/question/QuestionTimeLeft.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<UseExpertModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "UseExpertModal";
    static constexpr FieldList fields{Field{"list", &UseExpertModal::scrollList}, Member<&UseExpertModal::frame>,
                                      Field{"subject", &UseExpertModal::subjectText}, Member<&UseExpertModal::clock>};
};
template struct Registered<UseExpertModal>;

namespace {
constexpr int RowsAtOnce = 5;
constexpr float RowPitch = 142;
constexpr float HeightAroundRows = 176;
constexpr float MostRowsInView = 5.4f; // the cut row says that the list goes on

// A question without a knowledge record counts as one that nobody surely knows.
bool SurelyKnows(Model::PlayerExpert const& expert, Model::Question const& question) {
    auto const knowledge = ExpertKnowledgeStore::Get(question.Reference);
    return knowledge && std::ranges::count(knowledge->ExpertsReference, expert.Reference) > 0;
}
}

// The pointer is moved into the member first, so the other fields read the member and not the
// emptied parameter. This relies on PlayerExpert being declared before them.
ExpertWithExpertiseData::ExpertWithExpertiseData(std::shared_ptr<Model::PlayerExpert> expert,
                                                 Model::Question const& question)
    : PlayerExpert(std::move(expert))
    , StatForSubject(PlayerExpert->GetSubjectStat(question.Subject()))
    , Guaranteed(SurelyKnows(*PlayerExpert, question))
    , Ready(PlayerExpert->CanUse()) {}

// True is greater than false and the greater tuple comes first: a ready expert with 1 star stands
// before a resting one with 3 who surely knows. Equal tuples give false both ways, as a sort
// needs.
bool ExpertWithExpertiseData::ComesBefore(ExpertWithExpertiseData const& other) const {
    return std::tie(Ready, Guaranteed, StatForSubject) > std::tie(other.Ready, other.Guaranteed, other.StatForSubject);
}

// Subject is declared before ActiveQuestion, so it is read from the parameter before that is moved
// away. The body then has to use the member.
UseExpertModal::Data::Data(std::vector<std::shared_ptr<Model::PlayerExpert>> const& experts,
                           Game::ActiveQuestion question, int totalQuestions, std::string stageReference,
                           Ref<QuestionTimer const> timer)
    : Subject(question.Question.Subject())
    , ActiveQuestion(std::move(question))
    , TotalQuestions(totalQuestions)
    , StageReference(std::move(stageReference))
    , Timer(std::move(timer)) {
    for (auto const& expert : experts) Experts.emplace_back(expert, ActiveQuestion.Question);
    // Stable, so that experts who rate the same keep the order in which they were passed in.
    std::ranges::stable_sort(Experts, &ExpertWithExpertiseData::ComesBefore);
}

void UseExpertModal::Initialize(Data const& shown) {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    Listen(EventKeys::QuestionUseExpert, [this](auto const&) { Dismiss(); });
    data = shown;
    clock->Owner().SetActive(bool(shown.Timer));
    if (shown.Timer) clock->Follow(*shown.Timer);
    // Filling starts over at the first row, and the flag lets the next BeforeShow reset the scroll
    // position once; showing the dialog again without Initialize leaves the position alone.
    filled = 0;
    firstTimeShown = true;

    subjectText->SetText(TranslationStore::Format(
        "use_expert_modal.subject", {TranslationStore::GetText("subject_type." + std::string(NameOf(shown.Subject)))}));
    // Three experts give 176 + 3 * 142 = 602, and ten are cut to 5.4 rows, which is 942.8. An
    // empty list still gets the height of one row.
    float const rows = std::clamp(static_cast<float>(shown.Experts.size()), 1.f, MostRowsInView);
    frame->Transform().SetHeight(HeightAroundRows + rows * RowPitch);
    // Until its turn comes, a row would still offer its answer to the last question.
    for (auto const& row : scrollList->Items()) row->SetActive(false);
}

// Adds just the rows that are missing, so a second call with as many experts or fewer adds
// nothing.
void UseExpertModal::PerformOnetimeSetupLogic(std::vector<std::shared_ptr<Model::PlayerExpert>> const& playerExperts) {
    while (scrollList->ItemCount() < std::ssize(playerExperts)) scrollList->AddItem<SceneObject>()->SetActive(false);
}

void UseExpertModal::BeforeShow() {
    GenericModal::BeforeShow();
    LoadExpertsOverNextCoupleFrames();
    if (std::exchange(firstTimeShown, false)) scrollList->ResetScrollPositionOnFrameEnd();
}

// What fits the window comes at once, then a row a frame. A dialog that was hidden midway goes on where it stood.
void UseExpertModal::LoadExpertsOverNextCoupleFrames() {
    auto const count = static_cast<int>(data->Experts.size());
    // With 8 experts the first call fills rows 0 to 4 and the next three add one each; with 3 all
    // come at once. When everything is filled, start equals end and no row is touched.
    RefreshUseExpertModalItem(filled, std::min(std::max(filled + 1, RowsAtOnce), count));
    if (filled < count) Waiting::AtFrameEnd(*this, 1, [this] { LoadExpertsOverNextCoupleFrames(); });
}

void UseExpertModal::RefreshUseExpertModalItem(int start, int end) {
    for (int index = start; index < end; ++index) {
        auto* row = scrollList->GetItemAtIndex<View::UseExpertModalItem>(index);
        if (!row) row = scrollList->AddItem<View::UseExpertModalItem>();
        row->Owner().SetActive(true);
        row->Refresh(data->Experts[index], data->Subject, data->ActiveQuestion, data->TotalQuestions);
    }
    filled = end;
}
