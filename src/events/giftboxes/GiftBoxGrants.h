// What happens when the player gets a gift box or a random card: it is opened at once, and what it held is granted.
#pragma once
#include "events/giftboxes/GiftBoxHelper.h"
#include "player/GrantRules.h"

struct GiftboxUpgradeModalData;

namespace GiftBoxGrants {

inline constexpr char const* BOX_REWARD = "gift_box_reward_receive";

// Rows of the table of grant rules.
GrantedRewards OpenBoxes(Model::User& user, Model::ItemGrant& grant);
GrantedRewards RedeemRandomCards(Model::User& user, Model::ItemAmountWithData const& cards, TransactionData& data);

// Grants the cards of a box that was drawn by hand, and counts it for goals; the answer is ready for the opening view.
GrantedRewards GrantDrawn(Model::User& user, std::string const& giftBoxReference, GetRewardsResult const& drawn,
                          TransactionData data);

// A box of the shop, paid with gems and opened, all or nothing. The tutorial gives one away in its place.
std::optional<GrantedRewards> Buy(Model::User& user, Model::GiftBox const& box, std::string const& location);
bool TutorialGivesShopBox();

// Pays for the better box, opens it and gives up the one that was won, all or nothing.
std::optional<GrantedRewards> Upgrade(Model::User& user, GiftboxUpgradeModalData const& offer);

}
