# The libraries the game stands on, all of them Debian packages.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(LIBS REQUIRED IMPORTED_TARGET
  sdl2 SDL2_mixer SDL2_image glesv2 freetype2 harfbuzz pugixml sqlite3 protobuf liblz4 libcurl libcrypto libssl)

add_library(game_libraries INTERFACE)
target_link_libraries(game_libraries INTERFACE PkgConfig::LIBS Threads::Threads)
target_compile_definitions(game_libraries INTERFACE MSGPACK_NO_BOOST)
