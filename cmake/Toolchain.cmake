# How our own code is compiled: strict warnings, exact single precision, a compiler cache and a quick linker where there.
add_library(house_rules INTERFACE)
target_include_directories(house_rules INTERFACE ${CMAKE_CURRENT_LIST_DIR}) # <Std.h>, named alike in every work tree
target_compile_options(house_rules INTERFACE
  -Wall -Wextra -Wpedantic -Wshadow=local -Wnon-virtual-dtor -Woverloaded-virtual -Werror
  -Wno-missing-field-initializers
  -Wno-restrict -Wno-array-bounds -Wno-stringop-overflow # GCC 12 sees faults in joined strings where there are none
  $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage> # it takes the sources inside a joined one for headers
  -ffp-contract=off -fno-math-errno)

# Tools that only make pictures and sounds set NO_SANITIZERS: they would be slow and nothing links them.
if(QUIZORA_SANITIZE)
  set(checked $<NOT:$<BOOL:$<TARGET_PROPERTY:NO_SANITIZERS>>>)
  target_compile_options(house_rules INTERFACE
    $<${checked}:-fsanitize=address,undefined;-fno-sanitize-recover=undefined;-fno-omit-frame-pointer>
    $<${checked}:-Wno-maybe-uninitialized>) # with sanitizers, GCC 12 no longer follows optional values
  target_link_options(house_rules INTERFACE $<${checked}:-fsanitize=address,undefined>)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # Precompiled headers and other work trees share the cache too.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_CURRENT_LIST_DIR}/cached-compile ${PROJECT_SOURCE_DIR})
  target_compile_options(house_rules INTERFACE -fpch-preprocess)
endif()

find_program(MOLD mold)
if(MOLD)
  target_link_options(house_rules INTERFACE -fuse-ld=mold)
endif()
