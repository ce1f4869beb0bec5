/*
 * Runs an endless strip of winners' avatars. Refresh alone builds the strip and decides whether it
 * is seen; Initialize, StartScroll, EndScroll and the event for new winners all lead to it. The
 * strip shows only while it is both wanted and in focus and has items. BuildList repeats the
 * beginning at the end, and Update moves the strip each frame and wraps its position.
 */
#include "events/leagues/screens/TopPrizeWinnerView.h"

#include "core/chance/Random.h"
#include "core/flow/keys/LeagueKeys.h"
#include "data/settings/SettingsStore.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/Time.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/LeaderboardHelper.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "services/authentication/AuthUserData.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<TopPrizeWinnerItem> {
    static constexpr std::string_view name = "TopPrizeWinnerItem";
    static constexpr FieldList fields{Member<&TopPrizeWinnerItem::avatar>};
};
template struct Registered<TopPrizeWinnerItem>;

template <> struct Describe<TopPrizeWinnerView> {
    static constexpr std::string_view name = "TopPrizeWinnerView";
    static constexpr FieldList fields{Member<&TopPrizeWinnerView::scrollList>,
                                      Member<&TopPrizeWinnerView::scrollSpeed>};
};
template struct Registered<TopPrizeWinnerView>;

using Entity = LeaderboardService::Entity;

void TopPrizeWinnerItem::Initialize(Entity const* winner) {
    // No winner means the gap in the strip: the item keeps its place and only the avatar is
    // hidden.
    avatar->Owner().SetActive(winner != nullptr);
    if (!winner) return;
    if (winner->EntityId == AuthUserData::UserId()) return avatar->InitializeForLocalUser();
    auto const looks = LeaderboardHelper::EntityData::Parse(winner->Data);
    avatar->InitializeForStranger(looks.FbId, looks.AvatarHat, looks.AvatarFrame, false, looks.Name);
}

void TopPrizeWinnerItem::LoadAvatar() { avatar->LoadAvatarForStranger(); }

void TopPrizeWinnerView::Initialize(std::string const& boardReference, bool show) {
    isWanted = show;
    // The exchange returns the old reference. Another board empties the strip so that Refresh can
    // build it anew; the same board leaves it standing.
    if (std::exchange(leaderboardReference, boardReference) != boardReference) scrollList->Clear();
    Listen(EventKeys::TopPrizeWinnersUpdated, [this] { Refresh(); });
    Refresh();
}

void TopPrizeWinnerView::StartScroll() {
    hasFocus = true;
    Refresh();
    // Set after Refresh, which may only just have built the strip, so that it starts from its
    // beginning.
    scrollList->ScrollView()->SetNormalizedPosition({0, 0});
}

void TopPrizeWinnerView::EndScroll() {
    hasFocus = false;
    Refresh();
}

// A strip that stands is not built again for new winners.
void TopPrizeWinnerView::Refresh() {
    bool const visible = isWanted && hasFocus;
    if (auto const* boards = LeaderboardHelper::TopPrizeWinners(); visible && boards && scrollList->ItemCount() == 0)
        if (auto const board = boards->find(leaderboardReference);
            board != boards->end() && !board->second.TopEntities.empty())
            BuildList(board->second.TopEntities);
    // Until winners have arrived the strip stays hidden; the event then calls Refresh again.
    Owner().SetActive(visible && scrollList->ItemCount() > 0);
}

// The first winners come again at the end, so that the strip can begin anew unseen.
void TopPrizeWinnerView::BuildList(std::vector<Entity> const& winners) {
    std::vector<Entity const*> strip;
    auto const add = [&](int count) {
        // Counted from the present size, so the second call adds its items behind the first. Three
        // winners and a count of 5 give A, B, C and two drawn at random. The draw needs at least
        // one winner, which Refresh makes sure of.
        auto const end = strip.size() + static_cast<std::size_t>(count);
        for (auto const& winner : winners)
            if (strip.size() < end) strip.push_back(&winner);
        while (strip.size() < end)
            strip.push_back(&winners[static_cast<std::size_t>(EffectRand().Next(static_cast<int>(winners.size())))]);
    };
    add(SettingsStore::GetInt(Model::Settings::TOP_PRIZE_WINNERS_LOADED));
    // The gap between the end of the round and the repeated beginning.
    strip.push_back(nullptr);
    add(NumOnSingleScreen);
    scrollList->AddItemsAndInit<TopPrizeWinnerItem>(strip, [](TopPrizeWinnerItem& item, Entity const* winner, int) {
        item.Initialize(winner);
        item.LoadAvatar();
    });
}

void TopPrizeWinnerView::Update() {
    auto& view = *scrollList->ScrollView();
    float const position = view.NormalizedPosition().x + scrollSpeed * Time::Delta();
    // Dropping the whole part wraps the position into the range from 0 to 1: 1.02 becomes 0.02,
    // and -0.01 becomes 0.99 if the speed is negative.
    view.SetNormalizedPosition({position - std::floor(position), view.NormalizedPosition().y});
}
