/*
 * Draws one slot for a gift box from the state of its model and keeps it current. Initialize ties
 * the view to the model, whose changes, like a clock that has run out, lead to OnStatusChanged.
 * That redraws the slot and then raises OnCellDisplayUpdate, so that the owner can call
 * UpdateButtonShine with what it knows of the other slots. A box that was just won can be hidden
 * first and then flown into its place.
 */
#include "events/giftboxes/screens/slots/GiftBoxCell.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/GiftBoxHelper.h"
#include "events/giftboxes/screens/BoxPlacement.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::GiftBoxCell> {
    using Self = View::GiftBoxCell;
    static constexpr std::string_view name = "GiftBoxCell";
    static constexpr FieldList fields{
        Member<&Self::emptyBackground>, Member<&Self::activeBackground>, Member<&Self::readyBackground>,
        Member<&Self::buttonShine>,     Member<&Self::rushCostText>,     Member<&Self::boxTypeText>,
        Member<&Self::cellButton>,      Member<&Self::completePanel>,    Member<&Self::claimPanel>,
        Member<&Self::lockedPanel>,     Member<&Self::inactiveMessages>, Member<&Self::clock>,
        Member<&Self::battlePassIcon>,  Member<&Self::boxInstantiator>,  Member<&Self::boxLevelDisplay>,
        Member<&Self::boxLevelText>,
    };
};
template struct Registered<View::GiftBoxCell>;

