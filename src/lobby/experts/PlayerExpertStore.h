// The player's experts. The first card of an expert becomes the expert as soon as anybody asks for him, so reading may
// write; and whoever has all other experts of a stage is given its legendary one.
#pragma once
#include "lobby/experts/PlayerExpert.h"

namespace Model {
struct GrantRule;
}

namespace PlayerExpertStore {

using Owned = std::shared_ptr<Model::PlayerExpert>;

void Load(bool force = false);
void Unload();
bool Loaded();
void ClearAndAddFromList(std::vector<Owned> const& records);

// None for an expert whom the player lacks.
Owned Get(std::string const& reference);
bool IsExpertOwned(std::string const& reference);
void UpdateOwnedExperts();
std::vector<Owned> All();
std::vector<std::string> AllKeys();
Owned Find(std::function<bool(Model::PlayerExpert const&)> const& holds);
// Without a stage: those who come for a limited time.
std::vector<ExpertStore::Row> GetExpertsForStage(std::string const& stageReference, bool ownedOnly = false);

int UpgradeableCount(Model::User const& user, bool cardsOnly);
int NumUpgradesMade();

void UpdateLegendaryExpertData(Model::User& user);
bool HasLegendaryExpertForStage(std::string const& stageReference);
// Those who are still to be presented.
std::vector<std::string> NewLegendaryExperts();
void ClearNewLegendaryExperts();

// What cards bring with them: the expert, perhaps a legendary one, and the count on the experts' tab.
Model::GrantRule CardGrantRule();

}
