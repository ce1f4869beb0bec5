/*
 * Stops a play button's pulse and starts it again after a delay from the settings, for players
 * with one to three games; at 0 or 4 the button is left as it is.
 */
#include "lobby/screens/home/PlayButtonPulse.h"

#include "data/settings/SettingsStore.h"
#include "player/PlayerStats.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

void PlayButtonPulse::Schedule(JButton& button) {
    int const games = PlayerStats::GetUserInstance()->GameCount;
    if (games < 1 || games > 3 || !button.ActiveAndEnabled()) return;
    button.SetPulse(false);
    Waiting::After(button, SettingsStore::GetFloat(Model::Settings::PLAY_FTUE_PULSE_DELAY),
                   [&button] { button.SetPulse(true); });
}
