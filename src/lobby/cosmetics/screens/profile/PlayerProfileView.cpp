/*
 * Shows one player's profile at a time. SetDisplayData draws what the caller knew and, for anyone
 * but the player of this device, hides the sections and asks for the public records. Then either
 * the records are merged and the page is drawn again, or a failure or timeout opens a dialog that
 * leads back. The request number and hasObtainedResponseFromServer decide which answers still
 * count. Initialize and SetBackAction are needed beforehand: the first binds the taps, the second
 * gives the back button and a failed load their way out.
 */
#include "lobby/cosmetics/screens/profile/PlayerProfileView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/scheduling/TimeoutHelper.h"
#include "core/texts/Utf8.h"
#include "data/settings/Settings.h"
#include "data/settings/SettingsStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "events/leagues/screens/LeaguesIconDisplay.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/cosmetics/screens/profile/PlayerProfileItems.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "player/User.h"
#include "services/analytics/reports/LobbyReports.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/NotificationBadge.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/format/TextFormatter.h"
#include "ui/graphics/TileStampImage.h"

template <> struct Describe<View::PlayerProfileView> {
    using Self = View::PlayerProfileView;
    static constexpr std::string_view name = "PlayerProfileView";
    static constexpr FieldList fields{
        Member<&Self::backButton>,
        Member<&Self::customizeButton>,
        Field{"customizeBadge", &Self::customizeNotification},
        Member<&Self::sections>,
        Field{"loading", &Self::loadingSection},
        Member<&Self::avatar>,
        Member<&Self::background>,
        Field{"nameText", &Self::nameFieldText},
        Field{"level", &Self::levelSection},
        Field{"winnings", &Self::topPrizeWinsText},
        Member<&Self::league>,
        Field{"experts", &Self::expertCollection},
        Field{"subjects", &Self::categoryFields},
    };
};
template struct Registered<View::PlayerProfileView>;

namespace View {

static constexpr char const* profileTimeout = "player_profile_loading";

void PlayerProfileView::Initialize() {
    levelSection->Initialize(true);
    for (auto const& subject : categoryFields) subject->Initialize();
    customizeButton->SetAction([] {
        EventManager::Trigger(EventKeys::GoToPanel, std::string("Customization"));
        QuizoraLogger::CustomizeMenuAppear("profile");
    });
}

void PlayerProfileView::SetBackAction(Callback action) { backButton->SetAction(std::move(action)); }

// Goes by the button's own action, so a failed load leaves in the same way as a tap.
void PlayerProfileView::ForceGoBack() { backButton->InvokeAction(); }

void PlayerProfileView::SetDisplayData(Data shown) {
    // Comes first, so that a late answer for the player before can't be merged into the new data.
    AbandonRequest();
    data = std::move(shown);
    // UpdateDisplay reads through Stats without a check, so unknown statistics become blank ones
    // here.
    if (!data.Stats) data.Stats = std::make_shared<PlayerStats>();
    avatar->ImageFetchPixelSize = SettingsStore::GetInt(Model::Settings::FACEBOOK_PROFILE_PICTURE_LARGE_PX);
    customizeButton->SetActive(data.IsSelf);
    DisplayLoadingSection(!data.IsSelf);
    if (data.IsSelf) {
        avatar->InitializeForLocalUser();
        // The caller's copy may be old; the player's own numbers are read afresh.
        data.Xp = Quizora::User->TotalXp();
        data.Stats = PlayerStats::GetUserInstance();
        customizeNotification->SetCount(Model::EquippedItems::GetNewItemCount(), 99);
    } else {
        avatar->InitializeForStranger(data.FbId, data.Hat, data.Frame, false, data.UserName);
        avatar->LoadAvatarForStranger();
        RequestPublicRecords();
    }
    UpdateDisplay();
    QuizoraLogger::PlayerProfileAppear(data.IsSelf ? "player" : "other", Utf8::ToLower(data.Location));
}

// Another player's numbers.

void PlayerProfileView::RequestPublicRecords() {
    hasObtainedResponseFromServer = false;
    auto const onAnswer = WhileAlive(*this, [this, asked = request](RemotePlayerDataManager::Copy const& answer) {
        // When request 4 was asked and the page has since moved on to 5, the answer or timeout of
        // 4 is ignored.
        if (asked != request) return;
        answer && answer->Items ? OnObtainedRemotePlayerData(*answer->Items) : OnObtainedRemotePlayerDataFailed();
    });
    // A failure is passed on as an empty answer, so it goes through the same check of the request
    // number as a real one.
    Callback const onFailure = [onAnswer] { onAnswer(RemotePlayerDataManager::Copy{}); };
    // Registered before the fetch, so that an answer finds a timeout to cancel however soon it
    // comes.
    TimeoutHelper::Instance().RegisterTimeout(profileTimeout, TIMEOUT_TIME, onFailure);
    RemotePlayerDataManager::GetPlayerStats(data.EntityId, onAnswer, onFailure);
}

void PlayerProfileView::OnObtainedRemotePlayerData(std::vector<Json> const& records) {
    // Records that can't be read leave the data unchanged and end like a failed fetch.
    if (!data.ApplyPublicRecords(records)) return OnObtainedRemotePlayerDataFailed();
    hasObtainedResponseFromServer = true;
    TimeoutHelper::Instance().UnregisterTimeout(profileTimeout);
    DisplayLoadingSection(false);
    UpdateDisplay();
}

void PlayerProfileView::OnObtainedRemotePlayerDataFailed() {
    // Timeout and failed fetch can both arrive for one request; the first sets the flag and the
    // second stops here, so only one dialog opens. A failure after a good answer stops here as
    // well.
    if (std::exchange(hasObtainedResponseFromServer, true)) return;
    TimeoutHelper::Instance().UnregisterTimeout(profileTimeout);
    Callback const leave = WhileAlive(*this, [this] { ForceGoBack(); });
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("offline_modal.title.failure"),
                           .Description = TranslationStore::GetText("generic_error"),
                           .OnCancel = leave,
                           .OnOk = leave});
}

