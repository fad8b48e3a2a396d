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
    endforeach()
    set(${result} ${units} PARENT_SCOPE)
endfunction()

# Folders with units of their own: optimised code, which gains little from company; units with other
# options; and a library whose names clash with ours.
set(folders_apart
    "^(engine|framework/protocol|framework/net/socket|game/world/map/path_finding)(/|$)")

# Cuts the files where their names say so, into groups of about a dozen, each named after its first
# file: a new file changes the group that takes it in, and no other. None is so large that somebody
# who changed a line waits for it.
function(cut_into_groups result)
    set(count 0)
    set(group_bytes 0)
    unset(groups)
    foreach(file IN LISTS ARGN)
        file(SIZE ${CMAKE_SOURCE_DIR}/${file} bytes)
        math(EXPR group_bytes "${group_bytes} + ${bytes}")
        string(MD5 hash ${file})
        if(count EQUAL 0 OR count GREATER_EQUAL 24 OR group_bytes GREATER 64000
           OR (count GREATER_EQUAL 4 AND hash MATCHES "^[01]"))
            string(MAKE_C_IDENTIFIER ${file} group)
            list(APPEND groups ${group})
            set(count 0)
            set(group_bytes ${bytes})
        endif()
        list(APPEND ${group} ${file})
        math(EXPR count "${count} + 1")
    endforeach()
    foreach(group IN LISTS groups)
        set(${group} ${${group}} PARENT_SCOPE)
    endforeach()
    set(${result} ${groups} PARENT_SCOPE)
endfunction()

# The units that hold the sources below `root`, those of a folder side by side.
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
    cut_into_groups(more ${shared})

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
    # Each compiling of them gives other bytes, so the shared cache goes by their names.
    file(CONFIGURE OUTPUT CMakeFiles/${target}.dir/cmake_pch.hxx.gch.sum CONTENT "${headers}\n")
endfunction()

function(compile_like target headers)
    target_compile_options(${target} PRIVATE $<TARGET_PROPERTY:${headers},COMPILE_OPTIONS>)
    target_precompile_headers(${target} REUSE_FROM ${headers})
endfunction()
