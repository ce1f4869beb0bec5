/*
 * Logs a Pick that wants more elements than there are, so that the header with the template needs
 * no log itself.
 */
#include "core/collections/ListExtensions.h"

#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"

void ListExtensions::Detail::ReportTooFew(int wanted, std::size_t there) {
    Com::Tarv::Utilities::Log::Exception("Utilities", "Pick(" + NumberText(wanted) +
                                                          ") called on a list with insufficient elements (" +
                                                          NumberText(there) + ")");
}
