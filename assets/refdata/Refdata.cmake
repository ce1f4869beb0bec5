# Depots: the rows in this folder, as the game reads them. The code says how, so they follow every change of it.
file(GLOB_RECURSE reference_rows CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.json)
asset(refdata
  SAYING "Packing reference data"
  INPUTS refdata quizora ${reference_rows} ${picture_files}
  COMMAND refdata ${CMAKE_CURRENT_LIST_DIR} ${packaged})
# The local server adds rows of its own to some models, and needs the shipped ones for that.
asset(server_rows
  SAYING "Packing the server's rows"
  INPUTS ${reference_rows}
  COMMAND ${PROJECT_SOURCE_DIR}/tools/setup/mirror ${CMAKE_CURRENT_LIST_DIR} ${packaged}/server/rows)
# Rows may name only pictures that there are.
add_dependencies(packaged_refdata packaged_pictures)
