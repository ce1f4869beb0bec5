# How our own code is compiled: strict warnings, exact single precision, a compiler cache and a quick linker where there.
add_library(house_rules INTERFACE)
target_include_directories(house_rules INTERFACE ${CMAKE_CURRENT_LIST_DIR}) # <Std.h>, named alike in every work tree
target_compile_options(house_rules INTERFACE
  -Wall -Wextra -Wpedantic -Wnon-virtual-dtor -Woverloaded-virtual -Werror
  -Wno-missing-field-initializers -Wno-missing-designated-field-initializers -Wno-potentially-evaluated-expression -Wno-unused-private-field
  -Wno-deprecated-declarations # std::stable_sort of libstdc++ 12 calls what it deprecates itself
  -ffp-contract=off -fno-math-errno)

# Tools that only make pictures and sounds set NO_SANITIZERS: they would be slow and nothing links them.
if(QUIZORA_SANITIZE)
  set(checked $<NOT:$<BOOL:$<TARGET_PROPERTY:NO_SANITIZERS>>>)
  target_compile_options(house_rules INTERFACE
    $<${checked}:-fsanitize=address,undefined;-fno-sanitize-recover=undefined;-fno-omit-frame-pointer>)
  target_link_options(house_rules INTERFACE $<${checked}:-fsanitize=address,undefined>)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # Precompiled headers and other work trees share the cache too.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_CURRENT_LIST_DIR}/cached-compile ${PROJECT_SOURCE_DIR})
  target_compile_options(house_rules INTERFACE
    "SHELL:-Xclang -fno-pch-timestamp" "SHELL:-Xclang -relocatable-pch" "SHELL:-isysroot \"${PROJECT_SOURCE_DIR}/\"")
endif()

# Not mold: Debian's version now and then lays a program out so that it can't be started.
find_program(LLD ld.lld-19)
if(LLD)
  target_link_options(house_rules INTERFACE --ld-path=${LLD})
endif()
