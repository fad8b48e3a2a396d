find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(PkgConfig REQUIRED)
pkg_check_modules(client_packages REQUIRED IMPORTED_TARGET
    sdl2 SDL2_image SDL2_ttf SDL2_mixer libcurl zlib lua5.4 lua5.4-lpeg fmt yaml-cpp cpp-httplib)
