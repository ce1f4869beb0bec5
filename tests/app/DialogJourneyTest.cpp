// Dialogs above one another, the back key, and the way from scene to scene.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/DialogKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "engine/input/Input.h"
#include "engine/objects/Scene.h"
#include "engine/services/Browser.h"
#include "lobby/experts/ExpertUnlockAnimationData.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "scenes/BaseController.h"
#include "scenes/accounts/FacebookSignInModal.h"
#include "scenes/accounts/OfflineModal.h"
#include "support/Support.h"
#include "tools/workshop/Driver.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/dialogs/ModalHider.h"
#include "ui/dialogs/OfflineModalData.h"

namespace {

using testing::ElementsAre;

// Dialogs are opened over a simulated game, mostly at the splash, and closed by the back key, by
// taps or from code. Their callbacks write words into one list, so its order tells which dialog
// answered and when. Dialogs can be out of sight for two causes, another dialog above or a reason
// registered with ModalHider, and many of the tests mix the two in different orders. The helpers
// wait after each step, so that a test looks at a settled screen.
struct DialogWithoutRow : GenericModal {
    void Initialize(OfflineModalData const&) {}
};

class DialogJourneyTest : public testing::Test {
protected:
    DialogJourneyTest() { game.WaitFor("guest"); }

    // Both answers carry the title, so that two uses of the same dialog can be told apart in what
    // is heard.
    void Ask(std::string const& title) {
        EventManager::Trigger(EventKeys::ShowConfirmationModal,
                              {.Title = title, .OnCancel = Note("cancel " + title), .OnOk = Note("ok " + title)});
        game.Wait(1);
    }
    void SayOffline() {
        EventManager::Trigger(EventKeys::ShowOfflineModal, {.OnComplete = Note("offline")});
        game.Wait(1);
    }
    void Back() {
        game.Back();
        game.Wait(1);
    }
    bool Shows(std::string_view what) { return game.See().Shows(what); }
    // The callback keeps its own copy of the words but points to the fixture, so it must not be
    // called after the fixture is gone.
    Callback Note(std::string what) {
        return [this, what] { heard.push_back(what); };
    }

    // Declared before the game and therefore destroyed after it: a callback that runs while the
    // game shuts down still finds the list.
    std::vector<std::string> heard;
    Driver game;
};

TEST_F(DialogJourneyTest, TheBackKeyTakesDialogsAwayFromTheTopAndThenAsksWhetherToLeave) {
    SayOffline();
    Ask("First");
    EXPECT_FALSE(Shows("offline"));
    Ask("Second"); // the same dialog once more, which must still bring back the one below
    Back();
    EXPECT_TRUE(Shows("offline"));
    Back();
    // The second question replaced the first and so cancelled it before any key was pressed. The
    // first Back then cancelled the second, and the next one closed the offline dialog.
    EXPECT_THAT(heard, ElementsAre("cancel First", "cancel Second", "offline"));
    Back();
    EXPECT_TRUE(Shows("Leave Quizora?"));
    Back();
    EXPECT_FALSE(Shows("Leave Quizora?"));
}

TEST_F(DialogJourneyTest, AListeningSceneLeavesTheDialogItsEvent) {
    // The scene listens to the very event that opens the dialog, and both must receive it. Only
    // the scene's word is heard, as nobody has closed the dialog yet.
    Scenes::FindObject("Splash")->GetBelow<BaseController>()->Listen(EventKeys::ShowOfflineModal,
                                                                     [this](auto const&) { Note("scene")(); });
    SayOffline();
    EXPECT_TRUE(Shows("offline"));
    EXPECT_THAT(heard, ElementsAre("scene"));
}

TEST_F(DialogJourneyTest, AMessageThatReplacesAnotherAnswersForBoth) {
    Ask("First");
    Ask("Second");
    game.Tap("ok");
    game.Wait(1);
    EXPECT_THAT(heard, ElementsAre("cancel First", "ok Second"));

    // One that was answered owes nothing to the next, which its own answer opens.
    heard.clear();
    // This runs inside the answer to Third and opens the same dialog again. Third has already been
    // answered with ok, so opening Fourth must not cancel it as well: "cancel Third" may not be
    // heard.
    auto const askAgain = [this] {
        EventManager::Trigger(EventKeys::ShowConfirmationModal, {.Title = "Fourth", .OnCancel = Note("cancel Fourth")});
    };
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = "Third", .OnCancel = Note("cancel Third"), .OnOk = askAgain});
    game.Wait(1);
    game.Tap("ok");
    game.Wait(2);
    Back();
    EXPECT_THAT(heard, ElementsAre("cancel Fourth"));
}

TEST_F(DialogJourneyTest, ADialogThatIsClosingTakesNoSecondTap) {
    Ask("Sure");
    // The place is noted before the first tap, so that the later taps land there even when the
    // button can no longer be found on a closing dialog.
    Vector2 const ok = game.See().Find("ok")->Pixel;
    for (int taps = 0; taps < 3; ++taps) {
        Input::Tap(ok);
        game.Frame();
    }
    game.Wait(1);
    EXPECT_THAT(heard, ElementsAre("ok Sure"));
}

