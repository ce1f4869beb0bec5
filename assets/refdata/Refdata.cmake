# Depots: the rows in this folder, as the game reads them. The code says how, so they follow every change of it.
file(GLOB_RECURSE reference_rows CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.json)
set(calendar ${CMAKE_CURRENT_SOURCE_DIR}/calendar)
file(GLOB calendar_patterns CONFIGURE_DEPENDS ${calendar}/*.json)
code_of(refdata "(.*records|(app|data).refdata|engine.values|core.(time|numbers|texts))" refdata_code)
asset(refdata
  SAYING "Packing reference data"
  INPUTS ${refdata_code} ${reference_rows} ${CMAKE_CURRENT_BINARY_DIR}/pictures.stamp ${calendar_patterns}
  COMMAND $<TARGET_FILE:refdata> ${CMAKE_CURRENT_LIST_DIR} ${packaged} ${calendar})
# The local server adds rows of its own to some models, and needs the shipped ones for that.
asset(server_rows
  SAYING "Packing the server's rows"
  INPUTS ${reference_rows}
  COMMAND ${PROJECT_SOURCE_DIR}/tools/setup/mirror ${CMAKE_CURRENT_LIST_DIR} ${packaged}/server/rows)
asset(server_calendar
  SAYING "Packing the calendar of events"
  INPUTS ${calendar_patterns}
  COMMAND ${PROJECT_SOURCE_DIR}/tools/setup/mirror ${calendar} ${packaged}/server/calendar)
# Rows may name only pictures that there are.
add_dependencies(packaged_refdata packaged_pictures)
