/*
 * Plays the same steps in two windows that begin with different shapes, and then compares where
 * things stand once both have been resized to the same shapes. A position that differs was fixed
 * when the screen was built and not laid out anew. The steps are scripts split into legs; after
 * each leg the positions are recorded in four shapes, so the two recordings match index by index.
 */
#include "engine/layout/Screen.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Text.h"
#include "tools/workshop/Script.h"

#include <gtest/gtest.h>
#include <sstream>

namespace {

// Where things are, as fractions of the screen, by their paths.
using Places = std::multimap<std::string, Vector2>;

// The texts, what can be tapped, the climbers beside the ladder and the tutorial's hand.
Places PlacesOnScreen(Driver const& game) {
    Places places;
    auto const note = [&](SceneObject const& object) {
        // Fractions make positions comparable: a centre at pixel 320 of a width of 640 becomes
        // 0.5.
        Vector2 const pixel = PixelsOf(object).Center();
        places.emplace(object.Path(), Vector2{pixel.x / Screen::Size().x, pixel.y / Screen::Size().y});
    };
    Sight const sight = game.See();
    for (auto const& text : sight.Texts) note(text->Owner());
    for (auto const& target : sight.Targets) note(*target.Object);
    // The discs and the finger are neither texts nor targets, so they are looked up by name among
    // all graphics.
    for (auto const& root : Scenes::Running().Roots())
        for (auto const* graphic : root->GetAllBelow<Graphic>())
            if (graphic->Owner().Name() == "disc" || graphic->Owner().Name() == "finger") note(graphic->Owner());
    return places;
}

// Plays in a window of one shape. After each leg the window takes all shapes, and ends as it began.
std::vector<Places> PlayAndResize(DriverOptions const& options, std::vector<std::string> const& legs) {
    Driver game(options);
    std::vector<Places> seen;
    for (auto const& leg : legs) {
        std::istringstream commands(leg);
        std::ostringstream unread;
        // Commands are separated by semicolons and run in order; a later leg continues where the
        // one before it stopped.
        for (std::string command; std::getline(commands, command, ';');) Script::Run(game, command, unread);
        for (auto const* shape : {"phone", "wide", "tablet", "long"}) {
            game.Resize(shape);
            game.Wait(0.09);
            seen.push_back(PlacesOnScreen(game));
        }
        // The next leg has to build its screens in the first shape again, or both runs would build
        // them alike and the comparison would show nothing.
        game.Resize(options.Shape);
        game.Wait(0.09);
    }
    return seen;
}

// A screen must look the same in a window, whichever shape the window had when the screen was built.
void ExpectNoTraceOfTheFirstShape(DriverOptions options, std::vector<std::string> const& legs) {
    options.Shape = "long";
    auto const fromLong = PlayAndResize(options, legs);
    options.Shape = "tablet";
    auto const fromTablet = PlayAndResize(options, legs);
    for (std::size_t look = 0; look < fromLong.size(); ++look) {
        // Finds the leg that a look belongs to: with 5 legs and 4 shapes there are 20 looks, and
        // look 7 gives 7 * 5 / 20 = 1, the second leg.
        SCOPED_TRACE(legs[look * legs.size() / fromLong.size()]);
        ASSERT_FALSE(fromLong[look].empty());
        for (auto const& [path, place] : fromLong[look]) {
            // Several objects can share a path, as in lists, so it is enough that one of them
            // stands within a hundredth of the screen.
            auto const [first, last] = fromTablet[look].equal_range(path);
            auto const isThere = [&, place = place](auto const& other) {
                return (other.second - place).Length() < 0.01f;
            };
            EXPECT_TRUE(std::any_of(first, last, isThere)) << path;
        }
    }
}
}

TEST(ResizeJourney, EverythingKeepsItsPlaceFromTheSplashThroughTheLessons) {
    ExpectNoTraceOfTheFirstShape({},
                                 {"wait guest; wait 2", "tap guest; until FTUEModal; wait 3", "until question; wait 1",
                                  "until Results; wait 8", "until Lobby; until FTUEModal; wait 4"});
}

TEST(ResizeJourney, EverythingKeepsItsPlaceInTheLobbyAndAMatch) {
    // The settings make sure that the challenge, which a later leg taps, comes up in the match
    // instead of being left to chance.
    ExpectNoTraceOfTheFirstShape(
        {.Player = "veteran",
         .Settings = {{"mini_challenges.hus_probability", "1"}, {"mini_challenges.global_cooldown_games", "0"}}},
        {"lobby; wait 2", "tap @lobby.shop; wait 2", "lobby; tap @lobby.experts; wait 2",
         "lobby; tap @lobby.events; wait 2", "lobby; tap @lobby.home; tap settings; wait 2", "lobby; tap play; wait 3",
         "tap lower/play; wait Game; wait 1", "until question; wait 1", "tap challenge/button; wait 0.3",
         "tap powerups/expert; wait 1", "back; answer right; wait @tap_to_continue; wait 1", "until Results; wait 10"});
}
