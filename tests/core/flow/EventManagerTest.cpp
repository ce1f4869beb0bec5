/*
 * Checks who hears an event, in which order and with which payload, while listeners are added,
 * replaced, removed or destroyed. The fixture makes scene objects with a listening component,
 * whose callbacks append to one log; triggering an event and reading the log shows the delivery.
 * The event manager is reached through static calls and outlives a test, so the fixture destroys
 * its objects at the end. The last test compares event keys alone, without any listener.
 */
#include "core/flow/EventManager.h"
#include "core/flow/EventListeningBehaviour.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"
#include "lobby/rooms/screens/LockedStagePremiumPurchaseModal.h"

#include <gtest/gtest.h>

class Bus : public testing::Test {
protected:
    std::string log;

    ~Bus() override {
        // A test may have destroyed one of its objects already, so each reference is checked
        // before it is used.
        for (auto const& object : objects)
            if (object) Destroy(*object);
        Lifecycle::FreeDestroyed();
    }

    EventListeningBehaviour& Make(bool active = true) {
        SceneObject& object = SceneObject::Create("Listener");
        // The active state is set before the component is added, so a sleeping listener is never
        // on an active object.
        object.SetActive(active);
        objects.emplace_back(object);
        return object.Add<EventListeningBehaviour>();
    }
    EventListeningBehaviour& Hears(std::string word, bool active = true) {
        EventListeningBehaviour& listener = Make(active);
        listener.Listen(EventKeys::PlayAgain, [this, word] { log += word; });
        return listener;
    }
    std::string PlayAgain() {
        // Clearing first makes the result hold the words of this one delivery.
        log.clear();
        EventManager::Trigger(EventKeys::PlayAgain);
        return log;
    }

private:
    std::vector<Ref<SceneObject>> objects;
};

TEST_F(Bus, EventsReachTheirOwnListenersInOrder) {
    constexpr EventKey<> plainLevelUp{"LevelUp"};
    EventListeningBehaviour& first = Make();
    EventListeningBehaviour& second = Make();
    // The second object begins to listen before the first, yet is told after it: the order follows
    // the making of the listeners.
    second.Listen(EventKeys::LevelUp, [&](int level) { log += "second" + std::to_string(level); });
    first.Listen(EventKeys::LevelUp, [&](int) { log += "replaced"; });
    // Listening again for the same key replaces the object's earlier callback, so "replaced" is
    // never logged.
    first.Listen(EventKeys::LevelUp, [&](int level) {
        log += "first" + std::to_string(level);
        // An event triggered inside a callback is delivered completely before the outer one goes
        // on. It has the same name but no payload, so it is a different event.
        EventManager::Trigger(plainLevelUp);
    });
    second.Listen(plainLevelUp, [&] { log += "-inner-"; });

    EventManager::Trigger(EventKeys::LevelUp, 7);
    EXPECT_EQ(log, "first7-inner-second7");

    first.RemoveListenersForAllEvents();
    second.RemoveListenerForEvent(plainLevelUp);
    EventManager::Trigger(EventKeys::LevelUp, 8);
    EventManager::Trigger(plainLevelUp);
    EXPECT_EQ(log, "first7-inner-second7second8");
}

TEST_F(Bus, ListenersMayComeAndGoWhileAnEventIsTold) {
    EventListeningBehaviour& first = Make();
    EventListeningBehaviour& second = Hears("b");
    first.Listen(EventKeys::PlayAgain, [&] {
        log += "a";
        first.RemoveListenerForEvent(EventKeys::PlayAgain);
        Destroy(second.Owner());
        // A listener added during a delivery is first told at the next one, and one destroyed
        // before its turn is not told at all. So the first round gives "a" and the second "c".
        Hears("c");
    });
    EXPECT_EQ(PlayAgain(), "a");
    EXPECT_EQ(PlayAgain(), "c");
}

