/*
 * Instantiates the stores of calendars and of their days.
 */
#include "data/refdata/StoreSource.h"
#include "events/calendar/records/Calendar.h"

template class ReferenceStore<Model::Calendar>;
template class ReferenceStore<Model::CalendarDay>;
