#include "tools/workshop/Inspector.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/numbers/Numbers.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/audio/Audio.h"
#include "engine/controls/InputField.h"
#include "engine/graphics/RectMask.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Screen.h"
#include "engine/text/Text.h"
#include "events/giftboxes/BoxPayloads.h"
#include "lobby/cosmetics/screens/wardrobe/CosmeticMenuItem.h"
#include "lobby/screens/navigation/NavigationBarCell.h"
#include "lobby/screens/navigation/TabButton.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "scenes/LevelManager.h"
#include "ui/sound/SoundManager.h"

static constexpr char const* currencies[]{"soft_currency", "hard_currency"};

static bool HasPlayer() { return Quizora::User && PlayerDataHelper::AllLoaded(); }

Inspector::Inspector(Driver& driver)
    : game(driver) {
    driver.Started.Add(*this, [this] { Listen(); });
    driver.FrameComputed.Add(*this, [this](double) { gainedInFrame.clear(); });
    Listen();
}

// At the start of a run, since the bus takes nobody on during a change of scene.
void Inspector::Listen() {
    countedFor = nullptr;
    // While a scene leaves, the bus tells nothing to those who stay.
    LevelManager::Instance().SceneLeaves().Add(*this, [this] { deaf = true; });
    Audio::Played().Add(*this, [this](std::string_view sound) {
        if (sound != SoundManager::FileOf("GenericButton") && sound != "back") ++happened;
    });
    ears->Listen(EventKeys::InventoryChanged, WhileAlive(*this, [this](Model::InventoryChangedData const& change) {
                     ++happened;
                     expected[change.ItemReference] += change.QuantityAfter - change.QuantityBefore;
                     gainedInFrame[change.ItemReference] += change.QuantityAfter - change.QuantityBefore;
                 }));
    ears->Listen(EventKeys::GiftBoxCollectRewards, WhileAlive(*this, [this](BoxOpenViewData const& box) {
                     CheckBox(box.GrantedRewards.GiftBoxRewards);
                 }));
}

void Inspector::CheckMoney() {
    if (!HasPlayer()) return;
    bool const wasDeaf = std::exchange(deaf, LevelManager::Instance().SceneIsLeaving());
    bool const anew = wasDeaf || countedFor != Quizora::User.get() || countedFromLoad != PlayerItemStore::TimesLoaded();
    countedFor = Quizora::User.get();
    countedFromLoad = PlayerItemStore::TimesLoaded();
    for (std::string const currency : currencies) {
        auto const owned = Quizora::User->ItemCount(currency);
        if (anew) expected[currency] = owned;
        if (owned < 0 || owned != expected[currency])
            throw DriveFailure("The player has " + NumberText(owned) + " " + currency + ", but by the announcements " +
                               NumberText(expected[currency]));
    }
}

bool Inspector::TopBarIsRight() {
    return !HasPlayer() || !TopBar::Instance() || std::ranges::all_of(currencies, [](char const* currency) {
        return TopBar::DisplayedAmount(currency) == Quizora::User->ItemCount(currency);
    });
}

// A box pays no more than it is going to show. It may seem less: a card that becomes an expert is spent at once.
void Inspector::CheckBox(GiftBoxRewards const& shown) const {
    for (auto const& [item, amount] : shown.Total())
        if (auto const gained = gainedInFrame.find(item); gained != gainedInFrame.end() && gained->second > amount)
            throw DriveFailure("A box shows " + NumberText(amount) + " " + item + ", and the player got " +
                               NumberText(gained->second));
}

void Inspector::NotePossessions() {
    bool const settled = HasPlayer() && !FTUEManager::TransactionInProgress();
    possessions = settled ? Belongings::InMemory() : Possessions();
}

// The points of an event that made room for another come back with it.
static bool ArePutAside(std::string const& what, std::string const& points) {
    auto const aside = Chapter("event_progress", {}).Read(what.substr(what.find(' ') + 1));
    return aside && NumberText(aside->at("progress")["progress"].AsInteger()) == points;
}

void Inspector::CheckPossessions() {
    if (possessions.empty()) return;
    auto stored = Belongings::InFile();
    for (auto const& [what, before] : possessions)
        if (auto const& after = stored[what]; after != before && !(after.empty() && ArePutAside(what, before)))
            throw DriveFailure("Before the restart the player had " + what + ": " + before + ", and then " + after);
}