TEST_F(DialogJourneyTest, AHiddenDialogReturnsWhenTheLastReasonIsGone) {
    ModalTypes const types{"ConfirmationModal"};
    Ask("Patient");
    for (char const* reason : {"box", "expert"}) ModalHider::RegisterModalsToHide(reason, types);
    // Two reasons were given and one is taken back, so "expert" still holds. Making way for a page
    // and returning from it must not show the dialog either while that reason stands.
    ModalHider::Unregister("box", types);
    auto& modals = *Scenes::FindObject("Splash")->GetBelow<BaseModals>();
    modals.MakeWayForPage();
    modals.ReturnFromPage();
    game.Wait(1);
    EXPECT_FALSE(Shows("Patient"));
    ModalHider::Unregister("expert", types);
    game.Wait(1);
    EXPECT_TRUE(Shows("Patient"));
}

TEST_F(DialogJourneyTest, AHiddenDialogIsNotBroughtBackByTheOneAboveIt) {
    ModalTypes const types{"ConfirmationModal", "FacebookSignInModal"};
    // Shown directly, so that the test has a pointer whose state it can ask for. The offline
    // dialog is not among the hidden types, so it can open above and be closed while "box" holds.
    auto* const offer = Scenes::FindObject("Splash")->GetBelow<BaseModals>()->Show<FacebookSignInModal>(
        FacebookSignInModalData{}); // it stays in sight below others
    SayOffline();
    ModalHider::RegisterModalsToHide("box", types);
    Back();
    EXPECT_EQ(offer->DisplayState(), GenericModal::ModalDisplayState::Hidden);
    ModalHider::Unregister("box", types);
    EXPECT_EQ(offer->DisplayState(), GenericModal::ModalDisplayState::Shown);
    Back();

    Ask("Patient");
    // Both orders are tried: first the dialog above closes before the reason ends, then the reason
    // ends before that dialog closes. In each the question stays away after the first step and
    // returns only after the second.
    for (bool const boxIsOpenLonger : {true, false}) {
        ModalHider::RegisterModalsToHide("box", types);
        SayOffline();
        boxIsOpenLonger ? Back() : ModalHider::Unregister("box", types);
        game.Wait(1);
        EXPECT_FALSE(Shows("Patient"));
        boxIsOpenLonger ? ModalHider::Unregister("box", types) : Back();
        game.Wait(1);
        EXPECT_TRUE(Shows("Patient"));
    }
}

TEST_F(DialogJourneyTest, ADialogThatLeavesFromTheMiddleStillBringsBackTheOneItHid) {
    SayOffline();
    auto* offer = Scenes::FindObject("Splash")->GetBelow<BaseModals>()->Show<FacebookSignInModal>(
        FacebookSignInModalData{}); // it stays in sight below the next
    Ask("Done");
    // The middle dialog goes while "Done" still lies above, so it is the later Back that has to
    // bring the offline dialog into sight.
    offer->Dismiss();
    Back();
    EXPECT_TRUE(Shows("offline"));
}

TEST_F(DialogJourneyTest, AReasonToHideEndsWithItsScene) {
    ModalTypes const types{"ConfirmationModal"};
    // This registration is never taken back before the restart. In the new scene one matching pair
    // of calls must be enough to let the question show.
    ModalHider::RegisterModalsToHide("box", types);
    Quizora::Instance().ForceRestart();
    game.Wait(2);
    Ask("Patient");
    ModalHider::RegisterModalsToHide("box", types);
    ModalHider::Unregister("box", types);
    game.Wait(1);
    EXPECT_TRUE(Shows("Patient"));
}

TEST_F(DialogJourneyTest, AnAbsentDialogIsReportedAndItsFlowGoesOn) {
    // The complaint has to be announced before the call that causes it. The callback is then
    // checked without a frame in between: a dialog that cannot be shown must complete at once, or
    // whoever waits for it would be stuck.
    Complaints::Expect("DialogWithoutRow");
    Scenes::FindObject("Splash")->GetBelow<BaseModals>()->Show<DialogWithoutRow>(
        OfflineModalData{.OnComplete = Note("on")});
    EXPECT_THAT(heard, ElementsAre("on"));
}

TEST_F(DialogJourneyTest, TheLinksOfTheSplashAndOfAForcedUpdateOpenPages) {
    // The opener only notes the address and reports success, so no real browser starts.
    Browser::SetOpener([this](std::string const& address) { return heard.push_back(address), true; });
    game.Tap("terms");
    game.Tap("privacy");
    Quizora::Instance().ShouldForceUpdate = true;
    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    game.Tap("Update");
    // Three addresses are due, one each from terms, privacy and the update button, and they may
    // differ only around the shared page name.
    EXPECT_THAT(heard, testing::AllOf(testing::SizeIs(3), testing::Each(testing::HasSubstr("/pages/en.html#"))));
}

TEST(DialogsBehindExpertsTest, TheyReturnAfterTwoExpertsInARow) {
    Driver game({.Player = "third-day"});
    auto const show = [](Callback onClose) {
        EventManager::Trigger(EventKeys::ShowExpertUnlockAnimation, {PlayerExpertStore::All().front(), onClose});
    };
    bool over = false;
    // The second animation starts from the closing callback of the first, so one begins just as
    // the other ends.
    show([&] { show([&] { over = true; }); });
    game.PlayOnUntil([&](Sight const&) { return over; }, "the second expert's end");

    ModalTypes released;
    HiddenListener ears("ears");
    ears->Listen(EventKeys::UnHideTopModalIfOfAMatchingType, [&](auto const& types) { released = types; });
    // With the experts over, "box" should be the only reason for this type. Taking it back must
    // therefore announce the type as free to return.
    ModalHider::RegisterModalsToHide("box", {"ItemClaimModal"});
    ModalHider::Unregister("box", {"ItemClaimModal"});
    EXPECT_THAT(released, ElementsAre("ItemClaimModal"));
}

}
