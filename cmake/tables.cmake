# ALL_TABLES: the key and the row of every table, as the declaration of the table asset lists them.

set(asset schema/client_config.proto)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${asset})
file(STRINGS ${asset} lists REGEX "PairList = ")
foreach(list IN LISTS lists)
    string(REGEX REPLACE ".*map<([a-z0-9]+), ([A-Za-z0-9_]+)>.*" "TABLE(\\1, \\2)" table "${list}")
    string(REPLACE "int32," "int32_t," table "${table}")
    string(REPLACE "string," "engine::Text," table "${table}")
    string(APPEND tables " \\\n    ${table}")
endforeach()
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/tables/all_tables.h
    CONTENT "#pragma once\n\n#define ALL_TABLES(TABLE)${tables}\n" @ONLY)
