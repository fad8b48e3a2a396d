# The messages and tables of schema/ as C++: structs, and tables of their fields.

file(GLOB compiler_sources CONFIGURE_DEPENDS tools/schema/*.cpp)
add_executable(schema_compiler EXCLUDE_FROM_ALL ${compiler_sources})
target_include_directories(schema_compiler PRIVATE ${CMAKE_SOURCE_DIR})
target_link_libraries(schema_compiler PRIVATE protobuf fmt)
target_compile_options(schema_compiler PRIVATE -O1 -fno-sanitize=all)
target_link_options(schema_compiler PRIVATE -fno-sanitize=all)

set(generated ${CMAKE_BINARY_DIR}/generated)
file(GLOB message_files CONFIGURE_DEPENDS schema/messages/*.proto)
file(GLOB table_files CONFIGURE_DEPENDS schema/tables/*.proto)

set(schema_sources ${generated}/messages/index.cpp ${generated}/tables/index.cpp)
foreach(file IN LISTS message_files)
    cmake_path(GET file STEM name)
    list(APPEND schema_sources ${generated}/messages/${name}.cpp)
    list(APPEND schema_headers ${generated}/messages/${name}.h)
endforeach()
foreach(file IN LISTS table_files)
    cmake_path(GET file STEM name)
    list(APPEND schema_sources ${generated}/tables/${name}.cpp)
    # Each row has a header of its own, so a new row is a new file.
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
    file(STRINGS ${file} rows REGEX "^message ")
    foreach(row IN LISTS rows)
        string(REGEX REPLACE "^message ([A-Za-z0-9_]+).*" "\\1" row "${row}")
        list(APPEND schema_headers ${generated}/tables/${row}.h)
    endforeach()
endforeach()

add_custom_command(
    OUTPUT ${schema_sources} ${schema_headers}
    COMMAND schema_compiler ${CMAKE_SOURCE_DIR}/schema ${generated}
    DEPENDS schema_compiler schema/messages schema/tables ${message_files} ${table_files}
            schema/options.proto
    COMMENT "Reading the schema"
    VERBATIM)
add_custom_target(schema_code DEPENDS ${schema_headers})

list(TRANSFORM schema_sources REPLACE ".*/generated/" "")
split_into_groups(groups schema 12 ${schema_sources})
write_groups(units ${generated} ${groups})
add_library(schema OBJECT ${units})
add_dependencies(schema schema_code)
target_link_libraries(schema PRIVATE client_options)
target_compile_options(schema PRIVATE
    ${kernel_optimisation} -fno-sanitize=all -fno-semantic-interposition -Wno-invalid-offsetof)
