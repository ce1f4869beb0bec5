// What is reported of gem rushes.
#pragma once
#include <string>

class IEvent;

namespace QuizoraLogger {

void GemBashEventEnter(IEvent const& event, int totalGemsSpent, std::string const& location);
void GemBashEventLeftovers(IEvent const& event, int totalGemsSpent);

}
