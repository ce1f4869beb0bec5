// Everything that a new box on the ladder has to be told, and the factory of these for the boxes of one match.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Model {
struct BetScale;
struct GiftBox;
struct Stage;
class User;
}
namespace View {
class ProgressViewGiftBox;
}

class ProgressViewGiftBoxInitializer {
public:
    using Boxes = std::vector<std::shared_ptr<Model::GiftBox const>>;

    // The bet may be missing.
    ProgressViewGiftBoxInitializer(std::shared_ptr<Model::User const> user, std::string giftBoxReference,
                                   std::shared_ptr<Model::Stage const> stage, Boxes availableBoxesOnStage,
                                   std::shared_ptr<Model::BetScale const> bet, bool showGodRays,
                                   bool showAdditionalProgress, int battlePassProgress);

    void Initialize(View::ProgressViewGiftBox& box) const { initialize(box); }

private:
    std::function<void(View::ProgressViewGiftBox&)> initialize;
};

struct ProgressViewGiftBoxInitializerFactory {
    std::shared_ptr<Model::User const> User;
    std::shared_ptr<Model::Stage const> Stage;
    ProgressViewGiftBoxInitializer::Boxes AvailableBoxesOnStage;
    std::shared_ptr<Model::BetScale const> Bet;

    ProgressViewGiftBoxInitializer GetInitializer(std::string const& giftBoxReference, bool showGodRays,
                                                  bool showAttachedProgress) const;
};
