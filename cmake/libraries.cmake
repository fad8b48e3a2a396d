find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(PkgConfig REQUIRED)
pkg_check_modules(client_packages REQUIRED IMPORTED_TARGET
    sdl2 SDL2_image SDL2_ttf SDL2_mixer libcurl libcrypto zlib lua5.4-c++ protobuf fmt yaml-cpp
    cpp-httplib tinygltf egl glesv2)

# Its own package would bring the Lua that was compiled as C, whose errors skip destructors.
target_link_libraries(PkgConfig::client_packages INTERFACE lua5.4-lpeg)
