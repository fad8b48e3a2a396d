# Each layer is compiled with its own include root and those of the layers below it, so an include
# that runs upward doesn't compile. The engine's root is a folder with a link to engine/, since the
# checkout holds all layers.
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/roots)
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/engine ${CMAKE_BINARY_DIR}/roots/engine SYMBOLIC)
set(engine_roots ${CMAKE_BINARY_DIR}/roots)
set(framework_roots ${engine_roots} ${CMAKE_SOURCE_DIR}/framework ${CMAKE_BINARY_DIR}/generated)
set(game_roots ${framework_roots} ${CMAKE_SOURCE_DIR}/game)
# The highest subjects of the game, the first row in docs/architecture.md. The other subjects don't
# find their headers.
set(top_floor activities bosses dungeons guild marriage pvp)
set(below_roots ${framework_roots} ${CMAKE_BINARY_DIR}/roots/below)
set(all_roots ${game_roots} ${CMAKE_SOURCE_DIR})

# For code that may include all layers: main.cpp, tools, tests and benchmarks.
add_library(client_options INTERFACE)
target_include_directories(client_options INTERFACE ${all_roots})
target_link_libraries(client_options INTERFACE PkgConfig::client_packages)

# Scripts may replace the methods of features. So each function begins with room for a jump, which a
# single store writes. Kernels have no such room, for speed.
set(with_room_for_patches -fpatchable-function-entry=5 -falign-functions=8)
add_precompiled_headers(kernel_code OPTIONS ${kernel_optimisation} -fno-semantic-interposition)
add_precompiled_headers(feature_code OPTIONS ${feature_optimisation} ${with_room_for_patches})
# Failed tests name their files by the paths from the root, since worktrees share the cache.
add_precompiled_headers(test_code HEADERS <filesystem> <thread> <gmock/gmock.h>
    OPTIONS -O0 ${with_room_for_patches}
        -fmacro-prefix-map=${CMAKE_BINARY_DIR}/units/../../../=)

# A target for the sources below a folder, named after it: `ninja world`.
function(add_folder folder roots code)
    write_units(units ${folder})
    if(NOT units)
        return()
    endif()
    cmake_path(GET folder FILENAME target)
    add_library(${target} OBJECT ${units})
    target_include_directories(${target} PRIVATE ${${roots}})
    target_link_libraries(${target} PRIVATE PkgConfig::client_packages)
    compile_like(${target} ${code})
    if(NOT roots STREQUAL engine_roots)
        add_dependencies(${target} schema_code)
    endif()
    set(client_objects ${client_objects} $<TARGET_OBJECTS:${target}> PARENT_SCOPE)
endfunction()

