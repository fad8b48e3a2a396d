# The event bus under the thread sanitizer, with only the sources that it stands on. The linker drops
# what they have beside that, and with it their need for the rest of the client.
set(bus_engine agenda bases class_layout clock component containers destruction lifecycle log node
    node_place object registry routine scene turn_list value)
list(TRANSFORM bus_engine REPLACE ".+" "engine/\\0.cpp")
add_executable(threads_test EXCLUDE_FROM_ALL
    tests/event_bus_threads.cpp framework/core/engine_root.cpp framework/core/events/event_bus.cpp framework/core/diagnostics/log.cpp ${bus_engine})
target_link_libraries(threads_test PRIVATE client_options GTest::gtest_main)
target_compile_options(threads_test PRIVATE
    -fno-sanitize=all -fsanitize=thread -ffunction-sections -fdata-sections)
target_link_options(threads_test PRIVATE
    -fno-sanitize=all -fsanitize=thread -Wl,--gc-sections)
add_test(NAME threads COMMAND threads_test)
add_dependencies(tests threads_test)
