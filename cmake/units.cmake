# A source of a panel is small beside the headers that it includes, so the sources of a subject are
# compiled together: several times faster than one by one. Names in anonymous namespaces must
# therefore differ within a subject.

# Splits the files into groups of at most `size`. `result` names the groups, after `folder`, and each
# name is a list of files.
function(split_into_groups result folder size)
    string(MAKE_C_IDENTIFIER ${folder} name)
    unset(groups)
    while(ARGN)
        list(LENGTH groups number)
        list(SUBLIST ARGN 0 ${size} files)
        list(REMOVE_ITEM ARGN ${files})
        list(APPEND groups ${name}_${number})
        set(${name}_${number} ${files} PARENT_SCOPE)
    endwhile()
    set(${result} ${groups} PARENT_SCOPE)
endfunction()

# The folder whose sources have full debug information. For all sources, a build would take a third
# longer.
set(DEBUG_FOLDER "" CACHE STRING "such as game/items")

# A unit for each group of sources in `folder`. Their paths are relative, so that all worktrees share
# the compiler's cache.
function(write_groups result folder)
    cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_BINARY_DIR}/units)
    unset(units)
    foreach(group IN LISTS ARGN)
        list(TRANSFORM ${group} REPLACE ".+" "#include \"${folder}/\\0\"\n" OUTPUT_VARIABLE lines)
        string(JOIN "" text ${lines})
        file(CONFIGURE OUTPUT units/${group}.cpp CONTENT "${text}" @ONLY)
        list(APPEND units ${CMAKE_BINARY_DIR}/units/${group}.cpp)
        if(DEBUG_FOLDER AND ";${${group}}" MATCHES ";${DEBUG_FOLDER}/")
            set_source_files_properties(${CMAKE_BINARY_DIR}/units/${group}.cpp PROPERTIES
                COMPILE_OPTIONS "-g;-femit-class-debug-always")
        endif()
    endforeach()
    set(${result} ${units} PARENT_SCOPE)
endfunction()

# These folders have units of their own, since some need other options, and one of them includes a
# library whose names clash with ours.
set(folders_apart
    "^(engine/models|framework/protocol|framework/net/socket|game/world/map/path_finding)(/|$)")

# Cuts the files into groups of at most `most` bytes, unless one file is larger. Each group is named
# after its first file. When a group is half full, the hash of the next file's name decides whether
# that file begins another one. So a new file seldom changes more groups than its own.
set(files_apart "/(lua_json|web_service|usual_[a-z_]+)[.]")  # these take the compiler longest
function(cut_into_groups result most)
    math(EXPR half "${most} / 2")
    set(group_bytes ${most})
    unset(groups)
    foreach(file IN LISTS ARGN)
        file(SIZE ${CMAKE_SOURCE_DIR}/${file} bytes)
        if(file MATCHES "${files_apart}")
            set(bytes ${most})
        endif()
        math(EXPR bytes_with_it "${group_bytes} + ${bytes}")
        string(MD5 hash ${file})
        if(bytes_with_it GREATER most OR (group_bytes GREATER half AND hash MATCHES "^[0-7]"))
            string(MAKE_C_IDENTIFIER ${file} group)
            list(APPEND groups ${group})
            set(bytes_with_it ${bytes})
        endif()
        list(APPEND ${group} ${file})
        set(group_bytes ${bytes_with_it})
    endforeach()
    foreach(group IN LISTS groups)
        set(${group} ${${group}} PARENT_SCOPE)
    endforeach()
    set(${result} ${groups} PARENT_SCOPE)
endfunction()

# The units that hold the sources below `root`, those of a folder side by side. None is so large that
# somebody who changed a line waits for it; optimised code takes the longest.
function(write_units result root)
    file(GLOB_RECURSE all RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${root}/*.cpp)
    list(TRANSFORM all REPLACE "/[^/]*$" "" OUTPUT_VARIABLE folders)
    list(REMOVE_DUPLICATES folders)
    unset(shared)
    unset(groups)
    foreach(folder IN LISTS folders)
        set(files ${all})
        list(FILTER files INCLUDE REGEX "^${folder}/[^/]*$")
        if(folder MATCHES "${folders_apart}")
            split_into_groups(more ${folder} 12 ${files})
            list(APPEND groups ${more})
        else()
            list(APPEND shared ${files})
        endif()
    endforeach()
    set(most 30000)
    if(root STREQUAL engine)
        set(most 12000)
    elseif(root MATCHES "^tests/")
        set(most 20000)
    endif()
    cut_into_groups(more ${most} ${shared})

    write_groups(units ${CMAKE_SOURCE_DIR} ${groups} ${more})
    set(${result} ${units} PARENT_SCOPE)
endfunction()

# The libraries' headers that nearly every unit includes, compiled once for the targets that have
# these options. None of our own is among them: changing one would compile everything again.
function(add_precompiled_headers target)
    cmake_parse_arguments(PARSE_ARGV 1 with "" "" "OPTIONS;HEADERS")
    file(CONFIGURE OUTPUT units/nothing.cpp CONTENT "")
    add_library(${target} OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/units/nothing.cpp)
    target_link_libraries(${target} PRIVATE PkgConfig::client_packages)
    target_compile_options(${target} PRIVATE ${with_OPTIONS})
    set(headers
        <algorithm> <array> <atomic> <cmath> <coroutine> <deque> <functional> <map> <memory> <mutex>
        <optional> <ranges> <set> <span> <string> <unordered_map> <variant> <vector> <fmt/format.h>
        ${with_HEADERS})
    target_precompile_headers(${target} PRIVATE ${headers})
    # The compiled headers have other bytes each time, so the shared cache compares their names.
    file(CONFIGURE OUTPUT CMakeFiles/${target}.dir/cmake_pch.hxx.gch.sum CONTENT "${headers}\n")
endfunction()

function(compile_like target headers)
    target_compile_options(${target} PRIVATE $<TARGET_PROPERTY:${headers},COMPILE_OPTIONS>)
    target_precompile_headers(${target} REUSE_FROM ${headers})
endfunction()
