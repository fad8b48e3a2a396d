# Tests the event bus with the thread sanitizer. Only the sources that the bus uses are compiled.
# The linker drops their other functions, which would need the rest of the client.
set(bus_engine
    base/call_stack base/clock base/containers base/log base/object base/value
    reflection/bases reflection/class_layout reflection/former_names reflection/registry
    scene/agenda scene/component scene/destruction scene/lifecycle scene/node scene/node_place
    scene/routine scene/scene scene/turn_list script/code_patch script/method_patch)
list(TRANSFORM bus_engine REPLACE ".+" "engine/\\0.cpp")
add_executable(threads_test EXCLUDE_FROM_ALL tests/event_bus_threads.cpp ${bus_engine}
    framework/core/diagnostics/log.cpp framework/core/engine_root.cpp
    framework/core/events/event_bus.cpp)
set_target_properties(threads_test PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 0)
target_link_libraries(threads_test PRIVATE client_options GTest::gtest_main)
target_compile_options(threads_test PRIVATE
    -O1 -fno-sanitize=all -fsanitize=thread -ffunction-sections -fdata-sections)
target_link_options(threads_test PRIVATE
    -fno-sanitize=all -fsanitize=thread -Wl,--gc-sections)
add_test(NAME threads COMMAND threads_test)
add_dependencies(tests threads_test)