function(folders_in result parent)
    file(GLOB entries RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${parent}/*)
    list(FILTER entries EXCLUDE REGEX "[.]")
    set(${result} ${entries} PARENT_SCOPE)
endfunction()

# client_library: one shared library of all layers, because the framework declares questions that
# the game answers.
function(add_client_library)
    folders_in(framework framework)
    folders_in(game game)

    add_folder(engine engine_roots kernel_code)
    foreach(folder IN LISTS framework)
        if(folder STREQUAL framework/protocol)
            add_folder(${folder} framework_roots kernel_code)
        else()
            add_folder(${folder} framework_roots feature_code)
        endif()
    endforeach()
    file(REMOVE_RECURSE ${CMAKE_BINARY_DIR}/roots/below)
    file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/roots/below)
    foreach(folder IN LISTS game)
        cmake_path(GET folder FILENAME subject)
        if(subject IN_LIST top_floor)
            add_folder(${folder} game_roots feature_code)
        else()
            file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${folder} ${CMAKE_BINARY_DIR}/roots/below/${subject}
                SYMBOLIC)
            add_folder(${folder} below_roots feature_code)
        endif()
    endforeach()
    add_folder(sandbox all_roots feature_code)

    # The methods of records are the one part of the protocol that scripts patch.
    get_target_property(records protocol SOURCES)
    list(FILTER records INCLUDE REGEX protocol_records)
    set_source_files_properties(${records} PROPERTIES SKIP_PRECOMPILE_HEADERS ON
        COMPILE_OPTIONS "-fsemantic-interposition;${with_room_for_patches}")
    # The reader tells the last byte of a number by its sign, which a plain char lacks on Arm; and
    # writing gains a third from the higher optimisation.
    set_source_files_properties(${CMAKE_BINARY_DIR}/units/framework_protocol_0.cpp PROPERTIES
        SKIP_PRECOMPILE_HEADERS ON COMPILE_OPTIONS "-fsigned-char;$<$<CONFIG:Release>:-O3>")
    # The search for a path is a feature with a kernel's loop.
    set_source_files_properties(${CMAKE_BINARY_DIR}/units/game_world_map_path_finding_0.cpp PROPERTIES
        SKIP_PRECOMPILE_HEADERS ON COMPILE_OPTIONS ${kernel_optimisation})

    add_registry(client_classes registerClasses schema engine ${framework} ${game} sandbox)

    # The registry comes last: the linker takes the first of two equal functions, and the sanitizers
    # watch only those of the folders.
    add_library(client_objects SHARED
        ${client_objects} $<TARGET_OBJECTS:schema> $<TARGET_OBJECTS:client_classes>)
    set_target_properties(client_objects PROPERTIES OUTPUT_NAME client LINKER_LANGUAGE CXX)
    target_link_libraries(client_objects PRIVATE client_options)
    target_link_options(client_objects PRIVATE -Wl,-Bsymbolic-functions -Wl,-z,defs)

    add_library(client_library INTERFACE)
    target_link_libraries(client_library INTERFACE client_options client_objects)
endfunction()

# Makes the objects of a folder of tests/. `function` enters their classes into the registry.
function(add_test_objects target folder function)
    write_units(units ${folder})
    add_library(${target} OBJECT EXCLUDE_FROM_ALL ${units} ${ARGN})
    target_link_libraries(${target} PRIVATE client_options)
    compile_like(${target} test_code)
    add_dependencies(${target} schema_code)
    add_registry(${target}_classes ${function} ${folder})
endfunction()

# Splits a program's tests into the parts <name>-0, <name>-1 and so on, so that all cores have work
# until the end. Parts that play the whole program take the longest, so they start first.
function(run_in_parts name)
    set(parts 8)
    set(cost 1)
    if(name MATCHES "^(whole|sandbox)$")
        set(cost 100)
    endif()
    math(EXPR last "${parts} - 1")
    foreach(part RANGE ${last})
        add_test(NAME ${name}-${part} COMMAND ${name}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name}-${part} PROPERTIES
            TIMEOUT 3600 COST ${cost}
            ENVIRONMENT "GTEST_TOTAL_SHARDS=${parts};GTEST_SHARD_INDEX=${part}")
    endforeach()
endfunction()

# <folder>_test for each folder of tests/, with tests/kit in each; `ninja tests` builds them all.
function(add_folder_tests)
    add_custom_target(tests)
    add_test_objects(test_kit tests/kit registerKitClasses tests/main.cpp)

    folders_in(folders tests)
    list(REMOVE_ITEM folders tests/kit tests/fuzz)
    foreach(folder IN LISTS folders)
        cmake_path(GET folder FILENAME name)
        add_test_objects(${name}_tests ${folder} registerTestClasses)
        add_executable(${name}_test EXCLUDE_FROM_ALL)
        target_link_libraries(${name}_test PRIVATE
            ${name}_tests test_kit ${name}_tests_classes test_kit_classes client_library GTest::gmock)
        run_in_parts(${name})
        add_dependencies(${name}_test client)
        add_dependencies(tests ${name}_test)
    endforeach()
endfunction()

# One program for each file of bench/; `ninja benchmarks` builds them all. The tests run each as
# briefly as it can, so that it goes on working.
function(add_benchmarks)
    add_custom_target(benchmarks)
    file(GLOB sources CONFIGURE_DEPENDS bench/*.cpp)
    foreach(source IN LISTS sources)
        cmake_path(GET source STEM name)
        add_executable(${name}_bench EXCLUDE_FROM_ALL ${source})
        target_link_libraries(${name}_bench PRIVATE client_library benchmark::benchmark_main)
        target_compile_options(${name}_bench PRIVATE ${kernel_optimisation})
        add_dependencies(${name}_bench resources)
        add_dependencies(benchmarks ${name}_bench)
        add_test(NAME ${name}-bench COMMAND ${name}_bench --benchmark_min_time=0
            WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        # Some have an `operator new` of their own, and never free their world, which the sanitizer
        # would report. Some take a minute, so they start first.
        set_tests_properties(${name}-bench PROPERTIES
            COST 100
            ENVIRONMENT ASAN_OPTIONS=alloc_dealloc_mismatch=0:detect_leaks=0)
    endforeach()
endfunction()
