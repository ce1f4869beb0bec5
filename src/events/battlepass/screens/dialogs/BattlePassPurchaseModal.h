// Sells the premium pass, alone or with crowns that lead straight to some prizes.
#pragma once
#include "events/battlepass/BattlePassPayloads.h"
#include "ui/dialogs/GenericModal.h"

namespace Model {
struct Purchase;
}
namespace View {
class ItemDisplay;
}

class BattlePassPurchaseModal : public GenericModal {
public:
    // For developers: as if every pass were sold with crowns only.
    static inline bool ForceRemoveRegularPurchaseButton = false;

    void Initialize(BattlePassPurchaseModalData const& data);

private:
    friend struct Describe<BattlePassPurchaseModal>;
    using Purchase = std::shared_ptr<Model::Purchase const>;

    void SetRewardsAndTranslations(std::vector<std::string> const& items, std::vector<std::string> lines,
                                   Model::Purchase const& purchase);
    void SetupPurchaseButtons(BattlePassPurchaseModalData const& data);
    void SetupButton(JButton& button, BattlePassPurchaseModalData const& data, Purchase const& purchase,
                     void (*attempt)(Model::BattlePassEvent const&));

    std::vector<Ref<SceneObject>> descriptionEntries;
    std::vector<Ref<Text>> rewardNames; // the text of each entry
    std::vector<Ref<View::ItemDisplay>> rewards;
    Ref<JButton> purchaseButton;
    Ref<JButton> purchaseWithProgressButton;
    // "Jump to prize 8", on either button
    Ref<SceneObject> purchaseProgressTag;
    Ref<Text> purchaseProgressTagText;
    Ref<SceneObject> purchaseWithProgressProgressTag;
    Ref<Text> purchaseWithProgressProgressTagText;
};
