# What every folder of the client is built with.
add_library(client_options INTERFACE)
target_include_directories(client_options INTERFACE
    ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/generated)
target_link_libraries(client_options INTERFACE PkgConfig::client_packages)

# A jump fits in at the entry of each function, and is written in one store.
set(with_room_for_patches -fpatchable-function-entry=5 -falign-functions=8)

# client_library: one shared library of all folders, because a folder may define what another one
# declares. Each folder is a target of its own, and may be missing.
function(add_client_library)
    add_library(client_library INTERFACE)
    target_link_libraries(client_library INTERFACE client_options)

    foreach(folder IN LISTS ARGN)
        if(TARGET ${folder})  # schema
            list(APPEND objects $<TARGET_OBJECTS:${folder}>)
            continue()
        endif()
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
        if(NOT sources)
            continue()
        endif()
        add_library(${folder} OBJECT ${sources})
        target_link_libraries(${folder} PRIVATE client_options)
        if(folder IN_LIST unpatched_folders)
            target_compile_options(${folder} PRIVATE -fno-semantic-interposition)
        else()
            target_compile_options(${folder} PRIVATE ${with_room_for_patches})
        endif()
        if(TARGET schema_code)
            add_dependencies(${folder} schema_code)
        endif()
        list(APPEND objects $<TARGET_OBJECTS:${folder}>)
    endforeach()

    if(objects)
        # Last, so that of functions in both the folders' own are taken, which the sanitizers watch.
        list(REMOVE_ITEM ARGN reflect)
        add_registry(client_classes registerClasses ${ARGN})
        list(APPEND objects $<TARGET_OBJECTS:client_classes>)
        add_library(client_objects SHARED ${objects})
        set_target_properties(client_objects PROPERTIES OUTPUT_NAME client LINKER_LANGUAGE CXX)
        target_link_libraries(client_objects PRIVATE client_options)
        target_link_options(client_objects PRIVATE -Wl,-Bsymbolic-functions -Wl,-z,defs)
        target_link_libraries(client_library INTERFACE client_objects)
    endif()
endfunction()

# <folder>_test for each folder of tests/; `ninja tests` builds them all.
function(add_folder_tests)
    add_custom_target(tests)
    file(GLOB test_folders CONFIGURE_DEPENDS LIST_DIRECTORIES true tests/*)
    foreach(path IN LISTS test_folders)
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${path}/*.cpp)
        if(NOT sources)
            continue()
        endif()
        cmake_path(GET path FILENAME folder)
        add_registry(${folder}_test_classes registerTestClasses tests/${folder})
        add_executable(${folder}_test EXCLUDE_FROM_ALL tests/main.cpp ${sources})
        target_link_libraries(${folder}_test PRIVATE
            ${folder}_test_classes client_library GTest::gmock)
        # A failure names its file from the root: the shared cache may hold another worktree's path.
        target_compile_options(${folder}_test PRIVATE
            ${with_room_for_patches} -fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=)
        add_test(NAME ${folder} COMMAND ${folder}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${folder} PROPERTIES TIMEOUT 900)
        add_dependencies(${folder}_test client)
        add_dependencies(tests ${folder}_test)
    endforeach()
endfunction()

# One program for each file of bench/; `ninja benchmarks` builds them all.
function(add_benchmarks)
    add_custom_target(benchmarks)
    file(GLOB sources CONFIGURE_DEPENDS bench/*.cpp)
    foreach(source IN LISTS sources)
        cmake_path(GET source STEM name)
        add_executable(${name}_bench EXCLUDE_FROM_ALL ${source})
        target_link_libraries(${name}_bench PRIVATE client_library benchmark::benchmark_main)
        add_dependencies(${name}_bench resources)
        add_dependencies(benchmarks ${name}_bench)
    endforeach()
endfunction()
