# A source of a panel is small beside the headers that it includes, so the sources of a folder are
# compiled together: several times faster than one by one. Names in anonymous namespaces must
# therefore differ within a folder.

# The files below `root` that match `pattern`, `size` neighbours a group. `result` names the groups,
# and each name is a list of files.
function(group_by_folder result root pattern size)
    file(GLOB_RECURSE files RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${root}/${pattern})
    unset(groups)
    foreach(file IN LISTS files)
        cmake_path(GET file PARENT_PATH folder)
        string(MAKE_C_IDENTIFIER ${folder} folder)
        list(LENGTH files_${folder} count)
        math(EXPR part "${count} / ${size}")
        list(APPEND files_${folder} ${file})
        list(APPEND files_${folder}_${part} ${file})
        list(APPEND groups ${folder}_${part})
    endforeach()
    list(REMOVE_DUPLICATES groups)
    foreach(group IN LISTS groups)
        set(${group} ${files_${group}} PARENT_SCOPE)
    endforeach()
    set(${result} ${groups} PARENT_SCOPE)
endfunction()

# The units that hold the sources below `root`. Their paths are relative, so that all worktrees share
# the compiler's cache.
function(write_units result root)
    group_by_folder(groups ${root} *.cpp 12)
    file(RELATIVE_PATH sources ${CMAKE_BINARY_DIR}/units ${CMAKE_SOURCE_DIR})
    string(REGEX REPLACE "/$" "" sources ${sources})
    unset(units)
    foreach(group IN LISTS groups)
        list(TRANSFORM ${group} REPLACE ".+" "#include \"${sources}/\\0\"\n" OUTPUT_VARIABLE lines)
        string(JOIN "" text ${lines})
        file(CONFIGURE OUTPUT units/${group}.cpp CONTENT "${text}" @ONLY)
        list(APPEND units ${CMAKE_BINARY_DIR}/units/${group}.cpp)
    endforeach()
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
    target_precompile_headers(${target} PRIVATE
        <algorithm> <array> <atomic> <cmath> <coroutine> <deque> <functional> <map> <memory> <mutex>
        <optional> <ranges> <set> <span> <string> <unordered_map> <variant> <vector> <fmt/format.h>
        ${with_HEADERS})
endfunction()

function(compile_like target headers)
    target_compile_options(${target} PRIVATE $<TARGET_PROPERTY:${headers},COMPILE_OPTIONS>)
    target_precompile_headers(${target} REUSE_FROM ${headers})
endfunction()