void PlayerProfileView::AbandonRequest() {
    ++request;
    TimeoutHelper::Instance().UnregisterTimeout(profileTimeout);
}

// The page.

void PlayerProfileView::DisplayLoadingSection(bool loading) {
    for (auto const& section : sections) section->SetActive(!loading);
    loadingSection->SetActive(loading);
}

void PlayerProfileView::UpdateDisplay() {
    nameFieldText->SetText(data.UserName);
    background->ApplyProperties(data.Stamp);
    levelSection->UpdateLevel(LevelStore::GetLevel(data.Xp), LevelStore::GetXpPair(data.Xp));
    topPrizeWinsText->SetText("$" + TextFormatter::Cash(data.Stats->TotalWinnings));

    league->UpdateDisplay(data.LeagueTier);
    UpdateExpertCollection();
    for (std::size_t i = 0; i < categoryFields.size(); ++i) {
        // Value 0 has no field: field 0 shows subject 1 and field 1 shows subject 2, so the fields
        // must be laid out in the order of the enum.
        auto const subject = static_cast<Model::Question::SubjectType>(i + 1);
        categoryFields[i]->UpdateDisplay(subject, data.Stats->GetCorrectRate(subject),
                                         data.Stats->GetQuestionCountForSubject(subject));
    }
}

void PlayerProfileView::UpdateExpertCollection() {
    PlayerExpertStore::UpdateOwnedExperts();
    PlayerStats const& stats = *data.Stats;
    // In order of rarity, from value 1 up. A field beyond these four shows 0 collected.
    int const collected[]{stats.CollectedCommonExperts, stats.CollectedUncommonExperts, stats.CollectedRareExperts,
                          stats.CollectedEpicExperts};
    for (std::size_t i = 0; i < expertCollection.size(); ++i) {
        auto const rarity = static_cast<Model::Item::Rarities>(i + 1);
        // The total is counted from the catalogue, not taken from the player's records.
        auto const all = ExpertStore::All([rarity](Model::Expert const& expert) { return expert.Rarity() == rarity; });
        expertCollection[i]->UpdateDisplay(rarity, i < std::size(collected) ? collected[i] : 0,
                                           static_cast<int>(all.size()));
    }
}

}
