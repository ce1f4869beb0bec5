// Gives the player a first stamp card, and the next one when a card is full or its time is over. With the feature
// switched off, a card that has stamps still runs to its end.
#pragma once

namespace Model::StampCardScheduler {

void Schedule();
// Both raise StampCardUpdated when they have renewed one.
void RenewAllExpired();
void RenewAllMaxProgress();
// Without an event, for use inside a transaction. It says whether there were any.
bool ReplaceFullCards();

}
