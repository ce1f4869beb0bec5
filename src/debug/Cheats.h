// Changes what the signed-in player has, and how fast the game runs, without the rules that the screens keep. Most of
// these have a command of the same name.
#pragma once
#include "core/Callback.h"
#include "lobby/experts/records/EquippableItem.h"

#include <string>

namespace Cheats {

// Belongings. Nobody loses more than he has.
void ItemMakeRich();
void ItemGrant(std::string const& item, int quantity);
void ItemConsume(std::string const& item, int quantity);
std::int64_t ItemCount(std::string const& item);
void ItemMakePoor();
void CurrencyConsumeAll();
void PowerupConsumeAll();

// Experts. The legendary ones come by themselves, once the player has all others of a stage.
void ExpertGrantAll();
void ExpertGrantAndMaxOutAll();
void ExpertConsumeAll();
void ExpertRecoverAll();
void ExpertRecover(std::string const& expertReference, int secsToRecover);
void ExpertCooldownAll();
void ExpertResetLevelAll();
// Nothing for a stage without a legendary expert.
void ExpertGrantLegendaryForStage(std::string const& stage);

// Stages, boxes, levels and the wardrobe.
void StageMasterySetCashTotal(std::string const& stage, int value);
void BoxFillAllCells();
void BoxCollectAll();
void BoxExtraAdCardToggleForceChanceToBe100();
void BoxExtraAdCardEnableWithMaximumChance();
void XPAlmostLevel();
void XPLevel(int levels = 1);
void XPReset();
void XPResetFull();
void XPPrintLevelInfo();
void CosmeticsGrantBySlot(Model::EquippableItem::Slots slot);
void CosmeticsConsumeBySlot(Model::EquippableItem::Slots slot);

// The game's speed.
void GameSetTimeScale(float scale);
void GameFrameRateSet(int fps);
void GameFast();

// Switches of this device.
void GameToggleCheats();
std::string LogTag(std::string const& logName);
void LogEnable(std::string const& logType);
void LogDisable(std::string const& logType);
void LogEnableAll();
void LogDisableAll();
void SetAllLogPrefs(bool state);
void ToggleLoggingPref(std::string const& logName);
void TogglePref(std::string const& menuName, std::string const& key);
void SetPref(std::string const& key, int enabled);
bool PrefEnabled(std::string const& name);
int CurrentSDAssetPref();
// Loads all art of the moment anew.
void ToggleSDVariantBundles(Callback onComplete = {});

}
