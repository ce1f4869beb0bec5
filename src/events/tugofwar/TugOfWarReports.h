// What is reported of a tug of war. The index of team A is 1.
#pragma once

class IEvent;

namespace QuizoraLogger {

void TeamPlacement(int teamIndex, IEvent const& event);
void EventRewardsModal(int teamIndex, int userRank, IEvent const& event);

}