namespace View {

void GiftBoxCell::Initialize(std::shared_ptr<Model::GiftBoxCell> model, bool withButtons) {
    cellModel = std::move(model);
    showButtons = withButtons;
    UpdateDisplay();
    cellButton->SetAction([this] { CellButtonClick(); });
    cellModel->OnCellStatusChanged.Add(*this, [this] { OnStatusChanged(); });
    // Marks a slot whose box still waits to be started, so the tutorial can find it by its tag.
    if (cellModel->HasBox() && !cellModel->HasStarted) Owner().SetTag("ftue_lobby_giftbox");
    FTUEButtonColorModification();
}

// Sets everything from the state, so it can be called at any time after Initialize. A slot without
// a box shows the inactive messages and none of the three backgrounds; emptyBackground belongs to
// a box that waits to be started.
void GiftBoxCell::UpdateDisplay() {
    States const state = GetCellState();
    for (auto const& message : inactiveMessages) message->SetActive(state == States::Empty);
    cellButton->SetInteractable(state != States::Empty);
    emptyBackground->SetActive(state == States::Locked);
    activeBackground->SetActive(state == States::Active);
    readyBackground->SetActive(state == States::Ready);
    battlePassIcon->SetActive(cellModel->HasBattlePassPerkTimeDiscount());
    ShowPanels(state);
    ShowBox(state);
    ShowOrigin(state);
}

// A first choice that looks at this slot alone. UpdateButtonShine may afterwards swap lockedPanel
// for completePanel when another box is running, so it has to run after this.
void GiftBoxCell::ShowPanels(States state) {
    cellButton->SetActive(showButtons);
    completePanel->Owner().SetActive(showButtons && state == States::Active);
    claimPanel->Owner().SetActive(showButtons && state == States::Ready);
    lockedPanel->Owner().SetActive(showButtons && state == States::Locked);

    bool const waits = state == States::Active || state == States::Locked;
    clock->Owner().SetActive(showButtons && waits);
    // An empty or ready slot has no time to count, so its clock must not go on calling CheckTime.
    if (!waits) return clock->StopTicking();
    clock->Initialize([this] { return CheckTime(); });
    // Sets the time at once, so the text is right before the first tick.
    clock->SetText(cellModel->RemainingTime().AfterDiscount);
    clock->StartTicking();
    rushCostText->SetText(TextFormatter::Commas(cellModel->CompleteCost()));
}

void GiftBoxCell::ShowBox(States state) {
    if (state == States::Empty) return boxInstantiator->DestroyObject();
    // A box that is already there stays through later refreshes. It is removed only when the slot
    // is drawn as Empty.
    if (!boxInstantiator->InstantiatedObject())
        PlaceBox(*boxInstantiator, cellModel->GiftBoxReference, cellModel->Stage);
    boxInstantiator->Get<GiftBoxAnimator>()->PlayBoxPeekRightAnimation(state == States::Ready);
}

// Where the box was won: on which stage, or with bets at which level.
void GiftBoxCell::ShowOrigin(States state) {
    bool const byBet = ABTests::IsActive(ABTests::BET_SCALING);
    boxTypeText->Owner().SetActive(showButtons && !byBet && (state == States::Active || state == States::Locked));
    auto const stage = StageStore::Get(cellModel->Stage);
    // The stage may be unknown, and then the text is cleared so that no earlier name remains.
    boxTypeText->SetText(stage ? stage->Name() : "");

    bool const showsLevel =
        byBet && state != States::Empty &&
        SettingsStore::GetBool(Model::Settings::BET_SCALING_GIFT_BOX_DISPLAY_BOX_LEVEL_INSTEAD_OF_NOTHING);
    boxLevelDisplay->SetActive(showsLevel);
    // The level is worked out only where it is shown, so an empty slot is never asked for one.
    if (!showsLevel) return;
    int const level = cellModel->GetGiftBoxLevel(Quizora::User->Level);
    boxLevelText->SetText(NumberText(GiftBoxHelper::BoxLevelForDisplay(level)));
}

// The clock calls this for the time left, and the price of finishing early is renewed along with
// it. At zero the slot redraws itself, which is how a running box turns into a ready one without a
// tap. An empty slot counts as zero and its model is not asked for a time.
TimeSpan GiftBoxCell::CheckTime() {
    TimeSpan const left = IsEmpty() ? TimeSpan() : cellModel->RemainingTime().AfterDiscount;
    if (left > TimeSpan::zero())
        rushCostText->SetText(TextFormatter::Commas(cellModel->CompleteCost()));
    else
        OnStatusChanged();
    return left;
}

void GiftBoxCell::OnStatusChanged() {
    UpdateDisplay();
    // Raised after the redraw, because the listener corrects panels that UpdateDisplay has just
    // set.
    OnCellDisplayUpdate.Raise();
}

// Does not raise OnCellDisplayUpdate, so whoever calls this has to renew the shine afterwards, as
// GiftBoxCellContainer does once for the whole row.
void GiftBoxCell::SetShowButton(bool visible) {
    showButtons = visible;
    UpdateDisplay();
}

// With one box running, that slot shines and a locked one shows completePanel without a shine.
// With none running, every locked slot shows lockedPanel and shines.
void GiftBoxCell::UpdateButtonShine(bool aCellActive) {
    States const state = GetCellState();
    // While another box opens, this one can't be started, only opened for gems.
    bool const startable = state == States::Locked && !aCellActive;
    lockedPanel->Owner().SetActive(showButtons && startable);
    completePanel->Owner().SetActive(showButtons && !startable && (state == States::Active || state == States::Locked));
    buttonShine->SetActive(showButtons && (state == States::Active || startable));
}

void GiftBoxCell::UpdateButtonColor(Color const& color) {
    for (auto const& panel : {completePanel, lockedPanel, claimPanel}) panel->SetTint(color);
}

void GiftBoxCell::CellButtonClick() const {
    if (cellModel->HasBox()) EventManager::Trigger(EventKeys::GiftBoxCellPreview, cellModel);
}

// In a new player's first lobby, whatever leads to the open box is green.
void GiftBoxCell::FTUEButtonColorModification() {
    // Applies to tutorial version 4 and to players with at most one game. The other two panels
    // then borrow the sprite of claimPanel.
    if (FTUEManager::Version() != 4 || PlayerStats::GetUserInstance()->GameCount > 1) return;
    lockedPanel->SetSprite(claimPanel->OwnSprite());
    completePanel->SetSprite(claimPanel->OwnSprite());
}

// The icon and the level return with the next UpdateDisplay, but the box itself stays hidden until
// StartRewardAnimation or SkipRewardAnimation brings it back.
void GiftBoxCell::HideRewardBox() {
    boxInstantiator->Owner().SetActive(false);
    battlePassIcon->SetActive(false);
    boxLevelDisplay->SetActive(false);
}

void GiftBoxCell::StartRewardAnimation(RectTransform const& newBoxTransform, float animationSpeedMultiplier,
                                       Callback onComplete) {
    boxInstantiator->Owner().SetActive(false);
    // The start position is read now, so the transform it came from is not needed once the wait is
    // over. A multiplier of 0.5 gives a wait of 0.05 seconds and a flight of 0.4.
    pendingArrival =
        Waiting::After(*this, 0.1f * animationSpeedMultiplier, [=, this, start = newBoxTransform.Position()] {
            FlyInFrom(start, 0.8f * animationSpeedMultiplier, onComplete);
        });
}

void GiftBoxCell::FlyInFrom(Vector2 start, float seconds, Callback onComplete) {
    SceneObject& box = boxInstantiator->Owner();
    box.SetActive(true);
    // Has to be read before the box is moved to the start, or the flight would end where it began.
    Vector2 const home = box.Transform().AnchoredPosition();
    box.Transform().SetPosition(start);
    Tweens::MoveAnchored(box, home, seconds)->SetEase(Ease::InOutBack).SetOnComplete([this, onComplete] {
        // The slot is redrawn before the caller hears of the arrival, so onComplete finds it up to
        // date.
        OnStatusChanged();
        SafeInvoke(onComplete);
    });
}

void GiftBoxCell::SkipRewardAnimation() {
    // If the wait is still on, the flight never begins and its onComplete is not called.
    Waiting::Cancel(pendingArrival);
    boxInstantiator->Owner().SetActive(true);
    OnStatusChanged();
}

}
