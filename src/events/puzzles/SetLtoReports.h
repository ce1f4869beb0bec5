// What is reported of puzzles whose tiles are offers.
#pragma once
#include "services/analytics/QuizoraLogger.h"

namespace Model {
struct Purchase;
struct SetLto;
}

namespace QuizoraLogger::SetLTOLogger {

void EnterPanel(Model::SetLto const& lto);
void LTOClick(Model::SetLto const& lto, Model::Purchase const& purchase);

}
