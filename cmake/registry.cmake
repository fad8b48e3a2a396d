# The build reads the headers and writes an entry for each class in them, private members included.

file(GLOB registry_sources CONFIGURE_DEPENDS tools/registry/*.cpp)
add_executable(registry_writer EXCLUDE_FROM_ALL ${registry_sources})
target_include_directories(registry_writer PRIVATE ${CMAKE_SOURCE_DIR} /usr/lib/llvm-14/include)
target_link_libraries(registry_writer PRIVATE /usr/lib/llvm-14/lib/libclang-14.so fmt)
target_compile_options(registry_writer PRIVATE -O1 -fno-sanitize=all)
target_link_options(registry_writer PRIVATE -fno-sanitize=all)

set(reading_options -std=c++20 -I${CMAKE_SOURCE_DIR} -I${CMAKE_BINARY_DIR}/generated)
foreach(path IN LISTS client_packages_INCLUDE_DIRS)
    list(APPEND reading_options -isystem${path})
endforeach()

# An object library whose `function` enters the classes of these folders. Some headers share a
# source, so that large folders compile in parallel.
function(add_registry target function)
    unset(written)
    if(schema IN_LIST ARGN)  # enters its classes itself, from the tables of their fields
        string(APPEND declarations "void registerMessages();\n")
        string(APPEND calls "    registerMessages();\n")
    endif()
    foreach(folder IN LISTS ARGN)
        file(GLOB_RECURSE headers RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${folder}/*.h)
        string(MAKE_C_IDENTIFIER ${folder} name)
        set(part 0)
        while(headers)
            list(SUBLIST headers 0 20 some)
            list(REMOVE_ITEM headers ${some})
            set(output registry/${name}_${part}.cpp)
            add_custom_command(
                OUTPUT ${output}
                COMMAND registry_writer ${output} register_${name}_${part} ${some}
                    -- ${reading_options}
                DEPENDS registry_writer ${some} $<TARGET_NAME_IF_EXISTS:schema_code>
                DEPFILE ${output}.d
                COMMENT "Reading the classes of ${folder}"
                VERBATIM)
            list(APPEND written ${CMAKE_BINARY_DIR}/${output})
            string(APPEND declarations "void register_${name}_${part}();\n")
            string(APPEND calls "    register_${name}_${part}();\n")
            math(EXPR part "${part} + 1")
        endwhile()
    endforeach()
    file(CONFIGURE OUTPUT registry/${target}.cpp
        CONTENT "${declarations}\nvoid ${function}()\n{\n${calls}}\n")

    add_library(${target} OBJECT ${CMAKE_BINARY_DIR}/registry/${target}.cpp ${written})
    target_link_libraries(${target} PRIVATE client_options)
    set_target_properties(${target} PROPERTIES CXX_COMPILER_LAUNCHER
        "${CMAKE_SOURCE_DIR}/tools/registry/compile;${CMAKE_CXX_COMPILER_LAUNCHER}")
    target_compile_options(${target} PRIVATE
        -O1 -g0 -w -fno-sanitize=all -fno-access-control)
endfunction()
