# The build reads the headers and writes an entry for each class in them, private members included.

file(GLOB registry_sources CONFIGURE_DEPENDS tools/registry/*.cpp)
add_executable(registry_writer EXCLUDE_FROM_ALL ${registry_sources})
target_include_directories(registry_writer PRIVATE ${CMAKE_SOURCE_DIR} /usr/lib/llvm-14/include)
target_link_libraries(registry_writer PRIVATE /usr/lib/llvm-14/lib/libclang-14.so fmt)
target_compile_options(registry_writer PRIVATE -O1 -fno-sanitize=all)
target_link_options(registry_writer PRIVATE -fno-sanitize=all)

list(TRANSFORM all_roots PREPEND -I OUTPUT_VARIABLE reading_options)
list(APPEND reading_options -std=c++20)
foreach(path IN LISTS client_packages_INCLUDE_DIRS)
    list(APPEND reading_options -isystem${path})
endforeach()

add_precompiled_headers(registry_code OPTIONS -Og -g0 -w -fno-sanitize=all -fno-access-control)

# An object library whose `function` enters the classes below these folders. All headers are read in
# one run, which takes little longer than a run for one of them.
function(add_registry target function)
    if(schema IN_LIST ARGN)  # enters its classes itself, from the tables of their fields
        string(APPEND declarations "void registerMessages();\n")
        string(APPEND calls "    registerMessages();\n")
        # Headers only declare the records that methods take, so the records' headers are read too.
        foreach(header IN LISTS schema_headers)
            list(APPEND reading_options -include ${header})
        endforeach()
    endif()
    foreach(folder IN LISTS ARGN)
        # One source enters many classes, so that methods of the same form are compiled once.
        file(GLOB_RECURSE headers RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${folder}/*.h)
        list(FILTER headers EXCLUDE REGEX ^engine/script/)
        cut_into_groups(groups 60000 ${headers})
        foreach(group IN LISTS groups)
            list(TRANSFORM ${group} REPLACE "^(framework|game)/" "" OUTPUT_VARIABLE includes)
            list(APPEND reading -o registry/${group}.cpp ${includes})
            list(APPEND read ${${group}})
            list(APPEND written registry/${group}.cpp)
            string(APPEND declarations "void register_${group}();\n")
            string(APPEND calls "    register_${group}();\n")
        endforeach()
    endforeach()
    if(written)
        list(GET written 0 first)
        add_custom_command(
            OUTPUT ${written}
            COMMAND registry_writer ${reading} -- ${reading_options}
            DEPENDS registry_writer ${read} schema_code
            DEPFILE ${first}.d
            COMMENT "Reading the classes of ${target}"
            VERBATIM)
    endif()
    file(CONFIGURE OUTPUT registry/${target}.cpp
        CONTENT "${declarations}\nvoid ${function}()\n{\n${calls}}\n")

    list(TRANSFORM written PREPEND ${CMAKE_BINARY_DIR}/)
    add_library(${target} OBJECT EXCLUDE_FROM_ALL
        ${CMAKE_BINARY_DIR}/registry/${target}.cpp ${written})
    target_link_libraries(${target} PRIVATE client_options)
    compile_like(${target} registry_code)
endfunction()