TEST_F(Bus, AFailingListenerEndsTheDelivery) {
    EventListeningBehaviour& failing = Make();
    failing.Listen(EventKeys::PlayAgain, [] { throw std::runtime_error("no"); });
    Hears("a");
    EXPECT_THROW(PlayAgain(), std::runtime_error);
    failing.RemoveListenersForAllEvents();
    EXPECT_EQ(PlayAgain(), "a");
}

TEST_F(Bus, CallbacksKeepWhatTheyTell) {
    Make().Listen(EventKeys::UserNameUpdate, [&](std::string const& name) { log += name; });
    Make().Listen(EventKeys::ShowGoals, [&](Callback const& close) { close(); });
    std::string name = "Ada";
    // The action holds its own copy of the name, so both calls still tell "Ada" after the variable
    // has changed.
    Callback const tell = EventManager::Action(EventKeys::UserNameUpdate, name);
    name = "Bob";
    tell();
    tell();
    EXPECT_EQ(log, "AdaAda");

    Callback const close = [&] { log += "."; };
    EventManager::ActionByName(std::string("ShowGoals"), close)();
    // Names are matched with their case, and the payload has to fit as well: neither this call nor
    // the one without a callback adds a dot.
    EventManager::ActionByName(std::string("showgoals"), close)();
    EventManager::ActionByName(std::string("ShowGoals"))();
    EXPECT_EQ(log, "AdaAda.");
}

TEST_F(Bus, SceneChangesKeepOnlyWhoSurvivesThem) {
    Hears("sleeping", false);
    Hears("scene ");
    Hears("forever ").KeepAcrossScenes();
    EXPECT_EQ(PlayAgain(), "sleepingscene forever ");
    // This drops the listener on the inactive object and sets aside those kept across scenes, so
    // just "scene " answers. ClearAllOnSceneLoad then drops the rest and brings back what was set
    // aside; "between " asked to be kept too late for that.
    EventManager::ClearUnAwoken();
    EXPECT_EQ(PlayAgain(), "scene ");
    Hears("between ").KeepAcrossScenes();
    EventManager::ClearAllOnSceneLoad();
    Hears("new ");
    EXPECT_EQ(PlayAgain(), "forever new ");
}

TEST_F(Bus, AHiddenListenerIsMadeAgainWhenItWasDestroyed) {
    HiddenListener hidden("RatingPromptTriggerListener");
    hidden->Listen(EventKeys::PlayAgain, [&] { log += "a"; });
    EXPECT_EQ(hidden->Owner().Name(), "RatingPromptTriggerListener");
    EXPECT_EQ(PlayAgain(), "a");
    hidden.Destroy();
    EXPECT_EQ(PlayAgain(), "");
    // Using the arrow after Destroy makes a new listener without the old callbacks, so "b" is
    // heard alone.
    hidden->Listen(EventKeys::PlayAgain, [&] { log += "b"; });
    EXPECT_EQ(PlayAgain(), "b");
    // The fixture does not know this object, so the test has to remove it itself.
    hidden.Destroy();
}

TEST(EventKey, NamesAndPayloadsTellEventsApart) {
    using Id = EventId;
    EXPECT_EQ(Id(EventKeys::AuthUpdate), Id(UtilitiesEventKeys::AuthUpdate));
    EXPECT_EQ(Id(EventKeys::StorePurchaseRequest), EventKey<StorePurchaseData>::Named("StorePurchase"));
    EXPECT_EQ(Id(EventKeys::LockedStageUnlockStatusUpdated), Id(EventKey<>()));
    EXPECT_NE(Id(EventKey<>("")), Id(EventKey<>()));
    EXPECT_NE(Id(EventKeys::LockedStageCooldown), Id(EventKeys::ShowLockedStagePremiumPurchaseModal));
    EXPECT_NE(Id(EventKey<int>("LevelUp")), Id(EventKey<long>("LevelUp")));
}
