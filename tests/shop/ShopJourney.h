// A player of level 4 without gems, and the steps that journeys through the shop have in common.
#pragma once
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/texts/Language.h"
#include "engine/objects/Scene.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/ads/AdTracker.h"
#include "shop/ads/InterstitialAdOnRewardedAdDeclines.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "shop/offers/OfferManager.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "shop/vip/VIPHelper.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;

// `game` is empty until Start or a test's own emplace fills it, so that comes before any step that
// goes through it. The static steps use the game's globals and events instead.
class ShopJourney : public testing::Test {
protected:
    void Start(std::map<std::string, std::string> settings = {}) {
        char const* const language = std::getenv("QUIZORA_TEST_LANGUAGE");
        game.emplace(
            DriverOptions{.Language = language ? language : "en", .Player = "first-day", .Settings = settings});
        PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(4));
        // The level is worked out from the total that is passed in, so the xp has to be set before
        // this.
        Quizora::User->UpdateCurrentLevel(Quizora::User->TotalXp());
        PlayerItemStore::SetQuantity("hard_currency", 0);
        TopBar::UpdateValues(false);
        // Marked as seen before a test's first step, so that these offers don't come between it
        // and the dialogs that it taps.
        for (auto const& offer : OfferManager::Trigger({Model::OfferGroup::Trigger::EnterLobby})) offer.MarkAsSeen();
        QzoAdsService::Instance().RewardedAd().LoadIfNecessary();
        game->Wait(0.2);
    }
    // The level came in the lobby, so a new stage is celebrated first.
    void BeginMatch() {
        for (char const* const button : {"content/play", "StageUnlock/anywhere", "Thank you!", "lower/play"})
            game->Tap(button);
        game->WaitFor("Game");
    }
    // The end of the load is awaited before ReachLobby, so that the lobby being left isn't taken
    // for the new one.
    void ReenterLobby() {
        Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
        game->WaitUntil([] { return !Quizora::Instance().SceneLoadInProgress(); }, "the lobby");
        game->ReachLobby();
    }
    // Nothing is compared here: the picture is for people to look at. "top" ends up in
    // build/journeys/shop-top.png, and a second Look by that name writes to the same path.
    void Look(std::string const& name) {
        game->Wait(1);
        game->Picture("build/journeys/shop-" + name + ".png");
    }
    static std::int64_t Gems() { return Quizora::User->ItemCount("hard_currency"); }
    static std::int64_t Coins() { return Quizora::User->ItemCount("soft_currency"); }
    static void OpenShop(std::string section = {}) {
        EventManager::Trigger(EventKeys::GoToStore, {.LobbyStoreData = LobbyStoreData{std::move(section)}});
    }
    void AwaitNoDialog() {
        game->WaitUntil([&] { return game->See().Dialogs.empty(); }, "the dialogs' end");
    }
    // Returns once no dialog is left, so a caller may check the balance at once. The mini store
    // doesn't hold it up: tests pay inside it and step back out afterwards.
    void PayFor(std::string const& tile) {
        game->Tap(tile);
        game->Tap("buy");
        game->Tap("pay");
        AwaitNoDialog();
    }
    void WatchAd() {
        game->Tap("ad/button");
        game->Tap("continue");
    }
    // `onComplete` travels with the event's data; a test that counts its calls sees whether the
    // request ends exactly once.
    static void LackCoins(Callback onComplete = {}) {
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(
                                  "soft_currency", OutOfCurrencyContext::StageCost, {}, {}, {}, {}, false, onComplete));
    }

    // A second emplace destroys the running Driver before it makes the next.
    std::optional<Driver> game;
};
