# What the tests and the benchmark of the tables need beside the client: the tool that packs the
# tables, and the official library's code for them, in a namespace of its own.

target_link_libraries(config_test PRIVATE table_packer)

file(GLOB table_files RELATIVE ${CMAKE_SOURCE_DIR}/schema CONFIGURE_DEPENDS schema/tables/*.proto)
foreach(file IN ITEMS client_config.proto options.proto ${table_files})
    cmake_path(GET file STEM name)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS schema/${file})
    file(READ schema/${file} text)
    string(REPLACE "syntax = \"proto2\";" "syntax = \"proto2\";\npackage official;" text "${text}")
    string(REGEX REPLACE "import \"([a-z_]+)[.]proto" "import \"official_tables/\\1.proto" text "${text}")
    # Maps become lists of pairs. They have the same bytes, but the library's maps take minutes to
    # compile.
    string(REGEX REPLACE "map<([a-z0-9]+), ([A-Za-z0-9_]+)> ([A-Za-z0-9_]+PairList)"
        "message \\2Pair { optional \\1 key = 1; optional \\2 value = 2; }\n  repeated \\2Pair \\3"
        text "${text}")
    file(CONFIGURE OUTPUT official_tables/${name}.proto CONTENT "${text}" @ONLY)
    list(APPEND official_tables official_tables/${name}.proto)
    list(APPEND official_table_sources ${CMAKE_BINARY_DIR}/official_tables/${name}.pb.cc)
endforeach()
add_custom_command(
    OUTPUT ${official_table_sources}
    COMMAND protoc --cpp_out=. ${official_tables}
    DEPENDS ${official_tables}
    VERBATIM)
add_library(official_tables OBJECT EXCLUDE_FROM_ALL ${official_table_sources})
target_link_libraries(official_tables PRIVATE client_options)
target_link_libraries(tables_bench PRIVATE official_tables)
if(NOT CMAKE_BUILD_TYPE STREQUAL Release)  # the benchmark measures only release builds
    set_source_files_properties(${official_table_sources} PROPERTIES
        COMPILE_OPTIONS "-O0;-fno-sanitize=all")
endif()
target_include_directories(official_tables PUBLIC ${CMAKE_BINARY_DIR})
