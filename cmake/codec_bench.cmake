# The official library's code for the messages of bench/codec.cpp, in a namespace of its own.

foreach(name CommonSpace Mount copy_checkpoint)
    set(source schema/messages/${name}.proto)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${source})
    file(READ ${source} text)
    string(REPLACE "package " "package official." text "${text}")
    string(REPLACE "import \"" "import \"official/" text "${text}")
    file(CONFIGURE OUTPUT official/${name}.proto CONTENT "${text}" @ONLY)
    list(APPEND official_sources ${CMAKE_BINARY_DIR}/official/${name}.pb.cc)
    list(APPEND official_protos official/${name}.proto)
endforeach()

add_custom_command(
    OUTPUT ${official_sources}
    COMMAND protoc --cpp_out=. ${official_protos}
    DEPENDS ${official_protos}
    VERBATIM)
target_sources(codec_bench PRIVATE ${official_sources})
target_include_directories(codec_bench PRIVATE ${CMAKE_BINARY_DIR})
