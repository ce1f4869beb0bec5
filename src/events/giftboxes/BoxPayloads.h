// What travels on the bus when a gift box is to be shown, sold, upgraded or opened.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "events/EventFwd.h"
#include "rewards/GrantedRewards.h"

namespace Model {
struct BetScale;
struct GiftBox;
struct GiftBoxCell;
struct Purchase;
}
struct StorePurchaseData;

// Boxes whose contents the player has already, waiting to be opened on screen.
struct BoxOpenViewData {
    ::GrantedRewards GrantedRewards;
    std::string StageReference; // where they were won; may be empty
    bool SuppressPostGiftBoxTriggers = false;
    bool SuppressPostRewardAnims = false;
    Callback OnClose;
};

enum class GiftPreviewType { Start, Rush, OpenNow, Buy };
enum class BoxSource { Unspecified, GachaStore, GiftBoxCell, DailyDeal };

struct BoxPreviewModalData {
    std::shared_ptr<Model::GiftBox const> GiftBox;
    std::shared_ptr<Model::GiftBoxCell> GiftBoxCell; // none for a box of the shop
    GiftPreviewType PreviewType = GiftPreviewType::Start;
    BoxSource Source = BoxSource::Unspecified;
    std::string LoggingLocation;
    std::shared_ptr<StorePurchaseData const> Deal{}; // what is bought in place of the box at its own price

    int GetBoxLevel(int userLevel) const;
    CollectionEvents GetAffectingCollectionEvents() const;
};

struct MysteryBoxPreviewEventData {
    std::shared_ptr<Model::GiftBox const> GiftBox;
    BoxSource Source = BoxSource::Unspecified;
    std::string Location;
    std::shared_ptr<StorePurchaseData const> Deal{};
};

// A box to be opened at once, for the gems that the button showed.
struct BoxRushData {
    std::shared_ptr<Model::GiftBoxCell> Cell;
    int Price = 0;
};

// A box to be bought for gems.
struct BoxPurchaseData {
    std::shared_ptr<Model::GiftBox const> GiftBox;
    std::string LoggingLocation;
};

// A box on offer for real money.
struct BoxPurchaseModalData {
    std::shared_ptr<Model::Purchase const> Purchase;
    std::shared_ptr<Model::GiftBox const> GiftBox;
    int BoxLevel = 0;
    std::function<void(GrantedRewards const&)> OnComplete;
    Callback OnCancel;
};

// The box just won, which may be traded up for a better one.
struct GiftboxUpgradeModalData {
    std::string AwardedGiftbox;
    std::shared_ptr<Model::GiftBoxCell> AffectedGiftboxCell; // none when all slots were full
    std::string StageRef;
    ::CollectionEvents CollectionEvents;
    std::string MatchId;
    std::string Location;
    std::shared_ptr<Model::BetScale const> Bet;
    Callback OnClose;

    int GetBoxStageIndex(int userLevel) const;
    int GetBoxLevel(int userLevel) const;
};

namespace EventKeys {
inline constexpr EventKey<BoxPurchaseModalData> ShowBoxPurchase{"ShowBoxPurchase"};
inline constexpr EventKey<std::shared_ptr<GiftboxUpgradeModalData>> ShowGiftboxUpgradeModal{"ShowGiftboxUpgradeModal"};
}
