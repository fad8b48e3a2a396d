# The folder "package" beside the programs: templates, the scene and all other resources.
function(add_package)
    add_library(table_packer OBJECT EXCLUDE_FROM_ALL tools/package/tables.cpp)
    target_link_libraries(table_packer PRIVATE client_options)
    add_dependencies(table_packer schema_code)
    add_executable(package_writer EXCLUDE_FROM_ALL tools/package/main.cpp)
    target_link_libraries(package_writer PRIVATE client_library table_packer)

    file(GLOB art_programs CONFIGURE_DEPENDS tools/art/*.py)
    add_custom_command(
        OUTPUT art.written
        COMMAND python3 -B ${CMAKE_SOURCE_DIR}/tools/art/make.py ${CMAKE_BINARY_DIR}/art
        COMMAND ${CMAKE_COMMAND} -E touch art.written
        DEPENDS ${art_programs}
        COMMENT "Making the models, effects and maps"
        VERBATIM)
    add_custom_target(art DEPENDS art.written)  # so that it doesn't wait for package_writer

    file(GLOB_RECURSE resources CONFIGURE_DEPENDS resources/*)
    foreach(folder ${ARGN})
        file(GLOB_RECURSE layouts CONFIGURE_DEPENDS ${folder}/*.yaml)
        list(APPEND resources ${layouts})
    endforeach()
    # This list also changes when a file has gone, or has come with an old date.
    file(CONFIGURE OUTPUT resources.txt CONTENT "${resources}" @ONLY)
    # Layouts are checked against the entries of the classes, so a changed method of a feature packs
    # nothing anew.
    foreach(target engine protocol schema client_classes)
        list(APPEND packing_code $<TARGET_OBJECTS:${target}>)
    endforeach()
    add_custom_command(
        OUTPUT package.written
        COMMAND env ASAN_OPTIONS=detect_leaks=0
            $<TARGET_FILE:package_writer> ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/art
            ${CMAKE_BINARY_DIR}/package
        COMMAND ${CMAKE_COMMAND} -E touch package.written
        DEPENDS package_writer ${packing_code} art.written ${resources} resources.txt
        COMMENT "Packing the resources"
        VERBATIM)
    add_custom_target(resources DEPENDS package.written)
endfunction()
