# <name>_fuzzer for each reader in tests/fuzz/, with the sanitizers of the tests; tools/fuzz runs them.

foreach(folder protocol config net social)
    target_compile_options(${folder} PRIVATE -fsanitize-coverage=trace-pc)
endforeach()
set_source_files_properties(
    ${CMAKE_BINARY_DIR}/units/engine_models_0.cpp ${CMAKE_BINARY_DIR}/units/engine_platform_voice_cpp.cpp
    PROPERTIES SKIP_PRECOMPILE_HEADERS ON COMPILE_OPTIONS -fsanitize-coverage=trace-pc)
target_sources(client_objects PRIVATE tests/fuzz/coverage.cpp)

file(GLOB driver /usr/lib/llvm-14/lib/clang/*/lib/linux/libclang_rt.fuzzer-${CMAKE_SYSTEM_PROCESSOR}.a)
foreach(name chat messages models tables replies voices)
    add_executable(${name}_fuzzer tests/fuzz/${name}.cpp)
    target_link_libraries(${name}_fuzzer PRIVATE client_library ${driver})
endforeach()
add_dependencies(chat_fuzzer resources)