// Texts may change by themselves, so only their places count.
std::vector<std::string> Inspector::WhatCanBeDone() const {
    Sight const sight = Sight::Take();
    std::vector<std::string> places = sight.Dialogs;
    places.push_back(sight.Scene + " " + NumberText(game.PagesOpened()));
    for (auto const& text : sight.Texts) places.push_back(text->Owner().Path());
    places.insert(places.end(), sight.Components.begin(), sight.Components.end());
    for (auto const& target : sight.Targets) places.push_back(target.Path);
    return places;
}

void Inspector::NoteTap() {
    happened = 0;
    beforeTap = WhatCanBeDone();
}

bool Inspector::CheckTap(Sight::Target const& target) {
    // Many a button is only heard. A text field that is tapped again just waits, an open tab stays open, and a hat on.
    auto const mayStay = [](SceneObject const& object) {
        return object.Get<InputField>() || object.Get<NavigationBarCell>() || object.Get<View::TabButton>() ||
               object.Get<CosmeticMenuItem>();
    };
    if (!SoundManager::SoundEnabled() || (target.Object && mayStay(*target.Object))) return true;
    constexpr int tapsUntilDead = 4;
    auto& [inVain, answered] = taps[target.Path];
    bool const hasAnswered = happened > 0 || WhatCanBeDone() != beforeTap;
    ++(hasAnswered ? answered : inVain);
    // One that has answered before may have nothing to add: the hint that it gave still stands there.
    if (answered > 0)
        dead.erase(target.Path);
    else if (inVain >= tapsUntilDead)
        dead.insert(target.Path);
    return hasAnswered;
}

std::map<std::string, std::string> Inspector::Blemishes() const {
    auto all = blemishes;
    for (auto const& path : dead) all.try_emplace(path, "does nothing when it is tapped");
    return all;
}

void Inspector::CheckLooks(Sight const& sight) {
    for (auto const& text : sight.Texts) CheckText(*text);
    for (auto const& target : sight.Targets) CheckReach(target);
}

void Inspector::CheckText(Text const& text) {
    constexpr float slack = 6;
    SceneObject const& object = text.Owner();
    // What is typed may be longer than its field, which moves along.
    if (auto const* const field = object.GetAbove<InputField>(); field && field->Value() == text.Content()) return;
    Rect const letters = text.TextBounds(), room = object.Transform().Rectangle();
    auto const note = [&](std::string const& what) {
        blemishes.try_emplace(object.Path(), "\"" + text.Content() + "\" " + what);
    };
    // A single line may stand on a rectangle that only marks its place.
    if (text.LineCount() > 1 && letters.height > room.height + text.ShownSize() / 2) note("has more lines than room");
    if (room.width > 0 && letters.width > room.width + slack) note("is wider than its room");
    if (RectMask::Above(object)) return;
    Rect const screen{-slack, -slack, Screen::Size().x + 2 * slack, Screen::Size().y + 2 * slack};
    for (Vector2 const corner : {letters.Min(), letters.Min() + letters.Size()})
        if (!screen.Contains(Screen::FromWorld(object.Transform().ToWorld(corner)))) note("leaves the screen");
}

// Feels outward from where the target is tapped, as far as it answers.
void Inspector::CheckReach(Sight::Target const& target) {
    constexpr float finger = 80, step = 4;
    SceneObject const& object = *target.Object;
    float const unit = Canvas::Of(object)->Root().ScaleFactor();
    Rect const area = PixelsOf(object);
    if (RectMask::Above(object) || std::min(area.width, area.height) >= finger * unit) return;
    Rect const screen{0, 0, Screen::Size().x, Screen::Size().y};
    for (Vector2 const direction : {Vector2{step, 0}, Vector2{0, step}}) {
        float reach = 2 * step;
        for (float const sign : {1.f, -1.f})
            for (Vector2 pixel = target.Pixel + direction * (sign * unit); reach < finger;
                 pixel = pixel + direction * (sign * unit)) {
                if (screen.Contains(pixel) && ReceiverOfTap(pixel) != &object) break;
                reach += step;
            }
        if (reach < finger)
            blemishes.try_emplace(target.Path, "answers on " + NumberText(ToInteger<int>(reach)) + " units only");
    }
}
