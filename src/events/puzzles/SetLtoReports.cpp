/*
 * Sends the two UI events of the puzzle page, its opening and a tap that leads to an offer, under
 * the set's reference.
 */
#include "events/puzzles/SetLtoReports.h"

#include "events/puzzles/records/SetLto.h"
#include "shop/records/Purchase.h"

namespace QuizoraLogger::SetLTOLogger {

void EnterPanel(Model::SetLto const& lto) { UIEvent("set_lto_enter", EventData().SetName(lto.Reference)); }

void LTOClick(Model::SetLto const& lto, Model::Purchase const& purchase) {
    UIEvent("set_lto_click", EventData().SetName(lto.Reference).SetProductName(purchase.LoggingReference()));
}

}
